/*
 * Turns what happens to a tab into analytics events: opening, clicks and closing are sent at once,
 * while noteViewed() only keeps the largest percentage for close() to send.
 */
#include "dialogs/map_menu/TabVisit.h"

#include <algorithm>
#include <utility>

#include "player/analytics/Analytics.h"
#include "player/time/TimeUtil.h"

namespace game::dialogs {

using player::Analytics;

TabVisit::TabVisit(const std::string& subject, const std::vector<std::string>& lists)
    : _prefix("Interface:" + subject + ":") {
    for (const std::string& list : lists) {
        _viewedPercents.emplace_back(list, 0);
    }
}

void TabVisit::open() {
    _isOpen = true;
    _openedAt = player::TimeUtil::instance().serverTimeMs();
    Analytics::trackDesign(_prefix + "Open", 1);
}

void TabVisit::trackClick(const std::string& button) const {
    Analytics::trackDesign(_prefix + button, 1);
}

void TabVisit::noteViewed(const std::string& list, int percent) {
    // A list that wasn't named to the constructor matches nothing here, so its percentage is
    // dropped.
    for (auto& [name, largest] : _viewedPercents) {
        if (name == list) {
            largest = std::max(largest, percent);
        }
    }
}

void TabVisit::close() {
    // Clears the flag as it is read, so a second close() sends nothing.
    if (!std::exchange(_isOpen, false)) {
        return;
    }
    Analytics::trackDesign(_prefix + "Close", (player::TimeUtil::instance().serverTimeMs() - _openedAt) / 1000);
    for (const auto& [list, percent] : _viewedPercents) {
        // A list left at 0 sends no event.
        if (percent > 0) {
            Analytics::trackDesign(_prefix + list, percent);
        }
    }
}

}  // namespace game::dialogs
