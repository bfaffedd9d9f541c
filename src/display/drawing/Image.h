#pragma once

#include "display/drawing/Quad.h"
#include "display/textures/SceneryTexture.h"

namespace game::display {

/// Shows a texture, in its size.
class Image : public Quad {
public:
    /// Nothing to see until it is given a texture.
    Image();
    explicit Image(Ref<SceneryTexture> texture);
    void construct() override;

    const Ref<SceneryTexture>& texture() const { return _texture; }
    /// Another texture also sets the size anew. Throws std::invalid_argument for none.
    void setTexture(const Ref<SceneryTexture>& texture);
    /// The same, also for the texture that it has.
    void initImage(const Ref<SceneryTexture>& texture);
    /// Back to the texture's size.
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
