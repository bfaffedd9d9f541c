// The farm has two kinds of coordinates. Iso coordinates count tiles along the two diagonals of the ground; layer
// coordinates count pixels from the top corner of the tile (0, 0).
#pragma once

#include <vector>

#include "display/tree/FastSortDPC.h"
#include "farm/field/iso/IsoSprite.h"
#include "farm/field/iso/RSPHash.h"
#include "platform/tween/IAnimatable.h"

namespace game::farm {

/// A layer of IsoSprites. It positions them, hides those outside the view and draws them from back to front.
///
/// The order is a graph: a sprite knows those that it overlaps on the screen, as behind it or in front of it. Only the
/// edges of a sprite that was added or has moved are worked out again, and the drawing order at most once a frame.
class IsoField : public display::FastSortDPC, public tween::IAnimatable {
public:
    static constexpr float TILE_WIDTH = 150;
    static constexpr float TILE_HEIGHT = 50;

    static Point isoToLocal(Point iso) { return {(iso.x - iso.y) * TILE_WIDTH / 2, (iso.x + iso.y) * TILE_HEIGHT / 2}; }
    static Point localToIso(Point local) {
        return {local.x / TILE_WIDTH + local.y / TILE_HEIGHT, local.y / TILE_HEIGHT - local.x / TILE_WIDTH};
    }

    /// The field may be null, in tests. For the other argument see setZSortEnabled().
    explicit IsoField(BuilderField* field, bool zSortEnabled = true)
        : FastSortDPC("isoField"), _field(field), _zSortEnabled(zSortEnabled) {}
    void construct() override;
    void dispose() override;

    BuilderField* builderField() const { return _field; }

    /// Without sorting, sprites that are added are drawn in the order of their adding.
    void setZSortEnabled(bool enabled) { _zSortEnabled = enabled; }

    /// Each throws std::logic_error for a sprite that is on the layer already, or is not.
    void addIsoSprite(const Ref<IsoSprite>& sprite);
    void removeIsoSprite(IsoSprite& sprite);

    void moveIsoSprite(IsoSprite& sprite, float isoX, float isoY, float isoZ);
    /// Positions the sprite again, after its box has changed.
    void projectSprite(IsoSprite& sprite);
    /// Sorts the sprite again after its bounds have changed; one that is out of the view, when it comes back.
    void forceResortSingleSprite(IsoSprite& sprite);

    /// The topmost sprite on whose footprint the iso point lies, and the topmost that a tap there selects; or null.
    IsoSprite* getObject(Point iso) { return getObjectInternal(iso, false); }
    IsoSprite* getObjectClick(Point iso) { return getObjectInternal(iso, true); }
    /// The first visible sprite, in the order of their adding, whose screen bounds contain the point; or null. The
    /// point is in the layer's coordinates.
    IsoSprite* getObjectAtClickPointByScreenBounds(Point local) const;

    /// Has the next frame look again at which sprites are in the view. It does so by itself when the view moves.
    void forceUpdateVisibleObjects() { _isForceUpdateVisibleObject = true; }
    void advanceTime(float time) override;

private:
    static bool isInFront(const IsoSprite& a, const IsoSprite& b);
    void singleSortRSP(IsoSprite& sprite);
    void updateVisibleObject();
    void updateDepthsIfNeed();
    void placeRSP(IsoSprite& sprite);
    IsoSprite* getObjectInternal(Point iso, bool useClickZone);

    BuilderField* _field;
    std::vector<Ref<IsoSprite>> _isoSprites;  // in the order of their adding
    std::vector<IsoSprite*> _drawOrder;       // scratch
    RSPHash _rspHash{3 * TILE_WIDTH, 9 * TILE_HEIGHT};
    Rectangle _screenRect;  // the view, with a margin
    bool _zSortEnabled;
    bool _zOrderInvalid = false;
    bool _isForceUpdateVisibleObject = true;
};

}  // namespace game::farm
