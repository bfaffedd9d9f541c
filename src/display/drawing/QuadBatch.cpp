/*
 * Appends copies of quads and images to one mesh, with position, rotation and scale already
 * applied to their corners. A copy's colour holds the original's own alpha, while the batch's
 * alpha is a tint on the renderer, so fading the batch leaves the mesh alone.
 */
#include "display/drawing/QuadBatch.h"

#include <cmath>

#include "display/drawing/Color.h"
#include "display/textures/ConcreteTexture.h"

namespace game::display {

void QuadBatch::addQuad(const Quad& quad) {
    addCopy(quad, {});
}

void QuadBatch::addImage(const Image& image) {
    if (!image.texture()) {
        return;
    }
    setTexture(image.texture()->root());
    addCopy(image, image.uv());
}

void QuadBatch::addCopy(const Quad& quad, const QuadCorners& uvs) {
    const float cosine = std::cos(quad.rotation());
    const float sine = std::sin(quad.rotation());
    QuadCorners corners = quad.vertices();
    for (engine::Vec2& corner : corners) {
        const float x = corner.x * quad.scaleX();
        const float y = corner.y * quad.scaleY();
        // Rotates clockwise in y-up coordinates: at a quarter turn, the corner (10, 0) goes to (0,
        // -10).
        corner = {quad.x() - pivotX() + cosine * x + sine * y, pivotY() - quad.y() + cosine * y - sine * x};
    }
    add(corners, uvs, ignoreColors ? engine::VertexColor() : Color::toTarnColor32(quad.color(), quad.alpha()));
}

void QuadBatch::add(const QuadCorners& corners, const QuadCorners& uvs, engine::VertexColor color) {
    std::array<engine::Vertex, 4> vertices;
    for (size_t i = 0; i < vertices.size(); ++i) {
        vertices[i] = {corners[i], uvs[i], color};
    }
    renderer().mesh().append(vertices, Quad::HELPER_TRIANGLES);
    // Plain quads never pass through setTexture(), so the first one has to get the batch its
    // material here.
    if (!renderer().material()) {
        updateDrawMode();
    }
}

void QuadBatch::setTexture(const Ref<ConcreteTexture>& texture) {
    if (texture != _texture) {
        _texture = texture;
        updateDrawMode();
    }
}

Ref<engine::Material> QuadBatch::getMaterial() const {
    return _texture ? _texture->getSharedMaterial(blendMode(), maskId(), shaderFilter()) : DrawnObject::getMaterial();
}

}  // namespace game::display
