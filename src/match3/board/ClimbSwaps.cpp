/*
 * Records both stones' positions at construction, so they stay known after the stones move;
 * neither stone may be null.
 */
#include "match3/board/ClimbSwaps.h"

#include "match3/board/GameStone.h"

namespace game::match3 {

ClimbSwaps::ClimbSwaps(GameStone* stone1, GameStone* stone2, int motionType, int pause)
    : motionPause(pause),
      _stone1(stone1),
      _stone2(stone2),
      _position1{stone1->posX(), stone1->posY()},
      _position2{stone2->posX(), stone2->posY()},
      _motionType(motionType) {}

}  // namespace game::match3
