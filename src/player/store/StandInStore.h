#pragma once

#include <deque>

#include "platform/base/Value.h"
#include "player/store/IStore.h"

namespace game::player {

/// The store of a game that has none. It never asks for real money, and its prices say so: every purchase simply
/// succeeds. Pending purchases are kept in a file, as a real store keeps them over restarts of the game.
class StandInStore : public IStore {
public:
    static constexpr const char* FILE_NAME = "stand-in-store.json";

    /// How one request is answered.
    struct Answer {
        std::string failure = {};  ///< the reason; empty for success
        double delay = 0;          ///< seconds
        bool withoutReceipt = false;
    };

    void initialize(Listener listener, std::vector<StoreProductDefinition> products) override;
    std::vector<StoreProduct> products() const override;
    void initiatePurchase(const std::string& productId) override;
    void confirmPendingPurchase(const std::string& productId) override;

    /// The receipts of the pending purchases, by product id.
    static Value pendingPurchases();

    /// Tests script the next answers here. Without a script, requests succeed in the next frame.
    std::deque<Answer> nextInitializations;
    std::deque<Answer> nextPurchases;

private:
    void finishInitialization(const std::vector<StoreProductDefinition>& products, const Answer& answer);
    void finishPurchase(const std::string& productId, const Answer& answer);

    Listener _listener;
    std::vector<StoreProductDefinition> _products;
};

}  // namespace game::player
