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

Point HelpersHand::inContainer(const display::DisplayObject& target, Point point) const {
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
        tween::Tweens::killTweensOf(_hand.get());
        _hand->setPosition(inContainer(target, point));
    }
}

void HelpersHand::slideTo(float duration, const display::DisplayObject& target, Point point) {
    if (_hand) {
        const Point to = inContainer(target, point);
        tween::Tweens::killTweensOf(_hand.get());
        tween::to(_hand, duration, {{display::X, to.x}, {display::Y, to.y}});
    }
}

void HelpersHand::stop() {
    if (_hand) {
        std::exchange(_hand, nullptr)->clean();
    }
}

}  // namespace game::board_view
