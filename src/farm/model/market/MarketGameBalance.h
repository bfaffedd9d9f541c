#pragma once

#include "farm/model/config/TimePriceData.h"
#include "farm/model/market/MarketConfigs.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

/// The names of the market's reward actions.
struct MarketAction {
    // Actions in the balance's rewards.
    static constexpr const char* PURCHASE_BUY_SLOT = "purchaseBuySlot";
    static constexpr const char* REFRESH_BUY_SLOT = "refreshBuySlot";
    static constexpr const char* REFRESH_CANCELLED_SELL_SLOT = "refreshCancelledSellSlot";
    // An action in a resource's reward.
    static constexpr const char* BUY_IN = "buyIn";
    static constexpr const char* BARN_SELL = "barnSell";
};

/// The configuration's object "marketBalance", and every price, amount and wait that follows from it. The arithmetic
/// is in single precision and in a fixed order, because the server computes the same prices.
class MarketGameBalance {
public:
    /// Slot counts come from outside, and each slot gets a lot: neither side of the market has more than this.
    static constexpr int MOST_SLOTS = 1000;

    MarketGameBalance();

    /// Null changes nothing. A key that is missing has its default, and so has a wait or a slot count that is out of
    /// range, which is logged.
    void parse(const Value& data);

    /// The seconds until the lots and the booster pack are renewed, and until a cancelled order is replaced.
    int getBuyUpdateTimeSeconds() const { return _buyUpdateTimeSeconds; }
    int getSellUpdateTimeSeconds() const { return _sellUpdateTimeSeconds; }
    /// For how many level-ups a crafted resource counts as new.
    int getFarmLevelsCountCraftIsNew() const { return _craftIsNewDuringAmountOfLevelUps; }
    int getMaximumBoostersInPack() const { return _maximumBoostersInPack; }

    /// The factors of an order's price, and its multipliers by the farm level, for the developers' console.
    float getSellResourceFactor() const { return _sellResourceFactor; }
    float getSellResourceFactorToFarmermoney() const { return _sellResourceFactorToFarmermoney; }
    const TimePriceData& getSellResourceFarmMoneyData() const { return _sellResourceFarmMoneyData; }
    const TimePriceData& getSellResourceExpData() const { return _sellResourceExpData; }

    // The slots of the order board, which is discovered at the farm level `boardLevel`.

    int getSlotsMinimum() const { return _slotsCountMin; }
    int getSlotsMaximum() const { return _slotsCountMax; }
    double getSlotsPerFarmlevels() const { return _levelsPerSlot; }
    int getSlotsCountByFarmLevel(int boardLevel, int currentFarmLevel) const;
    int getFarmLevelOfSlotsCount(int boardLevel, int slotsCount) const;

    // The paid actions, and their prices in coins.

    const player::RewardData& getRewards() const { return _rewards; }
    int getPurchaseBuySlotPrice() const { return coinsPriceOf(MarketAction::PURCHASE_BUY_SLOT); }
    int getBuySpeedUpPrice() const { return coinsPriceOf(MarketAction::REFRESH_BUY_SLOT); }
    int getCancelledLotResrfeshPrice() const { return coinsPriceOf(MarketAction::REFRESH_CANCELLED_SELL_SLOT); }

    // Buying. Prices are in farm money unless they say coins.

    static int getResourcesBuyPrice(const MarketResourceConfigDO& lot);
    static int getPriceFarmMoneyToBuyMissingResource(const BuildingDO& resourceDO, int missingAmount);
    /// -1 above the bound of a table that has only one row; the purchase refuses that price.
    int getPriceCoinsToBuyMissingResource(int basePriceFarmMoney) const;
    static player::RewardProcessDropArgs getBuyMissingResourceArgs(const BuildingDO& resourceDO, int missingAmount);

    // Selling. A price, a multiplier or an experience is at least 1.

    int getResourcesStorageSellPrice(const BuildingDO& resourceDO, int count, int currentFarmLevel) const;
    player::RewardProcessDropArgs getResourcesStorageSellArgs(const BuildingDO& resourceDO, int count,
                                                              int currentFarmLevel) const;
    /// Sets the price and the experience of an order.
    void priceOrder(MarketPackConfigDO& order, int currentFarmLevel) const;
    /// These two write their steps into `explain`, as its maps "price" and "xp", for the developers' console.
    int getResourcesSellPackPrice(const MarketPackConfigDO& order, int currentFarmLevel,
                                  Value* explain = nullptr) const;
    int getResourcesSellPackXP(const MarketPackConfigDO& order, int currentFarmLevel, Value* explain = nullptr) const;
    /// What the order's resources are worth at their base prices. Lists them in `explain`, as "resources".
    static int get100percentSellPackPrice(const MarketPackConfigDO& order, Value* explain = nullptr);
    /// The experience that making the order's resources gives. Lists them in `explain`, as "resources".
    static float getSellPackXPFromContracts(const MarketPackConfigDO& order, Value* explain = nullptr);

private:
    int coinsPriceOf(std::string_view action) const;
    int scaledForStorageSale(int amount, int farmLevel) const;

    int _buyUpdateTimeSeconds = 14400;
    int _sellUpdateTimeSeconds = 14400;
    int _craftIsNewDuringAmountOfLevelUps = 4;
    int _maximumBoostersInPack = 4;
    int _slotsCountMin = 2;
    int _slotsCountMax = 10;
    /// Despite its key, the slots that one farm level adds.
    float _levelsPerSlot = 0.5F;
    float _sellResourceAtStorageFactor = 1;
    float _sellResourceFactor = 0.75F;
    float _sellResourceFactorToFarmermoney = 0.6F;
    /// Coins by farm money.
    TimePriceData _sellResourcePriceData;
    /// The multipliers of experience and of farm money, by the farm level.
    TimePriceData _sellResourceExpData;
    TimePriceData _sellResourceFarmMoneyData;
    player::RewardData _rewards;
};

}  // namespace game::farm
