#pragma once

namespace game::farm {

class BuildingBase;

/// An element of the UILayer on which a tap, outside its buttons, counts as one on its building.
class ISelactableUI {
public:
    /// May be null.
    virtual BuildingBase* getBuilding() const = 0;

protected:
    ~ISelactableUI() = default;
};

}  // namespace game::farm
