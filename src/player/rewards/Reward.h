#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// Names of the reward items that code refers to.
struct RewardNames {
    static constexpr const char* COINS = "coins";
    static constexpr const char* LIFE = "Life";
    static constexpr const char* RESTORE_LIFE = "restoreLife";
    static constexpr const char* UNLIMITED_LIVES = "unlimitedLives";  ///< counted in seconds
    static constexpr const char* LEVEL = "level";
    static constexpr const char* FARM_MONEY = "farmMoney";
    static constexpr const char* FARM_STARS = "farmStars";
    static constexpr const char* FARM_LEVEL = "farmLevel";
    static constexpr const char* XP = "xp";
    static constexpr const char* INVENTORY_SIZE = "inventorySize";
    static constexpr const char* SURPRISE = "surprise";  ///< for display only: something that is yet to be drawn
};

/// A fixed count of one item, as granted by a catalogue item, a location, a mailbox or the daily bonus. Rewards with
/// costs or dice are a RewardData.
struct Reward {
    static constexpr std::array<std::string_view, 9> ALL_REWARD = {
        "wand", "paw", "move", "coins", "unlimitedLives", "lollipop", "makeSuper", "makeIceCream", "explodeSquare"};
    static constexpr std::array<std::string_view, 9> BOOSTER_REWARD = {
        "wand",         "paw", "move", "bonusMoves", "lollipop", "makeSuper", "makeIceCream", "bonusAskedMoves",
        "explodeSquare"};

    static bool isBoosterByName(std::string_view name);

    /// Reads {"name", "count", "extraCount"}.
    static Reward fromRecord(const Value& record);
    Value toHash() const;

    int countPlusExtras() const;
    bool isBooster() const { return isBoosterByName(name); }

    bool operator==(const Reward&) const = default;

    std::string name;
    int count = 0;
    int extraCount = 0;
};

using Rewards = std::vector<Reward>;

/// Reads a list of reward records, or the JSON text of one. Any other value gives no rewards.
Rewards parseRewards(const Value& listOrText);

}  // namespace game::player
