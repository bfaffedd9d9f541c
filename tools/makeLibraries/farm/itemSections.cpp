/*
 * Writes what the player can own or make: goods, supplies, recipes, effects, collections, clothes
 * and the random items that stand for them. Whatever a reward can name passes through addItem or
 * addEffectRecord, which define it as an item. A good is both a resource and the contract that
 * produces it, and a collection level trades collected items for a perk. addRandomItems reads the
 * finished entities, so it has to run after collections, clothes and levels.
 */
#include <fmt/format.h>

#include "tools/makeLibraries/farm/sections.h"

namespace game::tools {

namespace {

/// Missing goods are bought for coins at this rate.
constexpr int FARM_MONEY_PER_COIN = 4;
// The upper end for offers that don't stop at any farm level.
constexpr int ANY_FARM_LEVEL = 999;
/// The numbers of a dice that one item takes. A roll of unique items needs more than one.
constexpr int DICE_RANGE = 10;

/// Adds an entity that rewards can name.
void addItem(FarmOutput& farm, const std::string& name, const char* type, const Value& rest) {
    farm.define(FarmOutput::ITEM, name);
    // The fields of `rest` win over the three set here.
    farm.addEntity(overlaid(Value::map({{"name", name}, {"tag", name}, {"type", type}}), rest));
}

// The entity of a good or supply. With a price it can be sold from the barn and bought for coins;
// without one, or with a price of 0, neither action is written.
void addResource(FarmOutput& farm, const Value& record, Value params) {
    const std::string& name = record["name"].asString();
    Value actions = Value::map({{"create", costs(record, {})}});
    if (const int price = record["price"].asInt(); price > 0) {
        params.set("basePrice", price);
        // Rounded up, so that a cheap item never costs 0 coins: a price of 1 gives (1 + 3) / 4 = 1
        // coin, 8 gives 2 and 10 gives 3.
        const int coins = (price + FARM_MONEY_PER_COIN - 1) / FARM_MONEY_PER_COIN;
        actions.set("barnSell", Value::map({{"farmMoney*", price}}));
        // Payment and gift are in one action, the coins as a negative amount.
        actions.set("buyIn", Value::map({{"coins*", -coins}, {name + "*", 1}}));
    }
    Value entity = Value::map({{"reward", farm.reward(actions)}, {"params", params}});
    farm.setTexts(entity, "farm_" + name);
    addItem(farm, name, "resource", entity);
}

/// The first of the `gains` is the product.
void addContract(FarmOutput& farm, const Value& record, const Value& gains) {
    const std::string& name = record["name"].asString();
    // This has to come before the icon is read below, which takes the first entry without looking
    // whether there is one.
    if (gains.size() == 0) {
        farm.fail("the contract gives nothing");
    }
    farm.define(FarmOutput::CONTRACT, name);
    farm.define(FarmOutput::ID, record["id"].toText());
    Value contract = Value::map(
        {{"id", record["id"]},
         {"name", name},
         {"icon", gains.entries().begin()->first},
         {"category", record["category"].asInt()},
         {"stageLength", record["seconds"].asInt()},
         {"effects", farm.effects(record)},
         {"reward", farm.reward(Value::map({{"create", costs(record, record["from"])}, {"finish", gains}}))}});
    farm.setTexts(contract, record["text"].asString("farm_" + name));
    farm.add("contracts", contract);
}

void addEffectRecord(FarmOutput& farm, const std::string& name, const std::string& tag, const Value& rest) {
    // As an item, the effect can be given or taken by a reward, which is how collection levels
    // hand out perks.
    farm.define(FarmOutput::ITEM, name);
    // Name and tag are defined as shared, because they may be defined more than once: a plain
    // effect has the same name and tag, and all perks of a collection have one tag.
    farm.defineShared(FarmOutput::EFFECT, name);
    farm.defineShared(FarmOutput::EFFECT, tag);
    farm.add("effects", overlaid(Value::map({{"name", name}, {"tag", tag}}), rest));
}

std::string perkName(const Value& collection, size_t level) {
    // A perkTag of "speed" gives perk_speed_1, perk_speed_2 and so on. The collection's name isn't
    // part of it, so two collections with one perkTag would produce the same names.
    return fmt::format("perk_{}_{}", collection["perkTag"].asString(), level);
}

// The perk of one collection level is an effect. All levels of a collection share the tag and
// differ in name and strength.
void addPerk(FarmOutput& farm, const Value& collection, size_t level) {
    const Value& perk = collection["levels"][level - 1]["perk"];
    allowKeys(farm, perk, "cooldown maxUseCount movesAdd extra");
    const Value params = Value::map({{"level", level},
                                     {"showedPerk", true},
                                     {"m3Used", collection["m3Used"].asBool()},
                                     {"maxUseCount", perk["maxUseCount"].asInt(1)},
                                     {"movesAdd", perk["movesAdd"].asInt()}});
    Value effect = Value::map({{"cooldown", perk["cooldown"].asInt()}, {"params", params}});
    if (perk.has("extra")) {
        // The extra gift is written under "effectFinish", apart from the perk's other values. A
        // perk without it has no reward.
        effect.set("reward", farm.reward(Value::map({{"effectFinish", perk["extra"]}})));
    }
    addEffectRecord(farm, perkName(collection, level), collection["perkTag"].asString(), effect);
}

void addCollectionLevel(FarmOutput& farm, const Value& collection, size_t number) {
    const std::string& family = collection["name"].asString();
    const Value& level = collection["levels"][number - 1];
    allowKeys(farm, level, "takes perk");
    Value taken = Value::map();
    for (const auto& [item, rarity] : collection["items"].entries()) {
        // Each rarity among the collection's items needs an amount in every level, even if that
        // level should take none of them.
        if (!level["takes"].has(rarity.asString())) {
            farm.fail(fmt::format("there is no rarity \"{}\"", rarity.asString()));
        }
        // The amount depends on the rarity, not on the item. With "takes" of 5 common and 2 rare,
        // every common item costs 5 and every rare one 2.
        taken.set(item, level["takes"][rarity.asString()]);
    }
    Value perks = Value::map({{perkName(collection, number), 1}});
    if (number > 1) {
        // A higher level replaces the perk instead of adding to it: level 3 gives perk 3 and takes
        // away perk 2. Level 1 has nothing to take away.
        perks.set(perkName(collection, number - 1), -1);
    }
    const Value actions =
        Value::map({{"create", costs({}, taken)}, {"finish", perks}, {"collectionFinish", collection["repeatGives"]}});
    const Value params = Value::map(
        {{"type", family}, {"level", number}, {"title", farm.use(FarmOutput::TEXT, "farm_" + family + "_perk")}});
    // Ids count from 1 through the levels of all collections, in the order in which they are
    // added. A collection or level put in front of others shifts the ids of all that follow.
    Value record = Value::map({{"id", farm.response["builder"]["collections"].size() + 1},
                               {"name", fmt::format("{}_{}", family, number)},
                               {"icon", family},
                               {"reward", farm.reward(actions)},
                               {"params", params}});
    record.set("title", farm.use(FarmOutput::TEXT, "farm_" + family));
    record.set("description", farm.use(FarmOutput::TEXT, fmt::format("farm_{}_description_{}", family, number)));
    farm.add("collections", record);
}

/// The picture that a piece of clothing puts into each slot of an armature: PIECE-SLOT and the suffix.
Value dressedSlots(const Value& clothes, std::string_view suffix) {
    Value slots = Value::list();
    for (const Value& slot : clothes["dresses"].items()) {
        // A piece "cap" that dresses the slot "head" gives "cap-head", or "cap-head-mini" with the
        // suffix "-mini".
        const std::string picture = fmt::format("{}-{}{}", clothes["name"].asString(), slot.asString(), suffix);
        slots.append(Value::map({{"slot", slot}, {"tex", picture}}));
    }
    return slots;
}

/// Adds the item `name`, which stands for any one of the entities of this type and rarity that are neither free nor a
/// farm level's present.
void addRandomItem(FarmOutput& farm, const std::string& name, std::string_view type, std::string_view rarity) {
    Value items = Value::list();
    // The highest number taken so far. It starts at -1, so that the first item begins at 0.
    int top = -1;
    for (const Value& entity : farm.response["builder"]["buildEntities"].items()) {
        const Value& params = entity["params"];
        if (entity["type"].asString() == type && params["rarity"].asString() == rarity &&
            params["buyable"].asString() != "free" && !params.has("presentLevel")) {
            // Every item gets ten numbers, so all are equally likely: the first has 0 to 9, the
            // second 10 to 19, and with two items the roll goes up to 19.
            items.append(Value::map({{"item", entity["name"]}, {"q", 1}, {"min", top + 1}, {"max", top + DICE_RANGE}}));
            top += DICE_RANGE;
        }
    }
    // If nothing fits, the item isn't defined at all, and a reward must not name it.
    if (items.size() > 0) {
        // Only clothes are rolled as unique.
        Value roll = Value::map({{"roll", top}, {"unique", type == "clothes"}, {"items", items}});
        addItem(farm, name, "roll",
                Value::map({{"reward", Value::map({{"universalAdd", Value::list({roll})}})},
                            {"params", Value::map({{"icon", "surprises/" + name}})}}));
    }
}

}  // namespace

// A good gets its resource and its contract under one name. With a "lot" it is also offered on the
// market, in amounts between the two numbers of the lot.
void addGood(FarmOutput& farm, const Value& good) {
    allowKeys(farm, good, "id name category farmLevel price seconds count xp from lot craft effects");
    const std::string& name = good["name"].asString();
    addResource(farm, good, Value::map({{"size", 1}, {"craft", good["craft"].asBool() ? 1 : 0}}));
    // The good stands before the xp, because addContract takes the first gain for the product and
    // its icon.
    addContract(farm, good, Value::map({{name, good["count"].asInt(1)}, {"xp", good["xp"].asInt()}}));
    if (good.has("lot")) {
        // The offer uses the good's id, which addContract has already defined. It is therefore
        // added directly and not by addMarketOffer, which would define the id a second time.
        farm.add("market", Value::map({{"type", "resource"},
                                       {"uniqueId", good["id"]},
                                       {"resourceTypes", Value::list({name})},
                                       {"farmLevelFrom", good["farmLevel"].asInt(1)},
                                       {"farmLevelTo", ANY_FARM_LEVEL},
                                       {"randomWeight", 1},
                                       {"countFrom", good["lot"][0]},
                                       {"countTo", good["lot"][1]}}));
    }
}

void addSupply(FarmOutput& farm, const Value& supply) {
    allowKeys(farm, supply, "name price params");
    // A supply is only a resource. It has no contract of its own, and its parameters come from the
    // record.
    addResource(farm, supply, overlaid(supply["params"], {}));
}

void addRecipe(FarmOutput& farm, const Value& recipe) {
    allowKeys(farm, recipe, "id name text farmLevel seconds gives from effects");
    // A recipe is only a contract. Its product is the first entry of "gives" and has to be defined
    // elsewhere.
    addContract(farm, recipe, recipe["gives"]);
}

void addEffect(FarmOutput& farm, const Value& effect) {
    allowKeys(farm, effect, "name power");
    // A plain effect is its own tag. The whole record is laid over the base, so "power" reaches
    // the output without being named here.
    addEffectRecord(farm, effect["name"].asString(), effect["name"].asString(), effect);
}

void addCollection(FarmOutput& farm, const Value& collection) {
    allowKeys(farm, collection, "name perkTag m3Used repeatGives items levels");
    // All items of the collection share this one description, while each has its own title.
    const std::string description = farm.use(FarmOutput::TEXT, "farm_" + collection["name"].asString() + "_item");
    for (const auto& [item, rarity] : collection["items"].entries()) {
        addItem(farm, item, "collection_item",
                Value::map({{"title", farm.use(FarmOutput::TEXT, "farm_" + item)},
                            {"descr", description},
                            {"params", Value::map({{"rarity", rarity}, {"icon", item}})}}));
    }
    // Levels count from 1, as in the names of the perks.
    for (size_t level = 1; level <= collection["levels"].size(); ++level) {
        addPerk(farm, collection, level);
        addCollectionLevel(farm, collection, level);
    }
}

void addClothes(FarmOutput& farm, const Value& clothes) {
    allowKeys(farm, clothes, "name cat dresses slots set rarity elite free price");
    const std::string& name = clothes["name"].asString();
    Value params =
        Value::map({{"cat", clothes["cat"]},
                    {"slots", clothes.has("slots") ? Value(clothes["slots"]) : Value::list({Value(clothes["cat"])})},
                    {"rarity", clothes["rarity"].asString("common")},
                    {"elite", clothes["elite"].asBool() ? 1 : 0},
                    {"uniq", true},
                    {"icon", "skins/" + name}});
    Value entity = Value::map({{"title", farm.use(FarmOutput::TEXT, "farm_" + name)}, {"params", params}});
    if (clothes.has("dresses")) {
        entity.set("lib", "metaGame/clothes.zip");
        params.set("el", dressedSlots(clothes, ""));
        params.set("miniEl", dressedSlots(clothes, "-mini"));
    }
    if (clothes.has("set")) {
        params.set("set", clothes["set"]);
    }
    if (clothes["free"].asBool()) {
        params.set("buyable", "free");
        params.set("cantTakeOff", 1);
    } else if (clothes.has("price")) {
        params.set("buyable", "buyable");
        // The price and the piece itself go into one "buy" action, so that paying and receiving
        // belong together.
        const Value items = overlaid(costs({}, clothes["price"]), Value::map({{name, 1}}));
        entity.set("reward", farm.reward(Value::map({{"buy", items}})));
    }
    addItem(farm, name, "clothes", entity);
}

void addRandomItems(FarmOutput& farm) {
    // Gives names such as "rare_find" and "rare_clothes". Rewards read earlier can use them
    // already, since names are checked only after this.
    for (const std::string rarity : {"common", "rare", "epic"}) {
        addRandomItem(farm, rarity + "_find", "collection_item", rarity);
        addRandomItem(farm, rarity + "_clothes", "clothes", rarity);
    }
}

}  // namespace game::tools
