#include "tools/standInServer/ServerPlayer.h"

#include "farm/model/FarmModuleHelper.h"
#include "game/start/StartParameters.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/engine/Clock.h"
#include "player/M3Repository.h"
#include "player/billing/creditPurchase.h"
#include "player/commands/SessionCommands.h"
#include "player/installPlayer.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/keepWins.h"
#include "player/user/LivesRestorer.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"
#include "shell/Ticker.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/designSize.h"
#include "tools/standInServer/farmAnswers.h"

namespace game::stand_in {

using namespace player;

namespace {

constexpr const char* LOGIN = "login";

}  // namespace

ServerPlayer::ServerPlayer(const std::filesystem::path& folder, int64_t now)
    : _engine({.recording = true, .dataFolder = folder, .utcMilliseconds = now}) {
    const auto repository = _context.add<M3Repository, shell::Repository>(shell::DESIGN_WIDTH);
    const auto config = _context.add<shell::ApplicationConfig, assets::ResourcesConfig>();
    app::StartParameters::loadVarsFromEmbedStartVars(repository->localDataUtil());
    config->init(app::StartParameters::getParamsDictionary(repository->localDataUtil()));
    repository->socialUser = shell::SocialUser::placeholder();
    services::LocalData::init(config->appId());
    _context.add<shell::Ticker>();
    installPlayer(_context);
    farm::FarmModuleHelper::installFarmModules(_context);
    repository->setGameConfig(make<MethodConfigGame>()->emulateResponse()["response"]);
    repository->setUser(make<MethodUserGet>()->emulateResponse()["response"]);
    _agreements = make<Agreements>(*this);
    LocalGameManager::getInstance().addModule(_agreements);
    if (const Value social = socialAccount(); social.isMap()) {
        bindTo(social);
    }
    setLoggedIn(repository->localDataUtil().getSavedResponse(LOGIN)["isLoggedIn"].asBool());
}

int ServerPlayer::lastLevel() const {
    return M3User::instance().findLastLevel();
}

bool ServerPlayer::hasPlayed() const {
    return lastLevel() > 1 || LocalUserProcessor::instance().getUser()[CREDITED_PAYMENTS_KEY].size() > 0;
}

Value ServerPlayer::socialAccount() const {
    return M3Repository::getInstance().localDataUtil().getSavedResponse("social");
}

void ServerPlayer::bindTo(const Value& social) {
    M3Repository::getInstance().localDataUtil().updateSavedResponse("social", social);
    for (const auto& [name, value] : social.entries()) {
        shell::ApplicationConfig::getInstance().updateParameterValue(name, value);
    }
}

void ServerPlayer::setLoggedIn(bool isLoggedIn) {
    M3Repository& repository = M3Repository::getInstance();
    repository.localDataUtil().updateSavedResponse(LOGIN, Value::map({{"isLoggedIn", isLoggedIn}}));
    repository.setSocialUser(isLoggedIn
                                 ? shell::SocialUser{.userId = socialAccount()["socialId"].asString(), .firstName = ""}
                                 : shell::SocialUser::placeholder());
}

Value ServerPlayer::startParameters() const {
    return shell::ApplicationConfig::getInstance().config().clone();
}

void ServerPlayer::prepareFor(const Value& params) {
    if (params["time"].isNumber()) {
        _engine.clock().setUtcMilliseconds(params["time"].asInt64() - 1000 * int64_t{params["ago"].asInt()});
    }
    net::ApiConnector::getInstance().clear();  // no frames run here, so what the rules have queued is never sent
    net::ApiConnector::getInstance().randGeneratorSynced().setSeed(params["randomSeed"].asInt());
    LivesRestorer::onTimerTick();
}

Value ServerPlayer::apply(const Ref<net::Method>& command) {
    Value response = command->emulateResponse().edit("response");
    if (response.isMap() && !command->flags().customResponse) {
        User::instance().updateData(response.clone());
    }
    return withoutSyncMarks(response);
}

void ServerPlayer::merge(const Value& upload) {
    const Value before = record();
    Value merged = _agreements->merged(upload);
    merged.set("levels", before["levels"]);
    merged.set("locations", before["locations"]);
    LocalGameManager::getInstance().loadFromResponse(Value::map({{"response", merged}}), false);
    Value progress = Value::map({{"levels", upload["levels"].clone()}, {"locations", upload["locations"].clone()}});
    keepWins(before, progress);  // those of other devices
    LocalGameManager::getInstance().updateFromResponse(Value::map({{"response", withoutSyncMarks(progress)}}));

    // A device uploads only the levels that were played, not those that their wins have opened.
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    for (const Value& location : upload["locations"].items()) {
        if (const auto data = locations.getLocationById(location["location"].asInt()); data->exist) {
            levels.createLevel(data->levelBegin());
        }
    }
    for (const Value& record : upload["levels"].items()) {
        const int level = record["level"].asInt();
        const auto location = locations.getLocationFromLevel(level);
        if (record["completed"] == 1 && (level != location->levelEnd() || (!location->isBonus && !location->isEvent))) {
            levels.openNextLevel(level);
        }
    }
    LocalUserProcessor::instance().setStars(levels.getTotalStars());
    LocalGameManager::getInstance().flush(true);
    M3Repository::getInstance().setUser(record());
}

void ServerPlayer::save() {
    LocalGameManager::getInstance().flushAndWait();
}

Value ServerPlayer::record() {
    Value record = LocalUserProcessor::instance().getUser().clone();
    record.set("levels", M3LocalLevelsProcessor::instance().getLevels().clone());
    record.set("builder", farmRecord());
    return withoutSyncMarks(record);
}

Value withoutSyncMarks(Value value) {
    value.remove("needSync");
    for (auto& [key, entry] : ValueMap(value.entries())) {
        withoutSyncMarks(entry);
    }
    for (Value& item : ValueList(value.items())) {
        withoutSyncMarks(item);
    }
    return value;
}

}  // namespace game::stand_in
