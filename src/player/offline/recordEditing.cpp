#include "player/offline/recordEditing.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"

namespace game::player {

namespace {

constexpr std::string_view REQUIRED_MAPS[] = {"currency", "lives", "boosters", "counters", "tutorial"};

}  // namespace

Value mapAt(Value parent, std::string_view key) {
    if (!parent[key].isMap()) {
        parent.set(key, Value::map());
    }
    return parent.edit(key);
}

Value listAt(Value parent, std::string_view key) {
    if (!parent[key].isList()) {
        parent.set(key, Value::list());
    }
    return parent.edit(key);
}

int addToCount(Value map, std::string_view key, int amount) {
    const int sum = clampedSum(map[key].asInt(), amount);
    map.set(key, sum);
    return sum;
}

void mergeEntries(const Value& from, Value to) {
    if (from.isSameAs(to)) {
        return;
    }
    for (const auto& [key, value] : from.entries()) {
        to.set(key, value);
    }
}

bool hasUsableEntry(const Value& reply, std::string_view key) {
    if (!reply.has(key)) {
        return false;
    }
    const Value& entry = reply[key];
    if (entry.isMap() || std::ranges::count(REQUIRED_MAPS, key) == 0) {
        return true;
    }
    if (!entry.isNull() && entry != Value::list()) {  // servers write an empty map as an empty list
        Cc::errorch("LocalProcessor", fmt::format("\"{}\" of a reply is not a map and is ignored", key));
    }
    return false;
}

bool takeEntry(const Value& reply, std::string_view key, Value record) {
    if (!hasUsableEntry(reply, key)) {
        return false;
    }
    record.set(key, reply[key]);
    return true;
}

}  // namespace game::player
