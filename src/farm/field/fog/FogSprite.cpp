/*
 * Keeps the fog as a bitmap in memory and turns it into a texture on redraw. reveal() only lowers
 * alpha values and asks for a redraw, so several discs can share one upload; redraw() then
 * replaces the old image and its texture. Clearing everything sets a flag that stays set, and from
 * then on no image is made.
 */
#include "farm/field/fog/FogSprite.h"

#include <algorithm>
#include <cmath>

#include "display/textures/ConcreteTexture.h"

namespace game::farm {

FogSprite::FogSprite(int width, int height)
    : _width(width), _height(height), _raw(4 * static_cast<size_t>(width * height)) {
    touchable = false;
    // Alpha is the last of a pixel's four bytes. The colour bytes stay zero, which is black.
    for (size_t alpha = 3; alpha < _raw.size(); alpha += 4) {
        _raw[alpha] = std::byte{255};
    }
}

void FogSprite::dispose() {
    removeImage();
    DisplayObjectContainer::dispose();
}

void FogSprite::reveal(Point center, float radius, float softRadius) {
    invalidate();
    if (radius < 0) {
        _fullyVisible = true;
        return;
    }
    const float reach = radius + softRadius;
    // With a radius of 10 and a soft radius of 4, the density is 0 up to a distance of 6, one half
    // at 10 and 1 from 14 on. A hard edge gets a tiny ramp, to avoid dividing by zero.
    const float ramp = softRadius > 0 ? 2 * softRadius : 0.01F;
    // Limits a bound to the bitmap before the cast. For a disc wholly outside, both bounds end up
    // equal and the loop does not run.
    const auto within = [](float pixel, int size) {
        return pixel > 0 ? static_cast<int>(std::min(pixel, static_cast<float>(size))) : 0;
    };
    for (int row = within(center.y - reach, _height); row < within(std::ceil(center.y + reach), _height); ++row) {
        for (int column = within(center.x - reach, _width); column < within(std::ceil(center.x + reach), _width);
             ++column) {
            const float distance =
                std::hypot(static_cast<float>(column) - center.x, static_cast<float>(row) - center.y);
            const float density = std::clamp((distance - (radius - softRadius)) / ramp, 0.0F, 1.0F);
            std::byte& alpha = _raw[alphaIndex(column, row)];
            // The lower alpha wins, so overlapping discs do not fog each other's clear land, in
            // whatever order they come.
            alpha = std::min(alpha, static_cast<std::byte>(static_cast<int>(density * 255)));
        }
    }
}

void FogSprite::redraw() {
    removeImage();
    if (!_fullyVisible && !disposed()) {
        _fogImage = make<display::Image>(display::SceneryTexture::fromBitmapDataBytes(_raw, _width, _height));
        addChild(_fogImage);
    }
    DisplayObjectContainer::redraw();
}

void FogSprite::removeImage() {
    if (const Ref<display::Image> image = std::exchange(_fogImage, nullptr)) {
        // The texture was made for this image alone, so it is disposed with it.
        image->texture()->dispose();
        image->removeFromParent(true);
    }
}

}  // namespace game::farm
