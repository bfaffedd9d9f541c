/*
 * Decides whether a tap hits a building's sprite, and can draw the tested ground area for
 * debugging. Both read the sprite's position or sizes at the moment of the call, so they follow a
 * sprite that changes.
 */
#include "farm/field/iso/IsoClickZone.h"

#include "display/drawing/Canvas.h"
#include "farm/field/iso/IsoField.h"
#include "platform/util/ArrayUtils.h"

namespace game::farm {

bool IsoClickZone::check(Point iso) const {
    const float height = _sprite.isoHeight;
    // A tap on the upper part of a tall picture lands on ground behind the building, hence the
    // stretch. A sprite at (5, 5) that is 2 wide, 3 long and 1 high takes x from 4 to 7 and y from
    // 4 to 8.
    const Rectangle zone{_sprite.isoX - height, _sprite.isoY - height, _sprite.isoWidth + height,
                         _sprite.isoLength + height};
    const Point local = _sprite.parentToLocal(IsoField::isoToLocal(iso));
    // The hit test also finds the hidden pieces of the building's other levels and styles, which the bounds leave out.
    return zone.contains(iso - IsoField::localToIso(_offset)) && _sprite.getBounds(&_sprite).contains(local) &&
           _sprite.hitTest(local, false);
}

Ref<display::DisplayObject> IsoClickZone::createDebugView() const {
    const float w = _sprite.isoWidth;
    const float l = _sprite.isoLength;
    const float h = _sprite.isoHeight;
    // The footprint swept back by the height makes a hexagon. For w = 2, l = 3 and h = 1 the
    // corners are (-1, -1), (1, -1), (2, 0), (2, 3), (0, 3) and (-1, 2).
    std::vector<Point> corners{{-h, -h}, {w - h, -h}, {w, 0}, {w, l}, {0, l}, {-h, l - h}};
    for (Point& corner : corners) {
        corner = IsoField::isoToLocal({corner.x * _scale, corner.y * _scale}) + _offset;
    }
    const auto canvas = make<display::Canvas>();
    canvas->beginFill(static_cast<uint32_t>(ArrayUtils::randRange(0, 0xFFFFFF)), 0.8F);
    canvas->drawPolygon(make<display::geometry::Polygon>(corners));
    return canvas;
}

}  // namespace game::farm
