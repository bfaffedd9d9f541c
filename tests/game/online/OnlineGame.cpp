#include "tests/game/online/OnlineGame.h"

#include <map>

#include "devtools/packedLevelDifficulty.h"
#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "player/commands/LevelCommands.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/stand_in/IStandInScreen.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "services/device/InternetExtension.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

using net::ApiConnector;

namespace {

/// Takes the place of a player who accepts every box of a stand-in.
struct AcceptingScreen : Object, player::IStandInScreen {
    void show(std::string, std::string, Delegate<void(player::Outcome)> onChoice) override {
        onChoice(player::Outcome::Success);
    }
};

struct AppWithoutScreens : EmptyApp {
    void startStateInternal() override {
        if (std::exchange(_hasStarted, true)) {
            return;
        }
        shell::Repository::getInstance()->dialogManager = nullptr;  // nobody would answer the connect dialog
        _context.injector().unmap<player::IStandInScreen>();
        _context.add<AcceptingScreen, player::IStandInScreen>();
        EmptyApp::startStateInternal();
    }

    bool _hasStarted = false;
};

void switchProbe(bool isConnected) {
    services::InternetExtension::getInstance()->manualMode = true;
    services::InternetExtension::getInstance()->manualAvaliable = isConnected;
}

/// The named entries of each record, in the order of their numbers.
Value pick(const Value& records, const char* number, std::initializer_list<const char*> keys) {
    std::map<int, Value> sorted;
    for (const Value& record : records.items()) {
        Value& picked = sorted[record[number].asInt()];
        picked.set(number, record[number]);
        for (const char* key : keys) {
            picked.set(key, record[key].asBool() ? 1 : record[key].asInt());
        }
    }
    Value list = Value::list();
    for (const auto& [ignored, picked] : sorted) {
        list.append(picked);
    }
    return list;
}

}  // namespace

OnlineGame::OnlineGame(const std::string& server, Options options)
    : OnlineGame(server, options, std::make_shared<bool>(options.isConnected)) {}

OnlineGame::OnlineGame(const std::string& server, const Options& options, Ref<bool> isConnected)
    : RunningGame(
          [isConnected] {
              switchProbe(*isConnected);
              return make<AppWithoutScreens>();
          },
          {.dataFolder = options.dataFolder}, server),
      _isConnected(isConnected) {
    if (options.connectsDuringStart) {
        waitUntil("the game is offline", [] {
            const ApiConnector* const connector = context::AppContext::find<ApiConnector>();
            return connector && connector->mode() == ApiConnector::Mode::Offline;
        });
        setConnected(true);
    }
    waitForStart();
}

void OnlineGame::waitForStart() {
    waitUntil("the game has started",
              [] { return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted; });
}

void OnlineGame::setConnected(bool isConnected) {
    switchProbe(*_isConnected = isConnected);
}

void OnlineGame::restart() {
    quitAndStartAgain();
    waitForStart();
}

app::AppBase& OnlineGame::application() {
    return dynamic_cast<app::AppBase&>(*app::BasePreloader::getInstance()->application());
}

Value OnlineGame::call(const Ref<net::Method>& method) {
    const auto reply = make<Box<Value>>(Value());
    ApiConnector::getInstance().call(
        method,
        net::ReplyCallback::closure(reply.get(), [box = reply.get()](const Value& value) { box->value = value; }));
    waitUntil(method->method() + " is answered", [&] { return !reply->value.isNull(); });
    return reply->value;
}

void OnlineGame::play(int level, int stars) {
    call(make<player::MethodLevelBegin>(level, 0, false, false, false, 0));
    call(make<player::MethodLevelEnd>(level, 1000 * stars, stars, stars > 0, 0, 0,
                                      devtools::packedLevelDifficulty(level)));
}

void OnlineGame::winUpTo(int level) {
    setConnected(false);
    waitUntil("the game is offline", [] { return !ApiConnector::getInstance().online(); });
    for (int next = player::M3User::instance().findLastLevel(); next < level; ++next) {
        play(next, 1);
    }
    settle();
    play(level, 1);
    settle();
}

void OnlineGame::passDays(double days) {
    player::TimeUtil& time = player::TimeUtil::instance();
    time.updateWithServerTimeMs(time.serverTimeMs() + days * player::TimeUtil::SECONDS_IN_DAY * 1000);
}

void OnlineGame::settle() {
    setConnected(true);
    waitUntil(
        "the server has everything",
        [] {
            const ApiConnector& connector = ApiConnector::getInstance();
            return connector.online() && connector.isIdle() && !player::LocalSyncProcessor::instance().needSync();
        },
        120);
    player().frames();
}

Value OnlineGame::record() {
    return player::LocalGameManager::getInstance().loadFromLocalData().edit("response");
}

std::string OnlineGame::deviceId() {
    return engine::Engine::current().device().id();
}

Value essentials(const Value& record) {
    Value picked =
        Value::map({{"lives", record["lives"]["lives"]},
                    {"levels", pick(record["levels"], "level", {"completed", "star", "scores", "loseStreak"})},
                    {"locations", pick(record["locations"], "location", {"completed", "mailboxRewarded"})}});
    for (const Value& event : record["events"].items()) {
        picked.set(event["name"].asString(), Value::list({Value(event["counters"]), Value(event["isFinished"])}));
    }
    for (const char* key : {"currency", "boosters", "customName", "showStoryline", "tutorial", "purchases"}) {
        picked.set(key, record[key]);
    }
    return picked;
}

}  // namespace game::test
