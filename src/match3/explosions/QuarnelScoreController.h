#pragma once

#include "match3/explosions/ScoreController.h"

namespace game::match3 {

/// For games in which every poster earns the same, and moves that are left earn more.
class QuarnelScoreController : public ScoreController {
public:
    Score getScorePoster(const Poster&) const override { return {1000}; }
    Score getEndGameStepBonus() const override { return {2000}; }
};

}  // namespace game::match3
