#include "player/quests/LevelCounterGrowth.h"

#include <climits>

#include "platform/base/random.h"

namespace game::player {

Ref<match3::LevelCounter> LevelCounterGrowth::takeDifference(match3::LevelCounter& counter) {
    constexpr std::string_view versionKey = "version";
    const int version = counter.getValue(versionKey);
    if (version == 0) {
        counter.setCounterValue(versionKey, randomInt(1, INT_MAX - 1));
    }
    const Ref<match3::LevelCounter> previous = std::exchange(_previous, counter.copy());
    const bool isSameLevel = version != 0 && previous && previous->getValue(versionKey) == version;
    return isSameLevel ? counter.difference(*previous) : counter.copy();
}

}  // namespace game::player
