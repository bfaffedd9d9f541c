// What the market can offer: the entries of the configuration's list "market". The lots and orders of a player's market
// are copies of these records, with their counts and prices filled in.
#pragma once

#include <string>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

class MarketDOManager;

/// The constructors of these records throw std::invalid_argument for an entry that can't be offered.
struct MarketBaseConfigDO {
    MarketBaseConfigDO() = default;
    explicit MarketBaseConfigDO(const Value& data);

    bool isOpenAt(int farmLevel) const { return farmLevelFrom <= farmLevel && farmLevel <= farmLevelTo; }

    /// The stored state refers to a record by this id.
    int uniqueId = 0;
    std::string name;
    int farmLevelFrom = 0;
    int farmLevelTo = 0;
    /// Its weight in the random choice; never negative.
    int randomWeight = 0;

protected:
    std::string describe(std::string_view className) const;
};

/// A resource that a lot offers or an order asks for. `name` is the resource's name.
struct MarketResourceConfigDO : MarketBaseConfigDO {
    MarketResourceConfigDO() = default;
    explicit MarketResourceConfigDO(const Value& data);

    /// Whether its configuration is gone or no longer allows its count.
    bool isCorrupted(const MarketDOManager& manager) const;
    bool isSold() const { return count == 0; }
    /// The storage places that the lot takes.
    int getInventorySize() const;
    /// A random count from `countFrom` to `countTo`; these two are half as likely as the counts between them.
    int generateRandomCount() const;
    /// What buying the lot costs and grants, as the action "finish".
    player::RewardData getRewardData() const;
    std::string toString() const { return describe("MarketResourceConfigDO"); }

    int countFrom = 0;
    int countTo = 0;
    /// Never null in a record that comes from the MarketDOManager.
    const BuildingDO* resourceDO = nullptr;
    /// In farm money.
    int price = 0;
    int count = 0;
};

/// The values of MarketPackConfigDO::types.
struct MarketResourceKind {
    static constexpr std::string_view LOT = "lot";        ///< a resource that isn't crafted
    static constexpr std::string_view NEW = "new";        ///< a crafted one that has opened lately
    static constexpr std::string_view NORMAL = "normal";  ///< any crafted one
};

/// An order of the board: several resources, in exchange for farm money and experience.
struct MarketPackConfigDO : MarketBaseConfigDO {
    MarketPackConfigDO() = default;
    explicit MarketPackConfigDO(const Value& data);

    /// Whether its configuration is gone or has other kinds, or one of its resources is corrupted or listed twice.
    bool isCorrupted(const MarketDOManager& manager) const;
    /// What fulfilling the order costs and grants, as the action "finish".
    player::RewardData getRewardData() const;
    std::string toString() const { return describe("MarketPackConfigDO"); }

    /// The kind of each resource to ask for.
    std::vector<std::string> types;
    std::vector<MarketResourceConfigDO> resources;
    int price = 0;
    int xp = 0;
};

/// A pack of the puzzle's boosters, sold for farm money.
struct MarketBoostersConfigDO : MarketBaseConfigDO {
    struct Item {
        std::string name;
        int countFrom = 0;
        /// Excluded, unless it equals `countFrom`.
        int countTo = 0;
    };

    explicit MarketBoostersConfigDO(const Value& data);

    std::string toString() const { return describe("MarketBoostersConfigDO"); }

    /// Only shown; the price has it already.
    int discount = 0;
    int price = 0;
    std::vector<Item> items;
};

/// One booster of the pack that is on offer.
struct MarketBuyBoosterDO {
    std::string toString() const;

    std::string name;
    int count = 0;
};

}  // namespace game::farm
