/*
 * Reads a live event's definition from its configuration record and answers questions about it.
 * The constructor also derives a requirement list without weekday and week, so that an event can
 * be judged ahead of its day. The time till the next start means something only once nextStartTime
 * has been set from outside.
 */
#include "player/events/GameEventData.h"

#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"

namespace game::player {

// Without a map in the record, params becomes an empty one, so that lookups by key still have a
// map to work on.
GameEventData::GameEventData(const Value& record)
    : TaskData(record),
      duration(record["duration"].asInt()),
      dateBegin(record["dateBegin"].asInt64()),
      dateEnd(record["dateEnd"].asInt64()),
      cooldown(record["cooldown"].asInt()),
      params(record["params"].isMap() ? Value(record["params"]) : Value::map()),
      notif(record["notif"]) {
    trigger.parse(record["trigger"]);
    for (const GlobalRequirementItem& item : requirements.requirements) {
        if (item.type != GlobalRequirementItem::DAY_OF_WEEK && item.type != GlobalRequirementItem::WEEK_NUMBER_MOD4) {
            _requirmentsExcludingDayOfWeek.requirements.push_back(item);
        }
    }
}

std::string GameEventData::getDescriptionString() const {
    using services::T;
    // An event named "x" fills the shared text with the text of "x_description".
    if (descr == "event_universal_description") {
        return T::text(descr, T::Params{T::text(name + "_description")});
    }
    return TaskData::getDescriptionString();
}

bool GameEventData::isLevelOfLocation() const {
    return type == "location" || type == "lvl" || type == "tournament_location" || type == "tournament_lvl";
}

int GameEventData::timeRemainTillNextStart() const {
    return TimeUtil::instance().secondsUntil(nextStartTime);
}

int GameEventData::getParam(std::string_view key, int fallback) const {
    // The fallback replaces a missing key only; a value that is there gets converted.
    return params.has(key) ? params[key].toInt() : fallback;
}

std::string GameEventData::getParam(std::string_view key, std::string_view fallback) const {
    return params.has(key) ? params[key].toText() : std::string(fallback);
}

}  // namespace game::player
