/*
 * Shows a picture on a unit square whose mesh is built once. Moving and stretching the node then
 * fits it to any rectangle, and the renderer stays off until there is a texture.
 */
#include "display/filters/FrarmentFilterSprite.h"

#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"

namespace game::display {

FrarmentFilterSprite::FrarmentFilterSprite() : _material(make<engine::Material>(Scenery::SHADER_NORMAL)) {
    constexpr QuadCorners CORNERS{{{0, 0}, {1, 0}, {0, 1}, {1, 1}}};
    _renderer.mesh().setPositions(CORNERS);
    _renderer.mesh().setUVs(CORNERS);
    _renderer.mesh().setIndices(Quad::HELPER_TRIANGLES);
    _renderer.setMaterial(_material);
    _renderer.setEnabled(false);
}

void FrarmentFilterSprite::setTexture(const Ref<engine::Texture>& texture) {
    _material->setMainTexture(texture);
    _renderer.setEnabled(texture != nullptr);
}

void FrarmentFilterSprite::setPlace(const Rectangle& place) {
    // The y axis is flipped here: a place at y 10 with height 20 has its bottom at 30, so the node
    // sits at -30.
    _node.setPosition({place.x, -place.bottom()});
    _node.setScale({place.width, place.height});
}

void FrarmentFilterSprite::setMask(int maskId) {
    _material->set("_MaskId", maskId);
    _material->set("_StencilComp", maskId ? 3 : 0);
}

}  // namespace game::display
