/*
 * Loads one level's record and derives the few values that need more than a getter. Each parse
 * overwrites every field, including the once-only lock that setIndexByBoosters() sets.
 */
#include "player/user/UserLevel.h"

#include <fmt/format.h>

namespace game::player {

void UserLevel::parse(const Value& data) {
    level = data["level"].asInt();
    scores = data["scores"].asInt();
    star = data["star"].asInt();
    completedCnt = data["completed"].asInt();
    attempts = data["attempts"].asInt();
    loseStreak = data["loseStreak"].asInt();
    loseAttempts = data["loseAttempts"].asInt();
    freezeAttempts = data["freezeAttempts"].asInt();
    availableSeeAdv = true;
    // 0 is a possible step, so a record without the key needs -1 to mean none.
    _indexByBoosters = data.has("indexByBoosters") ? data["indexByBoosters"].asInt() : -1;
    _isSimplificationAlready = false;
}

std::string UserLevel::idToName(int level) {
    // For example, 10'203 becomes "3", while 57 and 10'000 itself stay whole.
    return std::to_string(level > 10'000 ? level % 100 : level);
}

void UserLevel::setIndexByBoosters(int index) {
    _indexByBoosters = index;
    _isSimplificationAlready = true;
}

std::string UserLevel::toString() const {
    return fmt::format("[UserLevel #{}, completed={}, star={}]", level, completedCnt, star);
}

}  // namespace game::player
