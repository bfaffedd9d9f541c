#pragma once

#include <string>
#include <vector>

#include "farm/model/config/Registry.h"
#include "platform/geom/Point.h"
#include "player/tasks/GlobalRequirements.h"

namespace game::farm {

/// A circle, in the field's pixels. With a negative radius it is the whole field.
struct FarmZonePoint {
    bool contains(Point point) const;

    float x = 0;
    float y = 0;
    float r = 0;
};

/// An area of the farm that lies under fog until its requirements hold.
struct FarmZoneDO {
    explicit FarmZoneDO(const Value& data);

    std::string name;
    player::GlobalRequirements requirements;
    std::vector<FarmZonePoint> points;
};

class FarmZonesDOManager : public Registry<FarmZoneDO> {
public:
    FarmZonesDOManager() : Registry(Duplicate::FirstCounts) {}
};

}  // namespace game::farm
