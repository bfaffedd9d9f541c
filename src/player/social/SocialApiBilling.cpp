/*
 * Takes real-money purchases from the product list to the confirmed payment, between the store,
 * the server and the listeners of OrderEvents. construct() connects the store's callbacks, which
 * must happen before anything is bought. A paid item then goes through onSuccesBuy() to the
 * server, and the reply through productVerificated() to the listeners and back to the store.
 * _itemsUnderVerification holds the names of items whose reply is awaited. A check that fails
 * leaves the purchase pending, and verifyPendingPayments() sends it along the same path again.
 */
#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "platform/util/Md5Extension.h"
#include "player/analytics/trackers/ZARAExtension.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/Methods.h"
#include "player/social/SocialApi.h"
#include "player/social/clients/webPriceData.h"
#include "player/store/MobileBillingApi.h"
#include "services/device/InternetExtension.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

/// The reason with which the server refuses a receipt that it has credited before.
constexpr int ALREADY_CREDITED = 705;

}  // namespace

void SocialApi::construct() {
    MobileBillingApi& store = MobileBillingApi::getInstance();
    store.setCallbacks({this, &SocialApi::onSuccesBuy}, {this, &SocialApi::onFailBuy});
    store.addEventListener(events::Event::COMPLETE, {this, &SocialApi::forwardBillingEvent});
    store.addEventListener(events::Event::ERROR, {this, &SocialApi::forwardBillingEvent});
}

// Lets listeners of the SocialApi hear the store's COMPLETE and ERROR just like those that
// initBilling() dispatches itself.
void SocialApi::forwardBillingEvent(events::Event& event) {
    dispatchEvent(event);
}

void SocialApi::initBilling() {
    MobileBillingApi& store = MobileBillingApi::getInstance();
    const std::vector<Ref<BillingItem>> items = BillingItemManager::getInstance().getBillingItemsForRealPayments();
    size_t known = 0;
    for (const Ref<BillingItem>& item : items) {
        // Items registered by an earlier call are only counted, so calling again adds just what is
        // new in the catalogue.
        if (store.hasProduct(item->nameItem())) {
            ++known;
            continue;
        }
        store.addProduct(item->nameItem(), true, item->priceFb());
        // The old price is a product of its own, named after the item with a suffix; 0 means that
        // there is none.
        if (item->oldPrice() != 0) {
            store.addProduct(item->nameItem() + MobileBillingApi::OLD_PRICE_SUFFIX, true, item->priceFbOld());
        }
    }
    // `known` counts what the store had before this call. With 12 of 12 known, COMPLETE goes out
    // at once, as it does for an empty catalogue; with 10 of 12, the store is asked for its list,
    // or ERROR goes out when there is no connection.
    if (known == items.size()) {
        Cc::logch(MobileBillingApi::CHANNEL, "billing is ready");
        dispatchEvent(events::Event(events::Event::COMPLETE));
    } else if (services::InternetExtension::isConnectionAvaliable()) {
        store.initProductList();
    } else {
        Cc::logch(MobileBillingApi::CHANNEL, "no connection, some items can be not avaliable");
        Cc::logch(MobileBillingApi::CHANNEL, fmt::format("{} of {} are avaliable", known, items.size()));
        dispatchEvent(events::Event(events::Event::ERROR));
    }
}

bool SocialApi::isBillingReady() const {
    return MobileBillingApi::getInstance().initialized();
}

BillingItemPriceData SocialApi::getBillingItemPriceData(const BillingItem& item) const {
    if (!shell::ApplicationConfig::getInstance().isMobile()) {
        return webPriceData(item, network());
    }
    return MobileBillingApi::getInstance().getItemPriceData(item.nameItem());
}

void SocialApi::showOrderBox(const std::string& item) {
    toNativeWindow();
    MobileBillingApi::getInstance().buyProduct(item);
}

void SocialApi::verifyPendingPayments() {
    MobileBillingApi& store = MobileBillingApi::getInstance();
    // A pending item comes back through onSuccesBuy(), which drops it if its reply is still
    // awaited.
    for (const std::string& item : store.getNotFinishedProducts()) {
        store.buyProduct(item);  // which charges nothing for what is paid
    }
}

std::vector<Ref<BillingItem>> SocialApi::getNotFinishedItems() {
    std::vector<Ref<BillingItem>> items;
    for (const std::string& id : MobileBillingApi::getInstance().getNotFinishedProducts()) {
        if (Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(id)) {
            items.push_back(std::move(item));
        }
    }
    return items;
}

Ref<net::Method> SocialApi::createShopCheckPaymentMethod(const std::string& signedRequest) const {
    return Methods::makeCheckFbPayment(network(), signedRequest);
}

void SocialApi::onFailBuy(const std::string& item, std::string_view reason) {
    dispatchEvent(
        OrderEvent(reason == IStore::USER_CANCELLED ? OrderEvent::ORDER_CANCELED : OrderEvent::ORDER_ERROR, item));
}

void SocialApi::onSuccesBuy(const std::string& item, const StoreProduct& product) {
    // Made first: on a platform without a store this throws, and the item must not stay under verification.
    const auto check = make<MethodBillingVerificatePurchase>(
        item, product.receipt, numberToText(product.localizedPrice), product.isoCurrencyCode);
    // insert() gives false when the item is already waiting for a reply, so a second report from
    // the store causes neither another request nor another ORDER_PENDING. The key is the item's
    // name, not the receipt.
    if (!_itemsUnderVerification.insert(item).second) {
        return;
    }
    dispatchEvent(OrderEvent(OrderEvent::ORDER_PENDING, item));
    // Captures copies, because the reply arrives after this call has returned and its reference
    // parameters may be gone.
    const auto onReply = [this, item, product](const Value& reply) { productVerificated(item, product, reply); };
    net::ApiConnector::getInstance().call(check, net::ReplyCallback::closure(this, onReply));
}

void SocialApi::productVerificated(const std::string& item, const StoreProduct& product, const Value& reply) {
    // Done before any event goes out, so that a listener who tries the item again is not turned
    // away by onSuccesBuy().
    _itemsUnderVerification.erase(item);
    if (reply.has("error")) {
        Cc::warnch(MobileBillingApi::CHANNEL, reply["error"]);
    }
    const bool completed = reply["response"]["completed"].asBool();
    // A reply with completed = true passes, and so does completed = false with code 705; completed
    // = false with another code, or any "error", ends here.
    if (reply.has("error") || (!completed && reply["response"]["reason"]["code"] != ALREADY_CREDITED)) {
        // The purchase stays pending in the store, and is verified again later.
        dispatchEvent(OrderEvent(OrderEvent::ORDER_ERROR, item));
        return;
    }
    // A receipt that was credited before skips the report, so it is not counted as a new payment,
    // but still goes on to success and confirmation.
    if (completed) {
        reportPayment(item, product);
    }
    // The listeners credit and save the purchase before the store may forget it.
    OrderEvent success(OrderEvent::ORDER_SUCCESS, item);
    // The same receipt gives the same digest. ORDER_SUCCESS can come twice for one payment: if the
    // game stops before confirmPurchase(), the purchase is still pending at the next run.
    // Listeners can recognise the repeat by this id.
    success.paymentId = Md5Extension::encode(product.receipt);
    dispatchEvent(success);
    MobileBillingApi::getInstance().confirmPurchase(item);
}

void SocialApi::reportPayment(const std::string& item, const StoreProduct& product) {
    // Purchases by admins stay out of the network's statistics, but the tracker below still gets
    // their receipts.
    if (!shell::ApplicationConfig::getInstance().isAdmin()) {
        logPurchase(static_cast<float>(product.localizedPrice), product.isoCurrencyCode, Value::map({{"sku", item}}));
    }
    ZARAExtension::getInstance().trackPayment(product.receipt);
}

}  // namespace game::player
