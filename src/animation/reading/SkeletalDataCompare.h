#pragma once

#include "animation/data/SkeletalData.h"

namespace game::animation {

/// Compares two skeletons; for checking changes to the skeleton writer or reader.
struct SkeletalDataCompare {
    SkeletalDataCompare() = delete;

    /// Throws std::runtime_error at the first difference, naming both values: "10 != 12".
    static void compare(const SkeletalData& a, const SkeletalData& b);
};

}  // namespace game::animation
