#pragma once

#include <optional>
#include <vector>

#include "match3/board/Position.h"
#include "platform/geom/Point.h"

namespace game::board_view {

/// A path from cell to cell, in pixels from where it begins. Each segment takes the same share of the time, however
/// long it is.
class StepPath {
public:
    explicit StepPath(match3::Position start = {}) : _start(start) {}

    /// A segment needn't begin where the last one ended. One from a cell to itself is ignored.
    void addSegment(match3::Position from, match3::Position to);
    /// The length in pixels.
    float getDistance() const;

    struct Moment {
        Point offset;
        /// The fraction of the segment, from 0 to 1.
        float share;
        /// The index of that segment.
        size_t index;
    };
    /// The position at a progress from 0 to 1; nullopt if there are no segments.
    std::optional<Moment> at(double progress) const;

private:
    struct Segment {
        Point point;
        Point resolution;
    };

    match3::Position _start;
    std::vector<Segment> _segments;
};

}  // namespace game::board_view
