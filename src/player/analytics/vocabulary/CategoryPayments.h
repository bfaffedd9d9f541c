#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

class BillingItem;

/// What is known about the running purchase, for the reports that are sent when it ends.
class CategoryPayments : public Object {
public:
    static CategoryPayments& getInstance();

    /// Notes the item, its price and count, and the level.
    void setItem(const BillingItem& billingItem);
    void updateLevel();
    void resetItemPurchase();

    /// The level in which the purchase is made; outside a level, the one that the player has to win next.
    int level() const;
    std::string getDesignBuyEvent() const { return "Purchases:Real:" + item.toText(); }
    std::string getBusinessBuyEvent() const { return getDesignBuyEvent(); }
    std::string getDesignBuyVirtualEvent() const { return "Purchases:Virtual:" + item.toText(); }
    std::string getDesignBuyArea() const;

    /// US dollars for one unit of the player's currency.
    static double getCurrencyFactor();
    /// An amount of the player's currency in whole US cents.
    static int votesToCurrency(double value);
    /// "Life", "Coins" or "Boost".
    static std::string_view id2Type(std::string_view giftType);

    /// A step of the booster shop's funnel. A step from elsewhere is sent only when it directly follows one of those.
    void sendBuyBoosterEvent(std::string_view event, bool isBoosterShop);

    /// Set by the dialog that starts the purchase: "Coins", "Boost", "Life", "Actions" or "Lootbox". Else null.
    Value itemType;
    /// The billing item's name; null between purchases.
    Value item;
    /// The item's stored price; -1 between purchases.
    double cost = -1;
    double count = -1;
    /// A first payment has been reported in this run.
    bool payedUser = false;

private:
    int _level = -1;
    bool _buyBooster = false;
};

}  // namespace game::player
