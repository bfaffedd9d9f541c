/*
 * Lets the player replay or leave after a lost level, and offers ways to get lives or a booster
 * meanwhile. Replaying and closing both pass through makeLevelEnd, which reports the loss to the
 * server at most once and then goes on to checkReplay or leaveLevel. checkReplay sends a player
 * who can't play to the life shop, whose callback leads to replay. initialize reads the level and
 * the flags from the dialog's params, and updateButtonsVisibility picks the buttons anew after a
 * video or a login.
 */
#include "dialogs/level_lost/LevelRetryDialog.h"

#include <stdexcept>

#include "dialogs/level/goalRows.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using services::T;
using widgets::RewardEffectsLayer;

const ClassInfo& LevelRetryDialog::info() {
    using Self = LevelRetryDialog;
    // Each path names an element of the template, so a rename there has to be repeated here.
    // Members used below but not bound, such as _buttonVideoBooster, are inherited.
    static const ClassInfo info =
        ClassInfo::of<Self, BoosterChoiceDialog>("dialogs.LevelRetryDialog")
            .bind(&Self::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
            .bind(&Self::_tfDescrGoals, "PopupCanvas.tfDescrGoals.tfDescrGoals")
            .bind(&Self::_buttonRetry, "PopupCanvas.ButtonRetry")
            .bind(&Self::_buttonRetryCenter, "PopupCanvas.ButtonRetry_center")
            .bind(&Self::_buttonAsk, "PopupCanvas.ButtonAsk")
            .bind(&Self::_buttonFBConnect, "PopupCanvas.ButtonFbConnect")
            .bind(&Self::_buttonVideo, "PopupCanvas.ButtonVideo")
            .bind(&Self::_buttonVideoUnlim, "PopupCanvas.ButtonVideoUnlim")
            .bind(&Self::_heartVideoLives, "PopupCanvas.ButtonVideo.VideoLivesIcon")
            .bind(&Self::_heartVideoUnlimitedLives, "PopupCanvas.ButtonVideoUnlim.UnlimLivesIcon");
    return info;
}

void LevelRetryDialog::construct() {
    BoosterChoiceDialog::construct();
    _analyticsKey = "LifeLoseDialog";
    setTemplates(getTemplates());
}

ui::TemplateVariants LevelRetryDialog::getTemplates() const {
    return ui::TemplateVariants::both(
        nameForKind(_kind, "levelLoseDialog", "bossLevelLoseDialog", "hardLevelLooseDialog"));
}

void LevelRetryDialog::dispose() {
    _lifeEffect->dispose();
    _livesPanel.release();
    // Takes away the wait screen if the dialog goes while the reply to makeLevelEnd is pending.
    _waitingForLevelEnd.release();
    // disposed() is asked before the base class disposes, so the music is stopped on the first
    // call and left alone on a repeated one.
    if (services::SoundManager* const sounds = services::SoundManager::getInstance(); sounds && !disposed()) {
        sounds->stopMusic("music_left_5moves", /*fade=*/true);
    }
    BoosterChoiceDialog::dispose();
}

void LevelRetryDialog::initialize() {
    using display::Event;
    const Ref<player::ILevelState> state = loss().state.lock();
    // fuuuChecker is dereferenced below and in makeLevelEnd without another test, so its absence
    // is caught here.
    if (!state || !loss().fuuuChecker) {
        throw std::logic_error("The retry dialog was opened without a level");
    }
    _level = state->getLevel();
    _sendEndLevel = loss().sendEndLevel && !state->isReplay();
    setStartBoosters(loss().startBoosters, _level);
    addFriendsTop(_kind, _level);
    showLivesPanel(true);
    _listening.push_back(player::M3Repository::getInstance().listen(player::UserEvent::USER_LIFE_TIME_CHANGED,
                                                                    {this, &LevelRetryDialog::userUpdateHandler}));
    _livesVideo->offer();
    updateButtonsVisibility();
    setTexts();

    _buttonRetry->addEventListener(Event::TRIGGERED, {this, &LevelRetryDialog::playHandler});
    _buttonRetryCenter->addEventListener(Event::TRIGGERED, {this, &LevelRetryDialog::playHandler});
    _buttonAsk->addEventListener(Event::TRIGGERED, {this, &LevelRetryDialog::onAskClick});
    _buttonVideo->addEventListener(Event::TRIGGERED, {this, &LevelRetryDialog::onVideoClick});
    _buttonVideoUnlim->addEventListener(Event::TRIGGERED, {this, &LevelRetryDialog::onVideoClick});
    // When the connect dialog closes, the buttons are chosen again: after a login the ask button
    // can take the place of this one.
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &LevelRetryDialog::updateButtonsVisibility});

    player::FirebaseEventSender::firstLose(_level);
    if (player::M3User::instance().lives().lives() == 0) {
        player::FirebaseEventSender::firstDie(_level);
    }
    // Has to be set before showDescription, which picks the goals or the plain text by it.
    _isFuuu = loss().fuuuChecker->isFuuu();
    if (_isFuuu) {
        showMissedGoals(*_containerGoalsItems, loss().fuuuChecker->missedGoals());
    }
    showDescription(false);
    showBossOfLevel(*this, state->dataSources().requirements);
}

// What is shown.

void LevelRetryDialog::setTexts() {
    _tfTitle->setText(T::text("gameStartDialog_levelLabel", T::Params{player::UserLevel::idToName(_level)}));
    _tfDescr->setText(T::domainText("retryDialog", "txtDescr"));
    _tfDescrGoals->setText(T::domainText("retryDialog", "descrGoals"));
    _buttonAsk->setLabel(T::domainText("retryDialog", "btnAsk"));
    _buttonFBConnect->setLabel(T::domainText("retryDialog", "btnAsk"));
    _buttonRetry->setLabel(T::domainText("retryDialog", "btnReplay"));
    _buttonRetryCenter->setLabel(T::domainText("retryDialog", "btnReplay"));
    _buttonVideoBooster->setLabel(T::domainText("retryDialog", "btnReplay"));
    _buttonVideo->setLabel(T::domainText("common", "for_movie_adv"));
    _buttonVideoUnlim->setLabel(T::domainText("common", "for_movie_adv"));
}

// One of three texts shows: the booster's, the missed goals with their heading, or the plain
// description. A selected booster wins; with ofBooster false, _isFuuu decides between the other
// two, so deselecting a booster brings back the text that stood there before.
void LevelRetryDialog::showDescription(bool ofBooster) {
    _boosterDescription->setVisible(ofBooster);
    _containerGoalsItems->setVisible(!ofBooster && _isFuuu);
    _tfDescrGoals->setVisible(!ofBooster && _isFuuu);
    _tfDescr->parent()->setVisible(!ofBooster && !_isFuuu);  // with its picture
}

void LevelRetryDialog::updateButtonsVisibility() {
    // The connect dialog may call this after the retry dialog is gone.
    if (disposed()) {
        return;
    }
    // The three offers form a chain in which the first that applies excludes the rest. Say the
    // player can't play and a video for ordinary lives is available: offersBooster is false,
    // offersLives true and offersFriends false, so _buttonVideo and _buttonRetry show. Without any
    // video, a logged-out mobile player gets _buttonFBConnect with _buttonRetryCenter.
    const bool offersBooster = player::M3User::instance().lives().canPlay() && _buttonVideoBooster->isReady();
    const bool offersLives = !offersBooster && _livesVideo->isAvailable();
    const bool offersFriends = !offersBooster && !offersLives;
    const bool needsLogin =
        shell::ApplicationConfig::getInstance().isMobile() && !player::SocialApi::getInstance().isLoginedIn();
    _buttonVideoBooster->setVisible(offersBooster);
    _buttonVideo->setVisible(offersLives && !_livesVideo->givesUnlimitedLives());
    _buttonVideoUnlim->setVisible(offersLives && _livesVideo->givesUnlimitedLives());
    _buttonAsk->setVisible(offersFriends && !needsLogin);
    _buttonFBConnect->setVisible(offersFriends && needsLogin);
    // Beside the login button, templates may give the replay button another place.
    _buttonRetryCenter->setVisible(_buttonFBConnect->visible());
    _buttonRetry->setVisible(!_buttonFBConnect->visible());
}

// Showing the panel again keeps the one already held instead of asking for a second.
void LevelRetryDialog::showLivesPanel(bool isShown) {
    if (!isShown) {
        _livesPanel.release();
    } else if (!_livesPanel) {
        _livesPanel = RewardEffectsLayer::getInstance().showCoinsAndLifes(
            {.coins = false, .hideAddButtons = true, .place = getRewardsLayerPlace()});
    }
}

void LevelRetryDialog::updateVisibility(bool visible) {
    BoosterChoiceDialog::updateVisibility(visible);
    // The panel is shown by the reward layer, not by this dialog, so it has to be switched along
    // with it. Once the player is leaving, it isn't brought back.
    showLivesPanel(visible && !isLeaving());
}

void LevelRetryDialog::trackClick(const std::string& button) const {
    player::CategoryInterface::buttonClickDialog(button + _livesVideo->getVideoLotName(),
                                                 player::M3Analytics::areaLevel(_level));
}

// Replaying and leaving.

void LevelRetryDialog::onPlay() {
    trackClick("btnRetry");
    makeLevelEnd({this, &LevelRetryDialog::checkReplay});
}

void LevelRetryDialog::onCloseClick() {
    trackClick("btnClose");
    makeLevelEnd({this, &LevelRetryDialog::leaveLevel});
}

/// Reports the loss, unless that has been done. After an error the level is left, whatever was to follow.
void LevelRetryDialog::makeLevelEnd(Delegate<void()> then) {
    // A second tap while the reply is pending is ignored, or two continuations would run.
    if (_waitingForLevelEnd) {
        return;
    }
    const Ref<player::ILevelState> state = loss().state.lock();
    // The exchange clears the flag as it reads it, so the loss goes out once. If the player then
    // comes back from the life shop and taps again, `then` runs at once. It also runs at once when
    // the level's state is already gone.
    if (!std::exchange(_sendEndLevel, false) || !state) {
        then();
        return;
    }
    _waitingForLevelEnd = player::holdWaitScreen();
    match3::FuuuChecker& attempts = *loss().fuuuChecker;
    // Comes before the request is built, which reads the attempt counts from the same object.
    attempts.updateFuuuAttempts(false);
    const auto onReply = [this, then](const Value& reply) {
        _waitingForLevelEnd.release();
        if (isLeaving()) {
            return;
        }
        if (reply.has("error")) {
            Cc::errorch("LevelLoseDialog", "end level data error:" + reply["error"]["message"].toText());
            leaveLevel();
        } else {
            then();
        }
    };
    net::ApiConnector::getInstance().call(
        player::Methods::makeLevelEnd(_level, 0, 0, false, attempts.getLoseAttempts(), attempts.getFreezeAttempts(),
                                      state->dataSources().levelDifficulty,
                                      player::Analytics::getInstance().levelStatistics.get()),
        net::ReplyCallback::closure(this, onReply));
}

void LevelRetryDialog::checkReplay() {
    if (player::M3User::instance().lives().canPlay()) {
        replay();
    } else {
        // The shop gets replay as its callback, so the level can start again straight from there.
        player::openDialog(player::SHOP_LIFE_DIALOG,
                           make<player::BuyLifesWindowParams>(Delegate<void()>(this, &LevelRetryDialog::replay)),
                           {.top = true});
    }
}

void LevelRetryDialog::replay() {
    // This is reached directly or from the shop's callback, and by then the player may be leaving
    // already.
    if (isLeaving()) {
        return;
    }
    animateCloseFriendsPanel();
    showLivesPanel(false);
    // When the call comes from the shop, that may still be open above this dialog.
    player::findDialogManager()->closeWindow(player::SHOP_LIFE_DIALOG.id);
    if (const Ref<player::ILevelState> state = loss().state.lock()) {
        state->replayState();
    }
}

void LevelRetryDialog::leaveLevel() {
    animateCloseFriendsPanel();
    showLivesPanel(false);
    if (const Ref<player::ILevelState> state = loss().state.lock()) {
        state->finishState();
    }
}

// More lives.

void LevelRetryDialog::onAskClick(display::Event& /*event*/) {
    trackClick("btnAsk");
    const auto request = make<player::FriendsListParams>();
    request->requestId = player::RewardNames::LIFE;
    player::GiftHelper::getInstance().openFriendListDialog(request);
}

void LevelRetryDialog::onVideoClick(display::Event& /*event*/) {
    _livesVideo->watch({this, &LevelRetryDialog::onSuccessVideo});
}

void LevelRetryDialog::onSuccessVideo() {
    if (isLeaving()) {
        return;
    }
    // The heart flies from the button that was on show, chosen by the same test as in
    // updateButtonsVisibility.
    if (_livesVideo->givesUnlimitedLives()) {
        RewardEffectsLayer::getInstance().showRewards(
            {{player::RewardNames::UNLIMITED_LIVES, 1, refTo(_heartVideoUnlimitedLives)}},
            {.panelsUpdated = true, .place = getRewardsLayerPlace()});
    } else {
        _lifeEffect->fly(*_heartVideoLives, {.place = getRewardsLayerPlace()});
    }
    // The new lives may make playing possible, and then the booster video can replace this button.
    updateButtonsVisibility();
}

}  // namespace game::dialogs
