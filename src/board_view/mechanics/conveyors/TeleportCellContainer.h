#pragma once

#include "display/tree/Sprite.h"
#include "match3/mechanics/conveyors/Conveyor.h"

namespace game::board_view {

/// Shows one of a cell's views passing a belt's portal, for one step: a copy slides into the entry while the view
/// itself, which its animator moves, comes out of the exit. Each is cut off at its gate.
class TeleportCellContainer : public display::Sprite {
public:
    /// The copy is where the view was at the start of the step.
    TeleportCellContainer(const match3::Conveyor::Step& step, Ref<display::DisplayObject> view,
                          Ref<display::DisplayObject> clone);
    /// Takes the view's place in its parent.
    void construct() override;

    /// How far the step has come, from 0 to 1.
    void setTeleportEffect(float progress);
    /// Gives the view its place back, and ends together with the copy.
    void completeTeleportEffect();

private:
    match3::Conveyor::Step _step;
    Ref<display::DisplayObject> _view;
    Ref<display::DisplayObject> _clone;
    Point _cloneStart;
    const Ref<Sprite> _in = make<Sprite>();
    const Ref<Sprite> _out = make<Sprite>();
};

}  // namespace game::board_view
