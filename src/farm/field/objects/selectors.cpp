/*
 * Holds the longer tests for finding field objects. Each looks at one object and changes nothing.
 * Those about factories cast first, so other buildings simply fail the test.
 */
#include "farm/field/objects/selectors.h"

#include <algorithm>

#include "farm/field/objects/FactoryBase.h"

namespace game::farm {

bool ArrayOfDOSelector::operator()(const BuilderObjectBase& object) const {
    // Compares names, not addresses, so a different record with the same name matches.
    return std::ranges::find(buildDOs, object.info().name, &BuildingDO::name) != buildDOs.end();
}

bool BuildingArrowSelector::operator()(const BuilderObjectBase& object) const {
    constexpr int SHOW_ARROW_LEVEL = 1;
    return object.info().tag == "main_house" && object.info().level == SHOW_ARROW_LEVEL && object.isJobFinished();
}

bool BuildingWithAllFakeGroupSelector::operator()(const BuilderObjectBase& object) const {
    return object.info().name != buildInfo.name && object.info().params.getParam("targetTag") == Value(buildInfo.tag);
}

bool BuildingWithProducedProduct::operator()(const BuilderObjectBase& object) const {
    const auto* const factory = dynamic_cast<const FactoryBase*>(&object);
    // A factory whose own building job waits to be finished is left out, even if its contract at
    // index 0 is done.
    return factory && !factory->isJobFinished() && factory->isContractFinished(0);
}

bool FactoryActiveContractSelector::operator()(const BuilderObjectBase& object) const {
    const auto* const factory = dynamic_cast<const FactoryBase*>(&object);
    if (!factory || (finished && !factory->isContractFinished(0))) {
        return false;
    }
    // The finished and the running contract come from different getters; either may be null, which
    // fails the test.
    const ContractData* const contract = finished ? factory->contractData() : factory->activeContractData();
    return contract && contract->produceRewardItem.itemName == productName;
}

bool FactoryByProductSelector::operator()(const BuilderObjectBase& object) const {
    // With `checkUpgrades` the object's `lastUpgradeDO` must not be null.
    const BuildingDO& info = checkUpgrades ? *object.info().lastUpgradeDO : object.info();
    return std::ranges::count(info.productNames, productName) > 0 && !(checkBusy && object.isContract());
}

bool PathBlockerSelector::operator()(const BuilderObjectBase& object) const {
    // Both ends are included: an object at x 4 with width 2 covers x 4, 5 and 6.
    return cell.x >= object.isoX && cell.x <= object.isoX + object.isoWidth && cell.y >= object.isoY &&
           cell.y <= object.isoY + object.isoLength && object.isBlocker();
}

}  // namespace game::farm
