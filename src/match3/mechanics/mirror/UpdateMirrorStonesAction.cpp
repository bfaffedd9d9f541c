/*
 * Forwards the execution of a timeline action to the mirror controller, which does the updating.
 */
#include "match3/mechanics/mirror/UpdateMirrorStonesAction.h"

#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void UpdateMirrorStonesAction::execute() {
    factory->mirrorController->updateMirrors();
}

}  // namespace game::match3
