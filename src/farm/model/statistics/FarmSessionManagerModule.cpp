/*
 * Turns events on the farm into fields of the session report. Running totals live in
 * CategoryMetagame and are written whole with setEndParam(), while changeDict() adds amounts under
 * a name to a map field. The market, factory and slot methods raise their own counter before they
 * report it. For money and stars, the save methods only write the counters as they stand. A visit
 * is timed from onOpenFarm() to onCloseFarm().
 */
#include "farm/model/statistics/FarmSessionManagerModule.h"

#include <cmath>

#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "player/analytics/session/SessionManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

using player::SessionEndField;
using player::SessionManager;

namespace {

/// Maps are stored as JSON texts.
constexpr auto MAP = SessionEndField::Type::Text;
constexpr auto INT = SessionEndField::Type::Int;

// Each key that the methods below write is declared here with its type, so a new one needs an
// entry too. Despite their names, "MetaSlotBuy" and "MetaMarketBoosterPaid" hold sums of prices,
// not numbers of purchases.
constexpr SessionEndField FARM_SESSION_END_FIELDS[] = {
    {"FarmMoney", INT},
    {"FarmMoneySpent", INT},
    {"FarmStars", INT},
    {"FarmStarsSpent", INT},
    {"FarmStarsEarned", INT},
    {"MarketResourceBought", MAP},
    {"MarketResourceSpent", MAP},
    {"MarketOrderRewards", MAP},
    {"MarketOrderPrice", MAP},
    {"MarketOrderCompleted", MAP},
    {"MarketOrderCompletedCount", INT},
    {"MarketOrderRejected", MAP},
    {"MarketOrderRejectedCount", INT},
    {"ProductionOrderPlaced", MAP},
    {"ProductionOrderPlacedCount", INT},
    {"ProductionOrderCompleted", MAP},
    {"ProductionOrderCompletedCount", INT},
    {"MetaSlotBuy", INT},
    {"MetaNewSlot", MAP},
    {"MetaSpeedUpSpent", INT},
    {"MetaSpeedUpItems", MAP},
    {"MetaMarketBuyBooster", MAP},
    {"MetaMarketBoosterPaid", INT},
    {"MetaFarmOpened", INT},
    {"MetaFarmActiveTime", SessionEndField::Type::List},
    {"FarmMoneySpentDetails", MAP},
};

CategoryMetagame& runCounters() {
    return CategoryMetagame::getInstance();
}

/// Reports a total, and counts one more under the name in a map.
void reportOnce(std::string_view totalKey, int64_t total, std::string_view mapKey, std::string_view name) {
    SessionManager::setEndParam(totalKey, total);
    SessionManager::changeDict(mapKey, name, 1);
}

void reportTrade(const player::RewardData& reward, std::string_view gainsKey, std::string_view costsKey) {
    const player::RewardAction* const action = reward.getActionNyName(player::RewardAction::FINISH);
    // The test for rolls also guards front(), which mustn't be called on an empty list.
    if (!action || action->rewardRolls.empty()) {
        return;
    }
    for (const player::RewardItem& item : action->rewardRolls.front().rewardItems) {
        // The sign of the quantity tells the side: +5 of one item adds 5 to the gains, and -20 of
        // another adds 20 to the costs.
        SessionManager::changeDict(item.q > 0 ? gainsKey : costsKey, item.itemName, toInt(std::fabs(item.q)));
    }
}

}  // namespace

std::span<const SessionEndField> FarmSessionManagerModule::getSessionEndFields() const {
    return FARM_SESSION_END_FIELDS;
}

void FarmSessionManagerModule::fillStartParamsDictionary(Value& startParams) const {
    // The balance at the start, under the same key as the one that is written for the end.
    startParams.set("FarmMoney", FarmUser::instance().farmMoney());
}

// Gives the report its money and stars from the outset, even if neither changes during the
// session.
void FarmSessionManagerModule::initSessionEndParams() {
    saveFarmMoneySessionEnd();
    saveFarmStarsSessionEnd();
}

// Whoever spends money must raise farmMoneySpent before calling this, or the report gets the old
// total.
void FarmSessionManagerModule::saveFarmMoneySessionEnd() const {
    SessionManager::setEndParam("FarmMoney", FarmUser::instance().farmMoney());
    SessionManager::setEndParam("FarmMoneySpent", runCounters().farmMoneySpent);
}

// As with money, both star counters must be up to date before the call.
void FarmSessionManagerModule::saveFarmStarsSessionEnd() const {
    SessionManager::setEndParam("FarmStars", FarmUser::instance().farmStars());
    SessionManager::setEndParam("FarmStarsSpent", runCounters().farmStarsSpent);
    SessionManager::setEndParam("FarmStarsEarned", runCounters().farmStarsEarned);
}

void FarmSessionManagerModule::farmMoneySpentDetails(std::string_view nameItem, int value) const {
    // A zero would enter the name in the map without any spending.
    if (value != 0) {
        SessionManager::changeDict("FarmMoneySpentDetails", nameItem, toInt(std::fabs(value)));
    }
}

void FarmSessionManagerModule::marketBuyResourse(const player::RewardData& lot) const {
    // What the player pays for a lot goes under "MarketOrderPrice"; what an order takes goes under
    // "MarketResourceSpent" instead.
    reportTrade(lot, "MarketResourceBought", "MarketOrderPrice");
}

void FarmSessionManagerModule::marketOrderComplete(std::string_view packName, const player::RewardData& order) const {
    // Counted before the reward is looked at, so an order without a "finish" roll still counts as
    // completed.
    reportOnce("MarketOrderCompletedCount", ++runCounters().marketOrderCompletedCount, "MarketOrderCompleted",
               packName);
    reportTrade(order, "MarketOrderRewards", "MarketResourceSpent");
}

void FarmSessionManagerModule::marketOrderReject(std::string_view packName) const {
    reportOnce("MarketOrderRejectedCount", ++runCounters().marketOrderRejectedCount, "MarketOrderRejected", packName);
}

void FarmSessionManagerModule::onMarketBuy(std::string_view boosterName, int price) const {
    // The price is added before the call, so the new total is sent: purchases at 30 and then 20
    // report 30 and then 50, while the map counts one for each. onBuySlot() and onSpeedUp() work
    // the same way.
    reportOnce("MetaMarketBoosterPaid", runCounters().marketSpent += price, "MetaMarketBuyBooster", boosterName);
}

void FarmSessionManagerModule::productionOrderPlace(std::string_view contractName) const {
    reportOnce("ProductionOrderPlacedCount", ++runCounters().productionOrderPlaced, "ProductionOrderPlaced",
               contractName);
}

void FarmSessionManagerModule::productionOrderComplete(std::string_view contractName) const {
    reportOnce("ProductionOrderCompletedCount", ++runCounters().productionOrderCompleted, "ProductionOrderCompleted",
               contractName);
}

void FarmSessionManagerModule::onBuySlot(std::string_view buildingName, int price) const {
    reportOnce("MetaSlotBuy", runCounters().metaSlotBuySpent += price, "MetaNewSlot", buildingName);
}

void FarmSessionManagerModule::onSpeedUp(std::string_view speedUpName, int price) const {
    reportOnce("MetaSpeedUpSpent", runCounters().metaSpeedUpSpent += price, "MetaSpeedUpItems", speedUpName);
}

// Must come before onCloseFarm(), which measures the visit from the time kept here.
void FarmSessionManagerModule::onOpenFarm() {
    SessionManager::setEndParam("MetaFarmOpened", ++runCounters().farmOpened);
    _startTime = player::TimeUtil::instance().serverTimeSeconds();
}

void FarmSessionManagerModule::onCloseFarm() const {
    std::vector<int>& visits = runCounters().farmSessions;
    visits.push_back(toInt(player::TimeUtil::instance().serverTimeSeconds() - _startTime));
    // The whole list is written each time: after visits of 40 and 65 seconds it is 40, 65.
    SessionManager::setEndParam("MetaFarmActiveTime", Value::list(ValueList(visits.begin(), visits.end())));
}

}  // namespace game::farm
