#pragma once

#include "display/drawing/DrawnObject.h"
#include "display/drawing/geometry/Polygon.h"

namespace game::display {

/// Filled shapes, touched by their exact outlines. Its pivot and its alpha have no effect: the fill has an alpha.
class Canvas : public DrawnObject {
public:
    Canvas();

    /// Sets the fill for the shapes drawn from here on.
    void beginFill(uint32_t color = 0xFFFFFF, float alpha = 1);
    void endFill() { beginFill(); }

    void drawPolygon(const Ref<geometry::Polygon>& polygon);
    void drawCircle(float x, float y, float radius);
    /// Draws the ellipse inscribed in the rectangle.
    void drawEllipse(float x, float y, float width, float height);
    void drawRectangle(float x, float y, float width, float height);
    void clear();

    DisplayObject* hitTest(Point localPoint, bool forTouch) override;
    Rectangle getBounds(const DisplayObject* targetSpace) override;

private:
    std::vector<Ref<geometry::Polygon>> _polygons;
    engine::VertexColor _fill;
};

}  // namespace game::display
