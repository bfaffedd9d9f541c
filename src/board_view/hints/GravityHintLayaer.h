#pragma once

#include "display/tree/BaseLayer.h"

namespace game::match3 {
class BoardViews;
class FieldStates;
class FieldTable;
struct ToggleHintsLayerAction;
}  // namespace game::match3

namespace game::board_view {

/// For an idle player, every ten seconds: an arrow on each cell in the direction in which its stones fall.
class GravityHintLayaer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    GravityHintLayaer() : BaseLayer("layer_field_gravity_hint") { touchable = false; }

    /// No hint comes until the board is handed to the player again.
    void stopTimer();

private:
    void initialise();
    void toggle(const match3::ToggleHintsLayerAction& action);
    void showGravityHint();

    match3::BoardViews* _views = nullptr;
    match3::FieldStates* _states = nullptr;
    match3::FieldTable* _table = nullptr;
};

}  // namespace game::board_view
