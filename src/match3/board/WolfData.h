#pragma once

#include <optional>
#include <vector>

#include "match3/generation/Area.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;
class LevelRequirement;

/// Where a wolf goes.
struct WolfData {
    WolfData() = default;
    explicit WolfData(const Value& settings);

    /// The goals that it walks towards.
    std::vector<Ref<LevelRequirement>> requirements;
    const Direction* direction = nullptr;
    /// The part of the board that it keeps to; none for the whole board.
    std::optional<Area> area;
};

}  // namespace game::match3
