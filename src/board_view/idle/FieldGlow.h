#pragma once

#include <optional>

#include "board_view/effects/ParticleSystems.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
class MotionController;
}  // namespace game::match3

namespace game::board_view {

class CellsLayer;

/// Sparks along the outline of what the camera shows, holes included.
class FieldGlow : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    FieldGlow() : BaseLayer("layer_field_glow") { touchable = false; }

    /// Leaves a glow that is shown as it is.
    void populate();
    void hideGlow();

    /// Whether the outline runs along this side of a cell of the active area.
    bool isEdge(match3::Position cell, const match3::Direction* side) const;

private:
    bool isInside(match3::Position cell) const;

    CellsLayer* _cells = nullptr;
    match3::FieldTable* _table = nullptr;
    match3::MotionController* _motion = nullptr;
    std::optional<ParticleSystems> _systems;
};

}  // namespace game::board_view
