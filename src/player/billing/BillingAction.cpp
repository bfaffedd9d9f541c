/*
 * Fills a billing action either from a server record, in parse(), or from an item at hand, in
 * madeOnDevice(), then tells whether it can be bought and which dialog presents it.
 */
#include "player/billing/BillingAction.h"

#include "net/ApiConnector.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/time/TimeUtil.h"

namespace game::player {

Ref<BillingAction> BillingAction::fakeComebackOffer(const Ref<BillingItem>& item) {
    return madeOnDevice(item, COMEBACK_OFFER);
}

Ref<BillingAction> BillingAction::madeOnDevice(const Ref<BillingItem>& item, std::string_view actionType) {
    const Ref<BillingAction> action = make<BillingAction>();
    action->_itemInfo = item;
    action->_item = item ? item->nameItem() : "";
    action->_actionType = actionType;
    action->_isMadeOnDevice = true;
    return action;
}

void BillingAction::parse(const Value& data) {
    _actionId = data["actionId"].asInt();
    _item = data["itemId"].asString();
    // A value that isn't a map still overwrites the fields: the type becomes "Undefined" and the
    // item null, which makes available() false.
    _actionType = data.isMap() ? data["actionType"].asString() : "Undefined";
    _expires = data["expires"].asDouble();
    _itemInfo = data.isMap() ? BillingItemManager::getInstance().getItemById(_item) : nullptr;
}

bool BillingAction::available() const {
    // An expiry of 0 or less means no time limit; otherwise it is a server time in milliseconds
    // that must still lie ahead.
    return _actionId > 0 && _itemInfo && _itemInfo->isAvaliable() &&
           (_expires <= 0 || _expires > TimeUtil::instance().serverTimeMs());
}

bool BillingAction::canBeBought() const {
    return available() && net::ApiConnector::getInstance().online();
}

std::string_view BillingAction::windowName() const {
    const shell::IDialogManager* const dialogs = findDialogManager();
    // Without a dialog manager, or where the special dialog isn't registered, these actions fall
    // back on the winter sale dialog.
    const bool isSpecial =
        (isPaymentAction() || isUniversalAction()) && dialogs && dialogs->isDialogRegistered(SPECIAL_OFFER_DIALOG.id);
    return isSpecial ? SPECIAL_OFFER_DIALOG.id : WINTER_SALE_DIALOG.id;
}

}  // namespace game::player
