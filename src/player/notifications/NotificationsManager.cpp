/*
 * Keeps the device's pending notifications in step with the player's presence. initialize()
 * subscribes to the stage's events, restores the player's switch from the preferences and then
 * acts as a return. A return resets the modules, cancels the ids in use, lays out the reminders
 * after a short pause and counts a life notification that has come due; leaving lets the modules
 * schedule their own. setNotification() doesn't look at the switch: initWeMiss() does, and modules
 * have to ask enabled() themselves.
 */
#include "player/notifications/NotificationsManager.h"

#include <numeric>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/tween/Delayed.h"
#include "player/commands/Methods.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"

namespace game::player {

using services::LocalData;
using shell::BasePreloaderEvent;
using tween::Delayed;

namespace {

// Preferences.
constexpr const char* NOTIFICATIONS_DISABLED = "notifications_disabled";
// Local time in milliseconds. There is one slot, so a newer life notification overwrites the time
// of the one before.
constexpr const char* LAST_DUE_TIME = "last_notification_time";
constexpr const char* DUE_COUNT = "last_notification_count";
constexpr const char* DUE_COUNT_TIME = "last_notification_count_add_time";

constexpr const char* WE_MISS_YOU = "mob_notif_we_miss_you";
constexpr int REMINDERS = 49;        // their ids count from 1
constexpr int DAILY_REMINDERS = 14;  // the others come every second day
constexpr int CONSOLE_REMINDERS = 3;
constexpr double PAUSE_AFTER_CANCEL = 0.1;  // seconds
constexpr int FIRST_DAY_HOUR = 10;
constexpr int FIRST_NIGHT_HOUR = 22;

engine::Device& device() {
    return engine::Engine::current().device();
}

}  // namespace

NotificationsManager& NotificationsManager::getInstance() {
    return context::AppContext::get<NotificationsManager>();
}

void NotificationsManager::initialize() {
    shell::AppStage& stage = shell::AppStage::getInstance();
    for (const char* const type :
         {BasePreloaderEvent::ON_PAUSE, BasePreloaderEvent::ON_FOCUS_LOST, BasePreloaderEvent::ON_EXIT}) {
        stage.addEventListener(type, {this, &NotificationsManager::onExitGame});
    }
    for (const char* const type : {BasePreloaderEvent::ON_RETURN_TO_GAME, BasePreloaderEvent::ON_FOCUS_GAINED}) {
        stage.addEventListener(type, {this, &NotificationsManager::onReturnToGame});
    }
    // _enabled starts as false, so on the first call a stored "disabled" returns early, while an
    // enabled switch runs through the whole change, with its call to the server.
    setEnabled(LocalData::getInstance().getInt(NOTIFICATIONS_DISABLED) == 0);
    rescheduleAfterReturn();
    if (!engine::Engine::current().input().isInFront()) {  // the player has turned away while a screen was loading
        scheduleForAbsence();
    }
}

void NotificationsManager::dispose() {
    _push->removeCallback();
}

void NotificationsManager::setEnabled(bool value) {
    if (std::exchange(_enabled, value) == value) {
        return;
    }
    LocalData::getInstance().setInt(NOTIFICATIONS_DISABLED, value ? 0 : 1);
    net::ApiConnector::getInstance().call(Methods::setPushNotifSettings(value));
    // Test notifications end with a change of the switch, and clearing the flag lets the modules
    // schedule again at the next exit.
    if (std::exchange(_scheduledFromConsole, false)) {
        cancelAll();
    }
    if (!value) {  // those that stay pending when the player returns, too
        std::vector<int> ids;
        std::ranges::transform(device().notifications(), std::back_inserter(ids), &engine::Notification::id);
        device().cancelNotifications(ids);
    }
    if (value) {
        Delayed::call(PAUSE_AFTER_CANCEL, this, &NotificationsManager::initWeMiss);
    }
}

void NotificationsManager::scheduleForAbsence() {
    forEachModule([](INotificationModule& module) { module.onExitGame(); });
}

void NotificationsManager::rescheduleAfterReturn() {
    _scheduledFromConsole = false;
    forEachModule([](INotificationModule& module) { module.onReturnToGame(); });
    cancelAll();
    Delayed::call(PAUSE_AFTER_CANCEL, this, &NotificationsManager::initWeMiss);
    checkTodayReceived();
}

void NotificationsManager::setFromConsole(std::string_view type, int seconds) {
    _scheduledFromConsole = true;
    // The flag is set before this, so an exit that follows doesn't replace the test notifications
    // with regular ones.
    forEachModule([&](INotificationModule& module) { module.setFromConsole(type, seconds); });
    if (type == "wemiss") {
        cancelAll();
        Delayed::call(PAUSE_AFTER_CANCEL, this, &NotificationsManager::initWeMissConsole, seconds);
    }
}

void NotificationsManager::initWeMiss() {
    // The switch is read when the delayed call runs, so turning it off during the pause leaves no
    // reminders behind.
    for (int id = 1; _enabled && id <= REMINDERS; ++id) {
        // Ids 1 to 14 fall on days 1 to 14. From then on the step is two days: id 15 gives 2 * 15
        // - 14 = 16, and id 49 gives 84.
        const int days = id <= DAILY_REMINDERS ? id : 2 * id - DAILY_REMINDERS;
        setNotification(id, getBestDelay(days * TimeUtil::SECONDS_IN_DAY), WE_MISS_YOU);
    }
}

void NotificationsManager::initWeMissConsole(int seconds) {
    for (int id = 1; id <= CONSOLE_REMINDERS; ++id) {
        // Test delays aren't moved out of the night: 10 seconds give reminders after 10, 20 and
        // 30.
        setNotification(id, static_cast<double>(seconds) * id, WE_MISS_YOU);
    }
}

void NotificationsManager::cancelAll() const {
    // Starts with the reminder ids 1 to 49, to which the modules' ids are appended. A module must
    // keep its ids out of that range, because scheduling with an id in use replaces the
    // notification.
    std::vector<int> ids(REMINDERS);
    std::iota(ids.begin(), ids.end(), 1);
    forEachModule([&](const INotificationModule& module) {
        std::ranges::copy(module.getIdsForCancel(), std::back_inserter(ids));
    });
    device().cancelNotifications(ids);
}

void NotificationsManager::setNotification(int id, double delaySeconds, std::string_view messageKey) {
    device().schedule({.id = id,
                       .delaySeconds = toInt64(delaySeconds),
                       .title = services::T::text("common_game_name"),
                       .text = services::T::text(messageKey)});
}

double NotificationsManager::getBestDelay(double delay) {
    const std::tm due = localDate(TimeUtil::localTime() + delay * 1000);
    if (due.tm_hour >= FIRST_DAY_HOUR && due.tm_hour < FIRST_NIGHT_HOUR) {
        return delay;
    }
    // Counts whole hours to 10:00, from which the minutes and seconds already past are taken off.
    // Due at 23:30:15, the hours are (10 + 24 - 23) % 24 = 11, less 30 minutes and 15 seconds,
    // which ends at 10:00:00. Due at 03:20, they are 31 % 24 = 7, less 20 minutes.
    const int hoursToMorning = (FIRST_DAY_HOUR + 24 - due.tm_hour) % 24;
    return delay + hoursToMorning * 3600 - due.tm_min * 60 - due.tm_sec;
}

void NotificationsManager::noteLifeNotification(double delaySeconds) {
    LocalData::getInstance().setFloat(LAST_DUE_TIME, TimeUtil::localTime() + delaySeconds * 1000);
    // Written out at once, since the process may end during the absence and the next start needs
    // this time for its count.
    LocalData::getInstance().manualFlush();
}

void NotificationsManager::checkTodayReceived() {
    LocalData& stored = LocalData::getInstance();
    const double now = TimeUtil::localTime();
    const double dueTime = stored.getFloat(LAST_DUE_TIME);
    const double countTime = stored.getFloat(DUE_COUNT_TIME);
    const bool wasCountedToday = TimeUtil::isDaysEqual(countTime, now);
    // A count from another day is dropped, so the daily limit starts afresh.
    _todayReceivedCount = wasCountedToday ? stored.getInt(DUE_COUNT) : 0;

    const bool cameDueToday = TimeUtil::isDaysEqual(dueTime, now) && dueTime < now;
    // Counts each due time once. Due at 15:00, it is counted on a return at 16:00; at 17:00 the
    // count time 16:00 is already past the due time, so nothing is added. A later one due at 18:00
    // is counted on the next return after that.
    if (cameDueToday && !(wasCountedToday && countTime >= dueTime)) {
        stored.setInt(DUE_COUNT, ++_todayReceivedCount);
        stored.setFloat(DUE_COUNT_TIME, now);
    }
}

}  // namespace game::player
