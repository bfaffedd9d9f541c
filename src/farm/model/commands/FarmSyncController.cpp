/*
 * Sends the farm's local progress to the server when there is a connection and something to sync.
 * The listeners from construct() lead to syncIfNeeded(), whose reply comes back to onFarmSynced(),
 * where a conflict is announced as an event. onSynced() checks for further farm changes and then
 * for the user's own, which syncUser() sends.
 */
#include "farm/model/commands/FarmSyncController.h"

#include <algorithm>

#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/commands/SessionCommands.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/rewards/isFarmItem.h"
#include "player/session/ConnectionAppearController.h"
#include "player/session/applySyncDiff.h"
#include "player/user/UserEvent.h"

namespace game::farm {

using net::ApiConnector;

FarmSyncController& FarmSyncController::instance() {
    return context::AppContext::get<FarmSyncController>();
}

// Either a user that has been set or a connection that has appeared can be the moment when waiting
// changes can go out.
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
    // A sync still in progress counts too, so one that was interrupted before its confirmation is
    // sent again on reconnection.
    if (connector.online() && (farm.needSync() || farm.syncInProgress())) {
        const net::ReplyCallback onReply(this, &FarmSyncController::onFarmSynced);
        connector.addUrgentCommand(make<MethodBuilderSync>(false, false, onReply));
    }
}

void FarmSyncController::onFarmSynced(const Value& reply) {
    // The presence of "progressMobile" marks a conflict. The whole reply goes along as the event's
    // data, so that a listener can compare the two states; other replies need nothing more here.
    if (reply["response"].has("progressMobile")) {
        dispatchEvent(events::Event(CONFLICT, false, false, reply));
    }
}

// The farm is checked again first, as changes may have been made while the sync was running.
void FarmSyncController::onSynced() {
    syncIfNeeded();
    if (player::LocalSyncProcessor::instance().needSync()) {  // held-back commands of live events, for one
        syncUser();
    }
}

// Syncs the user when a reward outside the farm drops during a farm sync. One such item among
// several farm items is enough. For an empty list all_of() is true, so nothing is sent.
void FarmSyncController::applyRewardsDrop(const std::vector<player::RewardResult>& rewardDrop) {
    if (ApiConnector::getInstance().online() && LocalFarmProcessor::instance().syncInProgress() &&
        !std::ranges::all_of(rewardDrop, &player::isFarmItem)) {
        syncUser();
    }
}

void FarmSyncController::syncUser() {
    // A user sync that the connector already holds is not added a second time.
    if (ApiConnector& connector = ApiConnector::getInstance(); !connector.hasMethod("user.sync", false)) {
        connector.addUrgentCommand(make<player::MethodUserSync>(false, false, &player::applySyncReply));
    }
}

}  // namespace game::farm
