/*
 * Supplies the configuration and the saved user from which the command tests work out their
 * expected numbers. options() hands both to the headless farm together with the installer of the
 * farm's modules, and isRefused() sends a command through that farm and reads the error code of
 * the reply. Prices, lengths and positions here are repeated as plain numbers in the tests, so a
 * change to one has to be followed there.
 */
#include "tests/farm/model/SmallFarm.h"

#include "farm/model/FarmModuleHelper.h"
#include "net/ApiConnector.h"

namespace game::test {

namespace {

// In a reward, a negative q is taken and a positive one given; "create" applies at the start and
// "finish" at the end. An item with "m" is multiplied by the amount of the command, as when three
// wheat sold at q 2 bring 6. Two prices of 500 are beyond the starting purse on purpose of the
// refusal tests. The entities with x and y get local ids from them.
constexpr const char* SMALL_FARM_CONFIG = R"({"builder": {
    "buildEntities": [
        {"name": "mill_1", "type": "build", "tag": "mill", "level": 1, "uName": "mill_2"},
        {"name": "mill_2", "type": "build", "tag": "mill", "level": 2, "stageLength": 600, "effects": ["speed"],
         "reward": {"create": [{"items": [{"item": "farmMoney", "q": -40}]}],
                    "finish": [{"items": [{"item": "xp", "q": 5}, {"item": "statue", "q": 1}]}]}},
        {"name": "statue", "type": "build", "tag": "statue", "x": 9, "y": 9, "params": {"autoFinish": 1}},
        {"name": "bakery_1", "type": "factory", "tag": "bakery", "contracts": ["wheat"], "params": {"minSlots": 2}},
        {"name": "bakery_2", "type": "factory", "tag": "bakery", "level": 2,
         "reward": {"create": [{"items": [{"item": "farmMoney", "q": -500}]}]}},
        {"name": "hen_slot", "type": "slot", "tag": "hen", "x": 4, "y": 7.5, "uName": "hen_1"},
        {"name": "hen_1", "type": "factory", "tag": "hen", "level": 1, "stageLength": 10, "contracts": ["wheat"],
         "params": {"auto": 1}, "reward": {"create": [{"items": [{"item": "farmMoney", "q": -10}]}]}},
        {"name": "market", "type": "build", "tag": "market"},
        {"name": "wheat", "type": "resource", "params": {"size": 1},
         "reward": {"barnSell": [{"items": [{"item": "farmMoney", "q": 2, "m": 1}]}]}},
        {"name": "clock", "type": "resource",
         "params": {"isBooster": 1, "boosterType": "contractBooster", "boosterTime": 60}},
        {"name": "hammer", "type": "resource",
         "params": {"isBooster": 1, "boosterType": "buildBooster", "boosterTime": 30}},
        {"name": "hat", "type": "clothes", "reward": {"buy": [{"items": [{"item": "coins", "q": -5}, {"item": "hat", "q": 1}]}]}},
        {"name": "crown", "type": "clothes", "reward": {"buy": [{"items": [{"item": "coins", "q": -500}]}]}},
        {"name": "shell", "type": "collection_item"}],
    "contracts": [
        {"name": "wheat", "stageLength": 100, "effects": ["speed"],
         "reward": {"create": [{"items": [{"item": "farmMoney", "q": -2}]}],
                    "finish": [{"items": [{"item": "wheat", "q": 3}]}]}}],
    "effects": [
        {"name": "fast", "tag": "speed", "power": 0.25, "cooldown": 1000, "params": {"maxUseCount": 2},
         "reward": {"effectFinish": [{"items": [{"item": "resource", "q": 1}]}]}}],
    "collections": [
        {"name": "shells", "params": {"type": "sea", "level": 1},
         "reward": {"create": [{"items": [{"item": "shell", "q": -1}]}],
                    "finish": [{"items": [{"item": "farmMoney", "q": 50}]}],
                    "collectionFinish": [{"items": [{"item": "wheat", "q": 1}]}]}}],
    "farmLevel": [
        {"farmLevel": 3},
        {"farmLevel": 4, "xp": 1000, "reward": [{"finish": [{"items": [{"item": "farmMoney", "q": 10}]}]}]},
        {"farmLevel": 5, "xp": 2000, "reward": [{"finish": [{"items": [{"item": "xp", "q": 1000}]}]},
                                                {"finish": [{"items": [{"item": "farmMoney", "q": 20}]}]}]}],
    "defaultRewardBoost": {"boost": [{"items": [{"item": "coins", "q": -1, "m": 1}]}]},
    "defaultRewardBuySlot": {"buySlot3": [{"items": [{"item": "coins", "q": -3}]}]},
    "buildingStyles": {"changeStyle": [{"items": [{"item": "coins", "q": -1}]}]},
    "enlargeInventorySize": {"enlarge1": [{"items": [{"item": "inventorySize", "q": 5}]}],
                             "enlarge2": [{"items": [{"item": "inventorySize", "q": 7}]}]},
    "marketBalance": {"sellResourceExpData": [{"farmLevel": 10, "expFactor": 1, "moneyFactor": 1}],
                      "rewards": {"purchaseBuySlot": [{"items": [{"item": "coins", "q": -50}]}],
                                  "refreshBuySlot": [{"items": [{"item": "coins", "q": -5}]}]}}}})";

// The numbers leave little room: xp 900 is 100 short of the 1000 for level 4, and level 3 is the
// first in the configuration. The inventory is empty, so its whole size of 10 is free. The ids are
// plain numbers, unlike those of buildings that are started on the device.
constexpr const char* SMALL_FARM_USER = R"({"currency": {"coins": 20, "stars": 0}, "builder": {
    "full": true, "farmMoney": 100, "farmStars": 14, "farmLevel": 3, "xp": 900, "inventorySize": 10, "leagueLevel": 2,
    "inventory": {}, "buildEntities": [{"id": "12", "tName": "mill_1", "x": 1, "y": 1},
                                       {"id": "20", "tName": "bakery_1", "x": 2, "y": 2},
                                       {"id": "30", "tName": "market", "x": 3, "y": 3}]}})";

}  // namespace

// Static because the constructor passes the result to its base class, before there is an object to
// call it on. The designated initialisers must keep the order in which Options declares its
// fields.
auto SmallFarm::options() -> Options {
    return {.config = SMALL_FARM_CONFIG,
            .user = SMALL_FARM_USER,
            .addModules = &farm::FarmModuleHelper::installFarmModules};
}

bool SmallFarm::isRefused(const Ref<net::Method>& command) {
    // Compares with the one code for a refusal, so a command that fails with another error counts
    // as not refused, just like one that succeeds.
    return call(command)["error"]["code"] == net::ApiErrorCodes::REFUSED;
}

}  // namespace game::test
