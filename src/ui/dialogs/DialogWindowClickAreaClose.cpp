/*
 * Listens to the whole stage once the opening animation is complete, and sends a touch, the timer
 * of closeAfter() and outside calls alike through close(), which ends timer and listening before
 * the base class closes the dialog.
 */
#include "ui/dialogs/DialogWindowClickAreaClose.h"

#include "display/tree/Stage.h"
#include "platform/tween/Delayed.h"

namespace game::ui {

void DialogWindowClickAreaClose::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    _hearingTheStage = display::Stage::globalStage->listen(display::TouchEvent::TOUCH,
                                                           {this, &DialogWindowClickAreaClose::onCloseClick});
}

void DialogWindowClickAreaClose::onCloseClick(display::TouchEvent& event) {
    if (event.getTouch(display::Stage::globalStage, display::TouchPhase::BEGAN)) {
        display::Stage::globalStage->ascribePress(*this);
        close();
    }
}

void DialogWindowClickAreaClose::closeAfter(double seconds) {
    tween::Delayed::call(seconds, this, &DialogWindowScenery::close);
}

void DialogWindowClickAreaClose::close() {
    // Names the base method exactly as closeAfter() does, so that the two match; being virtual,
    // the delayed call still reaches this override.
    tween::Delayed::killCallsTo(this, &DialogWindowScenery::close);
    _hearingTheStage.release();
    DialogWindowScenery::close();
}

void DialogWindowClickAreaClose::dispose() {
    _hearingTheStage.release();
    DialogWindowScenery::dispose();
}

}  // namespace game::ui
