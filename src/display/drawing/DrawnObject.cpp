#include "display/drawing/DrawnObject.h"

#include "display/tree/Stage.h"

namespace game::display {

namespace {

constexpr float INVISIBLE = 0.001F;

float alignment(std::string_view word, std::string_view end, float size) {
    if (word == end) {
        return size;
    }
    return word == "center" ? size / 2 : 0;
}

}  // namespace

DrawnObject::DrawnObject(engine::MeshRenderer::Tie tie) : _renderer(sceneObject(), tie) {}

void DrawnObject::setTarnLayer(int layer) {
    DisplayObject::setTarnLayer(layer);
    _renderer.setSortingLayer(layer);
}

Rectangle DrawnObject::getBounds(const DisplayObject* targetSpace) {
    return targetSpace == this ? meshBoundsToRectabgle(_renderer.mesh())
                               : rendererBoundsToTargetRectabgle(_renderer, targetSpace);
}

bool DrawnObject::hideWhenClear() {
    const bool clear = realAlpha() < INVISIBLE;
    _renderer.setEnabled(!clear);
    return clear;
}

Ref<engine::Material> DrawnObject::getMaterial() const {
    const Stage* const stage = Stage::globalStage;
    return stage ? stage->quadMaterialManager()->getSharedMaterial(blendMode(), maskId(), shaderFilter()) : nullptr;
}

void DrawnObject::updateDrawMode() {
    _renderer.setMaterial(drawMode() == DRAW_MODE_STENCIL ? maskMaterial() : getMaterial());
}

Point DrawnObject::alignedIn(Point size, std::string_view hAlign, std::string_view vAlign) {
    return {alignment(hAlign, "right", size.x), alignment(vAlign, "bottom", size.y)};
}

Ref<engine::Material> DrawnObject::maskMaterial() const {
    const Stage* const stage = Stage::globalStage;
    const bool writes = stage && maskId() > 0;
    return writes ? stage->maskMaterialManager()->getSharedMaterial(blendMode(), maskId()) : nullptr;
}

}  // namespace game::display
