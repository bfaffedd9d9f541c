#include "dialogs/farm/storage/DovizudivStorageDialog.h"

#include <algorithm>

#include "dialogs/farm/storage/getBarnBuildIfCanUpgrade.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchPhase.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "player/dialogs/openDialog.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using farm::FarmUser;
using farm::MarketEvent;

namespace {

bool canShowTooltip(std::string_view resourceName) {
    const Ref<farm::FarmBuilding> well = FarmUser::instance().getFarmBuildingByTag("well");
    return resourceName != "water" || (well && well->info->level > 3);
}

}  // namespace

const ClassInfo& DovizudivStorageDialog::info() {
    using Self = DovizudivStorageDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivStorageDialog")
                                      .bind(&Self::_storageProgress, "PopupCanvas.StorageProgress")
                                      .bind(&Self::_containerItems, "PopupCanvas.ContainerItems");
    return info;
}

void DovizudivStorageDialog::initialize() {
    using Self = DovizudivStorageDialog;
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    translate("tfResource", "resource");
    translate("tfHelpText.tfHelpText", "help");
    onClick("ButtonUpgrade", "BuyClick", [this] { onBuyPlacesClick(); });
    _containerItems->ignoreWheelToggleEnableEvents = true;
    _containerItems->setHasClipRect(true);
    _containerItems->setSpringDirections(0, 0, 0.15F, 0.15F);
    _containerItems->horisontalScrollEnabled(false);

    for (const char* const type :
         {farm::FarmGameEvent::INVENTORY_SIZE_CHANGED, farm::FarmGameEvent::INVENTORY_UPDATED}) {
        _listeners.push_back(FarmUser::instance().listen(type, {this, &Self::onStorageChanged}));
    }
    _listeners.push_back(eventDispatcher().listen(MarketEvent::MARKET_SELL_COMPLETED, {this, &Self::onSellCompleted}));
    // The market announces an update after every answer, and nothing else after a refusal.
    _listeners.push_back(eventDispatcher().listen(
        MarketEvent::MARKET_UPDATED,
        Delegate<void(events::Event&)>::closure(this, [this](events::Event&) { giveUpSale(); })));
    addEventListener(display::TouchEvent::TOUCH, {this, &Self::onTouchOfDialog});
    _storageProgress->setProgress(0, false);
    refresh();
}

void DovizudivStorageDialog::onPostResize(int /*width*/, int /*height*/) {
    removeTooltip();
    if (!_listeners.empty()) {
        _containerItems->updateScrollSize();
        uiRefillInventoryContent();
    }
}

void DovizudivStorageDialog::close() {
    _listeners.clear();
    _sale.reset();
    removeTooltip();
    DovizudivRequiredBaseDialog::close();
}

void DovizudivStorageDialog::onDesrtoying() {
    _listeners.clear();
    _sale.reset();
}

void DovizudivStorageDialog::onStorageChanged(events::Event& /*event*/) {
    if (!_sale) {
        refresh();
    }
}

void DovizudivStorageDialog::refresh() {
    const Ref<farm::BuildingBase> barn = getBarnBuildIfCanUpgrade();
    getButtonUpgrade()->setVisible(barn != nullptr);
    getButtonUpgrade()->setLabel(text(barn && barn->isUpgrading() ? "speedup" : "upgrade"));
    setTfText("PopupCanvas.tfResourceCount", StorageProgress::countText());
    _storageProgress->update(true);
    uiRefillInventoryContent();
}

void DovizudivStorageDialog::onBuyPlacesClick() {
    const Ref<farm::BuildingBase> barn = getBarnBuildIfCanUpgrade();
    if (!barn) {
        return;
    }
    if (barn->isUpgrading() && !barn->isJobFinished()) {
        const auto boost = make<farm::MetagameBuildingDialogParams>(barn);
        boost->callback = {this, &DialogWindowScenery::close};
        player::openDialog(farm::BUILD_BOOST_DIALOG, boost, {.top = true});
    } else if (const bool isFinished = barn->isJobFinished(); barn->uiUpgradeClick() || isFinished) {
        close();
    }
}

// The grid.

void DovizudivStorageDialog::uiRefillInventoryContent() {
    const farm::FarmInventoryManager& inventory = FarmUser::instance().inventory();
    std::erase_if(_inventoryTiles, [&](const auto& entry) {
        const bool isGone = !inventory.hasItemName(entry.first);
        if (isGone) {
            _containerItems->removeItem(entry.second, true);
        }
        return isGone;
    });
    const std::vector<farm::FarmInventoryItem> items = inventory.allItems();
    for (const farm::FarmInventoryItem& item : items) {
        if (item.info->type != farm::EntityType::TYPE_RESOURCE || item.info->hide()) {
            continue;
        }
        Ref<Tile>& tile = _inventoryTiles[item.info->name];
        if (!tile) {
            tile = make<Tile>(item.info->name);
            ui::whenClicked(this, tile.get(), [this, tapped = tile.get()] { showToolTip(*tapped); });
            _containerItems->addItem(tile);
        }
        tile->setCount(item.q);
    }
    updateEmptyTiles(static_cast<int>(items.size()));

    _containerItems->sortItems([](const auto& a, const auto& b) {
        const auto& one = static_cast<const Tile&>(*a);
        const auto& other = static_cast<const Tile&>(*b);
        return one.count() == other.count() ? one.itemName().compare(other.itemName()) : other.count() - one.count();
    });
    _containerItems->setOffset({isPortrait() ? 5.0F : 20.0F, 0}, {});
    _containerItems->setMaxPerRow(columns());
    _containerItems->repositionItems();
}

/// Empty tiles fill the last row and one more, as far as the storage has places.
void DovizudivStorageDialog::updateEmptyTiles(int entries) {
    const int target = entries - entries % columns() + 2 * columns();
    const int size = FarmUser::instance().inventorySize();
    const auto total = [&] { return entries + static_cast<int>(_inventoryTilesEmpty.size()); };
    while (total() > std::max(target, size) && !_inventoryTilesEmpty.empty()) {
        _containerItems->removeItem(_inventoryTilesEmpty.back(), true);
        _inventoryTilesEmpty.pop_back();
    }
    while (total() < std::min(target, size)) {
        _containerItems->addItem(_inventoryTilesEmpty.emplace_back(make<Tile>()));
    }
}

// The tooltip.

void DovizudivStorageDialog::showToolTip(Tile& tile) {
    farm::CategoryMetagame::trackDialog("TileClick");
    const bool isSecondTap = _tooltip && _tooltip->itemName() == tile.itemName();
    removeTooltip();
    const farm::BuildingDO* const resource = farm::FarmGameConfig::instance().buildingInfo.getByName(tile.itemName());
    if (isSecondTap || !resource || !canShowTooltip(tile.itemName())) {
        return;
    }
    const bool isLeft = tile.x() > _containerItems->getElement("ScrollSize")->width() / 2;
    _tooltip = make<DovizudivStorageTooltip>(*resource, tile.count(), isLeft);
    _tooltip->addEventListener(DovizudivStorageTooltip::SELL_RESOURCE_CLICKED, {this, &DovizudivStorageDialog::sell});
    _tooltip->addEventListener(DovizudivStorageTooltip::TOOL_TIP_CLOSE,
                               display::Listener::closure(this, [this](display::Event&) { removeTooltip(); }));
    addChild(_tooltip);

    // The tooltip is moved back where it would leave the screen.
    const Point corner = globalToLocal(tile.localToGlobal({}));
    const Rectangle box = _tooltip->getBounds(_tooltip.get());
    _tooltip->setX(std::max(-box.x, std::min(corner.x, canvasWidth() - box.right())));
    _tooltip->setY(std::max(-box.y, std::min(corner.y, canvasHeight() - box.bottom())));
}

void DovizudivStorageDialog::removeTooltip() {
    if (const auto tooltip = std::exchange(_tooltip, nullptr)) {
        tooltip->removeFromParent(true);
    }
}

void DovizudivStorageDialog::onTouchOfDialog(display::TouchEvent& event) {
    const auto beganOn = [&](const DisplayObject* target) {
        return target && event.getTouch(target, display::TouchPhase::BEGAN);
    };
    if (!_tooltip || !beganOn(this) || beganOn(_tooltip.get())) {
        return;
    }
    // A tap on the tooltip's own tile is left to that tile, which closes the tooltip. If it was closed here, the tile
    // would open it again.
    const auto own = _inventoryTiles.find(_tooltip->itemName());
    if (own == _inventoryTiles.end() || !beganOn(own->second.get())) {
        removeTooltip();
    }
}

// Selling.

void DovizudivStorageDialog::sell(display::Event& /*event*/) {
    constexpr double PATIENCE_SECONDS = 10;
    const Ref<farm::MarketManager> market = farm::MarketManager::instance();
    if (_sale || !market) {
        return;
    }
    _sale = Sale{_tooltip->price(), player::holdWaitScreen()};
    tween::Delayed::call(PATIENCE_SECONDS, this, &DovizudivStorageDialog::giveUpSale);
    if (!market->sellStorageResources(_tooltip->itemName(), _tooltip->resourseCount(), true)) {
        giveUpSale();
    }
}

void DovizudivStorageDialog::giveUpSale() {
    tween::Delayed::killCallsTo(this, &DovizudivStorageDialog::giveUpSale);
    if (_sale && !_sale->isPaid) {
        _sale.reset();
        refresh();
    }
}

void DovizudivStorageDialog::onSellCompleted(events::Event& /*event*/) {
    if (!_sale || std::exchange(_sale->isPaid, true)) {
        return;
    }
    DisplayObject* const start = _tooltip ? _tooltip->farmMoneyIcon() : getElement("PopupCanvas");
    widgets::RewardEffectsLayer::getInstance().showRewards(
        {{player::RewardNames::FARM_MONEY, _sale->price, refTo(start)}},
        {.onComplete = {this, &DovizudivStorageDialog::endSale}});
}

void DovizudivStorageDialog::endSale() {
    if (_sale) {
        _sale.reset();
        removeTooltip();
        refresh();
    }
}

}  // namespace game::dialogs
