/*
 * Wraps one catalogue record and derives from it the texts, amounts and prices of an item. The
 * constructor settles which price key applies and whether real money is needed, and the price
 * methods build on that choice. Rewards have two sources, the "buy" action in _reward and the
 * fixed list in _rewards, and getReward() asks the action first. Prices named by the store aren't
 * kept but fetched through priceData(). Client parameters live apart from the record and are saved
 * on phones under the item's name.
 */
#include "player/billing/BillingItem.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>

#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/billing/BillingCallbacks.h"
#include "player/social/SocialApi.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

// Halves go up for negative values too: -2.5 becomes -2, where std::round would give -3.
double roundHalfUp(double value) {
    return std::floor(value + 0.5);
}

const shell::ExchangeRate& exchangeRate() {
    return shell::Repository::getInstance()->socialUser.exchangeRate;
}

/// A price in the currency's stored units as the amount that is shown, with two decimals.
float shownPrice(float stored) {
    // With a delimiter of 100, a stored 499.6 is 4.996, which is rounded to 5.00.
    const float amount = stored / static_cast<float>(exchangeRate().delimiter);
    return static_cast<float>(roundHalfUp(amount * 100.0) / 100);
}

// The result is still in stored units; shownPrice() has to divide it by the delimiter.
float inPlayersCurrency(float priceUsd) {
    return static_cast<float>(exchangeRate().convertPrice(priceUsd));
}

bool isPlaceholderName(std::string_view name) {
    // An empty name is refused, so "{{}}" stays in the text as it is. The parameter is unsigned
    // because std::isalnum is undefined for negative values, which bytes of UTF-8 text can have as
    // plain char.
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

bool keepsClientParams() {
    return shell::ApplicationConfig::getInstance().isMobile();
}

}  // namespace

BillingItem::BillingItem(const Value& record)
    : _record(record.clone()), _rewards(parseRewards(record["rewards"])), _reward(record["reward"]) {
    std::string priceKey = "priceCoins";
    // The order decides: the first price point above 0 wins. With priceFb 0, priceVk 35 and
    // priceOk 40 the key is "priceVk" and the item costs real money. If none is above 0,
    // "priceCoins" stays.
    for (const char* pricePoint : {"priceFb", "priceYm", "priceVk", "priceOk"}) {
        if (number(pricePoint) > 0) {
            priceKey = pricePoint;
            _isRealPayment = true;
            break;
        }
    }
    _price = _cataloguePrice = static_cast<float>(number(priceKey));
    // Taken from the same price point as the price, such as "priceVkOld" for "priceVk", so that
    // the two can be compared.
    _oldPrice = static_cast<float>(number(priceKey + "Old"));
}

BillingItem::ShopType BillingItem::type() const {
    const int shopType = number("shopType");
    // A shopType other than 0 wins over the isShopItem flag, which only decides where the number
    // is 0 or absent.
    return shopType == 0 && _record["isShopItem"].asBool() ? ShopType::Coins : static_cast<ShopType>(shopType);
}

// Texts.

std::string BillingItem::title() const {
    const Value& key = _record["title"];
    return key.isString() ? textByRewards(services::T::text(key.asString())) : "Item has no title";
}

std::string BillingItem::description() const {
    const Value& key = _record["description"];
    return key.isString() ? textByRewards(services::T::text(key.asString())) : "Item has no description";
}

std::string BillingItem::textByRewards(std::string_view text) const {
    std::string result;
    while (!text.empty()) {
        // In "{{coins}} more" the end is found at 7, the name is the 5 characters from 2, and 9
        // characters are removed. Where no valid name follows, a single character is copied and
        // the scan goes on, so "{{{coins}}" keeps its first brace and still has the rest replaced.
        // Inserted text isn't scanned again.
        const size_t end = text.starts_with("{{") ? text.find("}}") : std::string_view::npos;
        if (end != std::string_view::npos && isPlaceholderName(text.substr(2, end - 2))) {
            result += placeholderText(text.substr(2, end - 2));
            text.remove_prefix(end + 2);
        } else {
            result += text.front();
            text.remove_prefix(1);
        }
    }
    return result;
}

std::string BillingItem::placeholderText(std::string_view name) const {
    // A missing reward counts as 0, which for most names ends in the "not found" text below.
    const int amount = getReward(name).value_or(Reward()).countPlusExtras();
    if (name == "bonusLocation") {
        return services::T::text("bonus_location_title");
    }
    if (name == RewardNames::UNLIMITED_LIVES) {
        // The amount is in seconds: 5400 gives 1.5 hours.
        return numberToText(amount / 3600.0);
    }
    return amount < 1 ? fmt::format("('{}' not found)", name) : std::to_string(amount);
}

// Rewards.

std::optional<Reward> BillingItem::getReward(std::string_view name) const {
    // A count of 0 means that the action lacks the reward, and the fixed list is asked. A reward
    // from the action carries no extra count. The result is a copy, so changing it doesn't change
    // the item.
    if (const int amount = _reward.getCount(RewardAction::BUY, name); amount != 0) {
        return Reward{std::string(name), amount};
    }
    const auto found = std::ranges::find(_rewards, name, &Reward::name);
    return found == _rewards.end() ? std::nullopt : std::optional(*found);
}

void BillingItem::grantOwnCountOfCoins() {
    // Changes only the fixed list and leaves the extra coins alone. An item without coins there
    // gets none.
    if (const auto coins = std::ranges::find(_rewards, RewardNames::COINS, &Reward::name); coins != _rewards.end()) {
        coins->count = count();
    }
}

int BillingItem::getCount() const {
    // The order sets which reward is the main one: with 500 coins and 3 lollipops the result is
    // 500. Extras aren't included.
    for (const char* name : {"coins", "unlimitedLives", "lollipop", "makeSuper", "makeIceCream"}) {
        if (const std::optional<Reward> found = getReward(name)) {
            return found->count;
        }
    }
    return 0;
}

int BillingItem::extraCount() const {
    int sum = 0;
    for (const Reward& reward : _rewards) {
        sum = clampedSum(sum, reward.extraCount);
    }
    return sum;
}

RewardItem BillingItem::getFirstRewardItem() const {
    // With reward data the fixed list isn't consulted, unlike in getReward(). The filter keeps the
    // action's costs out of the result.
    if (hasRewardData()) {
        return _reward.getFirstReward(RewardAction::BUY, RewardAction::Filter::Gains);
    }
    return _rewards.empty() ? RewardItem() : RewardItem{_rewards.front().name, _rewards.front().countPlusExtras()};
}

// Prices.

RewardItem BillingItem::getPriceRewardItem() const {
    // A cost is a negative count: a price of 120 coins becomes -120.
    return hasRewardData() ? _reward.getFirstReward(RewardAction::BUY, RewardAction::Filter::Costs)
                           : RewardItem{RewardNames::COINS, toInt(-_price)};
}

float BillingItem::price() const {
    // A store's price point is only divided by the delimiter, other real prices are converted
    // first, and coins pass unchanged.
    return _isRealPayment ? shownPrice(isMobilePricepoint() ? _price : inPlayersCurrency(_price)) : _price;
}

float BillingItem::oldPrice() const {
    return _isRealPayment ? shownPrice(inPlayersCurrency(_oldPrice)) : _oldPrice;
}

int BillingItem::discount() const {
    if (number("discount") > 0) {
        return number("discount");
    }
    // An old price of 10 and a price of 7.5 give 25. The test for 0 avoids the division.
    return oldPrice() == 0 ? 0 : toInt(roundHalfUp((1 - price() / oldPrice()) * 100));
}

int BillingItem::getDiscount(const BillingItem* current, const BillingItem* standard) {
    if (!current || !standard || current->count() == 0 || standard->count() == 0) {
        return 0;
    }
    // If 100 units cost 2.00 and the current pack has 500 for 8.00, the unit prices are 0.02 and
    // 0.016, and the saving is 20 percent. The test for a saving of 0 or less also keeps a
    // standard price of 0 from becoming a divisor.
    const double standardUnit = standard->localizedPrice() / static_cast<float>(standard->count());
    const double saving = standardUnit - current->localizedPrice() / static_cast<float>(current->count());
    return saving <= 0 ? 0 : toInt(roundHalfUp(saving / standardUnit * 100));
}

BillingItemPriceData BillingItem::priceData() const {
    return SocialApi::getInstance().getBillingItemPriceData(*this);
}

std::string BillingItem::priceText() const {
    return _isRealPayment ? priceData().priceText : numberToText(_price);
}

std::string BillingItem::oldPriceText() const {
    return _isRealPayment ? priceData().oldPriceText : numberToText(_oldPrice);
}

std::string BillingItem::priceTextWithoutCurrecy() const {
    return fmt::format("{:.2f}", localizedPrice());
}

std::string BillingItem::oldPriceTextWithoutCurrecy() const {
    // An old price of 0 means that there is no number to format, so the ready text is used as it
    // comes.
    return localizedOldPrice() == 0 ? oldPriceText() : fmt::format("{:.2f}", localizedOldPrice());
}

// Client parameters.

void BillingItem::saveClientParams() const {
    // Without parameters nothing is written, and a copy saved earlier stays. There is one copy per
    // item name, which the next save replaces.
    if (keepsClientParams() && !_clientParams.isNull()) {
        services::LocalData::getInstance().setString(nameItem(), writeJson(_clientParams));
    }
}

void BillingItem::restoreClientParams() {
    const std::string saved =
        keepsClientParams() ? services::LocalData::getInstance().getString(nameItem()) : std::string();
    if (saved.empty()) {
        return;
    }
    // Unreadable JSON becomes null and so fails the map test; the item then keeps the parameters
    // it has.
    if (const Value params = readJson(saved).value_or(Value()); params.isMap()) {
        _clientParams = params;
        Cc::logch(BILLING_CHANNEL, "Succesfully restored billing params for " + nameItem());
    } else {
        Cc::errorch(BILLING_CHANNEL, "Can't restore params for " + nameItem());
    }
    Cc::logch(BILLING_CHANNEL, saved);
}

void BillingItem::clearCliendParams() const {
    // The copy is deleted only if this object holds parameters, so after a restart
    // restoreClientParams() has to come first.
    if (keepsClientParams() && !_clientParams.isNull()) {
        services::LocalData::getInstance().deleteKey(nameItem());
    }
}

}  // namespace game::player
