#include "dialogs/farm/main/upgrades/MetagameUpgradeTab.h"

#include <algorithm>

#include "dialogs/farm/main/upgrades/upgradeTiles.h"
#include "farm/field/BuilderField.h"
#include "farm/field/farmSorters.h"
#include "farm/model/FarmGameEvent.h"
#include "platform/base/quickSort.h"
#include "platform/util/Cc.h"

namespace game::dialogs {

void MetagameUpgradeTab::initialize(const farm::MetagameMainTabParams& params) {
    using farm::FarmGameEvent;
    updateOn({FarmGameEvent::EN_UPDATED, FarmGameEvent::EN_CREATED, FarmGameEvent::EN_COMPLETED});
    update();
    if (params.buildingDO) {
        selectBuilding(*params.buildingDO);
    }
}

void MetagameUpgradeTab::update() {
    _scrollController->clearContent();
    _buildings.clear();
    if (const farm::BuilderField* const field = farm::BuilderField::instance()) {
        _buildings = field->selectObjects([](const farm::BuilderObjectBase& object) {
            return farm::NotConstructSelector()(object) && dynamic_cast<const farm::BuildingBase*>(&object);
        });
    }
    quickSort(_buildings, farm::BuildingsUpgradeSorter);
    for (const Ref<farm::BuilderObjectBase>& object : _buildings) {
        const auto building = std::static_pointer_cast<farm::BuildingBase>(object);
        _scrollController->addItem(make<TileRow>([building] { return MetagameUpgradeBaseTile::create(building); }));
    }
    tellIfEmpty("upgrades_empty");
    resize();
}

void MetagameUpgradeTab::selectBuilding(const farm::BuildingDO& buildingDO) const {
    const auto found = std::ranges::find(_buildings, buildingDO.tag, [](const auto& each) { return each->info().tag; });
    if (found == _buildings.end()) {
        Cc::log("Main dialog building not finded TAG: " + buildingDO.tag);
        return;
    }
    _scrollController->scrollToTile(static_cast<int>(found - _buildings.begin()));
}

}  // namespace game::dialogs
