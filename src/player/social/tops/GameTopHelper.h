#pragma once

#include "player/social/tops/TopHelper.h"
#include "shell/SocialUser.h"

namespace game::player {

/// The top of the friends who play. A load also writes each friend's level into the shared SocialUser, and marks those
/// whom the server doesn't know as not playing.
class GameTopHelper : public TopHelper {
public:
    static GameTopHelper& getInstance();

    /// Loads the top unless it is cached. Event::COMPLETE follows.
    void friendsTop();

    /// The friends by their level, the highest first, for the map. Empty before a load has found one.
    const shell::SocialUsers& friendsTopCache() const { return _friendsTopCache; }
    /// The friends and the player in the server's order; nothing before the first load.
    const std::optional<std::vector<LeaderboardUser>>& friendsLeaderboardCache() const {
        return _friendsLeaderboardCache;
    }

private:
    Ref<net::Method> startLoad() override;
    void completeLoad(const Value& reply) override;
    void clearCache() override;
    void parseFriends(const Value& entries);

    shell::SocialUsers _friendsTopCache;
    std::optional<std::vector<LeaderboardUser>> _friendsLeaderboardCache;
    /// The friends who played when the last load began.
    shell::SocialUsers _list;
};

}  // namespace game::player
