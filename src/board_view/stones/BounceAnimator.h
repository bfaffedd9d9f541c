#pragma once

#include "board_view/stones/TweenAnimator.h"
#include "platform/geom/Point.h"

namespace game::board_view {

class StoneWrapper;

/// A stone that has landed goes up a little and settles.
class BounceAnimator : public TweenAnimator {
public:
    static constexpr float TIME = 0.1875F;  ///< seconds
    static constexpr float HEIGHT = 8;

    /// The height is the way to the middle of the bounce.
    BounceAnimator(StoneWrapper& wrapper, Point rest, Point height);

protected:
    void progressAnimation(float progress) override;
    void disposedInNextFarame() override;

private:
    StoneWrapper& _wrapper;
    Point _rest;
    Point _height;
};

}  // namespace game::board_view
