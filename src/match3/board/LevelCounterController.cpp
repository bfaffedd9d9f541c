/*
 * Writes counts to the level's counter and also gathers those that belong to event goals.
 * executeGameStartMechanic loads the goals, addCounterValue collects amounts and explosions for
 * them, and showEventGoals hands the collected batch to the timeline.
 */
#include "match3/board/LevelCounterController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/commands/LevelHost.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

const ClassInfo& LevelCounterController::info() {
    static const ClassInfo info = ClassInfo::of<LevelCounterController, Object>("match3.board.LevelCounterController")
                                      .inject(&LevelCounterController::_levelCounter)
                                      .inject(&LevelCounterController::_gameTimeline)
                                      .inject(&LevelCounterController::_field)
                                      .inject(&LevelCounterController::_host);
    return info;
}

void LevelCounterController::executeGameStartMechanic() {
    _eventGoals.clear();
    for (const LevelHost::EventGoal& goal : _host->eventGoals()) {
        _eventGoals.push_back({goal.name, goal.multiplier});
    }
}

void LevelCounterController::addCounterValue(Explosion* cause, std::string_view key, int value) {
    _levelCounter->addCounterValue(key, value);
    // The level's counter has already been raised, so boss moves and a finished level hold back
    // only the event goal.
    const auto goal = std::ranges::find(_eventGoals, key, &GatheredGoal::name);
    if (goal != _eventGoals.end() && _gameTimeline->currrentMode() != CycleMode::BOSS_MOVE &&
        _field->isLevelEnd() == LevelStatus::PLAYING) {
        // A value of 2 with a multiplier of 3 adds 6. Without a cause the amount still counts, but
        // no explosion is recorded.
        goal->count += value * goal->multiplier;
        if (cause) {
            goal->explosions.push_back(cause);
        }
    }
}

void LevelCounterController::showEventGoals() {
    for (GatheredGoal& goal : _eventGoals) {
        if (goal.count >= 1) {
            // The exchanges reset the goal while filling the action, so the next call shows only
            // what was gathered since.
            _gameTimeline->show(
                ShowEventGoalScoreAction{goal.name, std::exchange(goal.count, 0), std::exchange(goal.explosions, {})});
        }
    }
}

// Gathered event goals are not reduced.
void LevelCounterController::decrementCounterValue(Explosion*, std::string_view key, int value) {
    _levelCounter->decrementCounterValue(key, value);
}

}  // namespace game::match3
