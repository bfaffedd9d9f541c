/*
 * Turns a settings map into move weights and two flags, and rejects keys it doesn't know. The
 * constructor offers each key to readTypeKey(), which stores a weight while recognizing it, and
 * then to the list of named keys. The flags are read after all keys have passed.
 */
#include "match3/goals/TestData.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

namespace {

constexpr std::string_view NAMED_KEYS[] = {
    "ckQueue",     "ckPriority",  "ckUsers",         "winPercent",      "winCount",
    "losePercent", "loseCount",   "fuuuCount",       "avgCombinations", "avgMoves",
    "avgScore",    "avgComplete", "movesLeftRange3", "movesLeftRange7", "scoreLessBronzePercent",
    "count",       "variability", "userSessions",
};

}  // namespace

// The default constructor runs first and fills the weights with 1, which is what null settings or
// a missing "type" key leave in place.
TestData::TestData(const Value& settings) : TestData() {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    for (const auto& [key, value] : settings.entries()) {
        if (!readTypeKey(key, settings) && std::ranges::find(NAMED_KEYS, key) == std::end(NAMED_KEYS)) {
            throw std::invalid_argument("Error parse unit data key:" + key);
        }
    }
    ckQueue = reader.flag("ckQueue");
    ckPriority = reader.flag("ckPriority");
}

/// False for a key that is about no behavior type.
bool TestData::readTypeKey(std::string_view key, const Value& settings) {
    for (size_t index = 0; index < _weights.size(); ++index) {
        const std::string name = fmt::format("type{}", index + 1);
        // Key numbers start at 1, so "type3" sets _weights[2]. A null value keeps the weight but
        // the key is still accepted.
        if (key == name && !settings[key].isNull()) {
            _weights[index] = SettingsReader(settings).number(key);
        }
        if (key == name || key == name + "Result") {
            return true;
        }
    }
    return false;
}

}  // namespace game::match3
