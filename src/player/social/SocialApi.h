// The game's one door to social networks and, because web networks take payments themselves, to the store.
#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "net/Method.h"
#include "platform/events/EventDispatcher.h"
#include "player/billing/BillingItem.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/social/ISocialApi.h"
#include "player/social/NetworkCodes.h"
#include "player/social/OrderEvent.h"
#include "player/social/SocialEvent.h"
#include "player/social/clients/DevApi.h"
#include "player/store/StoreProduct.h"

namespace game::player {

/// Owns the client of the chosen network and replaces it when the player switches, so listeners and callers never
/// notice the change. A phone has FbMobileApi or OkMobileApi, a web build a DevApi.
///
/// Dispatches SocialEvents, OrderEvents, and Event::COMPLETE or Event::ERROR when initBilling() has come to an end.
class SocialApi : public events::EventDispatcher, public ISocialApi {
public:
    static SocialApi& getInstance();

    void construct() override;
    void dispose() override { _api->dispose(); }

    // The choice of the network.

    /// Makes the client for the "network" of the start parameters, or of the saved reply that holds them.
    void configure(const Value& config);
    /// Ends the present client, and configures this one in its place.
    void useClient(Ref<DevApi> api);
    /// Logs out and makes the other network's client; the choice is saved. NETWORK_SWITCHED follows.
    void switchNetwork(const std::string& code);
    /// Whether a player who logs in has to choose: both networks are common in the region or among those who play in
    /// this language, or were used on this device.
    bool knowsSeveralNetworks() const;
    /// For developers: authorises at Odnoklassniki through another address. Does nothing on other networks.
    void debugAuthWithCustomURL(const std::string& url);

    // ISocialApi.

    std::string network() const override { return _api->network(); }
    std::string networkCode() const override { return _api->networkCode(); }
    std::string defaultAvatar() const override { return _api->defaultAvatar(); }
    std::string getLocalizedId(std::string_view keyPrefix, std::string_view id) const override;
    bool showVisaIcons() const override { return _api->showVisaIcons(); }
    bool isAllowedAppRate() const override { return _api->isAllowedAppRate(); }

    void login() override { client()->login(); }
    void cancelLogin() override { client()->cancelLogin(); }
    void logout() override { client()->logout(); }
    bool checkAutoLogin() override { return client()->checkAutoLogin(); }
    bool isLoginingIn() const override { return _api->isLoginingIn(); }
    bool isLoginedIn() const override { return _api->isLoginedIn(); }
    std::string getLastLoginError() const override { return _api->getLastLoginError(); }
    std::string currentUserId() const override { return _api->currentUserId(); }
    std::string accessToken() const override { return _api->accessToken(); }

    bool havePermission(std::string_view name) const override { return _api->havePermission(name); }
    void getPermission(const std::vector<std::string>& names) override { _api->getPermission(names); }
    bool isAllowedToAskPublishPermission() const override { return _api->isAllowedToAskPublishPermission(); }

    bool haveFriends() const override { return _api->haveFriends(); }
    int requestFriendsLimit() const override { return _api->requestFriendsLimit(); }
    bool isAllowedMultiUserRequests() const override { return _api->isAllowedMultiUserRequests(); }
    void showRequestBox(const Ref<SocialRequest>& request) override;
    void showInviteBox() override;
    void wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId = {}) override;
    void postStory(const Story& story) override { client()->postStory(story); }

    void onAcivateApp() override { _api->onAcivateApp(); }
    void requestInstallParams() override { _api->requestInstallParams(); }
    void logPurchase(float price, const std::string& currency, const Value& parameters) override;

    // Friends, who are known from the login on.

    /// At most `count` friends; all of them for 0 or less.
    shell::SocialUsers getAllFriendsInfo(int count) const;
    /// The friends who play the game, their ids, and the friends who don't play.
    shell::SocialUsers getAppFriendsInfo() const;
    std::vector<std::string> getAppFriends() const;
    shell::SocialUsers getNotAppFriendsInfo() const;
    /// Null for an id that is not a friend's.
    Ref<shell::SocialUser> getFriendInfo(std::string_view id) const;
    /// The addresses of the photos of at most `max` friends.
    std::vector<std::string> getFriendsUrls(int max) const;
    /// The game itself, as the sender of mail that comes from no friend.
    shell::SocialUser adminSocialProfile() const;

    /// Opens the game's friends list, after a login if one is needed. The callback of the parameters runs when the list
    /// has closed, when the login is declined, or at once when such a list is open. Offline only the connection dialog
    /// opens.
    void openFriendListDialog(const Ref<FriendsListParams>& params);
    /// Fills in the text and the reference of a request that is sent from the friends list.
    void updateSocialRequestByFriendsListParams(const Ref<FriendsListParams>& params, SocialRequest& request);

    // The same on every network that the game has.

    /// False without an address to open.
    bool showPrivacyPolicy() const;
    /// No network looks up strangers; getFriendInfo() knows the friends.
    shell::SocialUsers getUsersInfo(const std::vector<std::string>& /*ids*/) const { return {}; }
    /// The permissions to ask for beyond those of the login.
    std::vector<std::string> getRequiredAdditionalPermissions() const { return {}; }
    /// The address of the picture of a post about a best result.
    std::string bestResultAttachment() const;

    // The store: SocialApiBilling.cpp.

    /// Gives the store the catalogue's real-money items. To be called once the user is loaded, because payments that
    /// an earlier run has left unfinished are credited from here on.
    void initBilling();
    bool isBillingReady() const;
    bool isBillingSupported() const { return true; }
    BillingItemPriceData getBillingItemPriceData(const BillingItem& item) const;

    /// Starts the payment. OrderEvents tell how it goes.
    void showOrderBox(const std::string& item);
    /// Asks the server again about the payments that it hasn't confirmed.
    void verifyPendingPayments();
    /// The items that are paid for and not yet credited. A payment for an item that the catalogue lacks stays
    /// pending in the store.
    std::vector<Ref<BillingItem>> getNotFinishedItems();

    // Only web networks have a use for these.

    void getPayerPromotion(std::string_view /*item*/) { toNativeWindow(); }
    void showFreeCoinsBox() {}
    void mobileWidgetVisible(bool /*visible*/) {}
    bool hasInBookmarks() const;
    void addToBookmarks() {}
    void confirmOrder(std::string_view /*item*/) {}
    Ref<net::Method> createShopCheckPaymentMethod(const std::string& signedRequest) const;

private:
    /// Keeps the client alive during a call whose events may lead to a switch of the network.
    Ref<DevApi> client() const { return _api; }
    void onInitCompleted(events::Event& event);
    void openFriendListDialogRetry(const Ref<FriendsListParams>& params);
    void toNativeWindow();

    void forwardBillingEvent(events::Event& event);
    void onSuccesBuy(const std::string& item, const StoreProduct& product);
    void onFailBuy(const std::string& item, std::string_view reason);
    void productVerificated(const std::string& item, const StoreProduct& product, const Value& reply);
    void reportPayment(const std::string& item, const StoreProduct& product);

    Ref<DevApi> _api = make<DevApi>(NetworkCodes::DEV);
    bool _isSwitchingNetwork = false;
    std::set<std::string> _itemsUnderVerification;
};

}  // namespace game::player
