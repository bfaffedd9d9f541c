#pragma once

#include <optional>
#include <vector>

#include "match3/board/StoneTypeCount.h"

namespace game::match3 {

/// A button or lever that drives platforms.
struct PlatformTriggerData {
    PlatformTriggerData() = default;
    explicit PlatformTriggerData(const Value& settings);

    int getSumCounts() const;
    void setActiveType(StoneTypeCount typeCount) { activeType = typeCount; }

    /// The kind and number of hits that it asks for now.
    std::optional<StoneTypeCount> activeType;
    bool destroyed = false;
    bool recharge = false;
    /// Whether it was activated in this cycle.
    bool activated = false;
    /// Activations so far.
    int cyclesCount = 0;
    /// The id of the platforms that it drives.
    int id = 0;
    std::vector<StoneTypeCount> stoneTypes;
    /// Activations until it is used up; 0 for never.
    int cycles = 0;
};

}  // namespace game::match3
