#pragma once

#include "match3/board/M3GameConstants.h"

namespace game::board_view {

/// How hard lines and bombs push the stones beside them and shake the board; see M3GameConstants.
struct ExplodeForces {
    float time = match3::M3GameConstants::EXPLODE_FORCE_TIME;
    float line = match3::M3GameConstants::EXPLODE_FORCE_LINE;
    float bomb = match3::M3GameConstants::EXPLODE_FORCE_BOMB;
    int bombRadius = match3::M3GameConstants::EXPLODE_FORCE_BOMB_RADIUS;

    float shakeTime = match3::M3GameConstants::SHAKE_TIME;
    float shakePower = match3::M3GameConstants::SHAKE_POWER;
    float shakePowerBomb = match3::M3GameConstants::SHAKE_POWER_BOMB;
    float shakeScale = match3::M3GameConstants::SHAKE_SCALE;
};

}  // namespace game::board_view
