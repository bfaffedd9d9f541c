#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "player/billing/BillingItemPriceData.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardData.h"

namespace game::player {

/// One item of the shop's catalogue. It costs real money when it has a price at any network's price point, else coins.
/// What it grants are its fixed rewards and the "buy" action of its reward definition, which may have costs of its own.
class BillingItem : public Object {
public:
    enum class ShopType { None = 0, Coins = 1, FarmMoney = 2 };

    /// The client parameter by which the "buy" action is multiplied: the coins in the piggy bank.
    static constexpr const char* MULTIPLIER_PARAM = "multiplier";

    /// Throws std::invalid_argument for a malformed reward definition.
    explicit BillingItem(const Value& record);

    /// The key in the catalogue, and the end of the product's id in the store.
    const std::string& nameItem() const { return _record["name"].asString(); }
    int id() const { return number("id"); }
    ShopType type() const;
    /// For which A/B group and price group the item is meant; 0 for any.
    int testAB() const { return number("testAB"); }
    int profileGroup() const { return number("profileGroup"); }
    const std::string& country() const { return _record["country"].asString(); }
    /// The item's stage within an offer of several stages.
    int stage() const { return number("stage"); }

    // How a shop's tile looks.

    /// Translated, with textByRewards() applied.
    std::string title() const;
    std::string description() const;
    /// Replaces each "{{name}}" by the count of that reward; that of unlimited lives is given in hours.
    std::string textByRewards(std::string_view text) const;
    const std::string& iconUrl() const { return _record["iconUrl"].asString(); }
    bool popular() const { return _record["popular"].asBool(); }
    bool profitably() const { return _record["profitably"].asBool(); }

    // What it grants.

    const Rewards& rewards() const { return _rewards; }
    /// Empty where the item has none.
    const RewardData& reward() const { return _reward; }
    bool hasRewardData() const { return _record["reward"].isMap(); }

    /// The reward of this name from the "buy" action, or else from the fixed rewards.
    std::optional<Reward> getReward(std::string_view name) const;
    bool hasReward(std::string_view name) const { return getReward(name).has_value(); }
    int getRewardCount(std::string_view name) const { return getReward(name).value_or(Reward()).count; }
    bool hasUnlimitedLife() const { return hasReward(RewardNames::UNLIMITED_LIVES); }
    RewardItem getFirstRewardItem() const;

    /// The amount that a shop shows: that of the main reward, or the record's own for a store's price point.
    int count() const { return isMobilePricepoint() ? number("count") : getCount(); }
    int getCount() const;
    int extraCount() const;
    /// For a pack that is paid by phone bill: its reward of coins becomes count().
    void grantOwnCountOfCoins();
    /// The amount before a sale.
    int oldCount() const { return number("oldCount"); }

    // What it costs.

    bool isRealPayment() const { return _isRealPayment; }
    /// In coins, or in the player's currency.
    float price() const;
    float oldPrice() const;
    /// The price as it is stored: coins, or hundredths of a US dollar.
    float getDbPrice() const { return _price; }
    void setDbPrice(float price) { _price = price; }
    /// The same as the catalogue has it, whatever has been set.
    float cataloguePrice() const { return _cataloguePrice; }
    RewardItem getPriceRewardItem() const;

    /// In percent: the record's own, or else what the old price gives; 0 without one.
    int discount() const;
    /// By how many percent a unit of `current` is cheaper than one of `standard`; 0 where that can't be said.
    static int getDiscount(const BillingItem* current, const BillingItem* standard);

    /// The price points of the networks. That of "FB" is also the reference price of the stores.
    int priceFb() const { return number("priceFb"); }
    int priceFbOld() const { return number("priceFbOld"); }
    int priceYm() const { return number("priceYm"); }
    int priceYmOld() const { return number("priceYmOld"); }
    int priceVk() const { return number("priceVk"); }
    int priceVkOld() const { return number("priceVkOld"); }
    int priceOk() const { return number("priceOk"); }
    int priceOkOld() const { return number("priceOkOld"); }
    /// The currency of the price on the web; empty for the player's own currency.
    const std::string& currency() const { return _record["currency"].asString(); }
    bool isMobilePricepoint() const { return !_record["pricepoint_id"].isNull(); }
    const std::string& pricepointId() const { return _record["pricepoint_id"].asString(); }

    // The prices that the store names, asked anew each time.

    float localizedPrice() const { return priceData().localizedPrice; }
    float localizedOldPrice() const { return priceData().localizedOldPrice; }
    bool isAvaliable() const { return priceData().isAvaliable; }
    std::string priceText() const;
    std::string oldPriceText() const;
    std::string priceTextWithoutCurrecy() const;
    std::string oldPriceTextWithoutCurrecy() const;

    // Client parameters, which go to the server with a purchase.

    void addClientParam(std::string_view key, Value value) { _clientParams.set(key, std::move(value)); }
    void removeClientParam(std::string_view key) { _clientParams.remove(key); }
    const Value& getClientParam(std::string_view key) const { return _clientParams[key]; }
    /// Null while there are none.
    const Value& getClientParams() const { return _clientParams; }
    /// A phone keeps those of the last order, for a payment that takes long or is only finished in a later run.
    void saveClientParams() const;
    /// Puts the saved ones, if there are any, in place of what the item would be ordered with now.
    void restoreClientParams();
    /// Drops the saved copy only.
    void clearCliendParams() const;

private:
    int number(std::string_view key) const { return _record[key].asInt(); }
    BillingItemPriceData priceData() const;
    std::string placeholderText(std::string_view name) const;

    Value _record;
    Rewards _rewards;
    RewardData _reward;
    float _price;
    float _cataloguePrice;
    float _oldPrice;
    bool _isRealPayment = false;
    Value _clientParams;
};

}  // namespace game::player
