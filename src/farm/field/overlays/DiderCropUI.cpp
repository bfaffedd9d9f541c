/*
 * Chooses on every tick which single overlay a bed shows: a construction, the contract's timer, a
 * hint to speed it up, or none. Callers only switch a flag and tick again, and the choice follows
 * from the flags and the factory's state. The tree variant puts its offer before all that, and
 * falls back to the bed's choice once the offer is over.
 */
#include "farm/field/overlays/DiderCropUI.h"

#include "farm/field/BuilderField.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/BuildTimerUI.h"
#include "farm/field/overlays/GTreeStartUI.h"
#include "farm/field/overlays/MapButtonUI.h"

namespace game::farm {

DiderCropUI::DiderCropUI(FactoryBase& crop) : DiderBuildingUI(crop), _factory(crop) {}

void DiderCropUI::tick() {
    if (showConstruction()) {
        return;
    }
    const Contract* const active = _factory.activeContract();
    if (active && active->contract && _showContractTimer) {
        if (!isShown(CONTRACT_TIMER)) {
            show(CONTRACT_TIMER, make<ContractTimerCropUI>(*active->contract, _factory), true,
                 {this, &DiderCropUI::onBoostContract});
        }
        // The cast holds because the timer is the current element here, whether it was just shown
        // or stood there before.
        static_cast<BuildTimerUI*>(getCurrentUI())
            ->updateTime(_factory.contractTimeRemain(), active->getStageLengthWEffects());
    } else if (!active || !isShowBoost(*active)) {
        destroyAllUI();
    } else if (!isShown(BOOST_HINT)) {
        show(BOOST_HINT, make<MapButtonUI>("IconMapSpeedUp", true), true, {this, &DiderCropUI::onBoostHintContract});
    }
}

bool DiderCropUI::isShowBoost(const Contract& active) const {
    // Time already spent in the stage: with a length of 600 and 450 remaining it is 150.
    const auto passed = static_cast<float>(active.getStageLengthWEffects() - _factory.contractTimeRemain());
    BuilderField* const field = _factory.builderField();
    return field && field->buildingUIHelper().availableBoostShow(_factory.info().tag, _factory.id(), passed,
                                                                 isShown(BOOST_HINT));
}

void DiderCropUI::showTimerContract() {
    _showContractTimer = true;
    tick();
}

void DiderCropUI::hideTimerContract() {
    _showContractTimer = false;
    tick();
}

void DiderCropUI::onBoostContract(display::Event& /*event*/) {
    _factory.boostContractWDialog(0);
}

void DiderCropUI::onBoostHintContract(display::Event& /*event*/) {
    _factory.onClicked();
    if (BuilderField* const field = _factory.builderField()) {
        field->setSelected(refTo(&_factory));
    }
}

// Trees.

void DiderGTreeUI::tick() {
    // A contract or other work ends the offer for good, even if hideGTreeStart() is never called.
    _isOffering = _isOffering && !_factory.isBusy() && !_factory.isContract();
    if (!_isOffering) {
        DiderCropUI::tick();
    }
}

void DiderGTreeUI::showGTreeStart() {
    if (_factory.info().contracts.empty()) {
        return;
    }
    // While this is set, tick() keeps away from the base's, which would destroy the offer for want
    // of an active contract.
    _isOffering = true;
    if (!isShown(START)) {
        show(START, make<GTreeStartUI>(*_factory.info().contracts.front()), false,
             {this, &DiderGTreeUI::onStartContract});
    }
}

void DiderGTreeUI::hideGTreeStart() {
    _isOffering = false;
    // With the flag cleared, the base's tick replaces the offer or removes it.
    tick();
}

void DiderGTreeUI::onStartContract(display::Event& /*event*/) {
    // Cleared first, so that a tick from now on may replace the offer by the timer.
    _isOffering = false;
    _factory.tryStartContract(*_factory.info().contracts.front());
}

}  // namespace game::farm
