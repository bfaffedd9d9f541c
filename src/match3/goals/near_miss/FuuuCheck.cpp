/*
 * Answers questions about a group of goals by calling the functions that its rule points to, and
 * adds up or lists the results.
 */
#include "match3/goals/near_miss/FuuuCheck.h"

#include <algorithm>

#include "platform/base/Numbers.h"

namespace game::match3 {

bool FuuuCheck::isFuuu() const {
    return rule->isFuuu(*this);
}

int FuuuCheck::getCountType(const LevelRequirement& goal) const {
    // A goal for 10 that has reached 12 may measure -2. Raised to 0, it can't offset what another
    // goal of the group lacks.
    return std::max(rule->getCountType(*this, goal), 0);
}

int FuuuCheck::countByRequirements() const {
    double sum = 0;  // level files may ask for any number
    for (const LevelRequirement* goal : requirements) {
        sum += getCountType(*goal);
    }
    return toInt(sum);
}

std::vector<FuuuLeftData> FuuuCheck::leftBySubTypes() const {
    std::vector<FuuuLeftData> list;
    for (const LevelRequirement* goal : requirements) {
        if (const int count = getCountType(*goal); count > 0) {
            list.emplace_back(*goal, count);
        }
    }
    return list;
}

FuuuLeftData FuuuCheck::left() const {
    return rule->left(*this);
}

}  // namespace game::match3
