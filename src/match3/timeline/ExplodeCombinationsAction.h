#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;

/// Lets matches explode.
class ExplodeCombinationsAction : public BaseAction {
public:
    explicit ExplodeCombinationsAction(std::vector<Combination*> combinations, bool skipBonusSelector = false)
        : _combinations(std::move(combinations)), _skipBonusSelector(skipBonusSelector) {}

    const std::vector<Combination*>& combinations() const { return _combinations; }
    bool skipBonusSelector() const { return _skipBonusSelector; }

private:
    std::vector<Combination*> _combinations;
    bool _skipBonusSelector;
};

}  // namespace game::match3
