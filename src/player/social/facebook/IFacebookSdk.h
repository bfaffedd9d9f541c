// The port to Facebook's SDK.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

/// Callbacks run on the main thread, in a later frame than the call. The SDK keeps a session over restarts of the game.
class IFacebookSdk {
public:
    struct AccessToken {
        std::string text;
        std::string userId;
        /// Seconds since 1970-01-01 UTC.
        int64_t expiresAt = 0;
        std::vector<std::string> permissions;
    };

    /// The default stands for an answer that has never come.
    struct Result {
        /// The network's reply, usually JSON.
        std::string raw = {};
        /// Empty when the call has succeeded or was cancelled.
        std::string error = "no answer";
        bool cancelled = false;
    };
    using Done = Delegate<void(const Result& result)>;

    enum class HttpMethod { Get, Post };

    struct AppRequest {
        std::string message;
        /// Empty lets the player choose.
        std::vector<std::string> to;
        int maxRecipients = 0;
        std::string data;
        std::string title;
    };

    struct FeedPost {
        std::string toId;
        std::string link;
        std::string linkName;
        std::string linkCaption;
        std::string linkDescription;
        std::string picture;
        std::string mediaSource = {};
    };

    struct LinkPost {
        std::string contentUrl;
        std::string title;
        std::string description;
        std::string photoUrl;
    };

    struct AppLink {
        std::string url = {};
        std::string targetUrl = {};
    };
    using LinkDone = Delegate<void(const AppLink& link)>;

    virtual ~IFacebookSdk() = default;

    virtual void init(Done done) = 0;
    virtual bool isInitialized() const = 0;

    /// Nothing while nobody is logged in.
    virtual std::optional<AccessToken> currentAccessToken() const = 0;
    virtual void refreshCurrentAccessToken(Done done) = 0;
    virtual void logInWithReadPermissions(const std::vector<std::string>& permissions, Done done) = 0;
    virtual void logInWithPublishPermissions(const std::vector<std::string>& permissions, Done done) = 0;
    virtual void logOut() = 0;

    /// A call of the Graph API. The form is a map of texts, or null.
    virtual void api(const std::string& path, HttpMethod method, const Value& form, Done done) = 0;
    virtual void appRequest(const AppRequest& request, Done done) = 0;
    virtual void feedShare(const FeedPost& post, Done done) = 0;
    virtual void shareLink(const LinkPost& post, Done done) = 0;

    virtual void activateApp() = 0;
    virtual void logPurchase(float price, const std::string& currency, const Value& parameters) = 0;
    /// The link with which the game was opened, and the one from which it was installed.
    virtual void getAppLink(LinkDone done) = 0;
    virtual void fetchDeferredAppLinkData(LinkDone done) = 0;
};

}  // namespace game::player
