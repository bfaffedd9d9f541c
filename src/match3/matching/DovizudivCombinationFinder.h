#pragma once

#include "match3/matching/CombinationFinder.h"

namespace game::match3 {

/// A line of five also includes single neighbours that cross it.
class DovizudivCombinationFinder : public CombinationFinder {
protected:
    size_t getMinLength(bool onlySimpleCombinations, size_t otherLine) const override {
        return onlySimpleCombinations || otherLine < 4 ? 2 : 1;
    }
};

}  // namespace game::match3
