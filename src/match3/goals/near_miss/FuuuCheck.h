#pragma once

#include <string_view>
#include <vector>

#include "match3/goals/near_miss/FuuuLeftData.h"

namespace game::match3 {

class GameField;
class PosterController;
class RequirementCheckers;
struct FuuuRule;

/// Measures how far one goal, or several of one kind, are from done. Nothing is kept between two questions.
struct FuuuCheck {
    /// Whether they are only a little short.
    bool isFuuu() const;
    /// What is left of one of the goals.
    int getCountType(const LevelRequirement& goal) const;
    /// What is left of all of them; goals that are exceeded count as 0.
    int countByRequirements() const;

    /// One entry for each goal that is not done.
    std::vector<FuuuLeftData> leftBySubTypes() const;
    /// One entry for all; for most kinds, named after the goal of which most is left.
    FuuuLeftData left() const;

    const FuuuRule* rule;
    /// Never empty.
    std::vector<const LevelRequirement*> requirements;

    const GameField* field;
    const RequirementCheckers* checkers;
    const PosterController* posterController;
};

/// How goals of one kind are measured; see fuuuRules.cpp for the table.
struct FuuuRule {
    using Check = const FuuuCheck&;
    using Goal = const LevelRequirement&;

    static int leftByStone(Check check, Goal goal);
    static int allLeft(Check check) { return check.countByRequirements(); }
    static bool isInRange(Check check);
    static FuuuLeftData mostLeft(Check check);

    /// The type of the goals, and their stone or subtype; an empty key takes those that no earlier rule has taken.
    std::string_view type;
    std::string_view key = "";
    /// Several such goals share one check, and their measures add up.
    bool isMerged = false;
    /// The range of measures that are a near miss, both ends included.
    int begin = 0;
    int end = 0;

    int (*getCountType)(Check, Goal) = leftByStone;
    /// The measure.
    int (*count)(Check) = allLeft;
    bool (*isFuuu)(Check) = isInRange;
    FuuuLeftData (*left)(Check) = mostLeft;

    /// Null for a goal that takes no part in the answer.
    static const FuuuRule* find(std::string_view type, const LevelRequirement& goal);
};

}  // namespace game::match3
