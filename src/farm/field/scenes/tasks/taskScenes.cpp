/*
 * Plays the scenes that a task starts: two fly a price into the task's tile, and three bring the
 * camera to a building and act on it. In the first kind start() calls flyPrice(), and onPaid()
 * follows when the price has landed; in the second start() looks up the building and scrolls, and
 * onScrollComplete() does the work. A scene that finds no building ends before it has blocked the
 * player.
 */
#include "farm/field/scenes/tasks/taskScenes.h"

#include <fmt/format.h>

#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/scenes/ITaskTiles.h"
#include "farm/field/views/DiderDependedView.h"
#include "platform/util/Cc.h"
#include "player/rewards/RewardManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::farm {

using player::RewardManager;
using ui::DialogManager;

namespace {

// Null if the main dialog has no window, or one that doesn't implement ITaskTiles. The window is
// looked up anew at each use, as it can close while a scene runs.
ITaskTiles* shownTaskTiles() {
    return dynamic_cast<ITaskTiles*>(DialogManager::getInstance().getWindow(META_MAIN_DIALOG.id));
}

}  // namespace

Ref<BuildingBase> TaskScene::findBuilding(std::string_view tag) const {
    return state().getField()->getObjectAs<BuildingBase>(TagSelector{tag});
}

// Both calls return a handle that hold() keeps for the scene, so the scenes never lift the block
// themselves.
void TaskScene::blockPlayer() {
    hold(DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible));
    hold(DialogManager::getInstance().addLockShow());
}

// Paying.

void TaskPaymentScene::flyPrice(const player::RewardData& reward, std::string_view action) {
    const Ref<display::DisplayObject> button = shownTaskTiles() ? shownTaskTiles()->taskBuyButton(*_task) : nullptr;
    if (!button) {
        abortAndDelete();
        return;
    }
    widgets::RewardEffectsLayer& effects = widgets::RewardEffectsLayer::getInstance();
    // The listener is added before useResourse(), so an event sent during that call isn't missed.
    // The effects layer is shared and can report more than once; isPaid lives in the closure and
    // lets only the first event through, so onPaid() can't run twice for one payment.
    on(effects, widgets::RewardEffectsLayer::COMPLETE_REWARD, [this, button, isPaid = false](display::Event&) mutable {
        if (!std::exchange(isPaid, true)) {
            button->setVisible(false);
            onPaid();
        }
    });
    effects.useResourse(reward, action, button);
}

void FieldTaskStartScanario::start() {
    AnimationScenarioBase::start();
    _building = findBuilding(_buildingName);
    // The checks come before blockPlayer(), because they may open a dialog, which the lock would
    // keep in its queue.
    if (!_building || !checkUpgrade()) {
        abortAndDelete();
        return;
    }
    blockPlayer();
    _building->lockedClick = true;
    // onPaid() gives the clicks back just before the upgrade starts; abort() does so for a scene
    // that ends earlier.
    _clicksLocked = Hold(_building.get(), [building = _building.get()] { building->lockedClick = false; });
    // Relies on checkUpgrade(), which returns true only where upgradeDO is set.
    flyPrice(_building->info().upgradeDO->reward, FarmAction::CREATE);
}

void FieldTaskStartScanario::abort() {
    _clicksLocked.release();
    AnimationScenarioBase::abort();
}

/// Whether the building can be upgraded. If not, the player is told why, or led to the upgrade that is under way.
bool FieldTaskStartScanario::checkUpgrade() const {
    const BuildingDO& info = _building->info();
    // Has to come first, since the price and the requirements below are read through upgradeDO.
    if (!info.upgradeDO) {
        Cc::error(fmt::format(
            "Cant upgrade building! Bed config! Building tag: {} Building:{} level: {} upgrade data not exists",
            _buildingName, info.name, info.level));
        return false;
    }
    if (_building->isUpgrading()) {
        _building->uiUpgradeClick();
        return false;
    }
    const player::RewardData& price = info.upgradeDO->reward;
    if (!_building->availableFarmLevel()) {
        _building->showRequiredFarmLevel();
        return false;
    }
    // The lock dialog is tried only when the price can be met, so the player gets one refusal at a
    // time. A true result of showLockDialog() counts as a refusal.
    return RewardManager::getInstance().checkRewardRequirements(price, FarmAction::CREATE) &&
           !state().showLockDialog(info.upgradeDO->requirements);
}

// The dialog closes and building starts 0.2 seconds after the price has landed, and the scene ends
// 0.3 seconds later, so the player stays blocked for half a second after paying.
void FieldTaskStartScanario::onPaid() {
    after(0.2, [this] {
        DialogManager::getInstance().closeWindow(META_MAIN_DIALOG.id);
        _clicksLocked.release();
        _building->startBuild();
        after(0.3, [this] { abortAndDelete(); });
    });
}

void OrderTaskStartScanario::start() {
    AnimationScenarioBase::start();
    blockPlayer();
    flyPrice(_task->config->reward, player::RewardAction::FINISH);
}

void OrderTaskStartScanario::onPaid() {
    // abortAndDelete() may drop the last other reference to the scene, and _task is still read
    // after it.
    const Ref<Object> keptAlive = shared_from_this();
    abortAndDelete();
    if (ITaskTiles* const tiles = shownTaskTiles()) {
        tiles->refreshTask(*_task);
    }
}

// Leading the player to a building.

void AnimalTaskStartScanario::start() {
    AnimationScenarioBase::start();
    _building = findBuilding(_buildingName);
    if (!_building) {
        abortAndDelete();
        return;
    }
    blockPlayer();
    DialogManager::getInstance().closeWindow(META_MAIN_DIALOG.id);
    scrollToBuildng(*_building);
}

// The building is highlighted and clicked whatever hasArrived says. Under a tool that keeps
// BaseTool's empty highlightBuilding() there is no highlight, but the click still happens.
void AnimalTaskStartScanario::onScrollComplete(bool /*hasArrived*/) {
    state().getField()->getCurrentTool()->highlightBuilding(*_building, _productName);
    _building->onClicked();
    abortAndDelete();
}

void FieldProductScanario::start() {
    AnimationScenarioBase::start();
    _building = getBuildingByProduct();
    if (!_building) {
        abortAndDelete();
        return;
    }
    blockPlayer();
    scrollToBuildng(*_building);
    DialogManager::getInstance().closeAll();
}

Ref<BuildingBase> FieldProductScanario::getBuildingByProduct() const {
    // The first selector that finds an object decides, so a finished product is preferred to a
    // place that could make it. If that object is no BuildingBase the result is null, and later
    // selectors aren't tried.
    const IFieldObjectSelector byPreference[] = {
        FactoryActiveContractSelector{.productName = _productName, .finished = true},
        FactoryByProductSelector{.productName = _productName, .checkBusy = true},
        FactoryByProductSelector{.productName = _productName},
        FactoryByProductSelector{.productName = _productName, .checkUpgrades = true}};
    for (const IFieldObjectSelector& selector : byPreference) {
        if (const Ref<BuilderObjectBase> object = state().getField()->getObject(selector)) {
            return std::dynamic_pointer_cast<BuildingBase>(object);
        }
    }
    return nullptr;
}

void FieldProductScanario::onScrollComplete(bool /*hasArrived*/) {
    // The highlight goes to the building that targetOf() returns, if there is one, though the
    // camera has moved to the one that was found.
    const Ref<BuildingBase> standsFor = DiderDependedView::targetOf(*_building);
    state().getField()->getCurrentTool()->highlightBuilding(standsFor ? *standsFor : *_building, _productName);
    abortAndDelete();
}

void CompleteTaskScanario::start() {
    AnimationScenarioBase::start();
    _building = findBuilding(_tag);
    if (!_building) {
        abortAndDelete();
        return;
    }
    blockPlayer();
    after(0.5, [this] { scrollToBuildng(*_building); });
}

void CompleteTaskScanario::onScrollComplete(bool /*hasArrived*/) {
    if (_building->isJobFinished() && !_building->isDecor()) {
        // A tap on a workshop collects its goods first, and one on the cowshed opens its dialog.
        _building->finishBuild();
    } else {
        _building->onClicked();
    }
    // The player stays blocked for these 0.8 seconds, so no touch interferes with what the tap has
    // set off.
    after(0.8, [this] { abortAndDelete(); });
}

}  // namespace game::farm
