/*
 * Shows a DeactivateBoostersAction on the timeline when a cycle starts; doExecuteCycleStart
 * accepts every mode and status, so none of them is exempt.
 */
#include "match3/mechanics/BoostersController.h"

#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

const ClassInfo& BoostersController::info() {
    static const ClassInfo info = ClassInfo::of<BoostersController, Object>("match3.mechanics.BoostersController")
                                      .inject(&BoostersController::_gameTimeline);
    return info;
}

void BoostersController::executeCycleStartMechanic() {
    _gameTimeline->show(DeactivateBoostersAction{});
}

}  // namespace game::match3
