/*
 * Declares a layer that reacts to timeline actions and shows help bubbles by means of delayed
 * calls. The period timer, the delayed bubble and its clearing work on the same hint and lock.
 */
#pragma once

#include "board_view/mechanics/milk/FriendHelpHintObject.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GameField;
}  // namespace game::match3

namespace game::board_view {

struct BoardLook;

/// While the player hesitates, a friend in a milk stone calls for help every seven seconds.
class FriendHelpLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // The bubbles lie over the board, so the layer must not take touches meant for it.
    FriendHelpLayer() : BaseLayer("layer_field_friend_help") { touchable = false; }

private:
    void initialise();
    void preDestroy();
    void startTimer();
    void setRunning(bool isRunning);
    void showHint();
    void addHint(Point position);
    void clear();

    void onHelpTimers(const match3::HelpTimersAction& action) { setRunning(action.run); }
    void onToggleHints(const match3::ToggleHintsLayerAction& action) { setRunning(action.show); }
    void lock(const match3::LockHintsAction& action);
    void unlock(const match3::UnlockHintsAction& action);

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    BoardLook* _look = nullptr;

    // The bubble now shown; null before it is added and from the moment it starts to shrink.
    Ref<FriendHelpHintObject> _hint;
    // While set, startTimer schedules nothing, even if an action asks for it.
    bool _lock = false;
};

}  // namespace game::board_view
