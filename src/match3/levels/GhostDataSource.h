#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "match3/board/GhostTargetConfig.h"
#include "platform/base/Value.h"

namespace game::match3 {

struct GhostDataSource {
    GhostDataSource() = default;
    explicit GhostDataSource(const Value& settings);

    /// The targets with these numbers, "1,5,3", in the order of the numbers. Unknown ones are logged and left out.
    static std::vector<const GhostTargetConfig*> deserializeTargets(std::string_view ids);

    int period = 0;
    int onFieldCount = 0;
    int levelCount = 0;
    std::vector<const GhostTargetConfig*> targets;
};

}  // namespace game::match3
