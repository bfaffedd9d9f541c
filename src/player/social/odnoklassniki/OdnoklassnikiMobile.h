#pragma once

#include "player/social/clients/LinkParams.h"
#include "player/social/odnoklassniki/IOdnoklassnikiSdk.h"

namespace game::player {

/// What the game asks Odnoklassniki's SDK for. Every callback runs exactly once: an answer that doesn't come in time
/// counts as an empty one. Records of people are passed on and never logged.
class OdnoklassnikiMobile : public Object {
public:
    using UserCallback = IOdnoklassnikiSdk::Done<std::optional<OkUserInfo>>;
    using UsersCallback = IOdnoklassnikiSdk::Done<std::vector<OkUserInfo>>;
    using ReplyCallback = IOdnoklassnikiSdk::Done<std::string>;

    explicit OdnoklassnikiMobile(IOdnoklassnikiSdk& sdk) : _sdk(sdk) {}

    const IOdnoklassnikiSdk& sdk() const { return _sdk; }

    /// Calls back whether or not it has succeeded; at once if the SDK is initialised already.
    void init(const Delegate<void()>& done);
    /// Authorises, and fetches the user's record. Calls back whatever the outcome.
    void login(const Delegate<void()>& done);
    void logout();
    /// Whether the last authorisation has failed; the SDK doesn't tell a cancel from an error.
    bool isLoginCanceled() const { return _isLoginCanceled; }
    /// Empty until the user's record has been fetched.
    std::string getUserID() const { return _currentUser ? _currentUser->uid : ""; }
    /// Authorises through this address, in which "{APPID}" is filled in, and only logs who the user is.
    void debugAuthWithCustomURL(std::string url);

    /// Answers at once when the record has been fetched already.
    void requestMe(const UserCallback& done);
    /// The friends who use the application, and all friends.
    void requestFriends(const UsersCallback& done);
    void requestInvitableFriends(const UsersCallback& done);

    /// Calls the network's REST API on behalf of the user. The reply may be the network's description of an error.
    void api(const std::string& name, IOdnoklassnikiSdk::HttpMethod method, const Value& params,
             const ReplyCallback& done);
    /// Sends a request to the friends, whose ids are joined by ",", without a dialog.
    void sdkSuggest(const std::string& message, const std::string& uids, const ReplyCallback& done);
    /// The friend, if there is one, is selected.
    void openInviteDialog(const std::string& message, const std::string& friendUid, const ReplyCallback& done);
    void openSuggestDialog(const std::string& message, const std::string& friendUid, const ReplyCallback& done);
    void openPublishDialog(const IOdnoklassnikiSdk::Attachment& attachment, const ReplyCallback& done);

    // This SDK reports no links, so nothing passes any to these yet.

    LinkParams installParams;
    LinkParams launchParams;

private:
    void fetchCurrentUser(const UserCallback& done);
    void fetchUsers(const std::vector<std::string>& ids, const UsersCallback& done);

    IOdnoklassnikiSdk& _sdk;
    std::optional<OkUserInfo> _currentUser;
    bool _isLoginCanceled = false;
    /// Grows with each login and logout, so that a late answer doesn't pass for the present user's.
    int _sessionNumber = 0;
};

}  // namespace game::player
