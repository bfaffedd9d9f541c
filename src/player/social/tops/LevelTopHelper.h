#pragma once

#include <vector>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "player/social/tops/FriendTopData.h"
#include "shell/SocialUser.h"

namespace game::player {

/// Carries the rows of a level's top, on the application's shared dispatcher.
class LevelTopEvent : public events::Event {
public:
    static constexpr events::EventOf<LevelTopEvent> CURRENT_TOP_UPDATED = "currentTopUpdated";

    explicit LevelTopEvent(std::vector<FriendTopData> top) : Event(CURRENT_TOP_UPDATED), rows(std::move(top)) {}

    const std::vector<FriendTopData> rows;
};

/// Compares the player's best score on a level with the friends', and posts that the player has beaten one of them.
class LevelTopHelper : public Object {
public:
    static LevelTopHelper& getInstance();

    /// A LevelTopEvent follows, at once if the level's scores are cached, and not at all if another top is asked for
    /// first. The player's row is always among the `maxCount` rows; free rows invite friends who don't play.
    void makeTopForLevel(int level, int maxCount);
    /// All rows of the level asked for last, without invitations.
    const std::vector<FriendTopData>& getFriendsTop() const { return _friendsTop; }
    /// Forgets the cached scores, which belong to the friends of one login. A request that is under way is made again.
    void resetCache();

    /// Posts behind the wait screen. The callback runs after a success and after a cancel.
    void postWall(int levelForMessage, int myScore, int friendScore, const shell::SocialUser& friendInfo,
                  Delegate<void()> wallPostCallBack);
    /// The preference that holds the time of the last post about this friend, in milliseconds since 1970.
    static std::string lastPostingKey(const std::string& friendId) { return "data_of_last_posting_" + friendId; }

private:
    void onTopReceivedCallback(const Value& reply);
    void updateCurrentTop(std::vector<FriendTopData>& topFriends) const;
    std::vector<FriendTopData> makeTopList(std::vector<FriendTopData>& topFriends) const;
    void addInvitations(std::vector<FriendTopData>& rows) const;

    int _level = 0;
    size_t _maxCount = 0;
    std::vector<FriendTopData> _friendsTop;
    bool _hasServerScores = false;
    /// Owns the callback of the request that is under way.
    Ref<Object> _request;
    Hold _waitScreen;
};

}  // namespace game::player
