/*
 * Draws a rectangle from four corners that are stored y up, while positions, pivots and matrices
 * are y down. A matrix is split: its translation becomes the scene object's position, and the rest
 * is applied to the corners. Size, pivot and matrix changes all end in UpdatePivot(), which
 * computes the corners anew from _originVerticles. Bounds and point conversions have to take the
 * applied part into account themselves.
 */
#include "display/drawing/Quad.h"

#include "display/drawing/Color.h"
#include "display/tree/DisplayObjectContainer.h"
#include "display/tree/RectangleUtil.h"

namespace game::display {

Quad::Quad(float width, float height, uint32_t color, engine::MeshRenderer::Tie tie) : DrawnObject(tie), _color(color) {
    renderer().mesh().setIndices(HELPER_TRIANGLES);
    renderer().setMaterial(Quad::getMaterial());
    setSizeQuad(width, height);
    Quad::UpdateColor();
}

void Quad::setSizeQuad(float width, float height) {
    setSize({{{0, 0}, {width, 0}, {0, height}, {width, height}}});
}

void Quad::setSize(const QuadCorners& originVerticles) {
    _originVerticles = originVerticles;
    Quad::UpdatePivot();
}

void Quad::setColor(uint32_t color) {
    if (color != _color) {
        _color = color;
        UpdateColor();
    }
}

void Quad::UpdateColor() {
    if (!hideWhenClear()) {
        renderer().mesh().setColor(Color::toTarnColor32(_color, realAlpha()));
    }
}

void Quad::UpdatePivot() {
    QuadCorners corners = vertices();
    if (hasOwnMatrix()) {
        for (engine::Vec2& corner : corners) {
            // Leaves out the translation, which the scene object's position already contains;
            // otherwise the quad would move twice.
            const Point moved = _matrix.deltaTransform({corner.x, -corner.y});
            corner = {moved.x, -moved.y};
        }
    }
    renderer().mesh().setPositions(corners);
}

QuadCorners Quad::vertices() const {
    const engine::Vec2 pivot{pivotX(), nativeHeight() - pivotY()};
    QuadCorners corners = _originVerticles;
    for (engine::Vec2& corner : corners) {
        corner = corner - pivot;
    }
    return corners;
}

bool Quad::hasOwnMatrix() const {
    // Translation doesn't count, as it isn't applied to the corners.
    return !(_matrix.a == 1 && _matrix.b == 0 && _matrix.c == 0 && _matrix.d == 1);
}

void Quad::setTransformationMatrix(const Matrix& matrix) {
    _matrix = matrix;
    sceneObject().setPosition({matrix.tx, -matrix.ty});
    UpdatePivot();
}

void Quad::alignPivot(std::string_view hAlign, std::string_view vAlign) {
    setPivot(alignedIn({nativeWidth(), nativeHeight()}, hAlign, vAlign));
}

Rectangle Quad::getBounds(const DisplayObject* targetSpace) {
    if (targetSpace == this) {
        return {-pivotX(), -pivotY(), nativeWidth(), nativeHeight()};
    }
    const bool isSimple = !targetSpace || (targetSpace == parent() && rotation() == 0);
    if (hasOwnMatrix() || !isSimple) {
        return rendererBoundsToTargetRectabgle(renderer(), targetSpace);
    }
    // With x 100, pivotX 10, width 50 and scaleX -2, this gives x 120 and width -100, hence the
    // normalizing.
    return RectangleUtil::normalize(
        {x() - scaleX() * pivotX(), y() - scaleY() * pivotY(), scaleX() * nativeWidth(), scaleY() * nativeHeight()});
}

Point Quad::globalToLocal(Point globalPoint) const {
    return withoutMatrix(DrawnObject::globalToLocal(globalPoint));
}

Point Quad::parentToLocal(Point parentPoint) const {
    return withoutMatrix(DrawnObject::parentToLocal(parentPoint));
}

// Undoes the part of the matrix that only the corners know of, by the inverse of its 2x2 part; the
// matrix must be invertible. With a 2, d 4 and no skew, (6, 8) becomes (3, 2).
Point Quad::withoutMatrix(Point p) const {
    if (!hasOwnMatrix()) {
        return p;
    }
    const float determinant = _matrix.a * _matrix.d - _matrix.b * _matrix.c;
    return {(_matrix.d * p.x - _matrix.c * p.y) / determinant, (_matrix.a * p.y - _matrix.b * p.x) / determinant};
}

}  // namespace game::display
