#include "player/commands/replyShapes.h"

#include <algorithm>

namespace game::player {

namespace {

constexpr const char* MAP_ENTRIES[] = {"currency",       "lives",          "boosters",           "counters",
                                       "ended",          "openedLv",       "openedBonusLv",      "location",
                                       "rewardLocation", "analyticsFlags", "rewardBonusLocation"};
constexpr const char* RECORD_LISTS[] = {"levels", "locations", "changedLv"};

/// An empty list also counts: servers write empty maps that way.
bool isMapOrNothing(const Value& value) {
    return value.isNull() || value.isMap() || (value.isList() && value.size() == 0);
}

bool isRecordListOrNothing(const Value& value) {
    return value.isNull() || (value.isList() && std::ranges::all_of(value.items(), &Value::isMap));
}

}  // namespace

bool isWellFormedDiff(const Value& diff) {
    return std::ranges::all_of(MAP_ENTRIES, [&](const char* key) { return isMapOrNothing(diff[key]); }) &&
           std::ranges::all_of(RECORD_LISTS, [&](const char* key) { return isRecordListOrNothing(diff[key]); });
}

bool isWellFormedUserData(const Value& response) {
    return isWellFormedDiff(response) && (!response.has("currency") || response["currency"]["coins"].isNumber()) &&
           (!response.has("lives") || response["lives"]["lives"].isNumber());
}

bool isWholeUserRecord(const Value& response) {
    return isWellFormedUserData(response) && response.has("currency") && response.has("lives") &&
           response["levels"].isList() && response["locations"].isList();
}

}  // namespace game::player
