/*
 * Projects iso sprites onto the screen, hides those out of view and draws the rest from back to
 * front. A spatial hash finds a sprite's neighbours, and each overlapping pair is linked as one
 * behind the other; a walk along these links then gives the order of the children. The links are
 * renewed sprite by sprite, while the order is rebuilt at most once a frame, and only if it was
 * marked as invalid. A sprite out of view puts off its sorting until it is seen again. Taps use
 * the same hash and take the hit that is drawn last.
 */
#include "farm/field/iso/IsoField.h"

#include <algorithm>
#include <stdexcept>

#include "display/tree/Scenery.h"
#include "display/tree/Stage.h"

namespace game::farm {

void IsoField::construct() {
    FastSortDPC::construct();
    display::Scenery::current->juggler.add(this);
}

void IsoField::dispose() {
    leaveJuggler();
    FastSortDPC::dispose();
}

void IsoField::advanceTime(float /*time*/) {
    // The view goes first: sprites that come into it are sorted there, which can make the order
    // invalid for the next step.
    updateVisibleObject();
    updateDepthsIfNeed();
}

// Sprites.

void IsoField::addIsoSprite(const Ref<IsoSprite>& sprite) {
    if (sprite->parent() == this) {
        throw std::logic_error("double adding of iso sprite");
    }
    addChild(sprite);
    _isoSprites.push_back(sprite);
    sprite->_field = refTo(this);
    // This fills the box that the sort below compares, so it has to come first.
    projectSprite(*sprite);
    sprite->added();
    _rspHash.moveIsoSprite(*sprite);
    if (_zSortEnabled) {
        singleSortRSP(*sprite);
    }
    forceUpdateVisibleObjects();
}

void IsoField::removeIsoSprite(IsoSprite& sprite) {
    if (sprite.parent() != this) {
        throw std::logic_error("you are trying to remove IsoSprite without parent or from other iso layer");
    }
    // The field drops its own references below, so this one keeps the sprite alive until removed()
    // has run.
    const Ref<DisplayObject> keptAlive = removeChild(&sprite);
    // placeRSP() follows the links by plain pointers, so none may be left to a sprite that is
    // gone.
    sprite.removeFromAllDependecies();
    std::erase(_isoSprites, keptAlive);
    _rspHash.removeIsoSprite(sprite);
    sprite.removed();
}

void IsoField::moveIsoSprite(IsoSprite& sprite, float isoX, float isoY, float isoZ) {
    // The projection reads the new position, so it comes second. It renews the sort box but no
    // links; forceResortSingleSprite() does that.
    sprite.setIsoPosition(isoX, isoY, isoZ);
    projectSprite(sprite);
}

void IsoField::projectSprite(IsoSprite& sprite) {
    constexpr float FLAT_MARGIN = 0.01F;  // lets a box without a width still sort against its neighbours
    const Point ground = isoToLocal({sprite.isoX, sprite.isoY});
    sprite.setX(ground.x);
    // A unit of height lifts the picture by half a tile: an isoZ of 2 moves it up by one
    // TILE_HEIGHT.
    sprite.setY(ground.y - sprite.isoZ * TILE_HEIGHT / 2);
    const float dx = sprite.isoDX + (sprite.isoWidth == 0 ? FLAT_MARGIN : 0);
    const float dy = sprite.isoDY + (sprite.isoLength == 0 ? FLAT_MARGIN : 0);
    // The margins widen the box on both sides along x and y, but not along z. csY serves as the
    // last tie-breaker; for a footprint of 2 by 2 it is the sprite's y plus one TILE_HEIGHT.
    sprite._box = {.minX = sprite.isoX - dx,
                   .maxX = sprite.isoX + sprite.isoWidth + dx,
                   .minY = sprite.isoY - dy,
                   .maxY = sprite.isoY + sprite.isoLength + dy,
                   .minZ = sprite.isoZ,
                   .maxZ = sprite.isoZ + sprite.isoHeight,
                   .csY = sprite.y() + (sprite.isoWidth + sprite.isoLength) * TILE_HEIGHT / 4};
    sprite.recalculateIsoBounds();
}

// Sorting.

bool IsoField::isInFront(const IsoSprite& a, const IsoSprite& b) {
    // One box reaches past another if its far side is beyond the other's near side on all three
    // axes. Take two unit boxes side by side at x = 0 and x = 1, without margins: the second
    // reaches past the first but not the reverse, since 1 < 1 fails, so the second is in front.
    const auto reachesPast = [](const IsoSprite::SortBox& one, const IsoSprite::SortBox& other) {
        return other.minX < one.maxX && other.minY < one.maxY && other.minZ < one.maxZ;
    };
    if (const bool aReaches = reachesPast(a._box, b._box); aReaches != reachesPast(b._box, a._box)) {
        return aReaches;
    }
    // Boxes that cut into each other, or of which neither reaches past the other, are ordered by
    // priority and then by which is lower on the screen.
    return a.sortPriority != b.sortPriority ? a.sortPriority > b.sortPriority : a._box.csY > b._box.csY;
}

void IsoField::forceResortSingleSprite(IsoSprite& sprite) {
    if (sprite.parent() != this) {
        return;
    }
    const bool isInView = sprite.screenBounds.intersects(_screenRect);
    sprite.setVisible(isInView);
    // Out of view, the sort is only noted here; updateVisibleObject() makes up for it when the
    // sprite is seen again.
    sprite._needSort = !isInView;
    if (isInView) {
        _rspHash.moveIsoSprite(sprite);
        singleSortRSP(sprite);
    }
}

void IsoField::singleSortRSP(IsoSprite& sprite) {
    const RSPHash::Sprites& candidates = _rspHash.getObjectsIntercects(sprite);
    // The old links go first, since a neighbour may now be on the other side or no longer overlap.
    sprite.removeFromAllDependecies();
    for (IsoSprite* other : candidates) {
        // The flag marks a candidate as done, so one that the hash lists twice is linked once. The
        // sprite itself starts as done and is not compared with itself.
        other->_isoSortFlag = other == &sprite;
    }
    for (IsoSprite* other : candidates) {
        // Sprites whose pictures do not overlap need no order between them, which keeps the links
        // few.
        if (std::exchange(other->_isoSortFlag, true) || !sprite.screenBounds.intersects(other->screenBounds)) {
            continue;
        }
        if (isInFront(sprite, *other)) {
            sprite.addBehind(*other);
        } else {
            other->addBehind(sprite);
        }
    }
    _zOrderInvalid = true;
}

void IsoField::updateDepthsIfNeed() {
    if (!std::exchange(_zOrderInvalid, false)) {
        return;
    }
    _drawOrder.clear();
    for (const Ref<IsoSprite>& sprite : _isoSprites) {
        // singleSortRSP() uses the same flag and leaves it set, so it is cleared for the whole
        // field before the walk.
        sprite->_isoSortFlag = false;
    }
    for (const Ref<IsoSprite>& sprite : _isoSprites) {
        placeRSP(*sprite);
    }
    // A walker asks for this in every frame, and seldom changes the order.
    if (std::ranges::equal(_drawOrder, _children, [](const IsoSprite* a, const auto& b) { return a == b.get(); })) {
        return;
    }
    fakeRemoveAllChildren();
    for (IsoSprite* sprite : _drawOrder) {
        addFakeChildren(sprite);
    }
    finishChildsOperation();
}

/// Lists the sprite after all that is behind it.
void IsoField::placeRSP(IsoSprite& sprite) {
    // Setting the flag before going deeper lists a sprite only once, and also ends the walk when
    // links form a circle, as with three sprites that each overlap the next. The order within a
    // circle depends on where the walk entered it.
    if (std::exchange(sprite._isoSortFlag, true)) {
        return;
    }
    for (IsoSprite* behind : sprite._isoSpritesBehind) {
        placeRSP(*behind);
    }
    _drawOrder.push_back(&sprite);
}

// The view.

void IsoField::updateVisibleObject() {
    constexpr float MARGIN = TILE_WIDTH / 2;
    const display::Stage* const screen = stage();
    if (!screen) {
        return;
    }
    const Point topLeft = globalToLocal({0, 0});
    const Point bottomRight =
        globalToLocal({static_cast<float>(screen->stageWidth), static_cast<float>(screen->stageHeight)});
    const Rectangle view =
        Rectangle{topLeft.x, topLeft.y, bottomRight.x - topLeft.x, bottomRight.y - topLeft.y}.inflated(MARGIN, MARGIN);
    // The margin around the last view is a reserve: while the screen's corners stay inside it,
    // small camera moves need no new pass. Zooming in until the view is narrower by MARGIN or more
    // does cause one, so that sprites now outside get hidden.
    const bool isCovered = _screenRect.contains(topLeft) && _screenRect.contains(bottomRight);
    // The request for a forced pass stands first in the condition, so it is read and cleared
    // whatever the camera did.
    if (!std::exchange(_isForceUpdateVisibleObject, false) && isCovered && _screenRect.width - view.width < MARGIN) {
        return;
    }
    _screenRect = view;
    for (const Ref<IsoSprite>& sprite : _isoSprites) {
        const bool isInView = sprite->screenBounds.intersects(_screenRect);
        sprite->toggleVisible(isInView);
        // The sprite may have moved while it was hidden, so its place in the hash is renewed
        // before the hash is asked for neighbours.
        if (isInView && std::exchange(sprite->_needSort, false)) {
            _rspHash.moveIsoSprite(*sprite);
            singleSortRSP(*sprite);
        }
    }
}

IsoSprite* IsoField::getObjectAtClickPointByScreenBounds(Point local) const {
    // Takes the first match in the order in which sprites were added, which need not be the one
    // drawn on top; null if there is none.
    const auto found = std::ranges::find_if(_isoSprites, [local](const Ref<IsoSprite>& sprite) {
        return sprite->visible() && sprite->screenBounds.contains(local);
    });
    return found != _isoSprites.end() ? found->get() : nullptr;
}

IsoSprite* IsoField::getObjectInternal(Point iso, bool useClickZone) {
    IsoSprite* topmost = nullptr;
    for (IsoSprite* sprite : _rspHash.getObjectsAt(isoToLocal(iso))) {
        const bool isHit = useClickZone ? sprite->clickHitTest(iso) : sprite->isoHitTest(iso);
        // The order of the hash says nothing about depth, so the child index decides: the highest
        // is drawn last. It reflects the last run of updateDepthsIfNeed().
        if (isHit && (!topmost || getChildIndex(sprite) > getChildIndex(topmost))) {
            topmost = sprite;
        }
    }
    return topmost;
}

}  // namespace game::farm
