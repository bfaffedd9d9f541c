#pragma once

#include <string>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// A booster that a level offers at its start.
struct StartBoosterData {
    StartBoosterData() = default;
    explicit StartBoosterData(const Value& settings);

    std::string type;
    bool available = false;
    bool test = false;
    int count = 1;
    /// Where it may appear, each cell once.
    std::vector<Position> spawnArea;
};

}  // namespace game::match3
