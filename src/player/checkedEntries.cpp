/*
 * Reads entries of outside data so that a malformed map, list or reward costs only itself: it is
 * logged and an empty value takes its place. mapEntry and listEntry check the kind through
 * entryOfKind; rewardEntry adds parseEntry, which catches what a parser throws.
 */
#include "player/checkedEntries.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "player/rewards/RewardData.h"

namespace game::player {

namespace {

constexpr const char* ENTRIES_CHANNEL = "ServerData";

const Value& entryOfKind(const Value& data, std::string_view key, Value::Kind kind, std::string_view kindName) {
    static const Value none;
    const Value& entry = data[key];
    if (entry.kind() == kind) {
        return entry;
    }
    // Servers write an empty map as an empty list.
    if (!entry.isNull() && entry != Value::list()) {
        Cc::errorch(ENTRIES_CHANNEL, fmt::format("\"{}\" is not a {} and is ignored", key, kindName));
    }
    return none;
}

}  // namespace

const Value& mapEntry(const Value& data, std::string_view key) {
    return entryOfKind(data, key, Value::Kind::Map, "map");
}

const Value& listEntry(const Value& data, std::string_view key) {
    return entryOfKind(data, key, Value::Kind::List, "list");
}

int intEntry(const Value& data, std::string_view key, int fallback) {
    // A key that is present with a null value goes through toInt, not to the fallback.
    return data.has(key) ? data[key].toInt() : fallback;
}

RewardData rewardEntry(const Value& data, std::string_view key) {
    RewardData reward;
    parseEntry(key, [&] { reward = RewardData(mapEntry(data, key)); });
    return reward;
}

void parseEntry(std::string_view key, const std::function<void()>& parser) {
    try {
        // What the parser changed before it threw stays changed, so rewardEntry assigns only a
        // finished RewardData.
        parser();
    } catch (const std::exception& error) {
        Cc::errorch(ENTRIES_CHANNEL, fmt::format("\"{}\" is malformed and is ignored: {}", key, error.what()));
    }
}

}  // namespace game::player
