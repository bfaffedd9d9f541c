/*
 * Carries the connector's requests to the player's side: replies go to the clock, the user and the
 * offline store, and errors and update notices go to dialogs. installConnector() puts the host
 * into the context and then builds the connector on it. A flag in a cookie links one run to the
 * next: it records that commands were unconfirmed, and construct() acts on it at the following
 * start. Leaving or pausing the app writes the offline store out.
 */
#include "player/session/ApiHost.h"

#include <limits>

#include "net/ApiConnector.h"
#include "platform/base/random.h"
#include "player/M3Repository.h"
#include "player/commands/replyShapes.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/storage/Cookie.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;
using shell::PlatformInfo;

namespace {

constexpr const char* SYNC_COOKIE = "sync";
// Written by setUnconfirmedChanges() and read by construct() in the next run, so both must use the
// same cookie and key.
constexpr const char* UNCONFIRMED_KEY = "unconfirmed";

}  // namespace

void installConnector(context::AppContext& context) {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    const Ref<ApiHost> host = context.add<ApiHost>();
    // The host must exist by now, because the connector is built with a reference to it.
    const auto connector =
        context.add<net::ApiConnector>(*host, refTo(context::AppContext::find<net::IApiTransport>()));
    connector->configure(config.token(), config.apiHost());
    // A phone starts with its last login. The seed in it has been used, and would bring the last run's random rewards
    // again. The server learns the seed from each command.
    connector->randGeneratorSynced().setSeed(config.isMobile() ? randomInt(1, std::numeric_limits<int>::max())
                                                               : config.seed());
    connector->randGeneratorSynced().setUserIdString(M3Repository::getInstance().socialUser.userId);
}

void ApiHost::construct() {
    // The last run has ended while commands were on their way.
    if (services::Cookie(SYNC_COOKIE).getInt(UNCONFIRMED_KEY) == 1) {
        // The mark comes before the flag is cleared. Should the app end between the two, the flag
        // is still set and the next start marks the data again.
        markLocalChanged();
        setUnconfirmedChanges(false);
    }
    for (const char* type : {shell::BasePreloaderEvent::ON_PAUSE, shell::BasePreloaderEvent::ON_EXIT}) {
        shell::AppStage::getInstance().addEventListener(type, {this, &ApiHost::onPauseOrExit});
    }
}

void ApiHost::dispose() {
    // Waits for the writing to end, because the app may be gone right after this returns.
    LocalGameManager::getInstance().flushAndWait();
}

void ApiHost::onPauseOrExit(events::Event& /*event*/) {
    // A paused app may never be resumed, so this is treated like an exit.
    LocalGameManager::getInstance().flushAndWait();
}

net::ClientInfo ApiHost::clientInfo() const {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    return {.isMobile = config.isMobile(),
            .platform = PlatformInfo::getSocialPlatform(),
            .version = config.version(),
            .staticVersion = config.staticVersion(),
            .canShowUpdate = M3Repository::getInstance().isSoftUpdateWindowAllowedToShowNow()};
}

double ApiHost::serverTimeMs() const {
    return TimeUtil::instance().serverTimeMs();
}

bool ApiHost::isWellFormed(const Value& reply) const {
    // Judges only the user data under "response", not the envelope around it.
    return isWellFormedUserData(reply["response"]);
}

void ApiHost::processResponse(const Value& reply, bool customResponse) {
    // In the editor a reply changes neither the clock nor the user.
    if (PlatformInfo::getSocialPlatform() == PlatformInfo::EDITOR) {
        return;
    }
    // The clock is set first, so that whatever updateData() triggers already sees the time of this
    // reply. It is set for custom responses too.
    if (reply["serverTime"].isNumber()) {
        M3Repository::getInstance().updateTimeUtil(reply["serverTime"].asDouble());
    }
    // A custom response is not user data in the usual shape, so it is kept away from the user
    // here.
    if (!customResponse && reply["response"].isMap()) {
        User::instance().updateData(reply["response"]);
    }
}

void ApiHost::updateLocalData(Value reply) {
    Value copy = reply.clone();  // the store keeps the maps that it is given
    // Replaces the cloned builder with the reply's own map, so store and model share that one
    // part. A reply without a builder map leaves the clone as it is.
    if (Value builder = reply.edit("response").edit("builder"); builder.isMap()) {
        // The farm's part is not cloned: the farm copies what it keeps, and its corrections must reach the model.
        copy.edit("response").set("builder", builder);
    }
    LocalGameManager::getInstance().updateFromResponse(copy);
}

void ApiHost::flushLocalData() {
    LocalGameManager::getInstance().flush();
}

void ApiHost::waitForLocalData() {
    M3Repository::getInstance().localDataUtil().finishWriting();
}

Hold ApiHost::holdLocalData() {
    return LocalGameManager::getInstance().holdFlushes();
}

void ApiHost::markLocalChanged() {
    LocalSyncProcessor::instance().setLocalChanged(true);
}

void ApiHost::setUnconfirmedChanges(bool unconfirmed) {
    services::Cookie(SYNC_COOKIE).setBool(UNCONFIRMED_KEY, unconfirmed);
    // Flushed at once: the flag is meant for a run that ends unexpectedly, and a value still held
    // in memory would be lost with it.
    services::Cookie::flush();
}

bool ApiHost::showConnectDialog(Delegate<void()> retry, Delegate<void()> cancel) {
    return ConnectDialog::show(std::move(retry), std::move(cancel));
}

void ApiHost::openError(const std::string& message) {
    M3Repository::getInstance().errorGame(message, "server");
}

bool ApiHost::openSoftUpdate(std::string_view updateType) {
    // On this network nothing opens, and the false tells the caller so.
    if (SocialApi::getInstance().networkCode() == "FB_INSTANT") {
        return false;
    }
    M3Repository::getInstance().openSoftUpdate(updateType);
    return true;
}

void ApiHost::sendLogs() {
    SupportUtil::sendLog("forceLogs");
}

}  // namespace game::player
