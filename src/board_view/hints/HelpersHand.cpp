/*
 * Keeps one hand clip that is made on demand and placed at a point given in another object's
 * coordinates. setState() has to come first; setPosition() and slideTo() then move the same clip,
 * and both go through aimAt(), which remembers the target and the point so that updatePosition()
 * can aim again later. stop() gives the clip up, and the next setState() makes a new one.
 */
#include "board_view/hints/HelpersHand.h"

#include "display/tree/tweenProperties.h"
#include "match3/board/Direction.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::Direction;

std::string_view HelpersHand::getAnimationByDirection(const Direction* direction) {
    return direction == Direction::TOP      ? "swipe_up"
           : direction == Direction::BOTTOM ? "swipe_down"
           : direction == Direction::LEFT   ? "swipe_left"
           : direction == Direction::RIGHT  ? "swipe_right"
                                            : "";
}

Point HelpersHand::aimAt(const display::DisplayObject& target, Point point) {
    _target = refTo(&target);
    _point = point;
    return _container.globalToLocal(target.localToGlobal(point));
}

void HelpersHand::setState(std::string_view animation, const display::DisplayObject& target, Point point,
                           float rotation) {
    if (!_hand) {
        _hand = make<EffectAnimation>("HelperHand", true);
    }
    _container.addChild(_hand);
    _hand->play(animation);
    _hand->setRotation(rotation);
    setPosition(target, point);
}

void HelpersHand::setPosition(const display::DisplayObject& target, Point point) {
    if (_hand) {
        // A slide that is still running would go on writing x and y and pull the hand away from
        // this point.
        tween::Tweens::killTweensOf(_hand.get());
        _hand->setPosition(aimAt(target, point));
    }
}

void HelpersHand::slideTo(float duration, const display::DisplayObject& target, Point point) {
    if (_hand) {
        const Point to = aimAt(target, point);
        tween::Tweens::killTweensOf(_hand.get());
        tween::to(_hand, duration, {{display::X, to.x}, {display::Y, to.y}});
    }
}

void HelpersHand::updatePosition() {
    // The target is held weakly, so a hand whose target is gone stays where it is.
    if (const Ref<const display::DisplayObject> target = _target.lock()) {
        setPosition(*target, _point);
    }
}

void HelpersHand::stop() {
    if (_hand) {
        std::exchange(_hand, nullptr)->clean();
    }
}

}  // namespace game::board_view
