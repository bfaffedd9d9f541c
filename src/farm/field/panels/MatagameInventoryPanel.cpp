/*
 * Shows how full the storage is while collected rewards fly off from a building, or from its tile
 * in the cowshed's dialog. show() merges the rewards into flights, notes the places taken in
 * _beforeCollect and slides the panel in with that count. uiUpdateProgressBar() draws either the
 * noted count or the current one, so the bar needn't run ahead of the flights.
 */
#include "farm/field/panels/MatagameInventoryPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/farmDialogs.h"
#include "farm/model/user/FarmUser.h"
#include "player/rewards/RewardManager.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::farm {

namespace {

int storagePlacesTaken() {
    return FarmUser::instance().inventory().getTotalPlacesTaken();
}

/// The animal's tile while the cowshed's dialog shows it; else null.
display::DisplayObject* animalTileOf(const BuildingBase& building) {
    // A dynamic_cast of null gives null, so a missing window and a window of another type both
    // lead to the null result.
    auto* const cowshed =
        dynamic_cast<IFlyTargetDialog*>(ui::DialogManager::getInstance().getWindow(COWSHED_DIALOG.id));
    return cowshed ? cowshed->getFlyTarget(building.data()) : nullptr;
}

}  // namespace

const ClassInfo& MatagameInventoryPanel::info() {
    static const ClassInfo info =
        ClassInfo::of<MatagameInventoryPanel, UIElement>("farm.MatagameInventoryPanel")
            .bind(&MatagameInventoryPanel::_moved, "ResourceCollectInner")
            .bind(&MatagameInventoryPanel::_storageProgress, "ResourceCollectInner.StorageProgress")
            .bind(&MatagameInventoryPanel::_tfCountBarn, "ResourceCollectInner.tfCountBarn")
            .bind(&MatagameInventoryPanel::_iconTarget, "ContainerTarget");
    return info;
}

void MatagameInventoryPanel::onUIInitialized() {
    SlidingPanel::onUIInitialized();
    // The number is the share from which a colour applies: 30 of 50 places is 0.6 and still
    // Yellow, 31 of 50 is 0.62 and Orange.
    for (const auto& [color, from] : {std::pair{"Green", 0.0F}, {"Yellow", 0.31F}, {"Orange", 0.61F}, {"Red", 0.91F}}) {
        _storageProgress->addColorBar(std::string("ProgressBar.StorageProgressBar") + color, from);
    }
}

void MatagameInventoryPanel::onTemplateChanged() {
    SlidingPanel::onTemplateChanged();
    uiUpdateProgressBar(false);
}

void MatagameInventoryPanel::show(const ResourceCollectData& data) {
    constexpr double FLIGHT_SPACING = 0.05;
    constexpr float SMALL_START_SIZE = 50;
    DisplayObject* const tile = animalTileOf(*data.entity);
    // The entity must not be null. Its tile in the dialog takes precedence over its own bounds on
    // the field.
    DisplayObject& start = tile ? *tile : data.entity->collectBoundsObject();

    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::RewardData& reward : data.rewards) {
        for (const player::RewardItem& item : reward.items(player::RewardAction::FINISH)) {
            // Items of the same name share one flight, also across rewards: 2 and then 3 of an
            // item become a single flight with a count of 5.
            const auto same = std::ranges::find(flights, item.itemName, &widgets::RewardAnimationData::name);
            if (same != flights.end()) {
                same->count += item.q;
                continue;
            }
            flights.push_back({.name = item.itemName,
                               .count = item.q,
                               .startDisplayObject = refTo(&start),
                               .nextRewardDelay = FLIGHT_SPACING,
                               .startSize = tile || &start == data.entity.get() ? SMALL_START_SIZE : 0});
            // Only items that go to the inventory affect the bar, so only they get the callback
            // and renew the noted count.
            if (player::RewardManager::getInstance().getRewardItemType(item.itemName) ==
                player::RewardItemType::Inventory) {
                flights.back().completeCallback = {this, &MatagameInventoryPanel::completeFly};
                _beforeCollect = storagePlacesTaken();
            }
        }
    }
    // With nothing to fly, the panel stays as it is.
    if (flights.empty()) {
        return;
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(flights, {.panelsUpdated = true, .blockUI = false});
    uiUpdateProgressBar(false);
    slideIn();
}

void MatagameInventoryPanel::showInstatly(int /*placesTaken*/) {
    // A hidden panel takes a fresh count. A visible one keeps the noted count, which flights under
    // way may still depend on, and its bar is redrawn only if it isn't already in.
    if (!visible()) {
        _beforeCollect = storagePlacesTaken();
    }
    if (!visible() || !isShown()) {
        uiUpdateProgressBar(false);
    }
    setVisible(true);
    slideIn();
}

void MatagameInventoryPanel::uiUpdateProgressBar(bool isComplete) {
    const int used = isComplete ? storagePlacesTaken() : _beforeCollect;
    const int size = FarmUser::instance().inventorySize();
    _tfCountBarn->setText(fmt::format("{} / {}", used, size));
    // A size of 0 counts as full, which also avoids dividing by zero. The cast keeps the fraction:
    // 30 of 50 gives 0.6, where whole numbers would give 0.
    _storageProgress->setProgress(size == 0 ? 1 : static_cast<double>(used) / size, isComplete);
}

}  // namespace game::farm
