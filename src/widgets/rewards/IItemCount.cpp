/*
 * Writes an amount as text in the form that its CountType asks for.
 */
#include "widgets/rewards/IItemCount.h"

#include "player/time/TimeUtil.h"
#include "widgets/rewards/timesText.h"

namespace game::widgets {

std::string IItemCount::countText(int count, CountType type) {
    switch (type) {
        case CountType::Booster:
        case CountType::Collection:
            return timesText(count);
        case CountType::Life:
            return player::TimeUtil::secondToString(count, true, true);
        case CountType::Percent:
            return std::to_string(count) + "%";
        // Auto ends here too, so a caller that wants it chosen by name has to do so first.
        default:
            return std::to_string(count);
    }
}

}  // namespace game::widgets
