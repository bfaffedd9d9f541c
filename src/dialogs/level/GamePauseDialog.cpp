#include "dialogs/level/GamePauseDialog.h"

#include "dialogs/level_lost/showEventPreLoseDialog.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/commands/Methods.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

using display::Event;
using match3::QuestEvent;
using player::GAME_PAUSE_DIALOG;
using player::ILevelState;
using player::M3Repository;
using services::T;

const ClassInfo& GamePauseDialog::info() {
    static const ClassInfo info = ClassInfo::of<GamePauseDialog, DialogWindowScenery>("dialogs.GamePauseDialog")
                                      .bind(&GamePauseDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&GamePauseDialog::_buttonExit, "PopupCanvas.ButtonExit")
                                      .bind(&GamePauseDialog::_buttonContinue, "PopupCanvas.ButtonContinue")
                                      .bind(&GamePauseDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&GamePauseDialog::_tfText, "PopupCanvas.tfText.tfText");
    return info;
}

void GamePauseDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupGamePause"});
}

void GamePauseDialog::initialize() {
    _tfTitle->setText(T::domainText("pauseDialog", "txtTitle"));
    const bool costsLife = player::M3User::instance().paysLossWithLife();
    _tfText->setText(T::domainText("pauseDialog", costsLife ? "txtLabel" : "txtLabelNoLife"));
    _buttonContinue->setLabel(T::domainText("pauseDialog", "btnOk"));
    _buttonExit->setLabel(T::domainText("pauseDialog", "btnQuit"));
    if (const Ref<ILevelState> state = params(GAME_PAUSE_DIALOG).state.lock()) {
        player::Analytics::trackDesign("Interface:Pause:PauseAppeared", 1,
                                       player::M3Analytics::areaLevel(state->getLevel()));
    }
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &GamePauseDialog::onCloseClick});
    _buttonExit->addEventListener(Event::TRIGGERED, {this, &GamePauseDialog::onExitClick});
    _buttonContinue->addEventListener(Event::TRIGGERED, {this, &GamePauseDialog::onContinueClick});
}

void GamePauseDialog::onContinueClick(Event& /*event*/) {
    player::CategoryInterface::buttonClickDialog("btnOk");
    close();
}

/// A level may be won while the dialog is open, because the last move's cascade goes on behind it.
void GamePauseDialog::onExitClick(Event& /*event*/) {
    const Ref<ILevelState> state = params(GAME_PAUSE_DIALOG).state.lock();
    if (!state || !state->getCounter() || (state->isWon() && !state->isReplay())) {
        close();
    } else if (!showEventPreLoseDialog(refTo(state->getCounter()), {this, &GamePauseDialog::onExitClickFinally},
                                       {this, &GamePauseDialog::close})) {
        onExitClickFinally();
    }
}

void GamePauseDialog::onExitClickFinally() {
    const Ref<ILevelState> state = params(GAME_PAUSE_DIALOG).state.lock();
    if (!state || !state->injector() || std::exchange(_lockExitBtn, true)) {
        return;
    }
    if (state->isReplay()) {
        leaveLevel();
        return;
    }
    if (state->isWon()) {
        close();
        return;
    }
    match3::FuuuChecker& nearMiss = *params(GAME_PAUSE_DIALOG).fuuuChecker;
    eventDispatcher().dispatchEvent(events::Event(match3::M3GameEvent::CLOSE_LEVEL, false, false, nearMiss.isFuuu()));
    services::SoundManager::getInstance()->playJingle("lose");

    nearMiss.updateFuuuAttempts(false);
    _quitting = player::holdWaitScreen();
    net::ApiConnector::getInstance().call(
        player::Methods::makeLevelClose(state->getLevel(), nearMiss.getLoseAttempts(), nearMiss.getFreezeAttempts()),
        {this, &GamePauseDialog::levelCloseCallback});
    M3Repository::getInstance().dispatchEvent(QuestEvent(QuestEvent::FAIL_LEVEL));
    M3Repository::getInstance().dispatchEvent(QuestEvent(QuestEvent::SAVE_PROGRESSES));
}

void GamePauseDialog::levelCloseCallback(const Value& reply) {
    _quitting.release();
    if (const Value& ended = reply["response"]["ended"]; ended.isMap()) {
        M3Repository::getInstance().levelResult.takeLoss(ended, player::LevelResultDO::LEVEL_QUIT);
    } else {
        Cc::errorch("GamePauseDialog", "end level data error pause");
    }
    leaveLevel();
}

void GamePauseDialog::leaveLevel() {
    const Ref<ILevelState> state = params(GAME_PAUSE_DIALOG).state.lock();
    close();
    if (state) {
        state->finishState();
    }
}

}  // namespace game::dialogs
