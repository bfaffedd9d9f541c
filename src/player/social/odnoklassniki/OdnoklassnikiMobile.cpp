/*
 * Wraps the Odnoklassniki SDK for the game: session, current user, friends, REST calls and
 * dialogs. Each call that expects an answer goes through answerOnce, with SERVICE_TIMEOUT for
 * plain requests and SERVICE_BOX_TIMEOUT where the player has to act in a login or a dialog.
 * Friends are loaded in two steps, first the ids and then the details. login and logout raise
 * _sessionNumber, and answers that carry an older number may no longer change the login state or
 * the cached user.
 */
#include "player/social/odnoklassniki/OdnoklassnikiMobile.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/social/replyTexts.h"
#include "player/stand_in/answerOnce.h"

namespace game::player {

namespace {

using MaybeUser = std::optional<OkUserInfo>;
using UserIds = std::vector<std::string>;

template <class... Args>
void logOdnoklassniki(fmt::format_string<Args...> format, Args&&... args) {
    Cc::log("[OdnoklassnikiMobile] :: " + fmt::format(format, std::forward<Args>(args)...));
}

}  // namespace

void OdnoklassnikiMobile::init(const Delegate<void()>& done) {
    logOdnoklassniki("init");
    if (_sdk.isInitialized()) {
        logOdnoklassniki("init :: Already initialized");
        // Here the callback runs inside init itself; on the other path it runs when the SDK
        // answers. It gets no result and also runs after a failure, so it doesn't prove that the
        // SDK is ready.
        done();
        return;
    }
    _sdk.init(/*forceOAuth=*/true, answerOnce<bool>(this, SERVICE_TIMEOUT, [this, done](bool success) {
                  logOdnoklassniki("init :: success = {}, isLoggedIn = {}", success, _sdk.isLoggedIn());
                  if (!_sdk.isInitialized()) {
                      logOdnoklassniki("ERROR! not inited...");
                  }
                  done();
              }));
}

void OdnoklassnikiMobile::login(const Delegate<void()>& done) {
    logOdnoklassniki("login");
    // Must be empty before the login, or requestMe would answer with the previous user instead of
    // fetching the new one.
    _currentUser.reset();
    _isLoginCanceled = false;
    const auto onAuth = [this, done, number = ++_sessionNumber](bool success) {
        logOdnoklassniki("login :: success = {}", success);
        // A logout or another login came in between: this login took number 1, say, and the logout
        // made it 2. The caller still gets its callback, but no user is fetched and
        // _isLoginCanceled is left to the newer session.
        if (number != _sessionNumber) {
            done();
        } else if (success) {
            requestMe(UserCallback::closure(this, [done](const MaybeUser&) { done(); }));
        } else {
            // The SDK answers false for an error too, so this flag doesn't tell a cancel from a
            // failure.
            _isLoginCanceled = true;
            done();
        }
    };
    _sdk.auth("", answerOnce<bool>(this, SERVICE_BOX_TIMEOUT, onAuth));
}

void OdnoklassnikiMobile::logout() {
    // Makes the answers that are still under way outdated; otherwise a late one could put the old
    // user back into _currentUser.
    ++_sessionNumber;
    _currentUser.reset();
    _sdk.logout();
}

void OdnoklassnikiMobile::debugAuthWithCustomURL(std::string url) {
    constexpr std::string_view APP_ID = "{APPID}";
    const std::string appId = _sdk.appId();
    // The search resumes behind the inserted id, so the id itself is never searched, and the loop
    // ends even if it contained the placeholder. With the id "42", "a={APPID}&b={APPID}" becomes
    // "a=42&b=42".
    for (size_t at = url.find(APP_ID); at != std::string::npos; at = url.find(APP_ID, at + appId.size())) {
        url.replace(at, APP_ID.size(), appId);
    }
    logOdnoklassniki("debugAuthWithCustomURL :: url = {}", url);
    _sdk.auth(url, answerOnce<bool>(this, SERVICE_BOX_TIMEOUT, [this](bool success) {
                  logOdnoklassniki("debugAuthWithCustomURL :: success = {}", success);
                  if (success) {
                      fetchCurrentUser({});
                  }
              }));
}

void OdnoklassnikiMobile::requestMe(const UserCallback& done) {
    logOdnoklassniki("requestMe");
    if (_currentUser) {
        done(MaybeUser(_currentUser));  // a copy, because the callback may log out
        return;
    }
    // Remembers the session at the time of the call. If it has changed when the answer comes, the
    // caller still gets the user, but the cache stays untouched. A failed fetch stores no user, so
    // the next call asks the SDK again.
    fetchCurrentUser(UserCallback::closure(this, [this, done, number = _sessionNumber](const MaybeUser& user) {
        if (number == _sessionNumber) {
            _currentUser = user;
        }
        done(user);
    }));
}

void OdnoklassnikiMobile::fetchCurrentUser(const UserCallback& done) {
    // The SDK fills only the fields named here. A caller that needs another one, such as the
    // gender, must add its name to this list.
    _sdk.getCurrentUser({"uid", "name", "first_name", "last_name", "age", "location", "pic128x128"},
                        answerOnce<MaybeUser>(this, SERVICE_TIMEOUT, [done](const MaybeUser& user) {
                            logOdnoklassniki("login :: success :: {}",
                                             user ? "uid = " + user->uid : "userInfo IS NULL...");
                            done(user);
                        }));
}

void OdnoklassnikiMobile::requestFriends(const UsersCallback& done) {
    logOdnoklassniki("requestFriends");
    // getAppUsers gives bare ids, so the names and pictures take a second request, with a timeout
    // of its own.
    _sdk.getAppUsers(
        answerOnce<UserIds>(this, SERVICE_TIMEOUT, [this, done](const UserIds& ids) { fetchUsers(ids, done); }));
}

void OdnoklassnikiMobile::requestInvitableFriends(const UsersCallback& done) {
    logOdnoklassniki("requestInvitableFriends");
    api("friends.get", IOdnoklassnikiSdk::HttpMethod::Get, Value::map(),
        ReplyCallback::closure(this, [this, done](const std::string& reply) {
            // The REST reply is raw text, so the ids have to be read from its JSON array before
            // their details can be requested.
            fetchUsers(scalarTexts(JsonExtension::jsonToArray(reply)), done);
        }));
}

void OdnoklassnikiMobile::fetchUsers(const UserIds& ids, const UsersCallback& done) {
    logOdnoklassniki("{} friends", ids.size());
    // Without ids there is nothing to look up, so the caller gets an empty list at once and the
    // SDK isn't called.
    if (ids.empty()) {
        done({});
        return;
    }
    _sdk.getInfo(ids, {"uid", "name", "first_name", "last_name", "pic128x128"},
                 answerOnce<std::vector<OkUserInfo>>(this, SERVICE_TIMEOUT, done));
}

// The text of an error reply reaches the callback like any other, so callers must look into the
// reply to know whether the call succeeded.
void OdnoklassnikiMobile::api(const std::string& name, IOdnoklassnikiSdk::HttpMethod method, const Value& params,
                              const ReplyCallback& done) {
    logOdnoklassniki("api :: {}", name);
    _sdk.api(name, method, params, answerOnce<std::string>(this, SERVICE_TIMEOUT, done));
}

// Suggests the game without a dialog, hence the shorter path through api. The ids stay one text
// joined by ",", whereas the dialogs below need them split.
void OdnoklassnikiMobile::sdkSuggest(const std::string& message, const std::string& uids, const ReplyCallback& done) {
    api("sdk.appSuggest", IOdnoklassnikiSdk::HttpMethod::Get, Value::map({{"text", message}, {"uids", uids}}), done);
}

void OdnoklassnikiMobile::openInviteDialog(const std::string& message, const std::string& friendUid,
                                           const ReplyCallback& done) {
    logOdnoklassniki("openInviteDialog, message={}, friendUid={}", message, friendUid);
    // Several friends may be preselected: "12,34" gives the dialog two ids. An empty reply means
    // that the player has closed it.
    _sdk.openInviteDialog(message, splitAt(friendUid, ","), answerOnce<std::string>(this, SERVICE_BOX_TIMEOUT, done));
}

void OdnoklassnikiMobile::openSuggestDialog(const std::string& message, const std::string& friendUid,
                                            const ReplyCallback& done) {
    logOdnoklassniki("openSuggestDialog, message={}, friendUid={}", message, friendUid);
    _sdk.openSuggestDialog(message, splitAt(friendUid, ","), answerOnce<std::string>(this, SERVICE_BOX_TIMEOUT, done));
}

void OdnoklassnikiMobile::openPublishDialog(const IOdnoklassnikiSdk::Attachment& attachment,
                                            const ReplyCallback& done) {
    logOdnoklassniki("openPublishDialog :: description: {}, picture: {}", attachment.text, attachment.imageUrl);
    // The attachment is passed on as it is; as with the other dialogs, an empty reply stands for a
    // closed dialog, not for a published post.
    _sdk.openPublishDialog(attachment, answerOnce<std::string>(this, SERVICE_BOX_TIMEOUT, done));
}

}  // namespace game::player
