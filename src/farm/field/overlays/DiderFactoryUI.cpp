/*
 * Rebuilds the list of contracts on each tick and derives two independent displays from it: a
 * collect icon for what is complete, and a timer for the first contract that isn't. Subclasses
 * change the source of the list, the icon's contract or the reaction to a tap, while the flow in
 * tick() stays the same. The list has to be in the order of ending, since both displays rely on
 * it.
 */
#include "farm/field/overlays/DiderFactoryUI.h"

#include <algorithm>

#include "farm/field/BuilderField.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/BuildTimerUI.h"
#include "farm/field/overlays/MapCollectUI.h"

namespace game::farm {

DiderFactoryUI::DiderFactoryUI(FactoryBase& factory) : DiderBuildingUI(factory), _factory(factory) {}

void DiderFactoryUI::dispose() {
    removeCollectIcon();
    DiderBuildingUI::dispose();
}

void DiderFactoryUI::gatherContracts() {
    for (const Contract& contract : _factory.contracts()) {
        _contracts.push_back(&contract);
    }
}

void DiderFactoryUI::tick() {
    // Pointers from the last tick may be stale, so the list is refilled before anything reads it.
    _contracts.clear();
    gatherContracts();
    // Comes before the early returns below, which would otherwise leave an outdated icon standing.
    updateCollectIcon();
    if (showConstruction()) {
        return;
    }
    // Of two completed contracts, a running one and a waiting one, this finds the third.
    const auto active = std::ranges::find_if_not(_contracts, &Contract::completed);
    if (active == _contracts.end()) {
        destroyAllUI();
        return;
    }
    if (!isShown(CONTRACT_TIMER)) {
        show(CONTRACT_TIMER, make<ContractTimerUI>(_factory), false, {});
    }
    auto& timer = static_cast<ContractTimerUI&>(*getCurrentUI());
    if (const ContractData* const product = contractOfIcon(**active).contract) {
        timer.updateContractIcon(product->icon);
    }
    timer.updateTime(secondsUntil((*active)->endTime), (*active)->getStageLengthWEffects());
}

void DiderFactoryUI::updateCollectIcon() {
    // If the front isn't completed, nothing behind it is, as it ends first.
    if (_factory.isJobFinished() || _contracts.empty() || !_contracts.front()->completed() ||
        !_factory.builderField()) {
        removeCollectIcon();
        return;
    }
    if (!_collectUI) {
        _collectUI = make<MapCollectUI>();
        _collectUI->setName("collect");
        _collectUI->addEventListener(display::Event::TRIGGERED, {this, &DiderFactoryUI::onCollectContract});
        _factory.builderField()->uiLayer().addUIElement(anchor(true), _collectUI);
    }
    _collectUI->updateContracts(_contracts);
}

void DiderFactoryUI::removeCollectIcon() {
    // The member is emptied before the removal, so hasCollectUI() is already false while the local
    // reference keeps the icon alive.
    if (const Ref<MapCollectUI> collect = std::exchange(_collectUI, nullptr)) {
        collect->removeFromParent(true);
    }
}

display::DisplayObject& DiderFactoryUI::getCollectBoundsObject() const {
    display::DisplayObject* const product = _collectUI ? _collectUI->getCollectBoundsObject() : nullptr;
    return product ? *product : _factory;
}

void DiderFactoryUI::onCollectContract(display::Event& /*event*/) {
    _factory.finishContract(0);
}

}  // namespace game::farm
