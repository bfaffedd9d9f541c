/*
 * Keeps a sprite's place, its screen bounds and its edges in the graph of what is drawn behind
 * what. An edge is recorded at both ends, so removing a sprite only touches its neighbours.
 */
#include "farm/field/iso/IsoSprite.h"

#include "farm/field/iso/IsoField.h"

namespace game::farm {

IsoField* IsoSprite::field() const {
    const Ref<IsoField> layer = _field.lock();
    return layer && !layer->disposed() ? layer.get() : nullptr;
}

BuilderField* IsoSprite::builderField() const {
    return field() ? field()->builderField() : nullptr;
}

void IsoSprite::setIsoPosition(float x, float y, float z) {
    isoX = x;
    isoY = y;
    isoZ = z;
}

bool IsoSprite::isoHitTest(Point iso) const {
    return Rectangle{isoX, isoY, isoWidth, isoLength}.contains(iso);
}

// The extra pixel makes even an empty picture cover a grid cell: at x = 450 it ends at 451, not on
// the cell's border.
void IsoSprite::recalculateIsoBounds() {
    screenBounds = bounds();
    screenBounds.width += 1;
    screenBounds.height += 1;
}

void IsoSprite::addBehind(IsoSprite& other) {
    _isoSpritesBehind.push_back(&other);
    other._isoSpritesFront.push_back(this);
}

// The neighbours forget this sprite first, while its own lists still name them.
void IsoSprite::removeFromAllDependecies() {
    for (IsoSprite* inFront : _isoSpritesFront) {
        std::erase(inFront->_isoSpritesBehind, this);
    }
    for (IsoSprite* behind : _isoSpritesBehind) {
        std::erase(behind->_isoSpritesFront, this);
    }
    _isoSpritesFront.clear();
    _isoSpritesBehind.clear();
}

}  // namespace game::farm
