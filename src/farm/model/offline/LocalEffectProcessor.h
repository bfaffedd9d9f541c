#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "player/rewards/RewardData.h"

namespace game::farm {

/// The effects, or perks, of the offline farm: how they shorten waits, count their uses and cool down, as on the
/// server. It works on the records {"name", "q", "usedCount", "endTime"} that FarmLocalUserModule holds under
/// "effects". An effect is usable while the player has some of it and it is not cooling down.
///
/// A `stage` is the map of an entity under construction or of a contract in a queue.
struct LocalEffectProcessor {
    using Tags = std::vector<std::string>;

    LocalEffectProcessor() = delete;

    /// The share of a wait that the usable effects with these tags take off.
    static float getPowerEffects(const Tags& effectTags, float maxPower = 1);
    static int getStageLength(int stageLength, const Tags& effectTags);

    /// Counts one use of each usable effect with these tags. Those that begin to cool down are listed in the stage's
    /// "effects".
    static void usedEffects(const Tags& effectTags, Value stage);
    /// Grants what the effects that the stage lists add to the reward's action.
    static void processDrop(const player::RewardData& rewardData, std::string_view actionName, const Value& stage);
    static void clearEffects(Value stage);

    /// Counts one use of the effect, if it is usable.
    static void useEffect(std::string_view name);
    /// Ends all cooldowns.
    static void cheatResetEndTime();
};

}  // namespace game::farm
