// The port to the platform's in-app purchases.
#pragma once

#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"
#include "player/store/StoreProduct.h"

namespace game::player {

/// A paid purchase stays pending, also over restarts of the game, until confirmPendingPurchase(). After each
/// initialisation the store reports every pending purchase again.
class IStore : public Object {
public:
    /// The reason of a purchase that the player has cancelled. Other reasons are the store's own texts.
    static constexpr const char* USER_CANCELLED = "UserCancelled";

    /// Called in a later frame than the request that they answer.
    struct Listener {
        Delegate<void()> onInitialized;
        Delegate<void(std::string_view reason)> onInitializeFailed;
        Delegate<void(const StoreProduct& product)> processPurchase;
        Delegate<void(const std::string& productId, std::string_view reason)> onPurchaseFailed;
    };

    virtual void initialize(Listener listener, std::vector<StoreProductDefinition> products) = 0;
    /// Empty until the store is initialised.
    virtual std::vector<StoreProduct> products() const = 0;

    virtual void initiatePurchase(const std::string& productId) = 0;
    virtual void confirmPendingPurchase(const std::string& productId) = 0;

    /// Only some stores have to be asked for the player's earlier purchases.
    virtual bool canRestoreTransactions() const { return false; }
    virtual void restoreTransactions(Delegate<void(bool result)> /*done*/) {}
};

}  // namespace game::player
