#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/events/EventDispatcher.h"
#include "player/social/SocialRequest.h"
#include "player/social/posts/PostingItem.h"

namespace game::player {

/// The operations in which social networks differ. Each network's client implements them; the game calls them on the
/// SocialApi, which passes them to the client of the chosen network. Results arrive as SocialEvents.
class ISocialApi {
public:
    /// The values of getLastLoginError().
    static constexpr const char* ERROR_LOGIN_CANCELED = "error_login_canceled";
    static constexpr const char* ERROR_LOGIN_FACEBOOK = "error_login_facebook_error";

    virtual ~ISocialApi() = default;

    // The network.

    /// One of NetworkCodes. On a phone it is "mobile" until the player has logged in.
    virtual std::string network() const = 0;
    /// The chosen network, whether or not the player is logged in.
    virtual std::string networkCode() const = 0;
    /// The address of the picture for a user without a photo.
    virtual std::string defaultAvatar() const = 0;
    /// The id with the network's translated label before it, for the settings.
    virtual std::string getLocalizedId(std::string_view keyPrefix, std::string_view id) const = 0;
    virtual bool showVisaIcons() const = 0;
    virtual bool isAllowedAppRate() const = 0;

    // The login. Screens log in and out through SocialNetworkConnectManager.

    virtual void login() = 0;
    virtual void cancelLogin() = 0;
    virtual void logout() = 0;
    /// Restores a login that the SDK has kept from an earlier run. Returns whether there is one to check.
    virtual bool checkAutoLogin() = 0;
    virtual bool isLoginingIn() const = 0;
    virtual bool isLoginedIn() const = 0;
    /// Empty unless the last login was cancelled or has failed.
    virtual std::string getLastLoginError() const = 0;
    /// Both are empty before a login.
    virtual std::string currentUserId() const = 0;
    virtual std::string accessToken() const = 0;

    // Permissions.

    virtual bool havePermission(std::string_view name) const = 0;
    /// SocialEvent::PERMISSION_SUCCESS follows.
    virtual void getPermission(const std::vector<std::string>& names) = 0;
    virtual bool isAllowedToAskPublishPermission() const = 0;

    // Requests and posts.

    virtual bool haveFriends() const = 0;
    /// The most recipients that one request may have.
    virtual int requestFriendsLimit() const = 0;
    virtual bool isAllowedMultiUserRequests() const = 0;
    virtual void showRequestBox(const Ref<SocialRequest>& request) = 0;
    virtual void showInviteBox() = 0;
    /// Posts on the wall of `ownerId`, or on the player's if that is empty. POST_SUCCESS or POST_CANCELED follows.
    virtual void wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId = {}) = 0;
    virtual void postStory(const Story& story) = 0;

    // The network's own statistics.

    virtual void onAcivateApp() = 0;
    /// Reports the links with which the game was installed and opened to the server and the trackers.
    virtual void requestInstallParams() = 0;
    virtual void logPurchase(float price, const std::string& currency, const Value& parameters) = 0;
};

}  // namespace game::player
