#include "tests/player/session/ConnectedPlayer.h"

#include "net/ApiConnector.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "services/device/InternetExtension.h"

namespace game::test {

using net::ApiConnector;

namespace {

HeadlessPlayer::Options withFakeServer(HeadlessPlayer::Options options) {
    options.addPorts = [](context::AppContext& context) {
        context.add<FakeTransport, net::IApiTransport>();
        context.add<services::InternetExtension>();
    };
    return options;
}

}  // namespace

ConnectedPlayer::ConnectedPlayer(Options options) : HeadlessPlayer(withFakeServer(std::move(options))) {
    player().seconds(2);  // live events start
    connect();
}

void ConnectedPlayer::connect() {
    services::InternetExtension::getInstance()->manualMode = true;
    ApiConnector& connector = ApiConnector::getInstance();
    connector.updateToken("TOKEN");
    connector.lockModeChange(0);
    player().frames();
    connector.clear();
    player::LocalSyncProcessor::instance().makeSynced();
}

void ConnectedPlayer::send(const Ref<net::Method>& method) {
    ApiConnector& connector = ApiConnector::getInstance();
    heard = {};
    connector.call(method, net::ReplyCallback::closure(&connector, [this](const Value& reply) { heard = reply; }));
    player().frames();
    connector.flush();
    if (!player().waitFor([this] { return wire().isBusy(); }, 1)) {
        throw std::runtime_error(method->method() + " was not sent");
    }
}

Value ConnectedPlayer::stored() {
    return player::LocalGameManager::getInstance().loadFromLocalData().edit("response");
}

}  // namespace game::test
