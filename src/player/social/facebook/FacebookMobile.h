#pragma once

#include "player/social/SocialRequest.h"
#include "player/social/clients/LinkParams.h"
#include "player/social/facebook/IFacebookSdk.h"

namespace game::player {

/// What the game asks Facebook's SDK for. Every callback runs exactly once: an answer that doesn't come in time counts
/// as an error. Replies about people are passed on and never logged.
class FacebookMobile : public Object {
public:
    /// Gets the network's reply; empty where there is none.
    using ReplyCallback = Delegate<void(const std::string& reply)>;

    explicit FacebookMobile(IFacebookSdk& sdk) : _sdk(sdk) {}

    /// Also refreshes a token that is about to expire, and asks for the links. The SDK is initialised once in a run:
    /// a later call only calls back, at once.
    void init(const Delegate<void()>& done);
    bool isInitialized() const { return _sdk.isInitialized(); }
    void onAcivateApp();

    /// Calls back whatever the outcome. Throws std::invalid_argument for the permission to publish.
    void login(const std::vector<std::string>& permissions, const Delegate<void()>& done);
    void loginForPublish(const std::vector<std::string>& permissions, const Delegate<void()>& done);
    void logout() { _sdk.logOut(); }
    std::optional<IFacebookSdk::AccessToken> accessToken() const { return _sdk.currentAccessToken(); }
    bool isPermissionGranted(std::string_view name) const;
    bool isLoginCanceled() const { return _lastLogin.cancelled; }
    const std::string& getLastLoginError() const { return _lastLogin.error; }

    /// The reply may be the network's description of an error.
    void requestMe(const ReplyCallback& done);
    /// The first page of each list. The reply is empty after an error.
    void requestFriends(const ReplyCallback& done);
    void requestInvitableFriends(const ReplyCallback& done);
    void api(const std::string& path, IFacebookSdk::HttpMethod method, const Value& form, const ReplyCallback& done);

    void showRequestBox(const SocialRequest& request, const ReplyCallback& done);
    void feedShare(const IFacebookSdk::FeedPost& post, const ReplyCallback& done);
    void shareLink(const IFacebookSdk::LinkPost& post, const ReplyCallback& done);
    void logPurchase(float price, const std::string& currency, const Value& parameters);

    LinkParams installParams;
    LinkParams launchParams;

private:
    void onInitComplete(const Delegate<void()>& done);
    void afterInit(const Delegate<void()>& done);
    void requestFriendList(const char* name, const char* path, const ReplyCallback& done);
    IFacebookSdk::Done passingReplyTo(const ReplyCallback& done, double timeoutSeconds);

    IFacebookSdk& _sdk;
    IFacebookSdk::Result _lastLogin{.error = ""};
};

}  // namespace game::player
