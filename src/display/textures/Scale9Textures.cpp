/*
 * Cuts a texture into nine parts along a grid. The constructor checks the grid against the
 * untrimmed picture, and slice() converts it to the trimmed texture, one axis at a time, before it
 * creates the part as a region of that texture.
 */
#include "display/textures/Scale9Textures.h"

#include <stdexcept>

namespace game::display {

namespace {

struct Span {
    float begin;
    float size;
};

// One of the three parts of a texture's side. `trimmed` is the length that was cut off at the side's begin.
Span partOfSide(int part, float textureSize, float trimmed, Span grid) {
    // The grid counts from the untrimmed picture's edge, the parts from the texture's. With 10
    // pixels trimmed, a texture 80 wide and a grid from 30 with size 40, the parts are 0 to 20, 20
    // to 60 and 60 to 80.
    const float gridBegin = grid.begin - trimmed;
    const std::array<Span, 3> parts{Span{0, gridBegin}, Span{gridBegin, grid.size},
                                    Span{gridBegin + grid.size, textureSize - gridBegin - grid.size}};
    return parts[static_cast<size_t>(part)];
}

void require(bool condition, const char* message) {
    if (!condition) {
        throw std::invalid_argument(message);
    }
}

}  // namespace

Scale9Textures::Scale9Textures(Ref<SceneryTexture> texture, const Rectangle& scale9Grid)
    : _texture(SceneryTexture::required(std::move(texture))),
      _scale9Grid(scale9Grid),
      _frame(_texture->frame().value_or(Rectangle{0, 0, _texture->width(), _texture->height()})) {
    require(scale9Grid.width > 0, "The width of the scale9Grid must be greater than zero.");
    require(scale9Grid.height > 0, "The height of the scale9Grid must be greater than zero.");
    require(scale9Grid.right() <= _frame.width,
            "The sum of the x and width properties of the scale9Grid must be less than or equal to the width of the "
            "texture.");
    require(scale9Grid.bottom() <= _frame.height,
            "The sum of the y and height properties of the scale9Grid must be less than or equal to the height of the "
            "texture.");
}

Ref<SubTexture> Scale9Textures::slice(Column column, Row row) const {
    // The frame's origin is relative to the texture, so a trim of 10 is stored as -10 and has to
    // be negated.
    const Span x = partOfSide(column, _texture->width(), -_frame.x, {_scale9Grid.x, _scale9Grid.width});
    const Span y = partOfSide(row, _texture->height(), -_frame.y, {_scale9Grid.y, _scale9Grid.height});
    return SceneryTexture::fromTexture(_texture, Rectangle{x.begin, y.begin, x.size, y.size});
}

}  // namespace game::display
