#pragma once

#include "platform/base/Value.h"

namespace game::tools {

/// Adds a copy of one map to another. Where both have a key, maps are merged, lists are joined, and any other value is
/// replaced.
inline void addSettings(Value& target, const Value& settings) {
    for (const auto& [key, value] : settings.entries()) {
        Value merged = target.edit(key);
        if (merged.isMap() && value.isMap()) {
            addSettings(merged, value);
        } else if (merged.isList() && value.isList()) {
            for (const Value& item : value.items()) {
                merged.append(item.clone());
            }
        } else {
            merged = value.clone();
        }
        target.set(key, merged);
    }
}

}  // namespace game::tools
