/*
 * Builds a fog zone from its configured name, requirements and circles, and tests whether a point
 * lies within one of the circles.
 */
#include "farm/model/config/FarmZoneDO.h"

#include <cmath>

#include "farm/model/config/EntityParams.h"

namespace game::farm {

bool FarmZonePoint::contains(Point point) const {
    // The border counts as inside, so a radius of 0 leaves just the centre.
    return r < 0 || std::hypot(point.x - x, point.y - y) <= r;
}

FarmZoneDO::FarmZoneDO(const Value& data)
    : name(textOf(data["name"])), requirements(player::listEntry(data, "requirements")) {
    for (const Value& circle : player::listEntry(data, "data").items()) {
        const auto number = [&circle](const char* key) { return static_cast<float>(circle[key].asDouble()); };
        points.push_back({number("x"), number("y"), number("r")});
    }
}

}  // namespace game::farm
