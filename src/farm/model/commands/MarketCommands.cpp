/*
 * Answers the trades of the market and the order board by storing the new state under the
 * building's id, together with whatever the trade costs or yields. The constructors fill _params
 * for the request; the local answers take from it just the text "market", through marketState().
 * Prices and goods come from reward data instead: the trade's own, kept in _reward, or the market
 * balance's, through payBalancePrice(). Each answer passes through answerOrRefuse(), so a null
 * result from LocalEntityProcessor becomes a refusal.
 */
#include "farm/model/commands/MarketCommands.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/LocalEntityProcessor.h"

namespace game::farm {

// Uses addParams() and not addIdAnd(), which keeps the id out of the request. With no "fakeId"
// among the parameters, the base has no id to replace before sending either.
MethodMarketBase::MethodMarketBase(std::string method, FarmBuildingID id, Params params)
    : MethodBuildBase(std::move(method), std::move(id)) {
    addParams(params);
}

// Involves no reward data, so it suits changes that are free.
Value MethodMarketBase::saveState() {
    return answerOrRefuse(LocalEntityProcessor::instance().marketUpdate(buildingId, marketState()));
}

// The action picks the cost from the configuration as it is when the command is answered. The
// parameter "price" has no part in it: a refresh made with price 5 sends 5, but locally costs what
// the balance lists for its action.
Value MethodMarketBase::payBalancePrice(std::string_view action) {
    const player::RewardData& prices = FarmGameConfig::instance().marketBalance.getRewards();
    return answerOrRefuse(LocalEntityProcessor::instance().marketPay(buildingId, marketState(), prices, action));
}

MethodMarketUpdate::MethodMarketUpdate(FarmBuildingID id, std::string_view marketState, std::string_view marketType)
    : MethodMarketBase("market.update", std::move(id), {{"market", marketState}, {"marketType", marketType}}) {}

Value MethodMarketUpdate::emulateServerResponse() {
    return saveState();
}

MethodMarketBuy::MethodMarketBuy(FarmBuildingID id, int lot, int price, std::string_view marketState,
                                 player::RewardData lotReward)
    : MethodMarketBase("market.buy", std::move(id), {{"lot", lot}, {"price", price}, {"market", marketState}}),
      _reward(std::move(lotReward)) {}

// The lot's own reward data decides what is paid and received; "lot" and "price" are for the
// request.
Value MethodMarketBuy::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().marketBuyResource(buildingId, marketState(), _reward));
}

MethodMarketBuyBoosters::MethodMarketBuyBoosters(FarmBuildingID id, int price, std::string_view marketState,
                                                 player::RewardData boostersReward)
    : MethodMarketBase("market.buyboosters", std::move(id), {{"price", price}, {"market", marketState}}),
      _reward(std::move(boostersReward)) {}

// Pays through marketPay() like payBalancePrice(), but from the boosters' reward data and under
// the action FINISH, as the balance has no part in this offer.
Value MethodMarketBuyBoosters::emulateServerResponse() {
    return answerOrRefuse(
        LocalEntityProcessor::instance().marketPay(buildingId, marketState(), _reward, player::RewardAction::FINISH));
}

MethodMarketBuyRefresh::MethodMarketBuyRefresh(FarmBuildingID id, int price, std::string_view marketState)
    : MethodMarketBase("market.buyrefresh", std::move(id), {{"price", price}, {"market", marketState}}) {}

Value MethodMarketBuyRefresh::emulateServerResponse() {
    return payBalancePrice(MarketAction::REFRESH_BUY_SLOT);
}

MethodMarketBuySlot::MethodMarketBuySlot(FarmBuildingID id, int price, std::string_view marketState)
    : MethodMarketBase("market.buyslot", std::move(id), {{"price", price}, {"market", marketState}}) {}

Value MethodMarketBuySlot::emulateServerResponse() {
    return payBalancePrice(MarketAction::PURCHASE_BUY_SLOT);
}

MethodMarketCancel::MethodMarketCancel(FarmBuildingID id, int lot, std::string_view marketState,
                                       std::string_view marketType)
    : MethodMarketBase("market.cancel", std::move(id),
                       {{"lot", lot}, {"market", marketState}, {"marketType", marketType}}) {}

// Cancelling costs nothing, so the new state is stored just as for an update.
Value MethodMarketCancel::emulateServerResponse() {
    return saveState();
}

MethodMarketSell::MethodMarketSell(FarmBuildingID id, int lot, int price, int xp, std::string_view marketState,
                                   player::RewardData orderReward)
    : MethodMarketBase("market.sell", std::move(id),
                       {{"lot", lot}, {"price", price}, {"xp", xp}, {"market", marketState}}),
      _reward(std::move(orderReward)) {}

Value MethodMarketSell::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().marketSellResourcesPack(buildingId, marketState(), _reward));
}

MethodMarketSellRefresh::MethodMarketSellRefresh(FarmBuildingID id, int lot, int price, std::string_view marketState)
    : MethodMarketBase("market.sellrefresh", std::move(id), {{"lot", lot}, {"price", price}, {"market", marketState}}) {
}

// Has its own action in the balance, so this refresh can be priced apart from that of a buy slot.
Value MethodMarketSellRefresh::emulateServerResponse() {
    return payBalancePrice(MarketAction::REFRESH_CANCELLED_SELL_SLOT);
}

}  // namespace game::farm
