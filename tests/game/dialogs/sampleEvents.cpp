/*
 * Puts events and chests into the player's data as if a server had sent them, and builds the
 * parameters of their dialogs from the result. Records go through the same parsing and updating
 * calls that the player's objects offer, so a dialog gets the parsed object and not the raw
 * record.
 */
#include "tests/game/dialogs/sampleEvents.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::test {

Ref<player::UserGameEvent> runEvent(std::string_view name, int counter, int id) {
    const player::TimeUtil& time = player::TimeUtil::instance();
    // The start has a negative delta and the end a positive one, so the event is running now.
    Value record = Value::map({{"id", id},
                               {"name", name},
                               {"isFinished", false},
                               {"startTime", time.nowPlusDelta(-3600)},
                               {"endTime", time.nowPlusDelta(0, 30, 1, 2)},
                               {"lbId", name},
                               {"counters", Value::list({counter})}});
    // The local processor gets its own copy, and the player's events get the same record, so both
    // sides agree on the event.
    player::LocalUserProcessor::instance().updateEvent(record.clone());
    player::GameEventsManager& events = player::User::instance().events();
    events.updateData(Value::list({record}));
    // Progress is checked before the event is fetched, so the caller gets it with the counter
    // already taken into account.
    events.checkAllProgress();
    return events.getEvent(name);
}

Ref<player::EventRewardDialogParams> paramsOfEvent(std::string_view name, int counter) {
    return make<player::EventRewardDialogParams>(runEvent(name, counter));
}

Ref<player::EventWindowParams> runChestEvent(std::string_view type, int stage, int secondsLeft) {
    // The factor is a double, so long times can't overflow an int. The default of 100,000 seconds
    // is nearly 28 hours.
    const double expires = secondsLeft == 0 ? 0 : player::TimeUtil::instance().serverTimeMs() + secondsLeft * 1000.0;
    Value chest = Value::map({{"level", 3},
                              {"stage", stage},
                              {"itemId", "event_chest_" + std::to_string(stage)},
                              {"expires", expires},
                              {"canClaimReward", true}});
    player::UserRewardEvent& event = player::M3User::instance().chests();
    event.parse(
        Value::map({{"actionId", 1}, {"actionType", type}, {"expires", expires}, {"items", Value::list({chest})}}));
    const auto params = make<player::EventWindowParams>();
    // The list was parsed from a single chest, so that is the one at index 0.
    params->reward = event.data().at(0);
    params->isLast = true;
    return params;
}

Value sampleLeague() {
    Value rows = Value::list();
    for (const std::string name : {"Hanna", "Todd", "Me", "Salim", "Bob", "Greta"}) {
        const int place = static_cast<int>(rows.size()) + 1;
        // Places 1 to 6 give reward levels 5, 4, 3, 2, 1, 1, leagues 1, 1, 0, 0, 0, -1 and scores
        // 120, 60, 40, 30, 24, 20. The row "Me" carries the player's own id.
        rows.append(
            Value::map({{"socialId", name == "Me" ? player::M3Repository::getInstance().socialUser.userId : name},
                        {"user", name},
                        {"position", place},
                        {"rewardPlace", place},
                        {"rewardLevel", std::max(6 - place, 1)},
                        {"rewardLeague", place < 3    ? 1
                                         : place == 6 ? -1
                                                      : 0},
                        {"totalScore", 120 / place}}));
    }
    return Value::map({{"leaderboard", rows}});
}

}  // namespace game::test
