#include "screens/farm/FarmLoader.h"

#include <cmath>

#include "farm/field/farmStateDialogs.h"
#include "farm/model/commands/FarmSyncController.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/states/StateIds.h"

namespace game::screens {

using farm::FarmSyncController;
using farm::MethodBuilderSync;
using net::ApiConnector;

void FarmLoader::dispose() {
    _isDisposed = true;
    _hearingConflicts.release();
    _waitScreen.release();
}

void FarmLoader::keepInStep() {
    _hearingConflicts =
        FarmSyncController::instance().listen(FarmSyncController::CONFLICT, {this, &FarmLoader::onConflict});
    FarmSyncController::instance().syncIfNeeded();
}

// Loading.

void FarmLoader::loadBuilder(const std::optional<std::string>& apply) {
    if (!_isDisposed) {
        ApiConnector::getInstance().call(make<farm::MethodBuilderGet>(apply, _reload),
                                         {this, &FarmLoader::onBuilderLoaded});
    }
}

void FarmLoader::onBuilderLoaded(const Value& reply) {
    if (_isDisposed) {
        return;
    }
    const Value& farms = reply["response"]["builderSync"];
    const Delegate<void()> onMobile(this, &FarmLoader::onSelectProgressMobile);
    const Delegate<void()> onSocial(this, &FarmLoader::onSelectProgressSocial);
    if (reply["error"]["code"].toInt() == net::ApiErrorCodes::SYNC_NEEDED) {
        Cc::log("SYNC NEEEDED!!!!");
        ApiConnector::getInstance().call(make<MethodBuilderSync>(/*waitForServer=*/true, /*forceSync=*/false),
                                         {this, &FarmLoader::onSynced});
    } else if (reply.has("error")) {
        cancel();
    } else if (farms.isNull()) {
        _state.dispatchEvent(events::Event(flow::GameState::COMPLETE_LOAD_SERVER_DATA));
    } else if (shell::ApplicationConfig::getInstance().isMobile()) {
        askWhichFarm(reply, farms["progressMobile"], farms["progressSocial"], onMobile, onSocial);
    } else {
        askWhichFarm(reply, farms["progressSocial"], farms["progressMobile"], onSocial, onMobile);
    }
}

void FarmLoader::onSynced(const Value& reply) {
    // A server that keeps refusing the upload would otherwise keep the player behind the load view for good.
    constexpr int MAX_FAILED_UPLOADS = 3;
    if (reply.has("error") && ++_failedUploads >= MAX_FAILED_UPLOADS) {
        cancel();
    } else if (!checkForNeedSync(reply)) {
        load();
    }
}

void FarmLoader::cancel() {
    if (!_isDisposed) {
        _state.cancelLoadState();
    }
}

// Conflicts.

/// Takes the reply to an upload. Returns whether the server has another farm, about which the player is then asked.
bool FarmLoader::checkForNeedSync(const Value& reply) {
    if (_isDisposed || reply.has("error") || !reply["response"].has("progressMobile")) {
        return false;
    }
    const farm::FarmUser& user = farm::FarmUser::instance();
    Value progress = Value::map();
    progress.set("xp", user.xp());
    progress.set("farmLevel", user.level());
    progress.set("farmMoney", user.farmMoney());
    progress.set("farmStars", user.farmStars());
    progress.set("lastLogin", std::trunc(reply["serverTime"].asDouble() / 1000));
    askWhichFarm(reply, progress, reply["response"]["progressMobile"], {this, &FarmLoader::onLocalProgress},
                 {this, &FarmLoader::onServerProgress});
    return true;
}

void FarmLoader::askWhichFarm(const Value& reply, const Value& thisFarm, const Value& cloudFarm,
                              Delegate<void()> onThis, Delegate<void()> onCloud) {
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    if (dialogs.hasWindow(farm::META_SYNC_DIALOG.id)) {
        return;
    }
    const auto params = make<farm::DovizudivMetaSyncDialogParams>();
    params->serverTime = reply["serverTime"].asDouble();
    params->progressThis = thisFarm;
    params->progressCloud = cloudFarm;
    params->onProgressThis = std::move(onThis);
    params->onProgressCloud = std::move(onCloud);
    params->onCancel = {this, &FarmLoader::cancel};
    dialogs.removeAllLocks();
    dialogs.createWindow(farm::META_SYNC_DIALOG, params, {.top = true});
}

void FarmLoader::onLocalProgress() {
    _waitScreen = ui::DialogManager::getInstance().showWaitScreen(shell::WaitScreen::WithLoader);
    ApiConnector::getInstance().addUrgentCommand(make<MethodBuilderSync>(/*waitForServer=*/true, /*forceSync=*/true),
                                                 {this, &FarmLoader::reloadStateWServerProgress});
}

void FarmLoader::reloadStateWServerProgress(const Value& reply) {
    _waitScreen.release();
    if (_isDisposed) {
        return;
    }
    if (reply.has("error")) {
        if (!_state.initialized()) {
            cancel();
        }
        return;
    }
    _reload = true;
    if (_state.initialized()) {
        shell::GameStateData data = _state.data();
        data.reload = true;
        _state.requestState(shell::StateIds::FARM, data);
    } else {
        load();
    }
}

}  // namespace game::screens
