/*
 * Builds the texts, plates, bars and ribbons of the panels around a board, and offers small
 * helpers to place objects and to make them pulse.
 */
#include "sample/panelParts.h"

#include "board_view/graphics/StoneAssets.h"
#include "display/tree/Sprite.h"
#include "display/tree/tweenProperties.h"
#include "services/scenery/TextStyleHelper.h"

namespace game::sample {

namespace {

/// Only a few pixels in the middle stretch. The pictures of the board have two for one.
Ref<display::Scale9Image> stretching(std::string_view picture) {
    const Ref<display::SceneryTexture> texture = board_view::StoneAssets::getInstance()->getTexture(picture);
    // A texture of 100 by 60 gives a middle of 4 by 4 at (48, 28); the rest keeps its shape when
    // the image grows.
    const Rectangle middle{texture->width() / 2 - 2, texture->height() / 2 - 2, 4, 4};
    return make<display::Scale9Image>(make<display::Scale9Textures>(texture, middle), 0.5F);
}

}  // namespace

Ref<display::TextField> createText(std::string_view text, float size, uint32_t color, float width) {
    // The box is 1.6 times as high as the font size, so size 24 gets 38.4.
    const auto field = make<display::TextField>(width, size * 1.6F, text, PANEL_FONT, size, color);
    field->setAutoScale(true);
    field->alignPivot();
    return field;
}

Ref<display::Scale9Image> createPlate() {
    return stretching("panel_plate");
}

Ref<display::Scale9Image> createBar(std::string_view picture) {
    return stretching(picture);
}

Ref<display::DisplayObject> createRibbon(std::string_view title, float width) {
    const Ref<display::Scale9Image> cloth = stretching("panel_ribbon");
    setPlace(*cloth, Rectangle{-width / 2, -20, width, cloth->height()});
    // A ribbon 300 wide leaves 244 for the title, 28 free at each end.
    const Ref<display::TextField> text = createText(title, 24, 0xFFFFFF, width - 56);
    text->setStyle(services::TextStyleHelper::createGlow(2, 0x6E1A12));
    const auto ribbon = make<display::Sprite>();
    ribbon->addChild(cloth);
    ribbon->addChild(text);
    return ribbon;
}

void setPlace(display::Scale9Image& plate, const Rectangle& place) {
    setPlace(plate, Point{place.x, place.y});
    plate.setWidth(place.width);
    plate.setHeight(place.height);
}

void setPlace(display::DisplayObject& object, Point place) {
    object.setX(place.x);
    object.setY(place.y);
}

void pulse(display::DisplayObject& object) {
    // A pulse cut short would leave the object partly swollen, so its tweens are stopped before
    // the scale returns to 1. This ends other tweens of the object too, and a resting scale other
    // than 1 is lost. The swelling and the way back take 0.2 seconds each.
    tween::Tweens::killTweensOf(&object);
    object.setScale(1);
    tween::to(&object, 0.2, {{display::SCALE, 1.2}}).repeat(1).yoyo();
}

}  // namespace game::sample
