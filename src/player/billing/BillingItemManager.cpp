/*
 * Keeps the billing items in two forms: a map from name to item for look-ups, and a list of those
 * with a shop type for the shop. One parse() fills both with the same objects, so a name look-up
 * and a shop selection can hand out the same item. The other queries filter the map, and those
 * made for a player then narrow the result to one pair of test group and price group.
 */
#include "player/billing/BillingItemManager.h"

#include <algorithm>

#include "platform/context/AppContext.h"
#include "player/rewards/RewardManager.h"

namespace game::player {

namespace {

using Items = BillingItemManager::Items;

bool nameContains(const BillingItem& item, std::string_view text) {
    return item.nameItem().find(text) != std::string::npos;
}

Items selectForPlayer(const Items& items, int testAB, int profileGroup) {
    // The pairs go from the most specific to the most general, and the first with a match wins
    // alone: for groups 2 and 5, one item marked (2, 5) hides those marked (0, 5), (2, 0) and (0,
    // 0).
    const std::pair<int, int> passes[] = {{testAB, profileGroup}, {0, profileGroup}, {testAB, 0}, {0, 0}};
    Items selected;
    for (const std::pair<int, int>& groups : passes) {
        std::ranges::copy_if(items, std::back_inserter(selected), [&](const Ref<BillingItem>& item) {
            return std::pair(item->testAB(), item->profileGroup()) == groups;
        });
        if (!selected.empty()) {
            break;
        }
    }
    return selected;
}

Ref<BillingItem> firstOrNull(const Items& items) {
    return items.empty() ? nullptr : items.front();
}

}  // namespace

BillingItemManager& BillingItemManager::getInstance() {
    return context::AppContext::get<BillingItemManager>();
}

void BillingItemManager::parse(const Value& catalogue) {
    // The items are built before a member is touched, so an exception from a bad record leaves the
    // old catalogue in place.
    Items items;
    for (const Value& record : catalogue.items()) {
        items.push_back(make<BillingItem>(record));
    }
    _itemList.clear();
    for (const Ref<BillingItem>& item : items) {
        _itemList.set(item->nameItem(), item);
    }
    // The map has taken the items by now, so those without a shop type stay reachable by name.
    std::erase_if(items, [](const Ref<BillingItem>& item) { return item->type() == BillingItem::ShopType::None; });
    _shopItemList = std::move(items);
}

Ref<BillingItem> BillingItemManager::getItemById(std::string_view name) const {
    const Ref<BillingItem>* found = _itemList.find(name);
    return found ? *found : nullptr;
}

template <class Test>
Items BillingItemManager::itemsWhere(Test test) const {
    Items items;
    for (const auto& [name, item] : _itemList) {
        if (test(*item)) {
            items.push_back(item);
        }
    }
    return items;
}

Items BillingItemManager::existing(std::initializer_list<std::string_view> names) const {
    Items items;
    for (const std::string_view name : names) {
        // Names the catalogue lacks are skipped, so the result can be shorter than the list of
        // names.
        if (Ref<BillingItem> item = getItemById(name)) {
            items.push_back(std::move(item));
        }
    }
    return items;
}

Items BillingItemManager::getShopCoins(int testAB, int profileGroup, BillingItem::ShopType type) const {
    Items listed = _shopItemList;
    // The type is filtered before the groups: otherwise an item of another type could win a more
    // specific pass and leave this type with nothing.
    std::erase_if(listed, [type](const Ref<BillingItem>& item) { return item->type() != type; });
    return selectForPlayer(listed, testAB, profileGroup);
}

Ref<BillingItem> BillingItemManager::getOfferByName(std::string_view offerName, int testAB, int profileGroup) const {
    const Items offers = itemsWhere([&](const BillingItem& item) { return nameContains(item, offerName); });
    return firstOrNull(selectForPlayer(offers, testAB, profileGroup));
}

Items BillingItemManager::getLivesVideoInfo() const {
    return itemsWhere([](const BillingItem& item) { return nameContains(item, "lives_video"); });
}

Items BillingItemManager::getBonusMovesInfo(std::string_view lot1, std::string_view lot2) const {
    return itemsWhere([&](const BillingItem& item) { return nameContains(item, lot1) || nameContains(item, lot2); });
}

Ref<BillingItem> BillingItemManager::getBillingItemByDrop(std::string_view rewardName) const {
    return firstOrNull(itemsWhere([&](const BillingItem& item) {
        return RewardManager::existReward(item.reward(), RewardAction::BUY, rewardName);
    }));
}

Items BillingItemManager::getBillingItemsForRealPayments() const {
    return itemsWhere([](const BillingItem& item) { return item.priceFb() > 0; });
}

}  // namespace game::player
