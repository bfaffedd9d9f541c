#pragma once

#include "farm/field/iso/IsoSprite.h"

namespace game::farm {

/// Where a tap selects a building: on its picture, within its footprint stretched back by its height.
class IsoClickZone {
public:
    explicit IsoClickZone(IsoSprite& sprite) : _sprite(sprite) {}

    /// Shifts the zone, by pixels.
    void setOffset(Point offset) { _offset = offset; }
    /// Scales only what createDebugView() draws.
    void setScale(float scale) { _scale = scale; }

    bool check(Point iso) const;
    /// The zone as a polygon of a random colour, in the sprite's coordinates.
    Ref<display::DisplayObject> createDebugView() const;

private:
    IsoSprite& _sprite;
    Point _offset;
    float _scale = 1;
};

}  // namespace game::farm
