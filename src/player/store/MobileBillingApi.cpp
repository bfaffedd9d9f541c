/*
 * Stands between the game and the store, and translates between the game's names and the store's
 * ids. Products are collected first and handed over by initProductList(), which leads to
 * onInitialized(), to a retry or to an error. A purchase runs from buyProduct() through the store
 * to processPurchase() or onPurchaseFailed(), and ends with one of the two callbacks. A paid
 * product stays in _ownProducts until confirmPurchase(), so that its receipt can be delivered
 * again.
 */
#include "player/store/MobileBillingApi.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/billing/BillingItemManager.h"
#include "player/stand_in/answerOnce.h"
#include "player/support/SupportUtil.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

namespace {

template <class... Args>
void logStore(fmt::format_string<Args...> format, Args&&... args) {
    Cc::logch(MobileBillingApi::CHANNEL, fmt::format(format, std::forward<Args>(args)...));
}

void logRestoreResult(bool result) {
    log::message("RestorePurchases continuing: {}. If no further messages, no purchases available to restore.", result);
}

}  // namespace

MobileBillingApi& MobileBillingApi::getInstance() {
    return context::AppContext::get<MobileBillingApi>();
}

MobileBillingApi::MobileBillingApi(Ref<IStore> store, std::string productBundlePrefix)
    : _store(std::move(store)), _productBundlePrefix(std::move(productBundlePrefix)) {
    logStore("Product prefix: {}", _productBundlePrefix);
}

// Needed before initProductList() and buyProduct(), because results go to these two without a
// check that they are set.
void MobileBillingApi::setCallbacks(SuccessCallback onSuccess, FailCallback onFail) {
    _onSuccess = std::move(onSuccess);
    _onFail = std::move(onFail);
}

// With the prefix "shop.", "shop.coins" becomes "coins". An id without the prefix comes back
// unchanged.
std::string MobileBillingApi::realIdToGameId(const std::string& realId) const {
    return realId.starts_with(_productBundlePrefix) ? realId.substr(_productBundlePrefix.size()) : realId;
}

// Initialisation.

void MobileBillingApi::addProduct(const std::string& gameId, bool consumable, int referencePrice) {
    const std::string id = gameIdToRealId(gameId);
    // Adding an item again replaces its earlier definition, so the store never gets the same id
    // twice.
    std::erase_if(_definitions, [&](const StoreProductDefinition& definition) { return definition.id == id; });
    _definitions.push_back({id, consumable, referencePrice});
}

void MobileBillingApi::initProductList() {
    // Only a call from outside starts the count again. The retries go straight to
    // initProductListInternal(), or they would never reach the limit.
    _retryCount = 0;
    initProductListInternal();
}

void MobileBillingApi::initProductListInternal() {
    logStore("initProductList : {}", _definitions.size());
    // Clears a waiting retry and the previous timeout, so that one attempt runs at a time and each
    // has the full 15 seconds.
    cancelInitializationCalls();
    tween::Delayed::call(INITILIZE_TIMEOUT, this, &MobileBillingApi::onInitializeFailedTimeout);
    _store->initialize({{this, &MobileBillingApi::onInitialized},
                        {this, &MobileBillingApi::onInitializeFailed},
                        {this, &MobileBillingApi::processPurchase},
                        {this, &MobileBillingApi::onPurchaseFailed}},
                       _definitions);
}

// Each outcome of an attempt calls this first. Otherwise the timeout could still report an error
// after the store has answered.
void MobileBillingApi::cancelInitializationCalls() {
    tween::Delayed::killCallsTo(this, &MobileBillingApi::initProductListInternal);
    tween::Delayed::killCallsTo(this, &MobileBillingApi::onInitializeFailedTimeout);
}

void MobileBillingApi::onInitialized() {
    cancelInitializationCalls();
    logStore("OnInitialized!");
    _initialized = true;
    // Built anew, because the store may offer other products after another initialisation.
    // Products without a catalogue item are left out, and of two items at the same price the later
    // one stays.
    _usdToProduct.clear();
    for (const StoreProduct& product : _store->products()) {
        if (const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(realIdToGameId(product.id))) {
            _usdToProduct[item->priceFb()] = item->nameItem();
        }
    }
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

void MobileBillingApi::onInitializeFailed(std::string_view reason) {
    cancelInitializationCalls();
    logStore("failed {}", reason);
    // The wait grows with the count: retries follow after 1, 2, 3 and 4 seconds, and the fifth
    // failure in a row ends with the error event.
    if (++_retryCount < MAX_PRODUCTS_RETRY) {
        logStore("retry {}/{}", _retryCount, MAX_PRODUCTS_RETRY);
        tween::Delayed::call(_retryCount, this, &MobileBillingApi::initProductListInternal);
        return;
    }
    logStore("all retries failed");
    SupportUtil::sendLog("billing_error");
    dispatchEvent(events::Event(events::Event::ERROR, false, false, reason));
}

// Unlike a failure that the store reports, a timeout is not retried. The store isn't told of it,
// so an answer that comes later is still handled, and can still make the API initialised.
void MobileBillingApi::onInitializeFailedTimeout() {
    cancelInitializationCalls();
    logStore("Initalization timeout");
    dispatchEvent(events::Event(events::Event::ERROR, false, false, ERROR_TIMEOUT));
}

// Prices.

std::optional<StoreProduct> MobileBillingApi::getProduct(const std::string& gameId) const {
    // The list is empty until the store is initialised, so every lookup before that finds nothing.
    const std::vector<StoreProduct> products = _store->products();
    const auto found = std::ranges::find(products, gameIdToRealId(gameId), &StoreProduct::id);
    return found == products.end() ? std::nullopt : std::optional(*found);
}

std::optional<StoreProduct> MobileBillingApi::getBeatNearestProduct(int price) const {
    if (_usdToProduct.empty()) {
        return std::nullopt;
    }
    // With items at 99, 499 and 999 cents, a price of 499 gives the item at 499, 500 gives the one
    // at 999, and 1500, which is above them all, also gives the one at 999.
    const auto nearest = _usdToProduct.lower_bound(price);
    return getProduct(nearest != _usdToProduct.end() ? nearest->second : _usdToProduct.rbegin()->second);
}

BillingItemPriceData MobileBillingApi::getItemPriceData(const std::string& gameId) const {
    const std::optional<StoreProduct> product = getProduct(gameId);
    if (!product) {
        return {.priceText = "Not found", .currency = "USD"};
    }
    BillingItemPriceData data{.priceText = product->localizedPriceString,
                              .currency = product->isoCurrencyCode,
                              .localizedPrice = static_cast<float>(product->localizedPrice),
                              .isAvaliable = product->availableToPurchase};
    std::optional<StoreProduct> old = getProduct(gameId + OLD_PRICE_SUFFIX);
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(gameId);
    // The store's own old-price product comes first. Only if it is missing or costs 0 does the
    // catalogue's old price count, and then the nearest product lends its localised price, so that
    // both prices come from the store.
    if ((!old || old->localizedPrice == 0) && item && item->priceFbOld() > 0) {
        old = getBeatNearestProduct(item->priceFbOld());
    }
    if (old) {
        data.localizedOldPrice = static_cast<float>(old->localizedPrice);
        data.oldPriceText = old->localizedPriceString;
    }
    return data;
}

// Purchases.

void MobileBillingApi::buyProduct(const std::string& gameId) {
    logStore("Buying {}", gameIdToRealId(gameId));
    // Without this test an uninitialised store would look like one that doesn't have the product,
    // and the reason given would mislead.
    if (!_initialized) {
        fail(gameId, "BuyProductID FAIL. Not initialized.");
        return;
    }
    const std::optional<StoreProduct> product = getProduct(gameId);
    if (product) {
        for (const std::string& line :
             {product->localizedDescription, product->localizedPriceString, numberToText(product->localizedPrice),
              product->localizedTitle, product->isoCurrencyCode}) {
            logStore("{}", line);
        }
    }
    // Comes before the test of availability, so a paid product is delivered even if the store no
    // longer lists it or sells it.
    if (const StoreProduct* paid = _ownProducts.find(gameId)) {
        logStore("Aleady bought product: '{}'", paid->id);
        // Passes a copy, because onPurchaseSuccess() overwrites this very entry, and the success
        // callback may remove it through confirmPurchase().
        onPurchaseSuccess(StoreProduct(*paid));
    } else if (product && product->availableToPurchase) {
        logStore("Purchasing product asychronously: '{}'", product->id);
        // A payment that still arrives afterwards is credited like one that an earlier run has left.
        _purchaseTimeouts[gameId].kill();
        // One timer for each item, started before the store is asked. It only reports the failure
        // to the game and doesn't withdraw the purchase from the store.
        _purchaseTimeouts[gameId] =
            tween::Delayed::call(SERVICE_BOX_TIMEOUT, this, [this, gameId] { fail(gameId, ERROR_TIMEOUT); });
        _store->initiatePurchase(product->id);
    } else {
        fail(gameId,
             "BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
    }
}

void MobileBillingApi::processPurchase(const StoreProduct& product) {
    logStore("ProcessPurchase: PASS. Product: '{}'", product.id);
    // Stops the timer, so that the game doesn't hear of a timeout after the success. A purchase
    // from an earlier run has no timer, and the lookup then adds an empty one.
    _purchaseTimeouts[realIdToGameId(product.id)].kill();
    onPurchaseSuccess(product);
}

void MobileBillingApi::onPurchaseSuccess(const StoreProduct& product) {
    const std::string gameId = realIdToGameId(product.id);
    // Without a receipt the purchase is reported as failed and isn't remembered, so isPending()
    // stays as it was.
    if (product.receipt.empty()) {
        fail(gameId, "Purchase succsed, but " + product.id + " doesn't have receipt!");
        return;
    }
    logStore("Purchase succsed");
    if (!_ownProducts.has(gameId)) {
        logStore("Add to own products {}", product.id);
    }
    // Has to come before the callback, which may confirm the purchase at once. In the other order,
    // the confirmed product would be entered afterwards and count as pending.
    _ownProducts.set(gameId, product);
    _onSuccess(gameId, product);
}

void MobileBillingApi::onPurchaseFailed(const std::string& productId, std::string_view reason) {
    logStore("failed {}", reason);
    _purchaseTimeouts[realIdToGameId(productId)].kill();
    // The store's reason is passed on unchanged, so the callback can compare it with
    // IStore::USER_CANCELLED.
    _onFail(realIdToGameId(productId), reason);
}

// For failures that are found here and not reported by the store. It leaves the item's timer
// alone.
void MobileBillingApi::fail(const std::string& gameId, std::string_view text) {
    logStore("{}", text);
    _onFail(gameId, text);
}

void MobileBillingApi::confirmPurchase(const std::string& gameId) {
    logStore("Confirm Purchase {}", gameIdToRealId(gameId));
    _store->confirmPendingPurchase(gameIdToRealId(gameId));
    // From here on buyProduct() asks the store for a new payment, where before it would have
    // delivered the old receipt again.
    _ownProducts.remove(gameId);
}

std::vector<std::string> MobileBillingApi::getNotFinishedProducts() const {
    std::vector<std::string> gameIds;
    for (const auto& [gameId, product] : _ownProducts) {
        gameIds.push_back(gameId);
    }
    return gameIds;
}

void MobileBillingApi::RestorePurchases() {
    if (!_initialized) {
        log::message("RestorePurchases FAIL. Not initialized.");
    } else if (!_store->canRestoreTransactions()) {
        log::message("RestorePurchases FAIL. Not supported on this platform. Current = {}",
                     shell::PlatformInfo::RUNTIME_PLATFORM);
    } else {
        log::message("RestorePurchases started ...");
        // The result is only logged. It reaches neither the callbacks nor the event listeners.
        _store->restoreTransactions(&logRestoreResult);
    }
}

}  // namespace game::player
