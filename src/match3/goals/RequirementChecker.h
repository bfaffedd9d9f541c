// How each kind of goal is judged.
#pragma once

#include <string_view>

#include "match3/board/StoneEffect.h"

namespace game::match3 {

class GameCell;
class GameStone;
class LevelCounter;
class LevelRequirement;
class RequirementCheckers;

/// A text that is the same for all goals of a kind, or one of each goal's own.
struct GoalText {
    enum From { FIXED, TYPE, SUB_TYPE, STONE };

    constexpr GoalText(const char* text = "") : fixed(text) {}
    constexpr GoalText(From source) : from(source) {}

    /// Empty where the goal doesn't have it.
    std::string_view of(const LevelRequirement& goal) const;

    From from = FIXED;
    std::string_view fixed = {};
};

/// One for each kind of goal, the same for all boards. Ask through the RequirementCheckers of a board.
///
/// Most kinds are reached when one counter holds as much as the goal asks for; a kind gives only what is different.
struct RequirementChecker {
    using Board = const RequirementCheckers&;
    using Goal = const LevelRequirement&;
    using Counter = const LevelCounter&;

    static int counted(Board, Goal goal, Counter counter);
    static bool reached(Board board, Goal goal, Counter counter, bool forModeTrigger);
    static double ratio(Board board, Goal goal, Counter counter);
    static bool countsKey(Goal goal, std::string_view key);
    static bool noStone(Goal, const GameStone&) { return false; }
    static bool noCell(Board, Goal, const GameCell&) { return false; }

    /// The type of these goals.
    std::string_view requirementType = "";
    /// What names a goal within its type.
    GoalText subType = "";
    /// The counter of what was reached.
    GoalText counterKey = "";
    /// For what spreads: the counter of the pieces that are on the board now.
    std::string_view onBoardKey = "";

    int (*count)(Board, Goal, Counter) = counted;
    bool (*isComplete)(Board, Goal, Counter, bool forModeTrigger) = reached;
    double (*progress)(Board, Goal, Counter) = ratio;
    bool (*goalCounterKey)(Goal, std::string_view key) = countsKey;
    bool (*isGoalStone)(Goal, const GameStone&) = noStone;
    bool (*isGoalCell)(Board, Goal, const GameCell&) = noCell;
    /// Whether a stone serves the goal by the cell under it only while moves are tried out.
    bool cellsServeTrialsOnly = false;

    /// A goal of an unknown type gets one by which it is never reached.
    static const RequirementChecker& of(const LevelRequirement& goal);
    bool isKnown() const { return !requirementType.empty(); }
};

/// The bonuses that a pair such as "lineBomb" is made of; none for an unknown pair.
StoneEffectSet bonusPairEffects(std::string_view pair);

}  // namespace game::match3
