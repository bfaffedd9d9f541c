#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;

/// Explodes matches.
class ExplodeCombinationsAction : public BaseAction {
public:
    /// With skipBonusSelector, no bonus chooses the matches' stones as its targets while their explosions are planned.
    explicit ExplodeCombinationsAction(std::vector<Combination*> combinations, bool skipBonusSelector = false)
        : _combinations(std::move(combinations)), _skipBonusSelector(skipBonusSelector) {}

    const std::vector<Combination*>& combinations() const { return _combinations; }
    bool skipBonusSelector() const { return _skipBonusSelector; }

    /// In matches of three, delays the other two stones by this many seconds for each cell between them and the first.
    void addSimpleExplosionDelay(float secondsPerCell) { _secondsPerCell = secondsPerCell; }
    /// Locks the stones, so that nothing else moves or matches them.
    void lockStones();
    void added() override { lockStones(); }
    void execute() override;

private:
    template <class Visit>
    void forEachStone(Visit visit);

    std::vector<Combination*> _combinations;
    bool _skipBonusSelector;
    float _secondsPerCell = 0;
};

}  // namespace game::match3
