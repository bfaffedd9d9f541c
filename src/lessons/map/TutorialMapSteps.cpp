/*
 * Wraps the common course of a lesson with the map's analytics and the tutorial state of the view.
 * prepare() must come before startTutorial(), which cleans up again if nothing could start.
 */
#include "lessons/map/TutorialMapSteps.h"

#include "player/analytics/vocabulary/CategoryTutorial.h"

namespace game::lessons {

using player::CategoryTutorial;

void TutorialMapSteps::prepare() {
    // A step left from an earlier run must not be reported as done in this one.
    currentStartedData = nullptr;
    TutorialActionStepsBase::prepare();
    view().setIsTutorial(true);
    CategoryTutorial::sendMapEvent(stepData().tutorialType, 0, "MapStart");
}

bool TutorialMapSteps::startTutorial() {
    skipUtils();
    const bool hasStarted = TutorialActionStepsBase::startTutorial();
    if (!hasStarted) {
        clean();
    }
    return hasStarted;
}

void TutorialMapSteps::skipTutorial() {
    // Reported first, while actionIndex() still tells where the player gave up.
    CategoryTutorial::skipMap(stepData().tutorialType, actionIndex());
    TutorialActionStepsBase::skipTutorial();
}

void TutorialMapSteps::analyticsSendDoneStep() {
    // The exchange clears the pointer, so a second call reports nothing. The key "Info" is sent as
    // "Info_Done".
    if (const player::TutorialActionsData* const action = std::exchange(currentStartedData, nullptr)) {
        CategoryTutorial::sendMapEvent(stepData().tutorialType, action->actionId,
                                       action->analyticsKey.value_or("") + "_Done");
    }
}

}  // namespace game::lessons
