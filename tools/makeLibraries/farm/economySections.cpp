/*
 * Writes what drives the player's progress and trade: farm levels, leagues, tasks, market offers,
 * shop items and the plain tables of the builder. Several functions read or change entities
 * written earlier, so buildings must precede tasks, and clothes must precede levels. Orders and
 * booster packs share addMarketOffer, while rewards and the market balance compile their actions
 * and then go through addTables. Prices and gifts are turned into actions by farm.reward, keyed by
 * the moment at which they apply, such as "start", "finish" or "buy".
 */
#include <fmt/format.h>

#include "tools/makeLibraries/farm/sections.h"

namespace game::tools {

namespace {

void addMarketOffer(FarmOutput& farm, const char* type, const Value& record, const Value& content) {
    // Ids of offers are defined under the same kind as the ids of contracts, so the two draw from
    // one set of numbers.
    farm.define(FarmOutput::ID, record["id"].toText());
    farm.add("market", Value::map({{"type", type},
                                   {"uniqueId", record["id"]},
                                   {"name", record["name"]},
                                   {"farmLevelFrom", record["farmLevels"][0]},
                                   {"farmLevelTo", record["farmLevels"][1]},
                                   {"randomWeight", record["weight"]},
                                   {"resourceTypes", content}}));
}

/// The icon of the building with this tag; empty for an unknown tag.
std::string buildingIcon(const FarmOutput& farm, const std::string& tag) {
    // The first entity with the tag decides. For a building any would do, because paramsOf gives
    // its slot and all its levels the same icon.
    for (const Value& entity : farm.response["builder"]["buildEntities"].items()) {
        if (entity["tag"] == tag) {
            return entity["params"]["icon"].asString();
        }
    }
    return {};
}

/// What a level of a building waits for. So does a task to build it, which would else point into the fog.
Value upgradeRequirements(const FarmOutput& farm, const std::string& tag, const Value& level) {
    for (const Value& entity : farm.response["builder"]["buildEntities"].items()) {
        // Tag and level together pick one level of the building. If it hasn't been written, the
        // result is empty and adds no conditions to the task.
        if (entity["tag"] == tag && entity["level"] == level) {
            return Value(entity["requirements"]);
        }
    }
    return {};
}

/// Gives at most one of the items, each with its chance in percent.
Value luckyRoll(FarmOutput& farm, const Value& chances) {
    Value items = Value::list();
    int face = 0;
    for (const auto& [item, percent] : chances.entries()) {
        // The chances are laid end to end on the numbers 0 to 99. With 30 percent for one item and
        // 20 for the next, the first takes 0 to 29 and the second 30 to 49; a roll of 50 to 99
        // gives nothing.
        const int next = face + percent.asInt();
        items.append(
            Value::map({{"item", farm.use(FarmOutput::ITEM, item)}, {"q", 1}, {"min", face}, {"max", next - 1}}));
        face = next;
    }
    constexpr int FACES = 100;
    // Exactly 100 is fine and means that something is always given. Beyond that, the last items
    // would lie on numbers that the dice doesn't have.
    if (face > FACES) {
        farm.fail("the chances add up to more than 100 percent");
    }
    // "roll" is the highest number, not the count of numbers, hence 99.
    return Value::map({{"roll", FACES - 1}, {"items", items}});
}

/// Notes in a piece of clothing that it is a present of this level, so that it is found nowhere else.
void markPresentedClothes(FarmOutput& farm, const Value& present, const Value& farmLevel) {
    // This changes entities that are already in the output. Clothes therefore have to be added
    // before levels, and the random items after both, since they leave out what is marked here. If
    // two levels present the same piece, the later one is noted.
    for (Value& entity : farm.response.edit("builder").edit("buildEntities").editItems()) {
        if (entity["type"] == "clothes" && present.has(entity["name"].asString())) {
            entity.edit("params").set("presentLevel", farmLevel);
        }
    }
}

}  // namespace

void addLevel(FarmOutput& farm, const Value& level) {
    allowKeys(farm, level, "farmLevel xp presents");
    constexpr size_t MOST_SHOWN = 3;  // by the level's bar
    if (level["presents"].size() > MOST_SHOWN) {
        farm.fail(fmt::format("a level has at most {} presents", MOST_SHOWN));
    }
    Value presents = Value::list();
    for (const Value& present : level["presents"].items()) {
        // Each present becomes a reward of its own rather than part of a common one, so the list
        // keeps one entry for each present.
        presents.append(farm.reward(Value::map({{"finish", present}})));
        markPresentedClothes(farm, present, level["farmLevel"]);
    }
    farm.add("farmLevel", Value::map({{"farmLevel", level["farmLevel"]}, {"xp", level["xp"]}, {"reward", presents}}));
}

void addLeague(FarmOutput& farm, const Value& league) {
    allowKeys(farm, league, "id level name upPercent downPercent");
    farm.add("leagues", Value::map({{"id", league["id"]},
                                    {"level", league["level"]},
                                    {"upPercent", league["upPercent"].asInt()},
                                    {"downPercent", league["downPercent"].asInt()},
                                    {"title", farm.use(FarmOutput::TEXT, "farm_" + league["name"].asString())},
                                    {"icon", league["name"]}}));
}

// A task can combine goals of several sorts. Its icon is the board by default, then that of the
// last building to build, then that of the last item to produce, then that of the scene; each
// replaces the one before. Orders leave the icon as it is.
void addTask(FarmOutput& farm, const Value& task) {
    allowKeys(farm, task, "name farmLevel after needs build produce orders scene gives");
    Value goals = Value::list();
    Value requirements = farm.requirements(task);
    std::string icon = buildingIcon(farm, "board");
    for (const auto& [tag, level] : task["build"].entries()) {
        farm.use(FarmOutput::UPGRADE, upgradeName(tag, level.asInt()));
        goals.append(Value::map({{"type", "onfield"}, {"name", tag}, {"level", level}, {"value", 1}}));
        // The task inherits the conditions of the level that it asks for. Those that it has
        // already aren't repeated.
        addMissingRequirements(requirements, upgradeRequirements(farm, tag, level));
        if (level.asInt() > 1) {  // the task's button begins the next level, which has to be this one
            // A task for level 3 of "mill" needs {mill: 2}, put in the same form as a record's own
            // "needs". For level 1 there is no earlier level to wait for.
            const Value before = Value::map({{tag, level.asInt() - 1}});
            addMissingRequirements(requirements, farm.requirements(Value::map({{"needs", before}})));
        }
        icon = buildingIcon(farm, tag);
    }
    for (const auto& [item, count] : task["produce"].entries()) {
        farm.use(FarmOutput::ITEM, item);
        goals.append(Value::map({{"type", "event"}, {"event", "resourceProduced"}, {"name", item}, {"value", count}}));
        icon = "resources/medium/" + item;
    }
    if (task.has("orders")) {
        goals.append(Value::map({{"type", "event"}, {"event", "marketSellPack"}, {"value", task["orders"]}}));
    }
    if (task.has("scene")) {
        // The scene counts as one goal that is reached once. Its value names a building, which is
        // used for the icon only.
        goals.append(Value::map({{"type", "scenario"}, {"value", 1}}));
        icon = buildingIcon(farm, task["scene"].asString());
    }
    // Checked after all sorts of goals have been gathered, since any one of them is enough.
    if (goals.size() == 0) {
        farm.fail("the task has no goal");
    }
    farm.define(FarmOutput::TASK, task["name"].asString());
    Value record =
        Value::map({{"name", task["name"]},
                    {"icon", icon},
                    {"requirements", requirements},
                    {"goal", goals},
                    {"reward", farm.reward(Value::map({{"start", costs(task, {})}, {"finish", task["gives"]}}))}});
    farm.setTexts(record, "task_" + task["name"].asString());
    farm.addToResponse("tasks", record);
}

void addOrder(FarmOutput& farm, const Value& order) {
    allowKeys(farm, order, "id name farmLevels weight asksFor");
    for (const Value& kind : order["asksFor"].items()) {
        // These words go into the offer unchanged, so a new kind of goods has to be added here as
        // well.
        if (kind != "lot" && kind != "normal" && kind != "new") {
            farm.fail("there is no kind of goods \"" + kind.toText() + "\"");
        }
    }
    addMarketOffer(farm, "pack", order, order["asksFor"]);
}

void addBoosterPack(FarmOutput& farm, const Value& pack) {
    allowKeys(farm, pack, "id name farmLevels weight price discount boosters");
    constexpr size_t MOST_SHOWN = 2;  // by the pack's tile
    if (pack["boosters"].size() > MOST_SHOWN) {
        farm.fail(fmt::format("a pack has at most {} kinds of boosters", MOST_SHOWN));
    }
    Value items = Value::list();
    for (const auto& [booster, range] : pack["boosters"].entries()) {
        // The count is passed on just as the record gives it.
        items.append(Value::map({{"name", farm.use(FarmOutput::ITEM, booster)}, {"count", range}}));
    }
    addMarketOffer(farm, "boosters", pack,
                   Value::map({{"discount", pack["discount"]}, {"price", pack["price"]}, {"items", items}}));
}

void addShopItem(FarmOutput& farm, const Value& item) {
    allowKeys(farm, item, "id name text shopType priceCoins buy maybe");
    Value reward = farm.reward(Value::map({{"buy", item["buy"]}}));
    if (item.has("maybe")) {
        // The roll joins the fixed gifts in the "buy" list, so an item can give something certain
        // and something by chance in one purchase.
        reward.edit("buy").append(luckyRoll(farm, item["maybe"]));
    }
    Value record = Value::map({{"id", item["id"]},
                               {"name", item["name"]},
                               {"shopType", item["shopType"].asInt()},
                               {"priceCoins", item["priceCoins"].asInt()},
                               {"reward", reward}});
    farm.setTexts(record, item["text"].asString("farm_" + item["name"].asString()), "description");
    farm.addToResponse("billingItems", record);
}

void addTables(FarmOutput& farm, const Value& tables) {
    // The tables are laid over the builder, and a key that is already there is overridden. That
    // matters for tables with the name of a section written before, such as "market".
    farm.response.set("builder", overlaid(farm.response["builder"], tables));
}

void addRewards(FarmOutput& farm, const Value& rewards) {
    for (const auto& [key, actions] : rewards.entries()) {
        // Each key becomes a table of its own in the builder, with its actions compiled by
        // farm.reward.
        addTables(farm, Value::map({{key, farm.reward(actions)}}));
    }
}

void addMarketBalance(FarmOutput& farm, const Value& balance) {
    // Only "rewards" is replaced by its compiled form; all other entries of the balance are kept
    // as they are.
    const Value rewards = Value::map({{"rewards", farm.reward(balance["rewards"])}});
    addTables(farm, Value::map({{"marketBalance", overlaid(balance, rewards)}}));
}

}  // namespace game::tools
