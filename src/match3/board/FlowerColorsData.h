#pragma once

#include <vector>

#include "match3/board/StoneType.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// The colours that a flower asks for.
struct FlowerColorsData {
    FlowerColorsData() = default;
    explicit FlowerColorsData(const Value& settings);

    /// Whether the view of the colours has been created.
    bool created = false;
    int id = 0;
    std::vector<const StoneType*> stoneTypes;
};

}  // namespace game::match3
