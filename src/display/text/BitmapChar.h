#pragma once

#include "display/drawing/Image.h"
#include "display/textures/SubTexture.h"

namespace game::display {

/// A letter of a bitmap font. Lengths are in the font's own units.
struct BitmapChar {
    Ref<SubTexture> texture;
    int charID = 0;
    float xOffset = 0;
    float yOffset = 0;
    float xAdvance = 0;

    float width() const { return texture->width(); }
    float height() const { return texture->height(); }
    Ref<Image> createImage() const { return make<Image>(texture); }
};

}  // namespace game::display
