// The commands of the market and the order board. Each carries the whole state of one side, as JSON text, after the
// change. They take the reward data of their trade when they are made, so they need no running MarketManager.
//
// When the price can't be paid, or the id is not that of a placed entity, the stored state stays as it was, nothing is
// sent, and the callback gets the error ApiErrorCodes::REFUSED.
#pragma once

#include "farm/model/commands/MethodBuildBase.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

/// The id, that of the market or of the board, serves only the local answer and is not sent.
class MethodMarketBase : public MethodBuildBase {
protected:
    MethodMarketBase(std::string method, FarmBuildingID id, Params params);

    const std::string& marketState() const { return _params["market"].asString(); }

    /// The local answers of the commands that cost nothing, and of those that cost an action of the market's balance.
    Value saveState();
    Value payBalancePrice(std::string_view action);
};

/// Saves a state that the market has renewed by itself.
class MethodMarketUpdate : public MethodMarketBase {
public:
    MethodMarketUpdate(FarmBuildingID id, std::string_view marketState, std::string_view marketType);

private:
    Value emulateServerResponse() override;
};

class MethodMarketBuy : public MethodMarketBase {
public:
    MethodMarketBuy(FarmBuildingID id, int lot, int price, std::string_view marketState, player::RewardData lotReward);

private:
    Value emulateServerResponse() override;

    player::RewardData _reward;
};

class MethodMarketBuyBoosters : public MethodMarketBase {
public:
    MethodMarketBuyBoosters(FarmBuildingID id, int price, std::string_view marketState,
                            player::RewardData boostersReward);

private:
    Value emulateServerResponse() override;

    player::RewardData _reward;
};

class MethodMarketBuyRefresh : public MethodMarketBase {
public:
    MethodMarketBuyRefresh(FarmBuildingID id, int price, std::string_view marketState);

private:
    Value emulateServerResponse() override;
};

class MethodMarketBuySlot : public MethodMarketBase {
public:
    MethodMarketBuySlot(FarmBuildingID id, int price, std::string_view marketState);

private:
    Value emulateServerResponse() override;
};

class MethodMarketCancel : public MethodMarketBase {
public:
    MethodMarketCancel(FarmBuildingID id, int lot, std::string_view marketState, std::string_view marketType);

private:
    Value emulateServerResponse() override;
};

/// Fulfils an order. Where goods are missing it logs them and is refused.
class MethodMarketSell : public MethodMarketBase {
public:
    MethodMarketSell(FarmBuildingID id, int lot, int price, int xp, std::string_view marketState,
                     player::RewardData orderReward);

private:
    Value emulateServerResponse() override;

    player::RewardData _reward;
};

class MethodMarketSellRefresh : public MethodMarketBase {
public:
    MethodMarketSellRefresh(FarmBuildingID id, int lot, int price, std::string_view marketState);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::farm
