#pragma once

#include <fmt/format.h>

#include "display/drawing/QuadBatch.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/TestLevel.h"

namespace game {
inline void PrintTo(const Rectangle& place, std::ostream* out) {
    *out << fmt::format("({}, {}, {}, {})", place.x, place.y, place.width, place.height);
}
}  // namespace game

namespace game::board_view {

/// A level of 12 x 12 cells, of which 4 x 4 are seen; a camera at (2, 2) shows its top left corner. The cameras and the
/// cells are given as in a level's file.
inline match3::DataSources largeLevel(std::string_view cameras, std::string_view cells = "") {
    match3::DataSources data;
    data.parseData(fmt::format(R"({{"schema": {{"width": 12, "height": 12, "activeWidth": 4, "activeHeight": 4,
                                                "cells": [{}]}},
                                    "balance": {{"stones": []}}, "requirements": [{{"type": "moves", "count": 9}}],
                                    "cameras": {{"levelPreview": true, {}}}}})",
                               cells, cameras));
    return data;
}

/// Where the quads of a layer that is one batch lie, to a hundredth of a pixel.
inline std::vector<Rectangle> quadsOf(display::DisplayObjectContainer& layer) {
    const auto corners = dynamic_cast<display::QuadBatch&>(*layer.getChildAt(0)).renderer().mesh().positions();
    const auto rounded = [](float pixels) { return std::round(pixels * 100) / 100; };
    std::vector<Rectangle> quads;
    for (size_t first = 0; first < corners.size(); first += 4) {
        const engine::Vec2 bottomLeft = corners[first];
        const engine::Vec2 topRight = corners[first + 3];
        quads.push_back({rounded(bottomLeft.x), rounded(-topRight.y), rounded(topRight.x - bottomLeft.x),
                         rounded(topRight.y - bottomLeft.y)});
    }
    return quads;
}

}  // namespace game::board_view
