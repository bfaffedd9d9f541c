/*
 * Builds two events from the current state of the player, the clock and the configuration, and
 * hands them to Trackers::trackAmplitude(). Nothing is kept between calls. The values are read at
 * the moment of the call, so it matters whether a caller sends the event before or after it
 * changes the coins, boosters or lives.
 */
#include "player/analytics/vocabulary/AmplitudeEventsSender.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/eventValues.h"
#include "player/billing/BillingItem.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void AmplitudeEventsSender::eventComplete(const BillingItem& itemInfo) {
    M3User& user = M3User::instance();
    // Both times are in milliseconds, hence the division: 90000 left gives 90 seconds.
    const int secondsLeft = toInt((user.chests().expires() - TimeUtil::instance().serverTimeMs()) / 1000);
    std::string rewards;
    for (const Reward& reward : itemInfo.rewards()) {
        // The separator goes before each reward but the first, as the text is still empty there:
        // "coins: 50, wand: 1". Without rewards the text stays empty.
        rewards += fmt::format("{}{}: {}", rewards.empty() ? "" : ", ", reward.name, reward.count);
    }
    const UserBoosters& boosters = user.boosters();
    // The stage, the reward's id and the level go as text, but the booster count as a number. Its
    // first summand is widened to 64 bits, so the whole sum is made in that width.
    Trackers::trackAmplitude("EventComplete",
                             Value::map({{"Name", user.chests().actionType()},
                                         {"Stage", std::to_string(itemInfo.stage())},
                                         {"TimeRemaining", TimeUtil::secToHours(secondsLeft)},
                                         {"RewardId", std::to_string(itemInfo.id())},
                                         {"Rewards", rewards},
                                         {"Coins", User::instance().currency().coins},
                                         {"BustersCount", int64_t{boosters.wand()} + boosters.paw() + boosters.move()},
                                         {"Lives", livesText()},
                                         {"Level", std::to_string(user.findLastLevel())}}));
}

// "LinkFrom" is a fixed text, so the event names the same dialog whichever caller sends it.
void AmplitudeEventsSender::gameChangeEvent(std::string_view gameName) {
    Trackers::trackAmplitude("GameChange",
                             Value::map({{"ToGame", gameName},
                                         {"LinkFrom", "GameChangeDialog"},
                                         {"Location", std::to_string(M3User::instance().findLastOpenedLocation())},
                                         {"Played", std::to_string(shell::ApplicationConfig::getInstance().played())},
                                         {"Profile", std::to_string(User::instance().profileType())}}));
}

}  // namespace game::player
