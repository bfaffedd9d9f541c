/*
 * Shows the progress of one event in one of two modes, chosen once in initialize(). Normally the
 * buttons are wired, and the play button closes the dialog and follows the goal. An event that is
 * completed but not finished instead runs a timed sequence: a wait of half a second, two seconds
 * in which the bar fills, one more second, and then close(), which goes on to the reward. _step
 * holds the current timer or tween of that sequence, so that close() can cancel it at each stage.
 */
#include "dialogs/events/EventProgressDialog.h"

#include <algorithm>

#include "dialogs/events/goToGoal.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/commands/EventCommands.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/Reward.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using services::T;

namespace {

/// The reward of a tournament depends on the player's last place, so the leaderboard is read first. What is known from
/// an earlier look at it may be outdated.
void openRewardDialog(const Ref<player::UserGameEvent>& event) {
    const auto open = [event] {
        player::openDialog(player::EVENT_REWARD_DIALOG, make<player::EventRewardDialogParams>(event), {.top = true});
    };
    if (!event->eventConfig().isTournamentEvent()) {
        open();
        return;
    }
    const auto onReply = [event, open](const Value& reply) {
        if (reply.has("error") || reply["response"].isNull()) {  // the latter is the answer offline
            event->rewardDialogStacked = false;                  // the map offers it again
            // The retry starts the whole function again, so the leaderboard is requested anew
            // before the reward is shown.
            player::ConnectDialog::showIfOffline(
                Delegate<void()>::closure(event.get(), [event] { openRewardDialog(event); }));
            return;
        }
        event->updateLeaderboardData(reply["response"], player::M3Repository::getInstance().socialIdOnServer());
        open();
    };
    // Bound to the event and not to the progress dialog, which has already been closed when the
    // request goes out.
    net::ApiConnector::getInstance().call(make<player::MethodEventLeaderBoard>(*event),
                                          net::ReplyCallback::closure(event.get(), onReply));
}

}  // namespace

const ClassInfo& EventProgressDialog::info() {
    using Self = EventProgressDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, NoticeDialog>("dialogs.EventProgressDialog")
            .bind(&Self::_containerImage, "PopupCanvas.ContainerImage")
            .bind(&Self::_eventTimer, "PopupCanvas.EventTimer")
            .bind(&Self::_containerRequired, "PopupCanvas.ProgressItems.ContainerImageRequired")
            .bind(&Self::_rewardContainer, "PopupCanvas.ProgressItems.ContainerImageReward")
            .bind(&Self::_progressBar, "PopupCanvas.ProgressItems.StorageProgress");
    return info;
}

void EventProgressDialog::initialize() {
    _userEvent = params(player::EVENT_SINGLE_DIALOG).event;
    // EventRewardDialog sends its claim under the same condition, so the sequence leads only to a
    // reward that can still be claimed.
    _isCompleteAnimation = _userEvent->completed() && !_userEvent->finished();
    const player::GameEventData& config = _userEvent->eventConfig();
    setTfText("PopupCanvas.tfTitle.tfTitle", T::text(config.title));
    setTfText("PopupCanvas.tfDescr.tfDescr", config.getDescriptionString());
    _containerImage->drawEventMainBackground(config);
    _containerRequired->drawEventGoalIcons(config);
    showReward();
    initProgress(_isCompleteAnimation);
    _ticking = shell::Ticker::getInstance().listenSec1({this, &EventProgressDialog::onTick});
    // Sets the timer at once; the first tick comes only later.
    onTick(0);

    if (_isCompleteAnimation) {
        // No button is wired here in this mode: the sequence moves on by itself.
        _step = tween::Delayed::call(0.5, this, &EventProgressDialog::doProgressFinishAnimation);
        part<ui::UIButton>("ButtonPlay").setLabel(T::domainText("eventProgressDialog", "reward"));
        player::findDialogManager()->closeWindow(player::EVENTS_MAIN_DIALOG.id);
    } else {
        wireButton("ButtonClose");
        wireButton("ButtonPlay", "play", {this, &EventProgressDialog::onButtonPlayClick});
    }
}

void EventProgressDialog::showReward() {
    const bool isTournament = _userEvent->eventConfig().isTournamentEvent();
    auto& tfPrizeCount = part<display::TextField>("ProgressItems.tfPrizeCount");
    tfPrizeCount.setVisible(!isTournament);
    part("ProgressItems.TournamentPrize").setVisible(isTournament);
    if (!isTournament) {
        // Asked for only outside tournaments, whose reward depends on the player's place.
        const player::RewardItem reward = _userEvent->getRewardFinishItem();
        _rewardContainer->drawEventRewardIconByName(reward.itemName);
        // For unlimited lives q is a number of seconds and is shown as a duration; for other items
        // it is a count.
        tfPrizeCount.setText(reward.itemName == player::RewardNames::UNLIMITED_LIVES
                                 ? player::TimeUtil::secondToString(reward.q, true, true)
                                 : widgets::timesText(reward.q));
    }
}

// Shows the first counter and stores the shown value as last seen. With 3 last seen, a value of 10
// and a target of 10, the completion mode starts the bar at 3 of 10, a share of 0.3, and the
// normal mode shows 10 of 10. Without a counter the bar is left alone.
void EventProgressDialog::initProgress(bool isShowLastSeenValue) {
    if (!_userEvent->firstCounter()) {
        return;
    }
    player::UserTaskCounter& counter = _userEvent->counters().front();
    const int value = isShowLastSeenValue ? counter.viewValueLastSeen : counter.value;
    const int target = counter.config.value;
    _animateStartValue = counter.viewValueLastSeen = value;
    // A target of 0 counts as reached, which also avoids a division by zero.
    _progressBar->show(value, target, target == 0 ? 1 : static_cast<double>(value) / target);
}

// Closes this dialog and the list before it follows the goal, since that may open another dialog
// or change the game state.
void EventProgressDialog::onButtonPlayClick() {
    close();
    player::findDialogManager()->closeWindow(player::EVENTS_MAIN_DIALOG.id);
    if (const player::UserTaskCounter* const counter = _userEvent->firstCounter()) {
        goToGoal(counter->config);
    }
}

void EventProgressDialog::doProgressFinishAnimation() {
    constexpr auto PROGRESS =
        tween::property<&EventProgressDialog::animateProgress, &EventProgressDialog::setAnimateProgress>;
    // Held until close() releases it, so it covers the filling and the pause after it.
    _blockingTouches = player::holdWaitScreen(shell::WaitScreen::Invisible);
    _step = tween::to(this, 2, {{PROGRESS, 1}}).ease(tween::Ease::Linear).onComplete(this, [this] {
        // The pause takes the place of the ended tween in _step, so close() can still cancel it.
        _step = tween::Delayed::call(1, this, &EventProgressDialog::close);
    });
}

// Called by the tween for each new value. The bar runs to the larger of target and value: from 3,
// with a target of 10 and a value of 12, half the progress gives 7.5, shown as 7 of 10 with a
// share of 7.5 / 12 = 0.625. The share thus reaches 1 just as the tween ends.
void EventProgressDialog::setAnimateProgress(double progress) {
    _animateProgress = progress;
    if (const player::UserTaskCounter* const counter = _userEvent->firstCounter()) {
        const double end = std::max(counter->config.value, counter->value);
        const double shown = _animateStartValue + progress * (end - _animateStartValue);
        _progressBar->show(static_cast<int>(shown), counter->config.value, end == 0 ? 1 : shown / end);
    }
}

void EventProgressDialog::close() {
    // Keeps a pending step from running on a dialog that is closed.
    _step.kill();
    _ticking.release();
    _blockingTouches.release();
    // Clearing the flag here lets only the first close() open the reward, and the local reference
    // holds the event while the base closes.
    const Ref<player::UserGameEvent> completed = std::exchange(_isCompleteAnimation, false) ? _userEvent : nullptr;
    NoticeDialog::close();
    if (completed) {
        openRewardDialog(completed);
    }
}

}  // namespace game::dialogs
