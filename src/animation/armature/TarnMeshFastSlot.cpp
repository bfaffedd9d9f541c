/*
 * Builds a slot's pictures as MeshDisplay quads, adds them to the armature's mesh and passes the
 * slot's state on to the current one. An entry without a texture stays null, and the methods that
 * touch displays pass over it.
 */
#include "animation/armature/TarnMeshFastSlot.h"

#include <fmt/format.h>

#include <stdexcept>

#include "animation/armature/FastArmature.h"

namespace game::animation {

void TarnMeshFastSlot::buildDisplay(size_t index) {
    const DisplayData& display = data().displays[index];
    if (display.isArmature) {
        // A display here is a quad with a texture of its own, so there is no place for a whole
        // armature with its own slots.
        throw std::invalid_argument(
            fmt::format("{}: Mesh armature doesn't support child armatures. Change armature type to 'fast'",
                        armature().builtAnimations()));
    }
    // The list grows before the texture is looked up, so a display whose texture isn't found still
    // has its null entry and counts in displayCount().
    _displays.resize(std::max(_displays.size(), index + 1));
    if (const Ref<display::SubTexture> texture = armature().atlas()->getTexture(display.name)) {
        const Point pivot = FastArmature::pivotOf(display, *texture);
        _displays[index] = make<display::MeshDisplay>(texture, pivot.x, pivot.y);
        _mesh.add(_displays[index]);
    }
}

void TarnMeshFastSlot::moveToTop() {
    for (const Ref<display::MeshDisplay>& display : _displays) {
        if (display) {
            _mesh.setDisplayIndex(display.get(), -1);
        }
    }
}

void TarnMeshFastSlot::showDisplay(bool shown) {
    if (current()) {
        current()->setActive(shown);
    }
}

void TarnMeshFastSlot::updateTransform() {
    if (current()) {
        current()->SetMatrix(globalTransformMatrix());
    }
}

void TarnMeshFastSlot::updateColor() {
    if (current()) {
        const ColorTransformLite color = drawnColor();
        current()->setColor(color.redMultiplier, color.greenMultiplier, color.blueMultiplier, color.alphaMultiplier);
    }
}

}  // namespace game::animation
