/*
 * Describes one exchange of two stones as a small value that can be passed around while the stones
 * themselves move.
 */
#pragma once

#include "match3/board/Position.h"

namespace game::match3 {

class GameStone;

/// Two stones that change places, and where they stood.
class ClimbSwaps {
public:
    ClimbSwaps(GameStone* stone1, GameStone* stone2, int motionType = 0, int pause = 0);

    GameStone* getStone1() const { return _stone1; }
    GameStone* getStone2() const { return _stone2; }
    Position getPosition1() const { return _position1; }
    Position getPosition2() const { return _position2; }
    int getMotionType() const { return _motionType; }

    // The one member that can be changed from outside after construction.
    int motionPause;

private:
    // Not owned: the stones must outlive this object's use of them.
    GameStone* _stone1;
    GameStone* _stone2;
    Position _position1;
    Position _position2;
    int _motionType;
};

}  // namespace game::match3
