/*
 * Reads the farm levels into a lookup by number and works out which presents a gain of experience
 * earns. Levels go into a deque that only grows, and the map and _maxLevel point into it, since
 * appending to a deque doesn't move its elements. A number missing from the map falls back to
 * _maxLevel.
 */
#include "farm/model/config/FarmLevelDO.h"

#include <algorithm>

#include "platform/base/Numbers.h"
#include "player/checkedEntries.h"

namespace game::farm {

void FarmLevelDOManager::parse(const Value& list) {
    if (list.isNull()) {
        return;
    }
    _levelToDO.clear();
    int highest = 0;
    for (const Value& data : list.items()) {
        player::parseEntry("farmLevel", [&] {
            FarmLevelDO level{data["farmLevel"].asInt(), data["xp"].asInt()};
            for (const Value& present : player::listEntry(data, "reward").items()) {
                level.rewards.emplace_back(present);
            }
            highest = std::max(highest, level.level);
            const FarmLevelDO& stored = _everLoaded.emplace_back(std::move(level));
            _levelToDO[stored.level] = &stored;
        });
    }
    // Adding 1.0 makes the sum a double, so it can't overflow int. With no valid entry the final
    // level is number 1.
    _maxLevel = &_everLoaded.emplace_back(FarmLevelDO{toInt(highest + 1.0), UNREACHABLE_XP});
}

const FarmLevelDO& FarmLevelDOManager::getLevelData(int level) const {
    const auto found = _levelToDO.find(level);
    return found != _levelToDO.end() ? *found->second : *_maxLevel;
}

std::vector<Ref<FarmLevelRewardData>> FarmLevelDOManager::getRewardsBetween(const FarmLevelDO& level, int startXp,
                                                                            int endXp) {
    std::vector<Ref<FarmLevelRewardData>> earned;
    const int count = static_cast<int>(level.rewards.size());
    for (int number = 1; number <= count; ++number) {
        const bool isOnTheWay = number < count;
        // With 100 xp and three rewards the points are 33, 66 and 100; the last uses level.xp
        // itself, as the steps would end at 99.
        const int point = isOnTheWay ? level.xp / count * number : level.xp;
        if (startXp < point && point <= endXp) {
            earned.push_back(make<FarmLevelRewardData>(level, level.rewards[number - 1], isOnTheWay, startXp, point));
            // The next present's span starts here: a rise from 40 to 100 gives the spans 40 to 66
            // and 66 to 100.
            startXp = point;
        }
    }
    return earned;
}

}  // namespace game::farm
