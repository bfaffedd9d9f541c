/*
 * Holds the one user record in memory and hands the same map to its modules, so that a change by
 * either side ends up in what is saved. Changes only set a mark; the next processorFlush() writes
 * the record and clears it. Nothing is written before setUser() has accepted a map or after
 * reset(). Purchases check the coins, roll the drop, take the price and grant the fixed rewards,
 * in that order, and end in a flush.
 */
#include "player/offline/LocalUserProcessor.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "platform/util/DictionaryUtils.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/creditPurchase.h"
#include "player/farm/Farm.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/paidRewardIds.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"
#include "player/rewards/isFarmItem.h"
#include "shell/Repository.h"

namespace game::player {

namespace {

// Used twice: for the keys taken from replies, and through getUserUpdateField() for those that a
// sync diff may change. A key added here is accepted from both.
constexpr std::string_view OWN_UPDATE_FIELDS[] = {
    "currency", "tutorial", "analyticsFlags", CREDITED_PAYMENTS_KEY, PAID_REWARD_IDS_KEY, LocalSyncProcessor::AGREED};

}  // namespace

LocalUserProcessor& LocalUserProcessor::instance() {
    return context::AppContext::get<LocalUserProcessor>();
}

// A record that is not a map leaves the previous one in place, along with the loaded state. The
// modules are told last, once _user is the new map.
void LocalUserProcessor::setUser(const Value& user) {
    if (!user.isMap()) {
        Cc::errorch("LocalProcessor", "The user record is not a map and is ignored");
        return;
    }
    _user = user;
    _isLoaded = true;
    forEachModule([&](ILocalUserModule& module) { module.setUser(_user); });
}

void LocalUserProcessor::updateFromResponse(Value& updatedData, bool /*isLocal*/) {
    if (!_isLoaded) {
        Cc::log("LocalUserProcessor updateFromResponse but User not setted!");
        return;
    }
    // The modules read the reply before the own fields are taken from it. The loop below marks
    // only the own fields, so a module has to call userChanged() for what it takes itself.
    forEachModule([&](ILocalUserModule& module) { module.fromResponse(updatedData); });
    for (const std::string_view key : OWN_UPDATE_FIELDS) {
        // The compound assignment keeps an earlier mark when this key brings nothing, and it calls
        // takeEntry() for every key, which a short-circuiting || would not.
        _isUserChanged |= takeEntry(updatedData, key, _user);
    }
}

void LocalUserProcessor::updateSavedUser(Value& user) {
    forEachModule([&](ILocalUserModule& module) { module.updateSavedUser(user); });
}

// Even a forced flush writes nothing without a loaded record, since the empty initial map would
// replace the saved player.
void LocalUserProcessor::processorFlush(bool immediately) {
    if (_isLoaded && (immediately || _isUserChanged)) {
        shell::Repository::getInstance()->localDataUtil().updateSavedResponse(STORE_KEY, _user);
        _isUserChanged = false;
    }
}

void LocalUserProcessor::addCommonDataToEmulatedResponse(Value& response) {
    // The reply gets a copy, so that coins added later don't change a reply already handed out,
    // nor the reply's reader the record.
    response.set("currency", DictionaryUtils::clone(getCurrency()));
    forEachModule([&](ILocalUserModule& module) { module.addCommonDataToEmulatedResponse(response); });
}

void LocalUserProcessor::updateParam(std::string_view paramName, const Value& value) {
    _user.set(paramName, value);
    userChanged();
}

// The result holds views and not strings, so the field names of the modules have to outlive it.
std::vector<std::string_view> LocalUserProcessor::getUserUpdateField() const {
    std::vector<std::string_view> fields(std::begin(OWN_UPDATE_FIELDS), std::end(OWN_UPDATE_FIELDS));
    forEachModule([&](const ILocalUserModule& module) {
        std::ranges::copy(module.getUpdateFields(), std::back_inserter(fields));
    });
    return fields;
}

// The handle shares the record's map: what addCoins() and setStars() change through it needs no
// writing back, only userChanged().
Value LocalUserProcessor::getCurrency() {
    return mapAt(_user, "currency");
}

// A negative count takes coins away, which is how buyBillingItem() charges the price. There is no
// check against the balance here, so the caller makes it.
void LocalUserProcessor::addCoins(int count) {
    addToCount(getCurrency(), "coins", count);
    userChanged();
}

void LocalUserProcessor::setStars(int count) {
    getCurrency().set("stars", count);
    userChanged();
}

void LocalUserProcessor::applyRewardsDrop(const RewardResults& rewardDrop) {
    for (const RewardResult& result : rewardDrop) {
        const bool isCoins = result.itemName == "coins" || result.itemName == "coin_one";
        // The name alone is not enough: the item must also be of the base user type. Several coin
        // results in one drop are added one by one.
        if (isCoins && RewardManager::getInstance().getRewardItemType(result.itemName) == RewardItemType::BaseUser) {
            addCoins(result.quantity);
        }
    }
    forEachModule([&](ILocalUserModule& module) { module.applyRewardsDrop(rewardDrop); });
}

void LocalUserProcessor::applyRewards(std::span<const Reward> rewards) {
    for (const Reward& reward : rewards) {
        if (reward.name == "coins") {
            addCoins(reward.countPlusExtras());
        }
    }
    forEachModule([&](ILocalUserModule& module) { module.moduleApplyRewards(rewards); });
    // Not forced, so it depends on the marks set above, and an open hold of LocalGameManager
    // postpones it.
    LocalGameManager::getInstance().flush();
}

std::optional<RewardResults> LocalUserProcessor::buyBillingItem(std::string_view itemName) {
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById(itemName);
    if (!item) {
        Cc::logch("LocalShopProcessor", fmt::format("Billing item with name {} doesn't exists", itemName));
        return {};
    }
    // Having exactly the price is enough: 900 coins buy an item for 900, and 899 don't. Nothing
    // has been changed up to here.
    if (item->isRealPayment() || getCurrency()["coins"].asDouble() < item->price()) {
        return {};
    }
    // The drop comes first: it may have costs of its own that the player can't pay, and the save in applyRewards() then
    // holds the whole purchase.
    std::optional<RewardResults> dropped = RewardResults();
    // Without a "buy" action the result stays an empty list, which still counts as success. Only a
    // drop that returns nothing stops the purchase.
    if (item->reward().hasAction("buy")) {
        dropped = RewardManager::getInstance().processDropDict(item->reward(), "buy");
    }
    if (dropped) {
        // Charged before applyRewards(), whose flush then saves the price and the goods together.
        addCoins(toInt(-item->price()));
        if (std::ranges::any_of(*dropped, &isFarmItem)) {
            Farm::getInstance().incrementSync();  // "user.sync" doesn't carry the farm
        }
        applyRewards(item->rewards());
    }
    return dropped;
}

void LocalUserProcessor::updateEvent(const Value& event) {
    if (!_user["events"].isList()) {
        _user.set("events", Value::list());
    }
    // Fetched after the check above, so that this is the list that the record holds, also when it
    // has just been made.
    Value events = _user.edit("events");
    if (const int index = getEventIndexByName(event["name"].asString()); index < 0) {
        events.append(event);
    } else {
        events.editItems()[static_cast<size_t>(index)] = event;
    }
    userChanged();
}

// The first match counts. The index is valid only until the list changes, so updateEvent() uses it
// at once.
int LocalUserProcessor::getEventIndexByName(std::string_view eventName) const {
    const ValueList& events = _user["events"].items();
    const auto found = std::ranges::find_if(events, [&](const Value& event) { return event["name"] == eventName; });
    return found == events.end() ? -1 : static_cast<int>(found - events.begin());
}

}  // namespace game::player
