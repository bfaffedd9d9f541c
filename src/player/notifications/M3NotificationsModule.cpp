/*
 * Schedules one notification for the time when the lives of a player who left with none are full
 * again. Leaving the game leads through scheduleLifeRestored(), which checks the lives and today's
 * count, to setLifeRestored(). The console goes straight to setLifeRestored() and skips these
 * checks.
 */
#include "player/notifications/M3NotificationsModule.h"

#include <algorithm>
#include <utility>

#include "player/config/M3GameConfig.h"
#include "player/notifications/NotificationsManager.h"
#include "player/user/M3User.h"

namespace game::player {

namespace {

constexpr int LIFE_NOTIFICATIONS_A_DAY = 2;
constexpr double SHORTEST_LIFE_DELAY = 7200;  // seconds

}  // namespace

void M3NotificationsModule::onExitGame() {
    const NotificationsManager& manager = NotificationsManager::getInstance();
    // The exchange comes last so that the absence counts as dealt with only if the other
    // conditions let it through.
    if (!manager.scheduledFromConsole() && manager.enabled() && !std::exchange(_scheduledLives, true)) {
        scheduleLifeRestored();
    }
}

void M3NotificationsModule::setFromConsole(std::string_view type, int seconds) {
    if (type == "lives") {
        setLifeRestored(seconds);
    }
}

void M3NotificationsModule::scheduleLifeRestored() {
    const UserLives& lives = M3User::instance().lives();
    if (NotificationsManager::getInstance().todayReceivedCount() < LIFE_NOTIFICATIONS_A_DAY &&
        !lives.hasUnlimitedLife() && lives.lives() == 0) {
        // With a restore delay of 1800 and 5 lives this gives 9000 seconds; with 300 it gives
        // 1500, which is raised to 7200.
        const double untilFull = static_cast<double>(M3GameConfig::instance().restoreDelaySec) * lives.maxLives();
        setLifeRestored(std::max(untilFull, SHORTEST_LIFE_DELAY));
    }
}

void M3NotificationsModule::setLifeRestored(double delay) {
    NotificationsManager::setNotification(LIVES_ID, NotificationsManager::getBestDelay(delay),
                                          "mob_notif_life_full_restore");
    NotificationsManager::noteLifeNotification(delay);
}

}  // namespace game::player
