/*
 * Sorts a match into one kind by asking a fixed table of checks in turn until one accepts. The
 * checks look at the exploded stones, the counters and the goals on the examined board, which is
 * the clone during an analysis. A check that accepts may also add to the match's priority or
 * replace it; one that declines leaves it as it was. HintsManager reads that priority afterwards
 * as part of the move's score.
 */
#include "match3/ai/MoveBehavior.h"

#include <algorithm>
#include <cmath>

#include "match3/ai/GoalPriorityUtils.h"
#include "match3/board/CellColor.h"
#include "match3/board/DirectionRules.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/matching/Combination.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

/// Goals at this distance or farther away add nothing to a match's priority.
constexpr int MAX_DISTANCE = 10;

// The distance is a straight line: a diagonal neighbour is about 1.41 away, not 1 or 2.
float distanceBetween(const GameStone& a, const GameStone& b) {
    const int dx = a.posX() - b.posX();
    const int dy = a.posY() - b.posY();
    return std::sqrt(static_cast<float>(dx * dx + dy * dy));
}

int getDistance(const GameStone& stone, const Combination& combination) {
    return toInt(distanceBetween(stone, *combination.stone()));
}

StoneSelector ALL_GOAL(const GoalPriorityUtils& goals) {
    return [&goals](GameCell*, GameStone* stone) { return goals.checkStone(stone); };
}

/// Selects the first goal stone within this distance of an exploded stone.
StoneSelector ALL_RADIUS_GOAL(float radius, const MoveOutcome& outcome) {
    // A cell may hold no stone. isNear dereferences the stone, so the null test has to stay first
    // in the condition.
    const auto rule = [radius, &outcome](GameCell*, GameStone* stone) {
        const auto isNear = [&](const GameStone* exploded) { return distanceBetween(*stone, *exploded) <= radius; };
        return stone && std::ranges::any_of(outcome.explodedStones, isNear) && outcome.goals.checkStone(stone);
    };
    return {rule, 1};
}

std::vector<GameStone*> selectInSight(const MoveOutcome& outcome, const StoneSelector& selector,
                                      const Area* area = nullptr) {
    return outcome.goals.examined().fieldTable()->selectStones(selector, SelectType::ACTIVE_FIELD, area);
}

/// The priority of a match: 10 if it lies on a goal stone, down to 0 with the distance.
int nearnessToGoals(const Combination& combination, const MoveOutcome& outcome) {
    // Starting at the maximum gives 0 when the board has no goal stone. A nearest goal at distance
    // 3 gives 7, and one at 12 still gives 0, not a negative priority.
    int nearest = MAX_DISTANCE;
    for (const GameStone* goal : selectInSight(outcome, ALL_GOAL(outcome.goals))) {
        nearest = std::min(nearest, getDistance(*goal, combination));
    }
    return MAX_DISTANCE - nearest;
}

const CellColor* colorOfSide(bool isPlayer) {
    return isPlayer ? CellColor::LIGHT : CellColor::DARKNESS;
}

bool hasPainted(const CellColor* color, const MoveOutcome& outcome) {
    // The counter must have grown beyond the value the goals hold: with 12 there, a counter of 12
    // is no success and 13 is.
    return outcome.levelCounter.getValue(color->nameColor) > outcome.goals.getValue(color->nameColor);
}

template <class Rule>
bool anyExploded(const MoveOutcome& outcome, Rule rule) {
    return std::ranges::any_of(outcome.explodedStones, rule);
}

/// Whether a stone of this kind lies in the 5 x 5 cells around any exploded stone.
bool isKindNear(const StoneType* kind, const MoveOutcome& outcome) {
    const StoneSelector ofKind([kind](GameCell*, GameStone* stone) { return stone && stone->countsAs() == kind; }, 1);
    return anyExploded(outcome, [&](const GameStone* stone) {
        // The far edges are exclusive: for a stone at x = 4 the columns are 2 to 6. Corners count
        // here, although at a distance of about 2.83 they lie outside the circle of Radius3.
        const Area square{stone->posX() - 2, stone->posY() - 2, stone->posX() + 3, stone->posY() + 3};
        return !selectInSight(outcome, ofKind, &square).empty();
    });
}

bool isGoalWithin(float radius, Combination& combination, const MoveOutcome& outcome) {
    const bool isFound = !selectInSight(outcome, ALL_RADIUS_GOAL(radius, outcome)).empty();
    // The bonus is the same for one goal stone or several, since the search stops at the first.
    combination.priority += isFound ? 30 : 0;
    return isFound;
}

bool standsInTheWay(const GameStone* stone) {
    return stone->isBarrier() || stone->countsAs() == StoneType::SWIRL || !stone->notBlocked();
}

// The behaviors.

bool ColorCellsBehavior(Combination&, const MoveOutcome& outcome) {
    // The side is read from the live board, where `player` tells whose turn it is. If a move
    // paints both colors, this kind wins, as it is asked before AntiColorCells.
    return hasPainted(colorOfSide(outcome.goals.live().player), outcome);
}

bool AntiColorCellsBehavior(Combination&, const MoveOutcome& outcome) {
    return hasPainted(colorOfSide(!outcome.goals.live().player), outcome);
}

bool BonusesMergeBehavior(Combination& combination, const MoveOutcome& outcome) {
    const bool isWanted = outcome.goals.bonusBonus(combination);
    combination.priority += isWanted ? 100 : 0;
    return isWanted;
}

bool MarkBehavior(Combination&, const MoveOutcome& outcome) {
    return anyExploded(outcome, [&](const GameStone* stone) { return outcome.goals.checkStone(stone); });
}

bool SpecialDropBehavior(Combination& combination, const MoveOutcome& outcome) {
    int marks = 0;
    for (const GameStone* stone : outcome.explodedStones) {
        marks += outcome.goals.specialDrop(*stone);
    }
    combination.priority += marks;
    return marks > 0;
}

bool SuperComboBehavior(Combination& combination, const MoveOutcome& outcome) {
    if (combination.isSuper) {
        // Replaces the priority instead of adding to it, so a super match is ranked just by its
        // nearness to a goal, from 0 to 10.
        combination.priority = nearnessToGoals(combination, outcome);
    }
    return combination.isSuper;
}

bool ChestBehavior(Combination&, const MoveOutcome& outcome) {
    return anyExploded(outcome, [](const GameStone* stone) { return stone->ownKind() == StoneType::CHEST; });
}

bool HornBehavior(Combination&, const MoveOutcome& outcome) {
    return isKindNear(StoneType::HORN, outcome);
}

bool InkwellBehavior(Combination&, const MoveOutcome& outcome) {
    return isKindNear(StoneType::INKWELL, outcome);
}

/// Whether a goal stone lies above the exploded ones, so that it will fall.
bool BottomBehavior(Combination& combination, const MoveOutcome& outcome) {
    const GameField& board = outcome.goals.examined();
    std::vector<GameStone*> above;
    for (const GameStone* stone : outcome.explodedStones) {
        const GameCell* cell = board.getCell(stone->posX(), stone->posY());
        // The search goes against the cell's own direction, because boards may let stones fall in
        // different directions. Stones without a cell, or on a cell without a direction, are
        // passed over.
        const Direction* up = cell && cell->getDirection() ? Direction::invert(cell->getDirection()) : nullptr;
        if (up) {
            board.selectStonesByDirection(up, nullptr, stone->posX(), stone->posY(), 1, RULE_ANY, above,
                                          RULE_GOALL(&outcome.goals));
        }
        if (!above.empty()) {
            // Measured to the first goal stone found, which need not be the nearest: a distance of
            // 3 gives 7. This replaces the earlier priority.
            combination.priority = MAX_DISTANCE - getDistance(*above.front(), combination);
            return true;
        }
    }
    return false;
}

bool BonusCreateBehavior(Combination& combination, const MoveOutcome& outcome) {
    constexpr int COLOR_PRIORITY = 2;
    if (outcome.goals.bonusOf(combination) == StoneEffect::NONE) {
        return false;
    }
    const auto haveColor = [&](const GameStone* stone) {
        const GameCell* cell = outcome.goals.examined().getCell(stone->posX(), stone->posY());
        return cell && cell->cellColor == colorOfSide(outcome.goals.live().player);
    };
    // The match's own stone() is counted on top of those in stones(). With 3 of these on the
    // side's color and stone() on it too, the count is 4, which adds 8; with a nearness of 7 the
    // priority becomes 15.
    const auto onOwnColor = std::ranges::count_if(combination.stones(), haveColor) + haveColor(combination.stone());
    combination.priority = nearnessToGoals(combination, outcome) + COLOR_PRIORITY * static_cast<int>(onOwnColor);
    return true;
}

bool KeysBehavior(Combination&, const MoveOutcome& outcome) {
    return anyExploded(outcome, [](const GameStone* stone) { return stone->effect() == StoneEffect::KEY; });
}

bool Radius2Behavior(Combination& combination, const MoveOutcome& outcome) {
    // A radius of 1 reaches the exploded stone's cell and its four straight neighbours, but no
    // diagonal one.
    return isGoalWithin(1, combination, outcome);
}

bool Radius3Behavior(Combination& combination, const MoveOutcome& outcome) {
    // Asked after Radius2, so it gets the matches whose nearest goal is more than 1 and at most 2
    // away, diagonal neighbours among them.
    return isGoalWithin(2, combination, outcome);
}

bool BarriersBehavior(Combination&, const MoveOutcome& outcome) {
    return anyExploded(outcome, [](const GameStone* stone) {
        return stone->ownKind()->barrier || stone->ownKind() == StoneType::SWIRL || stone->isSand();
    });
}

/// Matches lower on the board get a higher priority, because more stones fall after them.
bool RandomBehavior(Combination& combination, const MoveOutcome& outcome) {
    // The division drops the remainder: rows 0 to 2 add nothing, rows 3 to 5 add 1 and row 8 adds
    // 2. Each exploded obstacle adds 1.
    combination.priority += static_cast<int>(std::ranges::count_if(outcome.explodedStones, standsInTheWay)) +
                            combination.stone()->posY() / 3;
    return true;
}

// The order of the rows decides which kind a match gets; the number in a row decides which kind is
// preferred in a queue choice. They differ for AntiColorCells, which is asked second but chosen
// last. Random accepts everything and must stay the last row, or the rows after it are not
// reached.
constexpr MoveBehavior BEHAVIORS[] = {
    {BehaviorType::ColorCells, 1, ColorCellsBehavior},
    {BehaviorType::AntiColorCells, 16, AntiColorCellsBehavior},
    {BehaviorType::BonusesMerge, 2, BonusesMergeBehavior},
    {BehaviorType::Mark, 3, MarkBehavior},
    {BehaviorType::SpecialDrop, 4, SpecialDropBehavior},
    {BehaviorType::SuperCombo, 5, SuperComboBehavior},
    {BehaviorType::Chest, 6, ChestBehavior},
    {BehaviorType::Horn, 7, HornBehavior},
    {BehaviorType::Inkwell, 8, InkwellBehavior},
    {BehaviorType::Bottom, 9, BottomBehavior},
    {BehaviorType::BonusCreate, 10, BonusCreateBehavior},
    {BehaviorType::Keys, 11, KeysBehavior},
    {BehaviorType::Radius2, 12, Radius2Behavior},
    {BehaviorType::Radius3, 13, Radius3Behavior},
    {BehaviorType::Barriers, 14, BarriersBehavior},
    {BehaviorType::Random, 15, RandomBehavior},
};

}  // namespace

std::span<const MoveBehavior> MoveBehavior::all() {
    // The checkers keep pointers to these rows, which is possible because the table lives as long
    // as the program.
    return BEHAVIORS;
}

size_t MoveBehavior::getBehaviorIndex(Combination& combination, const MoveOutcome& outcome) {
    size_t index = 0;
    // The loop has no bound of its own and ends because the last row accepts every match.
    // Behaviors that add to the priority do so again on each call for the same match.
    while (!BEHAVIORS[index].check(combination, outcome)) {
        ++index;
    }
    return index;
}

}  // namespace game::match3
