#pragma once

#include <vector>

#include "display/tree/DisplayObject.h"

namespace game::farm {

class BuildingBase;

/// Owns the buttons and timers that one building shows in the field's UILayer. The building owns this.
class BaseObjectUI : public Object {
public:
    explicit BaseObjectUI(BuildingBase& building) : _bld(building) {}
    void dispose() override { destroyAllUI(); }

    // Called by the building.

    virtual void initUI() {}
    /// Called twice a second, and after each change.
    virtual void tick() {}
    virtual void toggleUIButtonsVisible(bool visible);
    virtual void onBuildingClicked() {}
    virtual void onBuildingBegan() {}
    virtual void onBuildingEnd() {}
    virtual void onBuildingIsoPositionChanged() {}

    /// Where collected rewards fly from.
    virtual display::DisplayObject& getCollectBoundsObject() const;
    bool contains(const display::DisplayObject& element) const;

protected:
    /// The point, in tiles, at which elements are added.
    Point anchor(bool withOffset) const;
    /// Adds an element at the building's anchor; with `withOffset`, shifted by the parameters "uiX" and "uiY".
    void addUIElement(const Ref<display::DisplayObject>& element, bool withOffset = false);
    void changePositionUIElement(display::DisplayObject& element, bool withOffset = false) const;
    /// Removes and disposes all elements but these.
    void destroyAllUI(const std::vector<const display::DisplayObject*>& kept = {});

    BuildingBase& _bld;
    std::vector<Ref<display::DisplayObject>> _uis;
};

}  // namespace game::farm
