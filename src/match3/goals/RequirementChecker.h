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

/// A text that is either fixed for a kind of goal or taken from each goal.
struct GoalText {
    enum From { FIXED, TYPE, SUB_TYPE, STONE };

    constexpr GoalText(const char* text = "") : fixed(text) {}
    constexpr GoalText(From source) : from(source) {}

    /// Empty if the goal lacks the text.
    std::string_view of(const LevelRequirement& goal) const;

    From from = FIXED;
    std::string_view fixed = {};
};

/// One checker for each kind of goal, shared by all boards. Use it through the RequirementCheckers of a board.
///
/// Most kinds are reached when one counter holds as much as the goal asks for; a kind specifies only what differs.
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
    /// The key of the counter that holds the progress.
    GoalText counterKey = "";
    /// For spreading targets: the key of the counter of pieces now on the board.
    std::string_view onBoardKey = "";

    int (*count)(Board, Goal, Counter) = counted;
    bool (*isComplete)(Board, Goal, Counter, bool forModeTrigger) = reached;
    double (*progress)(Board, Goal, Counter) = ratio;
    bool (*goalCounterKey)(Goal, std::string_view key) = countsKey;
    bool (*isGoalStone)(Goal, const GameStone&) = noStone;
    bool (*isGoalCell)(Board, Goal, const GameCell&) = noCell;
    /// If set, the cell under a stone makes the stone count for the goal only in trial moves.
    bool cellsServeTrialsOnly = false;

    /// A goal of an unknown type gets a checker that never completes.
    static const RequirementChecker& of(const LevelRequirement& goal);
    bool isKnown() const { return !requirementType.empty(); }
};

/// The bonuses that a pair such as "lineBomb" is made of; none for an unknown pair.
StoneEffectSet bonusPairEffects(std::string_view pair);

}  // namespace game::match3
