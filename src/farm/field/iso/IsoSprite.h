#pragma once

#include <vector>

#include "display/tree/Sprite.h"

namespace game::farm {

class BuilderField;
class IsoField;

/// A display object with a place and a box in tiles, by which its IsoField positions and sorts it.
class IsoSprite : public display::Sprite {
public:
    /// The layer of the BuilderField that an object goes to.
    enum class Layer { Roads, Buildings };

    /// The box's origin. Use IsoField::moveIsoSprite() for a sprite that is on a layer.
    float isoX = 0;
    float isoY = 0;
    float isoZ = 0;
    /// The box's size along x, y and z.
    float isoWidth = 1;
    float isoLength = 1;
    float isoHeight = 1;
    /// A margin that only sorting adds to the box.
    float isoDX = 0;
    float isoDY = 0;
    /// Of two boxes that overlap, that with the higher priority is drawn in front.
    int sortPriority = 0;
    /// The bounds of the picture, in the layer's coordinates.
    Rectangle screenBounds{0, 0, 1, 1};

    /// Whether taps may select it.
    bool clickable = true;
    /// It waits for a command's answer, and ignores taps meanwhile.
    bool lockedClick = false;

    /// The layer that it is on, or was on last. Both are null before that, and once the field is disposed.
    IsoField* field() const;
    BuilderField* builderField() const;
    virtual Layer getLayer() const { return Layer::Buildings; }

    void setIsoPosition(float x, float y, float z);
    /// Whether the point, in tiles, lies on its footprint.
    bool isoHitTest(Point iso) const;
    /// Whether a tap at the point selects it.
    virtual bool clickHitTest(Point iso) { return clickable && isoHitTest(iso); }

    // Called by its layer.

    virtual void added() {}
    virtual void removed() {}
    /// Sets `screenBounds`, after the sprite has been positioned.
    virtual void recalculateIsoBounds();
    /// It has come into the view, or has left it.
    virtual void toggleVisible(bool isInView) { setVisible(isInView); }

    /// The box that sorting compares, and the layer's y of its footprint's middle.
    struct SortBox {
        float minX = 0;
        float maxX = 0;
        float minY = 0;
        float maxY = 0;
        float minZ = 0;
        float maxZ = 0;
        float csY = 0;
    };
    const SortBox& sortBox() const { return _box; }

private:
    friend class IsoField;

    void addBehind(IsoSprite& other);
    void removeFromAllDependecies();

    Weak<IsoField> _field;
    SortBox _box;
    std::vector<IsoSprite*> _isoSpritesBehind;
    std::vector<IsoSprite*> _isoSpritesFront;
    bool _isoSortFlag = false;  // a scratch mark of the sorting passes
    bool _needSort = false;     // it has moved while it was out of the view
};

}  // namespace game::farm
