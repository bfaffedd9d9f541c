#pragma once

#include "player/dialogs/rewardDialogs.h"
#include "player/social/tops/TopHelper.h"

namespace game::player {

/// The global leaderboard, which reloads itself when the server has said that it will change, and the dialogs of the
/// leaderboard quest: rewards that can be claimed, and places that the player has just passed.
class LeaderboardTopHelper : public TopHelper {
public:
    static LeaderboardTopHelper& getInstance();

    /// Loads the top unless it is cached. Event::COMPLETE follows.
    void leaderboard();
    /// Loads it whatever is cached.
    void update() { load(); }
    /// In the server's order; nothing before the first answer, and offline.
    const std::optional<std::vector<LeaderboardUser>>& leaderboardCache() const { return _leaderboardCache; }

    /// The rewards that can be claimed now. Nothing while neither rewards nor climbs may be shown: offline, without a
    /// leaderboard quest, and after they were offered for this load.
    std::optional<std::vector<Ref<LeaderboardRewardDialogParams>>> leaderboardRewards() const;
    /// Opens a dialog for each of them, and checks both tops for a climb. Returns the number of reward dialogs.
    int showLeaderboardReward();

private:
    Ref<net::Method> startLoad() override;
    void completeLoad(const Value& reply) override;
    void clearCache() override;

    bool isOutdated() const;
    void checkComebackLeaders(TopHelper& top, Hold& waiting, bool announces);
    void checkData(TopHelper& top, bool announces);

    std::optional<std::vector<LeaderboardUser>> _leaderboardCache;
    double _nextUpdate = 0;  // in seconds of server time; 0 while the server has named none
    bool _rewardShown = false;
    Hold _waitForWorldTop;
    Hold _waitForFriendsTop;
};

}  // namespace game::player
