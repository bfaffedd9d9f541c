#pragma once

#include "match3/levels/PreviewMechanicsDataSource.h"
#include "screens/level/DialogSteps.h"

namespace game::screens {

/// Opens the help dialog at the moments that the level's data names: a camera, and a number of moves made at it. Each
/// help is shown once in an attempt.
class MechanicsPreviewHelper {
public:
    MechanicsPreviewHelper(const LevelState& state, match3::PreviewMechanicsDataSource& preview, DialogSteps& steps)
        : _state(state), _preview(preview), _steps(steps) {}

    /// Shows the help that is due, and runs `next` when it has closed. Returns false, and does nothing, if none is due.
    bool showHelp(int camera, int move, DialogSteps::Step next);
    /// Shows the help that is due after the player's move, and locks the board while it is open.
    void moveEnd();

private:
    /// The id of HelpObject::NONE where none is due, or the level names an unknown one.
    int dueHelp(int camera, int move) const;
    void previewMechanicsDialogClosedHandler() const;

    const LevelState& _state;
    match3::PreviewMechanicsDataSource& _preview;
    DialogSteps& _steps;
};

}  // namespace game::screens
