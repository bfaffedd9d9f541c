#pragma once

#include "board_view/stones/AnimatorPool.h"
#include "board_view/stones/StoneAnimator.h"

namespace game::board_view {

/// Pulls a stone to a point, accelerating, and stretches it on the way. It stays stretched.
class CombineAnimator : public StoneAnimator {
public:
    static Ref<CombineAnimator> borrowObject() { return AnimatorPool<CombineAnimator>::take(); }

    void init(StoneWrapper& wrapper, Point finalPoint, float sMain, float sSecondary, float time);

protected:
    void progressAnimation() override;
    void returnObject() override { AnimatorPool<CombineAnimator>::give(*this); }

private:
    Point _start;
    Point _final;
    Point _startScale;
    Point _finalScale;
};

}  // namespace game::board_view
