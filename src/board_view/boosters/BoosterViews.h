#pragma once

#include "match3/boosters/BoosterViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class IGameFieldUI;
class InteractiveStoneLayer;
class SelectedLayer;
class StoneLayer;

/// Shows that a booster is picked: its button is highlighted, a marker follows the finger, taps choose targets instead
/// of stones to move, and the first stone of a swap is marked.
class BoosterViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void setMode(const match3::BoosterModeAction& action);
    void addMark(const match3::AddBoosterMarkAction& action);

    match3::BoardViews* _views = nullptr;
    IGameFieldUI* _ui = nullptr;
    InteractiveStoneLayer* _input = nullptr;
    SelectedLayer* _selectedLayer = nullptr;
    StoneLayer* _stones = nullptr;
};

}  // namespace game::board_view
