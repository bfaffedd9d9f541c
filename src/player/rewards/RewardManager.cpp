/*
 * Checks what the actions of a reward cost, throws their dice and applies the outcome to the
 * player. processDropDict is the whole path: it adds up the costs, compares them with the player's
 * amounts, and only then draws and applies the drop. getPromise and getAllDrop show what an action
 * can give without throwing dice. Drops and full listings replace an item that has a nested
 * definition by the contents of that definition, and share one Dropping record across all depths.
 */
#include "player/rewards/RewardManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/farm/Farm.h"
#include "player/offline/LocalGameManager.h"
#include "player/rewards/Reward.h"
#include "player/rewards/onUserMissingItems.h"
#include "player/rewards/ownsUniqueItem.h"

namespace game::player {

namespace {

// Definitions come from the server: a lootbox may hold itself, or a billion others.
constexpr int deepestNesting = 16;
// This counts over the whole drop, not for each depth. It stops a flat definition with a huge
// quantity, which the depth limit would not catch.
constexpr int mostNestedDrops = 10000;

/// The first item with this name that passes the test; an empty item where there is none.
template <class Test>
RewardItem firstItem(const RewardData& reward, std::string_view action, std::string_view itemName, Test test) {
    for (const RewardItem& item : reward.items(action)) {
        if (item.itemName == itemName && std::invoke(test, item)) {
            return item;
        }
    }
    return {};
}

/// The roll without the unique farm objects that the player owns or has just been dropped. The dice ranges of the other
/// items are shifted to close the gaps.
RewardRoll filterUniqueItems(const RewardRoll& roll, const RewardResults& localResult,
                             const RewardResults& globalResult) {
    // With a roll of 9, an owned item at 0 to 4 and another at 5 to 9, the shift becomes 5: the
    // other item moves to 0 to 4 and the roll to 4. Only items after a removed one are shifted, so
    // the list must be in the order of its ranges. If both items are removed, the roll becomes -1
    // and dropAction grants nothing.
    RewardRoll filtered;
    double shift = 0;
    for (RewardItem item : roll.rewardItems) {
        const std::string& name = item.itemName;
        // The local results come from earlier rolls of the same action, the global ones from
        // actions already merged into the drop.
        const bool isDropped = getItemQuantity(localResult, name) > 0 || getItemQuantity(globalResult, name) > 0;
        if (ownsUniqueItem(name) || (isDropped && Farm::getInstance().entity(name).isUnique)) {
            // Both ends belong to the range, hence the added 1. An item with equal ends takes up
            // no room on the dice. Adding 1.0 rather than 1 keeps a top at the int limit from
            // overflowing.
            shift += item.min == item.max ? 0 : item.max + 1.0 - item.min;
        } else {
            item.min = toInt(item.min - shift);
            item.max = toInt(item.max - shift);
            filtered.rewardItems.push_back(std::move(item));
        }
    }
    filtered.roll = toInt(roll.roll - shift);
    return filtered;
}

// Reports at most one purchase for a drop: the first currency spent, and the first gain that is
// not XP as the thing bought. A drop of -100 coins, 5 XP and 3 wands is reported as 100 coins
// spent on "wand".
void sendDropAnalytics(const RewardResults& drop) {
    const auto spent = std::ranges::find_if(drop, [](const RewardResult& result) {
        const std::string& name = result.itemName;
        return result.quantity < 0 &&
               (name == RewardNames::COINS || name == RewardNames::FARM_MONEY || name == RewardNames::FARM_STARS);
    });
    if (spent == drop.end()) {
        return;
    }
    const auto gained = std::ranges::find_if(
        drop, [](const RewardResult& result) { return result.quantity >= 0 && result.itemName != RewardNames::XP; });
    FirebaseEventSender::spendVirtualCurrency(gained == drop.end() ? Value() : Value(gained->itemName), spent->itemName,
                                              -spent->quantity);
}

}  // namespace

/// The state that a drop, or a listing of rewards, shares with the drops nested in it.
struct RewardManager::Dropping {
    /// Calls `visit` once for each unit of the entry, with the nested definition's action that corresponds to the outer
    /// one. Stops with an error when the nesting gets too deep, or has too many drops.
    template <class Visit>
    void expand(const RewardData& nested, const RewardAction& outer, const RewardResult& entry, int depth,
                Visit visit) {
        // A box dropped by "buy" uses its own "buy" if it has one, else "universalAdd". With
        // neither, the pointer is null and the box gives nothing.
        const RewardAction* action =
            nested.getActionNyName(nested.hasAction(outer.action) ? outer.action : RewardAction::UNIVERSAL_ADD);
        // A quantity of 0 or less visits nothing. Once cutOff is set, it also ends the loops of
        // all outer levels, because they share this record.
        for (int i = 0; action && !cutOff && i < entry.quantity; ++i) {
            // The outermost action has depth 0, so nested actions run down to depth 16. What was
            // collected before the limit stays in the result.
            cutOff = depth >= deepestNesting || ++nestedDrops > mostNestedDrops;
            if (cutOff) {
                Cc::error("Too many nested rewards in", entry.itemName);
            } else {
                visit(*action);
            }
        }
    }

    float multiplier;
    // Empty only for a listing without given values, which then shows the items for every compare
    // value. A drop always has a dictionary, which getCompareValue fills as needed.
    std::optional<CompareDictionary> compareDictionary;
    RewardResultCombiner combiner = RewardResultCombiner::Sum;
    RewardResults result = {};
    int nestedDrops = 0;
    bool cutOff = false;
};

RewardManager& RewardManager::getInstance() {
    return context::AppContext::get<RewardManager>();
}

const RewardItemChecker& RewardManager::getRewardItemChecker(std::string_view rewardItemName) {
    return _rewardItemCheckersFactory->getChecker(rewardItemName);
}

RewardItemType RewardManager::getRewardItemType(std::string_view rewardItemName) const {
    return _rewardItemCheckersFactory->getRewardItemType(rewardItemName);
}

const RewardData* RewardManager::getItemRewardData(std::string_view rewardItemName) const {
    return _rewardItemCheckersFactory->getItemRewardData(rewardItemName);
}

// Costs stay negative and are added up by name: -100 and -50 coins in two rolls become -150. The
// check therefore covers the total, not each cost alone.
RewardRequirements RewardManager::getRequirements(const RewardData& reward, std::string_view action, float multiplier) {
    RewardRequirements requirements;
    for (const RewardItem& item : reward.items(action)) {
        if (item.isRequirement()) {
            int& sum = requirements[item.itemName];
            sum = clampedSum(sum, item.getQuantitileMultiplied(multiplier));
        }
    }
    return requirements;
}

// The sign is turned, so a cost of -100 gives 100 with a multiplier of 1. Only the first cost with
// this name counts, and 0 means that there is none.
int RewardManager::getRequirementQuantity(const RewardData& reward, std::string_view action, std::string_view itemName,
                                          float multiplier) {
    return -firstItem(reward, action, itemName, &RewardItem::isRequirement).getQuantitileMultiplied(multiplier);
}

int RewardManager::getQuantity(const RewardData& reward, std::string_view action, std::string_view itemName,
                               float multiplier) {
    return firstItem(reward, action, itemName, &RewardItem::isReward).getQuantitileMultiplied(multiplier);
}

// Unlike getQuantity, this takes the raw quantity, and the test lets through any item that is not
// a cost.
int RewardManager::getRewardQuantity(const RewardData& reward, std::string_view action, std::string_view itemName) {
    return firstItem(reward, action, itemName, std::not_fn(&RewardItem::isRequirement)).q;
}

bool RewardManager::existReward(const RewardData& reward, std::string_view action, std::string_view itemName) {
    return firstItem(reward, action, itemName, &RewardItem::isReward).q != 0;
}

bool RewardManager::existRequirement(const RewardData& reward, std::string_view action, std::string_view itemName) {
    return firstItem(reward, action, itemName, &RewardItem::isRequirement).q != 0;
}

RewardResults RewardManager::getPromise(const RewardData& reward, std::string_view action, float multiplier,
                                        const CompareDictionary& compareDictionary) {
    RewardResults promise;
    const RewardAction* const found = reward.getActionNyName(action);
    for (const RewardRoll& roll : found ? found->rewardRolls : std::vector<RewardRoll>()) {
        // A roll with a known compare value can be settled now. One that depends on dice, or on a
        // value that the caller did not give, is shown as a surprise, and a plain roll shows its
        // items.
        const auto compared = roll.compare ? compareDictionary.find(*roll.compare) : compareDictionary.end();
        if (compared != compareDictionary.end()) {
            roll.drop(compared->second, promise, multiplier);
        } else if (roll.needRoll() || roll.compare) {
            pushItem(promise, {RewardNames::SURPRISE, 1});
        } else {
            roll.drop(0, promise, multiplier);
        }
    }
    return promise;
}

std::vector<std::string> RewardManager::getRewardItemsNamesDistinct(const RewardData& reward, std::string_view action,
                                                                    RewardAction::Filter filter, float multiplier) {
    std::vector<std::string> names;
    for (const RewardItem& item : reward.items(action)) {
        const int quantity = item.getQuantitileMultiplied(multiplier);
        // The test uses the multiplied quantity, so an item that comes to 0 is left out under
        // every filter.
        const bool included = (quantity < 0 && filter != RewardAction::Filter::Gains) ||
                              (quantity > 0 && filter != RewardAction::Filter::Costs);
        if (included && std::ranges::count(names, item.itemName) == 0) {
            names.push_back(item.itemName);
        }
    }
    return names;
}

// Without a place for the missing items, the first unmet cost ends the check. With one, all costs
// are checked and the unmet ones are added to what it already holds.
bool RewardManager::checkRequirements(const RewardRequirements& requirements, RewardRequirements* missingRequirements) {
    bool met = true;
    for (const auto& [name, amount] : requirements) {
        if (amount >= 0 || getRewardItemChecker(name).checkInt(-amount)) {
            continue;
        }
        if (!missingRequirements) {
            return false;
        }
        int& missing = (*missingRequirements)[name];
        // The whole cost is recorded, not the difference: a cost of -100 with 30 coins in hand
        // adds -100, not -70.
        missing = clampedSum(missing, amount);
        met = false;
    }
    return met;
}

bool RewardManager::checkRewardItem(const RewardItem& item, float multiplier) {
    const int quantity = item.getQuantitileMultiplied(multiplier);
    // Gains pass before any checker is asked. This matters because an item that can only be
    // granted has a checker that throws when its amount is read.
    return quantity >= 0 || getRewardItemChecker(item.itemName).checkInt(-quantity);
}

// Gives the full cost of the first unmet item with this name, not what the player lacks: 100 for a
// cost of -100 with 60 coins. 0 means that each cost of this name is met on its own.
int RewardManager::checkRewardRequirementCount(const RewardData& reward, std::string_view action,
                                               std::string_view itemName, float multiplier) {
    const auto isUnmet = [&](const RewardItem& item) { return !checkRewardItem(item, multiplier); };
    return -firstItem(reward, action, itemName, isUnmet).getQuantitileMultiplied(multiplier);
}

bool RewardManager::checkRewardRequirement(const RewardData& reward, std::string_view action,
                                           std::string_view itemName) {
    return checkRewardRequirementCount(reward, action, itemName) == 0;
}

int RewardManager::getRequirementMissingAmount(const RewardItem& item, float multiplier) {
    if (checkRewardItem(item, multiplier)) {
        return 0;
    }
    RewardRequirementCheckParams params;
    params.addRequiredItem(item, getRewardItemChecker(item.itemName));
    return params.getMissingAmount(item);
}

bool RewardManager::checkRewardRequirements(const RewardData& reward, std::string_view action,
                                            Ref<RewardRequirementCheckParams> checkParams, bool showMissingItems,
                                            int multiplier) {
    // The record is made only if a caller wants the missing items shown but did not bring its own.
    // A caller's record is filled even when nothing is to be shown.
    if (!checkParams && showMissingItems) {
        checkParams = make<RewardRequirementCheckParams>();
    }
    const float factor = static_cast<float>(multiplier);
    bool met = true;
    for (const RewardItem& item : reward.items(action)) {
        // Met costs are recorded too, not just the unmet ones. The item goes in with its raw
        // quantity, and onUserMissingItems gets the multiplier separately.
        if (checkParams && item.getQuantitileMultiplied(factor) < 0) {
            checkParams->addRequiredItem(item, getRewardItemChecker(item.itemName));
        }
        met = checkRewardItem(item, factor) && met;
    }
    if (!met && showMissingItems) {
        onUserMissingItems(checkParams, multiplier);
    }
    return met;
}

RewardResults RewardManager::getAllDrop(const RewardData& reward, std::string_view action, float multiplier,
                                        const CompareDictionary* compareDictionary,
                                        RewardResultCombiner combiner) const {
    // The dictionary is copied because listAction may add names to it, and the caller's must stay
    // unchanged.
    Dropping dropping{multiplier, compareDictionary ? std::optional(*compareDictionary) : std::nullopt, combiner};
    if (const RewardAction* found = reward.getActionNyName(action)) {
        listAction(*found, dropping, 0);
    }
    return dropping.result;
}

void RewardManager::listAction(const RewardAction& action, Dropping& dropping, int depth) const {
    for (const RewardRoll& roll : action.rewardRolls) {
        const bool isCompared = dropping.compareDictionary && roll.compare;
        for (const RewardItem& item : roll.rewardItems) {
            // A name missing from the given dictionary counts as 0 here. The player's own amount
            // is not looked up, as it would be in a real drop.
            if (isCompared && !item.isMatchRandomRoll((*dropping.compareDictionary)[*roll.compare])) {
                continue;
            }
            const RewardResult entry{item.itemName, item.getQuantitileMultiplied(dropping.multiplier),
                                     roll.getChance(item)};
            if (const RewardData* nested = getItemRewardData(item.itemName)) {
                // The nested item itself does not appear in the listing, only what it contains,
                // once for each unit.
                dropping.expand(*nested, action, entry, depth,
                                [&](const RewardAction& inner) { listAction(inner, dropping, depth + 1); });
            } else {
                pushItem(dropping.result, entry, dropping.combiner);
            }
        }
    }
}

// Draws the drop but does not apply it. Each call throws new dice, so a caller that shows the
// result must apply that same result and not draw again.
RewardResults RewardManager::getDrop(const RewardData& reward, std::string_view action, float multiplier,
                                     CompareDictionary compareDictionary) {
    Dropping dropping{multiplier, std::move(compareDictionary)};
    if (const RewardAction* found = reward.getActionNyName(action)) {
        dropAction(*found, dropping, 0);
    }
    return dropping.result;
}

void RewardManager::dropAction(const RewardAction& action, Dropping& dropping, int depth) {
    // All rolls of this action are drawn before any nested definition is opened. Opening them in
    // between would change the order in which random numbers are used, and thus the outcome.
    RewardResults local;
    for (const RewardRoll& configured : action.rewardRolls) {
        // Filtering happens just before each roll, so a unique object gained from an earlier roll
        // of this action cannot be drawn again.
        const RewardRoll roll = configured.unique ? filterUniqueItems(configured, local, dropping.result) : configured;
        if (roll.compare) {
            roll.drop(getCompareValue(*roll.compare, *dropping.compareDictionary), local, dropping.multiplier);
        } else if (roll.roll > 0) {
            // Only a roll with a real dice takes a number from the generator. Taking one for plain
            // rolls as well would shift the results of all later dice.
            const int dice = net::ApiConnector::getInstance().randGeneratorSynced().randomInInterval(0, roll.roll);
            roll.drop(dice, local, dropping.multiplier);
        } else if (roll.roll == 0) {  // A dice whose top is below 0 has no value, and grants nothing.
            roll.drop(0, local, dropping.multiplier);
        }
    }
    for (const RewardResult& entry : local) {
        if (const RewardData* nested = getItemRewardData(entry.itemName)) {
            dropping.expand(*nested, action, entry, depth,
                            [&](const RewardAction& inner) { dropAction(inner, dropping, depth + 1); });
        } else {
            pushItem(dropping.result, entry);
        }
    }
}

// A value given by the caller wins over the player's amount. Otherwise the amount is read once and
// kept, so every later roll of the drop, nested ones included, compares with the same value.
int RewardManager::getCompareValue(const std::string& compareName, CompareDictionary& compareDictionary) {
    if (!compareDictionary.contains(compareName)) {
        compareDictionary.emplace(compareName, getRewardItemChecker(compareName).currentValue());
    }
    return compareDictionary[compareName];
}

// The drop holds costs as negative quantities next to the gains, so applying it takes the payment
// and gives the goods in one step.
void RewardManager::applyDrop(const RewardResults& drop) {
    LocalGameManager::getInstance().applyRewardsDrop(drop);
    sendDropAnalytics(drop);
}

std::optional<RewardResults> RewardManager::processDropDict(const RewardData& reward, std::string_view action,
                                                            int multiplier, CompareDictionary compareDictionary) {
    const float factor = static_cast<float>(multiplier);
    // The costs are checked before getDrop, so a refused drop uses no random numbers and changes
    // nothing.
    if (!checkRequirements(getRequirements(reward, action, factor))) {
        return std::nullopt;
    }
    RewardResults drop = getDrop(reward, action, factor, std::move(compareDictionary));
    applyDrop(drop);
    return drop;
}

// True means that the costs were met, not that something was gained. A missing action has no
// costs, so it counts as processed with an empty drop.
bool RewardManager::processDrop(const RewardData& reward, std::string_view action, int multiplier,
                                CompareDictionary compareDictionary) {
    return processDropDict(reward, action, multiplier, std::move(compareDictionary)).has_value();
}

void RewardManager::debugTraceCurrentUserState() {
    std::string line = "~~~[RewardsDebug]~~~  Current user state: ";
    // Each name here needs a checker with an amount, or currentValue throws. All but "coins" get
    // theirs from a module, so the match-3 module must have been added.
    for (const char* name : {"level", "coins", "wand", "move", "paw"}) {
        line += fmt::format("  |  {} = {}", name, getRewardItemChecker(name).currentValue());
    }
    Cc::log(line);
}

}  // namespace game::player
