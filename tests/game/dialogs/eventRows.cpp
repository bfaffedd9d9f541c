/*
 * Describes the event dialogs as table rows, each joining a dialog key with a function that makes
 * its parameters, where the dialog takes some, and with closing and waiting rules. The parameter
 * functions lean on paramsOfEvent, runEvent and runChestEvent, and the win and loss samples add a
 * level state from SampleLevelState. Dialogs opened without parameters get their events from the
 * row's prepare step instead. The table holds functions rather than finished parameters, so no
 * event is touched while the table itself is being built.
 */
#include "net/ApiConnector.h"
#include "player/billing/RewardEvent.h"
#include "player/commands/LevelCommands.h"
#include "player/events/M3EventsGoalProgress.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/game/dialogs/sampleEvents.h"

namespace game::test {
namespace {

// Captures by value because the returned function runs long after this call has ended. The name is
// copied as a pointer only, so pass a string literal or something else that outlives the table.
auto sampleEvent(const char* name, int counter) {
    return [=] { return paramsOfEvent(name, counter); };
}

// The id lives on between calls: a first run passes 1 to 5, a second 6 to 10, so no event comes
// back under an id used earlier in the same process.
void runEveryKindOfEvent(EmptyGame& /*game*/) {
    static int id = 0;  // an event that was seen isn't new any more
    // Only the first entry spells out std::pair. The element type, a pair of const char* and int,
    // is deduced from it, and the other entries are converted to that type.
    for (const auto& [name, counter] : {std::pair{"e_red_harvest", 140},
                                        {"e_first_try_cup", 35},
                                        {"e_forest_trail", 2},
                                        {"e_piggy_bank", 900},
                                        {"e_weekend_fair", 0}}) {
        runEvent(name, counter, ++id);
    }
}

Ref<player::EventRewardDialogParams> sampleContestWithHelp() {
    const auto params = paramsOfEvent("e_star_hunt");
    Value settings(params->event->eventConfig().params);
    settings.set("helpText", "metagameNotStarsDialog_desc");
    settings.set("tipIcon", "IconStar");
    return params;
}

// The list is copied into the returned function, since the caller's temporary is gone by the time
// it runs. Each stone becomes one add call on the same progress object, so {"red"} gives one goal
// and {"red", "green", "blue"} gives three.
auto sampleGoalsAtStake(std::vector<std::string> stones) {
    return [stones] {
        const auto params = make<player::EventGoalsDialogParams>(make<player::M3EventsGoalProgress>());
        for (const std::string& stone : stones) {
            params->goalsProgress->add(nullptr, {.config = {stone, "m3field", "", "", 400, 0, {}}}, 24);
        }
        return params;
    };
}

// The order matters: the event runs first, then the level begins, then the win is taken from the
// sample state. The number 200101 stands in both the begin call and the state, so change the two
// together.
Ref<player::LevelWinWindowParams> sampleEventWin() {
    runEvent("e_forest_trail", 1);
    net::ApiConnector::getInstance().call(make<player::MethodLevelBegin>(200101, 0, false, false, false, 0));
    return SampleLevelState::get("02-two-colours.json", 200101)->winParams(2, 24'860);
}

Ref<player::EventRewardDialogParams> sampleEventLoss() {
    const auto params = paramsOfEvent("e_forest_trail", 6);
    // The loss is recorded on the event before the parameters are handed over, so the dialog finds
    // it there when it opens.
    params->event->setLevelResult(6, player::UserGameEvent::LevelResult::Lost);
    params->state = SampleLevelState::get();
    return params;
}

Ref<player::EventWindowParams> sampleChestOnTheMap() {
    const auto params = runChestEvent("EasterChest", 1);
    params->reward->isChest = true;
    return params;
}

// Rows that share a dialog key are told apart by their variant. The "empty" row differs from the
// one above it only in having no prepare step, so it starts no events of its own.
const DialogRows EVENT_ROWS{
    {.sample = {player::EVENTS_MAIN_DIALOG}, .prepare = runEveryKindOfEvent},
    {.sample = {player::EVENTS_MAIN_DIALOG}, .variant = "empty"},
    {.sample = {player::EVENT_SINGLE_DIALOG, sampleEvent("e_red_harvest", 140)}},
    {.sample = {player::EVENT_SINGLE_DIALOG, sampleEvent("e_star_hunt", 5)}, .variant = "lives"},
    {.sample = {player::EVENT_REWARD_DIALOG, sampleEvent("e_red_harvest", 400)},
     .closeButton = "EventReward",
     .secondsToSettle = 1.3},
    {.sample = {player::EVENT_PRE_LOOSE_DIALOG, sampleGoalsAtStake({"red"})}},
    {.sample = {player::EVENT_PRE_LOOSE_DIALOG, sampleGoalsAtStake({"red", "green", "blue"})}, .variant = "many"},
    {.sample = {player::CONTEST_INFO_DIALOG, sampleEvent("e_weekend_fair", 0)}},
    {.sample = {player::CONTEST_INFO_DIALOG, sampleContestWithHelp}, .variant = "help"},

    {.sample = {player::EVENT_LEVELS_INFO_DIALOG, sampleEvent("e_forest_trail", 0)}},
    {.sample = {player::EVENT_LEVELS_DIALOG, sampleEvent("e_forest_trail", 2)}, .closesOnBack = true},
    {.sample = {player::EVENT_LEVEL_WIN_DIALOG, sampleEventWin}, .closesOnBack = true},
    {.sample = {player::EVENT_LEVEL_LOOSE_DIALOG, sampleEventLoss}, .closesOnBack = true},

    {.sample = {player::EVENTS_LEAGUE_DIALOG, sampleEvent("e_first_try_cup", 35)}},
    {.sample = {player::HINT_LEAGUE_DIALOG}},

    {.sample = {player::EVENT_CALL_DIALOG}, .prepare = [](EmptyGame&) { runChestEvent("HalloweenChest", 1); }},
    {.sample = {player::EVENT_DIALOG, sampleChestOnTheMap}},
    // Its buttons claim the chest, which needs a server.
    {.sample = {player::GET_EVENT_DIALOG, [] { return runChestEvent("RegularChest", 3); }}, .closeButton = ""},
};

}  // namespace
}  // namespace game::test
