#pragma once

#include <map>
#include <optional>

#include "display/tree/TouchEvent.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {
class BoosterController;
class Direction;
class GameCell;
class GameField;
class GameTimeline;
class InteractionController;
class MotionController;
class SwipeController;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class IGameFieldUI;
class SelectedLayer;

/// Turns the touches of the stage into gestures (see match3/board/InputEvents.h): a stone that is dragged, or tapped
/// and then its neighbour, is to be swapped. It dispatches events for the cells that the finger enters and leaves.
///
/// A booster for two stones takes them from a drag, too.
///
/// While the board is locked it only handles the end of a touch, unless a booster waits for its target. The same
/// holds while a dialog is open. Cells that the overlay of a lesson covers can't be touched.
class InteractiveStoneLayer : public events::EventDispatcher {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// In stage pixels. A drag must be longer than this.
    static constexpr float SHORTEST_DRAG = 20;

    void removeSelection();
    /// The last touch, in pixels of the board.
    Point getLocalPoint() const { return _localPoint; }

    /// In these modes a tap picks a target instead of selecting a stone.
    bool isBoosterMode = false;
    bool isConsoleMode = false;

private:
    void initialise();
    void preDestroy();
    void onLock(events::Event& event);

    void onStageTouch(display::TouchEvent& event);
    void continueSwipe(Point lastPoint);
    bool isRepeated(const display::Touch& touch);
    match3::GameCell* findTarget() const;
    bool availableTouch(const match3::GameCell& target) const;
    void processOverOutEvents(match3::GameCell* target);

    void onMouseDown(match3::GameCell& target, Point point);
    void onStrayPress(match3::GameCell& target, Point point);
    void onMouseStart(match3::GameCell& target);
    void onMouseMoved(Point point);
    void pickSecondStone(match3::GameCell& target, Point point);
    void onMouseEnded(const match3::GameCell* target);
    void select(match3::GameCell& target);
    const match3::Direction* getClickDirection(const match3::GameCell& target) const;

    void dispatchBoosterEvent(match3::GameCell& target);
    void dispatchMoveEvent(const match3::Direction* direction);

    events::EventDispatcher* _ed = nullptr;
    match3::GameField* _field = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    match3::InteractionController* _interactionController = nullptr;
    match3::MotionController* _motionController = nullptr;
    match3::BoosterController* _boosterController = nullptr;
    match3::SwipeController* _swipeController = nullptr;
    services::SoundManager* _soundManager = nullptr;
    IGameFieldUI* _gameFieldUI = nullptr;
    SelectedLayer* _selectedLayer = nullptr;

    std::map<std::string_view, double> _timestamp;  // the time of the last touch of each phase
    Point _localPoint;
    std::optional<Point> _dragStart;
    std::optional<Point> _pickStart;  // of a drag that began on the first stone of a booster for two
    match3::GameCell* _selected = nullptr;
    match3::GameCell* _lastTarget = nullptr;
};

}  // namespace game::board_view
