// How LevelState gets its level and the level's assets.

#include <fmt/format.h>

#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "flow/FriendFaces.h"
#include "flow/StateManager.h"
#include "flow/loading/UltimateStateLoader.h"
#include "flow/loading/loadTasks.h"
#include "match3/goals/BossSettings.h"
#include "match3/levels/LevelsManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/commands/LevelCommands.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsManagerModule.h"
#include "player/tasks/taskFilters.h"
#include "player/user/User.h"
#include "screens/level/LevelState.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/AlertDialogParams.h"

namespace game::screens {

using assets::AssetManager;
using assets::CoreLoader;
using match3::LevelsManager;
using match3::LocationManager;

namespace {

/// 0 for a name that isn't "lvl" and a number.
int levelNumberOf(std::string_view levelName) {
    constexpr std::string_view PREFIX = "lvl";
    return levelName.starts_with(PREFIX) ? toInt(parseNumber(levelName.substr(PREFIX.size())).value_or(0)) : 0;
}

/// When the live event ends that the level belongs to; 0 for any other level.
int64_t eventEndTimeOf(int level) {
    if (!LevelsManager::isEventLevel(level)) {
        return 0;
    }
    const auto events = player::User::instance().events().getActiveTasks(player::UserTaskFilter{
        .eventGoalType = player::M3EventsManagerModule::LOCATION_GOAL,
        .eventGoalName = std::to_string(LocationManager::getInstance().getLocationFromLevel(level)->location)});
    return events.empty() ? 0 : static_cast<const player::UserGameEvent&>(*events.front()).endTime();
}

/// A switch closes all dialogs, so the message has to wait until the next state has started.
void tellOfFailureInNextState() {
    player::M3Repository& repository = player::M3Repository::getInstance();
    const auto hearing = std::make_shared<Hold>();
    const auto tell = [hearing](events::Event&) {
        hearing->release();
        const auto alert = make<shell::AlertDialogParams>();
        alert->title = services::T::text("levelLoadFailed_title");
        alert->message = services::T::text("levelLoadFailed_text");
        alert->textOk = services::T::text("common_ok");
        player::openDialog(shell::ALERT_DIALOG, alert, {.top = true});
    };
    *hearing = repository.eventDispatcher().listen(flow::StateEvent::STATE_STARTED,
                                                   events::Listener::closure(&repository, tell));
}

}  // namespace

void LevelState::initilizeLoad() {
    const std::string& levelName = player::M3Repository::getInstance().selectedLevel;
    Cc::logch(CHANNEL, "set level:" + levelName);
    _level = levelNumberOf(levelName);
}

void LevelState::createLoadTasks(flow::UltimateStateLoader& loader) {
    loader.createTask<flow::LoadLanguage>();
    loader.createTask<flow::LoadScenario>();
    loader.createTask<flow::LoadAdditionalData>();
    loader.createTask<flow::LoadServerData>();
    loader.createTask<flow::LoadShowComix>();
    loader.createTask<flow::LoadLockStateAssets>();
    loader.createTask<flow::LoadStaticData>();
    loader.createTask<flow::LoadEffectsAtlasCore>();
    loader.createTask<flow::LoadStoneAssets>();
    loader.createTask<flow::WarmUpArmaturePool>();
    loader.createTask<flow::PrepareFriendStoneAssets>();
}

// The level's text.

void LevelState::loadServerData() {
    CoreLoader& coreLoader = *CoreLoader::getInstance();
    const auto location = LocationManager::getInstance().getLocationFromLevel(_level, /*allowNull=*/true);
    if (!location || _levelsManager->hasLevel(_level) ||
        !coreLoader.loadLocationLevels(LevelsManager::getLibForLocation(*location))) {
        onLevelsLibComplete();
        return;
    }
    _hearingLevelsLib = coreLoader.loader()->listen(
        events::Event::COMPLETE, events::Listener::closure(this, [this](events::Event&) { onLevelsLibComplete(); }));
    coreLoader.loader()->start();
}

void LevelState::onLevelsLibComplete() {
    _hearingLevelsLib.release();
    Cc::logch(CHANNEL, fmt::format("<< load level:{}", _level));
    const bool hasLevel =
        LocationManager::getInstance().getLocationFromLevel(_level, true) && _levelsManager->hasLevel(_level);
    if (!hasLevel && !net::ApiConnector::getInstance().online()) {
        onLevelLoadError("it is not on this device");
        return;
    }
    if (!hasLevel || (!shell::ApplicationConfig::getInstance().isMobile() && !isReplay())) {
        const auto onReply = [this](const Value& reply) {
            if (!_isDisposed) {
                levelBeginResponse(reply);
            }
        };
        beginAttempt(/*sendLevel=*/true, net::ReplyCallback::closure(this, onReply));
    } else if (parseLevel({})) {
        dispatchEvent(events::Event(COMPLETE_LOAD_SERVER_DATA));
    }
}

/// "level.begin" takes a life. So it is called when the board is there, unless the server has to send the level.
void LevelState::beginAttempt(bool sendLevel, const net::ReplyCallback& onReply) {
    _hasBegun = true;
    net::ApiConnector::getInstance().call(
        make<player::MethodLevelBegin>(_level, shell::ApplicationConfig::getInstance().testAB(), _stateData.addLevel,
                                       sendLevel, LevelsManager::isEventLevel(_level), eventEndTimeOf(_level)),
        onReply);
}

void LevelState::levelBeginResponse(const Value& reply) {
    Cc::logch(CHANNEL, ">> load level: response");
    if (const Value& error = reply["error"]; !error.isNull()) {
        onLevelLoadError("call 'level.begin' fault:" + error["message"].toText());
        return;
    }
    if (parseLevel(reply["response"]["data"])) {
        Cc::logch(CHANNEL, "level loaded");
        dispatchEvent(events::Event(COMPLETE_LOAD_SERVER_DATA));
    }
}

/// Reads the text that the server has sent, or else the archive's. Gives the level up if that fails.
bool LevelState::parseLevel(const Value& sentText) {
    try {
        _dataSources = {};
        _dataSources.parseData(sentText.isNull() ? _levelsManager->getLevelData(_level, /*chechHash=*/true)
                                                 : sentText.asString());
        return true;
    } catch (const std::exception& error) {
        onLevelLoadError(error.what());
        return false;
    }
}

void LevelState::onLevelLoadError(std::string_view reason) {
    Cc::errorch(CHANNEL, fmt::format("level {} can't be played: {}", _level, reason));
    tellOfFailureInNextState();
    requestReloadState(shell::StateIds::MAP, mapAtLevel());
}

shell::GameStateData LevelState::mapAtLevel() const {
    return {.stateName = shell::StateIds::MAP, .location = LocationManager::getInstance().getLocationFromLevel(_level)};
}

// The level's assets.

const match3::ComixDialogData& LevelState::comixData() const {
    return match3::ComixDialogData::findByKey(_dataSources.comixData);
}

std::string LevelState::backgroundName() const {
    return fmt::format("misc/level_backgrounds/back_{}", _dataSources.backgroundId);
}

/// The libraries with the animations of the level's boss.
std::vector<std::string> LevelState::getListToLoad() const {
    for (const auto& goal : _dataSources.requirements) {
        if (goal->getType() == "boss_fight") {
            return goal->bossSettings ? goal->bossSettings->animations : std::vector<std::string>();
        }
    }
    return {};
}

void LevelState::lockStateAssets() {
    lockAsset(backgroundName());
    if (shell::ApplicationConfig::getInstance().isMobile()) {  // elsewhere the sounds stay loaded
        lockAsset(CoreLoader::FIELD_SOUNDS);
    }
    for (const std::string& library : getListToLoad()) {
        lockAsset(library);
    }
}

void LevelState::unlockStateAssets() {
    const bool hadSounds = AssetManager::hasLocks(CoreLoader::FIELD_SOUNDS);
    GameState::unlockStateAssets();
    if (hadSounds && !AssetManager::hasLocks(CoreLoader::FIELD_SOUNDS)) {
        CoreLoader::getInstance()->unloadFieldSound();
    }
}

Ref<assets::CoreResourceLoader> LevelState::load() {
    CoreLoader& coreLoader = *CoreLoader::getInstance();
    if (!coreLoader.levelSoundReady()) {
        coreLoader.loadFieldSound();
    }
    if (!AssetManager::getTexture(backgroundName())) {
        coreLoader.loadFieldBackground(_dataSources.backgroundId);
    }
    coreLoader.loadBossAnimations(getListToLoad());
    flow::FriendFaces::loadFriendsPhoto();
    return coreLoader.loader();
}

}  // namespace game::screens
