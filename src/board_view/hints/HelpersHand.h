#pragma once

#include <optional>
#include <string_view>

#include "board_view/effects/EffectAnimation.h"

namespace game::match3 {
class Direction;
}

namespace game::board_view {

/// The hand that shows a gesture. Its fingertip is placed at a point of one display object, while the hand itself is
/// drawn in another, on top of what that has.
///
/// Its animations are "tap", "swipe_start", "swipe_slide", and "swipe_up", "swipe_down", "swipe_left" and "swipe_right"
/// across one cell. The last four are also there with "_boss" after the name, as the opponent's paw.
class HelpersHand {
public:
    /// The container must outlive the hand.
    explicit HelpersHand(display::DisplayObjectContainer& container) : _container(container) {}
    HelpersHand(const HelpersHand&) = delete;
    HelpersHand& operator=(const HelpersHand&) = delete;
    ~HelpersHand() { stop(); }

    /// Empty for any but the four straight directions.
    static std::string_view getAnimationByDirection(const match3::Direction* direction);

    /// Shows the hand with this animation at a point of the target.
    void setState(std::string_view animation, const display::DisplayObject& target, Point point = {},
                  float rotation = 0);
    /// These do nothing while the hand isn't shown.
    void setPosition(const display::DisplayObject& target, Point point);
    void slideTo(float duration, const display::DisplayObject& target, Point point);
    /// After a new layout: puts the hand back at its point, which ends a slide.
    void updatePosition();
    void stop();

    /// Null while it isn't shown.
    const EffectAnimation* clip() const { return _hand.get(); }

private:
    /// Notes the point for updatePosition(), and returns it in the container's coordinates.
    Point aimAt(const display::DisplayObject& target, Point point);

    display::DisplayObjectContainer& _container;
    Ref<EffectAnimation> _hand;
    Weak<const display::DisplayObject> _target;
    Point _point;
};

}  // namespace game::board_view
