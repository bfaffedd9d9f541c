#include "match3/goals/LevelRequirement.h"

#include <algorithm>
#include <stdexcept>

#include "match3/board/SettingsReader.h"
#include "match3/board/StoneEffect.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

/// Whatever is added to it in a level, it stays a whole number.
constexpr int LARGEST_COUNT = 1'000'000'000;

const StoneEffect* parseEffect(const Value& settings) {
    const SettingsReader reader(settings);
    return StoneEffect::getEffect(reader.text(reader.has("id") ? "id" : "name"));
}

/// A map, or the JSON text of one from levels in XML.
Value parseBossSettings(const Value& settings) {
    const Value read = settings.isString() ? readJson(settings.asString()).value_or(Value()) : settings;
    if (!read.isMap() && !settings.isNull()) {
        throw std::invalid_argument("\"bossSettings\" is not a map");
    }
    return read;
}

}  // namespace

LevelRequirement::LevelRequirement(const Value& settings) {
    const SettingsReader reader(settings);
    _type = reader.text("type");
    _subType = reader.text("subType");
    _stone = reader.text("stone");
    count = std::clamp(reader.integer("count"), -LARGEST_COUNT, LARGEST_COUNT);
    startCount = reader.integer("startCount");
    allOnTheField = reader.flag("allOnTheField");
    goal = reader.text("goal") == "fail";
    damage = reader.integer("damage");
    queue = reader.integer("queue");
    priority = toInt(reader.number("priority"));
    bossSettings = parseBossSettings(settings["bossSettings"]);
    if (const Value& rectangle = reader.map("area"); !rectangle.isNull()) {
        area = Area::fromObj(rectangle);
    }
    if (reader.has("effects")) {
        effects.emplace();
        std::ranges::transform(reader.list("effects"), std::back_inserter(*effects), parseEffect);
    }
}

const std::string& LevelRequirement::getKey() const {
    return !_subType.empty() ? _subType : !_stone.empty() ? _stone : _type;
}

LevelRequirements parseRequirements(const ValueList& list) {
    LevelRequirements result;
    std::ranges::transform(list, std::back_inserter(result),
                           [](const Value& settings) { return std::make_shared<LevelRequirement>(settings); });
    return result;
}

}  // namespace game::match3
