// The placed entities of the offline farm, and the local answers of the farm's commands.
//
// An entity is a map in the server's form. One that the device has made gets the local id NAME_X_Y, also kept under
// "local_id", until the reply to one of its commands brings the server's number.
#pragma once

#include <string>
#include <string_view>

#include "farm/model/user/FarmBuilding.h"

namespace game::farm {

class LocalFarmProcessor;

class LocalEntityProcessor {
public:
    explicit LocalEntityProcessor(LocalFarmProcessor& farmProcessor) : _farmProcessor(farmProcessor) {}

    /// That of the application's LocalFarmProcessor.
    static LocalEntityProcessor& instance();

    // The list: LocalEntityProcessor.cpp. Entities are handed out as the stored maps themselves, or as null.

    const Value& toJson() const { return _entities; }
    void clear() { _entities = Value::list(); }
    /// Takes the entities of a reply: in place of all when its "builder" has "full", else in place of those with their
    /// ids. A reply without a list changes nothing.
    void updateFromResponse(const Value& updatedData);

    static std::string generateId(std::string_view name, float x, float y);
    /// Also finds an entity by a local id that the server's has replaced since the command was made.
    Value getFarmBuildingById(std::string_view id);
    Value getFarmBuildingByName(std::string_view name);
    /// The entity at the same place with the same tag, whatever its level.
    Value getSimilarBuilding(const Value& target);

    // The "sync" of an entity counts its changes that the server has not confirmed. It is never below 0.

    bool needSync() const;
    /// Adds copies of the changed entities, or of all, with the seconds left, "duration", in place of each "endTime".
    void addSyncData(Value& builder, bool full) const;
    void makeSynced(const Value& sentBuilder);
    /// Takes the server's reply to a command that was answered on the device.
    void receivedEntityResponse(const Value& data);

    // Each answer applies its command and returns the "response" that the server would send. Null refuses the command,
    // and nothing has changed then.

    // Constructions and contracts: LocalEntityProcessorBuildings.cpp.

    /// Without an id it places a new entity.
    Value startBuild(const FarmBuildingID* id, const BuildingDO& info);
    /// As startBuild() for a building among the rewards, within another answer. Returns the entity.
    Value grantBuilding(const BuildingDO& info);
    Value finishBuild(const FarmBuildingID& id);
    Value buildStyle(const FarmBuildingID& id);
    Value buildName(const FarmBuildingID& id, std::string_view name);
    Value boostBuild(const FarmBuildingID& id, int multiplier, bool tutorial);
    Value useBoostBuild(const FarmBuildingID& id, const std::string& item);
    Value buySlot(const FarmBuildingID& id);
    Value startContract(const FarmBuildingID& id, std::string_view name, bool tutorial);
    Value finishContract(const FarmBuildingID& id, int index);
    Value boostContract(const FarmBuildingID& id, int index, int multiplier, bool tutorial);
    Value useBoostContract(const FarmBuildingID& id, int index, const std::string& item);

    // The market, the storage and the rest: LocalEntityProcessorTrade.cpp. A `state` is JSON text.

    Value marketUpdate(const FarmBuildingID& id, std::string_view state);
    /// Pays the reward's action, and then stores the state.
    Value marketPay(const FarmBuildingID& id, std::string_view state, const player::RewardData& reward,
                    std::string_view action);
    Value marketBuyResource(const FarmBuildingID& id, std::string_view state, const player::RewardData& lotReward);
    Value marketSellResourcesPack(const FarmBuildingID& id, std::string_view state,
                                  const player::RewardData& orderReward);
    static Value storageSellResource(const std::string& name, int count);
    static Value storageSellResourceV1(const std::string& name, int count, int price);
    static Value userEnlargeInventory();
    static Value buyResources(const player::RewardData& rewardData);
    static Value buyResourcesV1(const Value& items, int coins);
    Value collectionComplete(const std::string& name);
    static Value useActiveEffect(std::string_view name);
    static Value setSkin(const Value& skin);

    /// A response with this "builder", the player's values, and what has been dropped.
    static Value makeAnswer(Value builder = Value::map());

private:
    static constexpr const char* CHANNEL = "EntityProcessor";

    struct BuiltEntity {
        Value entity;
        /// The local id that it had before its construction was finished; empty where the id has stayed.
        std::string formerId = {};
    };

    void setEnteties(const Value& list);
    /// Ends constructions and contracts no later than if they began now. Else those that were begun while the device's
    /// clock was ahead would take for as long.
    static void limitEndTimes(Value entity);
    Value constructEntity(std::string_view name, float x, float y, int r);
    void incrementSync(Value entity);
    /// Counts a change of the entity, and makes the response that carries it.
    Value answerWith(Value entity, const std::string& formerId = {});

    BuiltEntity build(const FarmBuildingID* id, const BuildingDO& info);
    BuiltEntity finish(Value entity, const BuildingDO& info);
    static bool isUsableBooster(std::string_view operation, const std::string& item, std::string_view type);

    /// A reward whose action "finish" has just these items.
    static player::RewardData rewardOf(std::vector<player::RewardItem> items);
    /// Takes goods out of the inventory; false when there are too few.
    static bool take(const std::string& item, int count);

    LocalFarmProcessor& _farmProcessor;
    Value _entities = Value::list();
};

}  // namespace game::farm
