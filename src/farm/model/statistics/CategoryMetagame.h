#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/context/AppContext.h"

namespace game::farm {

/// The farm's counters of this run, from which the session's report is made, and its design events.
class CategoryMetagame : public Object {
public:
    static CategoryMetagame& getInstance() { return context::AppContext::get<CategoryMetagame>(); }

    /// Sends the design event "Meta:" and the name.
    static void track(std::string_view btnName, double value = 1);
    /// The same with the analytics key of the open dialog, and ":", before the name.
    static void trackDialog(std::string_view btnName, double value = 1);

    /// Reports how long the farm took to load, if this is its first opening and the map's button has led there.
    void onMetaOpen();

    bool firstLoad = true;
    bool metagameButtonClicked = false;

    int64_t farmMoneySpent = 0;
    int64_t farmStarsEarned = 0;
    int64_t farmStarsSpent = 0;
    int64_t marketOrderCompletedCount = 0;
    int64_t marketOrderRejectedCount = 0;
    int64_t productionOrderPlaced = 0;
    int64_t productionOrderCompleted = 0;
    /// The prices paid for factory slots, for speed-ups and for the market's boosters.
    int64_t metaSlotBuySpent = 0;
    int64_t metaSpeedUpSpent = 0;
    int64_t marketSpent = 0;
    int64_t farmOpened = 0;
    /// The seconds of each visit.
    std::vector<int> farmSessions;
};

}  // namespace game::farm
