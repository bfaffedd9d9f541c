/*
 * Finds the application's scenarios on each call and falls back to a shared object that does
 * nothing.
 */
#include "farm/model/tasks/FarmTasksScenarios.h"

namespace game::farm {

FarmTasksScenarios& FarmTasksScenarios::getInstance() {
    static FarmTasksScenarios none;  // has no state
    auto* const scenarios = context::AppContext::find<FarmTasksScenarios>();
    return scenarios ? *scenarios : none;
}

}  // namespace game::farm
