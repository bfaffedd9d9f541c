#pragma once

#include <string_view>

#include "platform/context/AppContext.h"
#include "player/analytics/session/ISessionManagerModule.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

/// Writes what the player does on the farm into the report of the session's end.
class FarmSessionManagerModule : public Object, public player::ISessionManagerModule {
public:
    static FarmSessionManagerModule& getInstance() { return context::AppContext::get<FarmSessionManagerModule>(); }

    std::span<const player::SessionEndField> getSessionEndFields() const override;
    void fillStartParamsDictionary(Value& startParams) const override;
    void initSessionEndParams() override;

    void saveFarmMoneySessionEnd() const;
    void saveFarmStarsSessionEnd() const;
    /// Adds the amount, whatever its sign, to what was spent on the entity, contract or lot of this name.
    void farmMoneySpentDetails(std::string_view nameItem, int value) const;

    // The market. Of a lot's or an order's reward, the first roll of "finish" counts.
    void marketBuyResourse(const player::RewardData& lot) const;
    void marketOrderComplete(std::string_view packName, const player::RewardData& order) const;
    void marketOrderReject(std::string_view packName) const;
    void onMarketBuy(std::string_view boosterName, int price) const;

    // Factories and buildings.
    void productionOrderPlace(std::string_view contractName) const;
    void productionOrderComplete(std::string_view contractName) const;
    void onBuySlot(std::string_view buildingName, int price) const;
    void onSpeedUp(std::string_view speedUpName, int price) const;

    // Called by the farm's screen.
    void onOpenFarm();
    void onCloseFarm() const;

private:
    /// Server time in seconds.
    double _startTime = 0;
};

}  // namespace game::farm
