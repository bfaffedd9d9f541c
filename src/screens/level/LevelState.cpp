#include "screens/level/LevelState.h"

#include <fmt/format.h>

#include "assets/libraries/AssetManager.h"
#include "board_view/createGraphics.h"
#include "board_view/field/FieldWrapper.h"
#include "flow/StateManager.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/boosters/BoosterController.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/GameContextConfig.h"
#include "match3/levels/LevelsManager.h"
#include "match3/levels/LocationManager.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/replay/ReplayPlayer.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/levelDialogs.h"
#include "player/social/SocialApi.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "screens/level/DialogSteps.h"
#include "screens/level/LevelEnding.h"
#include "screens/level/MechanicsPreviewHelper.h"
#include "screens/level/PlayerLevelHost.h"
#include "screens/level/afterLevel.h"
#include "screens/level/hud/GameFieldUI.h"
#include "shell/layout/ApplicationLayers.h"
#include "widgets/menu/SettingsButton.h"

namespace game::screens {

using match3::M3GameEvent;
using player::M3GameConfig;
using player::M3Repository;
using player::M3User;

namespace {

std::string musicOf(int level) {
    const auto location = match3::LocationManager::getInstance().getLocationFromLevel(level, /*allowNull=*/true);
    return location && !location->music.empty() ? location->music : "music_gameplay";
}

constexpr const char* BOARD_FONT = "VURodEdar-Azuv";

/// The types of the goals that the HUD shows.
constexpr std::string_view SHOWN_GOAL_TYPES[] = {
    "cell_color", "rune",   "water",        "ink_element",   "puddle",      "blocker", "ice",
    "milk",       "poster", "motion_stone", "boss_ai",       "bonus_bonus", "bonus",   "fish",
    "mark",       "stone",  "boss_fight",   "flower_levels", "column"};

match3::LevelRequirements shownGoalsOf(const match3::FieldBuilderDO& level) {
    match3::LevelRequirements goals = level.requirements;
    std::erase_if(goals, [](const auto& goal) { return std::ranges::count(SHOWN_GOAL_TYPES, goal->getType()) == 0; });
    return goals;
}

}  // namespace

const ClassInfo& LevelState::info() {
    static const ClassInfo info = ClassInfo::of<LevelState, GameState>("screens.LevelState")
                                      .inject(&LevelState::_context)
                                      .inject(&LevelState::_levelsManager);
    return info;
}

void LevelState::dispose() {
    _isDisposed = true;
    _hearingLevelsLib.release();
    GameState::dispose();
}

display::DisplayObjectContainer* LevelState::container() const {
    return shell::ApplicationLayers::getInstance()->fieldLayer.get();
}

display::DisplayObjectContainer* LevelState::uiContainer() const {
    return _ui.get();
}

ui::StateUI* LevelState::ui() const {
    return _ui.get();
}

context::Injector* LevelState::injector() const {
    return _gameConfig ? &_gameConfig->injector() : nullptr;
}

bool LevelState::isCurrent() const {
    return M3Repository::getInstance().currentState() == this;
}

// Building.

void LevelState::initialize() {
    Cc::logch(CHANNEL, "<< initialization");
    GameState::initialize();
    try {
        initField();
        createFacade();
        initLevelDependedUI();
    } catch (const std::exception& error) {
        clearGameField();
        onLevelLoadError(error.what());
        return;
    }
    _soundManager->stopMusic("music", /*fade=*/true);
    injector()->get<match3::FieldStates>()->setState("playState");
    if (_fieldWrapper->needLevelPreview()) {
        _fieldWrapper->centerFieldOnLastCamera();
    }
    if (!_hasBegun && !isReplay()) {
        beginAttempt(/*sendLevel=*/false);
    }
    Cc::logch(CHANNEL, ">> initialization");
}

Ref<match3::FieldBuilderDO> LevelState::prepareBuilderDO() const {
    const auto builderDO = std::make_shared<match3::FieldBuilderDO>(_dataSources);
    builderDO->level = _level;
    builderDO->isBonus = match3::LevelsManager::isBonusLevel(_level);
    builderDO->reload = _stateData.reload;
    builderDO->hand = builderDO->hand && player::DovizudivGameConstants::isEvilHandAllowed && !_stateData.reload;
    builderDO->easesFreezingCount = M3GameConfig::instance().easesFreezingCount;
    if (const auto record = M3User::instance().findLevel(_level)) {
        builderDO->loseStreak = record->lossesInARow();
        builderDO->loseAttempts = record->loseAttempts;
        builderDO->freezeAttempts = record->freezeAttempts;
        builderDO->indexByBoosters = record->indexByBoosters();
        builderDO->completedCnt = record->completedCnt;
    }
    for (const auto& [name, isSelected] : M3Repository::getInstance().selectedStartBoosters) {
        if (isSelected) {
            builderDO->selectedStartBoosters.push_back(name);
        }
    }

    const int churnMoves = M3GameConfig::instance().firebaseBonusMoves;
    const player::M3ChurnBonus& churnBonus = M3User::instance().m3ChurnBonus();
    if (_stateData.replay) {
        _stateData.replay->applyTo(*builderDO, churnMoves);
    } else if (churnBonus.active() && churnBonus.canUseOn(builderDO->isBonus, builderDO->completedCnt)) {
        builderDO->churnBonusMoves = churnMoves;
    }
    return builderDO;
}

void LevelState::initField() {
    M3Repository& repository = M3Repository::getInstance();
    repository.currentLevel = _level;
    if (const std::string lent = std::exchange(repository.lentStartBooster, {});
        repository.selectedStartBoosters.erase(lent) > 0) {
        repository.selectedStartBoosters[lent + "_video"] = true;
    }
    _builderDO = prepareBuilderDO();
    _gameConfig = make<match3::GameContextConfig>(*_context);
    context::Injector& level = _gameConfig->injector();
    level.map<match3::LevelHost>().toSingleton<PlayerLevelHost>();
    if (isReplay()) {  // quests and live events must not hear of its progress
        level.map<events::EventDispatcher>("M3Repository").toValue(make<events::EventDispatcher>());
    }
    _field = match3::FieldBuilder().create(_builderDO, level).get();
    _timeline = level.get<match3::GameTimeline>().get();

    repository.startBoostersSimplification.clear();
    for (const std::string& name : level.get<match3::SimplificationController>()->startBoosters()) {
        repository.startBoostersSimplification[name] = true;
    }
    updateRequirements();
    initReplay();
}

void LevelState::updateRequirements() {
    if (const match3::LevelRequirement* const moves = _builderDO->getRequirementByType("moves")) {
        _field->getCounter()->setCounterValue("has_moves", moves->getCount());
        _field->getCounter()->mode = "modeMoves";
    }
    _field->setRequirements(shownGoalsOf(*_builderDO));
}

void LevelState::initReplay() {
    if (!_stateData.replay) {
        return;
    }
    _replayPlayer = injector()->build<match3::ReplayPlayer>();
    _replayPlayer->skipDelays = _stateData.replaySkipsDelays;
    _replayPlayer->bonusMoves = M3GameConfig::instance().bonusMoves;
    _replayPlayer->bonusAskedMoves = M3GameConfig::instance().bonusAskedMoves;
    _replayPlayer->hideWindows = Delegate<void()>::closure(this, [this] { _dialogManager->closeAll(); });
    _replayPlayer->initialize(*_stateData.replay);
}

void LevelState::createFacade() {
    _ui = make<GameFieldUI>();
    _fieldWrapper = board_view::createGraphics(
        *injector(), {assets::AssetManager::getTexture(backgroundName()), BOARD_FONT}, *_soundManager, *_ui);
    container()->addChild(_fieldWrapper);

    _dialogSteps = make<DialogSteps>(*this);
    _ending = make<LevelEnding>(*this, *_dialogSteps);
    _mechanicsPreview = std::make_shared<MechanicsPreviewHelper>(*this, _dataSources.mechanicsPreview, *_dialogSteps);
    on(*_ed, M3GameEvent::LEVEL_PREVIEW_FINISH, &LevelState::onLevelPreviewFinish);
    on(*_ed, M3GameEvent::MOVE_END, &LevelState::onPlayerMoveEnd);
    on(*_ed, M3GameEvent::BONUS_CLEAN_CYCLE_END, &LevelState::onBonusCleanCycleEnd);
    on(*_ed, M3GameEvent::SHUFFLE_ANALITICS, &LevelState::onShuffle);
    on(*_ed, M3GameEvent::SCORES_CHANGE, &LevelState::onScoresChange);
}

void LevelState::initLevelDependedUI() {
    injector()->injectInto(*_ui);
    _ui->updateGameMode();
    _ui->updateAllCounters(shownGoalsOf(*_builderDO));
    _ui->boostersPanel().setLockedBoosters(M3Repository::getInstance().getLockBoosters());
    _ui->scoresPanel().setMedalScores(_builderDO->starsData);
    _ui->updateCounters();
    _ui->settingPanel().isBlocked = [this] { return _timeline->cycleStarted() || !_field->active; };
}

void LevelState::on(events::EventDispatcher& dispatcher, const char* type, void (LevelState::*handler)()) {
    _listening.push_back(dispatcher.listen(
        type, events::Listener::closure(this, [this, handler](events::Event&) { (this->*handler)(); })));
}

// Opening.

void LevelState::start() {
    GameState::start();
    M3Repository& repository = M3Repository::getInstance();
    ++repository.sesionAttempt;
    lockField();
    on(repository, M3GameEvent::CLOSE_LEVEL_CLICK, &LevelState::openPauseWindow);
    _startTime = player::TimeUtil::instance().serverTimeMs();
    _ed->dispatchEvent(events::Event(M3GameEvent::START_LEVEL));
    if (_fieldWrapper->needLevelPreview()) {
        _fieldWrapper->startLevelPreview();
    } else {
        _ed->dispatchEvent(events::Event(M3GameEvent::LEVEL_PREVIEW_FINISH));
    }
}

void LevelState::lockField() const {
    _timeline->addAction(make<match3::DeactivateFieldAction>(std::string(match3::InteractionController::DEFAULT)), 0);
}

void LevelState::onLevelPreviewFinish() {
    lockField();
    if (!isCurrent()) {
        return;
    }
    const auto goals = make<player::GameGoalWindowParams>();
    goals->requirements = _builderDO->requirements;
    goals->levelDifficulty = _builderDO->gameModeDifficulty;
    _dialogSteps->show(player::GOAL_DIALOG, goals, [this] { onCloseGameGoal(); }, {.top = true});

    const bool hasBoss = injector()->get<match3::BossFightController>()->isBossLevel();
    _soundManager->playJingle(hasBoss ? "evil_actress" : "start", Delegate<void()>::closure(this, [this] {
                                  if (isCurrent()) {
                                      _soundManager->playMusic(musicOf(getLevel()));
                                  }
                              }));
}

void LevelState::onCloseGameGoal() {
    if (!_mechanicsPreview->showHelp(0, 0, [this] { dialogsOnStartClosed(); })) {
        dialogsOnStartClosed();
    }
}

void LevelState::dialogsOnStartClosed() {
    _timeline->startGame();
    _timeline->addAction(make<match3::ActivateFieldAction>(std::string(match3::InteractionController::DEFAULT)), 0);
    _timeline->show(match3::ActivateBoostersAction{});
    if (_replayPlayer) {
        _replayPlayer->start();
    }
}

// Playing.

void LevelState::setActive(bool active) {
    player::SocialApi::getInstance().mobileWidgetVisible(!active);
    GameState::setActive(active);
}

void LevelState::onScoresChange() {
    _ui->scoresPanel().updateCounter();
}

void LevelState::onPlayerMoveEnd() {
    Cc::logch(CHANNEL, "player move ended");
    if (_timeline->currrentMode() != match3::CycleMode::BOSS_MOVE) {
        _ui->onEndMove(*_field->getCounter(), _field->actionSuccess());
    }
    _mechanicsPreview->moveEnd();
}

void LevelState::onBonusCleanCycleEnd() {
    if (!isReplay()) {
        M3Repository::getInstance().dispatchEvent(
            match3::QuestEvent(match3::QuestEvent::PROGRESS_FIELD, refTo(_field->getCounter())));
    }
}

void LevelState::onShuffle() {
    player::Analytics::trackDesign("Levels:NoMoves", 1, player::M3Analytics::areaLevel(_level));
}

bool LevelState::onEscapeButtonClicked() {
    return _ui && _ui->settingPanel().click();
}

/// Does nothing once the level is decided: a win must not be given up, and a loss has dialogs of its own.
void LevelState::openPauseWindow() {
    Cc::logch(CHANNEL, "click BACK button");
    if (!isCurrent() || _field->gameEnded || _ending->isWon() ||
        _dialogManager->isWindowOpened(player::GAME_PAUSE_DIALOG.id)) {
        return;
    }
    const auto params = make<player::GamePauseWindowParams>();
    params->state = refTo(this);
    params->fuuuChecker = injector()->get<match3::FuuuChecker>();
    _dialogManager->createWindow(player::GAME_PAUSE_DIALOG, params, {.top = true});
}

bool LevelState::isWon() const {
    return _ending->isWon() || _field->isLevelEnd() == match3::LevelStatus::WON;
}

void LevelState::disableGameLoose() {
    _ending->disableGameLoose();
}

int LevelState::secondsFromStart() const {
    return toInt((player::TimeUtil::instance().serverTimeMs() - _startTime) / 1000);
}

void LevelState::addStateInformationForAnalytics(Value& params) const {
    const bool isStarted = flow::StateManager::getInstance().isStateStarted();
    params.set("Level", _level);
    params.set("LevelLoaded", isStarted);
    if (isStarted) {
        params.set("TimeFromStart", secondsFromStart());
    }
}

// Leaving.

void LevelState::finishState() {
    if (!isCurrent() || !_gameConfig) {
        return;
    }
    match3::BoosterController& boosters = *injector()->get<match3::BoosterController>();
    boosters.setTestBooster({});
    boosters.cancelUseBooster();
    lockField();
    if (!isReplay() && metaStateOpen(_level)) {
        Cc::logch(CHANNEL, "LevelState redirect to meta_state");
        requestState(shell::StateIds::FARM);
    } else {
        requestState(shell::StateIds::MAP, {.location = locationAfterLevel(_level)});
    }
}

void LevelState::replayState() {
    M3Repository::getInstance().selectedLevel = fmt::format("lvl{}", _level);
    requestReloadState(stateName(), {.reload = true});
}

void LevelState::stop() {
    dispatchEvent(events::Event(TUTORIAL_LEVEL_STOP, false, false, _level));
    GameState::stop();
    clearGameField();
}

/// Destroys all that was built for the level. Also works after a build that has failed half way.
void LevelState::clearGameField() {
    _listening.clear();
    _mechanicsPreview = nullptr;
    for (const Ref<Object>& part :
         std::initializer_list<Ref<Object>>{std::exchange(_ending, nullptr), std::exchange(_dialogSteps, nullptr)}) {
        if (part) {
            part->dispose();
        }
    }
    if (_timeline) {
        _timeline->destroy();
    }
    _timeline = nullptr;
    _field = nullptr;
    if (_gameConfig) {
        std::exchange(_gameConfig, nullptr)->dispose();
    }
    if (_ui) {
        std::exchange(_ui, nullptr)->removeFromParent(true);
    }
    _replayPlayer = nullptr;
    _fieldWrapper = nullptr;
    _builderDO = nullptr;
}

}  // namespace game::screens
