/*
 * Declares the slot variant that draws into a shared MeshSprite, which it refers to but doesn't
 * own, so the mesh must outlive the slot. It keeps its quads in _displays by display index, with
 * null for those that have no texture.
 */
#pragma once

#include "animation/armature/FastSlot.h"
#include "display/drawing/MeshSprite.h"

namespace game::animation {

/// A slot whose displays are quads of the one mesh that the armature is drawn as.
class TarnMeshFastSlot : public FastSlot {
public:
    TarnMeshFastSlot(FastArmature& armature, const FastBone& parent, const SlotData& data, display::MeshSprite& mesh)
        : FastSlot(armature, parent, data), _mesh(mesh) {}

    void moveToTop() override;

protected:
    int displayCount() const override { return static_cast<int>(_displays.size()); }
    bool hasDisplay(size_t index) const override { return index < _displays.size() && _displays[index]; }
    void buildDisplay(size_t index) override;
    void showDisplay(bool shown) override;
    void updateTransform() override;
    void updateColor() override;

private:
    // Needs displayIndex() to lie from 0 to displayCount() - 1. The result is null for an entry
    // without a quad.
    display::MeshDisplay* current() const { return _displays[static_cast<size_t>(displayIndex())].get(); }

    display::MeshSprite& _mesh;
    std::vector<Ref<display::MeshDisplay>> _displays;
};

}  // namespace game::animation
