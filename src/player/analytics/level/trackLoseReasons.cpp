/*
 * Adds up, for each kind of goal, what the level's counters hold and what its requirements ask,
 * and sends the comparison as a design event.
 */
#include "player/analytics/level/trackLoseReasons.h"

#include "match3/board/LevelCounter.h"
#include "match3/board/StoneType.h"
#include "player/analytics/Analytics.h"

namespace game::player {

namespace {

struct LoseReason {
    std::string_view goalType;
    const char* event;
};

constexpr LoseReason LOSE_REASONS[] = {{"scores", "Levels:LoseReason:Points"},
                                       {"ice", "Levels:LoseReason:IceField"},
                                       {"rune", "Levels:LoseReason:Runes"},
                                       {"mark", "Levels:LoseReason:Mark"},
                                       {"water", "Levels:LoseReason:Water"}};

// Goals of one type may be counted under different keys: runes per stone, water under the name of
// its stone, the rest under the type itself.
std::string counterKeyOf(const match3::LevelRequirement& goal) {
    if (goal.getType() == "rune") {
        return goal.getStone().value_or("");
    }
    return goal.getType() == "water" ? std::string(match3::StoneType::WATER->name) : goal.getType();
}

}  // namespace

void trackLoseReasons(const match3::LevelCounter& counter, const match3::LevelRequirements& requirements,
                      const Area& area) {
    for (const auto& [goalType, event] : LOSE_REASONS) {
        int64_t has = 0;
        int64_t need = 0;
        // Goals of one kind share an event: runes at 3 of 5 and 4 of 4 make 7 of 9, sent as 1.
        for (const Ref<match3::LevelRequirement>& goal : requirements) {
            if (goal->getType() == goalType) {
                has += counter.getValue(counterKeyOf(*goal));
                need += goal->getCount();
            }
        }
        // A water goal is reached when at most `need` is left, so the comparison below is reversed.
        if (goalType == "water") {
            // With 2 allowed and 5 left, the comparison becomes 2 < 5, a miss.
            std::swap(has, need);
        }
        if (has >= 1) {
            Analytics::trackDesign(event, has < need, area);
        }
    }
}

}  // namespace game::player
