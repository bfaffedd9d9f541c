#pragma once

#include "platform/events/Event.h"
#include "shell/SocialUser.h"

namespace game::player {

/// What a social network has done, dispatched on the SocialApi. Payments have OrderEvents.
class SocialEvent : public events::Event {
public:
    /// The network's SDK has finished its initialisation, successfully or not.
    static constexpr const char* INIT_COMPLETED = "initCompleted";
    static constexpr const char* NETWORK_SWITCHED = "networkSwitched";

    /// The login state or the repository's `socNetStatus` may have changed.
    static constexpr const char* LOGIN_CHANGED = "loginChanged";
    /// The steps of a login: the player's profile has been read, then the friends, and then the login is complete.
    static constexpr const char* ME_RECEIVED = "meReceived";
    static constexpr const char* FRIENDS_RECEIVED = "friendsReceived";
    static constexpr const char* SOCIAL_CONNECT = "socialConnect";
    /// Views should load the pictures of the player and the friends again.
    static constexpr const char* UPDATE_AVATARS = "updateAvatars";
    /// A request for permissions has returned, whatever its outcome.
    static constexpr const char* PERMISSION_SUCCESS = "permissionSuccess";

    /// One of these two ends every post; POST_SUCCESS_STATISTIC follows each success.
    static constexpr const char* POST_SUCCESS = "postSuccess";
    static constexpr const char* POST_CANCELED = "postCanceled";
    static constexpr const char* POST_SUCCESS_STATISTIC = "postSuccessStatistic";

    /// Only Odnoklassniki announces the end of a request. A success carries the `users` whom it has reached.
    static constexpr const char* REQUEST_SUCCESS = "onRequestSuccess";
    static constexpr const char* REQUEST_FAIL = "onRequestFail";

    /// In a web build: a window of the network takes the focus.
    static constexpr const char* FOCUS_CHANGED = "focusChanged";

    explicit SocialEvent(std::string type, shell::SocialUsers reached = {})
        : Event(std::move(type)), users(std::move(reached)) {}

    const shell::SocialUsers users;
};

}  // namespace game::player
