/*
 * Sets up an online player with analytics keys for the tests. The constructor and restart() both
 * end in logIn(), which connects first, then gives the trackers the configuration, and renews the
 * SdkCalls last, so that take() leaves out the calls made during the login.
 */
#include "tests/player/analytics/TrackedPlayer.h"

#include "player/analytics/Trackers.h"
#include "player/offline/recordEditing.h"
#include "shell/AppStage.h"
#include "shell/DisplayState.h"
#include "shell/FPSCounter.h"
#include "shell/config/ApplicationConfig.h"

namespace game::test {

namespace {

HeadlessPlayer::Options withAnalyticsKeys(HeadlessPlayer::Options options) {
    Value parameters = json(R"({"analyticsSecretKey": "ga-s3cret", "analyticsGameKey": "ga-g4me", "userId": "7"})");
    // The caller's parameters are merged over these defaults, so a test can switch a service off,
    // for example with "analyticsGameKey" set to null.
    player::mergeEntries(json(options.startParameters), parameters);
    options.startParameters = parameters.toText();
    return options;
}

}  // namespace

TrackedPlayer::TrackedPlayer(HeadlessPlayer::Options options)
    : game(server.serving(withAnalyticsKeys(std::move(options)))) {
    logIn();
}

void TrackedPlayer::logIn() {
    ShopServer::connect(game);
    player::Trackers::getInstance().updateUserIdFrovServerVars(shell::ApplicationConfig::getInstance().config());
    context::AppContext::getOrAdd<shell::FPSCounter>();
    context::AppContext::getOrAdd<shell::DisplayState>();
    calls = {};
}

void TrackedPlayer::restart(double secondsAway) {
    game.restart(secondsAway);
    logIn();
}

void TrackedPlayer::tellApplication(const char* event) {
    shell::AppStage::getInstance().dispatchEvent(events::Event(event));
}

}  // namespace game::test
