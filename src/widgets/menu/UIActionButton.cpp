/*
 * Supplies OfferButton with the player's current sale: whether it is on offer, when it ends and
 * where its pictures lie. The base drives the updates and calls back into these overrides. The
 * sale is read from the user each time and never kept, so a changed sale appears at the next
 * update and a tap opens the window of the sale that is current then.
 */
#include "widgets/menu/UIActionButton.h"

#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingAction.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "ui/dialogs/DialogManager.h"

namespace game::widgets {

namespace {

// The pointer is followed without a test, so the user must hold a billing action whenever the
// button is updated or tapped.
const player::BillingAction& currentSale() {
    return *player::User::instance().billingAction();
}

}  // namespace

const ClassInfo& UIActionButton::info() {
    static const ClassInfo info = ClassInfo::of<UIActionButton, UIButton>("widgets.UIActionButton")
                                      .bind(&UIActionButton::_tfTitle, "tfTitle", ClassInfo::Need::Optional)
                                      .bind(&UIActionButton::_tfTimer, "tfTimer")
                                      .bind(&UIActionButton::_iconUp, "up.ContainerSaleIconUp")
                                      .bind(&UIActionButton::_iconOver, "over.ContainerSaleIconOver")
                                      .bind(&UIActionButton::_infiniteSale, "InfiniteSaleBg")
                                      .bind(&UIActionButton::_saleTextEn, "SaleBubble.SaleText_en")
                                      .bind(&UIActionButton::_saleTextRu, "SaleBubble.SaleText_ru");
    return info;
}

void UIActionButton::onUIInitialized() {
    // The texts are set before the base's setup, which subscribes to the user and makes the first
    // updateTime() call, the one that may show the button.
    onLangChanged();
    OfferButton::onUIInitialized();
}

void UIActionButton::onLangChanged() {
    setTfObjectText(_tfTitle, services::T::domainText("common", "action"));
    // Any language other than Russian gets the English bubble.
    const bool isRussian = services::T::currentLang() == "ru";
    setVisibleIfPresent(_saleTextRu, isRussian);
    setVisibleIfPresent(_saleTextEn, !isRussian);
}

bool UIActionButton::isOffered() const {
    // The base takes an end of 0 or less as endless. This test lets only payment actions through
    // in that case, so another sale with an end of 0 stays hidden.
    return currentSale().available() && (expires() > 0 || currentSale().isPaymentAction());
}

double UIActionButton::expires() const {
    return currentSale().expires();
}

std::string UIActionButton::getImagesPath() const {
    const player::BillingAction& sale = currentSale();
    // A payment action is tested first and wins over a season. A sale that is neither gives
    // "misc/actionsResources/Actions/Universal/ContainerSaleIcon", to which the base adds "Up.png"
    // or "Over.png".
    const std::string folder = sale.isPaymentAction()  ? "LongtimeNoPayment"
                               : sale.isSeasonAction() ? sale.actionType()
                                                       : "Universal";
    return "misc/actionsResources/Actions/" + folder + "/ContainerSaleIcon";
}

void UIActionButton::updateTime(float milliseconds) {
    OfferButton::updateTime(milliseconds);
    // The endless background stands in for the timer, which the base has just hidden for an end of
    // 0.
    _infiniteSale->setVisible(expires() == 0);
}

void UIActionButton::triggered() {
    player::FirebaseEventSender::promoClick();
    player::CategoryInterface::buttonClickState("btnHoliday" + currentSale().actionType());
    ui::DialogManager::getInstance().createWindowById(currentSale().windowName(), nullptr, {.top = true});
}

}  // namespace game::widgets
