#pragma once

#include "board_view/stones/IWrapperAnimator.h"
#include "board_view/stones/TweenAnimator.h"
#include "platform/geom/Point.h"

namespace game::board_view {

class StoneWrapper;

/// A pooled animator of one stone. All are started in the same way:
///
///     const auto bounce = BounceAnimator::borrowObject();
///     bounce->init(wrapper, ...);
///     wrapper.setCurrentAnimator(bounce);
///     bounce->play();
class StoneAnimator : public TweenAnimator, public IWrapperAnimator {
public:
    /// Returns the animator to its pool.
    void finish() override;
    int getPriority() const override { return 0; }

protected:
    /// The scales of a stone that is stretched by sMain along a direction, and by sSecondary across it.
    static Point stretch(float direction, float sMain, float sSecondary);

    /// Releases the stone.
    void completeProgress() override;
    virtual void returnObject() = 0;

    /// Null while the animator is in its pool.
    StoneWrapper* _wrapper = nullptr;
};

}  // namespace game::board_view
