/*
 * Offers the promotion for new payers and then hands over to the follow-up that came with the
 * parameters. A purchase flies the rewards before confirmCloseWindow() calls onConfirm; the close
 * button and a missing offer lead to cancelCloseWindow(). Both go through close(), which also ends
 * the purchase and the freeze of the panels.
 */
#include "dialogs/offers/NewPayerPromotionDialog.h"

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingItemManager.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

void NewPayerPromotionDialog::initialize() {
    _followUp = std::dynamic_pointer_cast<player::NewPayerPromotionWindowParams>(_params);
    // Empty parameters stand in for missing ones, so that the closing methods can read _followUp
    // without a test for null.
    if (!_followUp) {
        _followUp = make<player::NewPayerPromotionWindowParams>();
    }
    _item = player::BillingItemManager::getInstance().getNewPayerPromotionOffer();
    // A missing offer counts as a cancel, so the follow-up still gets its turn.
    if (!_item) {
        updateVisibility(false);
        cancelCloseWindow();
        return;
    }
    translate("tfTitle.tfTitle", "title");
    translate("tfSaleDescr.tfSaleDescr", "label");
    translate("tfSaleDescrSecond.tfSaleDescrSecond", "deal");
    translate("CornerRibbon.tfOffer", "offer");
    translate("ButtonBuy.tfPrice", "btnBuy");
    part<display::TextField>("OldPriceBlock.tfOldPrice").setText(_item->priceTextWithoutCurrecy());
    _rewards.show<widgets::ItemCount>(part<DisplayObjectContainer>("ContainerSaleItems"), _item->rewards(),
                                      {.maxWidth = 620});
    wireButton("ButtonBuy", {}, {this, &NewPayerPromotionDialog::onBuyClick});
    wireButton("ButtonClose", {}, {this, &NewPayerPromotionDialog::cancelCloseWindow});
}

void NewPayerPromotionDialog::onBuyClick() {
    if (!_purchase.isRunning()) {
        player::CategoryPayments::getInstance().itemType = "Actions";
        // Frozen before the purchase starts, so that the panels can't show the new counts ahead of
        // the flying rewards.
        _panelsFrozen = player::M3Repository::getInstance().freezePanels();
        _purchase.buyPayerPromotion(_item, {this, &NewPayerPromotionDialog::successBuy},
                                    {this, &NewPayerPromotionDialog::failBuy});
    }
}

void NewPayerPromotionDialog::successBuy(const player::BillingApiSuccessData& /*data*/) {
    // In a window that is already closed the rewards are neither tracked nor flown, and onConfirm
    // isn't called.
    if (!closed()) {
        player::FirebaseEventSender::trackRewards("newPayer", _item->rewards());
        widgets::RewardEffectsLayer::getInstance().showRewards(
            _rewards.flights(), {.onComplete = {this, &NewPayerPromotionDialog::confirmCloseWindow}});
    }
}

void NewPayerPromotionDialog::cancelCloseWindow() {
    close();
    // onCancel takes precedence: a window named beside it isn't opened.
    if (_followUp->onCancel) {
        _followUp->onCancel();
    } else if (!_followUp->openWindowName.empty()) {
        ui::DialogManager::getInstance().createWindowById(_followUp->openWindowName, _followUp->windowParams,
                                                          {.top = true});
    }
}

void NewPayerPromotionDialog::confirmCloseWindow() {
    close();
    _followUp->onConfirm();
}

void NewPayerPromotionDialog::close() {
    _purchase.forceFinish();
    _panelsFrozen.release();
    NoticeDialog::close();
}

}  // namespace game::dialogs
