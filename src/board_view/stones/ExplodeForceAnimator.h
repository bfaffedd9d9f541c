#pragma once

#include "board_view/stones/BounceAnimator.h"

namespace game::board_view {

/// The bounce with which a stone gives way to an explosion nearby.
class ExplodeForceAnimator : public BounceAnimator {
public:
    static Ref<ExplodeForceAnimator> borrowObject() { return AnimatorPool<ExplodeForceAnimator>::take(); }

    int getPriority() const override { return 1; }

protected:
    void returnObject() override { AnimatorPool<ExplodeForceAnimator>::give(*this); }
};

}  // namespace game::board_view
