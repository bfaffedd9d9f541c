#pragma once

#include <vector>

#include "board_view/idle/IdlePass.h"
#include "board_view/idle/idleKinds.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class BoardViews;
class FieldStates;
}  // namespace game::match3

namespace game::display {
class TouchEvent;
}

namespace game::board_view {

/// Each of the idleKinds() has a timer here, at which one of its pieces in the active area plays. The timers run on the
/// clock of the tweens, and fall silent in the end-of-level bonus.
class FieldAnimations : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    struct Driver {
        const IdleKind* kind;
        IdlePass pass = {};
        tween::Tween timer = {};
    };

    void initilize();
    void destroy();
    void startTimer(Driver& driver);
    void restartTimers(IdleKind::Restart cause);
    void showAnimation(Driver& driver);

    void onRestart(const match3::RestartFieldAnimationsAction& action);
    void onToggleHints(const match3::ToggleHintsLayerAction& action);
    void activityUserHandler(display::TouchEvent& event);

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::FieldStates* _states = nullptr;
    StoneLayer* _stones = nullptr;
    HintsLayer* _hints = nullptr;
    ClimbOutLayer* _climbExits = nullptr;
    IGameFieldUI* _ui = nullptr;

    std::vector<Driver> _drivers;
};

}  // namespace game::board_view
