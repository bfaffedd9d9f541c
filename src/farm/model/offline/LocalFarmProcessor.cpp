/*
 * Keeps the farm in memory, swaps it into user data in place of the server's, saves it as one
 * record and prepares its upload. A builder with "full" passes through updateFromResponse(), which
 * sets _loaded; before that, processorFlush() writes nothing and needSync() is false. Updates and
 * confirmed uploads set _changed, and the next flush then writes toRecord(). An upload runs from
 * beginSync() to makeSynced(), with _dataUnderWay holding what was sent in between.
 */
#include "farm/model/offline/LocalFarmProcessor.h"

#include "farm/model/offline/FarmLocalUserModule.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/checkedEntries.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/User.h"
#include "shell/Repository.h"

namespace game::farm {

using player::User;

namespace {

constexpr const char* MAKESHIFT = player::LocalUserProcessor::MAKESHIFT;

// The template is a whole reply, so the farm lies under "response" and then "builder".
Value newFarm() {
    const services::LocalDataUtil& replies = shell::Repository::getInstance()->localDataUtil();
    return replies.getSavedResponse("user.template").edit("response").edit("builder");
}

}  // namespace

LocalFarmProcessor& LocalFarmProcessor::instance() {
    return context::AppContext::get<LocalFarmProcessor>();
}

// Loading and saving.

void LocalFarmProcessor::loadFromResponse(Value& data) {
    const Value stored = loadLocalData();
    Cc::logch("FarmProcessor", stored.isNull() ? "Load farm from server" : "Load farm from local storage");
    const bool isMakeshift = stored["builder"][MAKESHIFT].asBool();
    // A real stored farm wins over the server's. A makeshift one gives way as soon as the server
    // has sent a builder map, and is used again where it has not.
    if (!stored.isNull() && !(isMakeshift && data["builder"].isMap())) {
        data.set("builder", stored["builder"]);
    }
    // A real farm that is already in memory isn't parsed again: being full, it would call
    // abandonSync(), and the upload under way could no longer be confirmed.
    if (!_loaded || isMakeshift) {
        updateFromResponse(data, false);
    }
}

void LocalFarmProcessor::updateFromResponse(Value& updatedData, bool /*isLocal*/) {
    Value builder = updatedData.edit("builder");
    if (player::mapEntry(updatedData, "builder").isNull()) {
        return;
    }
    FarmLocalUserModule& userProcessor = FarmLocalUserModule::instance();
    const bool isFull = builder["full"].asBool();
    if (isFull || builder["force"].asBool()) {
        userProcessor.loadFromResponse(updatedData);
    }
    _entityProcessor.updateFromResponse(updatedData);
    _changed = true;
    if (isFull) {
        _loaded = true;
        // Read anew from each full farm, so one that comes without the mark ends the makeshift
        // state.
        _isMakeshift = builder[MAKESHIFT].asBool();
        // What is under way was taken from the farm just replaced, so its confirmation mustn't
        // lower the counts of the new one.
        abandonSync();
        User::instance().tasks().parse(player::listEntry(builder, "tasks"));
        builder.set("buildEntities", _entityProcessor.toJson().clone());  // the model must get those that were kept
    }
}

void LocalFarmProcessor::updateSavedUser(Value& userData) {
    if (const Value stored = loadLocalData(); !stored.isNull()) {
        userData.set("builder", stored["builder"]);
    } else if (!player::LocalSyncProcessor::instance().isMarkLost()) {
        Value builder = userData.edit("builder");  // that of an old login
        if (!builder.isMap()) {
            userData.set("builder", builder = newFarm());
        }
        // The mark keeps needSync() false and lets loadFromResponse() prefer the server's farm
        // later on.
        builder.set(MAKESHIFT, true);
    }
}

void LocalFarmProcessor::addDataForSync(Value& response) {
    response.remove("builder");
}

void LocalFarmProcessor::processorFlush(bool immediately) {
    // toRecord() always writes "full", so without the test of _loaded an empty farm could
    // overwrite the stored one and pass for a whole farm at the next load.
    if (_loaded && (immediately || _changed)) {
        shell::Repository::getInstance()->localDataUtil().updateSavedResponse(STORE_KEY, toRecord());
        _changed = false;
    }
}

void LocalFarmProcessor::reset() {
    _loaded = _isMakeshift = false;
    abandonSync();
    _entityProcessor.clear();
    FarmLocalUserModule::instance().clear();
}

Value LocalFarmProcessor::toRecord() const {
    Value builder = Value::map(
        {{"buildEntities", _entityProcessor.toJson()}, {"tasks", User::instance().tasks().toJson()}, {"full", true}});
    if (_isMakeshift) {
        builder.set(MAKESHIFT, true);
    }
    FarmLocalUserModule::instance().addAllFields(builder);
    return Value::map({{"builder", builder}});
}

Value LocalFarmProcessor::loadLocalData() const {
    // Memory comes before the file, as it may hold changes that no flush has written yet. The
    // clone keeps a caller's edits away from the live data.
    if (_loaded) {
        return toRecord().clone();
    }
    Value stored = shell::Repository::getInstance()->localDataUtil().getSavedResponse(STORE_KEY, "builder");
    // A record without "full" counts as no farm at all.
    return stored["builder"]["full"].asBool() ? stored : Value();
}

Value LocalFarmProcessor::loadFromLocalData() const {
    const Value stored = loadLocalData();
    return stored.isNull() ? Value() : Value::map({{"response", stored}});
}

// Uploading.

bool LocalFarmProcessor::needSync() const {
    User& user = User::instance();
    return _loaded && !_isMakeshift &&
           (player::LocalSyncProcessor::instance().replacesFarm() || FarmLocalUserModule::instance().needSync() ||
            user.tasks().needSync() || user.events().needSync() || _entityProcessor.needSync());
}

// Only collects the data, without registering an upload; that takes beginSync(). The clone fixes
// the counts as they are now, so commands that follow don't alter what was sent.
Value LocalFarmProcessor::getSyncData(bool full) const {
    Value builder = Value::map();
    _entityProcessor.addSyncData(builder, full);
    User::instance().tasks().addSyncData(builder, full);
    User::instance().events().addSyncData(builder, full);
    FarmLocalUserModule::instance().addOwnFields(builder);
    return Value::map({{"builder", builder}}).clone();
}

Value LocalFarmProcessor::beginSync(bool full) {
    // The caller must hand this very value to makeSynced(), which compares it with _dataUnderWay.
    return _dataUnderWay = getSyncData(full);
}

void LocalFarmProcessor::makeSynced(const Value& sent) {
    if (!sent.isSameAs(_dataUnderWay)) {
        return;
    }
    const Value builder(sent["builder"]);
    // Each part subtracts what was sent instead of starting from zero: with 3 changes sent and 2
    // made since, 2 still wait for an upload.
    _entityProcessor.makeSynced(builder);
    User::instance().tasks().makeSynced(builder);
    User::instance().events().makeSynced(builder);
    FarmLocalUserModule::instance().makeSynced(builder);
    // Has the next flush save the lowered counts.
    _changed = true;
    _dataUnderWay = {};
}

}  // namespace game::farm
