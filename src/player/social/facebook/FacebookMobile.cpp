/*
 * Wraps the calls to Facebook's SDK and turns their results into plain callbacks. init() goes
 * through onInitComplete(), which may refresh the token, to afterInit(), which calls back and then
 * fetches the links into launchParams and installParams. The requests and boxes hand on the reply
 * text by way of passingReplyTo(), while the friend lists blank it after an error. A login leaves
 * its outcome in _lastLogin, to be read from inside the callback. The session itself is not copied
 * here: accessToken() asks the SDK each time.
 */
#include "player/social/facebook/FacebookMobile.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"
#include "player/social/replyTexts.h"
#include "player/stand_in/answerOnce.h"
#include "player/time/TimeUtil.h"

namespace game::player {

namespace {

using SdkResult = IFacebookSdk::Result;

constexpr const char* PUBLISH_ACTIONS = "publish_actions";
constexpr const char* ME_PATH =
    "/me?fields=id,name,birthday,picture.width(100).height(100),gender,first_name,last_name,link,timezone,"
    "updated_time,verified,locale,currency";
constexpr const char* FRIENDS_PATH =
    "/me/friends?fields=installed,id,first_name,last_name,picture.width(100).height(100)&limit=500";
constexpr const char* INVITABLE_FRIENDS_PATH =
    "/me/invitable_friends?fields=id,first_name,last_name,picture.width(100).height(100)&limit=500";

template <class... Args>
void logFacebook(fmt::format_string<Args...> format, Args&&... args) {
    Cc::log("[FacebookMobile] :: " + fmt::format(format, std::forward<Args>(args)...));
}

bool checkAccessTokenExpire(const IFacebookSdk::AccessToken& token) {
    // An expired token gives a negative number, which is below a day as well, so it is refreshed
    // like one with an hour left.
    const int64_t secondsLeft = token.expiresAt - toInt64(TimeUtil::localTimeSeconds());
    const bool expires = secondsLeft < TimeUtil::SECONDS_IN_DAY;
    logFacebook("checkAccessTokenExpire :: secToExpire = {}, [about to ] expired = {}", secondsLeft,
                expires ? "True" : "False");
    return expires;
}

/// The store's referrer stands in for a link that Facebook doesn't know.
std::string addressOf(const IFacebookSdk::AppLink& link, const char* whenEmpty) {
    // The link's own address goes before its target address, and the install referrer is used only
    // if both are empty.
    if (!link.url.empty() || !link.targetUrl.empty()) {
        return link.url.empty() ? link.targetUrl : link.url;
    }
    Cc::log(whenEmpty);
    return engine::Engine::current().device().installReferrer;
}

}  // namespace

void FacebookMobile::init(const Delegate<void()>& done) {
    logFacebook("init");
    // A repeated call skips the token check and does not ask for the links again.
    if (isInitialized()) {
        logFacebook("Already initialized");
        done();
        return;
    }
    // The result is not looked at, so a failure or a timeout goes on as well. What the SDK then
    // reports about itself and its token decides the next steps.
    _sdk.init(answerOnce<SdkResult>(this, SERVICE_TIMEOUT, [this, done](const SdkResult&) { onInitComplete(done); }));
}

void FacebookMobile::onInitComplete(const Delegate<void()>& done) {
    const std::optional<IFacebookSdk::AccessToken> token = accessToken();
    logFacebook("onInitComplete :: isLoggedIn = {}, isInitialized = {}", token.has_value(), isInitialized());
    // Without a token there is nothing to refresh, and one with at least a day left is kept.
    if (!token || !checkAccessTokenExpire(*token)) {
        afterInit(done);
        return;
    }
    // A failed refresh does not stop the start: afterInit() runs either way, and the callers see
    // whatever token the SDK then holds.
    _sdk.refreshCurrentAccessToken(answerOnce<SdkResult>(this, SERVICE_TIMEOUT, [this, done](const SdkResult&) {
        logFacebook("refreshTokenCallback :: isLoggedIn = {}", accessToken().has_value());
        afterInit(done);
    }));
}

void FacebookMobile::afterInit(const Delegate<void()>& done) {
    using AppLink = IFacebookSdk::AppLink;
    // The caller goes on first and does not wait for the links. These have no time limit, unlike
    // the other requests, so a link that comes late is still received.
    done();
    onAcivateApp();
    _sdk.getAppLink(IFacebookSdk::LinkDone::closure(this, [this](const AppLink& link) {
        launchParams.receive(addressOf(link, "FB app link empty, try to get from google play"));
    }));
    _sdk.fetchDeferredAppLinkData(IFacebookSdk::LinkDone::closure(this, [this](const AppLink& link) {
        installParams.receive(addressOf(link, "FB install ref empty, try to get from google play"));
    }));
}

void FacebookMobile::onAcivateApp() {
    // This can also be called from outside, at a time when the SDK is not ready yet; the call is
    // then dropped.
    if (isInitialized()) {
        _sdk.activateApp();
    }
}

void FacebookMobile::login(const std::vector<std::string>& permissions, const Delegate<void()>& done) {
    logFacebook("login :: list listPermissions = {}", joinIds(permissions));
    // Checked before any state changes, so a refused call leaves the outcome of the last login as
    // it was.
    if (std::ranges::count(permissions, PUBLISH_ACTIONS) > 0) {
        throw std::invalid_argument(
            "ERROR! you can't pass 'publish_actions' into login(), use loginForPublish() instead");
    }
    // Clears the earlier outcome, so that an old cancellation or error is not reported while the
    // box is open.
    _lastLogin = {.error = ""};
    _sdk.logInWithReadPermissions(
        permissions, answerOnce<SdkResult>(this, SERVICE_BOX_TIMEOUT, [this, done](const SdkResult& result) {
            logFacebook("onLoginComplete :: cancelled = {}, error = {}", result.cancelled, result.error);
            // Stored before the callback, which may ask isLoginCanceled() or getLastLoginError().
            _lastLogin = result;
            done();
        }));
}

void FacebookMobile::loginForPublish(const std::vector<std::string>& permissions, const Delegate<void()>& done) {
    logFacebook("loginForPublish :: list listPermissions = {}", joinIds(permissions));
    // The outcome is only logged and _lastLogin stays untouched. Whether the player agreed shows
    // in isPermissionGranted().
    _sdk.logInWithPublishPermissions(
        permissions, answerOnce<SdkResult>(this, SERVICE_BOX_TIMEOUT, [done](const SdkResult& result) {
            logFacebook("onLoginForPublishComplete :: cancelled = {}, error = {}", result.cancelled, result.error);
            done();
        }));
}

bool FacebookMobile::isPermissionGranted(std::string_view name) const {
    const std::optional<IFacebookSdk::AccessToken> token = accessToken();
    return token && std::ranges::count(token->permissions, name) > 0;
}

IFacebookSdk::Done FacebookMobile::passingReplyTo(const ReplyCallback& done, double timeoutSeconds) {
    // Only the raw text is passed on. A caller learns of an error from that text, or from its
    // being empty.
    return answerOnce<SdkResult>(this, timeoutSeconds, [done](const SdkResult& result) { done(result.raw); });
}

void FacebookMobile::requestMe(const ReplyCallback& done) {
    logFacebook("requestMe");
    _sdk.api(ME_PATH, IFacebookSdk::HttpMethod::Get, {}, passingReplyTo(done, SERVICE_TIMEOUT));
}

void FacebookMobile::requestFriends(const ReplyCallback& done) {
    requestFriendList("requestFriends", FRIENDS_PATH, done);
}

void FacebookMobile::requestInvitableFriends(const ReplyCallback& done) {
    requestFriendList("requestInvitableFriends", INVITABLE_FRIENDS_PATH, done);
}

void FacebookMobile::requestFriendList(const char* name, const char* path, const ReplyCallback& done) {
    logFacebook("{}", name);
    _sdk.api(path, IFacebookSdk::HttpMethod::Get, {},
             answerOnce<SdkResult>(this, SERVICE_TIMEOUT, [name, done](const SdkResult& result) {
                 logFacebook("{} :: isError = {}", name, result.error);
                 // After an error the raw text may describe the error; blanking it keeps a caller
                 // from reading it as a list.
                 done(result.error.empty() ? result.raw : "");
             }));
}

void FacebookMobile::api(const std::string& path, IFacebookSdk::HttpMethod method, const Value& form,
                         const ReplyCallback& done) {
    logFacebook("api :: {}", path);
    _sdk.api(path, method, form, passingReplyTo(done, SERVICE_TIMEOUT));
}

void FacebookMobile::showRequestBox(const SocialRequest& request, const ReplyCallback& done) {
    logFacebook("showRequestBox, fbRef={}", request.reference);
    const std::string userId = accessToken() ? accessToken()->userId : "";
    // writeJson() adds the quotes and escapes the text, and the doubled braces print as single
    // ones. The reference "invite" and the user "42" give {"fb_ref":"invite", "social_id":"42"}.
    const std::string data =
        fmt::format(R"({{"fb_ref":{}, "social_id":{}}})", writeJson(request.reference), writeJson(userId));
    // The recipients come as one text with commas: "1,2" becomes two entries.
    _sdk.appRequest({.message = request.message, .to = splitAt(request.to, ","), .data = data, .title = request.title},
                    passingReplyTo(done, SERVICE_BOX_TIMEOUT));
}

void FacebookMobile::feedShare(const IFacebookSdk::FeedPost& post, const ReplyCallback& done) {
    logFacebook("feedShare :: args: {} | {} | {}", post.toId, post.link, post.picture);
    _sdk.feedShare(post, passingReplyTo(done, SERVICE_BOX_TIMEOUT));
}

void FacebookMobile::shareLink(const IFacebookSdk::LinkPost& post, const ReplyCallback& done) {
    logFacebook("shareLink :: args: {} | {}", post.contentUrl, post.photoUrl);
    _sdk.shareLink(post, passingReplyTo(done, SERVICE_BOX_TIMEOUT));
}

void FacebookMobile::logPurchase(float price, const std::string& currency, const Value& parameters) {
    logFacebook("logPurchase :: {}, {}", price, currency);
    // Parameters of another kind than a map, such as null, are replaced by an empty map.
    _sdk.logPurchase(price, currency, parameters.isMap() ? Value(parameters) : Value::map());
}

}  // namespace game::player
