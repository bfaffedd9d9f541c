#include "board_view/mechanics/conveyors/WaveAnimator.h"

#include <algorithm>
#include <cmath>

namespace game::board_view {

namespace {

/// The path of a ring-shaped belt is laid out three times, and only the middle lap is used: at its ends a curve would
/// be straight.
constexpr int LAPS = 3;

std::vector<Point> getListPonts(const WavePathData& data) {
    if (!data.cycled) {
        return data.path;
    }
    std::vector<Point> points;
    for (int lap = 0; lap < LAPS; ++lap) {
        points.insert(points.end(), data.path.begin(), data.path.end());
    }
    points.push_back(data.path.front());
    return points;
}

}  // namespace

WaveAnimator::WaveAnimator(const Ref<display::Sprite>& view, const WavePathData& data, float timePerPixel)
    : BezierAnimator(view, getListPonts(data)),
      _view(view),
      _cycled(data.cycled),
      _out(data.path.front()),
      _in(data.path.back()),
      _first(data.cycled ? progressAt(data.path.size()) : 0),
      _span(data.cycled ? progressAt(2 * data.path.size()) - _first : 1),
      _totalTime(totalLength() * _span * timePerPixel),
      _currentTime(_totalTime * (progressAt(data.index + (data.cycled ? data.path.size() : 0)) - _first) / _span) {
    WaveAnimator::advanceTime(0);
}

void WaveAnimator::advanceTime(float seconds) {
    constexpr float AHEAD = 0.001F;
    _currentTime = std::fmod(_currentTime + seconds, _totalTime);
    setProgress(_first + _span * _currentTime / _totalTime);
    const Point heading = getSuperPoint(progress()) - getSuperPoint(progress() - AHEAD);
    _view->setRotation(std::atan2(heading.y, heading.x));
    if (!_cycled) {
        clipAtEnds();
    }
}

/// Cuts the wave where the belt ends, half a cell beyond the ends of the path. The wave's own x axis points ahead.
void WaveAnimator::clipAtEnds() {
    constexpr float HALF = 32;
    const Point place{_view->x(), _view->y()};
    const float behind = std::min(Point::distance(place, _out) - HALF, HALF);
    const float ahead = std::min(Point::distance(place, _in) - HALF, HALF);
    _view->setClipRect(behind < HALF || ahead < HALF
                           ? std::optional(Rectangle{-behind, -HALF, std::max(behind + ahead, 0.0F), 2 * HALF})
                           : std::nullopt);
}

}  // namespace game::board_view
