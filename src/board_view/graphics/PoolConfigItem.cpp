/*
 * Reads JSON text into pool configurations. read() turns each entry into one item, and the entry's
 * id decides what becomes of it: with a placeholder it is a pattern that addForEach() copies for
 * every regular stone type or direction, otherwise it is stored as it is. Later entries replace
 * earlier ones with the same id, so the order of texts matters.
 */
#include "board_view/graphics/PoolConfigItem.h"

#include <stdexcept>

#include "match3/board/Direction.h"
#include "match3/board/StoneType.h"
#include "platform/base/Json.h"
#include "platform/util/StringUtils.h"

namespace game::board_view {

namespace {

constexpr std::string_view COLOR = "#color";
constexpr std::string_view DIRECTION = "#direction";
constexpr int MOST_MADE_IN_ADVANCE = 1000;  // of one clip; far more than a board can show

PoolConfigItem read(const std::string& id, const Value& entry) {
    const std::string type = entry["type"].asString();
    if (type != "fast" && type != "mesh") {
        throw std::runtime_error("Wrong armature type " + type);
    }
    const std::string armature = entry["armature"].asString();
    // An empty armature name selects "Explosions", and a negative count becomes 0.
    PoolConfigItem item{.id = id,
                        .armature = armature.empty() ? "Explosions" : armature,
                        .isMesh = type == "mesh",
                        .useCache = entry["useCache"].asBool(),
                        .isEffect = entry["isEffect"].asBool(),
                        .count = std::max(entry["count"].asInt(), 0)};
    // The limit applies to one id. A "#color" pattern with a count of 5 is checked as 5, though
    // its seven copies add up to 35 instances.
    if (item.count > MOST_MADE_IN_ADVANCE) {
        throw std::runtime_error("The graphics config asks for too many of " + id);
    }
    for (const Value& animation : entry["animations"].items()) {
        item.animations.push_back(animation.asString());
    }
    return item;
}

void addForEach(PoolConfig& poolConfig, const PoolConfigItem& pattern, std::string_view placeholder, auto things) {
    for (const auto* const thing : things) {
        // Each round starts from a fresh copy, because the pattern must keep its placeholder for
        // the next name. With "red", the id "jewelExplosion_#color" becomes "jewelExplosion_red".
        // The armature name is not changed, so all copies use the same armature.
        PoolConfigItem item = pattern;
        item.id = StringUtils::replaceAll(item.id, placeholder, thing->name);
        for (std::string& animation : item.animations) {
            animation = StringUtils::replaceAll(animation, placeholder, thing->name);
        }
        poolConfig.set(item.id, item);
    }
}

}  // namespace

void appendConfig(PoolConfig& poolConfig, std::string_view configString) {
    const std::optional<Value> entries = readJson(configString);
    if (!entries) {
        throw std::runtime_error("The graphics config is broken");
    }
    for (const auto& [id, entry] : entries->entries()) {
        // If an entry throws, those before it have already been stored in poolConfig.
        const PoolConfigItem item = read(id, entry);
        if (id.find(COLOR) != std::string::npos) {
            addForEach(poolConfig, item, COLOR, match3::StoneType::regularsTypes());
        } else if (id.find(DIRECTION) != std::string::npos) {
            addForEach(poolConfig, item, DIRECTION, match3::Direction::normal());
        } else {
            poolConfig.set(id, item);
        }
    }
}

}  // namespace game::board_view
