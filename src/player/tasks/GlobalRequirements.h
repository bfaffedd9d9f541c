#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// One condition. Its type selects the checker of GlobalChecker that gives the other fields their meaning.
struct GlobalRequirementItem {
    static constexpr const char* QUEST = "quest";
    static constexpr const char* EVENT = "event";
    static constexpr const char* DAY_OF_WEEK = "dayofweek";
    static constexpr const char* WEEK_NUMBER_MOD4 = "weekNumberMod4";
    static constexpr const char* M3_LEVEL = "m3level";

    /// Whether the number is among `values` or, without that list, equals `value`.
    bool checkValueIsEqual(int number) const;

    std::string type;
    int value = 0;
    std::optional<std::vector<int>> values;
    int level = 0;
    std::string tag;
    std::string name;  ///< of the task, event, collection or building that is required
};

/// The conditions that must all hold before a task, a live event or a farm object becomes available.
struct GlobalRequirements {
    explicit GlobalRequirements(const Value& list = {});

    /// The first requirement of this type, or null.
    const GlobalRequirementItem* getByType(std::string_view type) const;

    std::vector<GlobalRequirementItem> requirements;
    /// The list as it was received, for the analytics.
    Value rawData;
};

}  // namespace game::player
