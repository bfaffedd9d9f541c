#pragma once

#include "player/social/ISocialApi.h"

namespace game::player {

class SocialEvent;

/// The client that needs no network: a stand-alone player who is always logged in, and whose requests and posts fail.
/// Web builds run on it under their network's code, and the phones' clients inherit its defaults.
class DevApi : public Object, public ISocialApi {
public:
    /// The client of a web build. A code that is no web network's gives "DEV".
    static Ref<DevApi> forWebNetwork(std::string_view code);

    explicit DevApi(std::string networkName) : _networkName(std::move(networkName)) {}

    /// Starts the client. Its SocialEvents go to the dispatcher, which outlives it.
    virtual void configure(events::EventDispatcher& dispatcher);
    /// From now on, answers of the network change nothing.
    void dispose() override { _dispatcher = nullptr; }

    std::string network() const override { return _networkName; }
    std::string networkCode() const override { return _networkName; }
    std::string defaultAvatar() const override;
    std::string getLocalizedId(std::string_view keyPrefix, std::string_view id) const override;
    bool showVisaIcons() const override { return true; }
    bool isAllowedAppRate() const override { return false; }

    void login() override {}
    void cancelLogin() override {}
    void logout() override {}
    bool checkAutoLogin() override { return false; }
    bool isLoginingIn() const override { return false; }
    bool isLoginedIn() const override { return true; }
    std::string getLastLoginError() const override { return {}; }
    std::string currentUserId() const override { return {}; }
    std::string accessToken() const override { return {}; }

    bool havePermission(std::string_view /*name*/) const override { return true; }
    void getPermission(const std::vector<std::string>& /*names*/) override {}
    bool isAllowedToAskPublishPermission() const override { return false; }

    bool haveFriends() const override;
    int requestFriendsLimit() const override { return 0; }
    bool isAllowedMultiUserRequests() const override { return true; }
    void showRequestBox(const Ref<SocialRequest>& request) override;
    void showInviteBox() override {}
    void wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) override;
    void postStory(const Story& /*story*/) override {}

    void onAcivateApp() override {}
    void requestInstallParams() override {}
    void logPurchase(float /*price*/, const std::string& /*currency*/, const Value& /*parameters*/) override {}

protected:
    /// Dispatches a SocialEvent, unless the client is disposed.
    void announce(events::EventOf<SocialEvent> type) const;
    void announcePost(bool published) const;

    /// Null before configure() and after dispose().
    events::EventDispatcher* _dispatcher = nullptr;

private:
    std::string _networkName;
};

}  // namespace game::player
