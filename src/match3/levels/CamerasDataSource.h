#pragma once

#include <optional>
#include <string>
#include <vector>

#include "match3/board/CameraItem.h"
#include "match3/board/Position.h"

namespace game::match3 {

/// The camera stops of a large board.
struct CamerasDataSource {
    CamerasDataSource() = default;
    explicit CamerasDataSource(const Value& settings);

    /// The stops in order; empty for a board that is visible whole.
    std::vector<CameraItem> list;
    /// What moves the camera on: "default", "trigger", "rune", "motion" or "climb".
    std::string mode = "default";
    /// The level begins with a flight over the stops.
    bool levelPreview = false;
    /// The stops of that flight; nullopt if they follow from the list.
    std::optional<std::vector<Position>> manualPreview;
};

}  // namespace game::match3
