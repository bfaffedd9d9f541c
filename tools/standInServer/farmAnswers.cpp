#include "tools/standInServer/farmAnswers.h"

#include <algorithm>
#include <map>

#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/MarketCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketDO.h"
#include "farm/model/market/marketRewards.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/offline/recordEditing.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"

namespace game::stand_in {

using namespace farm;

namespace {

using Params = const Value&;

LocalEntityProcessor& entities() {
    return LocalEntityProcessor::instance();
}

constexpr const char* NOTES_KEY = "farm notes";

/// What the server notes beside a farm: the "lastId" of its entities, when it has "changed", the "device" that has
/// logged in, and for each of the "devices" whether it knows all changes.
Value farmNotes() {
    Value notes = player::M3Repository::getInstance().localDataUtil().getSavedResponse(NOTES_KEY);
    return notes.isMap() ? notes : Value::map();
}

Value editNotes(const std::function<void(Value& notes)>& edit) {
    Value notes = farmNotes();
    edit(notes);
    player::M3Repository::getInstance().localDataUtil().updateSavedResponse(NOTES_KEY, notes);
    return notes;
}

void markDeviceUpToDate() {
    editNotes([](Value& notes) { player::mapAt(notes, "devices").set(notes["device"].asString(), true); });
}

void markOtherDevicesOutdated() {
    editNotes([](Value& notes) {
        notes.set("changed", player::TimeUtil::instance().wholeServerSeconds());
        Value devices = player::mapAt(notes, "devices");
        for (auto& [device, isUpToDate] : devices.editEntries()) {
            isUpToDate = isUpToDate.asBool() && notes["device"] == device;
        }
    });
}

bool isDeviceOutdated() {
    const Value notes = farmNotes();
    return !notes["devices"][notes["device"].asString()].asBool(true);
}

/// The counts of unconfirmed changes are the device's business.
Value withoutCounts(Value builder) {
    builder.remove("sync");
    for (const char* list : {"buildEntities", "tasks"}) {
        for (Value& record : ValueList(builder[list].items())) {
            record.remove("sync");
        }
    }
    return builder;
}

/// A number is never used twice, nor is one of those that a new player's farm comes with.
std::string nextEntityId() {
    int highest = farmNotes()["lastId"].asInt();
    for (const Value& entity : entities().toJson().items()) {
        highest = std::max(highest, entity["id"].toInt());
    }
    return editNotes([highest](Value& notes) { notes.set("lastId", int64_t{highest} + 1); })["lastId"].toText();
}

void numberNewEntities() {
    for (Value& entity : ValueList(entities().toJson().items())) {
        if (const std::string localId = textOf(entity["id"]); FarmBuildingID::isFakeID(localId)) {
            entity.set("id", nextEntityId());
            FarmUser::instance().fixEntityId(localId, entity["id"].asString());
            LocalFarmProcessor::instance().makeChanged();
        }
    }
}

// The commands, each made again from its parameters.

FarmBuildingID idOf(Params p) {
    return {textOf(entities().getFarmBuildingById(textOf(p[p.has("fakeId") ? "fakeId" : "id"]))["id"])};
}

const BuildingDO& recordNamed(const Value& name) {
    const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(name.asString());
    return info ? *info : throw std::runtime_error("no such entity: " + name.asString());
}

/// Returns the entity's id, after applying the style that the player has picked: the rules read it from the model.
FarmBuildingID withStyle(Params p) {
    const Ref<FarmBuilding> building = FarmUser::instance().getFarmBuildingById(idOf(p).id);
    if (building && p.has("style")) {
        building->params.style = BuildingStyle(p["style"].asString());
    }
    return idOf(p);
}

FarmBuildingID marketId(std::string_view marketType) {
    const Ref<FarmBuilding> building = FarmUser::instance().getFarmBuildingByTag(marketType);
    return building ? building->id : FarmBuildingID();
}

/// One side of the market as it was before the command, which sends the state after the trade.
MarketDO storedMarket(std::string_view marketType) {
    MarketDO market;
    market.parse(entities().getFarmBuildingById(marketId(marketType).id)["params"]["market"]);
    return market;
}

Ref<net::Method> startBuild(Params p) {
    const BuildingDO& info = recordNamed(p[p.has("slot") ? "slot" : "templateName"]);
    return make<MethodBuildStart>(p.has("id") || p.has("fakeId") ? std::optional(idOf(p)) : std::nullopt, info);
}

Ref<net::Method> buyLot(Params p) {
    const int lot = p["lot"].asInt();
    const int price = p["price"].asInt();
    const MarketDO market = storedMarket(MarketType::MARKET);
    return make<MethodMarketBuy>(
        marketId(MarketType::MARKET), lot, price, p["market"].asString(),
        createRewardDataForResourceBuy(market.buyResourcesArray.at(static_cast<size_t>(lot)), price));
}

Ref<net::Method> buyBoosters(Params p) {
    const int price = p["price"].asInt();
    return make<MethodMarketBuyBoosters>(
        marketId(MarketType::MARKET), price, p["market"].asString(),
        createRewardDataForBoostersBuy(storedMarket(MarketType::MARKET).buyBoostersArray, price));
}

Ref<net::Method> sellOrder(Params p) {
    const Ref<const MarketPackConfigDO> stored = storedMarket(MarketType::BOARD).getSellLots(p["lot"].asInt());
    MarketPackConfigDO order = stored ? *stored : throw std::runtime_error("no such order");
    order.price = p["price"].asInt();  // those of the farm level at which the device has priced it
    order.xp = p["xp"].asInt();
    return make<MethodMarketSell>(marketId(MarketType::BOARD), p["lot"].asInt(), order.price, order.xp,
                                  p["market"].asString(), order.getRewardData());
}

Ref<net::Method> setSkin(Params p) {
    std::vector<const BuildingDO*> skin;
    for (const Value& name : p["skin"].items()) {
        skin.push_back(&recordNamed(name));
    }
    return make<MethodSetSkin>(skin);
}

const std::map<std::string, std::function<Ref<net::Method>(Params)>> FARM_RULES = {
    {"build.start", &startBuild},
    {"build.finish", [](Params p) { return make<MethodBuildFinish>(withStyle(p)); }},
    {"build.style",
     [](Params p) { return make<MethodBuildStyle>(withStyle(p), BuildingStyle(p["style"].asString())); }},
    {"build.boost",
     [](Params p) { return make<MethodBuildBoost>(idOf(p), p["multiplier"].asInt(), p["tutorial"] == 1); }},
    {"build.useBoost", [](Params p) { return make<MethodBuildUseBoost>(idOf(p), p["resource"].asString()); }},
    {"build.buyslot", [](Params p) { return make<MethodBuildBuySlot>(idOf(p)); }},
    {"contract.start",
     [](Params p) { return make<MethodContractStart>(idOf(p), p["name"].asString(), p["tutorial"] == 1); }},
    {"contract.finish", [](Params p) { return make<MethodContractFinish>(idOf(p), p["index"].asInt()); }},
    {"contract.boost",
     [](Params p) {
         return make<MethodContractBoost>(idOf(p), p["contractIndex"].asInt(), p["multiplier"].asInt(),
                                          p["tutorial"] == 1);
     }},
    {"contract.useBoost",
     [](Params p) {
         return make<MethodContractUseBoost>(idOf(p), p["contractIndex"].asInt(), p["resource"].asString());
     }},
    {"market.update",
     [](Params p) {
         const std::string& type = p["marketType"].asString();
         return make<MethodMarketUpdate>(marketId(type), p["market"].asString(), type);
     }},
    {"market.buy", &buyLot},
    {"market.buyboosters", &buyBoosters},
    {"market.buyrefresh",
     [](Params p) {
         return make<MethodMarketBuyRefresh>(marketId(MarketType::MARKET), p["price"].asInt(), p["market"].asString());
     }},
    {"market.buyslot",
     [](Params p) {
         return make<MethodMarketBuySlot>(marketId(MarketType::MARKET), p["price"].asInt(), p["market"].asString());
     }},
    {"market.cancel",
     [](Params p) {
         const std::string& type = p["marketType"].asString();
         return make<MethodMarketCancel>(marketId(type), p["lot"].asInt(), p["market"].asString(), type);
     }},
    {"market.sell", &sellOrder},
    {"market.sellrefresh",
     [](Params p) {
         return make<MethodMarketSellRefresh>(marketId(MarketType::BOARD), p["lot"].asInt(), p["price"].asInt(),
                                              p["market"].asString());
     }},
    {"storage.sell",
     [](Params p) {
         return make<MethodStorageSellResource>(p["resource"].asString(), p["count"].asInt(), p["price"].asInt(), true);
     }},
    {"resources.buy",
     [](Params p) {
         return make<MethodBuyResources>(JsonExtension::jsonToDictionary(p["resource"].asString()), p["price"].asInt());
     }},
    {"collection.complete", [](Params p) { return make<MethodCollectionComplete>(p["name"].asString()); }},
    {"user.buyEntity", [](Params p) { return make<MethodBuyEntity>(recordNamed(p["name"])); }},
    {"user.setSkin", &setSkin},
    {"user.useEffect", [](Params p) { return make<MethodUseEffect>(p["name"].asString()); }},
    {"user.enlargeInventory", [](Params) { return make<MethodUserEnlargeInventory>(); }},
    {"user.addResources",
     [](Params p) { return make<MethodUserAddResources>(p["resource"].asString(), p["count"].asInt()); }},
    {"user.cheat", [](Params p) { return make<MethodUserCheat>(p["cheat"].asString(), p["data"]); }},
};

// Uploads.

void replaceDurationByEndTime(Value stage) {
    const double duration = stage["duration"].asDouble();
    stage.set("endTime", duration > 0 ? player::TimeUtil::instance().wholeServerSeconds() + duration : 0);
    stage.remove("duration");
}

/// The uploaded entity in the stored form, with the number that the server knows it by.
Value storedEntityOf(Value uploaded) {
    Value known = entities().getFarmBuildingById(idOf(uploaded).id);
    known = known.isMap() ? known : entities().getSimilarBuilding(uploaded);
    uploaded.set("id", known.isMap() ? known["id"] : uploaded[uploaded.has("fakeId") ? "fakeId" : "id"]);
    uploaded.remove("fakeId");
    replaceDurationByEndTime(uploaded);
    std::ranges::for_each(ValueList(uploaded["params"]["contracts"].items()), &replaceDurationByEndTime);
    return uploaded;
}

void replaceOrAppend(Value list, const Value& record, const char* key) {
    ValueList& records = list.editItems();
    const auto same = std::ranges::find_if(records, [&](const Value& each) { return each[key] == record[key]; });
    *(same != records.end() ? same : records.emplace(same)) = record;
}

/// The live events of an upload are left out: "user.sync" brings them.
Value syncFarm(Params p) {
    Value farm = farmRecord();
    const bool isForced = p["forceSync"].asBool();
    if (!isForced && isDeviceOutdated()) {
        Value progress = Value::map({{"lastLogin", farmNotes()["changed"]}});
        for (const char* key : {"xp", "farmLevel", "farmMoney", "farmStars"}) {
            progress.set(key, farm[key]);
        }
        return Value::map({{"progressMobile", progress}});
    }
    Value upload = p["data"]["builder"].clone();
    Value buildEntities = isForced ? Value::list() : player::listAt(farm, "buildEntities");
    Value tasks = isForced ? Value::list() : player::listAt(farm, "tasks");
    for (Value& entity : ValueList(upload["buildEntities"].items())) {
        replaceOrAppend(buildEntities, storedEntityOf(entity), "id");
    }
    for (const Value& task : upload["tasks"].items()) {
        replaceOrAppend(tasks, task, "name");
    }
    player::mergeEntries(upload, farm);
    farm.set("buildEntities", buildEntities);
    farm.set("tasks", tasks);

    Value response = Value::map({{"builder", withoutCounts(farm)}});
    LocalFarmProcessor::instance().updateFromResponse(response, false);
    player::User::instance().updateData(response);
    markDeviceUpToDate();
    return Value::map();
}

}  // namespace

Value farmRecord() {
    return withoutCounts(LocalFarmProcessor::instance().loadLocalData().edit("builder"));
}

std::optional<Value> answerFarmCommand(ServerPlayer& player, const std::string& command, const Value& params) {
    if (command == "builder.get") {
        markDeviceUpToDate();
        return Value::map({{"builder", farmRecord()}});
    }
    if (command == "builder.sync") {
        return syncFarm(params);
    }
    if (!FARM_RULES.contains(command)) {
        return std::nullopt;
    }
    Value response = player.apply(FARM_RULES.at(command)(params));
    return response.isMap() ? response : throw std::runtime_error("the farm's rules refuse " + command);
}

Value withServersFarm(const std::function<Value()>& answer) {
    const Value before = farmRecord();
    Value response = answer();

    std::vector<std::pair<Value, Value>> answeredAndStored;
    for (Value& entity : ValueList(response["builder"]["buildEntities"].items())) {
        answeredAndStored.emplace_back(entity, entities().getFarmBuildingById(textOf(entity["id"])));
    }
    numberNewEntities();
    for (auto& [answered, stored] : answeredAndStored) {
        answered.set("id", stored["id"]);
    }
    withoutCounts(response.edit("builder")).remove("buildEntitiesRemoved");

    if (farmRecord() != before) {
        markOtherDevicesOutdated();
    }
    return response;
}

void setCurrentDevice(const std::string& deviceId) {
    editNotes([&](Value& notes) {
        notes.set("device", deviceId);
        Value devices = player::mapAt(notes, "devices");
        devices.set(deviceId, devices[deviceId].asBool(true));
    });
}

void setDeviceOfSession(std::string_view mark) {
    const Value notes = farmNotes();
    for (const auto& [device, isUpToDate] : notes["devices"].entries()) {
        if (notes["device"] != device && markOfDevice(device) == mark) {
            return setCurrentDevice(device);
        }
    }
}

std::string currentDevice() {
    return farmNotes()["device"].asString();
}

std::string markOfDevice(const std::string& deviceId) {
    return Md5Extension::encode(deviceId).substr(0, 8);
}

}  // namespace game::stand_in
