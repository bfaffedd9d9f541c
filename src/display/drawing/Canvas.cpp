#include "display/drawing/Canvas.h"

#include "display/drawing/Color.h"

namespace game::display {

using geometry::Polygon;

Canvas::Canvas() {
    setName("Canvas");
    renderer().setMaterial(DrawnObject::getMaterial());
}

void Canvas::beginFill(uint32_t color, float alpha) {
    _fill = Color::toTarnColor32(color, alpha);
}

void Canvas::drawPolygon(const Ref<Polygon>& polygon) {
    std::vector<engine::Vertex> vertices;
    for (const Point corner : polygon->vertices()) {
        vertices.push_back({{corner.x, -corner.y}, {}, _fill});
    }
    renderer().mesh().append(vertices, polygon->triangulate());
    _polygons.push_back(polygon);
}

void Canvas::drawCircle(float x, float y, float radius) {
    drawPolygon(Polygon::createCircle(x, y, radius));
}

void Canvas::drawEllipse(float x, float y, float width, float height) {
    drawPolygon(Polygon::createEllipse(x + width / 2, y + height / 2, width / 2, height / 2));
}

void Canvas::drawRectangle(float x, float y, float width, float height) {
    drawPolygon(Polygon::createRectangle(x, y, width, height));
}

void Canvas::clear() {
    _polygons.clear();
    renderer().mesh().clear();
}

DisplayObject* Canvas::hitTest(Point localPoint, bool forTouch) {
    if (forTouch && !(visible() && touchable)) {
        return nullptr;
    }
    const auto isHit = [localPoint](const Ref<Polygon>& polygon) { return polygon->contains(localPoint); };
    return std::ranges::any_of(_polygons, isHit) ? this : nullptr;
}

Rectangle Canvas::getBounds(const DisplayObject* targetSpace) {
    return DrawnObject::getBounds(targetSpace ? targetSpace : this);
}

}  // namespace game::display
