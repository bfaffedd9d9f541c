/*
 * Turns steps between cells into pixel vectors and finds the point reached at a given progress,
 * with equal time for each segment.
 */
#include "board_view/cells/StepPath.h"

#include <cmath>

#include "board_view/cells/CellsLayer.h"

namespace game::board_view {

using match3::Position;

namespace {

Point between(Position from, Position to) {
    return CellsLayer::getPoint(to.x, to.y) - CellsLayer::getPoint(from.x, from.y);
}

}  // namespace

void StepPath::addSegment(Position from, Position to) {
    if (from != to) {
        _segments.push_back({between(_start, from), between(from, to)});
    }
}

float StepPath::getDistance() const {
    float distance = 0;
    for (const Segment& segment : _segments) {
        distance += std::hypot(segment.resolution.x, segment.resolution.y);
    }
    return distance;
}

std::optional<StepPath::Moment> StepPath::at(double progress) const {
    constexpr double JUST_BEFORE = 0.999999;  // the end of a segment still belongs to it, not to the next one
    const auto count = static_cast<double>(_segments.size());
    // With two segments, progress 0.5 gives 0.999999 and so index 0 with share 1, the end of the
    // first segment. Progress 1 gives index 1, not 2.
    const double index = std::floor(count * progress * JUST_BEFORE);
    // Put as a negation so that NaN is refused too. An empty path fails because 0 is not below 0.
    if (!(index >= 0 && index < count)) {
        return std::nullopt;
    }
    const Segment& segment = _segments[static_cast<size_t>(index)];
    const auto share = static_cast<float>(count * progress - index);
    return Moment{segment.point + segment.resolution * share, share, static_cast<size_t>(index)};
}

}  // namespace game::board_view
