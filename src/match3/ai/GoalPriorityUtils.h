#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Knows which stones a level's goals are about.
class GoalPriorityUtils : public Object {
public:
    virtual bool checkStone(const GameStone*) { return false; }
};

}  // namespace game::match3
