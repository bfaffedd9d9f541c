/*
 * Packs glyph pictures into one square image, in rows from the bottom up, and remembers where each
 * character went. To add one, it finds room, paints the coverage into the alpha channel of the
 * otherwise white image and stores the glyph with its texture coordinates. Pictures are never
 * moved or removed, so a full atlas stays full.
 */
#include "platform/engine/GlyphAtlas.h"

#include <algorithm>

namespace game::engine {

namespace {

constexpr size_t CHANNELS = 4;
constexpr size_t ALPHA = 3;

}  // namespace

GlyphAtlas::GlyphAtlas(int side) : _side(side), _pixels(static_cast<size_t>(side) * side * CHANNELS, std::byte{0xFF}) {
    for (size_t i = ALPHA; i < _pixels.size(); i += CHANNELS) {
        _pixels[i] = std::byte{0};
    }
}

bool GlyphAtlas::add(char32_t character, const std::optional<GlyphPicture>& picture) {
    if (!picture) {
        // Remembered as having no picture, for which find answers the same as for an unknown
        // character.
        _glyphs.emplace(character, std::nullopt);
        return true;
    }
    if (!findRoom(picture->width + 2 * MARGIN, picture->height + 2 * MARGIN)) {
        return false;
    }
    const int x = _nextX + MARGIN;
    const int y = _rowY + MARGIN;
    paint(*picture, x, y);
    _glyphs.emplace(character, glyphAt(*picture, x, y));
    _nextX = x + picture->width + MARGIN;
    _rowHeight = std::max(_rowHeight, picture->height + 2 * MARGIN);
    return true;
}

std::optional<Glyph> GlyphAtlas::find(char32_t character) const {
    const auto found = _glyphs.find(character);
    return found == _glyphs.end() ? std::nullopt : found->second;
}

bool GlyphAtlas::findRoom(int width, int height) {
    // Starts a new row above the tallest picture of the current one, whose remaining space is
    // given up.
    if (_nextX + width > _side) {
        _nextX = 0;
        _rowY += _rowHeight;
        _rowHeight = 0;
    }
    return width <= _side && _rowY + height <= _side;
}

void GlyphAtlas::paint(const GlyphPicture& picture, int x, int y) {
    const uint8_t* coverage = picture.coverage.data();
    // The coverage begins with the picture's top row, while y grows upwards here, so the highest
    // row is filled first.
    for (int row = picture.height - 1; row >= 0; --row) {
        std::byte* pixel = &_pixels[(static_cast<size_t>(y + row) * _side + x) * CHANNELS];
        for (int column = 0; column < picture.width; ++column, pixel += CHANNELS) {
            pixel[ALPHA] = std::byte{*coverage++};
        }
    }
}

Glyph GlyphAtlas::glyphAt(const GlyphPicture& picture, int x, int y) const {
    const auto side = static_cast<float>(_side);
    // With a side of 256, a picture 32 pixels wide at x = 64 spans 0.25 to 0.375.
    const float left = static_cast<float>(x) / side;
    const float bottom = static_cast<float>(y) / side;
    const float right = static_cast<float>(x + picture.width) / side;
    const float top = static_cast<float>(y + picture.height) / side;
    return {.minX = picture.left,
            .minY = picture.top - picture.height,
            .maxX = picture.left + picture.width,
            .maxY = picture.top,
            .advance = picture.advance,
            .uvBottomLeft = {left, bottom},
            .uvBottomRight = {right, bottom},
            .uvTopLeft = {left, top},
            .uvTopRight = {right, top}};
}

}  // namespace game::engine
