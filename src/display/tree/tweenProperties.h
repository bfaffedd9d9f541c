// The tweenable properties of every display object:
//
//     tween::to(tile, 0.2, {{X, 100}, {ALPHA, 0}});
#pragma once

#include "display/tree/DisplayObject.h"
#include "platform/tween/Tweens.h"

namespace game::display {

inline constexpr auto X = tween::property<&DisplayObject::x, &DisplayObject::setX>;
inline constexpr auto Y = tween::property<&DisplayObject::y, &DisplayObject::setY>;
inline constexpr auto SCALE = tween::property<&DisplayObject::scale, &DisplayObject::setScale>;
inline constexpr auto SCALE_X = tween::property<&DisplayObject::scaleX, &DisplayObject::setScaleX>;
inline constexpr auto SCALE_Y = tween::property<&DisplayObject::scaleY, &DisplayObject::setScaleY>;
inline constexpr auto ROTATION = tween::property<&DisplayObject::rotation, &DisplayObject::setRotation>;
inline constexpr auto WIDTH = tween::property<&DisplayObject::width, &DisplayObject::setWidth>;
inline constexpr auto HEIGHT = tween::property<&DisplayObject::height, &DisplayObject::setHeight>;
inline constexpr auto ALPHA = tween::property<&DisplayObject::alpha, &DisplayObject::setAlpha>;

}  // namespace game::display
