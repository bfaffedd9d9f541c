// The port to Odnoklassniki's SDK.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

/// A user as the network describes them. Only the fields that a request has named are filled.
struct OkUserInfo {
    std::string uid;
    std::string firstName = {};
    std::string lastName = {};
    std::string pic128x128 = {};
    std::string gender = {};
    int age = 0;
};

/// Callbacks run on the main thread, in a later frame than the call. The SDK keeps a session over restarts of the game,
/// and shows its dialogs on a layer of its own, which it takes away when they close.
class IOdnoklassnikiSdk {
public:
    template <class Answer>
    using Done = Delegate<void(const Answer& answer)>;
    using Texts = std::vector<std::string>;

    enum class HttpMethod { Get, Post };

    struct Attachment {
        std::string text;
        std::string imageUrl;
        std::string imageMark;
        std::string imageTitle;
        std::string actionText;
        std::string actionMark;
    };

    virtual ~IOdnoklassnikiSdk() = default;

    /// With `forceOAuth`, logins go through the network's web page and not through its installed application.
    virtual void init(bool forceOAuth, Done<bool> done) = 0;
    virtual bool isInitialized() const = 0;
    virtual std::string appId() const = 0;

    /// False for a cancel and for an error. An empty address is the network's own.
    virtual void auth(const std::string& customUrl, Done<bool> done) = 0;
    virtual void logout() = 0;
    virtual bool isLoggedIn() const = 0;
    virtual std::string accessToken() const = 0;

    virtual void getCurrentUser(const Texts& fields, Done<std::optional<OkUserInfo>> done) = 0;
    /// The ids of the friends who use the application.
    virtual void getAppUsers(Done<Texts> done) = 0;
    virtual void getInfo(const Texts& ids, const Texts& fields, Done<std::vector<OkUserInfo>> done) = 0;
    /// A call of the REST API on behalf of the user. The answer is the reply's text, also that of an error.
    virtual void api(const std::string& name, HttpMethod method, const Value& params, Done<std::string> done) = 0;

    // A dialog answers with the reply's text; with an empty one when the player has closed it.

    virtual void openInviteDialog(const std::string& message, const Texts& selected, Done<std::string> done) = 0;
    virtual void openSuggestDialog(const std::string& message, const Texts& selected, Done<std::string> done) = 0;
    virtual void openPublishDialog(const Attachment& attachment, Done<std::string> done) = 0;
};

}  // namespace game::player
