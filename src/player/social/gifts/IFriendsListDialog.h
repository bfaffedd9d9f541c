#pragma once

#include <string>
#include <vector>

#include "shell/SocialUser.h"

namespace game::player {

/// What GiftHelper tells the dialog whose selection of friends it is sending to.
class IFriendsListDialog {
public:
    virtual ~IFriendsListDialog() = default;

    /// Nothing more is being sent, so the player may select again.
    virtual void onListSelectedEmpty() = 0;
    /// These friends have got the request.
    virtual void addSentUsersIds(const std::vector<std::string>& sentUsers) = 0;
    /// Number of friends that the dialog lists.
    virtual int getCacheListLength() const = 0;
    /// Takes the friend out of the list.
    virtual void spliceUser(const Ref<shell::SocialUser>& user) = 0;
    virtual void close() = 0;
};

}  // namespace game::player
