#pragma once

#include "platform/events/Event.h"
#include "shell/SocialUser.h"

namespace game::player {

/// What a social network has done, dispatched on the SocialApi. Payments have OrderEvents.
class SocialEvent : public events::Event {
public:
    /// The network's SDK has finished its initialisation, successfully or not.
    static constexpr events::EventOf<SocialEvent> INIT_COMPLETED = "initCompleted";
    static constexpr events::EventOf<SocialEvent> NETWORK_SWITCHED = "networkSwitched";

    /// The login state or the repository's `socNetStatus` may have changed.
    static constexpr events::EventOf<SocialEvent> LOGIN_CHANGED = "loginChanged";
    /// The steps of a login: the player's profile has been read, then the friends, and then the login is complete.
    static constexpr events::EventOf<SocialEvent> ME_RECEIVED = "meReceived";
    static constexpr events::EventOf<SocialEvent> FRIENDS_RECEIVED = "friendsReceived";
    static constexpr events::EventOf<SocialEvent> SOCIAL_CONNECT = "socialConnect";
    /// Views should load the pictures of the player and the friends again.
    static constexpr events::EventOf<SocialEvent> UPDATE_AVATARS = "updateAvatars";
    /// A request for permissions has returned, whatever its outcome.
    static constexpr events::EventOf<SocialEvent> PERMISSION_SUCCESS = "permissionSuccess";

    /// One of these two ends every post; POST_SUCCESS_STATISTIC follows each success.
    static constexpr events::EventOf<SocialEvent> POST_SUCCESS = "postSuccess";
    static constexpr events::EventOf<SocialEvent> POST_CANCELED = "postCanceled";
    static constexpr events::EventOf<SocialEvent> POST_SUCCESS_STATISTIC = "postSuccessStatistic";

    /// Only Odnoklassniki announces the end of a request. A success carries the `users` whom it has reached.
    static constexpr events::EventOf<SocialEvent> REQUEST_SUCCESS = "onRequestSuccess";
    static constexpr events::EventOf<SocialEvent> REQUEST_FAIL = "onRequestFail";

    /// In a web build: a window of the network takes the focus.
    static constexpr events::EventOf<SocialEvent> FOCUS_CHANGED = "focusChanged";

    explicit SocialEvent(events::EventOf<SocialEvent> type, shell::SocialUsers reached = {})
        : Event(type), users(std::move(reached)) {}

    const shell::SocialUsers users;
};

}  // namespace game::player
