#include "tools/standInServer/Agreements.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/keepWins.h"
#include "player/offline/recordEditing.h"
#include "player/offline/withChanges.h"
#include "player/time/TimeUtil.h"
#include "tools/standInServer/ServerPlayer.h"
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

}  // namespace

Agreements::Agreements(ServerPlayer& player)
    : _player(player), _saved(M3Repository::getInstance().localDataUtil().getSavedResponse(STORE_KEY)) {}

void Agreements::processorFlush(bool /*immediately*/) {
    if (std::exchange(_hasChanged, false)) {
        M3Repository::getInstance().localDataUtil().updateSavedResponse(STORE_KEY, _saved);
    }
}

// The states.

ValueList& Agreements::statesOfDevice() {
    _saved = _saved.isMap() ? _saved : Value::map();
    return listAt(mapAt(_saved, "devices"), currentDevice()).editItems();
}

/// Adds what the device has once it gets the reply, and tells it the number. That is never used twice, not even by a
/// server that goes on from a backup.
void Agreements::agreeOn(const Value& record, Value reply) {
    constexpr size_t MOST_LOST_REPLIES = 5;
    ValueList& states = statesOfDevice();
    const int64_t number = std::max(_saved["last"].asInt64() + 1, TimeUtil::instance().wholeServerSeconds());
    _saved.set("last", number);
    states.push_back(Value::map({{"number", number}, {"record", record}}));
    if (states.size() > MOST_LOST_REPLIES) {
        states.erase(states.begin());
    }
    Value agreed = mapAt(LocalUserProcessor::instance().editUser(), AGREED).clone();
    agreed.remove(MADE_HERE);
    agreed.set(_player.userId(), number);
    reply.set(AGREED, agreed);
    _hasChanged = true;
}

/// The number of the state from which the device has gone on, or what stands for it in a player whom the device has
/// made. Null in an upload of an older version, which may have kept a number without following what came later.
const Value& Agreements::numberIn(const Value& upload) const {
    return upload[AGREED][upload.has(ACCOUNT) ? _player.userId() : MADE_HERE];
}

/// Whether the upload is of a player who has never been in this account, such as one whom the device has made anew.
bool Agreements::isStranger(const Value& upload) const {
    const Value& agreed = upload[AGREED];
    return (agreed.has(MADE_HERE) || upload.has(ACCOUNT)) && !agreed.has(_player.userId());
}

/// Null if it is unknown. The device may have got its data from another one.
Value Agreements::findState(const Value& number) const {
    Value found;
    if (number.isNull() || number == 0) {
        return found;
    }
    for (const auto& [device, states] : _saved["devices"].entries()) {
        for (const Value& state : states.items()) {
            if (state["number"] == number && (found.isNull() || device == currentDevice())) {
                found = state["record"];
            }
        }
    }
    return found.clone();
}

// Uploads.

Value Agreements::merged(const Value& upload) const {
    const Value known = _player.record();
    Value common = findState(numberIn(upload));
    if (common.isNull() && isStranger(upload) && _player.hasPlayed()) {
        return known.clone();
    }
    Value merged = common.isNull()
                       ? upload.clone()
                       : withChanges(known, withWhatBothHavePaid(common, known, upload), possessionsOf(upload));
    Value agreed = known[AGREED].isMap() ? known[AGREED].clone() : Value::map();
    for (const auto& [account, number] : upload[AGREED].entries()) {
        agreed.set(account, std::max(agreed[account].asInt64(), number.asInt64()));
    }
    agreed.remove(MADE_HERE);
    merged.set(AGREED, agreed);
    return merged;
}

/// Adds to the diff what the device lacks. Levels are missing only from a stranger.
void Agreements::addDifferences(const Value& upload, Value diff) const {
    const Value here = possessionsHere();
    const Value uploaded = possessionsOf(upload);
    for (const std::string_view key : LocalUserProcessor::instance().getUserUpdateField()) {
        const bool isNews = here[key] != uploaded[key] && (here[key].size() > 0 || uploaded.has(key));
        if (key != AGREED && here.has(key) && isNews) {
            diff.set(key, here[key].clone());
        }
    }
    if (const Value record = _player.record(); isStranger(upload) && keepWins(record, upload.clone())) {
        diff.set("levels", record["levels"].clone());
        diff.set("locations", record["locations"].clone());
    }
}

void Agreements::noteUpload(const Value& upload, Value response) {
    const Value uploaded = possessionsOf(upload);
    const Value& number = numberIn(upload);
    statesOfDevice() = {Value::map({{"number", number}, {"record", uploaded}})};
    _hasChanged = true;
    Value diff = response["diff"].isMap() ? response.edit("diff") : Value::map();
    addDifferences(upload, diff);
    if (diff.size() > 0 || number == 0 || isStranger(upload)) {
        agreeOn(withReply(uploaded, diff), diff);
        response.set("diff", diff);
    }
}

// Commands.

Value Agreements::follow(const std::string& command, const Value& params, bool isByBoth,
                         const std::function<Value()>& answer) {
    const Hold oneSave = LocalGameManager::getInstance().holdFlushes();
    const Value before = possessionsHere();
    Value response = answer();
    if (command == "user.get") {
        response.remove(ACCOUNT);
        agreeOn(possessionsOf(response), response);
        return response;
    }
    if (command == "user.sync") {
        noteUpload(params["data"], response);
        return response;
    }
    ValueList& states = statesOfDevice();
    if (const Value after = possessionsHere(); isByBoth && after != before) {
        for (Value& state : states) {
            state.set("record", withChanges(state["record"], before, after));
        }
        _hasChanged = true;
    }
    // A device that has answered the command by itself doesn't take over the reply.
    if (!params.has("ago") && !states.empty()) {
        const Value known(states.back()["record"]);
        if (const Value taken = withReply(known, response); taken != known) {
            agreeOn(taken, response);
        }
    }
    return response;
}

}  // namespace game::stand_in
