/*
 * Gives an action its message, its hint and panel settings, and its analytics event. The helpers
 * don't call each other: they read the same action record and leave their results in the lesson,
 * the view and the HUD. An absent optional part of the record leaves the matching state as it was.
 */
#include "lessons/level/commonUtils.h"

#include <fmt/format.h>

#include "lessons/lessonText.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/M3GameEvent.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "screens/level/hud/GameFieldUI.h"

namespace game::lessons {

void DialogUtil::execute() {
    const auto& data = actionsData().dialogData;
    if (!data || !data->show) {
        return;
    }
    if (data->drawBlocker) {
        view().drawBlocker();
    }
    // Stays empty unless the record asks for "closeDialog". In that case the button ends the
    // message; otherwise callback() runs at once, before the message is shown.
    Delegate<void()> onButtonClick;
    if (data->buttonCallback == "closeDialog") {
        onButtonClick = {&steps(), &flow::TutorialActionStepsBase::dialogClosed};
    } else {
        callback();
    }
    lesson().moves = data->moves - 1;
    view().showDialog(domainText(), *data, _target, onButtonClick);
}

std::string DialogUtil::domainText() const {
    return lessonText(lesson().tutorialData().testAB,
                      fmt::format("level{}_action{}", lesson().level(), actionsData().actionId));
}

void CommonUtill::execute() {
    constexpr double EARLY_HINT_SECONDS = 1;
    // Locking comes first, since a lock sent after the unlock below would cancel it. Without
    // `common`, or with its hints off, the hints stay locked.
    ed().dispatchEvent(events::Event(match3::M3GameEvent::LOCK_HINTS));
    if (const auto& common = actionsData().common) {
        if (common->hints) {
            get<match3::HintsManager>()->stopAnalyzeCombinations();
            ed().dispatchEvent(events::Event(match3::M3GameEvent::UNLOCK_HINTS, false, false, EARLY_HINT_SECONDS));
        }
        if (common->hidePanels) {
            ui().hideUI();
        } else {
            ui().showUI();
        }
    }
    if (const auto& skipSettings = actionsData().skipSettings) {
        view().setSkipSettings(*skipSettings);
    }
}

void AnalyticsSendStartStepUtil::execute() {
    if (const auto& key = actionsData().analyticsKey) {
        // Keeps a pointer to the record, not a copy, so the record must outlive the step. An
        // action without a key leaves the previous pointer in place.
        lesson().currentStartedData = &actionsData();
        player::CategoryTutorial::sendLevelEvent(lesson().level(), actionsData().actionId, *key);
    }
}

}  // namespace game::lessons
