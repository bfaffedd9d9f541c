/*
 * Draws what the market and the board offer and writes it into the MarketDO that the caller
 * passes. Each draw filters the configurations by the player's level, puts them into a random
 * order that follows their weights, takes from the front, and then settles counts and prices.
 * Orders made in one call share a pool of resources, from which each order removes its own, so
 * that no two of them ask for the same one. The booster pack draws its position from the number of
 * lots, so the lots have to be generated before it.
 */
#include "farm/model/market/marketGeneration.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

namespace {

using ResourceConfigs = std::vector<const MarketResourceConfigDO*>;

/// A whole number from 0 up to, but not including, the limit; 0 for the limit 0.
int randomBelow(double limit) {
    return toInt(randomDouble() * limit);
}

int heldOf(const MarketResourceConfigDO& resource) {
    return FarmUser::instance().inventory().getCountName(resource.name);
}

// A resource without a craft fits LOT alone. A crafted one fits NORMAL at any time and NEW as well
// while it is new, so a new craft can also take a NORMAL place.
bool isOfKind(const BuildingDO& resource, std::string_view kind) {
    if (!resource.craft()) {
        return kind == MarketResourceKind::LOT;
    }
    return kind == MarketResourceKind::NORMAL || (kind == MarketResourceKind::NEW && isNewCraft(resource));
}

/// The first resource of this kind in `list` that isn't in `skip`, or null. With `isCheaterPack`, the player must also
/// hold at least its `countFrom`.
const MarketResourceConfigDO* getResourceConfigFromListByType(const ResourceConfigs& list, const ResourceConfigs& skip,
                                                              std::string_view kind, bool isCheaterPack) {
    // The list comes in random order, so the first match is already a random pick. `skip` is
    // compared by pointer and must hold entries of the same list.
    const auto found = std::ranges::find_if(list, [&](const MarketResourceConfigDO* config) {
        return isOfKind(*config->resourceDO, kind) && std::ranges::count(skip, config) == 0 &&
               (!isCheaterPack || heldOf(*config) >= config->countFrom);
    });
    return found != list.end() ? *found : nullptr;
}

/// A resource for each of the order's kinds; none at all where one is lacking.
ResourceConfigs chooseResources(const MarketPackConfigDO& config, const ResourceConfigs& pool, bool isFavoured) {
    ResourceConfigs chosen;
    for (const std::string& kind : config.types) {
        // `chosen` is also the skip list, so an order with the same kind twice gets two different
        // resources. A favoured order looks for something the player holds first, and settles for
        // any resource of the kind.
        const MarketResourceConfigDO* resource =
            isFavoured ? getResourceConfigFromListByType(pool, chosen, kind, true) : nullptr;
        if (!resource) {
            resource = getResourceConfigFromListByType(pool, chosen, kind, false);
        }
        if (!resource) {
            return {};
        }
        chosen.push_back(resource);
    }
    return chosen;
}

/// Makes an order and takes its resources out of the pool. Null where the pool lacks them.
Ref<const MarketPackConfigDO> drawOrder(const MarketPackConfigDO& config, ResourceConfigs& pool, bool isFavoured) {
    // The choice is complete before the pool is touched, so a failed order leaves the pool whole
    // for the next configuration. A configuration without kinds counts as failed too.
    const ResourceConfigs chosen = chooseResources(config, pool, isFavoured);
    if (chosen.empty()) {
        return nullptr;
    }
    const auto order = std::make_shared<MarketPackConfigDO>(config);
    for (const MarketResourceConfigDO* const resource : chosen) {
        std::erase(pool, resource);
        MarketResourceConfigDO& wanted = order->resources.emplace_back(*resource);
        wanted.count = wanted.generateRandomCount();
        // Lowers the count to what the player holds, though not below countFrom. With 8 drawn and
        // countFrom 3, a player who holds 5 is asked for 5, and one who holds 2 is asked for 3.
        if (isFavoured && heldOf(wanted) < wanted.count) {
            wanted.count = std::max(wanted.countFrom, heldOf(wanted));
        }
    }
    // Comes last, because the order must have its resources and counts before it is priced.
    FarmGameConfig::instance().marketBalance.priceOrder(*order, FarmUser::instance().level());
    return order;
}

// Lists what a new order should not ask for again. Empty slots and a null `further` add nothing.
std::vector<MarketResourceConfigDO> resourcesOf(const MarketDO::Orders& orders, const MarketPackConfigDO* further) {
    std::vector<MarketResourceConfigDO> resources;
    const auto add = [&resources](const MarketPackConfigDO* order) {
        if (order) {
            resources.insert(resources.end(), order->resources.begin(), order->resources.end());
        }
    };
    for (const Ref<const MarketPackConfigDO>& order : orders) {
        add(order.get());
    }
    add(further);
    return resources;
}

/// Fills the empty slots of `orders` from the front, and forgets the state's cancel times of those slots.
bool fillEmptyOrderSlots(MarketDO& state, MarketDO::Orders& orders, const MarketPackConfigDO* avoidedOrder,
                         bool favourFirst) {
    auto emptySlot = std::ranges::find(orders, nullptr);
    if (emptySlot == orders.end()) {
        return false;
    }
    const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
    const int level = FarmUser::instance().level();
    const auto orderConfigs = sortResoursesOrLotsRandomlyByWeights(configs.filterAvailableLotConfigs(level));
    ResourceConfigs pool = sortResoursesOrLotsRandomlyByWeights(
        configs.filterAvailableResourceConfigs(level, resourcesOf(orders, avoidedOrder)));

    int filled = 0;
    // Goes through the configurations again as long as the last pass has filled something; -1 lets
    // the first pass start. With 5 empty slots and 3 configurations that fit, the first pass fills
    // 3 and the second the other 2. A pass that fills none ends the loop.
    for (int filledBeforePass = -1; filled > filledBeforePass;) {
        filledBeforePass = filled;
        for (const MarketPackConfigDO* const config : orderConfigs) {
            *emptySlot = drawOrder(*config, pool, favourFirst && filled == 0);
            if (!*emptySlot) {
                continue;
            }
            ++filled;
            // The slot may still have the cancel time of its former order, which must not apply to
            // the new one.
            state.setSecondsRemainBeforeSellUpdate(static_cast<int>(emptySlot - orders.begin()), 0);
            emptySlot = std::find(emptySlot, orders.end(), nullptr);
            if (emptySlot == orders.end()) {
                return true;
            }
        }
    }
    // True even if some slots stayed empty, as long as one was filled.
    return filled > 0;
}

}  // namespace

void generateBuyLots(MarketDO& state, int slotsCount, bool force) {
    std::vector<MarketResourceConfigDO>& lots = state.buyResourcesArray;
    if (force) {
        lots.clear();
    }
    // The time restarts only with an empty list. Filling one added slot leaves the renewal of the
    // other lots as it was.
    if (lots.empty()) {
        state.buyUpdateTime = toInt64(player::TimeUtil::localTimeSeconds());
    }
    const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
    const int level = FarmUser::instance().level();
    ResourceConfigs candidates = configs.filterAvailableResourceConfigs(level, lots);
    // When every available resource is on offer already, repeating one is better than an empty
    // slot.
    if (candidates.empty()) {
        candidates = configs.filterAvailableResourceConfigs(level);
    }

    const int needed = slotsCount - static_cast<int>(lots.size());
    ResourceConfigs picked = sortResoursesOrLotsRandomlyByWeights(std::move(candidates), needed);
    // Fixed before the list grows, so that repeats are drawn evenly from the different picks. With
    // 3 picks for 5 slots, two more are drawn from indexes 0 to 2.
    const auto distinct = static_cast<double>(picked.size());
    while (!picked.empty() && std::ssize(picked) < needed) {
        picked.push_back(picked[randomBelow(distinct)]);
    }
    for (const MarketResourceConfigDO* const config : picked) {
        MarketResourceConfigDO& lot = lots.emplace_back(*config);
        lot.count = lot.generateRandomCount();
        lot.price = MarketGameBalance::getResourcesBuyPrice(lot);
    }
}

void generateBuyBooster(MarketDO& state) {
    const auto packs = sortResoursesOrLotsRandomlyByWeights(
        FarmGameConfig::instance().marketDOManager.filterAvailableBoostersConfigs(FarmUser::instance().level()), 1);
    state.buyBoostersArray.clear();
    if (packs.empty()) {
        // A price of 0 marks that no pack is for sale, and buyBoosters() refuses it.
        state.buyBoostersDiscount = 0;
        state.buyBoostersPrice = 0;
        return;
    }
    const MarketBoostersConfigDO& pack = *packs.front();
    for (const MarketBoostersConfigDO::Item& item : pack.items) {
        // countTo itself is not reached: from 2 to 5 gives 2, 3 or 4. Equal limits give countFrom.
        state.buyBoostersArray.push_back({item.name, item.countFrom + randomBelow(item.countTo - item.countFrom)});
    }
    state.buyBoostersConfigId = pack.uniqueId;
    state.buyBoostersDiscount = pack.discount;
    state.buyBoostersPrice = pack.price;
    state.buyBoostersPosition = randomBelow(static_cast<double>(state.buyResourcesArray.size()));
}

bool generateSellLots(MarketDO& state, int slotsCount, bool force, const MarketPackConfigDO* skippedOrder) {
    if (force) {
        // Built apart from the state, so the present orders stay if nothing can be made. Their
        // resources are not held back from the new ones.
        MarketDO::Orders orders(slotsCount);
        const bool filled = fillEmptyOrderSlots(state, orders, nullptr, skippedOrder != nullptr);
        if (filled) {
            state.sellLotsArray = std::move(orders);
        }
        return filled;
    }
    MarketDO::Orders& orders = state.sellLotsArray;
    for (int slot = 0; slot < std::ssize(orders); ++slot) {
        // An order whose time has run out is dropped here and its slot is filled again by the call
        // below.
        if (state.getSecondsRemainBeforeSellUpdate(slot) < 1) {
            orders[slot] = nullptr;
        }
    }
    // The list grows but never shrinks, so a lower slot count doesn't take orders away.
    orders.resize(std::max<size_t>(orders.size(), slotsCount));
    return fillEmptyOrderSlots(state, orders, skippedOrder, skippedOrder != nullptr);
}

int getRequiredFarmerLevelToOpenResource(const BuildingDO& resourceDO) {
    return player::RewardManager::getRequirementQuantity(resourceDO.reward, FarmAction::CREATE,
                                                         player::RewardNames::FARM_LEVEL);
}

bool isNewCraft(const BuildingDO& resourceDO, std::optional<int> farmLevel) {
    const int openingLevel = getRequiredFarmerLevelToOpenResource(resourceDO);
    const int duration = resourceDO.isNewDuration() != 0
                             ? resourceDO.isNewDuration()
                             : FarmGameConfig::instance().marketBalance.getFarmLevelsCountCraftIsNew();
    // A craft that opens at level 10 with a duration of 3 is new up to level 13. An opening level
    // of 0 means that there is none, so such a craft is never new. The 64 bits keep the
    // subtraction from overflowing.
    return openingLevel != 0 && duration >= int64_t{farmLevel.value_or(FarmUser::instance().level())} - openingLevel;
}

}  // namespace game::farm
