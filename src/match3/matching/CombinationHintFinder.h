#pragma once

#include <vector>

#include "match3/board/DirectionRules.h"
#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class GameField;

/// Finds the moves that a board offers.
class CombinationHintFinder : public Object {
public:
    virtual std::vector<Combination*> findPossibleCombination(GameField*, DirectionRule) { return {}; }
    virtual std::vector<Combination*> findPossibleCombinationForRandomStones(GameField*) { return {}; }
};

}  // namespace game::match3
