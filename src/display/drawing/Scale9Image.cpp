/*
 * Builds a stretched picture from up to nine slices: the outer rows and columns keep their scaled
 * size, and the middle ones take the rest. Setters only store values and invalidate; redraw() then
 * empties the batch and adds the slices again.
 */
#include "display/drawing/Scale9Image.h"

#include <stdexcept>

#include "display/drawing/Color.h"

namespace game::display {

namespace {

// The begins and sizes of the three columns, or of the three rows, in the stretched picture.
struct Thirds {
    std::array<float, 3> begin;
    std::array<float, 3> size;
};

// Divides a side into thirds. The outer two keep their size as long as there is room.
Thirds thirds(float first, float last, float stretched) {
    // Too little room shrinks both borders in proportion: 20 and 30 in a side of 25 become 10 and
    // 15, with nothing left for the middle.
    if (stretched < first + last) {
        const float squeeze = stretched / (first + last);
        first *= squeeze;
        last *= squeeze;
    }
    // Borders of 20 and 30 in a side of 100 begin at 0, 20 and 70, with sizes 20, 50 and 30.
    return {{0, first, stretched - last}, {first, stretched - (first + last), last}};
}

}  // namespace

Scale9Image::Scale9Image(Ref<Scale9Textures> textures, float textureScale)
    : _textures(std::move(textures)), _textureScale(textureScale) {}

void Scale9Image::construct() {
    QuadBatch::construct();
    // Passing the member back in runs the null check and selects the page. It must precede
    // readjustSize(), which reads the textures' frame.
    setTextures(_textures);
    readjustSize();
}

void Scale9Image::setTextures(const Ref<Scale9Textures>& textures) {
    if (!textures) {
        throw std::invalid_argument("Scale9Image textures cannot be null.");
    }
    _textures = textures;
    setTexture(textures->texture()->root());
    invalidate();
}

void Scale9Image::readjustSize() {
    setWidth(frameWidth() * _textureScale);
    setHeight(frameHeight() * _textureScale);
}

void Scale9Image::alignPivot(std::string_view hAlign, std::string_view vAlign) {
    setPivot(alignedIn({_width, _height}, hAlign, vAlign));
}

Rectangle Scale9Image::getBounds(const DisplayObject* targetSpace) {
    // The slices may still be those of an older size, pivot or texture.
    forceRedraw();
    return QuadBatch::getBounds(targetSpace);
}

void Scale9Image::redraw() {
    QuadBatch::redraw();
    reset();
    const Rectangle& grid = _textures->scale9Grid();
    const Thirds columns = thirds(grid.x * _textureScale, (frameWidth() - grid.right()) * _textureScale, _width);
    const Thirds rows = thirds(grid.y * _textureScale, (frameHeight() - grid.bottom()) * _textureScale, _height);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const Rectangle place{columns.begin[column], rows.begin[row], columns.size[column], rows.size[row]};
            const auto slice =
                _textures->slice(static_cast<Scale9Textures::Column>(column), static_cast<Scale9Textures::Row>(row));
            // The middle has no area when the borders fill the side, and a border has none when
            // the grid touches the picture's edge.
            if (!place.isEmpty() && !slice->region()->isEmpty()) {
                addSlice(place, slice->getUVs());
            }
        }
    }
}

void Scale9Image::addSlice(const Rectangle& place, const QuadCorners& uvs) {
    const float left = place.left() - pivotX();
    const float right = place.right() - pivotX();
    const float bottom = pivotY() - place.bottom();
    const float top = pivotY() - place.top();
    // Alpha is 1 because the batch's tint applies the transparency.
    add({{{left, bottom}, {right, bottom}, {left, top}, {right, top}}}, uvs, Color::toTarnColor32(_color, 1));
}

}  // namespace game::display
