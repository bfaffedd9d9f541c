/*
 * Keeps the offline farm's values in one map, _builder, under the server's keys. loadFromResponse
 * fills it; until then there is nothing to change or to hand out. Drops change the map and are
 * also noted in two lists, which the next local answer hands out and empties. Writes through
 * setField mark the farm as changed; code that edits the map directly has to see to that itself.
 * The "sync" entry counts changes until an upload confirms them.
 */
#include "farm/model/offline/FarmLocalUserModule.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/util/DictionaryUtils.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

using player::RewardItemType;
using player::RewardNames;

namespace {

/// What a load copies, beside the inventory.
constexpr std::string_view USER_UPDATE_FIELDS[] = {
    "builder", "invEnlargeStage", "inventorySize", "farmMoney",    "farmStars", "xp", "farmLevel", "effects", "skin",
    "sync",    "syncKey",         "leagueLevel",   "billingAction"};
/// What every local answer carries, beside the inventory.
constexpr std::string_view COMMON_FIELDS[] = {"inventorySize", "farmMoney", "farmStars", "xp",
                                              "farmLevel",     "effects",   "sync",      "syncKey"};
constexpr std::string_view SERVER_FIELDS[] = {"leagueLevel", "billingAction"};

}  // namespace

FarmLocalUserModule& FarmLocalUserModule::instance() {
    return context::AppContext::get<FarmLocalUserModule>();
}

void FarmLocalUserModule::setField(std::string_view key, Value value) {
    // Before a load there is no map to write to, and the value is dropped.
    if (_builder.isMap()) {
        _builder.set(key, std::move(value));
        LocalFarmProcessor::instance().makeChanged();
    }
}

void FarmLocalUserModule::addToSync(int64_t change) {
    // With 5 changes counted, of which an upload carried 3, makeSynced leaves 2 for the next one.
    // The sum is taken in 64 bits so that it cannot overflow, and it stops at 0.
    const int64_t count = std::max(_builder["sync"].asInt(), 0) + change;
    setField("sync", std::max<int64_t>(count, 0));
}

// Replies.

void FarmLocalUserModule::loadFromResponse(const Value& updatedData) {
    const Value& loaded = updatedData["builder"];
    if (!loaded.isMap()) {
        return;
    }
    if (_builder.isNull() || loaded["full"].asBool()) {
        // Drops not yet answered belong to the farm being replaced and go with it.
        clear();
        // The map has to exist before the loop below, because setField ignores writes without one.
        _builder = Value::map({{"inventory", Value::map()}});
    }
    player::mergeEntries(loaded["inventory"].clone(), _builder.edit("inventory"));
    for (const std::string_view key : USER_UPDATE_FIELDS) {
        if (loaded.has(key)) {
            setField(key, loaded[key].clone());
        }
    }
}

void FarmLocalUserModule::clear() {
    _builder = {};
    _tempRewardDrop.clear();
    _tempRevardEntitys.clear();
}

void FarmLocalUserModule::fromResponse(Value& updatedData) {
    Value received = updatedData.edit("builder");
    if (_builder.isNull() || !received.isMap() || received["full"].asBool()) {
        return;
    }
    // This edits the reply itself, since received stands for the map inside it.
    received.set("farmStars", _builder["farmStars"]);
    for (const std::string_view key : SERVER_FIELDS) {
        if (received.has(key)) {
            setField(key, received[key].clone());
        }
    }
    // Comes after the loop, so the removal wins over a sale in the same reply. The null value is
    // then left out by copyField.
    if (received.has("removeBillingAction")) {
        setField("billingAction", {});
    }
}

// What answers, uploads and the stored record carry.

void FarmLocalUserModule::addCommonDataToEmulatedResponse(Value& response) {
    if (_builder.isNull()) {
        return;
    }
    Value builder = player::mapAt(response, "builder");
    addCommonFields(builder);
    // Taking the list with exchange empties it, so a drop is reported in one answer and not again
    // in the next.
    if (!_tempRewardDrop.empty()) {
        response.set("rewardsList", player::toDictionary(std::exchange(_tempRewardDrop, {})));
    }
    for (const Value& entity : std::exchange(_tempRevardEntitys, {})) {
        player::listAt(builder, "buildEntities").append(entity);
    }
}

void FarmLocalUserModule::addCommonFields(Value& builder) const {
    builder.set("inventory", DictionaryUtils::clone(_builder["inventory"]));
    for (const std::string_view key : COMMON_FIELDS) {
        builder.set(key, _builder[key]);
    }
    // Left out when there is none, whereas the fields above are set even if null.
    copyField("invEnlargeStage", builder);
}

void FarmLocalUserModule::addOwnFields(Value& builder) const {
    if (_builder.isMap()) {
        addCommonFields(builder);
        copyField("skin", builder);
    }
}

void FarmLocalUserModule::addAllFields(Value& builder) const {
    addOwnFields(builder);
    for (const std::string_view key : SERVER_FIELDS) {
        copyField(key, builder);
    }
}

void FarmLocalUserModule::copyField(std::string_view key, Value& builder) const {
    if (!_builder[key].isNull()) {
        builder.set(key, _builder[key]);
    }
}

// Rewards.

void FarmLocalUserModule::applyRewardsDrop(const player::RewardResults& rewardDrop) {
    if (_builder.isNull()) {
        return;
    }
    for (const player::RewardResult& result : rewardDrop) {
        // Noted whatever its type, so the answer lists even what the switch below leaves alone.
        _tempRewardDrop.push_back(result);
        switch (player::RewardManager::getInstance().getRewardItemType(result.itemName)) {
            case RewardItemType::Inventory:
            case RewardItemType::CollectionItem:
                player::addToCount(_builder.edit("inventory"), result.itemName, result.quantity);
                break;
            case RewardItemType::Item:
                addItem(result.itemName, result.quantity);
                break;
            case RewardItemType::Effect:
                addEffect(result.itemName, result.quantity);
                break;
            case RewardItemType::Building:
                // A building listed as a cost takes nothing away here.
                if (result.quantity > 0) {
                    addBuilding(result.itemName);
                }
                break;
            default:
                break;
        }
    }
    // The helpers above edit the map without setField, so the change is marked here, once for the
    // whole drop.
    LocalFarmProcessor::instance().makeChanged();
}

void FarmLocalUserModule::moduleApplyRewards(std::span<const player::Reward> rewards) {
    for (const player::Reward& reward : rewards) {
        if (reward.name == RewardNames::FARM_MONEY && _builder.isMap()) {
            player::addToCount(_builder, reward.name, reward.count);
            // The command that grants farm money is not one of the farm's, and "user.sync" doesn't upload the farm, so
            // a farm sync has to follow.
            incrementSync();
        }
    }
}

void FarmLocalUserModule::addItem(const std::string& name, int quantity) {
    if (name == RewardNames::XP) {
        addExperience(quantity);
        return;
    }
    player::addToCount(_builder, name, quantity);
    if (quantity < 0 && name == RewardNames::FARM_MONEY) {
        // The quantity is negative: subtracting -20 raises the amount spent by 20.
        CategoryMetagame::getInstance().farmMoneySpent -= quantity;
    } else if (quantity < 0 && name == RewardNames::FARM_STARS) {
        CategoryMetagame::getInstance().farmStarsSpent -= quantity;
    }
}

// Experience counts from the start of the current level. With 80 at level 4, a gain of 50 and 100
// needed for level 5, the total of 130 leads to level 5 with 30. Under manualLvlUp it stops at 100
// on level 4 and the other 30 are lost.
void FarmLocalUserModule::addExperience(int quantity) {
    const FarmGameConfig& config = FarmGameConfig::instance();
    const int firstLevel = _builder["farmLevel"].asInt(1);
    int level = firstLevel;
    int start = _builder["xp"].asInt();
    int xp = clampedSum(start, quantity);
    std::vector<Ref<FarmLevelRewardData>> presents;
    while (true) {
        const FarmLevelDO& next = config.farmLevels.getLevelData(clampedSum(level, 1));
        if (next.level == level) {
            break;
        }
        if (&next == &config.farmLevels.maxLevel()) {
            // The last record is not entered: a player on the level below it stays there with 0
            // experience.
            xp = 0;
            break;
        }
        // Collected for each level passed: in the example from 80 to 130 first, then from 0 to 30.
        std::ranges::copy(FarmLevelDOManager::getRewardsBetween(next, start, xp), std::back_inserter(presents));
        if (xp < next.xp) {
            break;
        }
        if (config.manualLvlUp) {
            xp = next.xp;
            break;
        }
        xp = toInt(static_cast<double>(xp) - next.xp);
        start = 0;
        level = next.level;
    }
    _builder.set("xp", xp);
    if (level != firstLevel) {
        _builder.set("farmLevel", level);
    }
    // The presents come last, because one may hold experience, which has to be added to the new level.
    for (const Ref<FarmLevelRewardData>& present : presents) {
        // A present that yields no result gets an empty drop, and its event is sent all the same.
        present->drop = player::RewardManager::getInstance()
                            .processDropDict(present->rewardData, player::RewardAction::FINISH)
                            .value_or(player::RewardResults());
        FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::LEVEL_REWARD, present));
    }
}

bool FarmLocalUserModule::manualLevelUp() {
    const FarmGameConfig& config = FarmGameConfig::instance();
    const FarmLevelDO& next = config.farmLevels.getLevelData(clampedSum(_builder["farmLevel"].asInt(1), 1));
    if (_builder.isNull() || !config.manualLvlUp || &next == &config.farmLevels.maxLevel()) {
        return false;
    }
    // addExperience stops at the amount the level needs, so there is no surplus to carry over.
    setField("xp", 0);
    setField("farmLevel", next.level);
    return true;
}

void FarmLocalUserModule::addEffect(const std::string& name, int quantity) {
    if (Value counts = _builder.edit("effects"); counts.isMap()) {  // the older form
        if (player::addToCount(counts, name, quantity) < 1) {
            counts.remove(name);
        }
        return;
    }
    Value effects = player::listAt(_builder, "effects");
    ValueList& records = effects.editItems();
    auto record = std::ranges::find_if(records, [&name](const Value& each) { return each["name"] == name; });
    if (record == records.end()) {
        record = records.insert(record, Value::map({{"name", name}}));
    }
    // An effect that runs out loses its whole record, including the uses and the cooldown that
    // LocalEffectProcessor keeps in it.
    if (player::addToCount(*record, "q", quantity) < 1) {
        records.erase(record);
    }
}

// The name must have a record in the configuration. What grantBuilding returns waits for the next
// local answer; anything but a map is passed over.
void FarmLocalUserModule::addBuilding(const std::string& name) {
    const BuildingDO& info = *FarmGameConfig::instance().buildingInfo.getByName(name);
    if (Value entity = LocalFarmProcessor::instance().entityProcessor().grantBuilding(info); entity.isMap()) {
        _tempRevardEntitys.push_back(entity);
    }
}

}  // namespace game::farm
