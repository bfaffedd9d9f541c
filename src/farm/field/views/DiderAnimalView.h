#pragma once

#include "farm/field/views/DiderDependedView.h"

namespace game::farm {

/// Hides the animal while its shed is missing or being upgraded.
class DiderAnimalView : public DiderDependedView {
public:
    explicit DiderAnimalView(BuildingBase& animal);

private:
    void targetChanged(BuildingBase* target) override;
    void onBldUpdated(bool isTarget) override;

    /// Whether the next change fades. None does while the farm is being filled.
    bool _animate = false;
};

}  // namespace game::farm
