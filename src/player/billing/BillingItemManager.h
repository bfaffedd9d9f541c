#pragma once

#include <string_view>
#include <vector>

#include "player/billing/BillingItem.h"

namespace game::player {

/// The shop's catalogue: the list "billingItems" of the game configuration. Look-ups answer null, or an empty list,
/// for what it lacks; lists are in the catalogue's order. Items stay valid for their holders over a new parse().
class BillingItemManager : public Object {
public:
    using Items = std::vector<Ref<BillingItem>>;

    static constexpr const char* UNLIMITED_LIVES_OFFER = "unlimited_lives_offer_1";

    static BillingItemManager& getInstance();

    /// Replaces the catalogue. Throws std::invalid_argument for a malformed item, and then changes nothing.
    void parse(const Value& catalogue);

    /// The item of this name; if two items have it, the later one.
    Ref<BillingItem> getItemById(std::string_view name) const;

    // Selections for a player: the items for the A/B group and the price group, or else those for any A/B group, for
    // any price group, or for everybody.

    Items getShopCoins(int testAB, int profileGroup, BillingItem::ShopType type) const;
    /// The first item whose name contains the offer's.
    Ref<BillingItem> getOfferByName(std::string_view offerName, int testAB, int profileGroup) const;
    Ref<BillingItem> getBonusLocationOffer(int testAB, int profileGroup) const {
        return getOfferByName("bonus_location_offer_1", testAB, profileGroup);
    }
    Ref<BillingItem> getUnlimitedLivesOffer(int testAB, int profileGroup) const {
        return getOfferByName(UNLIMITED_LIVES_OFFER, testAB, profileGroup);
    }

    // Items with fixed names.

    Ref<BillingItem> getNewPayerPromotionOffer() const { return getItemById("new_payer_promotion"); }
    Ref<BillingItem> getLifeResporeItem() const { return getItemById("l_restoreLife_1"); }
    Ref<BillingItem> getBonusLocationCoinsOffer() const { return getItemById("bonus_location_offer_1_coins"); }
    Ref<BillingItem> getUnlimitedLivesCoinsOffer() const { return getItemById("unlimited_lives_offer_1_coins"); }
    Ref<BillingItem> getSmallLootbox() const { return getItemById("lootbox_small"); }
    Items getLootboxes() const { return existing({"lootbox_small", "lootbox_medium", "lootbox_big"}); }
    Items getVideoShopCoins() const { return existing({"c_coins_video"}); }

    Items getLivesVideoInfo() const;
    /// The items whose name contains either text.
    Items getBonusMovesInfo(std::string_view lot1, std::string_view lot2) const;
    /// The first item whose "buy" action grants this reward.
    Ref<BillingItem> getBillingItemByDrop(std::string_view rewardName) const;
    /// The products of the store.
    Items getBillingItemsForRealPayments() const;

private:
    Items existing(std::initializer_list<std::string_view> names) const;
    template <class Test>
    Items itemsWhere(Test test) const;

    OrderedMap<std::string, Ref<BillingItem>> _itemList;
    Items _shopItemList;
};

}  // namespace game::player
