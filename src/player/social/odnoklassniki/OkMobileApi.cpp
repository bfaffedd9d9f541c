/*
 * Connects the game's social layer to Odnoklassniki through OdnoklassnikiMobile. A login is either
 * authorised anew or resumed from the SDK's session, and both ways hand over to
 * onLoginCompleted(). requestMe() starts a chain in which each answer sets off the next request:
 * the user's record, the friends who play, then all friends. Requests and posts share one way out
 * for messages to other players, and their JSON replies are reduced to a list of recipients or to
 * a published flag. An empty reply counts as a refusal throughout.
 */
#include "player/social/odnoklassniki/OkMobileApi.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/M3Repository.h"
#include "player/commands/SettingsCommands.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialEvent.h"
#include "player/social/replyTexts.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::T;

namespace {

using OkUser = const std::optional<OkUserInfo>&;
using OkUsers = const std::vector<OkUserInfo>&;

// Fills the gaps in a record: an empty uid becomes "0", and a gender other than "male", an empty
// one included, becomes 1. The birth year is only an estimate from the age, so 30 in 2024 gives
// 1994, and a negative age counts as 0 and gives the current year.
shell::SocialUser parseOkProfile(const OkUserInfo& info, bool hasApp) {
    return {.userId = info.uid.empty() ? "0" : info.uid,
            .firstName = info.firstName,
            .lastName = info.lastName,
            .photo = info.pic128x128,
            .inGame = hasApp,
            .gender = info.gender == "male" ? 0 : 1,
            .year = localDate(TimeUtil::localTime()).tm_year + 1900 - std::max(info.age, 0)};
}

/// Whether the network has refused the call, or has not answered it.
bool isRefusal(const std::string& reply) {
    const Value answer = JsonExtension::jsonToDictionary(reply);
    return reply.empty() || answer.has("error_code") || answer.has("error");
}

/// The ids that the reply to a request names, joined by ",". A reply that says nothing about them has reached all.
std::string recipientsOf(const std::string& reply, const std::string& requested) {
    // For a request to "1,2,3", the reply {"uids": ["1", "3"]} gives "1,3". A map without "uids"
    // gives nobody, while a reply that is neither a refusal nor a map gives all three.
    const Value answer = JsonExtension::jsonToDictionary(reply);
    if (isRefusal(reply) || (answer.isMap() && !answer.has("uids"))) {
        return {};
    }
    return answer["uids"].isList() ? joinIds(scalarTexts(answer["uids"])) : requested;
}

// A full address is kept and an empty name stays empty. A bare file name gets its folder from the
// posting reference, so "location_5.jpg" with "st_location" becomes
// misc/posts/locations/location_5.jpg before the full path is made.
std::string storyImageUrl(const Story& story) {
    if (story.image.empty() || story.image.starts_with("http")) {
        return story.image;
    }
    const char* const folder = story.postingRef == "st_location"  ? "locations"
                               : story.postingRef == "st_unlockB" ? "boosters"
                                                                  : "story";
    return shell::ApplicationConfig::getInstance().getFullPath(fmt::format("misc/posts/{}/{}", folder, story.image));
}

}  // namespace

// The wrapper keeps a reference to the SDK, so the SDK must outlive this object.
OkMobileApi::OkMobileApi(IOdnoklassnikiSdk& sdk)
    : MobileNetworkApi(NetworkCodes::OK, "OkMobileApi"), _odnoklassnikiMobile(make<OdnoklassnikiMobile>(sdk)) {}

std::string OkMobileApi::getLocalizedId(std::string_view keyPrefix, std::string_view id) const {
    return T::domainText(fmt::format("{}ok", keyPrefix), "gameId").append(id);
}

// The login.

MobileNetworkApi::SdkSession OkMobileApi::sdkSession() const {
    // Read afresh at each call. The user's id stays empty until the record has been fetched, so a
    // session can be logged in and still have no id.
    const IOdnoklassnikiSdk& sdk = _odnoklassnikiMobile->sdk();
    return {sdk.isInitialized(), sdk.isLoggedIn(), _odnoklassnikiMobile->getUserID(), sdk.accessToken()};
}

// Any failed authorisation is reported as a cancel, because the SDK doesn't tell the two apart.
std::string OkMobileApi::getLastLoginError() const {
    return _odnoklassnikiMobile->isLoginCanceled() ? ERROR_LOGIN_CANCELED : "";
}

void OkMobileApi::authorize() {
    if (!sdkSession().isInitialized) {
        log("wait... before login, we should INIT okApi again, last time wasn't successfull");
        // init() calls back after a failure too, so the state is checked again here. Calling
        // authorize() without that check would repeat the initialisation for as long as it fails.
        initSdk(duringThisLogin([this] { sdkSession().isInitialized ? authorize() : logout(); }));
        return;
    }
    // The callback carries no result, so the outcome is read from the wrapper's flag.
    _odnoklassnikiMobile->login(duringThisLogin([this] {
        if (_odnoklassnikiMobile->isLoginCanceled()) {
            logout();
        } else {
            onLoginCompleted(/*isAutoLogin=*/false);
        }
    }));
}

// Asks for the record without authorising, so the player sees no login dialog. Having no record
// only clears the flag here, whereas a failed authorize() goes through logout().
void OkMobileApi::resumeSession() {
    _odnoklassnikiMobile->requestMe(duringThisLogin<OkUser>([this](OkUser info) {
        if (info) {
            onLoginCompleted(/*isAutoLogin=*/true);
        } else {
            _isLoggedIn = false;
            log("onAutoLoginMeCompleted :: autoLogin failed");
        }
    }));
}

void OkMobileApi::requestMe() {
    _odnoklassnikiMobile->requestMe(duringThisLogin<OkUser>([this](OkUser info) { onMeCompleted(info); }));
}

// The user is stored before requestFriends() announces ME_RECEIVED, so listeners to that event
// find the new profile in the repository. A missing record ends the login.
void OkMobileApi::onMeCompleted(OkUser info) {
    if (!info) {
        log("JSON seems to be invalid!");
        logout();
        return;
    }
    log("onMeCompleted :: " + info->uid);
    M3Repository::getInstance().setSocialUser(parseOkProfile(*info, false));
    net::ApiConnector::getInstance().call(make<MethodSetOkUserData>(info->lastName, info->firstName, info->pic128x128));
    requestFriends();
}

// The callbacks are built last to first because each one captures its successor. They capture by
// value, since they may run after this method has returned. A list that doesn't arrive in time
// comes as an empty one, so the chain still reaches allDataGotten().
void OkMobileApi::requestFriends() {
    const auto registerAll = [](OkUsers friends, bool hasApp) {
        for (const OkUserInfo& info : friends) {
            registerFriend(parseOkProfile(info, hasApp));
        }
    };
    const auto onAllFriends = duringThisLogin<OkUsers>([=, this](OkUsers friends) {
        registerAll(friends, false);
        announce(SocialEvent::FRIENDS_RECEIVED);
        allDataGotten();
    });
    const auto onAppFriends = duringThisLogin<OkUsers>([=, this](OkUsers friends) {
        registerAll(friends, true);
        _odnoklassnikiMobile->requestInvitableFriends(onAllFriends);
    });
    announce(SocialEvent::ME_RECEIVED);
    _odnoklassnikiMobile->requestFriends(onAppFriends);
}

// The authorisation is tried even if the initialisation has failed, because init() calls back
// either way.
void OkMobileApi::debugAuthWithCustomURL(const std::string& url) {
    initSdk(Delegate<void()>::closure(this, [this, url] { _odnoklassnikiMobile->debugAuthWithCustomURL(url); }));
}

// Requests and posts.

void OkMobileApi::sendSuggestion(const SocialRequest& request, const OdnoklassnikiMobile::ReplyCallback& done) {
    // The request key and the reference are only logged; the network gets the message and the
    // recipients.
    log(fmt::format("showRequestBox :: {} | {} | {} | {}", request.to, request.message, request.requestKey,
                    request.reference));
    if (request.message.empty()) {
        Cc::warnch(_logChannel,
                   "showRequestBox :: message can't be empty! OK APi doesn't allow that. going to use "
                   "`friendInviteDialog`");
    }
    _odnoklassnikiMobile->sdkSuggest(
        request.message.empty() ? T::text("socialTexts_friendInviteDialog_ok") : request.message, request.to, done);
}

void OkMobileApi::showRequestBox(const Ref<SocialRequest>& request) {
    request->dispatcher = refTo(_dispatcher);
    // The closure holds a Ref to the request, which keeps it alive until the reply comes. After a
    // refusal the request's callback gets an empty list of recipients.
    sendSuggestion(*request,
                   OdnoklassnikiMobile::ReplyCallback::closure(this, [this, request](const std::string& reply) {
                       log("showRequestBoxCallback :: result = " + reply);
                       request->showRequestBoxOkCallback(recipientsOf(reply, request->to));
                   }));
}

void OkMobileApi::postStory(const Story& story) {
    log(fmt::format("postStory :: '{}', '{}', '{}'", story.action, story.objectType, story.postingRef));
    // The story's message is translated already, so it goes in as a literal. The empty owner means
    // the player's own wall.
    wallPost({PostingTranslation::literal(story.message), storyImageUrl(story)}, story.postingRef, "");
}

// Takes one of three ways. Without a session it announces a failure at once, so that whoever waits
// for the outcome still gets one. Another player's wall gets a request with the text alone,
// without the picture. The player's own wall gets the publish dialog.
void OkMobileApi::wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) {
    const std::string text = item.message.text();
    log(fmt::format("wallPost | {} | {}", text, item.attachments));
    if (const SdkSession session = sdkSession(); !session.isLoggedIn || !session.isInitialized) {
        announcePost(false);
    } else if (!ownerId.empty() && ownerId != currentUserId()) {
        sendSuggestion(SocialRequest(ownerId, text, postingRef, ""), {this, &OkMobileApi::onPostStoryCallback});
    } else {
        // Cuts the query off the picture's address: "a.jpg?v=3" becomes "a.jpg". Without a "?" the
        // position is npos and substr() keeps the whole text. An address that begins with "?" is
        // left as it is, since cutting it would leave nothing.
        const size_t query = item.attachments.find('?');
        const std::string image = query == 0 ? item.attachments : item.attachments.substr(0, query);
        const std::string play = T::domainText("common", "play");
        _odnoklassnikiMobile->openPublishDialog({text, image, "media", play, play, play},
                                                {this, &OkMobileApi::onPostStoryCallback});
    }
}

// Serves both the publish dialog and the request to another player. A reply that never came is
// empty and so counts as not published.
void OkMobileApi::onPostStoryCallback(const std::string& reply) {
    log(fmt::format("onPostStoryCallback :: '{}'", reply));
    announcePost(!isRefusal(reply));
}

}  // namespace game::player
