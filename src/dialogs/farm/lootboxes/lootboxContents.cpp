/*
 * Works out what a lootbox can still give this player, sorted into sure gains, collectables by
 * chance and the rest. The box's BUY action is flattened into a list of entries, bundles of mixed
 * content are opened, pieces already owned are taken off, and the amounts of a currency are
 * merged. The order matters: amounts from opened bundles must be there before the merging, and
 * quantities must be lowered before empty entries are left out. Throughout, a chance of 0 means
 * that the entry is guaranteed.
 */
#include "dialogs/farm/lootboxes/lootboxContents.h"

#include <algorithm>
#include <map>
#include <optional>

#include "farm/field/farmSorters.h"
#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/quickSort.h"
#include "player/rewards/RewardManager.h"
#include "player/rewards/ownsUniqueItem.h"

namespace game::dialogs {

using player::RewardAction;
using player::RewardData;
using player::RewardResult;
using player::RewardResults;

namespace {

/// Quantities come from the configuration; bundles are no longer opened once a list is this long.
constexpr int MOST_DROP_ENTRIES = 200;

// An entry is a bundle if its name has reward data of its own; for a plain item the result is
// null.
const RewardData* bundleOf(const RewardResult& entry) {
    return player::RewardManager::getInstance().getItemRewardData(entry.itemName);
}

// A reward without the action gives an empty list. Items of a roll that are not rewards are
// skipped.
RewardResults listGains(const RewardData& reward, std::string_view actionName) {
    RewardResults gains;
    if (const RewardAction* const action = reward.getActionNyName(actionName)) {
        for (const player::RewardRoll& roll : action->rewardRolls) {
            for (const player::RewardItem& item : roll.rewardItems) {
                if (item.isReward()) {
                    gains.push_back({item.itemName, item.q, roll.getChance(item)});
                }
            }
        }
    }
    return gains;
}

/// The type and the rarity of a collection item or a piece of clothing; empty texts for anything else.
std::pair<std::string, std::string> kindOf(const RewardResult& entry) {
    const farm::BuildingDO* const info = farm::FarmGameConfig::instance().buildingInfo.getByName(entry.itemName);
    if (!info ||
        (info->type != farm::EntityType::TYPE_COLLECTION_ITEM && info->type != farm::EntityType::TYPE_CLOTHES)) {
        return {};
    }
    const std::string rarity = farm::textOf(info->params.getParam("rarity"));
    // A collectable without a rarity counts as "common", so that it is of one kind with those that
    // say so.
    return {info->type, rarity.empty() ? "common" : rarity};
}

bool isCollectItem(const RewardResult& entry) {
    return !kindOf(entry).first.empty();
}

/// Whether all entries are collectables of one type and rarity, which one tile describes.
bool areOfOneKind(const RewardResults& entries) {
    // An empty list is not of one kind, so front() is read only where there is an entry.
    return !entries.empty() && isCollectItem(entries.front()) &&
           std::ranges::all_of(entries,
                               [&](const RewardResult& each) { return kindOf(each) == kindOf(entries.front()); });
}

/// The gains of the action, with each bundle opened once for each unit of it.
RewardResults getDrop(const RewardData& reward, std::string_view action) {
    RewardResults result;
    // Opens one level: a bundle found among the contents is added as it is.
    for (const RewardResult& entry : listGains(reward, action)) {
        const RewardData* const bundle = bundleOf(entry);
        const RewardResults contents =
            bundle ? listGains(*bundle, bundle->hasAction(action) ? action : RewardAction::UNIVERSAL_ADD)
                   : RewardResults();
        // A bundle of one kind stays closed, since a single tile can describe it; so does a plain
        // item.
        if (!bundle || areOfOneKind(contents)) {
            result.push_back(entry);
            continue;
        }
        // The length is checked before each unit and not within it, so the last unit may pass the
        // limit: 198 entries and a unit of 5 give 203.
        for (int unit = 0; unit < std::min(entry.quantity, MOST_DROP_ENTRIES) && std::ssize(result) < MOST_DROP_ENTRIES;
             ++unit) {
            result.insert(result.end(), contents.begin(), contents.end());
        }
    }
    return result;
}

RewardResults contentsOf(const RewardResult& entry) {
    return bundleOf(entry) ? getDrop(*bundleOf(entry), RewardAction::UNIVERSAL_ADD) : RewardResults();
}

LootbofDropInfo describeDrop(const RewardResult& entry) {
    LootbofDropInfo info{entry};
    // Where several contents are collectables, the last one decides the type and the rarity. An
    // entry without contents gets neither here.
    for (const RewardResult& content : contentsOf(entry)) {
        // A bundle that getDrop() has left closed is described by any of its items.
        const RewardResults inner =
            bundleOf(content) ? listGains(*bundleOf(content), RewardAction::UNIVERSAL_ADD) : RewardResults();
        if (const RewardResult& item = areOfOneKind(inner) ? inner.front() : content; isCollectItem(item)) {
            std::tie(info.type, info.rarity) = kindOf(item);
        }
    }
    return info;
}

/// Replaces each bundle that holds more than collectables by its contents.
void openMixedBundles(RewardResults& drop) {
    RewardResults opened;
    std::erase_if(drop, [&opened](const RewardResult& entry) {
        const RewardResults contents = contentsOf(entry);
        const auto isCollectable = [](const RewardResult& each) {
            return isCollectItem(each) || areOfOneKind(contentsOf(each));
        };
        // Also true for empty contents, which is how plain items stay in the list.
        if (std::ranges::all_of(contents, isCollectable)) {
            return false;
        }
        // A content at 0.25 in a bundle at 0.5 ends at 0.125, and in a guaranteed bundle it stays
        // at 0.25. A sure content takes over the bundle's 0.5, or its 0 and thus remains
        // guaranteed.
        for (RewardResult content : contents) {
            // What a bundle always gives is as likely as the bundle.
            content.chance = content.chance > 0 ? content.chance * (entry.chance > 0 ? entry.chance : 1) : entry.chance;
            opened.push_back(std::move(content));
        }
        return true;
    });
    // Added after the pass, because the list must not grow while erase_if() walks it. The added
    // entries are not examined again.
    drop.insert(drop.end(), opened.begin(), opened.end());
}

// Turns several possible amounts of a currency into a sure one and a chance of more. Amounts
// sorted as 100 at 0.6, 300 at 0.3 and 500 at 0.1 become a sure 100, and 400 more at 0.4. A single
// amount keeps its values and merely moves to the end.
void foldCurrency(RewardResults& drop, const std::string& name) {
    const auto others = std::ranges::stable_partition(drop, [&](const auto& entry) { return entry.itemName != name; });
    RewardResults amounts(others.begin(), others.end());
    if (amounts.size() < 2) {
        return;
    }
    // The amounts were copied above, as this erases the range they came from.
    drop.erase(others.begin(), others.end());
    quickSort(amounts, farm::RewardResultSorter);
    float chanceOfMore = 0;
    for (size_t i = 1; i < amounts.size(); ++i) {
        chanceOfMore += amounts[i].chance;
    }
    drop.push_back({name, amounts.front().quantity, 0});
    drop.push_back({name, amounts.back().quantity - amounts.front().quantity, chanceOfMore});
}

/// How many more pieces a bundle of unique objects can give; nothing for any other entry.
std::optional<int> countMissingPieces(const RewardResult& entry) {
    const RewardData* const bundle = bundleOf(entry);
    const RewardAction* const action = bundle ? bundle->getActionNyName(RewardAction::UNIVERSAL_ADD) : nullptr;
    // Nothing, unlike 0, tells the caller to leave the quantity alone: the entry is no bundle, has
    // no such action, or has a roll that is not unique.
    if (!action || !std::ranges::all_of(action->rewardRolls, &player::RewardRoll::unique)) {
        return std::nullopt;
    }
    return static_cast<int>(std::ranges::count_if(bundle->items(RewardAction::UNIVERSAL_ADD), [](const auto& item) {
        return !player::ownsUniqueItem(item.itemName);
    }));
}

/// Lowers the entries to what the player can still get of them. Returns whether all guaranteed ones stay as they are.
bool leaveOutOwnedPieces(RewardResults& drop) {
    bool isAsPromised = true;
    // How many pieces of each bundle the guaranteed entries have already used up, so that later
    // entries do not count the same ones.
    std::map<std::string, int> promised;
    for (RewardResult& entry : drop) {  // the guaranteed ones come first
        if (const std::optional<int> missing = countMissingPieces(entry)) {
            int& given = promised[entry.itemName];
            // With 2 pieces missing, a guaranteed 3 is lowered to 2 and the promise is broken; a
            // later chance of 1 from the same bundle then falls to 0. An entry with a chance uses
            // up nothing, since it may not come.
            const int left = std::min(entry.quantity, *missing - given);
            given += entry.chance == 0 ? left : 0;
            isAsPromised = isAsPromised && (entry.chance > 0 || left == entry.quantity);
            entry.quantity = left;
        }
    }
    return isAsPromised;
}

}  // namespace

LootboxContents getLootboxContents(const RewardData& lootbox) {
    RewardResults drop = getDrop(lootbox, RewardAction::BUY);
    openMixedBundles(drop);
    const bool isAsPromised = leaveOutOwnedPieces(drop);
    // Runs after the bundles are opened, so that currency from inside them is merged too. The sure
    // part then lands among the guaranteed entries and the remainder among the simple ones.
    for (const char* const currency :
         {"coins", "stars", "invites", "level", "farmMoney", "farmStars", "xp", "inventorySize"}) {
        foldCurrency(drop, currency);
    }

    LootboxContents contents;
    for (const RewardResult& entry : drop) {
        // Leaves out the entries of which the player already owns every piece.
        if (entry.quantity > 0) {
            const LootbofDropInfo info = describeDrop(entry);
            (entry.chance == 0   ? contents.garanted
             : info.type.empty() ? contents.simple
                                 : contents.entitys)
                .push_back(info);
        }
    }
    quickSort(contents.entitys, farm::LootboxRewardSorter);
    quickSort(contents.simple, farm::LootboxRewardSorter);
    // Only collectables have a type, so a guaranteed currency does not count as a find.
    const bool hasSureFinds =
        std::ranges::any_of(contents.garanted, [](const LootbofDropInfo& each) { return !each.type.empty(); });
    // The first match wins. If a guaranteed piece is cut from 3 to 2, the result is Fewer; if it
    // is cut to 0, it is ByChance as long as a collectable can still drop, and otherwise None, on
    // which the tile hides its buy buttons.
    contents.clothesLeft = isAsPromised                ? ClothesLeft::AsPromised
                           : hasSureFinds              ? ClothesLeft::Fewer
                           : !contents.entitys.empty() ? ClothesLeft::ByChance
                                                       : ClothesLeft::None;
    return contents;
}

}  // namespace game::dialogs
