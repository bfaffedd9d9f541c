/*
 * Fills two dialogs about a single chest of the event: one presents it, the other claims it. Both
 * read the chest from the dialog parameters and draw it through setContent. Closing runs through
 * finish, which runs the opener's callback just for a final close. A claim goes from getGift to
 * the server. Its reply first updates the user in applyClaim, then reaches onGiftResponse, which
 * lets the rewards fly and closes the dialog when they have landed.
 */
#include "dialogs/events_chest/EventDialog.h"

#include "net/ApiConnector.h"
#include "player/analytics/vocabulary/AmplitudeEventsSender.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/RewardEvent.h"
#include "player/commands/Methods.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

namespace {

void applyClaim(const Ref<player::RewardEvent>& reward, const Value& response) {
    constexpr int LAST_STAGE = 3;
    player::UserRewardEvent& event = player::M3User::instance().chests();
    // A claim at stage 3 is also reported to Firebase as the end of the event; at another stage
    // just the Amplitude call below is made.
    if (reward->stage() == LAST_STAGE) {
        player::FirebaseEventSender::eventComplete(event.actionType());
    }
    player::AmplitudeEventsSender::eventComplete(*reward->itemInfo());
    // An update of the user may have replaced the records since the dialog was requested.
    if (const Ref<player::RewardEvent> current = event.getRewardForLevel(reward->level())) {
        event.setRewardClaimed(current);
    }
    // Comes after the lookup and the marking above, because this update may itself replace the
    // reward records.
    player::User::instance().updateData(response);
}

}  // namespace

void EventDialog::initialize() {
    setUp("PopupEvent", "event", "eventDialogDescription", "continue");
    setContent();
    ui::whenClicked(this, _buttonClose, [this] { onCloseClick(); });
    ui::whenClicked(this, _buttonOk, [this] {
        player::CategoryInterface::buttonClickDialog("btnOk");
        onCloseClick();
    });
    if (const Ref<player::RewardEvent>& reward = chest().reward) {
        addTimer(reward->expires(), {this, &EventDialog::onCloseClick});
        // Must follow addTimer, which decides whether the timer block is visible. The description
        // gives way to a visible timer, except for a reward with isChest, which shows both.
        _tfSaleDescr->setVisible(!_timerBlock->visible() || reward->isChest);
    }
}

void EventDialog::setContent() {
    const Ref<player::BillingItem> item = chest().reward ? chest().reward->itemInfo() : nullptr;
    // Without a reward or its item the dialog still opens, with its texts and buttons but no
    // picture or rewards.
    if (!item) {
        return;
    }
    _rewards.show(*getContainer("PopupCanvas.ContainerSaleLifesCoins"), *getContainer("PopupCanvas.ContainerSaleItems"),
                  item->rewards());
    loadImage("ContainerEventStage_" + std::to_string(item->stage()) + ".png");
}

void EventDialog::finish(bool isFinal) {
    // Makes a second close harmless: if the timer runs out after a click, the callback is not run
    // twice.
    if (closed() || disposed()) {
        return;
    }
    // Copied out before close(), so that the call below does not depend on the parameters
    // outliving the closing.
    const Delegate<void()> callback = chest().callback;
    close();
    if (isFinal) {
        player::User::instance().updateUserIfNeed();
        callback();
    }
}

void GetEventDialog::initialize() {
    setUp("PopupEvent", "getEvent", "getEventDescription", "get");
    setContent();
    // The first press claims the chest. Once a claim was sent the same button closes, even while
    // the reply is pending.
    ui::whenClicked(this, _buttonClose, [this] { _alreadyGetGift ? onCloseClick() : getGift(); });
    ui::whenClicked(this, _buttonOk, [this] {
        player::CategoryInterface::buttonClickDialog("btnOk");
        getGift();
    });
}

void GetEventDialog::getGift() {
    const Ref<player::RewardEvent> reward = chest().reward;
    if (!reward || !reward->itemInfo()) {
        onCloseClick();
        return;
    }
    // The exchange returns the old value, so a second press during a claim stops here. After a
    // success the flag stays true, and this dialog cannot claim the chest again.
    if (std::exchange(_isClaiming, true)) {
        return;
    }
    _alreadyGetGift = true;
    // The reply belongs to the user, because it must be applied even if the dialog has been closed meanwhile.
    const auto onReply = [reward,
                          then = net::ReplyCallback(this, &GetEventDialog::onGiftResponse)](const Value& reply) {
        if (reply.has("response") && !reply.has("error")) {
            applyClaim(reward, reply["response"]);
        }
        // Runs after applyClaim, so the dialog reacts to a user who already has the reward.
        then(reply);
    };
    net::ApiConnector::getInstance().call(player::Methods::useSpecialOffer(reward->itemInfo()->nameItem()),
                                          net::ReplyCallback::closure(&player::User::instance(), onReply));
}

void GetEventDialog::onGiftResponse(const Value& reply) {
    if (closed() || disposed()) {
        return;
    }
    if (reply.has("error") || !reply.has("response")) {
        // Unlocks getGift for another try with the OK button or from the connection dialog.
        _isClaiming = false;
        if (reply["error"]["code"].asInt() == net::ApiErrorCodes::OFFLINE) {
            player::ConnectDialog::show({this, &GetEventDialog::getGift}, {this, &GetEventDialog::onCloseClick});
        }
        return;
    }
    player::User::instance().updateUserIfNeed();
    // The dialog stays open while the rewards fly. Its closing runs the opener's callback only if
    // the chest is the last one.
    widgets::RewardEffectsLayer::getInstance().showRewards(_rewards.flights(),
                                                           {.onComplete = {this, &GetEventDialog::onCloseClick}});
}

}  // namespace game::dialogs
