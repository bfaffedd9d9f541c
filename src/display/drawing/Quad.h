#pragma once

#include "display/drawing/DrawnObject.h"
#include "display/drawing/QuadCorners.h"

namespace game::display {

/// A rectangle of one colour, and the base of all that is drawn as one.
class Quad : public DrawnObject {
public:
    /// Two triangles of the corners, as in every mesh made of quads.
    static constexpr std::array<engine::Mesh::Index, 6> HELPER_TRIANGLES{2, 3, 1, 2, 1, 0};

    Quad(float width, float height, uint32_t color = 0xFFFFFF,
         engine::MeshRenderer::Tie tie = engine::MeshRenderer::Tie::Normal);

    void setSizeQuad(float width, float height);
    /// Takes the corners relative to the bottom-left one; the top-right corner gives the size.
    void setSize(const QuadCorners& originVerticles);

    uint32_t color() const { return _color; }
    void setColor(uint32_t color);

    /// The size before any scaling.
    float nativeWidth() const { return _originVerticles[3].x; }
    float nativeHeight() const { return _originVerticles[3].y; }
    /// The corners as the mesh has them, without the matrix.
    QuadCorners vertices() const;

    /// The matrix as it was set: its translation is the quad's position; the rest, including skew, is applied to the
    /// corners.
    Matrix transformationMatrix() const override { return _matrix; }
    void setTransformationMatrix(const Matrix& matrix) override;

    void alignPivot(std::string_view hAlign = "center", std::string_view vAlign = "center") override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;
    Point globalToLocal(Point globalPoint) const override;
    Point parentToLocal(Point parentPoint) const override;

protected:
    void UpdatePivot() override;
    void UpdateColor() override;

private:
    bool hasOwnMatrix() const;
    Point withoutMatrix(Point point) const;

    QuadCorners _originVerticles{};
    Matrix _matrix;
    uint32_t _color;
};

}  // namespace game::display
