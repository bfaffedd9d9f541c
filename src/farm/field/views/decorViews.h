// The views that show a decoration's style, as soon as its record has that.
#pragma once

#include <optional>

#include "farm/field/views/DiderDependedView.h"
#include "farm/model/config/BuildingDO.h"

namespace game::farm {

class DiderDecorView : public AnimationClipObjectView {
public:
    explicit DiderDecorView(BuildingBase& decor);
    void tick() override;

private:
    std::string getInitArmName() const override;
    std::string getInitAnimName() const override;

    std::optional<BuildingStyle> _currentStyleApplied;
};

/// A further piece of a decoration.
class DiderFakeDecorView : public DiderDependedView {
public:
    using DiderDependedView::DiderDependedView;
    void tick() override;

private:
    std::string getInitArmName() const override;
    std::string getInitAnimName() const override;
    void targetChanged(BuildingBase* /*target*/) override { tick(); }
    void onBldUpdated(bool /*isTarget*/) override { tick(); }

    std::optional<BuildingStyle> _currentStyleApplied;
};

}  // namespace game::farm
