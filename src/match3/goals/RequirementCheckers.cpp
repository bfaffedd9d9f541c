/*
 * Answers questions about goals for one board by passing them to each goal's checker together with
 * this object, through which the checker can reach the field and the controllers. A boss's goals
 * are nested in the boss goal and judged with the boss's own counter, not the one given by the
 * caller. The injected members are used without null tests, so they must be set before goals are
 * judged. Rune paths are worked out on first request and then reused from _runePaths.
 */
#include "match3/goals/RequirementCheckers.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/ai/BossAIController.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/goals/BossSettings.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/chest/ChestController.h"

namespace game::match3 {

namespace {

// Goals without boss settings yield a static empty list, so callers can loop over the reference
// without a test. This also ends the recursion in validate().
const LevelRequirements& goalsOfBoss(const LevelRequirement& bossGoal) {
    static const LevelRequirements none;
    return bossGoal.bossSettings ? bossGoal.bossSettings->requirements : none;
}

bool isCellColor(const LevelRequirement& goal) {
    return goal.getType() == "cell_color";
}

}  // namespace

const ClassInfo& RequirementCheckers::info() {
    static const ClassInfo info = ClassInfo::of<RequirementCheckers, Object>("match3.goals.RequirementCheckers")
                                      .inject(&RequirementCheckers::_field)
                                      .inject(&RequirementCheckers::_counter)
                                      .inject(&RequirementCheckers::_bossAIController)
                                      .inject(&RequirementCheckers::_runeController)
                                      .inject(&RequirementCheckers::_chestController)
                                      .inject(&RequirementCheckers::_lCController);
    return info;
}

void RequirementCheckers::validate(const LevelRequirements& requirements) {
    for (const Ref<LevelRequirement>& goal : requirements) {
        if (!goal->checker()->isKnown()) {
            throw std::invalid_argument(fmt::format("there are no goals of the type \"{}\"", goal->getType()));
        }
        // An empty list must be refused here, because hasBossWon() finds nothing unfinished in it
        // and would report a win as soon as the boss has a counter.
        if (goal->getType() == "boss_ai" && goalsOfBoss(*goal).empty()) {
            throw std::invalid_argument("the boss has no goals");
        }
        // A boss's goals are checked by the same rules, to any depth.
        validate(goalsOfBoss(*goal));
    }
}

bool RequirementCheckers::isComplete(const LevelRequirement& goal, const LevelCounter& counter,
                                     bool forModeTrigger) const {
    return goal.checker()->isComplete(*this, goal, counter, forModeTrigger);
}

double RequirementCheckers::progress(const LevelRequirement& goal, const LevelCounter& counter) const {
    return goal.checker()->progress(*this, goal, counter);
}

int RequirementCheckers::count(const LevelRequirement& goal, const LevelCounter& counter) const {
    return goal.checker()->count(*this, goal, counter);
}

std::string_view RequirementCheckers::subType(const LevelRequirement& goal) const {
    return goal.checker()->subType.of(goal);
}

bool RequirementCheckers::goalCounterKey(const LevelRequirement& goal, std::string_view key) const {
    return goal.checker()->goalCounterKey(goal, key);
}

// Leaves out the cell test for kinds with cellsServeTrialsOnly. A stone that merely stands in a
// rune's path is thus no goal here, though it is one for isGoalUnitTest().
bool RequirementCheckers::isGoal(const LevelRequirement& goal, const GameStone& stone) const {
    return isGoalStone(goal, stone) ||
           (!goal.checker()->cellsServeTrialsOnly && isGoalCell(goal, _field->getCell(stone.posX(), stone.posY())));
}

bool RequirementCheckers::isGoalUnitTest(const LevelRequirement& goal, const GameStone& stone) const {
    return isGoalStone(goal, stone) || isGoalCell(goal, _field->getCell(stone.posX(), stone.posY()));
}

bool RequirementCheckers::isGoalStone(const LevelRequirement& goal, const GameStone& stone) const {
    return goal.checker()->isGoalStone(goal, stone);
}

// A null cell is simply no goal, so callers can pass the result of a field lookup directly.
bool RequirementCheckers::isGoalCell(const LevelRequirement& goal, const GameCell* cell) const {
    return cell && goal.checker()->isGoalCell(*this, goal, *cell);
}

bool RequirementCheckers::isBossAILevel() const {
    return _bossAIController->isBossLevel();
}

bool RequirementCheckers::hasBossWon(const LevelRequirement& bossGoal) const {
    const LevelCounter* counter = _bossAIController->bossCounter();
    // Without a counter the boss has no progress to judge, so it can't have won.
    if (!counter) {
        return false;
    }
    for (const Ref<LevelRequirement>& goal : goalsOfBoss(bossGoal)) {
        // The order of the goals matters. If the light is gone, a colour goal ends the loop with a
        // win even when later goals are open, but an open goal listed before it has already
        // returned false.
        if (isCellColor(*goal) && isLightGone()) {
            return true;
        }
        if (!_lCController->checkRequirementComplete(*goal, *counter, false)) {
            return false;
        }
    }
    return true;
}

/// Whether no cell has the player's colour and no chest can bring it back.
bool RequirementCheckers::isLightGone() const {
    // Reads the board's injected counter, not the boss's. A count of 0 isn't enough while a chest
    // on the active field still holds the colour.
    return _counter->getValue(CellColor::LIGHT->nameColor) == 0 &&
           !_chestController->haveCellColor(CellColor::LIGHT, SelectType::ACTIVE_FIELD);
}

bool RequirementCheckers::mayContinue(const LevelRequirement& bossGoal) const {
    const LevelCounter* counter = _bossAIController->bossCounter();
    return std::ranges::any_of(goalsOfBoss(bossGoal), [&](const Ref<LevelRequirement>& goal) {
        // A colour goal is treated as open even when its count is met. Without a counter any goal
        // is open, so only a boss with no goals gives false then.
        return isCellColor(*goal) || !counter || !_lCController->checkRequirementComplete(*goal, *counter, false);
    });
}

double RequirementCheckers::bossProgress(const LevelRequirement& bossGoal) const {
    const LevelCounter* counter = _bossAIController->bossCounter();
    const LevelRequirements& goals = goalsOfBoss(bossGoal);
    // The test for an empty list also prevents dividing 0 by 0 below.
    if (!counter || goals.empty()) {
        return 0;
    }
    double sum = 0;
    for (const Ref<LevelRequirement>& goal : goals) {
        sum += progress(*goal, *counter);
    }
    // The plain mean, with equal weight for each goal: 0.5 and 1 give 0.75.
    return sum / static_cast<double>(goals.size());
}

bool RequirementCheckers::isOnRunePath(std::string_view rune, int x, int y) const {
    auto found = std::ranges::find(_runePaths, rune, &RunePath::rune);
    if (found == _runePaths.end()) {
        _runePaths.push_back({std::string(rune), findRunePath(StoneType::getStoneType(rune))});
        // push_back() may move the elements and invalidate iterators, so the new entry is looked
        // up again. The path reflects the board at the time of this first request.
        found = std::prev(_runePaths.end());
    }
    // The cell lookup comes first, so a place without a cell is never used as an index.
    return _field->getCell(x, y) && found->cells[indexOf(x, y)];
}

std::vector<bool> RequirementCheckers::findRunePath(const StoneType* rune) const {
    constexpr int LONGEST_FALL = 18;  // cells, including the rune's own one
    // Covers the whole field, not just the active area, to match indexOf(). The paths of all runes
    // of this kind are merged in it.
    std::vector<bool> cells(static_cast<size_t>(_field->width()) * static_cast<size_t>(_field->height()));
    const auto runes =
        _field->fieldTable()->selectStones(selectors::BY_STONE_TYPE_NO_BLOCKERS(rune), SelectType::ACTIVE_FIELD);
    for (const GameStone* stone : runes) {
        Position place{stone->posX(), stone->posY()};
        const Direction* falls = Direction::BOTTOM;
        // The step limit also ends a walk whose directions lead round in a circle; otherwise it
        // ends on leaving the active area.
        for (int step = 0; step < LONGEST_FALL && _field->activeArea().contains(place.x, place.y); ++step) {
            // Only cells that hold a stone are marked, and only they can turn the fall. Across an
            // empty cell the walk keeps its last direction, which is downward at the start.
            if (_field->getStone(place.x, place.y)) {
                cells[indexOf(place.x, place.y)] = true;
                falls = _field->getCell(place.x, place.y)->getDirection();
            }
            place = {place.x + falls->x, place.y + falls->y};
        }
    }
    return cells;
}

size_t RequirementCheckers::indexOf(int x, int y) const {
    // Row by row: with a width of 9, the cell at x 2 and y 3 has index 29. The x must be below the
    // width, or the index falls into the next row.
    return static_cast<size_t>(x) + static_cast<size_t>(y) * static_cast<size_t>(_field->width());
}

}  // namespace game::match3
