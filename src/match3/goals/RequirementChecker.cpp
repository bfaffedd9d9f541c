/*
 * Holds a table of functions for each kind of goal and picks the table that fits a goal. A
 * RequirementChecker starts with defaults that compare one counter with the goal's count, and the
 * constants below replace just the members in which their kind differs. The defaults look up
 * goal.checker() again instead of calling each other directly, so a replaced count also feeds the
 * default completion and progress. Nothing here changes during play: the numbers come from the
 * LevelCounter passed in, the rest from the board and the goal.
 */
#include "match3/goals/RequirementChecker.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "match3/board/CellColor.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/mechanics/RuneController.h"

namespace game::match3 {

namespace {

using Board = RequirementChecker::Board;
using Goal = RequirementChecker::Goal;
using Counter = RequirementChecker::Counter;

// A whole of 0 gives 0 instead of a division by zero, so a total that is still missing reads as no
// progress.
double share(double part, double whole) {
    return whole == 0 ? 0 : part / whole;
}

// For kinds that must not be credited with a counter key. A moves goal reads "move_count", for
// example, yet goalCounterKey() answers false for that key.
bool claimsNoKey(Goal, std::string_view) {
    return false;
}

// Conditions for the stones and cells that goals are about.

template <const StoneType* const& kind>
bool isOfKind(Goal, const GameStone& stone) {
    // Tests the stone's own kind, so a stone that merely counts as this kind doesn't match. The
    // template takes a reference to the static pointer, which is read at the call, so the
    // constexpr checkers don't need its value.
    return stone.ownKind() == kind;
}

// Goes by what the stone counts as, which may differ from its own kind. A goal that names no stone
// matches nothing, because an empty optional never equals a name.
bool countsAsWanted(Goal goal, const GameStone& stone) {
    return stone.countsAs()->name == goal.getStone();
}

// A goal without a subtype matches no stone, as an empty optional never equals a name.
bool hasWantedEffect(Goal goal, const GameStone& stone) {
    return stone.effect()->name == goal.getSubType();
}

// Returns a reference, so the empty list has to be static to outlive the call. Callers can then
// loop over the result without testing whether the goal names bonuses.
const std::vector<const StoneEffect*>& effectsOf(Goal goal) {
    static const std::vector<const StoneEffect*> none;
    return goal.effects ? *goal.effects : none;
}

bool hasIce(Board, Goal, const GameCell& cell) {
    return cell.hasIce();
}

// Limits on moves.

double moveProgress(Board, Goal goal, Counter counter) {
    // A level in another mode has no moves to wait for, so the goal reads as finished, in line
    // with areMovesComplete().
    if (counter.mode != "modeMoves") {
        return 1;
    }
    const int made = counter.getValue("move_count");
    const double part = made < 1 ? 0 : share(made, counter.getValue("has_moves"));
    // With 5 moves made of 20 granted this is 0.25. Only a goal that loses the level is capped at
    // 1; for the others 22 of 20 gives 1.1.
    return goal.isGoalFail() ? std::min(part, 1.0) : part;
}

bool areMovesComplete(Board, Goal goal, Counter counter, bool) {
    const int made = counter.getValue("move_count");
    const int granted = counter.getValue("has_moves");
    // Both numbers come from the counter, so the goal's own count plays no part. A goal that
    // doesn't lose the level needs exact equality: with 20 granted it holds at 20 moves, but not
    // at 19 or 21.
    return counter.mode != "modeMoves" || (goal.isGoalFail() ? granted >= made : granted == made);
}

// What spreads is cleared, not counted, unless a boss clears the same board.

int leftOrDestroyed(Board board, Goal goal, Counter counter) {
    const int destroyed = RequirementChecker::counted(board, goal, counter);
    // On a boss level the number destroyed is compared with the goal's count, as for an ordinary
    // goal.
    if (board.isBossAILevel()) {
        return destroyed;
    }
    const int left = counter.getValue(goal.checker()->onBoardKey);
    // Until something is destroyed the result is at least the goal's count. With a count of 10 and
    // 4 pieces on the board it is 10; after one is destroyed and 3 are left it is 3. Here a
    // smaller number means more progress, so this result can't be fed to reached().
    return destroyed > 0 ? left : std::max(left, goal.getCount());
}

bool isCleared(Board board, Goal goal, Counter counter, bool forModeTrigger) {
    const int destroyed = RequirementChecker::counted(board, goal, counter);
    // The condition covers the whole "||" expression: a mode trigger or a boss level asks for the
    // destroyed count. Otherwise the board must be empty of the target, and at least one piece
    // must have been destroyed, so a board that starts without any isn't complete at once.
    return forModeTrigger || board.isBossAILevel() ? destroyed >= goal.getCount()
                                                   : destroyed > 0 && counter.getValue(goal.checker()->onBoardKey) < 1;
}

double clearedPart(Board board, Goal goal, Counter counter) {
    const double target = goal.getCount();
    // ratio() handles both cases: it gives 1 for a target below 1, and on a boss level
    // leftOrDestroyed() supplies it with the number destroyed.
    if (target < 1 || board.isBossAILevel()) {
        return RequirementChecker::ratio(board, goal, counter);
    }
    // With a target of 10 and 4 pieces left this is 0.6. If the target has spread to 12 pieces the
    // quotient is -0.2, which is raised to 0.
    return std::max(0.0, (target - counter.getValue(goal.checker()->onBoardKey)) / target);
}

// Areas in which a number of stones must stand.

template <bool isWanted(GameCell*, GameStone*)>
bool isAreaFilled(Board board, Goal goal, Counter, bool) {
    // A goal without an area is never filled, and the test must come first because the area is
    // dereferenced afterwards. The signed std::ssize keeps the comparison with the int count free
    // of unsigned conversion.
    return goal.area && std::ssize(board.field().fieldTable()->selectStones(isWanted, SelectType::ALL_FIELD,
                                                                            &*goal.area)) >= goal.getCount();
}

// Area goals are judged by looking at the board, so there is no running number to report. A kind
// that uses this must replace isComplete and progress too, since the defaults would compare this 0
// with the goal's count.
int notCounted(Board, Goal, Counter) {
    return 0;
}

// Asks the goal's own checker, so progress jumps from 0 to 1 at the moment the area is filled.
double doneOrNot(Board board, Goal goal, Counter counter) {
    return goal.checker()->isComplete(board, goal, counter, false) ? 1 : 0;
}

// Includes stones that only count as a rune, unlike isMotionStone(), which goes by the stone's own
// kind. The selector may pass a cell without a stone, hence the null test.
bool isRune(GameCell*, GameStone* stone) {
    return stone && stone->countsAs()->rune;
}

bool isMotionStone(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() == StoneType::MOTION;
}

// The cast prevents integer division, which would turn 500 of 1000 into 0 instead of 0.5. Unlike
// ratio() the result isn't capped: 1500 of 1000 gives 1.5.
double scoreProgress(Board, Goal goal, Counter counter) {
    return goal.getCount() < 1 ? 1 : counter.getValue("scores") / static_cast<double>(goal.getCount());
}

/// The finished share of the motion stones' steps; `kind` is empty for all of them.
double motionProgress(Counter counter, std::string_view kind) {
    // The kind is appended directly to both keys, with no separator. The two keys must get the
    // same suffix, or the steps of one kind would be divided by the total of another.
    return share(counter.getValue(fmt::format("current_motion_steps{}", kind)),
                 counter.getValue(fmt::format("total_motion_steps{}", kind)));
}

// The kinds of goals.

constexpr auto TYPE = GoalText::TYPE;
constexpr auto SUB_TYPE = GoalText::SUB_TYPE;
constexpr auto STONE = GoalText::STONE;

// Ice alone isn't enough: a cell is a target only while it has both ice and an active poster.
constexpr RequirementChecker PosterChecker = {
    .requirementType = "poster",
    .counterKey = "poster",
    .isGoalCell = [](Board, Goal, const GameCell& cell) { return cell.hasIce() && cell.activePoster; },
};

// Completion and progress are replaced because the limit is "has_moves" in the counter, not the
// goal's count. count stays the default and reports the moves made.
constexpr RequirementChecker MoveChecker = {
    .requirementType = "moves",
    .counterKey = "move_count",
    .isComplete = areMovesComplete,
    .progress = moveProgress,
    .goalCounterKey = claimsNoKey,
};

constexpr RequirementChecker IceChecker = {.requirementType = "ice", .counterKey = "ice", .isGoalCell = hasIce};

// Completion is the default, so it is reached once "scores" is at least the goal's count.
constexpr RequirementChecker ScoreChecker = {
    .requirementType = "scores",
    .counterKey = "scores",
    .progress = scoreProgress,
};

// The stone's name serves both as the subtype and as the counter key, so runes of different kinds
// are counted apart.
constexpr RequirementChecker RuneChecker = {
    .requirementType = "rune",
    .subType = STONE,
    .counterKey = STONE,
    .progress =
        [](Board board, Goal goal, Counter counter) {
            const int escaped = RequirementChecker::counted(board, goal, counter);
            const double onTheWay = board.runeController().getProgeress(escaped, goal.getCount());
            // A negative value from the controller means that it has no progress to offer, and the
            // plain share of counted runes is used.
            return onTheWay >= 0 ? onTheWay : RequirementChecker::ratio(board, goal, counter);
        },
    .isGoalStone = [](Goal goal, const GameStone& stone) { return stone.ownKind()->name == goal.getStone(); },
    .isGoalCell =
        [](Board board, Goal goal, const GameCell& cell) {
            const GameStone* stone = cell.getStone();
            // The path is asked about at the stone's position, so any stone standing in a rune's
            // way counts, not just the rune. Because of cellsServeTrialsOnly, isGoal() ignores
            // this test and isGoalUnitTest() applies it.
            return stone && board.isOnRunePath(GoalText(STONE).of(goal), stone->posX(), stone->posY());
        },
    .cellsServeTrialsOnly = true,
};

// Completion depends on where the runes stand, so no counter is read and no key is claimed. The
// stone test accepts any rune, whatever stone the goal names.
constexpr RequirementChecker RuneAreaChecker = {
    .requirementType = "rune_area",
    .subType = STONE,
    .count = notCounted,
    .isComplete = isAreaFilled<isRune>,
    .progress = doneOrNot,
    .goalCounterKey = claimsNoKey,
    .isGoalStone = [](Goal, const GameStone& stone) { return stone.countsAs()->rune; },
};

constexpr RequirementChecker MarkChecker = {
    .requirementType = "mark",
    .counterKey = "mark",
    .isGoalStone = [](Goal, const GameStone& stone) { return stone.mark; },
};

// Needs two counters: "water_destroy" for what has been destroyed and "water" for what is on the
// board. The three replaced functions read both through the checker, so the keys must be set
// together.
constexpr RequirementChecker WaterChecker = {
    .requirementType = "water",
    .counterKey = "water_destroy",
    .onBoardKey = "water",
    .count = leftOrDestroyed,
    .isComplete = isCleared,
    .progress = clearedPart,
    .isGoalStone = isOfKind<StoneType::WATER>,
};

constexpr RequirementChecker StoneChecker = {
    .requirementType = "stone",
    .subType = STONE,
    .counterKey = STONE,
    .progress =
        [](Board board, Goal goal, Counter counter) {
            // For motion stones the bar follows their steps, while completion still goes by the
            // counter of the stone's name. Passing through float rounds the share to single
            // precision before it is widened again.
            return goal.getStone() == StoneType::MOTION->name ? double{static_cast<float>(motionProgress(counter, ""))}
                                                              : RequirementChecker::ratio(board, goal, counter);
        },
    .isGoalStone = countsAsWanted,
};

// A goal may name several bonuses, so there is no single counterKey, and both count and
// goalCounterKey must be replaced. With 2 and 3 in the counters of two bonuses the count is 5.
// Without bonuses it stays 0 and no key is claimed.
constexpr RequirementChecker BonusChecker = {
    .requirementType = "bonus",
    .subType = SUB_TYPE,
    .count =
        [](Board, Goal goal, Counter counter) {
            int total = 0;
            for (const StoneEffect* effect : effectsOf(goal)) {
                total += counter.getValue(effect->name);
            }
            return total;
        },
    .goalCounterKey =
        [](Goal goal, std::string_view key) {
            return std::ranges::any_of(effectsOf(goal), [&](const StoneEffect* effect) { return effect->name == key; });
        },
    .isGoalStone =
        [](Goal goal, const GameStone& stone) {
            return std::ranges::find(effectsOf(goal), stone.effect()) != effectsOf(goal).end();
        },
};

// The subtype only names the goal: neither the counter key nor the stone test looks at it.
constexpr RequirementChecker FlowerChecker = {
    .requirementType = "flower_levels",
    .subType = SUB_TYPE,
    .counterKey = "flower_decrement",
    .isGoalStone = isOfKind<StoneType::FLOWER>,
};

constexpr RequirementChecker ColumnChecker = {
    .requirementType = "column",
    .subType = SUB_TYPE,
    .counterKey = "column_destroy",
    .isGoalCell =
        [](Board board, Goal, const GameCell& cell) {
            // columnData is read only after isColumn() has confirmed that the cell is a column.
            return cell.isColumn() && cell.columnData->availableCell(board.field().getCell(cell.posX(), cell.posY()));
        },
};

constexpr RequirementChecker BonusBonusChecker = {
    .requirementType = "bonus_bonus",
    .subType = SUB_TYPE,
    .counterKey = SUB_TYPE,
    .isGoalStone =
        [](Goal goal, const GameStone& stone) {
            // For "lineBomb" this accepts a horizontal, a vertical or a bomb stone, although the
            // counter is that of the pair.
            return bonusPairEffects(GoalText(SUB_TYPE).of(goal)).contains(stone.effect());
        },
};

constexpr RequirementChecker MilkChecker = {
    .requirementType = "milk",
    .subType = SUB_TYPE,
    .counterKey = SUB_TYPE,
    .isGoalStone = hasWantedEffect,
};

constexpr RequirementChecker FishChecker = {
    .requirementType = "fish",
    .counterKey = "fish",
    .isGoalStone = isOfKind<StoneType::FISH>,
};

constexpr RequirementChecker BlockerChecker = {
    .requirementType = "blocker",
    .subType = SUB_TYPE,
    .counterKey = SUB_TYPE,
    .isGoalStone =
        [](Goal goal, const GameStone& stone) {
            // Any subtype other than these two has no goal stones. "destroySand" doesn't get here,
            // because of() sends it to SandChecker.
            return goal.getSubType() == "destroyNet" ? stone.isNet()
                                                     : goal.getSubType() == "destroyAmber" && stone.isAmber();
        },
};

/// A blocker as well, but sand spreads, so its goal is to clear the board of it.
constexpr RequirementChecker SandChecker = {
    .requirementType = "blocker",
    .subType = SUB_TYPE,
    .counterKey = "destroySand_destroy",
    .onBoardKey = "destroySand",
    .count = leftOrDestroyed,
    .isComplete = isCleared,
    .progress = clearedPart,
    .isGoalStone = [](Goal, const GameStone& stone) { return stone.isSand(); },
};

// The type itself is the counter key, so "boss_fight" is compared with the goal's count.
constexpr RequirementChecker BossChecker = {
    .requirementType = "boss_fight",
    .subType = TYPE,
    .counterKey = TYPE,
    .goalCounterKey = claimsNoKey,
};

/// This goal is reached when the boss has won.
constexpr RequirementChecker BossAIChecker = {
    .requirementType = "boss_ai",
    .subType = TYPE,
    .counterKey = TYPE,
    .isComplete = [](Board board, Goal goal, Counter, bool) { return board.hasBossWon(goal); },
    .progress = [](Board board, Goal goal, Counter) { return board.bossProgress(goal); },
    .goalCounterKey = claimsNoKey,
};

constexpr RequirementChecker CellColorChecker = {
    .requirementType = "cell_color",
    .subType = SUB_TYPE,
    .counterKey = SUB_TYPE,
    .isGoalCell =
        [](Board, Goal goal, const GameCell& cell) {
            // A cell is a target while it still lacks the wanted colour, and a cell with no colour
            // qualifies. That test must precede the read of nameColor. Mirror cells are excluded.
            return !cell.mirror && (!cell.cellColor || cell.cellColor->nameColor != goal.getSubType());
        },
};

// Either test is enough: isGoal() accepts a glass stone anywhere, and any stone that stands on a
// puddle.
constexpr RequirementChecker PuddleChecker = {
    .requirementType = "puddle",
    .counterKey = "puddle",
    .isGoalStone = isOfKind<StoneType::GLASS>,
    .isGoalCell = [](Board, Goal, const GameCell& cell) { return cell.hasPuddle(); },
};

constexpr RequirementChecker InkElementChecker = {
    .requirementType = "ink_element",
    .counterKey = "ink_element_destroy",
    .onBoardKey = "ink_element",
    .count = leftOrDestroyed,
    .isComplete = isCleared,
    .progress = clearedPart,
    .isGoalStone = [](Goal, const GameStone& stone) { return stone.isInkElement(); },
    .isGoalCell = [](Board, Goal, const GameCell& cell) { return cell.hasInk(); },
};

// Without a subtype the suffix is empty, so progress covers the steps of all motion stones.
constexpr RequirementChecker MotionSubChecker = {
    .requirementType = "motion_stone",
    .subType = SUB_TYPE,
    .counterKey = SUB_TYPE,
    .progress = [](Board, Goal goal, Counter counter) { return motionProgress(counter, GoalText(SUB_TYPE).of(goal)); },
    .isGoalStone = hasWantedEffect,
};

constexpr RequirementChecker MotionInPortalChecker = {
    .requirementType = "motion_in_portal",
    .counterKey = "motion_in_portal",
    .isGoalStone = isOfKind<StoneType::MOTION>,
};

// Unlike rune_area, this kind has no stone test, so isGoal() singles out no stones for it.
constexpr RequirementChecker MotionAreaChecker = {
    .requirementType = "motion_area",
    .subType = STONE,
    .count = notCounted,
    .isComplete = isAreaFilled<isMotionStone>,
    .progress = doneOrNot,
    .goalCounterKey = claimsNoKey,
};

// The defaults won't do here: with a count of 0 reached() would hold and ratio() would give 1. The
// empty requirementType is what makes isKnown() false.
constexpr RequirementChecker UnknownChecker = {
    .isComplete = [](Board, Goal, Counter, bool) { return false; },
    .progress = [](Board, Goal, Counter) { return 0.0; },
    .goalCounterKey = claimsNoKey,
};

// A new kind must be listed here, or of() treats its goals as unknown. The search takes the first
// match, so types must be unique; SandChecker shares "blocker" and is therefore left out and
// chosen separately.
constexpr const RequirementChecker* CHECKERS[] = {
    &PosterChecker,     &MoveChecker,           &IceChecker,
    &ScoreChecker,      &RuneChecker,           &RuneAreaChecker,
    &MarkChecker,       &WaterChecker,          &StoneChecker,
    &BonusChecker,      &FlowerChecker,         &ColumnChecker,
    &BonusBonusChecker, &MilkChecker,           &FishChecker,
    &BlockerChecker,    &BossChecker,           &BossAIChecker,
    &CellColorChecker,  &PuddleChecker,         &InkElementChecker,
    &MotionSubChecker,  &MotionInPortalChecker, &MotionAreaChecker,
};

}  // namespace

// The view points into the goal's own string for every source but FIXED, so it must not outlive
// the goal.
std::string_view GoalText::of(const LevelRequirement& goal) const {
    switch (from) {
        case TYPE:
            return goal.getType();
        case SUB_TYPE:
            return goal.getSubType() ? std::string_view(*goal.getSubType()) : "";
        case STONE:
            return goal.getStone() ? std::string_view(*goal.getStone()) : "";
        case FIXED:
            break;
    }
    return fixed;
}

int RequirementChecker::counted(Board, Goal goal, Counter counter) {
    return counter.getValue(goal.checker()->counterKey.of(goal));
}

// Calls count through the checker, so kinds with their own count, such as bonus, can keep this
// default. A goal with a count of 0 holds from the start when its count function returns 0.
bool RequirementChecker::reached(Board board, Goal goal, Counter counter, bool) {
    return goal.checker()->count(board, goal, counter) >= goal.getCount();
}

double RequirementChecker::ratio(Board board, Goal goal, Counter counter) {
    const double target = goal.getCount();
    // A target below 1 counts as finished and avoids a division by zero. The double target keeps
    // the fraction: 7 of 20 gives 0.35, and 25 of 20 is capped at 1.
    return target < 1 ? 1 : std::min(goal.checker()->count(board, goal, counter) / target, 1.0);
}

bool RequirementChecker::countsKey(Goal goal, std::string_view key) {
    return key == goal.checker()->counterKey.of(goal);
}

// Reads just the type and the subtype, so it doesn't depend on the goal having a checker yet.
const RequirementChecker& RequirementChecker::of(const LevelRequirement& goal) {
    // Must come before the search, which would find BlockerChecker for this type and count sand
    // without regard to what is left on the board.
    if (goal.getType() == BlockerChecker.requirementType && goal.getSubType() == "destroySand") {
        return SandChecker;
    }
    const auto found = std::ranges::find(CHECKERS, goal.getType(),
                                         [](const RequirementChecker* checker) { return checker->requirementType; });
    return found != std::end(CHECKERS) ? **found : UnknownChecker;
}

// The names are matched exactly and in one order only: "lineBomb" is known, "bombLine" gives an
// empty set. A line stands for both directions, so "lineLine" yields two effects while "bombBomb"
// yields one.
StoneEffectSet bonusPairEffects(std::string_view pair) {
    using E = StoneEffect;
    static const std::map<std::string_view, StoneEffectSet> pairs = {
        {"diagonalDiagonal", {E::DIAGONAL}},
        {"lineLine", {E::HORIZONTAL, E::VERTICAL}},
        {"lineSquare", {E::HORIZONTAL, E::VERTICAL, E::SQUARE}},
        {"lineBomb", {E::HORIZONTAL, E::VERTICAL, E::BOMB}},
        {"lineSuper", {E::HORIZONTAL, E::VERTICAL, E::SUPER}},
        {"lineDiagonal", {E::HORIZONTAL, E::VERTICAL, E::DIAGONAL}},
        {"bombSquare", {E::BOMB, E::SQUARE}},
        {"bombBomb", {E::BOMB}},
        {"bombSuper", {E::BOMB, E::SUPER}},
        {"bombDiagonal", {E::BOMB, E::DIAGONAL}},
        {"squareSquare", {E::SQUARE}},
        {"squareSuper", {E::SQUARE, E::SUPER}},
        {"squareDiagonal", {E::SQUARE, E::DIAGONAL}},
        {"superSuper", {E::SUPER}},
        {"superDiagonal", {E::SUPER, E::DIAGONAL}},
    };
    const auto found = pairs.find(pair);
    return found != pairs.end() ? found->second : StoneEffectSet();
}

}  // namespace game::match3
