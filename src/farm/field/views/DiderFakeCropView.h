#pragma once

#include "farm/field/views/DiderDependedView.h"

namespace game::farm {

/// A further bed, tree or piece of meadow that isn't built yet: its land looks as cleared as that of the first. Some
/// of the overgrown ones stir every few seconds.
class DiderFakeCropView : public DiderDependedView {
public:
    using DiderDependedView::DiderDependedView;

private:
    std::string getInitAnimName() const override;
    void targetChanged(BuildingBase* target) override;
    void playIdle() override;
    void playActive();
    void onActiveComplete();

    std::string _lastFrame;
};

}  // namespace game::farm
