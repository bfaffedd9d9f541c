#pragma once

#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

/// A building that doesn't produce, and the class of any object whose configuration names none. A tap on it presses
/// the button of its overlay.
class DovizUdivBuilding : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    void onClicked() override;
    Rectangle getObjectBounds(bool isIncludeAllGroup) override;

protected:
    /// The tap on a place to build on or to clear: while that can't begin yet, it shows a tooltip.
    void onPlaceClicked();
    Ref<BaseObjectUI> createUI() override;
    /// The pieces of scenery that name this building in their parameter "targetTag".
    std::vector<Ref<BuilderObjectBase>> selectGroup() const;

private:
    void unMute() { _muteClick = false; }

    bool _muteClick = false;
};

}  // namespace game::farm
