/*
 * Keeps one quad's untransformed corners and writes its moved corners and colours into its own
 * range of the parent sprite's arrays. Each write raises a flag in the parent, which
 * MeshSprite::updateMesh() acts on later. As each matrix is applied to the original corners, it
 * replaces the one before.
 */
#include "display/drawing/MeshDisplay.h"

#include "display/drawing/MeshSprite.h"
#include "platform/base/Numbers.h"

namespace game::display {

MeshDisplay::MeshDisplay(Ref<SceneryTexture> texture, float pivotX, float pivotY)
    : _texture(SceneryTexture::required(std::move(texture))), _vertices(_texture->originVerticles()) {
    // The pivot counts from the top, corners from the bottom: with height 100, a pivotY of 30
    // becomes 70.
    const engine::Vec2 pivot{pivotX, _texture->height() - pivotY};
    for (engine::Vec2& corner : _vertices) {
        corner = corner - pivot;
    }
}

void MeshDisplay::setActive(bool active) {
    if (active != _active && _parent) {
        _active = active;
        _parent->_changed.triangles = true;
    }
}

void MeshDisplay::SetMatrix(const Matrix& matrix) {
    if (!_parent) {
        return;
    }
    engine::Vec2* out = &_parent->_vertices[_offset];
    for (const engine::Vec2 corner : _vertices) {
        const Point moved = matrix.transform({corner.x, -corner.y});
        *out++ = {moved.x, -moved.y};
    }
    _parent->_changed.vertices = true;
}

void MeshDisplay::setColor(float r, float g, float b, float alpha) {
    if (!_parent) {
        return;
    }
    // The alpha of 0 is only provisional: updateAlpha() fills in the product with the sprite's
    // alpha.
    const auto color = engine::VertexColor::fromBytes(toByte(r * 255), toByte(g * 255), toByte(b * 255), 0);
    std::fill_n(&_parent->_colors[_offset], _vertices.size(), color);
    _alpha = alpha;
    updateAlpha();
}

void MeshDisplay::updateAlpha() {
    const uint8_t alpha = toByte(_alpha * 255 * _parent->realAlpha());
    const uint16_t channel = engine::VertexColor::fromBytes(0, 0, 0, alpha).a;
    for (size_t i = 0; i < _vertices.size(); ++i) {
        _parent->_colors[_offset + i].a = channel;
    }
    _parent->_changed.colors = true;
}

}  // namespace game::display
