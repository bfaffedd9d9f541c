/*
 * Tracks whether the network is reachable by requesting a small reply at intervals. StartCheck()
 * begins the endless loop and checkNow() adds a single check; both go through check() and share
 * its count of losses. isConnectionAvaliable() only reads the latest result and never waits for a
 * request.
 */
#include "services/device/InternetExtension.h"

#include "platform/base/Log.h"
#include "platform/base/random.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Tasks.h"
#include "platform/engine/Web.h"

namespace game::services {

namespace {

constexpr double INTERVAL = 4;  // seconds
// So many losses in a row leave the status as it is: the first is passed over, the second sets it
// to false.
constexpr int FORGIVEN = 1;
constexpr std::string_view SIGN_OF_LIFE = R"({"status": "ok"})";

bool isAlive(const engine::WebReply& reply) {
    // A reply without an error isn't enough, since the login page of a public Wi-Fi network could
    // answer as well; the expected text must be in it.
    return reply.error.empty() && asText(reply.body).find(SIGN_OF_LIFE) != std::string_view::npos;
}

}  // namespace

bool InternetExtension::isConnectionAvaliable() {
    const InternetExtension* const instance = getInstance();
    if (!instance) {
        return false;
    }
    return instance->manualMode ? instance->manualAvaliable : instance->_status;
}

void InternetExtension::StartCheck(Delegate<void()> firstCheckComplete) {
    _firstCheckComplete = std::move(firstCheckComplete);
    engine::Engine::current().tasks().start(this, checkForever());
}

void InternetExtension::checkNow(Delegate<void()> onChecked) {
    // In manual mode no request is made, and the callback runs before checkNow() returns.
    if (manualMode) {
        onChecked();
    } else {
        engine::Engine::current().tasks().start(this, checkOnce(std::move(onChecked)));
    }
}

engine::Task InternetExtension::checkOnce(Delegate<void()> onChecked) {
    co_await check();
    onChecked();
}

engine::Task InternetExtension::checkForever() {
    while (true) {
        co_await engine::frameEnd();
        co_await check();
        // The exchange empties the callback, so it is called after the first check only, whether
        // that succeeded or not.
        log::contained("first connection check", std::exchange(_firstCheckComplete, {}));
        // The pause starts after the check has ended, so a check that takes 1 second puts 5
        // seconds between two starts.
        co_await engine::seconds(INTERVAL);
    }
}

engine::Task InternetExtension::check() {
    engine::Engine& game = engine::Engine::current();
    const double deadline = game.clock().sinceSceneLoad() + REQUEST_TIMEOUT;
    // The random number makes each address different, so that a cached reply isn't taken for a
    // live one.
    const std::string url = fmt::format("{}?rand={}", PING_URL, randomDouble());
    const Ref<engine::WebTransfer> transfer = game.web().start({.url = url});
    while (!transfer->isDone() && game.clock().sinceSceneLoad() <= deadline) {
        co_await engine::nextFrame();
    }
    // A transfer still running at the deadline counts as lost, just like a wrong reply.
    if (transfer->isDone() && isAlive(transfer->reply())) {
        // One success clears the count: loss, success, loss leaves the status true.
        _lostInARow = 0;
        _status = true;
    } else if (++_lostInARow > FORGIVEN) {
        _status = false;
    }
    transfer->dispose();
}

}  // namespace game::services
