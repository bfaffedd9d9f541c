#pragma once

#include <map>
#include <optional>

#include "platform/base/OrderedMap.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Tween.h"
#include "player/billing/BillingItemPriceData.h"
#include "player/store/IStore.h"

namespace game::player {

/// The store in the game's terms: it knows products by the catalogue's names, retries a failed initialisation, and
/// remembers the purchases that are paid and not yet confirmed. Dispatches Event::COMPLETE when the store is ready, and
/// Event::ERROR with the reason when it has given up.
class MobileBillingApi : public events::EventDispatcher {
public:
    using SuccessCallback = Delegate<void(const std::string& gameId, const StoreProduct& product)>;
    using FailCallback = Delegate<void(const std::string& gameId, std::string_view reason)>;

    static constexpr const char* CHANNEL = "MobileBillingApi";
    static constexpr const char* ERROR_TIMEOUT = "timeout";
    /// A product with this after an item's name only gives the crossed-out price.
    static constexpr const char* OLD_PRICE_SUFFIX = "_oldprice";
    static constexpr double INITILIZE_TIMEOUT = 15;  ///< seconds
    static constexpr int MAX_PRODUCTS_RETRY = 5;

    static MobileBillingApi& getInstance();

    /// The store's id of an item is the prefix and the item's name.
    MobileBillingApi(Ref<IStore> store, std::string productBundlePrefix);

    IStore& store() const { return *_store; }
    void setCallbacks(SuccessCallback onSuccess, FailCallback onFail);

    /// Adds a product for the next initProductList().
    void addProduct(const std::string& gameId, bool consumable, int referencePrice);
    void initProductList();
    bool initialized() const { return _initialized; }

    bool hasProduct(const std::string& gameId) const { return getProduct(gameId).has_value(); }
    std::optional<StoreProduct> getProduct(const std::string& gameId) const;
    BillingItemPriceData getItemPriceData(const std::string& gameId) const;
    /// The product of the cheapest item that costs at least so many US cents, or else of the dearest.
    std::optional<StoreProduct> getBeatNearestProduct(int price) const;

    /// A product that is paid for already is not sold again: the success callback gets its receipt once more.
    void buyProduct(const std::string& gameId);
    /// Consumes the pending purchase. The store then forgets it.
    void confirmPurchase(const std::string& gameId);
    /// The game ids of the pending purchases, in the order of payment.
    std::vector<std::string> getNotFinishedProducts() const;
    bool isPending(std::string_view gameId) const { return _ownProducts.has(gameId); }
    /// True also before the store has told which purchases are pending.
    bool mayBePending(std::string_view gameId) const { return !_initialized || isPending(gameId); }

    void RestorePurchases();

private:
    void initProductListInternal();
    void cancelInitializationCalls();
    void onInitialized();
    void onInitializeFailed(std::string_view reason);
    void onInitializeFailedTimeout();
    void processPurchase(const StoreProduct& product);
    void onPurchaseSuccess(const StoreProduct& product);
    void onPurchaseFailed(const std::string& productId, std::string_view reason);
    void fail(const std::string& gameId, std::string_view text);

    std::string gameIdToRealId(const std::string& gameId) const { return _productBundlePrefix + gameId; }
    std::string realIdToGameId(const std::string& realId) const;

    Ref<IStore> _store;
    std::string _productBundlePrefix;
    SuccessCallback _onSuccess;
    FailCallback _onFail;

    std::vector<StoreProductDefinition> _definitions;
    bool _initialized = false;
    int _retryCount = 0;
    OrderedMap<std::string, StoreProduct> _ownProducts;  // pending, by game id
    std::map<int, std::string> _usdToProduct;            // game ids by US cents
    /// The tweens that end the wait for a store that never answers, by game id.
    std::map<std::string, tween::Tween> _purchaseTimeouts;
};

}  // namespace game::player
