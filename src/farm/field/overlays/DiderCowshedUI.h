#pragma once

#include "farm/field/overlays/DiderFactoryUI.h"

namespace game::farm {

struct BuildingDO;

/// Shows the contracts of all animals as if they were the cowshed's. They are collected in its dialog.
class DiderCowshedUI : public DiderFactoryUI {
public:
    explicit DiderCowshedUI(FactoryBase& cowshed);

private:
    void gatherContracts() override;
    const Contract& contractOfIcon(const Contract& /*active*/) const override { return *_contracts.front(); }
    void onCollectContract(display::Event& event) override;

    std::vector<const BuildingDO*> _animals;
};

}  // namespace game::farm
