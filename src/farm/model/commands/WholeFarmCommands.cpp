/*
 * Decides whether the farm comes from the device or the server, and carries local changes up. In
 * both commands a null local answer means that the server's reply is awaited, and skipRequest()
 * that nothing is sent. An upload runs from prepareData(), which fixes the data, through
 * addParamsIntoDictionary(), which puts it into the request, to checkServerResponse(), which marks
 * that same data as synced.
 */
#include "farm/model/commands/WholeFarmCommands.h"

#include "farm/model/commands/FarmSyncController.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "shell/config/ApplicationConfig.h"

namespace game::farm {

// builder.get

MethodBuilderGet::MethodBuilderGet(const std::optional<std::string>& apply, bool forceServer)
    : MethodFarm("builder.get", {}, {.allowOffline = !apply, .canCancel = true}), _forceServer(forceServer) {
    // A choice between two farms needs the server, so allowOffline is off whenever "apply" is
    // given.
    addParamIf(apply.has_value(), "apply", apply.value_or(""));
}

Value MethodBuilderGet::emulateServerResponse() {
    constexpr const char* CHANNEL = "BuilderGet";
    if (!shell::ApplicationConfig::getInstance().isMobile()) {
        return {};
    }
    const LocalFarmProcessor& farm = LocalFarmProcessor::instance();
    if (!_params.has("apply") && !_forceServer && !isOnline()) {
        Value stored = farm.loadFromLocalData();
        // Being offline is acceptable only if there is a stored farm to show.
        _flags.allowOffline = !stored.isNull();
        if (stored.isNull()) {
            Cc::logch(CHANNEL, "Game is offline, and no progress exists");
        }
        return stored;
    }
    if (_forceServer || !farm.needSync()) {
        Cc::logch(CHANNEL, "Game is online, no sync needed, load from network");
        return {};
    }
    Cc::logch(CHANNEL, "Game is online, but sync is needed");
    // Loading now would bring a farm without the waiting changes, so the request is dropped and
    // the caller told to sync first.
    skipRequest();
    return net::ApiConnector::makeErrorResponse(net::ApiErrorCodes::SYNC_NEEDED, "");
}

bool MethodBuilderGet::isValidReply(const Value& reply) const {
    return reply["response"]["builder"].isMap() || reply["response"]["builderSync"].isMap();
}

// builder.sync

MethodBuilderSync::MethodBuilderSync(bool waitForServer, bool forceSync, net::ReplyCallback onServerReply)
    : Method("builder.sync", {{"data", NOT_SHOWN}}, {.versionCheck = false}),
      _waitForServer(waitForServer),
      _forceSync(forceSync),
      _onServerReply(std::move(onServerReply)) {}

// The force flag must be settled before beginSync(), which takes it. It is only ever switched on
// here: a caller's false becomes true when the farm is to be replaced.
void MethodBuilderSync::prepareData() {
    _forceSync |= player::LocalSyncProcessor::instance().replacesFarm();
    addParamIf(_forceSync, "forceSync", true);
    _dataToSync = LocalFarmProcessor::instance().beginSync(_forceSync);
}

void MethodBuilderSync::addParamsIntoDictionary(Value& vars) {
    // If the local answer has prepared the data already, it is reused, and beginSync() doesn't run
    // twice for one upload.
    if (_dataToSync.isNull()) {  // the connector has asked for no local answer
        prepareData();
    }
    Method::addParamsIntoDictionary(vars);
    // Set after the base call, so that the real data takes the place of the NOT_SHOWN parameter.
    vars.set("data", _dataToSync);
}

Value MethodBuilderSync::emulateServerResponse() {
    LocalFarmProcessor& farm = LocalFarmProcessor::instance();
    if (!_forceSync && !farm.needSync()) {
        farm.abandonSync();  // one that has failed must not hold commands back for good
        skipRequest();
        return _waitForServer ? makeResponse(Value::map()) : Value();
    }
    prepareData();
    return _waitForServer ? Value() : makeResponse(Value::map());
}

bool MethodBuilderSync::isValidReply(const Value& reply) const {
    return reply.has("response");
}

void MethodBuilderSync::checkServerResponse(Value& reply) {
    if (!reply["response"].has("progressMobile")) {
        LocalFarmProcessor::instance().makeSynced(_dataToSync);
        if (_forceSync) {
            player::LocalSyncProcessor::instance().onFarmReplaced();
        }
        player::LocalGameManager::getInstance().flush(true);
        // Follows makeSynced(), because the controller may start another upload for changes made
        // meanwhile.
        FarmSyncController::instance().onSynced();
    }
    // Also runs for a "progressMobile" reply, which is how a caller that didn't wait learns of the
    // conflict.
    if (!_waitForServer) {
        _onServerReply(reply);
    }
}

}  // namespace game::farm
