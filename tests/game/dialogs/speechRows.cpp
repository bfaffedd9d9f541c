/*
 * Lists the speech dialog with one sample line, parsed from JSON like a step of a scenario.
 */
#include "farm/field/scenes/speech/speechDialogs.h"
#include "platform/base/Json.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

Ref<farm::SpeechDialogParam> sampleLine() {
    // Both sides name two characters, separated by a comma.
    const Value line = readJson(R"({"tag": "fairy", "leftRight": "right", "textId": "speech_welcome_2",
        "characterLeft": "dider,cow", "characterRight": "fairy,bob", "emotionArt": "happy", "emotionMark": "?!",
        "quest": "clear_bed"})")
                           .value();
    // The scenario has this single step, so no other line follows it.
    return make<farm::SpeechDialogParam>(player::ScenarioData::Steps{player::ScenarioStepItem(line)});
}

const DialogRows SPEECH_ROWS{
    {.sample = {farm::SPEECH_DIALOG, sampleLine}, .closeButton = "", .secondsToSettle = 5},
};

}  // namespace

}  // namespace game::test
