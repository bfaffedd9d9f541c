#include "ui/dialogs/DialogWindowClickAreaClose.h"

#include "display/tree/Stage.h"

namespace game::ui {

void DialogWindowClickAreaClose::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    display::Stage* const screen = display::Stage::globalStage;
    const display::Listener listener{this, &DialogWindowClickAreaClose::onCloseClick};
    _hearingTheStage.release();
    screen->addEventListener(display::TouchEvent::TOUCH, listener);
    _hearingTheStage = Hold(screen, [=] { screen->removeEventListener(display::TouchEvent::TOUCH, listener); });
}

void DialogWindowClickAreaClose::onCloseClick(display::Event& event) {
    if (static_cast<display::TouchEvent&>(event).getTouch(display::Stage::globalStage, display::TouchPhase::BEGAN)) {
        close();
    }
}

void DialogWindowClickAreaClose::close() {
    _hearingTheStage.release();
    DialogWindowScenery::close();
}

void DialogWindowClickAreaClose::dispose() {
    _hearingTheStage.release();
    DialogWindowScenery::dispose();
}

}  // namespace game::ui
