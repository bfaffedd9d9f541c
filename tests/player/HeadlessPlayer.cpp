#include "tests/player/HeadlessPlayer.h"

#include <ostream>
#include <stdexcept>

#include "display/tree/Scenery.h"
#include "display/tree/Sprite.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Clock.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/commands/SessionCommands.h"
#include "player/installPlayer.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/recordEditing.h"
#include "services/storage/LocalData.h"
#include "shell/Ticker.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/designSize.h"

namespace game::test {

using net::ApiConnector;
using player::M3Repository;
using player::Methods;
using services::LocalDataUtil;

namespace {

Value embeddedReply(const char* command, const std::string& changes) {
    Value reply = M3Repository::getInstance().localDataUtil().forceGetResponse(command, LocalDataUtil::Copy::Embedded);
    player::mergeEntries(json(changes), reply.edit("response"));
    return reply;
}

}  // namespace

HeadlessPlayer::HeadlessPlayer(Options options) : _options(std::move(options)) {
    start(START_TIME_MS);
}

HeadlessPlayer::~HeadlessPlayer() = default;

void HeadlessPlayer::start(int64_t timeMs) {
    _player.emplace(engine::Engine::Settings{.recording = true, .dataFolder = _dataFolder.path()});
    _player->game().clock().setUtcMilliseconds(timeMs);
    context::AppContext& context = _player->context();

    const auto repository = context.add<M3Repository, shell::Repository>(shell::DESIGN_WIDTH);
    const auto config = context.add<shell::ApplicationConfig, assets::ResourcesConfig>();
    const Value parameters = embeddedReply("config.flashVars", _options.startParameters).edit("response");
    config->init(parameters);
    shell::PlatformInfo::setSocialPlatform(parameters["socialPlatform"].asString());
    services::LocalData::init(config->appId());
    repository->localDataUtil().mode = parameters["mode"].asString();
    repository->dialogManager = &dialogs;
    repository->stateManager = &states;
    const Ref<display::Stage> stage = context.add<display::Scenery>(make<display::Sprite>())->stage();
    stage->stageWidth = shell::DESIGN_WIDTH;
    stage->stageHeight = shell::DESIGN_HEIGHT;
    context.add<shell::Ticker>()->start();
    storeChangedReply("config.game", _options.config);
    storeChangedReply("user.template", _options.user);

    if (_options.addPorts) {
        _options.addPorts(context);
    }
    player::installPlayer(context);
    if (_options.addModules) {
        _options.addModules(context);
    }
    ApiConnector::getInstance().setup();

    repository->syncTimeUtil(call(Methods::makeSyncTime(static_cast<double>(timeMs))));
    repository->setGameConfig(call(Methods::makeGameConfig())["response"]);
    repository->setUser(call(Methods::makeUserGet())["response"]);
    repository->gameStarted = true;
    // Answering took a few frames, and tests count from the time that they asked for.
    _player->game().clock().setUtcMilliseconds(timeMs);
}

void HeadlessPlayer::storeChangedReply(const char* command, const std::string& changes) {
    if (json(changes).size() > 0) {
        LocalDataUtil& store = M3Repository::getInstance().localDataUtil();
        Value reply = embeddedReply(command, changes);
        reply.set(player::PACKED, store.readResponse(command, LocalDataUtil::Copy::Embedded)->hash);
        store.updateSavedResponse(command, reply);
    }
}

void HeadlessPlayer::restart(double secondsAway) {
    skipTime(secondsAway);
    const int64_t timeMs = _player->game().clock().utcMilliseconds();
    player::LocalGameManager::getInstance().flushAndWait();
    _player.reset();
    start(timeMs);
}

void HeadlessPlayer::skipTime(double seconds) {
    engine::Clock& clock = _player->game().clock();
    clock.setUtcMilliseconds(clock.utcMilliseconds() + toInt64(seconds * 1000));
}

Value HeadlessPlayer::call(const Ref<net::Method>& method) {
    const auto reply = make<Box<std::optional<Value>>>(std::nullopt);
    ApiConnector::getInstance().call(
        method,
        net::ReplyCallback::closure(reply.get(), [box = reply.get()](const Value& value) { box->value = value; }));
    if (!_player->waitFor([&] { return reply->value.has_value(); })) {
        throw std::runtime_error(method->method() + " was not answered");
    }
    return *reply->value;
}

Value HeadlessPlayer::win(int level, int stars) {
    return play(level, stars);
}

Value HeadlessPlayer::lose(int level) {
    return play(level, 0);
}

Value HeadlessPlayer::play(int level, int stars) {
    call(make<player::MethodLevelBegin>(level, 0, false, false, false, 0));
    return call(Methods::makeLevelEnd(level, 1000 * stars, stars, stars > 0, 0, 0, 0)).edit("response");
}

Value json(std::string_view text) {
    std::string reason;
    std::optional<Value> value = readJson(text, &reason);
    return value ? *value : throw std::invalid_argument(reason);
}

HeardEvents::HeardEvents(events::EventDispatcher& dispatcher, std::initializer_list<const char*> types) {
    for (const char* type : types) {
        dispatcher.addEventListener(type, events::Listener::closure(_listener.get(), [this](events::Event& event) {
                                        const Value& data = event.data();
                                        _heard.push_back(event.type() + (data.isNull() ? "" : " " + data.toText()));
                                    }));
    }
}

}  // namespace game::test

void game::PrintTo(const Value& value, std::ostream* out) {
    *out << value.toText();
}
