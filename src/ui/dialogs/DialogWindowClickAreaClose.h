#pragma once

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::ui {

/// A dialog that, once it has opened, closes when a touch begins anywhere on the screen.
class DialogWindowClickAreaClose : public DialogWindowScenery {
public:
    void close() override;
    void dispose() override;

protected:
    /// Closes the dialog then, unless a touch has done so before.
    void closeAfter(double seconds);
    void completeTweenOpen() override;
    virtual void onCloseClick(display::TouchEvent& event);

private:
    Hold _hearingTheStage;
};

}  // namespace game::ui
