/*
 * Feeds the inherited factory overlay with the contracts of the animals whose kinds have the
 * cowshed's tag as parent. The animals are looked up by name at every gathering, so kinds without
 * a building are skipped.
 */
#include "farm/field/overlays/DiderCowshedUI.h"

#include <algorithm>

#include "farm/field/objects/FactoryBase.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"

namespace game::farm {

DiderCowshedUI::DiderCowshedUI(FactoryBase& cowshed)
    : DiderFactoryUI(cowshed),
      _animals(FarmGameConfig::instance().buildingInfo.getAllWithParentID(cowshed.info().tag)) {}

void DiderCowshedUI::gatherContracts() {
    for (const BuildingDO* kind : _animals) {
        if (const Ref<FarmBuilding> animal = FarmUser::instance().getFarmBuildingByName(kind->name)) {
            for (const Contract& contract : animal->params.contracts) {
                _contracts.push_back(&contract);
            }
        }
    }
    // The base class reads the front as the earliest, so lists ending at 50, 20 and 30 must become
    // 20, 30, 50.
    std::ranges::sort(_contracts, {}, &Contract::endTime);
}

void DiderCowshedUI::onCollectContract(display::Event& /*event*/) {
    _factory.onClicked();
}

}  // namespace game::farm
