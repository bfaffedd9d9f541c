#include "farm/model/commands/FarmSyncController.h"

#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/commands/SessionCommands.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/session/ConnectionAppearController.h"
#include "player/session/applySyncDiff.h"
#include "player/user/UserEvent.h"

namespace game::farm {

using net::ApiConnector;

FarmSyncController& FarmSyncController::instance() {
    return context::AppContext::get<FarmSyncController>();
}

void FarmSyncController::construct() {
    player::M3Repository& repository = player::M3Repository::getInstance();
    repository.addEventListener(player::UserEvent::USER_SETTED, {this, &FarmSyncController::onConnected});
    repository.eventDispatcher().addEventListener(player::ConnectionAppearController::CONNECTION_APPEAR,
                                                  {this, &FarmSyncController::onConnected});
}

void FarmSyncController::onConnected(events::Event& /*event*/) {
    syncIfNeeded();
}

void FarmSyncController::syncIfNeeded() {
    const LocalFarmProcessor& farm = LocalFarmProcessor::instance();
    ApiConnector& connector = ApiConnector::getInstance();
    if (connector.online() && (farm.needSync() || farm.syncInProgress())) {
        connector.addUrgentCommand(make<MethodBuilderSync>(false, false));
    }
}

void FarmSyncController::onSynced() {
    syncIfNeeded();
    // The commands that were held back during the upload may have changed coins and boosters too.
    if (player::LocalSyncProcessor::instance().needSync()) {
        const net::ReplyCallback onReply(this, &FarmSyncController::onUserSynced);
        ApiConnector::getInstance().addUrgentCommand(make<player::MethodUserSync>(false, false, onReply));
    }
}

void FarmSyncController::onUserSynced(const Value& reply) {
    player::applySyncDiff(reply["response"]["diff"]);
}

}  // namespace game::farm
