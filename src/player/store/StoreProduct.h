#pragma once

#include <string>

namespace game::player {

/// A product that the game asks the store for.
struct StoreProductDefinition {
    std::string id;
    bool consumable = true;
    /// The catalogue's price in US cents. A store with a price list of its own ignores it.
    int referencePrice = 0;
};

/// A product as the store sells it to this player.
struct StoreProduct {
    std::string id;
    std::string localizedTitle = {};
    std::string localizedDescription = {};
    double localizedPrice = 0;
    std::string localizedPriceString = {};
    std::string isoCurrencyCode = {};
    bool availableToPurchase = false;
    /// The proof of a payment that is not yet confirmed; else empty. It is a credential: never log it.
    std::string receipt = {};
};

}  // namespace game::player
