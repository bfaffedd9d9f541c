#pragma once

#include <fmt/format.h>

#include <string>
#include <vector>

#include "player/social/SocialRequest.h"
#include "player/social/UserRepository.h"
#include "shell/SocialUser.h"
#include "shell/dialogs/DialogKey.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

/// What a friends list is opened for: asking for something, giving something or, with neither id, inviting.
class FriendsListParams : public shell::DialogWindowParams {
public:
    /// Callers that open the list for invitations pass false.
    explicit FriendsListParams(bool isEmpty = true) : empty(isEmpty) {}

    /// The ids of the selected friends, joined by ";" in spite of the name; empty when nobody is selected.
    std::string convertSelectUsersToCommaSeparatedString() const {
        return fmt::to_string(fmt::join(UserRepository::idsOf(select), ";"));
    }

    bool empty;
    /// What the friends are asked for, and what they are given: "Life", for example.
    std::string requestId;
    std::string giftId;
    /// The location whose key is asked for.
    int locationId = 0;
    /// Replaces the reference that the ids imply.
    std::string reference;
    /// The friends who are selected when the list opens.
    shell::SocialUsers select;
    /// Called each time that the server has accepted the gift.
    Delegate<void()> onGiftSent;
    /// GiftHelper adds each request that the network has answered.
    std::vector<Ref<SocialRequest>> sendedRequests;
};

inline constexpr shell::DialogKey<FriendsListParams> FRIENDS_LIST_DIALOG{"FriendsListTemplate"};
inline constexpr shell::DialogKey<FriendsListParams> FRIENDS_SEND_LIVES_DIALOG{"FriendsSendLivesTemplate"};

}  // namespace game::player
