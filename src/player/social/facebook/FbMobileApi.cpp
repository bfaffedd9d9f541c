/*
 * Connects the shared login of the phone networks to FacebookMobile and reads the Graph API's
 * replies. After authorize() the path is requestMe(), onMeCompleted() and requestFriends(), which
 * fetches the friends and then the invitable ones, one after the other, before allDataGotten().
 * These steps are wrapped in duringThisLogin(), so a logout stops the chain. Posts and request
 * boxes go out on their own and are not bound to a login's number. Install and launch referrers
 * wait in two LinkParams and are reset once they have been reported.
 */
#include "player/social/facebook/FbMobileApi.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/commands/SettingsCommands.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialEvent.h"
#include "player/social/replyTexts.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"
#include "services/text/SocialTexts.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::T;
using shell::ApplicationConfig;

namespace {

constexpr const char* USER_FRIENDS = "user_friends";
// The number of a retry is also its delay, so the second one waits twice as long as the first.
constexpr int MOST_PROFILE_RETRIES = 2;

/// Reads a user record of the Graph API; nothing if it can't be one.
std::optional<shell::SocialUser> parseGraphProfile(const Value& data) {
    // The currency must be null or a map, because the exchange rate is built from it.
    if (!data.isMap() || !(data["currency"].isNull() || data["currency"].isMap())) {
        return std::nullopt;
    }
    // A record without an id gets "0" and still counts as a user; one whose id is present but
    // empty is refused at the end.
    shell::SocialUser user{.userId = data.has("id") ? scalarText(data["id"]) : "0",
                           .firstName = scalarText(data["first_name"]),
                           .lastName = scalarText(data["last_name"]),
                           .photo = data["picture"]["data"]["url"].asString(),
                           .inGame = data["installed"].asBool(),
                           .gender = data.has("gender") && data["gender"] != "male" ? 1 : 0,
                           .canPayWithMobile = data["canPayWithMobile"].asBool(),
                           .exchangeRate = shell::ExchangeRate(data["currency"]),
                           .isEligiblePromo = data["isEligiblePromo"] == 1};
    // Only a piece of four characters is taken as the year. "05/17/1990" gives 1990, while "05/17"
    // leaves the year unset.
    for (const std::string& piece : splitAt(scalarText(data["birthday"]), "/")) {
        user.year = piece.size() == 4 ? parseInt(piece) : user.year;
    }
    return user.userId.empty() ? std::nullopt : std::optional(user);
}

/// Percent-encodes the characters for which `isKept` is false.
std::string percentEncoded(std::string_view text, bool (*isKept)(unsigned char)) {
    std::string encoded;
    // The bytes are read as unsigned, so that those from 128 up print as two hex digits. A space
    // becomes "%20", and a letter of two bytes in UTF-8 becomes two such groups.
    for (const unsigned char letter : text) {
        encoded += isKept(letter) ? std::string(1, static_cast<char>(letter)) : fmt::format("%{:02X}", letter);
    }
    return encoded;
}

/// Keeps only the unreserved characters of RFC 3986.
std::string uriData(std::string_view text) {
    return percentEncoded(text, [](unsigned char letter) {
        // The test for 128 comes first because isalnum() depends on the locale and could accept
        // higher bytes.
        return (letter < 128 && std::isalnum(letter)) || letter == '-' || letter == '.' || letter == '_' ||
               letter == '~';
    });
}

struct Referrer {
    std::string ref;
    std::string campaign;
};

std::optional<Referrer> getRefParams(const LinkParams& link) {
    // The first key wins if it has a value; an empty value counts as missing, and then the second
    // key is asked.
    const auto either = [&link](const char* key, const char* otherKey) {
        return link.get(key).empty() ? link.get(otherKey) : link.get(key);
    };
    // An ad campaign goes before any other source: "campaignid=7&ref=x" gives "google_adwords"
    // with campaign "7", and "x" is not used.
    if (const std::string campaign = either("campaignid", "adsplayload"); !campaign.empty()) {
        return Referrer{"google_adwords", campaign};
    }
    const Referrer referrer{either("ref", "utm_source"), either("campaign", "utm_campaign")};
    // One of the two is enough, so a referrer may have an empty source or an empty campaign.
    return referrer.ref.empty() && referrer.campaign.empty() ? std::nullopt : std::optional(referrer);
}

std::string todayAsText() {
    const std::tm date = localDate(TimeUtil::localTime());
    // std::tm counts years from 1900 and months from 0, so month 0 is written as 01.
    return fmt::format("{}-{:02}-{:02}", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

}  // namespace

FbMobileApi::FbMobileApi(IFacebookSdk& sdk)
    : MobileNetworkApi(NetworkCodes::FB, "FbMobileApi"), _facebookMobile(make<FacebookMobile>(sdk)) {}

// The login.

MobileNetworkApi::SdkSession FbMobileApi::sdkSession() const {
    const std::optional<IFacebookSdk::AccessToken> token = _facebookMobile->accessToken();
    const bool isInitialized = _facebookMobile->isInitialized();
    // Having a token is what counts as being logged in. Without one, the id and the token stay
    // empty.
    return token ? SdkSession{isInitialized, true, token->userId, token->text} : SdkSession{isInitialized};
}

std::string FbMobileApi::getLastLoginError() const {
    // Cancelling is asked about first, so it is reported as such even if an error text came with
    // it.
    if (_facebookMobile->isLoginCanceled()) {
        return ERROR_LOGIN_CANCELED;
    }
    return _facebookMobile->getLastLoginError().empty() ? "" : ERROR_LOGIN_FACEBOOK;
}

void FbMobileApi::authorize() {
    // The callback comes after a failure too; onLoginCompleted() finds out by asking sdkSession()
    // again.
    _facebookMobile->login({USER_FRIENDS}, duringThisLogin([this] { onLoginCompleted(/*isAutoLogin=*/false); }));
}

void FbMobileApi::requestMe() {
    _facebookMobile->requestMe(
        duringThisLogin<const std::string&>([this](const std::string& reply) { onMeCompleted(reply); }));
}

void FbMobileApi::onMeCompleted(const std::string& reply) {
    log(fmt::format("onMeCompleted :: {} bytes", reply.size()));
    // An empty reply means that nothing came from the network, which is worth another try. After
    // the last one the login goes on without a profile, so that it still comes to an end.
    if (reply.empty()) {
        if (_getMeRetries < MOST_PROFILE_RETRIES) {
            tween::Delayed::call(++_getMeRetries, duringThisLogin([this] { requestMe(); }));
        } else {
            requestFriends();
        }
        return;
    }
    const Value data = JsonExtension::jsonToDictionary(reply);
    // Tells an answer that reports an error from text that can't be read: only valid JSON that is
    // null or has an "error" entry counts here.
    const bool isErrorReply = JsonExtension::isValidJSON(reply) && (data.isNull() || data.has("error"));
    // Both tests are needed. An error reply is a map without an id, so it would otherwise pass as
    // the user "0".
    if (const std::optional<shell::SocialUser> me = parseGraphProfile(data); me && !isErrorReply) {
        M3Repository::getInstance().setSocialUser(*me);
        requestFriends();
        return;
    }
    log(isErrorReply ? "onMeCompleted :: error" : "JSON seems to be invalid!");
    logout();
    // The flag is set only when the first two conditions hold, so unreadable text does not use up
    // the one new login. A second error reply ends in the logout above.
    if (isErrorReply && _dispatcher && !std::exchange(_reloginedOnError, true)) {
        login();
    }
}

void FbMobileApi::requestFriends() {
    // Both callbacks are made before ME_RECEIVED is announced and so carry this login's number. If
    // a listener logs out during the event, the replies are ignored.
    const auto onInvitableFriends = duringThisLogin<const std::string&>([this](const std::string& reply) {
        parseFriendsData(reply);
        announce(SocialEvent::FRIENDS_RECEIVED);
        allDataGotten();
    });
    const auto onFriends = duringThisLogin<const std::string&>([this, onInvitableFriends](const std::string& reply) {
        parseFriendsData(reply);
        // The second list is asked for even if the first came back empty, so a failed list doesn't
        // hold up the login.
        _facebookMobile->requestInvitableFriends(onInvitableFriends);
    });
    announce(SocialEvent::ME_RECEIVED);
    _facebookMobile->requestFriends(onFriends);
}

void FbMobileApi::parseFriendsData(const std::string& reply) {
    // The reply is empty after an error. The friends registered so far stay, and no format error
    // is logged.
    if (reply.empty()) {
        return;
    }
    const Value friends = JsonExtension::jsonToDictionary(reply).edit("data");
    if (!friends.isList()) {
        Cc::errorch(_logChannel, "parseFriendsData - ERROR, invalid format");
        return;
    }
    log(fmt::format("parseFriendsData :: list length = {}", friends.size()));
    for (const Value& entry : friends.items()) {
        // A bad entry is logged and skipped without losing the rest of the list; a null entry is
        // skipped silently.
        if (std::optional<shell::SocialUser> user = parseGraphProfile(entry)) {
            registerFriend(std::move(*user));
        } else if (!entry.isNull()) {
            Cc::errorch(_logChannel, "parseFriendData - ERROR while parsing:", scalarText(entry["id"]));
        }
    }
}

// Permissions.

bool FbMobileApi::havePermission(std::string_view name) const {
    const bool isGranted = _facebookMobile->isPermissionGranted(name);
    log(fmt::format("havePermission({}) = {}", name, isGranted));
    return isGranted;
}

void FbMobileApi::getPermission(const std::vector<std::string>& names) {
    log("getPermission :: " + joinIds(names));
    _hasAskedForPublishPermission = true;
    _facebookMobile->loginForPublish(
        names, Delegate<void()>::closure(this, [this] { announce(SocialEvent::PERMISSION_SUCCESS); }));
}

// Requests and posts.

void FbMobileApi::showInviteBox() {
    log("show invite box; will be canceled");
    const auto onResult = [](const Ref<SocialRequest>& result) { result->announceResult(); };
    showRequestBox(make<SocialRequest>("", T::text("socialTexts_friendsInviteRewardShare"), RefsConstants::OPEN_INVITE,
                                       RefsConstants::OPEN_INVITE, SocialRequest::Callback::closure(this, onResult)));
}

void FbMobileApi::showRequestBox(const Ref<SocialRequest>& request) {
    log(fmt::format("showRequestBox :: {} | {} | {} | {}", request->to, request->message, request->requestKey,
                    request->reference));
    request->title = services::SocialTexts::getText(network(), "fbInviteBoxTitle", {});
    // The closure holds a Ref to the request, which keeps it alive until the reply arrives.
    const auto onReply = [request](const std::string& reply) { request->showRequestBoxFbMobileCallback(reply); };
    _facebookMobile->showRequestBox(*request, FacebookMobile::ReplyCallback::closure(this, onReply));
}

void FbMobileApi::postStory(const Story& story) {
    log(fmt::format("postStory :: '{}', '{}', '{}', '{}', '{}', '{}', '{}'", story.action, story.objectType,
                    story.title, story.message, story.image, story.postingRef, story.explicitly));
    // The same reference goes into the link and into the form: "gift" posted by user "42" becomes
    // "gift_42".
    const std::string ref = story.postingRef + "_" + currentUserId();
    const std::string link = fmt::format("{}?title={}&desc={}&img={}&ref={}&explicitly={}&storyType={}",
                                         ApplicationConfig::getInstance().storyUrl(), story.title, story.message,
                                         story.image, ref, story.explicitly, story.action);
    Value form = Value::map();
    // These two actions name their object, "game" or "victory", by the link. Other actions are
    // sent without one.
    if (story.action == "games.plays" || story.action == "games.celebrate") {
        form.set(story.action == "games.plays" ? "game" : "victory",
                 percentEncoded(link, [](unsigned char letter) { return letter != ' '; }));
    }
    if (story.explicitly) {
        form.set("fb:explicitly_shared", "true");
    }
    form.set("message", story.message);
    form.set("ref", ref);
    _facebookMobile->api("/me/" + story.action, IFacebookSdk::HttpMethod::Post, form,
                         {this, &FbMobileApi::onPostStoryCallback});
}

void FbMobileApi::wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    // Here single values are encoded before they go into the link, so an "&" within a picture's
    // address can't start a new parameter.
    const std::string link = fmt::format(
        "{}?title=common_game_name&desc={}&lang={}&img={}&ref={}&social_id={}&explicitly=true", config.storyUrl(),
        item.message.encoded(), T::currentLang().value_or(""), uriData(item.attachments),
        uriData(postingRef + "_" + currentUserId()), uriData(M3Repository::getInstance().socialUser.userId));
    Cc::logch(_logChannel, "wall post: v.2.9. og-link: ", link);
    _facebookMobile->feedShare({.toId = ownerId,
                                .link = link,
                                .linkName = T::text("common_game_name"),
                                .linkCaption = config.getParameter("canvasHost").asString(),
                                .linkDescription = item.message.text(),
                                .picture = item.attachments},
                               {this, &FbMobileApi::onPostStoryCallback});
}

void FbMobileApi::onPostStoryCallback(const std::string& reply) {
    log(fmt::format("onPostStoryCallback :: '{}'", reply));
    const Value answer = JsonExtension::jsonToDictionary(reply);
    // One of these marks is enough. The reply may come from an API call by postStory() or from the
    // share box of wallPost(), and both end here.
    announcePost(answer.has("id") || answer.has("post_id") || answer.has("postId") || answer["didComplete"] == "1");
}

// Statistics.

void FbMobileApi::requestInstallParams() {
    // The two requests are independent, and either callback may run before this method returns if
    // its parameters are already there.
    _facebookMobile->installParams.request({this, &FbMobileApi::onInstallParamsReady});
    _facebookMobile->launchParams.request({this, &FbMobileApi::onLaunchParamsReady});
}

void FbMobileApi::onInstallParamsReady() {
    const std::optional<Referrer> from = getRefParams(_facebookMobile->installParams);
    // Parameters without a referrer are not reset, so another requestInstallParams() looks at them
    // again, together with those of later links.
    if (!from) {
        return;
    }
    log(fmt::format("Set install params ref: {}, campaign: {}", from->ref, from->campaign));
    net::ApiConnector::getInstance().call(make<MethodUserSetInstallRef>(from->ref, from->campaign));
    Trackers::setUserProperty("InstallRef", from->ref, /*once=*/true);
    Trackers::setUserProperty("Campaign", from->campaign, /*once=*/true);
    Trackers::setUserProperty("InstallDate", todayAsText(), /*once=*/true);
    // Comes last, and blocks later requests, so an install is reported once for these parameters.
    // The referrer was copied out before, so clearing the map does not touch it.
    _facebookMobile->installParams.reset();
}

void FbMobileApi::onLaunchParamsReady() {
    const std::optional<Referrer> from = getRefParams(_facebookMobile->launchParams);
    if (!from) {
        return;
    }
    net::ApiConnector::getInstance().call(make<MethodUserSetReturnRef>(from->ref, from->campaign));
    // Unlike the install properties, these are set without the once flag, as a player can return
    // many times.
    Trackers::setUserProperty("ReturnRef", from->ref);
    Trackers::setUserProperty("ReturnCampaign", from->campaign);
    Trackers::setUserProperty("ReturnDate", todayAsText());
    CategoryCommon::getInstance().setReturnRefParams(from->ref, from->campaign, todayAsText());
    // After this a further requestInstallParams() no longer reports a return, even if another link
    // has arrived.
    _facebookMobile->launchParams.reset();
}

void FbMobileApi::logPurchase(float price, const std::string& currency, const Value& parameters) {
    _facebookMobile->logPurchase(price, currency, parameters);
}

}  // namespace game::player
