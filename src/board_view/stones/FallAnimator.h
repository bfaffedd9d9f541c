#pragma once

#include <optional>
#include <span>
#include <vector>

#include "board_view/stones/AnimatorPool.h"
#include "board_view/stones/StoneAnimator.h"
#include "match3/timeline/PathItem.h"

namespace game::board_view {

/// Lets a stone fall along its path, faster and faster, through gaps and teleports, and bounce where it lands. Its
/// total time is without the bounce.
class FallAnimator : public StoneAnimator {
public:
    static Ref<FallAnimator> borrowObject() { return AnimatorPool<FallAnimator>::take(); }

    /// Starts `advanceTime` seconds into the fall. The path must not be empty.
    void initFall(StoneWrapper& wrapper, std::span<const match3::PathItem> points, float advanceTime);
    /// Extends the fall to a new end point, without a jump in time.
    void continueFall(std::span<const match3::PathItem> points);
    /// Puts the stone at the end of its path.
    void finish() override;

protected:
    void progressAnimation() override;
    /// Keeps the stone for one more frame, in which the path may grow.
    void completeProgress() override {}
    void disposedInNextFarame() override;
    void returnObject() override { AnimatorPool<FallAnimator>::give(*this); }

private:
    void calcTotalTime();
    void enter(size_t point);
    void leaveTeleport();

    std::vector<match3::PathItem> _points;
    float _speed = 0;  // the speed at the first point
    std::optional<size_t> _curPoint;
    bool _animateTeleport = false;
};

}  // namespace game::board_view
