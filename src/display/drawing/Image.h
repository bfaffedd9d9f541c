#pragma once

#include "display/drawing/Quad.h"
#include "display/textures/SceneryTexture.h"

namespace game::display {

/// Shows a texture at its own size.
class Image : public Quad {
public:
    /// Invisible until it is given a texture.
    Image();
    explicit Image(Ref<SceneryTexture> texture);
    void construct() override;

    const Ref<SceneryTexture>& texture() const { return _texture; }
    /// A different texture also resets the size. Throws std::invalid_argument for null.
    void setTexture(const Ref<SceneryTexture>& texture);
    /// Like setTexture(), but also resets the size for the current texture.
    void initImage(const Ref<SceneryTexture>& texture);
    /// Resets the size to the texture's.
    void readjustSize();

    /// Shows a part of the texture, given by its top-left corner (vertex 0) and its bottom-right one (vertex 3), from
    /// (0, 0) at the top-left of the texture to (1, 1). The other two follow from these.
    void setTexCoordsTo(int vertex, float u, float v);
    QuadCorners uv() const;

    Ref<engine::Material> getMaterial() const override;

private:
    Ref<SceneryTexture> _texture;
    Point _topLeft{0, 0};
    Point _bottomRight{1, 1};
};

}  // namespace game::display
