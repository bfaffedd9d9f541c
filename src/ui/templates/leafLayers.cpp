/*
 * Turns the layers of a template into images, text fields and animation clips. processImage() and
 * processLabel() can take an object from an earlier build and bring it in line with the layer,
 * whereas createAnimation() makes a new object on each call. Size, scale and text format are
 * applied here, but not the position.
 */
#include "ui/templates/leafLayers.h"

#include "assets/EmbedManager.h"
#include "assets/libraries/AssetManager.h"
#include "display/drawing/Image.h"
#include "display/drawing/Scale9Image.h"
#include "platform/util/Cc.h"
#include "ui/elements/UITextField.h"

namespace game::ui {

Ref<display::DisplayObject> processImage(const Ref<display::DisplayObject>& existing, const TemplateLayer& layer,
                                         const Ref<display::SceneryTexture>& texture) {
    // A texture without a frame counts as a frame of its own size at the origin.
    const Rectangle frame = texture->frame().value_or(Rectangle{0, 0, texture->width(), texture->height()});
    Ref<display::DisplayObject> image = existing;
    // The grid belongs to the layer's own texture and may not suit the placeholder for a missing
    // one, so the placeholder becomes a plain image.
    if (!image && layer.scalingGridRect && texture != assets::EmbedManager::getMissingTexture()) {
        image = make<display::Scale9Image>(make<display::Scale9Textures>(texture, *layer.scalingGridRect));
    } else if (!image) {
        image = make<display::Image>(texture);
    }
    // A reused object may still carry the rotation and scale of its last use, so both are reset
    // before the size is set.
    image->setRotation(0);
    image->setScale(1);
    // A zero size means that the layer gives none. With a frame 80 wide and scaleX 1.5 the image
    // becomes 120 wide; with a layer width of 100 it is 100, and scaleX is ignored. Width and
    // height are decided separately.
    image->setWidth(layer.width != 0 ? static_cast<float>(layer.width) : frame.width * layer.scaleX);
    image->setHeight(layer.height != 0 ? static_cast<float>(layer.height) : frame.height * layer.scaleY);
    return image;
}

Ref<display::DisplayObject> processLabel(const Ref<display::DisplayObject>& existing, const TemplateLayer& layer) {
    const TemplateTextFormat& format = layer.textFormat;
    const auto width = static_cast<float>(layer.width);
    const auto height = static_cast<float>(layer.height);
    const auto fontSize = static_cast<float>(format.fontSize);
    // The cast gives null both for no object and for one of another kind; the branches below tell
    // the two apart.
    Ref<display::TextField> field = std::dynamic_pointer_cast<display::TextField>(existing);
    if (field) {
        // Width and height are set at scale 1; the layer's own scale follows at the end, for new
        // and reused fields alike.
        field->setScale(1);
        field->setWidth(width);
        field->setHeight(height);
        field->setFontName(format.fontName);
        field->setFontSize(fontSize);
    } else if (existing) {
        return nullptr;
    } else {
        field = make<UITextField>(width, height, "", format.fontName, fontSize);
        field->setAutoScale(true);
    }
    field->setVAlign(format.vertAlign);
    field->setHAlign(format.textAlign);
    field->setColor(format.fontColor);
    field->setLeading(static_cast<float>(format.lineSpacing));
    field->setStyle(format.style);
    field->setScaleX(layer.scaleX);
    field->setScaleY(layer.scaleY);
    return field;
}

Ref<display::DisplayObject> createAnimation(const TemplateLayer& layer) {
    // What follows "__" tells apart several layers that show one armature, and may name the animation to play.
    const std::string armature = layer.animationName.substr(0, layer.animationName.find("__"));
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("common");
    const Ref<animation::SkeletalAnimationClip> clip =
        library ? library->createSkeletalAnimationClip(armature) : nullptr;
    // A missing library and a missing armature both end here. The caller still gets an object to
    // place in the tree.
    if (!clip) {
        Cc::error("Can't create animation for " + layer.path.value_or("null"));
        return make<display::Sprite>();
    }
    // For "Hero__idle" the armature is "Hero", and the suffix starts at 4 + 2 = 6, giving "idle".
    // Without "__" the armature is the whole name, and the minimum keeps the start within the
    // string, since substr throws beyond its end; the suffix is then empty.
    const std::string suffix = layer.animationName.substr(std::min(armature.size() + 2, layer.animationName.size()));
    // An animation named by the suffix comes first, then one named like the armature.
    clip->gotoAndPlay(clip->hasAnimation(suffix) ? suffix : clip->hasAnimation(armature) ? armature : "");
    clip->setScaleX(layer.scaleX);
    clip->setScaleY(layer.scaleY);
    return clip;
}

}  // namespace game::ui
