/*
 * Holds the farm's entity maps in one list and keeps it in step with the server. Replies replace
 * the list or merge into it, and commands edit the stored maps in place. A command ends by raising
 * the entity's "sync" and marking the farm as changed. Entities with a positive count are then
 * copied out for sending, and the count goes down either by what was sent or by one per command
 * reply. As ids change on the way, lookups fall back from the id to the computed local id, and
 * then to tag and place.
 */
#include "farm/model/offline/LocalEntityProcessor.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/offline/LocalGameManager.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

namespace {

// Searches through editItems(), so that what the caller sets on the result reaches the list.
// Without a match the result is a null Value, which callers test for.
template <class Predicate>
Value firstEntity(Value& entities, Predicate matches) {
    const auto found = std::ranges::find_if(entities.editItems(), matches);
    return found != entities.editItems().end() ? *found : Value();
}

// Narrowed to float because generateId() formats floats: 12.3f widened to double would print as
// 12.300000190734863, and the id would no longer match "12.3".
float coordinate(const Value& entity, const char* axis) {
    return static_cast<float>(entity[axis].asDouble());
}

/// The id that the device would give the entity as it is now.
std::string localIdOf(const Value& entity) {
    return LocalEntityProcessor::generateId(textOf(entity["tName"]), coordinate(entity, "x"), coordinate(entity, "y"));
}

/// Copies of the list's entries that are maps.
ValueList entitiesOf(const Value& list) {
    ValueList entities;
    for (const Value& entry : list.items()) {
        if (entry.isMap()) {
            // Cloned because the stored maps are edited in place later, which must not alter the
            // reply they came from.
            entities.push_back(entry.clone());
        } else {
            Cc::errorch("EntityProcessor", "An entity is not a map and is ignored");
        }
    }
    return entities;
}

// A negative stored count is first lifted to 0, and the result is held at 0 or above: a count of 1
// with a change of -3 gives 0. As `change` is a double, the sum cannot overflow an int before
// toInt().
void addToEntitySync(Value entity, double change) {
    entity.set("sync", std::max(toInt(std::max(entity["sync"].asInt(), 0) + change), 0));
}

// With an end at 1030 and `now` at 1000 the duration is 30; an end that has passed, or an
// "endTime" of 0, gives 0.
void replaceEndTimeByDuration(Value stage, double now) {
    if (stage.isMap()) {
        stage.set("duration", std::max(stage["endTime"].asDouble() - now, 0.0));
        stage.remove("endTime");
    }
}

}  // namespace

LocalEntityProcessor& LocalEntityProcessor::instance() {
    return LocalFarmProcessor::instance().entityProcessor();
}

// The list.

void LocalEntityProcessor::updateFromResponse(const Value& updatedData) {
    const Value& list = player::listEntry(updatedData["builder"], "buildEntities");
    // Both conditions are needed: "full" without a list must not empty the farm.
    if (list.isList() && updatedData["builder"]["full"].asBool()) {
        setEnteties(list);
        return;
    }
    ValueList& stored = _entities.editItems();
    for (const Value& entity : entitiesOf(list)) {
        // The search runs over `stored` as it grows, so an id that occurs twice in the reply ends
        // up once, with the later map. The whole map is replaced, not merged key by key.
        const auto same =
            std::ranges::find(stored, textOf(entity["id"]), [](const Value& each) { return textOf(each["id"]); });
        if (same != stored.end()) {
            *same = entity;
        } else {
            stored.push_back(entity);
        }
    }
}

void LocalEntityProcessor::setEnteties(const Value& list) {
    clear();
    std::set<std::string> ids;
    for (Value& entity : entitiesOf(list)) {
        // insert() reports true only for an id not seen before, so the first of several entities
        // with one id is kept.
        if (const std::string id = textOf(entity["id"]); ids.insert(id).second) {
            limitEndTimes(entity);
            _entities.append(entity);
        } else {
            Cc::logch(CHANNEL, "remove duplicate entity:" + id);
        }
    }
    Cc::logch(CHANNEL, fmt::format("setEnteties : count(entities) == {}", _entities.size()));
}

// For "barn" at 12.5 and 7.5 this gives "barn_12.5_7.5". The name is part of the id, so an upgrade
// changes it.
std::string LocalEntityProcessor::generateId(std::string_view name, float x, float y) {
    return fmt::format("{}_{}_{}", name, x, y);
}

// Returns the map inside the list, so the caller can go on filling it. An "endTime" of 0 with an
// empty "utName" means that nothing is being built. The change is not counted here; callers do so
// through answerWith() or incrementSync().
Value LocalEntityProcessor::constructEntity(std::string_view name, float x, float y, int r) {
    const std::string id = generateId(name, x, y);
    _entities.append(Value::map({{"id", id},
                                 {"local_id", id},
                                 {"tName", name},
                                 {"x", x},
                                 {"y", y},
                                 {"r", r},
                                 {"endTime", 0},
                                 {"utName", ""},
                                 {"params", Value::map()}}));
    return _entities.editItems().back();
}

Value LocalEntityProcessor::getFarmBuildingById(std::string_view id) {
    // An empty id could otherwise match an entity that has no "local_id".
    if (id.empty()) {
        return {};
    }
    Value found = firstEntity(
        _entities, [id](const Value& each) { return textOf(each["id"]) == id || textOf(each["local_id"]) == id; });
    // A second pass, so that a stored id anywhere in the list wins over a computed one. It finds
    // entities whose "local_id" is absent or dates from before an upgrade.
    return found.isMap() ? found : firstEntity(_entities, [id](const Value& each) { return localIdOf(each) == id; });
}

Value LocalEntityProcessor::getFarmBuildingByName(std::string_view name) {
    return firstEntity(_entities, [name](const Value& each) { return each["tName"] == name; });
}

// Only "tName", "x" and "y" of the target are read, so build() can pass a map with just these. A
// name without a record matches nothing.
Value LocalEntityProcessor::getSimilarBuilding(const Value& target) {
    const EntityDOManager& records = FarmGameConfig::instance().buildingInfo;
    const BuildingDO* const wanted = records.getByName(textOf(target["tName"]));
    return firstEntity(_entities, [&](const Value& each) {
        const BuildingDO* const info = records.getByName(textOf(each["tName"]));
        return wanted && info && info->tag == wanted->tag && coordinate(each, "x") == coordinate(target, "x") &&
               coordinate(each, "y") == coordinate(target, "y");
    });
}

// Changes that the server has not confirmed.

void LocalEntityProcessor::incrementSync(Value entity) {
    addToEntitySync(entity, 1);
    _farmProcessor.makeChanged();
}

bool LocalEntityProcessor::needSync() const {
    return std::ranges::any_of(_entities.items(), [](const Value& entity) { return entity["sync"].asInt() > 0; });
}

void LocalEntityProcessor::addSyncData(Value& builder, bool full) const {
    // Whole seconds, like the starts that beginStage() is given.
    const double now = std::trunc(player::TimeUtil::instance().serverTimeSeconds());
    Value copies;
    for (const Value& entity : _entities.items()) {
        if (!full && entity["sync"].asInt() <= 0) {
            continue;
        }
        Value copy = entity.clone();
        replaceEndTimeByDuration(copy, now);
        // A local id travels as "fakeId", and makeSynced() looks for it under that key.
        if (const std::string id = textOf(copy["id"]); FarmBuildingID::isFakeID(id)) {
            copy.remove("id");
            copy.set("fakeId", id);
        }
        // The ValueList copies the handles and not the maps, so the edits land in `copy`, while
        // the stored contracts keep their "endTime".
        for (Value& contract : ValueList(copy["params"]["contracts"].items())) {
            replaceEndTimeByDuration(contract, now);
        }
        copies.append(copy);
    }
    // `copies` becomes a list with the first append. With nothing to send the builder gets no
    // "buildEntities" at all.
    if (copies.isList()) {
        builder.set("buildEntities", copies);
    }
}

void LocalEntityProcessor::makeSynced(const Value& sentBuilder) {
    for (const Value& sent : sentBuilder["buildEntities"].items()) {
        Value byId = getFarmBuildingById(textOf(sent[sent.has("fakeId") ? "fakeId" : "id"]));
        if (Value entity = byId.isMap() ? byId : getSimilarBuilding(sent); entity.isMap()) {
            // Subtracts what was sent instead of setting 0, so changes made in the meantime stay
            // pending: 2 sent and 3 counted by now leaves 1.
            addToEntitySync(entity, -sent["sync"].asDouble());
        }
    }
}

void LocalEntityProcessor::receivedEntityResponse(const Value& data) {
    for (const Value& received : data["response"]["builder"]["buildEntities"].items()) {
        const std::string id = textOf(received["id"]);
        Value entity = getFarmBuildingById(id);
        if (entity.isNull()) {
            // The server's number may be new to the device, so the id is worked out from the name
            // and place in the reply.
            entity = getFarmBuildingById(localIdOf(received));
        }
        if (entity.isNull()) {  // it may have been upgraded since, under another local id
            entity = getSimilarBuilding(received);
        }
        if (entity.isNull()) {
            Cc::errorch(CHANNEL, "Enitity with id " + id + " not found");
            continue;
        }
        // The server's id replaces the local one both in FarmUser and in the stored map.
        // "local_id" stays, so commands made with the old id still find the entity.
        if (const std::string ownId = textOf(entity["id"]); ownId != id && !FarmBuildingID::isFakeID(id)) {
            FarmUser::instance().fixEntityId(ownId, id);
            entity.set("id", id);
        }
        // During a sync makeSynced() subtracts the whole count that was sent. Subtracting here too
        // would count one change twice and could hide a newer one.
        if (!_farmProcessor.syncInProgress()) {
            addToEntitySync(entity, -1);
        }
        _farmProcessor.makeChanged();
    }
}

// What all answers share.

Value LocalEntityProcessor::makeAnswer(Value builder) {
    Value response = Value::map({{"builder", std::move(builder)}});
    player::LocalGameManager::getInstance().addCommonDataToEmulatedResponse(response);
    return response;
}

Value LocalEntityProcessor::answerWith(Value entity, const std::string& formerId) {
    // Counted before the answer is built, so the entity in it already carries the new "sync".
    incrementSync(entity);
    Value builder = Value::map({{"buildEntities", Value::list({entity})}});
    // The entity now goes by another id, so the answer also names the one to drop.
    if (!formerId.empty()) {
        builder.set("buildEntitiesRemoved", Value::list({formerId}));
    }
    return makeAnswer(builder);
}

player::RewardData LocalEntityProcessor::rewardOf(std::vector<player::RewardItem> items) {
    player::RewardData reward;
    reward.addAction({player::RewardAction::FINISH, {player::RewardRoll{std::move(items)}}});
    return reward;
}

// The cost is a reward item with a negative count: taking 3 is an item of -3. A negative `count`
// is refused, since it would add goods instead.
bool LocalEntityProcessor::take(const std::string& item, int count) {
    return count >= 0 &&
           player::RewardManager::getInstance().processDrop(rewardOf({{item, -count}}), player::RewardAction::FINISH);
}

}  // namespace game::farm
