/*
 * Guides the player through the style chooser of one building, in two phases. Until the step is
 * complete, it waits for the building and for the chooser's panel, then runs the actions, with the
 * first pick moving them on. Once the lesson has ended, or if it was complete from the start,
 * _afterTutorial listens to the same panel and shows or hides the help arrows.
 */
#include "lessons/farm/MetaTutorialDecorStyleSteps.h"

#include <algorithm>

#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/model/FarmGameEvent.h"
#include "lessons/farm/fieldUtils.h"
#include "player/UIEvent.h"

namespace game::lessons {

using player::UIEvent;

void MetaTutorialDecorStyleSteps::subscribe() {
    if (isStepCompete()) {
        enableAfterTutorialListener();
        return;
    }
    // Throws for a record without building data, so the later methods can use the pointer
    // unchecked.
    _buildingData = &bildingData(stepData());
    TutorialMetaSteps::subscribe();
}

void MetaTutorialDecorStyleSteps::onStateRequest() {
    TutorialMetaSteps::onStateRequest();
    hideIdleArrows();
}

void MetaTutorialDecorStyleSteps::dispose() {
    _afterTutorial.clear();
    hideIdleArrows();
    TutorialMetaSteps::dispose();
}

// The lesson.

void MetaTutorialDecorStyleSteps::metagameStateHandler() {
    // _chooser isn't among the groups that the base class clears, so it is tied to _visit: leaving
    // the farm empties both.
    _visit.hold(Hold([this] { _chooser.clear(); }));
    if (building()) {
        waitUntilPanelIsShown();
        return;
    }
    onField(_chooser, farm::FarmGameEvent::BLD_ADDED, [this](const FieldObject& object) {
        if (isNamed(object)) {
            _chooser.clear();
            afterWaitScreen(0.1, [this] { waitUntilPanelIsShown(); });
        }
    });
}

void MetaTutorialDecorStyleSteps::waitUntilPanelIsShown() {
    // A panel that is already open won't announce itself again.
    if (farm::MetagameBuildStylesMenu::instance()->parent()) {
        stylesPanelShownHandler();
    } else {
        _chooser.on(ed(), UIEvent::STYLES_PANEL_SHOWN, [this] { stylesPanelShownHandler(); });
    }
}

void MetaTutorialDecorStyleSteps::stylesPanelShownHandler() {
    _chooser.clear();
    _visit.on(ed(), UIEvent::STYLES_PANEL_CONFIRMED, [this] {
        saveStepCompete();
        clean();
    });
    // Unlike a confirmation, this ends the run without saving the step here.
    _visit.on(ed(), UIEvent::STYLES_PANEL_CANCELED, [this] { clean(); });
    startWhenAllDialogsClosed();
}

void MetaTutorialDecorStyleSteps::prepareAndStart() {
    // The building may have gone while the gate was waiting. The step then counts as complete, as
    // there is nothing to show.
    if (!findBuilding(_buildingData)) {
        saveStepCompete();
        clean();
        return;
    }
    TutorialMetaSteps::prepareAndStart();
    _chooser.on(ed(), UIEvent::STYLES_PANEL_PICKED, [this] {
        // Later picks must not advance the lesson again.
        _chooser.clear();
        next();
    });
}

void MetaTutorialDecorStyleSteps::resize() {
    TutorialMetaSteps::resize();
    if (const Ref<farm::BuildingBase> decor = findBuilding(_buildingData); decor && !decor->scrollToBuilding()) {
        farm::BuilderState::instance()->scrollToBuildng(*decor, true);
    }
}

void MetaTutorialDecorStyleSteps::clean() {
    TutorialMetaSteps::clean();
    enableAfterTutorialListener();
}

// The arrows after it.

void MetaTutorialDecorStyleSteps::enableAfterTutorialListener() {
    _afterTutorial.on(ed(), UIEvent::STYLES_PANEL_IDLE_IN, [this] {
        // Arrows already there stay, so an idle panel doesn't turn the confirm arrows back into
        // pick arrows.
        if (!_idleArrowsUtil) {
            showIdleArrows(false);
        }
    });
    _afterTutorial.on(ed(), UIEvent::STYLES_PANEL_PICKED, [this] { showIdleArrows(true); });
    for (const char* const type : {UIEvent::STYLES_PANEL_CONFIRMED, UIEvent::STYLES_PANEL_CANCELED}) {
        _afterTutorial.on(ed(), type, [this] { hideIdleArrows(); });
    }
}

void MetaTutorialDecorStyleSteps::showIdleArrows(bool isConfirm) {
    hideIdleArrows();
    const std::string_view type = isConfirm ? "actionMetaDecorConfirm" : "actionMetaDecorPick";
    const auto action = std::ranges::find(stepData().actions, type, &player::TutorialActionsData::actionType);
    // A record without such an action shows no arrows.
    if (action != stepData().actions.end()) {
        _idleArrowsUtil = make<MetaDecorStyleArrowUtil>(isConfirm);
        _idleArrowsUtil->init(*this, *action, nullptr);
        _idleArrowsUtil->executeInternal();
    }
}

void MetaTutorialDecorStyleSteps::hideIdleArrows() {
    // Empties the member before dispose(), so a repeated call finds null and does nothing.
    if (const Ref<flow::TutorialActionUtil> arrows = std::exchange(_idleArrowsUtil, nullptr)) {
        arrows->dispose();
    }
}

}  // namespace game::lessons
