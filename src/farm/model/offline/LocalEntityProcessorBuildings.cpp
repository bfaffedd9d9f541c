// The local answers of constructions and contracts.
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/LocalEffectProcessor.h"
#include "farm/model/offline/LocalEntityProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

using player::listAt;
using player::mapAt;
using player::RewardAction;
using player::RewardManager;

namespace {

// The time can have a fraction. Starts of stages are truncated to whole seconds, while
// limitEndTimes() rounds up.
double serverNow() {
    return player::TimeUtil::instance().serverTimeSeconds();
}

/// The record that the entity's "tName" or "utName" names; null where there is none.
const BuildingDO* recordOf(const Value& entity, const char* key) {
    // Called with "utName", this is also the test for a running construction: finish() empties the
    // name, and then there is no record.
    return FarmGameConfig::instance().buildingInfo.getByName(textOf(entity[key]));
}

/// The configuration of an entry of a queue; null where there is none.
const ContractData* contractOf(const Value& entry) {
    return FarmGameConfig::instance().listContractsData.getByName(textOf(entry["contract"]));
}

/// Null where there has been no contract yet.
Value queueOf(Value entity) {
    return entity.edit("params").edit("contracts");
}

/// Null for an index outside the queue.
Value queueEntry(Value entity, int index) {
    return index >= 0 ? queueOf(entity).edit(static_cast<size_t>(index)) : Value();
}

/// Sets the end of a construction or a contract, as the effects shorten it, and counts their use.
template <class Record>
void beginStage(Value stage, double start, const Record& record) {
    // The length must be worked out before the use is counted. A use can start an effect's
    // cooldown, and the effect would then no longer shorten this very stage. A start at 1000 with
    // 60 seconds cut to 45 ends at 1045.
    stage.set("endTime", start + LocalEffectProcessor::getStageLength(record.stageLength, record.effects));
    LocalEffectProcessor::usedEffects(record.effects, stage);
}

/// Grants the yield of a construction or a contract, and what the effects that it began with add.
void rewardStage(Value stage, const player::RewardData& reward) {
    // clearEffects() comes last because processDrop() reads the effects from the stage's list.
    RewardManager::getInstance().processDrop(reward, RewardAction::FINISH);
    LocalEffectProcessor::processDrop(reward, RewardAction::FINISH, stage);
    LocalEffectProcessor::clearEffects(stage);
}

// Unlike queueOf(), this also serves an entity that has had no contract yet. The caller chooses
// the start: the present, or the end of the contract before it.
void enqueue(Value entity, const ContractData& contract, double start) {
    Value entry = Value::map({{"contract", contract.name}});
    beginStage(entry, std::trunc(start), contract);
    listAt(mapAt(entity, "params"), "contracts").append(entry);
}

/// The contract that a factory runs by itself; null for all others.
const ContractData* autoContractOf(const BuildingDO* info) {
    // Only the first configured contract is ever run this way.
    return info && info->autoFactory() && !info->contracts.empty() ? info->contracts.front() : nullptr;
}

/// Ends the queue's entry at that time. The later ones move up, and keep the lengths and the effects that they have.
void boostContractTime(Value entity, int index, double time) {
    // The index must be inside the queue, which callers check first. With ends at 100, 160 and
    // 220, ending entry 0 at 40 saves 60 and gives 40, 100 and 160. Earlier entries are not
    // touched.
    Value boosted = queueEntry(entity, index);
    const double saved = boosted["endTime"].asDouble() - time;
    boosted.set("endTime", time);
    Value queue = queueOf(entity);
    for (size_t later = static_cast<size_t>(index) + 1; later < queue.size(); ++later) {
        Value entry = queue.edit(later);
        entry.set("endTime", entry["endTime"].asDouble() - saved);
    }
}

/// A negative multiplier, which a price table with one row gives, would turn the price into a gain.
bool payBoost(const player::RewardData& reward, int multiplier, bool tutorial) {
    // In the tutorial the boost is free and the multiplier is not looked at. Otherwise the
    // multiplier scales the BOOST action, and a failed payment refuses the boost.
    return tutorial ||
           (multiplier >= 0 && RewardManager::getInstance().processDrop(reward, FarmAction::BOOST, multiplier));
}

double boosterTimeOf(const std::string& item) {
    // The record is used without a null check, so isUsableBooster() must have accepted the item
    // before.
    return FarmGameConfig::instance().buildingInfo.getByName(item)->params.getParam("boosterTime").asDouble();
}

/// The style that the player has picked for a decoration; empty where there is none.
std::string chosenStyle(const Value& entity) {
    // The choice is read from FarmUser's building and not from the entity's map. It is found by
    // the entity's current id, so this has to be called before that id changes.
    const Ref<FarmBuilding> building = FarmUser::instance().getFarmBuildingById(textOf(entity["id"]));
    return building && building->params.style ? building->params.style->value : "";
}

}  // namespace

// The full configured lengths serve as limits, without the effects, which only shorten a stage.
// Rounding the time up keeps a stage that has just begun from being cut.
void LocalEntityProcessor::limitEndTimes(Value entity) {
    const auto limit = [](Value stage, double latest) {
        if (stage["endTime"].asDouble() > latest) {
            stage.set("endTime", latest);
        }
    };
    const double now = std::ceil(serverNow());
    if (const BuildingDO* const target = recordOf(entity, "utName")) {
        limit(entity, now + target->stageLength);
    }
    // Contracts run one after another, so the limit grows along the queue: at 1000, with lengths
    // of 60 and 30, the latest ends are 1060 and 1090. An entry without a configuration is left as
    // it is and adds nothing.
    double latest = now;
    for (Value& entry : ValueList(queueOf(entity).items())) {
        if (const ContractData* const contract = contractOf(entry)) {
            limit(entry, latest += contract->stageLength);
        }
    }
}

// Constructions.

Value LocalEntityProcessor::startBuild(const FarmBuildingID* id, const BuildingDO& info) {
    auto [entity, formerId] = build(id, info);
    return entity.isNull() ? Value() : answerWith(entity, formerId);
}

Value LocalEntityProcessor::grantBuilding(const BuildingDO& info) {
    Value entity = build(nullptr, info).entity;
    if (entity.isMap()) {
        // The surrounding command makes the answer, so answerWith() is not called and the change
        // has to be counted here.
        incrementSync(entity);
    }
    return entity;
}

// Shared by startBuild() and grantBuilding(). The steps are: find the target, refuse what cannot
// start, pay, place a new entity if there was no id, and begin the stage. An empty result means a
// refusal.
auto LocalEntityProcessor::build(const FarmBuildingID* id, const BuildingDO& info) -> BuiltEntity {
    // A slot is placed under its own name, but what gets built on it, and paid for, is its
    // upgrade.
    const BuildingDO* const target = info.type == EntityType::TYPE_SLOT ? info.upgradeDO : &info;
    // Without an id the configured place must be free of any entity with the same tag, whatever
    // its level.
    Value entity =
        id ? getFarmBuildingById(id->id)
           : getSimilarBuilding(Value::map({{"tName", info.name}, {"x", info.initalX}, {"y", info.initalY}}));
    // A repeated command would pay again, for a construction that runs or is done.
    const bool canStart =
        id ? entity.isMap() && !recordOf(entity, "utName") && recordOf(entity, "tName") != target : entity.isNull();
    // Payment stands last in the condition, so a refusal for another reason costs nothing. The
    // entity is created only afterwards, so a failed payment leaves no trace in the list.
    if (!target || !canStart || !RewardManager::getInstance().processDrop(target->reward, FarmAction::CREATE)) {
        return {};
    }
    if (!id) {
        entity = constructEntity(info.name, info.initalX, info.initalY, info.initalR);
    }
    // "tName" keeps the present building until finish() moves the target's name into it.
    entity.set("utName", target->name);
    beginStage(entity, std::trunc(serverNow()), *target);
    // The stage has begun even for these, so the use of effects is counted; finish() then sets the
    // end back to 0.
    const bool isInstant = target->params.isSet("autoFinish") || target->type == EntityType::TYPE_CHARACTER;
    return isInstant ? finish(entity, *target) : BuiltEntity{entity};
}

Value LocalEntityProcessor::finishBuild(const FarmBuildingID& id) {
    Value entity = getFarmBuildingById(id.id);
    // An unknown id gives a null entity and so no record, which means that this one check covers
    // both a missing entity and one with nothing to finish.
    const BuildingDO* const info = recordOf(entity, "utName");
    return info ? answerWith(entity, finish(entity, *info).formerId) : Value();
}

// Turns the entity into its target: name, id, first automatic contract and style, and then the
// reward. `formerId` is filled only when a local id has been replaced.
auto LocalEntityProcessor::finish(Value entity, const BuildingDO& info) -> BuiltEntity {
    // Read before the id is regenerated below, as FarmUser is asked by the id.
    const std::string style = chosenStyle(entity);
    entity.set("tName", info.name);
    entity.set("utName", {});
    entity.set("endTime", 0);
    std::string formerId;
    // A local id contains the name and has to follow it: "hut1_4_5" becomes "hut2_4_5". A number
    // from the server stays.
    if (FarmBuildingID::isFakeID(textOf(entity["id"]))) {
        formerId = textOf(entity["id"]);
        entity.set("id", generateId(info.name, static_cast<float>(entity["x"].asDouble()),
                                    static_cast<float>(entity["y"].asDouble())));
    }
    // An upgraded factory may still have its contract in the queue, and must not get a second one.
    if (const ContractData* const contract = autoContractOf(&info); contract && queueEntry(entity, 0).isNull()) {
        enqueue(entity, *contract, serverNow());
    }
    if (!style.empty()) {
        mapAt(entity, "params").set("style", style);
        // Listed as owned too, so that buildStyle() does not charge for it when it is picked
        // again.
        mapAt(entity, "params").set("styles", Value::list({style}));
    }
    // Rewards come last, when the entity is in its final state, because they may place further
    // buildings through grantBuilding().
    rewardStage(entity, info.reward);
    return {entity, formerId};
}

Value LocalEntityProcessor::buildStyle(const FarmBuildingID& id) {
    Value entity = getFarmBuildingById(id.id);
    // The command carries no style; it takes the one that FarmUser's building already has.
    const std::string style = chosenStyle(entity);
    if (entity.isNull() || style.empty()) {
        return {};
    }
    Value params = mapAt(entity, "params");
    params.set("style", style);
    // The price applies only to a style not yet in "styles". Going back to an owned one just
    // changes "style".
    if (Value owned = listAt(params, "styles"); std::ranges::count(owned.items(), Value(style)) == 0) {
        RewardManager::getInstance().processDrop(FarmGameConfig::instance().buildingStyles, "changeStyle");
        owned.append(style);
    }
    // The change is counted, but the answer carries no entity.
    incrementSync(entity);
    return makeAnswer();
}

Value LocalEntityProcessor::buildName(const FarmBuildingID& id, std::string_view name) {
    Value entity = getFarmBuildingById(id.id);
    if (entity.isNull()) {
        return {};
    }
    mapAt(entity, "params").set("name", name);
    return answerWith(entity);
}

Value LocalEntityProcessor::boostBuild(const FarmBuildingID& id, int multiplier, bool tutorial) {
    Value entity = getFarmBuildingById(id.id);
    const BuildingDO* const info = recordOf(entity, "utName");
    // An end of 0 means that the wait is already over, so a repeated boost is refused before it is
    // paid for.
    if (!info || entity["endTime"] == 0 || !payBoost(info->boostReward(), multiplier, tutorial)) {
        return {};
    }
    // Only the wait ends here. "utName" stays, and finishBuild() completes the construction.
    entity.set("endTime", 0);
    return answerWith(entity);
}

Value LocalEntityProcessor::useBoostBuild(const FarmBuildingID& id, const std::string& item) {
    Value entity = getFarmBuildingById(id.id);
    // This check must come before boosterTimeOf(), which relies on the item having a record.
    if (!isUsableBooster("useBoostBuild", item, BuildingBoosterType::BUILD_BOOSTER) || !recordOf(entity, "utName")) {
        return {};
    }
    // The end may fall into the past, which counts as finished; addSyncData() sends it as a
    // duration of 0.
    entity.set("endTime", entity["endTime"].asDouble() - boosterTimeOf(item));
    take(item, 1);
    return answerWith(entity);
}

bool LocalEntityProcessor::isUsableBooster(std::string_view operation, const std::string& item, std::string_view type) {
    const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(item);
    std::string problem;
    // The checks build on each other: `info` must exist before its type is read in the last one.
    // Only the first problem is logged, with the operation in front.
    if (!info || !info->params.isSet("isBooster")) {
        problem = "resource DO not found: " + item;
    } else if (!FarmUser::instance().inventory().hasItemName(item)) {
        problem = "don't have resource in inventory: " + item;
    } else if (const std::string_view own =
                   BuildingBoosterType::fromString(info->params.getParam("boosterType").asString());
               own != type) {
        problem = fmt::format("can not use for {} resource: {} with type: {}",
                              type == BuildingBoosterType::BUILD_BOOSTER ? "build" : "contract", item, own);
    }
    if (!problem.empty()) {
        Cc::errorch(CHANNEL, fmt::format("{} {}", operation, problem));
    }
    return problem.empty();
}

// Contracts.

Value LocalEntityProcessor::buySlot(const FarmBuildingID& id) {
    Value entity = getFarmBuildingById(id.id);
    const BuildingDO* const info = recordOf(entity, "tName");
    if (!info) {
        return {};
    }
    // "slotsCount" is the total and not the number bought. With a minimum of 2 and nothing stored,
    // the first purchase gives 3 and is priced by "buySlot3".
    const int slots = clampedSum(std::max(entity["params"]["slotsCount"].asInt(), info->minSlots()), 1);
    const std::string action = fmt::format("buySlot{}", slots);
    if (!RewardManager::getInstance().processDrop(info->getBuySlotReward(action), action)) {
        return {};
    }
    mapAt(entity, "params").set("slotsCount", slots);
    return answerWith(entity);
}

Value LocalEntityProcessor::startContract(const FarmBuildingID& id, std::string_view name, bool tutorial) {
    Value entity = getFarmBuildingById(id.id);
    const ContractData* const contract = FarmGameConfig::instance().listContractsData.getByName(name);
    // The contract's price is the last condition, so an unknown entity or contract costs nothing.
    // In the tutorial nothing is paid.
    if (entity.isNull() || !contract ||
        (!tutorial && !RewardManager::getInstance().processDrop(contract->reward, FarmAction::CREATE))) {
        return {};
    }
    const ValueList& queue = entity["params"]["contracts"].items();
    // A contract waits for the one before it: at 1000, with the last one ending at 1060, a length
    // of 30 gives an end of 1090. If the last has ended already, or the queue is empty, it starts
    // now.
    enqueue(entity, *contract, std::max(serverNow(), queue.empty() ? 0 : queue.back()["endTime"].asDouble()));
    return answerWith(entity);
}

Value LocalEntityProcessor::finishContract(const FarmBuildingID& id, int index) {
    Value entity = getFarmBuildingById(id.id);
    // `entry` keeps the contract's map after it leaves the queue, as the reward below still needs
    // its name and its effects.
    Value entry = queueEntry(entity, index);
    if (entry.isNull()) {
        return {};
    }
    Value queue = queueOf(entity);
    // The index is in range here, since queueEntry() has returned an entry for it.
    queue.editItems().erase(queue.editItems().begin() + index);
    // An automatic factory goes on with its first contract at once, whichever contract has been
    // finished.
    if (const ContractData* const next = autoContractOf(recordOf(entity, "tName"))) {
        enqueue(entity, *next, serverNow());
    }
    // A contract that is no longer configured only frees its slot.
    if (const ContractData* const contract = contractOf(entry)) {
        rewardStage(entry, contract->reward);
    }
    return answerWith(entity);
}

Value LocalEntityProcessor::boostContract(const FarmBuildingID& id, int index, int multiplier, bool tutorial) {
    Value entity = getFarmBuildingById(id.id);
    // An index outside the queue gives a null entry and therefore no contract, so it is refused
    // before payment.
    const ContractData* const contract = contractOf(queueEntry(entity, index));
    if (!contract || !payBoost(contract->boostReward(), multiplier, tutorial)) {
        return {};
    }
    boostContractTime(entity, index, serverNow());
    return answerWith(entity);
}

Value LocalEntityProcessor::useBoostContract(const FarmBuildingID& id, int index, const std::string& item) {
    Value entity = getFarmBuildingById(id.id);
    const Value entry = queueEntry(entity, index);
    if (!isUsableBooster("useBoostContract", item, BuildingBoosterType::CONTRACT_BOOSTER) || !entry.isMap()) {
        return {};
    }
    // The end is held at the present, so that later contracts gain only the time really saved.
    // With an end at 1100, a booster of 300 and the time at 1000, they move up by 100 and not by
    // 300.
    boostContractTime(entity, index, std::max(entry["endTime"].asDouble() - boosterTimeOf(item), serverNow()));
    take(item, 1);
    return answerWith(entity);
}

}  // namespace game::farm
