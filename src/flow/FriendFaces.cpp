/*
 * Fetches photos of friends into the avatar cache and hands them to the board's stones. construct
 * adds the two listeners that drive this: a social connection starts the downloads, and each
 * change of the cache passes the photos on.
 */
#include "flow/FriendFaces.h"

#include "assets/AvatarCacheLoader.h"
#include "board_view/graphics/StoneAssets.h"
#include "player/social/SocialApi.h"
#include "shell/Repository.h"

namespace game::flow {

using assets::AvatarCacheLoader;
using player::SocialApi;

namespace {

constexpr int MOST_PHOTOS = 10;

}  // namespace

void FriendFaces::construct() {
    using events::Listener;
    SocialApi::getInstance().addEventListener(player::SocialEvent::SOCIAL_CONNECT,
                                              Listener::closure(this, [](events::Event&) { loadFriendsPhoto(); }));
    AvatarCacheLoader::getInstance().addEventListener(AvatarCacheLoader::CHANGED,
                                                      Listener::closure(this, [](events::Event&) { giveToBoard(); }));
}

void FriendFaces::loadFriendsPhoto() {
    AvatarCacheLoader& cache = AvatarCacheLoader::getInstance();
    // With 7 pictures cached, 3 more are requested; with 10 or more, none.
    if (const int missing = MOST_PHOTOS - static_cast<int>(cache.countInCache()); missing > 0) {
        for (const std::string& url : SocialApi::getInstance().getFriendsUrls(missing)) {
            cache.loadImage(url);
        }
    }
}

void FriendFaces::giveToBoard() {
    board_view::StoneAssets* const board = board_view::StoneAssets::getInstance();
    // Without a board the photos simply stay in the cache.
    if (!board) {
        return;
    }
    const SocialApi& social = SocialApi::getInstance();
    // The default picture, the admin's and the player's own are left out.
    const std::string notFriends[] = {social.defaultAvatar(), social.adminSocialProfile().photo,
                                      shell::Repository::getInstance()->socialUser.photo};
    // This runs again with each cache change, so the former set is reset before the new one is
    // given.
    board->friends().resetGameFriends();
    board->friends().initializeGameFriends(AvatarCacheLoader::getInstance().getAvatars(MOST_PHOTOS, notFriends));
}

}  // namespace game::flow
