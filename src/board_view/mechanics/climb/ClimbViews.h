#pragma once

#include <array>
#include <vector>

#include "board_view/panels/BezierAnimator.h"
#include "match3/mechanics/climb/ClimbViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"
#include "platform/geom/Point.h"
#include "platform/tween/Tweens.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class EffectKit;
class IGameFieldUI;

/// Shows how climbers step, and how they leave: off the screen, or to the moves counter, from which they take their
/// penalty.
class ClimbViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void preDestroy();
    void move(const match3::ClimbMoveViewAction& action);
    void fly(const match3::ClimbFlyViewAction& action);
    void flyAway(const match3::GameStone& stone, const match3::GameCell& exit);
    void flyToCounter(const match3::GameStone& stone, Point counter);
    void starEffect(Point counter);
    /// Lets the climber take moves from the counter, which is at this point of the stage.
    void takePenalty(const match3::GameStone& stone, Point counter);
    /// Moves the object along a curve through the points, and then disposes it.
    void driftAway(const Ref<display::DisplayObject>& object, std::array<Point, 3> points, float seconds,
                   tween::Ease ease);
    void pulseCounter();

    match3::BoardViews* _views = nullptr;
    events::EventDispatcher* _ed = nullptr;
    EffectKit* _kit = nullptr;
    IGameFieldUI* _ui = nullptr;

    /// The pulse of the moves counter.
    tween::Tween _pulse;
    /// The curves of objects that are drifting away. Their tweens end with the level.
    std::vector<Ref<BezierAnimator>> _curves;
};

}  // namespace game::board_view
