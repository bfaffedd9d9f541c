#pragma once

#include "animation/ByteInput.h"
#include "animation/data/SkeletalData.h"

namespace game::animation {

/// Reads a whole skeleton file. Throws std::runtime_error or std::invalid_argument, with one message, for an invalid
/// file.
Ref<const SkeletalData> readSkeleton(ByteInput& input);

}  // namespace game::animation
