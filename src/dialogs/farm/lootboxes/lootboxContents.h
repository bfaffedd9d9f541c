// What a lootbox can give, and with which chances.
#pragma once

#include <string>
#include <vector>

#include "player/rewards/RewardData.h"
#include "player/rewards/RewardResult.h"

namespace game::dialogs {

struct LootbofDropInfo {
    /// The chance 0 means that it is always given.
    player::RewardResult reward;
    /// The type and the rarity of the collection item or piece of clothing that the entry stands for; else empty.
    std::string type = {};
    std::string rarity = {};
};

/// What is left of the clothes that a lootbox promises: each piece is found only once.
enum class ClothesLeft { AsPromised, Fewer, ByChance, None };

struct LootboxContents {
    std::vector<LootbofDropInfo> garanted;
    /// What is left to chance, the rarest first: collection items and clothes, and all else.
    std::vector<LootbofDropInfo> entitys;
    std::vector<LootbofDropInfo> simple;
    ClothesLeft clothesLeft = ClothesLeft::AsPromised;
};

/// Lists the gains of the action "buy", with its bundles opened. Several amounts of one currency become the smallest,
/// which is guaranteed, and the rest of the largest. Each piece of clothing is found only once: what would give none
/// that the player lacks is left out.
LootboxContents getLootboxContents(const player::RewardData& lootbox);

}  // namespace game::dialogs
