#pragma once

#include <vector>

#include "board_view/stones/TweenAnimator.h"
#include "match3/timeline/PathItem.h"

namespace game::board_view {

class StoneWrapper;

/// Lets a stone fall along its path, faster and faster, and bounce where it lands.
///
/// The times are those of the rules: when the stone stands there on the board, it is seen there.
class FallAnimator : public TweenAnimator {
public:
    /// It begins so many seconds into the fall. The path may not be empty.
    FallAnimator(StoneWrapper& wrapper, std::vector<match3::PathItem> path, float advanceTime);

    /// Goes on to a new end.
    void continueFall(const std::vector<match3::PathItem>& path);
    /// Puts the stone at the end of its path.
    void finish() override;

protected:
    void progressAnimation(float progress) override;
    void disposedInNextFarame() override;

private:
    void append(const std::vector<match3::PathItem>& path);
    void calcTotalTime();
    void enter(size_t point);
    void leaveTeleport();

    StoneWrapper& _wrapper;
    std::vector<match3::PathItem> _points;
    float _speed;
    size_t _curPoint = SIZE_MAX;
    bool _animateTeleport = false;
};

}  // namespace game::board_view
