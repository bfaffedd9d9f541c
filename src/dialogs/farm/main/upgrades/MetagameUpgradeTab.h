#pragma once

#include "dialogs/farm/main/BaseMetagemeMainTab.h"

namespace game::dialogs {

/// The list of the buildings that have a next level. It opens at the building that its parameters name.
class MetagameUpgradeTab : public BaseMetagemeMainTab {
public:
    explicit MetagameUpgradeTab(DovizudivMetagameMainDialog& dialog) : BaseMetagemeMainTab(dialog) {}

    void initialize(const farm::MetagameMainTabParams& params) override;

private:
    void update() override;
    void selectBuilding(const farm::BuildingDO& buildingDO) const;

    /// The buildings, in the order of their rows.
    std::vector<Ref<farm::BuilderObjectBase>> _buildings;
};

}  // namespace game::dialogs
