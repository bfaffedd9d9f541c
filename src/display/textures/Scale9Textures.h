#pragma once

#include "display/textures/SubTexture.h"

namespace game::display {

/// A texture whose middle stretches while its corners keep their size.
class Scale9Textures : public Object {
public:
    enum Column { Left, Center, Right };
    enum Row { Top, Middle, Bottom };

    /// The grid is the part that stretches both ways, in the untrimmed picture. Throws std::invalid_argument when it is
    /// empty or reaches out of the picture.
    Scale9Textures(Ref<SceneryTexture> texture, const Rectangle& scale9Grid);

    const Ref<SceneryTexture>& texture() const { return _texture; }
    const Rectangle& scale9Grid() const { return _scale9Grid; }
    /// The untrimmed picture's rectangle, relative to the texture.
    const Rectangle& frame() const { return _frame; }

    /// One of the nine parts.
    Ref<SubTexture> slice(Column column, Row row) const;

private:
    Ref<SceneryTexture> _texture;
    Rectangle _scale9Grid;
    Rectangle _frame;
};

}  // namespace game::display
