/*
 * These helpers cut a picture out of its atlas texture and add stretched, clipped copies of it to
 * a batch.
 */
#include "board_view/field/stamps.h"

#include "board_view/graphics/StoneAssets.h"
#include "display/textures/SubTexture.h"

namespace game::board_view {

Ref<display::Image> getPixelImage(std::string_view name) {
    const Ref<display::SceneryTexture> whole = StoneAssets::getInstance()->getTexture(name);
    const Rectangle region = Rectangle{0, 0, whole->width(), whole->height()}.inflated(-1, -1);
    return make<display::Image>(make<display::SubTexture>(whole, region));
}

void stamp(display::QuadBatch& batch, display::Image& image, const Rectangle& place, const Rectangle& cut) {
    const Rectangle part = place.intersection(cut);
    // A place wholly outside the cut adds nothing to the batch.
    if (part.isEmpty()) {
        return;
    }
    // Texture coordinates are shares of the uncut place: if it is 80 pixels wide and the cut
    // removes the left 20, the copy starts at 20 / 80 = 0.25. The picture is thus cropped, not
    // squeezed.
    image.setTexCoordsTo(0, (part.x - place.x) / place.width, (part.y - place.y) / place.height);
    image.setTexCoordsTo(3, (part.right() - place.x) / place.width, (part.bottom() - place.y) / place.height);
    image.setX(part.x);
    image.setY(part.y);
    image.setScaleX(part.width / image.nativeWidth());
    image.setScaleY(part.height / image.nativeHeight());
    batch.addImage(image);
}

}  // namespace game::board_view
