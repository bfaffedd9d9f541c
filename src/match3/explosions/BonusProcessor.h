#pragma once

#include <span>
#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class GameStone;

/// Lets bonuses explode.
class BonusProcessor : public Object {
public:
    virtual std::vector<Combination*> findSuperCombinations(std::span<GameStone* const>) { return {}; }
};

}  // namespace game::match3
