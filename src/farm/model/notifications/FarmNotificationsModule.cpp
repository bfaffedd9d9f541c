/*
 * Turns the start of a construction, upgrade or contract into a device notification, and withdraws
 * it when the work is finished in the game. Adding goes through scheduleFor and removing through
 * removeNotification; the id, made from the record's name alone, ties the two together. Contracts
 * also pass _keyTimes, which spaces out the notifications of one factory.
 */
#include "farm/model/notifications/FarmNotificationsModule.h"

#include <fmt/format.h>

#include "farm/model/config/BuildingDO.h"
#include "farm/model/config/ContractData.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/util/Cc.h"
#include "platform/util/StringUtils.h"
#include "player/notifications/NotificationsManager.h"
#include "services/text/T.h"

namespace game::farm {

using player::NotificationsManager;
using services::T;

namespace {

/// `kind` is "build", "upgrade" or "contract".
template <class Record>
void scheduleFor(const Record& record, int delay, const std::string& kind, std::string_view logPrefix) {
    // For "build" the usual text is under "notification_farm_build" and the usual title under
    // "notification_farm_build_title".
    const std::string key = "notification_farm_" + kind;
    const T::Params name{T::text(record.title)};
    const engine::Notification notification{
        .id = StringUtils::idFromString(record.name),
        .delaySeconds = delay,
        .title = T::text(record.params.getParam("notifTitle").asString(key + "_title"), name),
        .text = T::text(record.params.getParam("notifMsg").asString(key), name)};
    engine::Engine::current().device().schedule(notification);
    Cc::debug(fmt::format("{} {}, delay {}, title {}, message {}", logPrefix, notification.id, delay,
                          notification.title, notification.text));
}

}  // namespace

void FarmNotificationsModule::buildAdd(const BuildingDO& building, int delay) const {
    constexpr int SHORTEST_DELAY = 60;
    if (delay >= SHORTEST_DELAY && NotificationsManager::getInstance().enabled()) {
        scheduleFor(building, delay, building.construct() ? "build" : "upgrade", "BuildAdd");
    }
}

void FarmNotificationsModule::contractAdd(const std::string& farmKey, double currentTime, int delay,
                                          const ContractData& contract) {
    constexpr int SHORTEST_PAUSE = 600;
    if (!NotificationsManager::getInstance().enabled()) {
        return;
    }
    // A factory not seen before gets an entry of 0 here, which the test below takes as no earlier
    // notification.
    int& lastDue = _keyTimes[farmKey];
    const double due = currentTime + delay;
    Cc::debug(fmt::format("Try contractAdd: {}, farmKey: {}, currentTime: {}, nextTime: {}, diff time: {}",
                          StringUtils::idFromString(contract.name), farmKey, currentTime, lastDue, due - lastDue));
    // With the last one due at 1000, a contract ending at 1599 is passed over and one ending at
    // 1600 is scheduled. Only a scheduled one moves the time, so the pause is counted from the
    // last notification, not the last contract.
    if (lastDue <= 0 || due - lastDue >= SHORTEST_PAUSE) {
        lastDue = toInt(due);
        scheduleFor(contract, delay, "contract", "ContractAdd");
    }
}

bool FarmNotificationsModule::contractRemove(const std::string& farmKey, std::string_view name) {
    // The pause is forgotten even if the notification stays pending, so the factory's next
    // contract can be scheduled at once.
    _keyTimes.erase(farmKey);
    return removeNotification(name);
}

bool FarmNotificationsModule::removeNotification(std::string_view name) {
    if (!engine::Engine::current().input().isInFront()) {
        return false;  // the player didn't see it finish, and is told in a moment
    }
    // Has to be made in the same way as in scheduleFor, or the pending notification would not be
    // found.
    const int id = StringUtils::idFromString(name);
    engine::Engine::current().device().cancelNotifications({id});
    Cc::debug("Remove notification" + std::to_string(id));
    return true;
}

}  // namespace game::farm
