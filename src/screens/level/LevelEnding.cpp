#include "screens/level/LevelEnding.h"

#include <fmt/format.h>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/CharacterController.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/M3EventsGoalProgress.h"
#include "player/events/PiggyBankEventController.h"
#include "player/offline/InterruptedLevel.h"
#include "player/user/M3User.h"
#include "screens/level/DialogSteps.h"
#include "screens/level/LevelState.h"
#include "screens/level/afterLevel.h"
#include "screens/level/hud/GameFieldUI.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

using match3::M3GameEvent;
using match3::QuestEvent;
using player::M3Repository;

namespace {

constexpr const char* ENDING_CHANNEL = "LevelState";

/// What the level that was just won has brought to live events; null if there is nothing to show.
Ref<player::M3EventsGoalProgress> askForEventsProgress(Object* owner) {
    M3Repository& repository = M3Repository::getInstance();
    Ref<player::M3EventsGoalProgress> progress;
    const auto take = [&](events::Event& event) { progress = event.data().asObject<player::M3EventsGoalProgress>(); };
    const Hold hearing =
        repository.listen(QuestEvent::PROGRESS_CALCULATE_RESPONSE, events::Listener::closure(owner, take));
    repository.dispatchEvent(QuestEvent(QuestEvent::PROGRESS_CALCULATE_REQUEST));
    return progress && !progress->isEmpty() ? progress : nullptr;
}

}  // namespace

void LevelEnding::construct() {
    events::EventDispatcher& ed = M3Repository::getInstance().eventDispatcher();
    _listening.push_back(ed.listen(M3GameEvent::BONUS_STATE_START, {this, &LevelEnding::onGoalsReached}));
    _listening.push_back(ed.listen(M3GameEvent::SCORES_CHANGE, {this, &LevelEnding::onScoresChange}));
    _listening.push_back(ed.listen(M3GameEvent::LEVEL_COMPLETE, {this, &LevelEnding::onLevelComplete}));
    _listening.push_back(ed.listen(M3GameEvent::LEVEL_FAIL, {this, &LevelEnding::onLevelFail}));
    _listening.push_back(ed.listen(M3GameEvent::FAIL_LEVEL, {this, &LevelEnding::onLossBecomesFinal}));
    _listening.push_back(ed.listen(M3GameEvent::CONTINUE_GAME, {this, &LevelEnding::onContinueGame}));
    _listening.push_back(ed.listen(M3GameEvent::LOSE_COMMAND_COMPLETE, {this, &LevelEnding::showLooseDialog}));
}

void LevelEnding::dispose() {
    _listening.clear();
    whenDialogsAreGone(nullptr);
}

/// Once a level is decided, only its dialogs lead the player on, but other code may close them all: billing does so to
/// finish an earlier payment. Then `wayOn` runs as soon as the screen is free. It replaces that of an earlier call.
void LevelEnding::whenDialogsAreGone(std::function<void()> wayOn) {
    constexpr double CHECK_SECONDS = 1;
    _wayOn = std::move(wayOn);
    tween::Delayed::killCallsTo(this, &LevelEnding::checkForDialogs);
    if (_wayOn && !_state.isReplay()) {
        tween::Delayed::call(CHECK_SECONDS, this, &LevelEnding::checkForDialogs);
    }
}

void LevelEnding::checkForDialogs() {
    if (!_state.isCurrent() || !_state.field()->gameEnded) {
        return;
    }
    const ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    const std::function<void()> wayOn = std::exchange(_wayOn, nullptr);
    if (dialogs.currentWindow() || dialogs.isWaitViewVisible() || dialogs.lockedShow() ||
        shell::ITutorialGate::isLessonRunning()) {
        whenDialogsAreGone(wayOn);
    } else {
        wayOn();
    }
}

template <class Params>
shell::DialogKey<Params> LevelEnding::keyForLevel(const player::LevelDialogKeys<Params>& keys) const {
    const match3::FieldBuilderDO& level = *_state.builderDO();
    if (level.gameModeBossFight() || level.gameModeBossAI()) {
        return keys.boss;
    }
    return level.gameModeDifficulty == 1 ? keys.hard : keys.normal;
}

// A win.

void LevelEnding::onGoalsReached(events::Event& /*event*/) {
    _areGoalsReached = true;
    rememberWin();
}

/// The bonus for the moves that are left may bring stars, which the player has seen before the level ends.
void LevelEnding::onScoresChange(events::Event& /*event*/) {
    constexpr double SAVING_PAUSE = 0.5;
    if (_areGoalsReached && !_hasCelebrationBegun && !std::exchange(_isSavingBonus, true)) {
        tween::Delayed::call(SAVING_PAUSE, this, [this] {
            _isSavingBonus = false;
            if (!_hasCelebrationBegun) {
                rememberWin();
            }
        });
    }
}

/// From now on the player sees that the level is won, whatever becomes of the game before the win dialog reports it.
void LevelEnding::rememberWin() const {
    if (_state.isReplay() || !_state.isCurrent()) {
        return;
    }
    const match3::StarsDataSource& stars = _state.builderDO()->starsData;
    const int scores = _state.getCounter()->getValue("scores");
    player::InterruptedLevel::instance().rememberWin(
        _state.getLevel(), scores,
        player::DovizudivGameConstants::getStar(scores, stars.gold, stars.silver, stars.bronze).value,
        _state.dataSources().levelDifficulty);
}

void LevelEnding::onLevelComplete(events::Event& /*event*/) {
    if (std::exchange(_hasCelebrationBegun, true) || !_state.isCurrent()) {
        return;
    }
    Cc::logch(ENDING_CHANNEL, "level completed");
    _areGoalsReached = true;
    rememberWin();
    whenDialogsAreGone(nullptr);
    _state.field()->gameEnded = true;
    _state.getUI()->updateCounters();  // the end of the bonus has cut short what still flew
    player::findDialogManager()->closeWindow(player::GAME_PAUSE_DIALOG.id);

    const auto celebrate = [this](double delay, shell::DialogKey<player::AnimationDialogParams> animation) {
        _steps.after(delay, [this, animation] {
            _steps.show(animation, make<player::AnimationDialogParams>(), [this] { showEventsProgress(); });
        });
    };
    constexpr double BOSS_SLIDES_OUT = 0.6;
    const match3::FieldBuilderDO& level = *_state.builderDO();
    if (const int bossGoals = level.gameModeBossFight() + level.gameModeBossAI(); bossGoals > 0) {
        _state.getUI()->slideOutBoss();
        celebrate(bossGoals * BOSS_SLIDES_OUT, player::GAME_WIN_BOSS_ANIMATION_DIALOG);
    } else if (_state.getCounter()->getValue("scores") >= level.starsData.gold) {
        celebrate(_state.injector()->get<match3::CharacterController>()->characterOut(), player::TRIPLE_STAR_DIALOG);
    } else {
        _steps.after(0, [this] { showEventsProgress(); });
    }
}

void LevelEnding::showEventsProgress() {
    const auto progress = _state.isReplay() ? nullptr : askForEventsProgress(this);
    if (progress) {
        _steps.show(player::LEVEL_REWARD_DIALOG, make<player::EventGoalsDialogParams>(progress),
                    [this] { showPiggyBank(); });
    } else {
        showPiggyBank();
    }
}

void LevelEnding::showPiggyBank() {
    const bool isCounted = !_state.isReplay() && player::InterruptedLevel::instance().countWin();
    if (isCounted && player::PiggyBankEventController::getInstance().isShown()) {
        _steps.show(player::PIGGY_BANK_PROGRESS_DIALOG, make<shell::DialogWindowParams>(),
                    [this] { showLevelWinDialog(); });
    } else {
        showLevelWinDialog();
    }
}

void LevelEnding::showLevelWinDialog() {
    const match3::StarsDataSource& stars = _state.builderDO()->starsData;
    const auto params = make<player::LevelWinWindowParams>();
    params->state = refTo(&_state);
    params->finalScore = _state.getCounter()->getValue("scores");
    params->star = player::DovizudivGameConstants::getStar(params->finalScore, stars.gold, stars.silver, stars.bronze);
    params->counter = refTo(_state.getCounter());
    params->requirements = _state.builderDO()->requirements;
    params->starsData = stars;
    const auto key =
        getCurLevelEvent(_state.getLevel()) ? player::EVENT_LEVEL_WIN_DIALOG : keyForLevel(player::GAME_WIN_DIALOGS);
    player::openDialog(key, params, {.top = true});
    whenDialogsAreGone([this] { _state.finishState(); });
}

// A loss.

void LevelEnding::onLevelFail(events::Event& event) {
    constexpr double BEFORE_LOSE_WINDOW = 0.5;
    if (!_canLose) {
        return;
    }
    const int status = event.data().asInt();
    _state.field()->gameEnded = true;
    Cc::logch(ENDING_CHANNEL, fmt::format("level failed with status {}", status));
    whenDialogsAreGone(nullptr);
    _steps.cancelDelayed();
    _steps.after(BEFORE_LOSE_WINDOW, [this, status] { createLoseWindow(status); });
}

/// Cancels the offer of more moves: a fast replay continues the level before the offer has opened.
void LevelEnding::onContinueGame(events::Event& /*event*/) {
    _steps.cancelDelayed();
}

void LevelEnding::disableGameLoose() {
    _canLose = false;
    if (!_hasCelebrationBegun && _state.field()->gameEnded) {
        _steps.cancelDelayed();
    }
}

void LevelEnding::createLoseWindow(int loseStatus) {
    player::findDialogManager()->closeWindow(player::GAME_PAUSE_DIALOG.id);
    if (loseStatus != static_cast<int>(match3::LevelStatus::LOST)) {
        M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(M3GameEvent::CHANGE_STATE));
        return;
    }
    whenDialogsAreGone([this, loseStatus] { createLoseWindow(loseStatus); });
    if (player::isDialogOpen(player::GAME_LOSE_DIALOG.id)) {
        return;
    }
    const match3::FieldBuilderDO& level = *_state.builderDO();
    const auto params = make<player::LevelPrefailWindowParams>();
    params->state = refTo(&_state);
    params->counter = refTo(_state.getCounter());
    params->requirements = level.requirements;
    params->starsData = level.starsData;
    params->fuuuChecker = _state.injector()->get<match3::FuuuChecker>();
    params->startBoosters = level.boosters;
    player::openDialog(player::GAME_LOSE_DIALOG, params);
}

/// The loss is about to be reported. The answer takes the life.
void LevelEnding::onLossBecomesFinal(events::Event& /*event*/) {
    _costsLife = player::M3User::instance().paysLossWithLife();
}

void LevelEnding::showLooseDialog(events::Event& /*event*/) {
    if (!_state.isCurrent()) {
        return;
    }
    whenDialogsAreGone([this] { _state.finishState(); });
    if (const Ref<player::UserGameEvent> event = getCurLevelEvent(_state.getLevel())) {
        const auto params = make<player::EventRewardDialogParams>(event);
        params->state = refTo(&_state);
        player::openDialog(player::EVENT_LEVEL_LOOSE_DIALOG, params);
        return;
    }
    const auto lost = make<player::LevelLoseWindowParams>();
    lost->state = refTo(&_state);
    lost->fuuuChecker = _state.injector()->get<match3::FuuuChecker>();
    lost->startBoosters = _state.builderDO()->boosters;
    if (!_costsLife) {
        player::openDialog(keyForLevel(player::RETRY_DIALOGS), lost);
        return;
    }
    const auto params = make<player::LooseLifeWindowParams>();
    params->dialogLevelLose = keyForLevel(player::RETRY_DIALOGS);
    params->dataLevelLose = lost;
    player::openDialog(player::LOOSE_LIFE_DIALOG, params);
}

}  // namespace game::screens
