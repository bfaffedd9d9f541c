/*
 * Turns the boss settings of a goal into a BossSettings, from a map or from JSON text that holds
 * one. The constructor first settles which of the two it has, then reads key by key. The boss's
 * own goals go through parseRequirements, whose goals may carry boss settings again, so reading
 * recurses as deep as the data is nested.
 */
#include "match3/goals/BossSettings.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/board/SettingsReader.h"
#include "platform/base/Json.h"

namespace game::match3 {

namespace {

/// The name of the boss's animation library. It becomes part of a path, so it must not lead to another folder.
std::string parseAnimation(const Value& value) {
    std::string name = value.toText();
    if (name.starts_with('/') || name.find("..") != std::string::npos) {
        throw std::invalid_argument(fmt::format("\"{}\" is no name for a boss's animations", name));
    }
    // Only the first ".swf" is replaced: "boss.swf" becomes "boss.zip", and a name without it
    // stays as it is.
    if (const size_t ending = name.find(".swf"); ending != std::string::npos) {
        name.replace(ending, 4, ".zip");
    }
    return name;
}

Value mapFrom(const Value& data) {
    // Text that can't be parsed turns into an empty value, which then fails the map check and
    // throws like other wrong input.
    Value read = data.isString() ? readJson(data.asString()).value_or(Value()) : Value(data);
    if (!read.isMap()) {
        throw std::invalid_argument("\"bossSettings\" is not a map");
    }
    return read;
}

}  // namespace

BossSettings::BossSettings(const Value& data) {
    const Value settings = mapFrom(data);
    const SettingsReader reader(settings);
    const auto read = [&](std::string_view key, int& value) {
        // A missing or null key leaves the member's default from the header in place, such as 4
        // for maxActiveTacks.
        if (!settings[key].isNull()) {
            value = reader.integer(key);
        }
    };
    read("movesToChangeRequirement", movesToChangeRequirement);
    if (!settings["typeChangeRequirement"].isNull()) {
        typeChangeRequirement = reader.text("typeChangeRequirement");
    }
    read("maxActiveTacks", maxActiveTacks);
    std::ranges::transform(reader.list("animations"), std::back_inserter(animations), parseAnimation);
    read("idSpawn", idSpawn);
    read("countSpawn", countSpawn);
    read("moveSpawn", moveSpawn);
    // The data writes "no spawns" as 0, which would otherwise mean a wait of no moves. A value
    // such as 3 is kept.
    moveSpawn = moveSpawn == 0 ? NEVER : moveSpawn;
    read("percentSpawn", percentSpawn);
    flowerRandom = reader.flag("flowerRandom");
    requirements = parseRequirements(reader.list("requirements"));
    testData = TestData(reader.map("testData"));
    speedUp = reader.flag("speedUp");
}

}  // namespace game::match3
