#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The trigger that a live event or a speech scenario waits for: {"event": name, "value": text}.
struct EventTrigger {
    /// A null value changes nothing.
    void parse(const Value& data) {
        if (!data.isNull()) {
            eventName = data["event"].asString();
            value = data["value"].isNull() ? "" : data["value"].toText();
            rawData = data;
        }
    }

    bool isEmpty() const { return rawData.isNull(); }

    /// The values are compared only when both sides have one.
    bool match(std::string_view name, std::optional<std::string_view> triggerValue) const {
        return !eventName.empty() && eventName == name && (!triggerValue || value.empty() || value == *triggerValue);
    }

    std::string eventName;
    std::string value;
    Value rawData;
};

}  // namespace game::player
