#pragma once

#include "animation/data/SkeletalData.h"

namespace game::animation {

/// For whoever changes how skeletons are written or read.
struct SkeletalDataCompare {
    SkeletalDataCompare() = delete;

    /// Throws std::runtime_error at the first difference, naming both values: "10 != 12".
    static void compare(const SkeletalData& a, const SkeletalData& b);
};

}  // namespace game::animation
