#pragma once

#include <vector>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/Sprite.h"
#include "platform/tween/IAnimatable.h"

namespace game::board_view {

/// The path of one wave along a belt, in pixels of the board.
struct WavePathData {
    /// The point at which the wave starts.
    size_t index = 0;
    std::vector<Point> path;
    /// The belt closes on itself. Otherwise the first and the last point lie a cell beyond its ends.
    bool cycled = false;
};

/// Moves a wave along its path for as long as it is in a juggler, head first and at an even speed. On an open path the
/// wave is cut off at the ends of the belt, and begins anew when it has gone.
class WaveAnimator : public BezierAnimator, public tween::IAnimatable {
public:
    /// The path has at least two different points.
    WaveAnimator(const Ref<display::Sprite>& view, const WavePathData& data, float timePerPixel);

    void advanceTime(float seconds) override;

private:
    void clipAtEnds();

    Ref<display::Sprite> _view;
    bool _cycled;
    Point _out;
    Point _in;
    /// The part of the curve's progress that is used.
    float _first;
    float _span;
    /// Seconds for the whole path.
    float _totalTime;
    float _currentTime;
};

}  // namespace game::board_view
