/*
 * Keeps the details of a purchase while it runs, so that reports sent later can still name its
 * item, price and level. setItem() fills them in and also notes the level, which level() returns
 * even if the player has left that level since.
 */
#include "player/analytics/vocabulary/CategoryPayments.h"

#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/eventValues.h"
#include "player/billing/BillingItem.h"
#include "player/user/M3User.h"
#include "shell/states/StateIds.h"

namespace game::player {

CategoryPayments& CategoryPayments::getInstance() {
    return context::AppContext::getOrAdd<CategoryPayments>();
}

void CategoryPayments::setItem(const BillingItem& billingItem) {
    item = billingItem.nameItem();
    cost = decimalValue(billingItem.getDbPrice());
    count = billingItem.count();
    updateLevel();
}

void CategoryPayments::updateLevel() {
    const M3Repository& repository = M3Repository::getInstance();
    // The -1 makes level() fall back on findLastLevel().
    _level = shell::StateIds::isLevel(repository.getCurrentStateName()) ? repository.currentLevel : -1;
}

void CategoryPayments::resetItemPurchase() {
    itemType = item = nullptr;
    cost = -1;
    _level = -1;
}

int CategoryPayments::level() const {
    return _level >= 1 ? _level : M3User::instance().findLastLevel();
}

std::string CategoryPayments::getDesignBuyArea() const {
    return M3Analytics::areaLevel(level());
}

double CategoryPayments::getCurrencyFactor() {
    return decimalValue(M3Repository::getInstance().socialUser.exchangeRate.usdExchange);
}

int CategoryPayments::votesToCurrency(double value) {
    // With a factor of 0.02, an amount of 150 gives 150 * 0.02 * 100 = 300 cents.
    return toInt(value * getCurrencyFactor() * 100);
}

std::string_view CategoryPayments::id2Type(std::string_view giftType) {
    // The search is case-sensitive and "Life" goes first; a type with neither word counts as
    // "Boost".
    if (giftType.find("Life") != std::string_view::npos) {
        return "Life";
    }
    return giftType.find("coins") != std::string_view::npos ? "Coins" : "Boost";
}

void CategoryPayments::sendBuyBoosterEvent(std::string_view event, bool isBoosterShop) {
    // The exchange stands first so that the flag is stored on every call. After true, false, false
    // the first two events are sent and the third isn't.
    if (std::exchange(_buyBooster, isBoosterShop) || isBoosterShop) {
        Analytics::trackDesign(event, 1);
    }
}

}  // namespace game::player
