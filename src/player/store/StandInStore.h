#pragma once

#include "platform/base/Value.h"
#include "player/stand_in/StandInScript.h"
#include "player/store/IStore.h"

namespace game::player {

/// The store of a game that has none. It never asks for real money, and its prices say so: the player only
/// chooses how a purchase ends. Pending purchases are kept in a file, as a real store keeps them over restarts of the
/// game.
class StandInStore : public IStore {
public:
    static constexpr const char* FILE_NAME = "stand-in-store.json";

    void initialize(Listener listener, std::vector<StoreProductDefinition> products) override;
    std::vector<StoreProduct> products() const override;
    void initiatePurchase(const std::string& productId) override;
    void confirmPendingPurchase(const std::string& productId) override;

    /// The receipts of the pending purchases, by product id. Throws std::system_error if there is no access to their
    /// file. Meanwhile nothing can be bought, because replacing it would lose a payment.
    static Value pendingPurchases();

    /// Knows the calls "initialize" and "purchase". A scripted text is the reason of an error, or the receipt.
    StandInScript script;

private:
    void finishInitialization(const std::vector<StoreProductDefinition>& products, const StandInAnswer& answer);
    void finishPurchase(const std::string& productId, const StandInAnswer& answer);

    Listener _listener;
    std::vector<StoreProductDefinition> _products;
};

}  // namespace game::player
