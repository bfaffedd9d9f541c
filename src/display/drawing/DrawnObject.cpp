#include "display/drawing/DrawnObject.h"

#include "display/tree/Stage.h"

namespace game::display {

DrawnObject::DrawnObject(engine::MeshRenderer::Tie tie) : _renderer(sceneObject(), tie) {}

void DrawnObject::setTarnLayer(int layer) {
    DisplayObject::setTarnLayer(layer);
    _renderer.setSortingLayer(layer);
}

Ref<engine::Material> DrawnObject::getMaterial() const {
    const Stage* const stage = Stage::globalStage;
    return stage ? stage->quadMaterialManager()->getSharedMaterial(blendMode(), maskId(), shaderFilter()) : nullptr;
}

void DrawnObject::updateDrawMode() {
    _renderer.setMaterial(drawMode() == DRAW_MODE_STENCIL ? maskMaterial() : getMaterial());
}

Ref<engine::Material> DrawnObject::maskMaterial() const {
    const Stage* const stage = Stage::globalStage;
    const bool writes = stage && maskId() > 0;
    return writes ? stage->maskMaterialManager()->getSharedMaterial(blendMode(), maskId()) : nullptr;
}

}  // namespace game::display
