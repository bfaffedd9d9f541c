#include "tools/standInServer/agreements.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/keepWins.h"
#include "player/offline/recordEditing.h"
#include "player/offline/withChanges.h"
#include "player/time/TimeUtil.h"
#include "tools/standInServer/farmAnswers.h"
#include "tools/standInServer/paidRewards.h"

namespace game::stand_in {

using namespace player;

namespace {

constexpr const char* AGREED = LocalSyncProcessor::AGREED;
constexpr const char* MADE_HERE = LocalSyncProcessor::MADE_HERE;
constexpr const char* ACCOUNT = LocalSyncProcessor::ACCOUNT;

/// The part of a record that is merged by its changes. Levels and the farm have rules of their own, and offers are the
/// server's.
Value possessionsOf(const Value& record) {
    constexpr std::string_view OTHERS[] = {"levels",          "locations",   "builder",       AGREED,
                                           ACCOUNT,           "chests",      "billingAction", "profileType",
                                           "shopProfileType", "adminRewards"};
    Value possessions = Value::map();
    for (const auto& [key, value] : record.entries()) {
        if (std::ranges::count(OTHERS, key) == 0) {
            possessions.set(key, value.clone());
        }
    }
    return withoutSyncMarks(possessions);
}

Value possessionsHere() {
    return possessionsOf(LocalUserProcessor::instance().getUser());
}

// The states.

constexpr const char* AGREEMENTS = "agreements";

/// A map of the "last" number and of "devices": for each the states that it may have, as {"number", "record"}, the
/// latest last. It has an earlier one while a reply is under way, and goes on with that if the reply is lost.
Value agreements() {
    Value saved = M3Repository::getInstance().localDataUtil().getSavedResponse(AGREEMENTS);
    return saved.isMap() ? saved : Value::map();
}

Value statesOfDevice(Value agreements) {
    return listAt(mapAt(agreements, "devices"), currentDevice());
}

/// Adds what the device has once it gets the reply, and tells it the number. That is never used twice, not even by a
/// server that goes on from a backup.
void agreeOn(const Value& record, Value agreements, ServerPlayer& player, Value reply) {
    constexpr size_t MOST_LOST_REPLIES = 5;
    const int64_t number = std::max(agreements["last"].asInt64() + 1, TimeUtil::instance().wholeServerSeconds());
    agreements.set("last", number);
    Value states = statesOfDevice(agreements);
    states.append(Value::map({{"number", number}, {"record", record}}));
    if (states.size() > MOST_LOST_REPLIES) {
        states.editItems().erase(states.editItems().begin());
    }
    Value agreed = LocalUserProcessor::instance().getUser()[AGREED].clone();
    agreed = agreed.isMap() ? agreed : Value::map();
    agreed.remove(MADE_HERE);
    agreed.set(player.userId(), number);
    reply.set(AGREED, agreed);
}

/// The number of the state from which the device has gone on, or what stands for it in a player whom the device has
/// made. Null in an upload of an older version, which may have kept a number without following what came later.
const Value& stateNamedBy(const Value& upload, ServerPlayer& player) {
    return upload[AGREED][upload.has(ACCOUNT) ? player.userId() : MADE_HERE];
}

/// Null if it is unknown. The device may have got its data from another one.
Value findState(const Value& agreements, const Value& number) {
    Value found;
    if (number.isNull() || number == 0) {
        return found;
    }
    for (const auto& [device, states] : agreements["devices"].entries()) {
        for (const Value& state : states.items()) {
            if (state["number"] == number && (found.isNull() || device == currentDevice())) {
                found = state["record"];
            }
        }
    }
    return found.clone();
}

/// What a device has that has taken over a reply.
Value withReply(const Value& record, const Value& reply) {
    Value result = record.clone();
    for (const std::string_view key : LocalUserProcessor::instance().getUserUpdateField()) {
        if (key == AGREED || !hasUsableEntry(reply, key)) {
            continue;
        }
        if (result[key].isMap() && reply[key].isMap()) {
            mergeEntries(reply[key].clone(), result.edit(key));
        } else {
            result.set(key, reply[key].clone());
        }
    }
    return result;
}

/// Adds to the diff what the device lacks. Its levels are missing only if it has begun anew.
void addDifferences(const Value& upload, ServerPlayer& player, Value diff) {
    const Value here = possessionsHere();
    const Value uploaded = possessionsOf(upload);
    for (const std::string_view key : LocalUserProcessor::instance().getUserUpdateField()) {
        const bool isNews = here[key] != uploaded[key] && (here[key].size() > 0 || uploaded.has(key));
        if (key != AGREED && here.has(key) && isNews) {
            diff.set(key, here[key].clone());
        }
    }
    if (const Value record = player.record(); upload[AGREED].has(MADE_HERE) && keepWins(record, upload.clone())) {
        diff.set("levels", record["levels"].clone());
        diff.set("locations", record["locations"].clone());
    }
}

void noteUpload(const Value& upload, ServerPlayer& player, Value agreements, Value response) {
    const Value uploaded = possessionsOf(upload);
    const Value& number = stateNamedBy(upload, player);
    statesOfDevice(agreements).editItems() = {Value::map({{"number", number}, {"record", uploaded}})};
    Value diff = response["diff"].isMap() ? response.edit("diff") : Value::map();
    addDifferences(upload, player, diff);
    const bool needsNumber = !number.isNull() && number.asInt64() == 0;
    if (diff.size() > 0 || needsNumber) {
        agreeOn(withReply(uploaded, diff), agreements, player, diff);
        response.set("diff", diff);
    }
}

/// The device has taken over the reply, unless it had answered the command by itself.
void noteReply(bool isTaken, ServerPlayer& player, Value agreements, Value response) {
    const ValueList& states = statesOfDevice(agreements).items();
    if (!isTaken || states.empty()) {
        return;
    }
    const Value& record = states.back()["record"];
    if (const Value taken = withReply(record, response); taken != record) {
        agreeOn(taken, agreements, player, response);
    }
}

}  // namespace

Value mergedRecord(ServerPlayer& player, const Value& upload) {
    const Value known = player.record();
    Value common = findState(agreements(), stateNamedBy(upload, player));
    const bool isNewcomer = upload[AGREED].has(MADE_HERE);
    Value merged = common.isMap()
                       ? withChanges(known, withWhatBothHavePaid(common, known, upload), possessionsOf(upload))
                   : isNewcomer && player.hasPlayed() ? known.clone()
                                                      : upload.clone();
    Value agreed = known[AGREED].isMap() ? known[AGREED].clone() : Value::map();
    for (const auto& [account, number] : upload[AGREED].entries()) {
        agreed.set(account, std::max(agreed[account].asInt64(), number.asInt64()));
    }
    agreed.remove(MADE_HERE);
    merged.set(AGREED, agreed);
    return merged;
}

Value withAgreements(ServerPlayer& player, const std::string& command, const Value& params, bool isByBoth,
                     const std::function<Value()>& answer) {
    const Value before = possessionsHere();
    Value response = answer();
    const Value after = possessionsHere();
    const Value known = agreements();
    Value all = known.clone();
    if (command == "user.get") {
        response.remove(ACCOUNT);
        agreeOn(possessionsOf(response), all, player, response);
    } else if (command == "user.sync") {
        noteUpload(params["data"], player, all, response);
    } else {
        for (Value& state : statesOfDevice(all).editItems()) {
            if (isByBoth && before != after) {
                state.set("record", withChanges(state["record"], before, after));
            }
        }
        noteReply(!params.has("ago"), player, all, response);
    }
    if (all != known) {
        M3Repository::getInstance().localDataUtil().updateSavedResponse(AGREEMENTS, all);
    }
    return response;
}

}  // namespace game::stand_in
