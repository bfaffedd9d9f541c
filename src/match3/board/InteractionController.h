#pragma once

#include <set>
#include <string>
#include <string_view>

#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class DragEvent;
class GameField;
class GameStone;
class GameTimeline;
class InteractiveStoneMouseEvent;
class SwipeEvent;

/// Decides whether the player may touch the board: only while no lock is set. Mechanics set and release locks by name.
/// A board begins locked.
///
/// Dispatches "activateInteraction" and "deactivateInteraction" on changes, and turns the player's gestures (see
/// InputEvents.h) into moves.
class InteractionController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void lock(std::string_view flag = DEFAULT);
    /// FORCE_ALL releases all locks, whoever set them.
    void unlock(std::string_view flag = DEFAULT);
    bool isLocked() const { return _lastLockedStatus; }

    void dispatchSwipeEvent(events::EventOf<SwipeEvent> type, GameStone* stone);

    static constexpr std::string_view DEFAULT = "DEFAULT";
    static constexpr std::string_view FORCE_ALL = "FORCE_ALL";

private:
    void initalize();
    void preDestroy();
    void updateLock();
    void onStoneDrag(DragEvent& event);
    void onStoneClick(InteractiveStoneMouseEvent& event);

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    std::set<std::string, std::less<>> _locks;
    bool _lastLockedStatus = true;
};

}  // namespace game::match3
