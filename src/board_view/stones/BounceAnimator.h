#pragma once

#include "board_view/stones/AnimatorPool.h"
#include "board_view/stones/StoneAnimator.h"

namespace game::board_view {

/// A short push away from a point and back, in which the stone may be squashed. Every fall ends in one.
class BounceAnimator : public StoneAnimator {
public:
    static Ref<BounceAnimator> borrowObject() { return AnimatorPool<BounceAnimator>::take(); }

    /// After the delay the stone goes bounceH pixels from its final point in the direction (radians), where its scale
    /// is sMain along that and sSecondary across, and comes back at scale 1.
    void init(StoneWrapper& wrapper, float sMain, float sSecondary, float direction, Point finalPoint, float bounceH,
              float time, float delay);
    int getPriority() const override { return 2; }

protected:
    void progressAnimation() override;
    void returnObject() override { AnimatorPool<BounceAnimator>::give(*this); }

private:
    Point _finalPoint;
    Point _bounce;
    Point _bounceScale;  // keeps a squashed stone on its edge
    Point _startScale;
    Point _squash;
    float _startProgress = 0;  // the delay's share of the time
};

}  // namespace game::board_view
