/*
 * Judges what stones and matches are worth when a move is chosen, using a record kept for each
 * cell of the examined board. The constructor marks the cells along which wanted stones will drop
 * in, and updateGoal() records the goal stones, which then hold until it is called again.
 * checkStone() and specialDrop() read these records through the stone's position, and the
 * priorities build on checkStone(). Before the first updateGoal() no goal is recorded, so stones
 * are judged directly by checkGoal().
 */
#include "match3/ai/GoalPriorityUtils.h"

#include <algorithm>

#include "match3/board/DropData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/cellSelectors.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

namespace {

constexpr int ON_DROP_PATH = 2;
constexpr int BESIDE_DROP_PATH = 1;
constexpr int LONGEST_DROP_PATH = 10;
/// The priority of swapping two bonuses, making a bonus, or setting one off.
constexpr int BONUS_PRIORITY = 50;

}  // namespace

GoalPriorityUtils::GoalPriorityUtils(GameField& live, GameField& examined, const LevelCompleteController& judge,
                                     const BonusCollector& bonusCollector, Goals requirements)
    : _live(live),
      _examined(examined),
      _judge(judge),
      _bonusCollector(bonusCollector),
      _requirements(std::move(requirements)),
      _cells(static_cast<size_t>(examined.width() * examined.height())) {
    // This writes to _cells and judges by _requirements, so it must come after the members are set
    // up. The drop marks aren't renewed later, unlike the recorded goals.
    markSpecialDrops();
}

// Cells are numbered row by row: on a board 9 wide, the cell at x 3, y 2 has the index 3 + 2 * 9 =
// 21.
size_t GoalPriorityUtils::indexOf(const GameCell& cell) const {
    return static_cast<size_t>(cell.posX() + cell.posY() * _examined.width());
}

// A stone whose position has no cell gets an empty record, so no goal and a drop mark of 0.
GoalPriorityUtils::CellKnowledge GoalPriorityUtils::knowledgeUnder(const GameStone& stone) const {
    const GameCell* cell = _examined.getCell(stone.posX(), stone.posY());
    return cell ? _cells[indexOf(*cell)] : CellKnowledge{};
}

// Goal stones.

void GoalPriorityUtils::updateGoal() {
    _examined.fieldTable()->walk(SelectType::ACTIVE_FIELD, nullptr, [this](GameCell* cell) {
        const bool isGoal = selectors::ALL_REAL_CELLS(cell) && checkGoal(*cell->getStone());
        // Writing null matters too, because it clears a goal recorded by an earlier call.
        _cells[indexOf(*cell)].goal = isGoal ? cell->getStone() : nullptr;
        return true;
    });
}

bool GoalPriorityUtils::checkGoal(const GameStone& stone) const {
    return std::ranges::any_of(_requirements, [&](const auto& goal) { return _judge.isGoalUnitTest(*goal, stone); });
}

bool GoalPriorityUtils::checkStone(const GameStone* stone) const {
    if (!stone) {
        return false;
    }
    const GameStone* recorded = knowledgeUnder(*stone).goal;
    // The recorded stone is compared by identity, so another stone standing in its cell doesn't
    // count even if it would suit a goal. In a cell without a record the stone is judged afresh,
    // so a goal stone moved there still counts.
    return recorded ? recorded == stone : checkGoal(*stone);
}

bool GoalPriorityUtils::bonusBonus(const Combination& combination) const {
    // Without the check for an empty subtype, an ordinary match could equal a goal that has no
    // subtype.
    return !combination.subType.empty() && std::ranges::any_of(_requirements, [&](const auto& goal) {
        return goal->getType() == "bonus_bonus" && goal->getSubType() == combination.subType &&
               !_judge.isRequirementComplete(*goal);
    });
}

const StoneEffect* GoalPriorityUtils::bonusOf(const Combination& combination) const {
    return _bonusCollector.getBonus(combination);
}

int GoalPriorityUtils::getValue(std::string_view key) const {
    return _live.getCounter()->getValue(key);
}

// The ways of goals that drop in.

void GoalPriorityUtils::markSpecialDrops() {
    const auto isWanted = [this](const GameStone* stone) { return checkGoalSpecialDrop(*stone); };
    _examined.fieldTable()->walk(SelectType::ACTIVE_FIELD, nullptr, [&](GameCell* cell) {
        // A cell whose own stone is already a goal doesn't start a path.
        if (cell->dropData && selectors::ALL_REAL_CELLS(cell) &&
            std::ranges::any_of(cell->dropData->getSpecialDropStones(), isWanted) && !checkGoal(*cell->getStone())) {
            selectCellsByGravity(cell);
        }
        return true;
    });
}

/// A stone with energy also counts for a goal that asks for motion stones, because it drives them.
bool GoalPriorityUtils::checkGoalSpecialDrop(const GameStone& stone) const {
    const auto needsEnergy = [this](const auto& goal) {
        return goal->getType() == "stone" && goal->getStone() == StoneType::MOTION->name &&
               !_judge.isRequirementComplete(*goal);
    };
    return checkGoal(stone) ||
           (stone.effect() == StoneEffect::ENERGY && std::ranges::any_of(_requirements, needsEnergy));
}

// Follows the cells' directions from the drop cell, itself included, for at most 10 cells. The
// limit also ends the walk if the directions lead round in a circle; otherwise it stops where
// there is no direction or no next cell.
void GoalPriorityUtils::selectCellsByGravity(const GameCell* cell) {
    const Direction* travel = cell->getDirection();
    for (int step = 0; step < LONGEST_DROP_PATH && cell; ++step) {
        _cells[indexOf(*cell)].dropMark = ON_DROP_PATH;
        if (const Direction* across = travel ? Direction::rotate(travel) : nullptr) {
            selectNeighbor(*cell, across);
            selectNeighbor(*cell, Direction::invert(across));
        }
        // Read only after the sides are marked, so a later cell's sides lie across the direction
        // by which it was entered. Where the path bends, a cell marked 1 as a side gets its 2 when
        // the path reaches it.
        travel = cell->getDirection();
        cell = travel ? _examined.getCellNear(cell->posX(), cell->posY(), travel, SelectType::ACTIVE_FIELD) : nullptr;
    }
}

void GoalPriorityUtils::selectNeighbor(const GameCell& cell, const Direction* direction) {
    if (const GameCell* near = _examined.getCellNear(cell.posX(), cell.posY(), direction, SelectType::ACTIVE_FIELD)) {
        _cells[indexOf(*near)].dropMark = BESIDE_DROP_PATH;
    }
}

int GoalPriorityUtils::specialDrop(const GameStone& stone) const {
    return knowledgeUnder(stone).dropMark;
}

// Scores.

int GoalPriorityUtils::stonePriority(const GameStone& stone) const {
    constexpr int HOPELESS_LEVEL = 20;
    if (checkStone(&stone)) {
        // A goal that can't move is worth 10 while its total level is below 20, and from 20 on no
        // more than an ordinary stone.
        return stone.isMovable() ? 30 : stone.getTotalLevel() < HOPELESS_LEVEL ? 10 : 1;
    }
    return stone.effect() == StoneEffect::SQUARE && stone.isMovable() ? 20 : 1;
}

// A movable goal stone with two ordinary stones gives 30 + 1 + 1 = 32. As ordinary stones give 1
// each, the longer of two matches without goals scores higher.
int GoalPriorityUtils::getStonesPriority(std::span<GameStone* const> stones) const {
    int sum = 0;
    for (const GameStone* stone : stones) {
        sum += stonePriority(*stone);
    }
    return sum;
}

int GoalPriorityUtils::getPriority(const Combination& combination) const {
    const StoneEffect* bonus = bonusOf(combination);
    // A lower combinationPriority gives a higher score: if NONE had 10 and the bonus 3, the result
    // would be 50 + 10 - 3 = 57. The bonus is dereferenced before it is compared, so a match
    // without one must yield NONE and not null.
    const int forBonus = BONUS_PRIORITY + StoneEffect::NONE->combinationPriority - bonus->combinationPriority;
    return (combination.isSuper ? BONUS_PRIORITY : 0) + (bonus != StoneEffect::NONE ? forBonus : 0);
}

int GoalPriorityUtils::bonusPriority(const Combination& combination) {
    // The score is flat: two bonuses in the match give 50, just as one does.
    return std::ranges::any_of(combination.stones(), StoneEffect::isBonus, &GameStone::effect) ? BONUS_PRIORITY : 0;
}

}  // namespace game::match3
