#pragma once

#include <functional>
#include <vector>

#include "match3/ai/MoveBehavior.h"

namespace game::match3 {

/// The moves of one analysis that are of one kind, and what that kind weighs when the kind is chosen by chance.
class TypeCombinationChecker {
public:
    explicit TypeCombinationChecker(const MoveBehavior& behavior) : _behavior(&behavior) {}

    BehaviorType type() const { return _behavior->type; }
    int queueSelect() const { return _behavior->queueSelect; }

    void addCombination(Combination* move) { _combinations.push_back(move); }
    bool hasCombinations() const { return !_combinations.empty(); }
    void reset() { _combinations.clear(); }

    // Both take a move out of the list, which must not be empty, and note the checker's type on it.

    /// The last of those with the highest priority.
    Combination* takeBest();
    /// By chance, weighted by priority. Raises the priority of every move in the list by 1.
    Combination* takeRandom(const std::function<int(int max)>& randomInt);

    /// The weight from the level's file, and the one that is used now.
    int defaultWeight = 0;
    int weight = 0;

private:
    Combination* take(size_t index);

    const MoveBehavior* _behavior;
    std::vector<Combination*> _combinations;
};

}  // namespace game::match3
