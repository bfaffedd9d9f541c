#pragma once

#include "board_view/panels/BezierAnimator.h"
#include "board_view/stones/IWrapperAnimator.h"

namespace game::board_view {

class StoneWrapper;

/// The path of a stone in a shuffle: it shrinks to the scale while it flies to the centre, and circles around that.
class ShuffleAnimator : public BezierAnimator, public IWrapperAnimator {
public:
    ShuffleAnimator(StoneWrapper& wrapper, Point centerPoint, Point startPoint, float scale);

    void setProgress(float progress) override;
    void finish() override;
    int getPriority() const override { return 0; }

private:
    float _scale;
};

}  // namespace game::board_view
