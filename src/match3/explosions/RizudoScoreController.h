#pragma once

#include "match3/explosions/ScoreController.h"

namespace game::match3 {

/// In this game ice and colours earn a quarter of what the engine gives.
class RizudoScoreController : public ScoreController {
protected:
    int getScoreDestroyedIce() const override { return 250; }
    int getScoreColor() const override { return 250; }
};

}  // namespace game::match3
