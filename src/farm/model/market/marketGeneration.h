// Fills a market's state with lots, a booster pack and orders. All are drawn by weight from the records of the
// configuration that are open at the player's farm level.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "farm/model/market/MarketDO.h"
#include "platform/base/random.h"

namespace game::farm {

/// Fills the empty slots, or with `force` all. Resources repeat only when there are too few. The timer restarts unless
/// some lots were kept.
void generateBuyLots(MarketDO& state, int slotsCount, bool force);

/// Replaces the booster pack; there is none afterwards when no pack is open.
void generateBuyBooster(MarketDO& state);

/// Fills the slots that are empty or whose cancelled order has waited long enough, or with `force` all. Returns whether
/// it has filled any. No resource record is asked for twice on the board.
///
/// `skippedOrder`, which may be null, is one that the player has paid to get rid of: the new orders avoid its
/// resources, and the first of them asks, where it can, for what the player has.
bool generateSellLots(MarketDO& state, int slotsCount, bool force, const MarketPackConfigDO* skippedOrder);

/// The farm level that making the resource requires; 0 for none.
int getRequiredFarmerLevelToOpenResource(const BuildingDO& resourceDO);
/// Whether the resource opened only a few farm levels ago; by default counted from the player's level.
bool isNewCraft(const BuildingDO& resourceDO, std::optional<int> farmLevel = {});

/// Draws at most `maxCount` records without replacement, each with a chance in proportion to its `randomWeight`. Those
/// of weight 0 come last, in their order. `random` gives numbers in [0, 1).
template <class Config, class Random = double (*)()>
std::vector<const Config*> sortResoursesOrLotsRandomlyByWeights(std::vector<const Config*> configs, int maxCount = 9999,
                                                                Random random = &randomDouble) {
    double total = 0;
    for (const Config* const config : configs) {
        total += config->randomWeight;
    }
    const auto end = configs.begin() + std::clamp<std::ptrdiff_t>(maxCount, 0, std::ssize(configs));
    for (auto next = configs.begin(); next != end; ++next) {
        // Rounding may carry the target past a large total.
        const double target = std::min<double>(static_cast<float>(total * random()), total);
        auto drawn = next;
        for (double reached = (*drawn)->randomWeight; reached < target; reached += (*drawn)->randomWeight) {
            ++drawn;
        }
        total -= (*drawn)->randomWeight;
        std::rotate(next, drawn, drawn + 1);
    }
    configs.erase(end, configs.end());
    return configs;
}

}  // namespace game::farm
