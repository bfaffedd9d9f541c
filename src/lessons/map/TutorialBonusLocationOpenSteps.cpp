#include "lessons/map/TutorialBonusLocationOpenSteps.h"

#include <array>

#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "lessons/map/mapUtils.h"
#include "player/dialogs/mapDialogs.h"
#include "screens/map/MapState.h"
#include "screens/map/menu/MapMenu.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

using shell::DialogEvent;
using ui::DialogManager;

std::span<const std::string_view> TutorialBonusLocationOpenSteps::getDialogs() const {
    static constexpr std::array<std::string_view, 1> DIALOGS{player::BONUS_LOCATION_OPEN_DIALOG.id};
    return DIALOGS;
}

Ref<display::DisplayObject> TutorialBonusLocationOpenSteps::getDialogTarget(
    const player::TutorialActionsData& /*actionsData*/) const {
    const screens::MapState* const map = shownMap();
    return map ? refTo(map->menu().getBonusLockButton()) : nullptr;
}

void TutorialBonusLocationOpenSteps::subscribe() {
    TutorialMapDialogSteps::subscribe();
    onDialog(_waiting, DialogEvent::CLOSE_DIALOG, [this](const QueueNode& node) { closeDialogHandler(node); });
}

void TutorialBonusLocationOpenSteps::openDialogHandler(const QueueNode& queueNode) {
    const auto* const params = dynamic_cast<player::BonusLocationOpenDialogParams*>(queueNode.windowParam.get());
    if (params && params->locationsData && checkAvailable(queueNode) &&
        params->locationsData->location == tutorialData().step) {
        _window = refTo(getWindow());
        _running.hold(DialogManager::getInstance().lockAddDialogs());
        _running.hold(Hold(this, [this] { _attempt.clear(); }));
    }
}

/// A dialog that closes during the lesson makes it begin anew.
void TutorialBonusLocationOpenSteps::closeDialogHandler(const QueueNode& /*queueNode*/) {
    if (!_window || DialogManager::getInstance().currentWindow()) {
        return;
    }
    // Another lesson has claimed the screen while the announcing dialog was open. Two can't share the overlay.
    if (!prepared() && shell::ITutorialGate::isLessonRunning()) {
        clean();
        return;
    }
    _attempt.clear();
    DialogManager::getInstance().closeAll();
    prepare();
    _attempt.after(0.2, [this] { startTutorialCallback(); });
}

void TutorialBonusLocationOpenSteps::startTutorialCallback() {
    DialogManager::getInstance().closeAll();
    // The request is heard before the lock could refuse it, so the last action's end lets the menu open.
    onDialog(_attempt, DialogEvent::CREATE_DIALOG, [this](const QueueNode& node) {
        if (node.windowName == player::MAP_MENU_DIALOG.id) {
            next();
        }
    });
    display::Stage& stage = *display::Scenery::current->stage();
    _attempt.on(stage, display::TouchEvent::TOUCH, [this, &stage](display::TouchEvent& event) {
        if (event.getTouch(&stage, display::TouchPhase::ENDED)) {
            next();
        }
    });
    startTutorial();
}

/// A tap on the gate requests the state before the stage's touch listener is called.
void TutorialBonusLocationOpenSteps::onStateRequest() {
    analyticsSendDoneStep();
    clean();
}

}  // namespace game::lessons
