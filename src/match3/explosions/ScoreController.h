#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Explosion;
class GameStone;

/// Turns what a level destroys into points.
class ScoreController : public Object {
public:
    virtual void setRequirements() {}
    virtual void addScores(int /*score*/, Explosion*) {}
    virtual void addScoreForStone(Explosion*, GameStone*, bool /*calcRegular*/) {}
    virtual int getScores() const { return 0; }
    virtual void sinhroniseScores() {}
};

}  // namespace game::match3
