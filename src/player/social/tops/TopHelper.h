#pragma once

#include <optional>
#include <vector>

#include "net/Method.h"
#include "platform/events/EventDispatcher.h"
#include "player/social/tops/LeaderboardUser.h"

namespace game::player {

/// What the friends' top and the global leaderboard share: one load at a time, and the player's own row.
///
/// Every load ends with Event::COMPLETE, also one that has failed or that the cache has answered at once. Callers
/// therefore add their listener before they ask.
class TopHelper : public events::EventDispatcher {
public:
    /// The player's own row; nothing until the server has named one.
    const std::optional<LeaderboardUser>& userInfo() const { return _userInfo; }
    /// Number of places that the player has moved since the last look; positive is up.
    int positionChanges() const { return _positionChanges; }
    /// The player has looked: sets that number to 0, and dispatches Event::COMPLETE.
    void resetPositionChanges();
    /// The place that the player had when this was last asked; the first time, at the server's last look.
    int takeClimb();

    /// Forgets the top. A load that is under way is started again, because its reply may be another account's.
    void resetCache();

protected:
    bool isLoading() const { return _load != nullptr; }
    /// Replaces the load that is under way.
    void load();
    static LeaderboardUser parseRow(const Value& entry);
    /// Reads "userInfo" and "positionChanges". The name is the social user's, unless the server's is wanted and given.
    void parseOwnRow(const Value& response, bool takesServerName);

private:
    virtual Ref<net::Method> startLoad() = 0;
    /// Gets the whole reply, of any shape.
    virtual void completeLoad(const Value& reply) = 0;
    virtual void clearCache() = 0;

    std::optional<LeaderboardUser> _userInfo;
    int _positionChanges = 0;
    // The server doesn't hear of the player's looks, so a later reply may count the same changes again. These are the
    // places that the player had at the last look and at the last takeClimb(), 0 before, and the account's token.
    int _seenPlace = 0;
    int _checkedPlace = 0;
    std::string _accountOfPlaces;
    /// Owns the callback of the load that is under way.
    Ref<Object> _load;
};

}  // namespace game::player
