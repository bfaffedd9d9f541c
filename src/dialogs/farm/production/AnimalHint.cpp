/*
 * Fills the bubble that offers to speed up an animal's contract, and hides it when there is
 * nothing to speed up. The animal is held from showHint() to hideHint(); updateTime() reads its
 * contract again whenever the owner calls it, and ends the showing itself once no time is left.
 */
#include "dialogs/farm/production/AnimalHint.h"

#include "farm/model/config/FarmGameConfig.h"
#include "player/time/TimeUtil.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& AnimalHint::info() {
    static const ClassInfo info = ClassInfo::of<AnimalHint, UIElement>("dialogs.AnimalHint")
                                      .bind(&AnimalHint::_iconContainer, "ContainerImage")
                                      .bind(&AnimalHint::_boost, "Boost");
    return info;
}

void AnimalHint::onUIInitialized() {
    setVisible(false);
    _iconContainer->targetSize(78, 78);
    ui::whenClicked(this, _boost, [this] {
        if (_factoryBuilding) {
            _factoryBuilding->boostContractWDialog(0);
        }
    });
}

void AnimalHint::showHint(const Ref<farm::FactoryBase>& animal) {
    // The animal and the visibility are set before updateTime(), which reads the one and may undo
    // both.
    _factoryBuilding = animal;
    setVisible(true);
    updateTime();
}

void AnimalHint::hideHint() {
    _factoryBuilding = nullptr;
    setVisible(false);
}

void AnimalHint::updateTime() {
    const farm::ContractData* const contract = _factoryBuilding ? _factoryBuilding->activeContractData() : nullptr;
    // Without a contract the time counts as 0, so past the check below the contract isn't null.
    const int seconds = contract ? _factoryBuilding->contractTimeRemain() : 0;
    if (seconds <= 0) {
        hideHint();
        return;
    }
    _iconContainer->updateByName(contract->produceRewardItem.itemName);
    setTfText("tfItemsCount", std::to_string(contract->produceCount()));
    setTfText("tfTimer", player::TimeUtil::formatHMS(seconds, true));
    _boost->updateBoost(farm::CONTRACT_BOOST_ITEMS, seconds);
    _boost->setPrice(farm::FarmGameConfig::instance().contractTimePrice.boostPrice(seconds, contract->reward));
}

}  // namespace game::dialogs
