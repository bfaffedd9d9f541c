#pragma once

#include <deque>
#include <limits>
#include <map>
#include <vector>

#include "platform/base/Object.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

/// One farm level.
struct FarmLevelDO {
    int level = 0;
    /// The experience that it takes to reach this level from the one before.
    int xp = 0;
    /// The last is the present for reaching it; the others are handed out at equal steps on the way.
    std::vector<player::RewardData> rewards = {};
};

/// One present of a farm level, earned when the experience reaches `xpTo`.
class FarmLevelRewardData : public Object {
public:
    FarmLevelRewardData(const FarmLevelDO& of, const player::RewardData& present, bool isOnTheWay, int from, int to)
        : level(of), rewardData(present), isProgressReward(isOnTheWay), xpFrom(from), xpTo(to) {}

    const FarmLevelDO& level;
    const player::RewardData& rewardData;
    const bool isProgressReward;
    const int xpFrom;
    const int xpTo;
    /// What the player has got, once the present has been handed out.
    player::RewardResults drop;
};

/// The farm levels, followed by a final one that is never reached. As in a Registry, records outlive a reload.
class FarmLevelDOManager {
public:
    static constexpr int UNREACHABLE_XP = std::numeric_limits<int>::max();

    /// Replaces the levels; a null list changes nothing.
    void parse(const Value& list);

    bool hasLevels() const { return !_levelToDO.empty(); }
    /// The final level for a number that isn't configured.
    const FarmLevelDO& getLevelData(int level) const;
    int getLevelXP(int level) const { return getLevelData(level).xp; }
    const FarmLevelDO& maxLevel() const { return *_maxLevel; }

    /// The presents of a level that are earned when the experience rises from `startXp` to `endXp`.
    static std::vector<Ref<FarmLevelRewardData>> getRewardsBetween(const FarmLevelDO& level, int startXp, int endXp);

private:
    std::deque<FarmLevelDO> _everLoaded{{1, UNREACHABLE_XP}};
    std::map<int, const FarmLevelDO*> _levelToDO;
    const FarmLevelDO* _maxLevel = &_everLoaded.front();
};

}  // namespace game::farm
