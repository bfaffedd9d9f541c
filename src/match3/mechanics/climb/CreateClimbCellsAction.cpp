/*
 * Opens one spawn cell for climbers again, picked at random, provided that the level asks for
 * climbers and none of its spawn cells is active. The exit above the picked cell is closed first,
 * then the climb controller activates the cell. At the end a booster cycle is started unless a
 * cycle is running already.
 */
#include "match3/mechanics/climb/CreateClimbCellsAction.h"

#include <algorithm>

#include "match3/board/ClimbData.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void CreateClimbCellsAction::execute() {
    const GameField& field = *factory->field;
    if (!LevelCompleteController::findRequirementByType(factory->lCController->requirements(), "bonus", "climb")) {
        return;
    }
    const std::vector<GameCell*> spawns = field.fieldTable()->selectCells(selectors::CLIMB_START_CELLS);
    if (std::ranges::any_of(spawns, [](const GameCell* cell) { return cell->climb->active; })) {
        return;
    }
    if (!spawns.empty()) {
        GameCell* const spawn = spawns[static_cast<size_t>(factory->random->nextInt(static_cast<int>(spawns.size())))];
        showEnd(spawn);
        factory->climbController->activateCell(spawn);
    }
    // This is reached even when there was no spawn cell to open, so the cycle starts in that case
    // too.
    if (!factory->timeline->cycleStarted()) {
        factory->timeline->startCycle(CycleMode::BOOSTER);
    }
}

/// Closes the exit above the cell, which the last climber has broken open.
void CreateClimbCellsAction::showEnd(const GameCell* spawn) {
    const Direction* const up = Direction::invert(spawn->getDirection());
    const auto above = [&](const GameCell* cell) {
        return factory->field->getCellNear(cell->posX(), cell->posY(), up, SelectType::ALL_FIELD);
    };
    // The search begins one cell above the spawn cell and ends at the first exit that is both
    // visible and hidden by its flags, or where there is no further cell.
    for (GameCell* cell = above(spawn); cell; cell = above(cell)) {
        if (ClimbData* const data = cell->climb; data && data->visible && data->hide && data->type == ClimbData::EXIT) {
            data->hide = false;
            factory->timeline->show(UpdateCellsAction{{cell}});
            return;
        }
    }
}

}  // namespace game::match3
