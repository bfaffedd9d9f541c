/*
 * Formats the steps of tutorials into event names and sends them to several trackers. Steps of a
 * level go through sendLevelEvent(), those of the map and the farm through
 * trackTypedTutorialStep(), and both rely on trackTutorialStep() for the design event and the
 * "tutorial" event before they turn to Amplitude. Starting or skipping a level's tutorial also
 * informs Firebase. The sending methods are static; the shared instance is needed only for its
 * started flag.
 */
#include "player/analytics/vocabulary/CategoryTutorial.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"

namespace game::player {

namespace {

/// The lesson is "Level07", "MapBooster" and so on.
void trackTutorialStep(const std::string& lesson, int step, std::string_view description, double value) {
    // Lesson "Level07", step 3 and description "Swap" give "Tutorial:Level07_03_Swap" here and
    // "Level07:Step03" below. The padding keeps steps up to 99 in order when names are sorted.
    Analytics::trackDesign(fmt::format("Tutorial:{}_{:02}_{}", lesson, step, description), value);
    Analytics::track("tutorial", fmt::format("{}:Step{:02}", lesson, step), description);
}

void trackTypedTutorialStep(std::string_view place, std::string_view tutorialType, int step,
                            std::string_view description, double value) {
    trackTutorialStep(fmt::format("{}{}", place, tutorialType), step, description, value);
    // The step isn't padded here, and the place is left out: the type "Booster" at step 2 starts
    // with "Booster_step_2_" for the map and the farm alike.
    Trackers::trackAmplitude(
        "Tutorial", Value::map({{"TutorialType", fmt::format("{}_step_{}_{}", tutorialType, step, description)}}));
}

}  // namespace

CategoryTutorial& CategoryTutorial::getInstance() {
    return context::AppContext::getOrAdd<CategoryTutorial>();
}

void CategoryTutorial::sendLevelEvent(int level, int step, std::string_view description, double value,
                                      std::string_view type) {
    if (step == 0) {
        // A tutorial that doesn't send step 0 leaves the flag as it was.
        getInstance().started = true;
    }
    trackTutorialStep(fmt::format("Level{:02}", level), step, description, value);
    // Every level already reports these three as named events of their own.
    if (description == "LevelStart" || description == "LevelEnd" || description == "LevelComplete") {
        // The design event and the "tutorial" event have already gone out; only the Amplitude
        // event is held back.
        return;
    }
    Value params = Value::map({{"Action", fmt::format("{:02}_{}", step, description)}, {"Level", level}});
    if (!type.empty()) {
        params.set("Type", type);
    }
    Trackers::trackAmplitude("Tutorial", params);
}

void CategoryTutorial::sendMapEvent(std::string_view tutorialType, int step, std::string_view description,
                                    double value) {
    trackTypedTutorialStep("Map", tutorialType, step, description, value);
}

void CategoryTutorial::sendMetaEvent(std::string_view tutorialType, int step, std::string_view description,
                                     double value) {
    trackTypedTutorialStep("Meta", tutorialType, step, description, value);
}

void CategoryTutorial::skipLevel(int level, int step) {
    // The skip is reported as an ordinary step, so skipping at step 0 also sets the started flag.
    sendLevelEvent(level, step, "LevelSkip");
    FirebaseEventSender::tutorialSkip();
}

void CategoryTutorial::startLevelEvent(int level) {
    Analytics::track("tutorial", fmt::format("Level{:02}:Start", level));
    FirebaseEventSender::tutorialBegin();
}

void CategoryTutorial::finishLevelEvent(int level) {
    Analytics::track("tutorial", fmt::format("Level{:02}:Finish", level));
}

void CategoryTutorial::sendMailboxEvent() {
    Trackers::trackAmplitude("Tutorial", Value::map({{"TutorialType", "MailBoxLoc1_Open"}}));
}

void CategoryTutorial::sendCatEvent(std::string_view event, Value params) {
    Trackers::trackAmplitude(event, params);
}

}  // namespace game::player
