#include "screens/level/MechanicsPreviewHelper.h"

#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "player/dialogs/levelDialogs.h"
#include "player/tutorial/HelpObject.h"
#include "screens/level/LevelState.h"

namespace game::screens {

using match3::InteractionController;
using player::HelpObject;

namespace {

/// Seconds. The end of a move releases all locks just after "moveEnd", so the help's lock has to come later. Its
/// release waits as long, and so can't overtake it.
constexpr float LOCK_DELAY = 0.02F;

}  // namespace

int MechanicsPreviewHelper::dueHelp(int camera, int move) const {
    return HelpObject::getStartingHelpObjectById(_preview.getPreviewMechanicId(camera, move)).id;
}

bool MechanicsPreviewHelper::showHelp(int camera, int move, DialogSteps::Step next) {
    const int id = dueHelp(camera, move);
    if (id == HelpObject::NONE.id) {
        return false;
    }
    _preview.setMechanicAsWatched(camera, move);
    const auto help = make<player::HelpDialogParams>();
    help->level = _state.getLevel();
    help->tutorialId = id;
    _steps.show(player::TUTOR_DIALOG, help, std::move(next));
    return true;
}

/// After the move that decides the level, a help would hold up the ending and then unlock its board.
void MechanicsPreviewHelper::moveEnd() {
    if (!_state.isCurrent() || _state.field()->isLevelEnd() != match3::LevelStatus::PLAYING) {
        return;
    }
    const auto& cameras = *_state.injector()->get<match3::CameraController>();
    const int camera = cameras.getCurrentCameraIndex();
    const int move = cameras.getMovesCountSinceCurrentCameraWasSet();
    if (dueHelp(camera, move) != HelpObject::NONE.id) {
        _state.timeline()->addAction(make<match3::DeactivateFieldAction>(std::string(InteractionController::DEFAULT)),
                                     LOCK_DELAY);
        showHelp(camera, move, [this] { previewMechanicsDialogClosedHandler(); });
    }
}

void MechanicsPreviewHelper::previewMechanicsDialogClosedHandler() const {
    _state.timeline()->addAction(make<match3::ActivateFieldAction>(std::string(InteractionController::FORCE_ALL)),
                                 LOCK_DELAY);
}

}  // namespace game::screens
