#pragma once

#include "board_view/cells/StepPath.h"
#include "board_view/cells/ViewPoint.h"
#include "display/tree/DisplayObject.h"

namespace game::match3 {
struct Swapblock;
}

namespace game::board_view {

/// Moves the view of a swap block along the block's last move, as its progress is tweened from 0 to 1 in getTime()
/// seconds.
class SwapblockAnimator : public Object {
public:
    /// With revert, the view goes back to where it is now in onComplete().
    SwapblockAnimator(const match3::Swapblock& swapblock, Ref<display::DisplayObject> view, bool revert);

    float progress() const { return _progress; }
    void setProgress(float value);
    void onComplete();

    /// The length of the path in pixels.
    float getDistance() const { return _path.getDistance(); }
    float getTime() const { return _time; }

private:
    void moveTo(Point point);

    Ref<display::DisplayObject> _view;
    ViewPoint _viewPoint;
    StepPath _path;
    float _time;
    float _progress = 0;
};

}  // namespace game::board_view
