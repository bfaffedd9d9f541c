// Swipes: the path that the player draws from a swipe stone.
#pragma once

#include <span>
#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"
#include "platform/geom/Point.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class CategoryLevels;
class Combination;
class Direction;
class GameField;
class GameStone;
class GameTimeline;
class ReplayRecorder;
class SwipeBonusController;

/// Touching a swipe stone starts a path. Dragging over neighbours of one colour, in all eight directions, extends it,
/// dragging back shortens it, and lifting the finger explodes it as one move if it has at least two stones.
class SwipeController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool swipeStarted() const { return _swipeStone; }
    /// The path so far, without the swipe stone.
    const std::vector<GameStone*>& path() const { return _list; }

    virtual void startSwipe(GameStone* swipeStone);
    /// Takes the step towards the finger, if there is one. The point is in pixels of the board.
    void followFinger(Point finger);
    /// Extends the path by the stone, or cuts it back to it.
    virtual void nextSwipe(GameStone* stone);
    virtual void endSwipe();
    /// Forgets the path, if there is one, and explodes nothing.
    void cancelSwipe();

    /// Null without a swipe stone, and for a path of fewer than two stones.
    Combination* createSwipeCombination(GameStone* swipe, std::span<GameStone* const> list) const;

private:
    GameStone* lastStone() const { return _list.empty() ? _swipeStone : _list.back(); }
    bool isNeighbourAvailableStone(const GameStone* stone) const;
    /// The neighbour of the path's end in that direction, if the path can reach it.
    GameStone* reachableNeighbour(int directionIndex) const;
    bool isInSector(double angle, int directionIndex) const;
    /// Undoes all that the swipe has changed on the board.
    void release();
    void updateView();

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _timeLine = nullptr;
    SwipeBonusController* _swipeBonus = nullptr;
    ReplayRecorder* _recorder = nullptr;
    CategoryLevels* _statistics = nullptr;

    GameStone* _swipeStone = nullptr;
    /// The swipe stone's `allowedMove` before the swipe pinned it.
    bool _wasAllowedMove = true;
    std::vector<GameStone*> _list;
    /// The stones that the path holds or can still reach.
    std::vector<GameStone*> _cacheNeighbour;
    /// The direction of the last step that followed the finger; null after the path was cut.
    const Direction* _lastDirection = nullptr;
};

}  // namespace game::match3
