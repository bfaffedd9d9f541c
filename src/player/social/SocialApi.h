// The game's one door to social networks and, because web networks take payments themselves, to the store.
#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "net/Method.h"
#include "platform/events/EventDispatcher.h"
#include "player/billing/BillingItem.h"
#include "player/social/OrderEvent.h"
#include "player/store/StoreProduct.h"

namespace game::player {

/// What a friends list is opened for.
struct FriendsRequest {
    std::string reference;
    std::string giftId = {};
    std::string requestId = {};
};

/// Dispatches OrderEvents, and Event::COMPLETE or Event::ERROR when initBilling() has come to an end.
class SocialApi : public events::EventDispatcher {
public:
    static constexpr const char* SOCIAL_CONNECT = "socialConnect";  ///< the player has logged in to a network
    static constexpr const char* POST_SUCCESS = "postSuccess";
    static constexpr const char* POST_CANCELED = "postCanceled";

    static SocialApi& getInstance();

    void construct() override;

    // The network: SocialApi.cpp.

    /// "mobile" until the player has logged in, then the network's code.
    std::string network() const;
    /// The chosen network, such as "FB".
    std::string networkCode() const;
    /// Both are empty before a login.
    std::string currentUserId() const;
    std::string accessToken() const;
    bool checkAutoLogin();
    void onAcivateApp();

    bool openFriendListDialog(const FriendsRequest& request);
    /// Posts the text with the picture of a best result. POST_SUCCESS or POST_CANCELED follows.
    void postBestResult(std::string_view textId, std::string_view reference);

    // The store: SocialApiBilling.cpp.

    /// Gives the store the catalogue's real-money items. To be called once the user is loaded, because payments that
    /// an earlier run has left unfinished are credited from here on.
    void initBilling();
    bool isBillingReady() const;
    bool isBillingSupported() const { return true; }
    BillingItemPriceData getBillingItemPriceData(const BillingItem& item) const;

    /// Starts the payment. OrderEvents tell how it goes.
    void showOrderBox(const std::string& item);
    /// The items that are paid for and not yet credited. Payments for items that the catalogue lacks are dropped.
    std::vector<Ref<BillingItem>> getNotFinishedItems();

    // Only web networks have a use for these.

    void getPayerPromotion(std::string_view /*item*/) {}
    void confirmOrder(std::string_view /*item*/) {}
    Ref<net::Method> createShopCheckPaymentMethod(const std::string& signedRequest) const;

private:
    void forwardBillingEvent(events::Event& event);
    void onSuccesBuy(const std::string& item, const StoreProduct& product);
    void onFailBuy(const std::string& item, std::string_view reason);
    void productVerificated(const std::string& item, const StoreProduct& product, const Value& reply);

    std::set<std::string> _itemsUnderVerification;
};

}  // namespace game::player
