#pragma once

#include <optional>
#include <span>

#include "platform/geom/Rectangle.h"

namespace game {

enum class Axis { X, Y };

/// How far the box has to move along the axis to lie within the area and clear of the obstacles: 0 if it does already,
/// none if there is no such place. Of several places the nearest is taken.
std::optional<float> findWayOut(const Rectangle& box, std::span<const Rectangle> obstacles, const Rectangle& area,
                                Axis axis);

}  // namespace game
