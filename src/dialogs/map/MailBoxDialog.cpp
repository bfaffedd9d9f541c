#include "dialogs/map/MailBoxDialog.h"

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::MAILBOX_DIALOG;
using services::T;

const ClassInfo& MailBoxDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<MailBoxDialog, DialogWindowScenery>("dialogs.MailBoxDialog")
            .bind(&MailBoxDialog::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
            .bind(&MailBoxDialog::_letter, "PopupCanvas.MainBgPopup")
            .bind(&MailBoxDialog::_containerSaleItems, "PopupCanvas.MainBgPopup.ContainerSaleItems")
            .bind(&MailBoxDialog::_buttonContinue, "PopupCanvas.ButtonContinue");
    return info;
}

void MailBoxDialog::construct() {
    DialogWindowScenery::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates(ui::TemplateVariants::both("PopupMailBox", assets::CoreLoaderBase::UI));
}

void MailBoxDialog::initialize() {
    const player::MailBoxInfo& mailbox = *params(MAILBOX_DIALOG).mailboxInfo;
    _letter->setTfText("tfDescr", T::text(mailbox.translationId));
    _letter->setTfText("tfDescrBottom", T::domainText("mailBoxDialog", "signature"));
    _letter->setTfText("tfGifts", T::domainText("mailBoxDialog", "postScriptum"));
    _tfDescr->setText(T::domainText(
        "grannyStage", shell::ApplicationConfig::getInstance().isMobile() ? "tfBottom_mobile" : "tfBottom"));
    _buttonContinue->setLabel(T::text("common_get"));
    _buttonContinue->addEventListener(display::Event::TRIGGERED, {this, &MailBoxDialog::onTakeRewardsClicked});
    _rewards.show<widgets::ItemCountWithBack>(*_containerSaleItems, mailbox.rewards, {.maxWidth = 600});
}

// The envelope.

void MailBoxDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    initTouch(true);
    playEnvelope();
}

void MailBoxDialog::onTemplateChanged() {
    if (opened() && !closed()) {
        playEnvelope();
    } else {
        _letter->setVisible(_isEnvelopeOpen);
        _buttonContinue->setVisible(_isEnvelopeOpen);
    }
}

void MailBoxDialog::onClicked(display::TouchEvent& event) {
    event.stopPropagation();
    deactivateTouch();
    _isEnvelopeOpen = true;
    playEnvelope();
}

/// A closed envelope bounces again and again; an opened one gives way to the letter.
void MailBoxDialog::playEnvelope() {
    constexpr double REST_SECONDS = 1;
    tween::Delayed::killCallsTo(this, &MailBoxDialog::playEnvelope);
    _letter->setVisible(_isEnvelopeOpen);
    _buttonContinue->setVisible(_isEnvelopeOpen);
    _tfDescr->setVisible(!_isEnvelopeOpen);
    std::exchange(_envelopeAnimation, tween::Timeline::create()).kill();
    const double length =
        tweenLayers(currentTemplate()->layers, _isEnvelopeOpen ? "MailOpen" : "MailBounce", _envelopeAnimation);
    _envelopeAnimation.play();
    if (!_isEnvelopeOpen) {
        tween::Delayed::call(length + REST_SECONDS, this, &MailBoxDialog::playEnvelope);
    }
}

// The gifts.

void MailBoxDialog::claim() {
    if (std::exchange(_isClaiming, true)) {
        return;
    }
    if (params(MAILBOX_DIALOG).testDialog) {
        animateCollectingRewards();
        return;
    }
    _waitingForServer = player::holdWaitScreen();
    net::ApiConnector::getInstance().call(player::Methods::makeClaimMailBoxReward(params(MAILBOX_DIALOG).location),
                                          {this, &MailBoxDialog::onClaimMailBoxRewardResponse});
}

void MailBoxDialog::onClaimMailBoxRewardResponse(const Value& reply) {
    _waitingForServer.release();
    if (closed()) {
        return;
    }
    if (const Value& response = reply["response"];
        response.isMap() && !reply.has("error") && response["completed"].asBool(true)) {
        player::FirebaseEventSender::mailboxReward(params(MAILBOX_DIALOG).location);
        animateCollectingRewards();
        return;
    }
    _isClaiming = false;
    const auto alert = make<shell::AlertDialogParams>();
    alert->title = T::text("error_title");
    alert->message = T::domainText("mailBoxDialog", "claimFailed");
    alert->textOk = T::domainText("mailBoxDialog", "retry");
    alert->textCancel = T::text("common_cancel");
    alert->onOk = {this, &MailBoxDialog::claim};
    alert->onCancel = {this, &MailBoxDialog::close};
    player::openDialog(shell::ALERT_DIALOG, alert, {.top = true});
}

void MailBoxDialog::animateCollectingRewards() {
    widgets::RewardEffectsLayer::getInstance().showRewards(_rewards.flights(),
                                                           {.onComplete = {this, &MailBoxDialog::close}});
    player::FirebaseEventSender::trackRewards("mailbox", params(MAILBOX_DIALOG).mailboxInfo->rewards);
}

void MailBoxDialog::close() {
    tween::Delayed::killCallsTo(this, &MailBoxDialog::playEnvelope);
    _envelopeAnimation.kill();
    _waitingForServer.release();
    DialogWindowScenery::close();
}

}  // namespace game::dialogs
