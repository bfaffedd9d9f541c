/*
 * Builds the farm's configuration from its source files and hands it back as one value. The table
 * of sections sets the order: a section is read from all sources before the next one begins, so a
 * building can rely on the zones of every file. addRecords resolves "like" and passes each record
 * to the function of its section. Names may be used before they are defined, because
 * farm.checkNames runs last, after the random items and the names found in a new player's farm.
 * The helpers allowKeys and addMissingRequirements serve the other sections too.
 */
#include "tools/makeLibraries/farm/makeFarm.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "tools/makeLibraries/farm/sections.h"

namespace game::tools {

namespace {

using AddRecord = void (*)(FarmOutput&, const Value&);

/// The sections in the order in which they are read. It matters, because buildings wait for their zones, and tasks show
/// the icons of buildings.
constexpr std::pair<std::string_view, AddRecord> farmSections[] = {
    {"zones", addZone},     {"buildings", addBuilding},       {"scenery", addScenery},
    {"goods", addGood},     {"supplies", addSupply},          {"recipes", addRecipe},
    {"effects", addEffect}, {"collections", addCollection},   {"clothes", addClothes},
    {"levels", addLevel},   {"leagues", addLeague},           {"tasks", addTask},
    {"orders", addOrder},   {"boosterPacks", addBoosterPack}, {"shop", addShopItem},
    {"tables", addTables},  {"rewards", addRewards},          {"marketBalance", addMarketBalance},
};

/// The reward items that the game's code knows. In a perk, "resource" stands for the product of the contract.
constexpr const char* builtInItems[] = {
    "coins", "farmMoney", "farmStars", "farmLevel", "xp",        "inventorySize", "unlimitedLives", "resource",
    "paw",   "wand",      "move",      "lollipop",  "makeSuper", "makeIceCream",  "explodeSquare"};

/// A record with "like" begins as a copy of an earlier record of its section.
void addRecords(FarmOutput& farm, const std::string& file, const Value& records, AddRecord add) {
    // Filled anew on every call, so "like" finds records of the same section in the same file
    // only.
    std::map<std::string, Value> earlier;
    // Works on a copy of the list, because records are changed below and the sources stay as they
    // were read.
    for (Value& record : ValueList(records.items())) {
        // Buildings are known by their tag and farm levels by their number where there is no name.
        // The key is taken before "like" is resolved, so it comes from the record's own fields.
        const std::string name = record["name"].asString(record["tag"].asString(record["farmLevel"].toText()));
        farm.place = fmt::format("{}: {}", file, name);
        if (record.has("like")) {
            const auto model = earlier.find(record["like"].asString());
            if (model == earlier.end()) {
                farm.fail(fmt::format("there is no earlier record \"{}\"", record["like"].asString()));
            }
            // The record's own fields win over those of the model.
            record = overlaid(model->second, record);
            // Removed, because the sections' allowKeys would reject it.
            record.remove("like");
        }
        // Stored after the copy has been completed, so a record can be like one that was itself
        // like another. A later record of the same name replaces the earlier one as a model.
        earlier[name] = record;
        add(farm, record);
    }
}

void checkSectionNames(FarmOutput& farm, const JsonSource& source) {
    std::string names;
    for (const auto& [name, add] : farmSections) {
        // Joined with single spaces, the form in which allowKeys takes its keys.
        names += fmt::format("{}{}", names.empty() ? "" : " ", name);
    }
    farm.place = source.file;
    allowKeys(farm, source.content, names);
}

void addSection(FarmOutput& farm, const JsonSource& source, std::string_view name, AddRecord add) {
    const Value& section = source.content[name];
    if (section.isMap()) {
        // A section such as "tables" is a single map without records, so the place for messages is
        // the name of the section.
        farm.place = fmt::format("{}: {}", source.file, name);
        add(farm, section);
    }
    addRecords(farm, source.file, section, add);
}

// Nothing is added to the output here. The names in the new player's farm are only registered, so
// that checkNames covers them too.
void useNamesOfNewFarm(FarmOutput& farm, const JsonSource& source) {
    farm.place = source.file;
    const Value& builder = source.content["builder"];
    for (const Value& entity : builder["buildEntities"].items()) {
        farm.use(FarmOutput::ENTITY, entity["tName"].asString());
    }
    for (const auto& [item, count] : builder["inventory"].entries()) {
        farm.use(FarmOutput::ITEM, item);
    }
    for (const Value& clothes : builder["skin"].items()) {
        farm.use(FarmOutput::ITEM, clothes.asString());
    }
}

}  // namespace

void allowKeys(const FarmOutput& farm, const Value& record, std::string_view keys) {
    // The spaces around the list and the key make sure that whole words are compared: "arm" isn't
    // accepted just because "armature" is in the list.
    const std::string allowed = fmt::format(" {} ", keys);
    for (const auto& [key, value] : record.entries()) {
        // Keys that begin with "//" are let through everywhere, so a source can hold remarks.
        if (!key.starts_with("//") && allowed.find(" " + key + " ") == std::string::npos) {
            farm.fail(fmt::format("\"{}\" is none of the keys {}", key, keys));
        }
    }
}

void addMissingRequirements(Value& list, const Value& requirements) {
    for (const Value& requirement : requirements.items()) {
        // Requirements are compared as a whole. Two that differ in any part, such as the level,
        // are both kept.
        if (std::ranges::count(list.items(), requirement) == 0) {
            list.append(requirement);
        }
    }
}

Value makeFarm(const std::vector<JsonSource>& sources, const std::vector<JsonSource>& newPlayer, const Value& texts) {
    FarmOutput farm;
    // These items have no record in the sources, so they are defined up front for rewards to name
    // them.
    for (const char* item : builtInItems) {
        farm.define(FarmOutput::ITEM, item);
    }
    // Only the ids matter here; the texts themselves don't go into the result.
    for (const auto& [id, text] : texts.entries()) {
        farm.define(FarmOutput::TEXT, id);
    }
    // The placed entity that lists the player's completed collections has this configuration.
    farm.addEntity(Value::map({{"name", "collection"}, {"tag", "collection"}, {"type", "collection"}}));

    // All files are checked before the first record is added, so a misspelt section is reported
    // rather than left out in silence.
    for (const JsonSource& source : sources) {
        checkSectionNames(farm, source);
    }
    // Sections are the outer loop and files the inner one. The other way round, a building in the
    // first file would miss a zone in the second.
    for (const auto& [name, add] : farmSections) {
        for (const JsonSource& source : sources) {
            addSection(farm, source, name, add);
        }
    }
    // Has to wait for all clothes, collection items and presents, whose entities it goes through.
    addRandomItems(farm);
    for (const JsonSource& source : newPlayer) {
        useNamesOfNewFarm(farm, source);
    }
    farm.checkNames();
    return farm.response;
}

}  // namespace game::tools
