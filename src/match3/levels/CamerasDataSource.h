#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/board/CameraItem.h"
#include "match3/board/Position.h"

namespace game::match3 {

/// The stops of the view over a large board.
struct CamerasDataSource {
    CamerasDataSource() = default;
    explicit CamerasDataSource(const Value& settings);

    /// In order; empty for a board that is seen whole.
    std::vector<CameraItem> list;
    /// What leads the view on: "default", "trigger", "rune", "motion" or "climb".
    std::string mode = "default";
    /// The level begins with a flight over them.
    bool levelPreview = false;
    /// The stops of that flight; nothing where they follow from the list.
    std::optional<std::vector<Position>> manualPreview;
};

}  // namespace game::match3
