#pragma once

#include "platform/base/Object.h"

namespace game::flow {

/// Brings the friends' photos from the social network to the milk stones of the board, which know nothing of each
/// other. Photos are loaded after each login, and leave the board's set with a logout.
class FriendFaces : public Object {
public:
    void construct() override;

    /// Loads friends' photos until ten are cached.
    static void loadFriendsPhoto();
    /// Gives the cached photos to the board, which hands them out from the next level on. This happens by itself when
    /// the cache changes; call it after the board's StoneAssets have been added.
    static void giveToBoard();
};

}  // namespace game::flow
