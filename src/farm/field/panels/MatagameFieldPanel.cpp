/*
 * Fills a scrolling row with a tile for each contract that a building or its upgrades offer, and
 * turns a press on an unlocked tile into a tool for the field. show() takes the building and draws
 * the row; hide() forgets the building and empties the row. Both the tooltip and the arrow refer
 * to tiles, so they are removed before the row is cleared. Touches arrive by three routes: a tile
 * opens the tooltip and starts the drag, the panel drops the arrow, and the stage moves or closes
 * the tooltip.
 */
#include "farm/field/panels/MatagameFieldPanel.h"

#include <algorithm>

#include "display/tree/Scenery.h"
#include "display/tree/TouchPhase.h"
#include "farm/field/BuilderField.h"
#include "farm/field/buildings/DiderCrop.h"
#include "farm/field/farmSorters.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/tools/dragTools.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "platform/base/quickSort.h"
#include "player/UIEvent.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"

namespace game::farm {

using display::TouchEvent;
using display::TouchPhase;

namespace {

struct OfferedContract {
    const ContractData* contract;
    /// The level that the building needs for this contract; 0 if it offers the contract already.
    int needLevel;
};

// Lists the building's own contracts first, sorted, and then follows the chain of upgrades. A
// contract is added at the first upgrade that offers it and skipped at later ones. With A and B
// now, A to C after one upgrade and A to D after two, C gets the level of the first upgrade and D
// that of the second.
std::vector<OfferedContract> contractsOfAllLevels(const BuildingDO& building) {
    // A copy, so that sorting leaves the order in the shared building data alone.
    std::vector<const ContractData*> current = building.contracts;
    quickSort(current, PlantContractSorter);
    std::vector<OfferedContract> offered;
    for (const ContractData* const contract : current) {
        offered.push_back({contract, 0});
    }
    for (const BuildingDO* upgrade = building.upgradeDO; upgrade; upgrade = upgrade->upgradeDO) {
        for (const ContractData* const contract : upgrade->contracts) {
            if (std::ranges::find(offered, contract, &OfferedContract::contract) == offered.end()) {
                offered.push_back(
                    {contract, FarmGameConfig::instance().buildingInfo.getGameplayBuildingLevel(*upgrade)});
            }
        }
    }
    return offered;
}

}  // namespace

const ClassInfo& MatagameFieldPanel::info() {
    static const ClassInfo info = ClassInfo::of<MatagameFieldPanel, UIElement>("farm.MatagameFieldPanel")
                                      .bind(&MatagameFieldPanel::_scrollController, "ContainerItems")
                                      .bind(&MatagameFieldPanel::_buttonNext, "ButtonNext")
                                      .bind(&MatagameFieldPanel::_buttonPrev, "ButtonPrev");
    return info;
}

void MatagameFieldPanel::onUIInitialized() {
    constexpr int ONE_ROW = 99;
    setVisible(false);
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->stageTouchStopImmediatePropagation = false;
    _scrollController->setHasClipRect(true);
    _scrollController->verticalScrollEnabled(false);
    // The high limit keeps the tiles in one line, which the row needs as it can't scroll
    // vertically.
    _scrollController->setMaxPerRow(ONE_ROW);
    ui::whenClicked(this, _buttonNext, [this] { scrollBy(Tile::TILE_WIDTH); });
    ui::whenClicked(this, _buttonPrev, [this] { scrollBy(-Tile::TILE_WIDTH); });
    addEventListener(TouchEvent::TOUCH, {this, &MatagameFieldPanel::onPanelTouch});
    // The panel's own listener isn't enough here: the tooltip must also close when the pointer is
    // no longer over the panel.
    _listening.push_back(
        display::Scenery::current->stage()->listen(TouchEvent::TOUCH, {this, &MatagameFieldPanel::stageTouchHandler}));
}

void MatagameFieldPanel::initialise(BuilderField& field) {
    using Self = MatagameFieldPanel;
    _listening.push_back(field.events().listen(FarmGameEvent::FIELD_MENU_SHOW, {this, &Self::menuShowHandler}));
    _listening.push_back(field.events().listen(FarmGameEvent::FIELD_MENU_HIDE, {this, &Self::menuHideHandler}));
    _listening.push_back(field.events().listen(FarmGameEvent::FIELD_MENU_HILIGHT, {this, &Self::onHighlight}));
}

void MatagameFieldPanel::onDesrtoying() {
    _listening.clear();
    // The lock has to go before hide(), which would otherwise return at once and leave the
    // tooltip, the arrow and the tiles in place.
    _lockTooltip = false;
    hide();
}

// Opening and closing.

void MatagameFieldPanel::menuShowHandler(events::Event& event) {
    show(event.data().asObject<BuilderObjectBase>());
}

void MatagameFieldPanel::menuHideHandler(events::Event& event) {
    const Ref<DiderCrop> selected = event.data().asObject<DiderCrop>();
    // An empty bed keeps the panel open, so that going from one bed to the next only swaps the
    // building. Null, a tree, a busy bed or one with a contract closes it.
    const bool isEmptyBed =
        selected && !dynamic_cast<DiderGTree*>(selected.get()) && !selected->isBusy() && !selected->isContract();
    if (!isEmptyBed) {
        hide();
    }
}

void MatagameFieldPanel::show(const Ref<BuilderObjectBase>& building) {
    if (building == _building) {
        return;
    }
    // Must be worked out before _building is replaced. Two beds with the same contracts, in
    // whatever order, share the tiles already drawn.
    const bool keepsTiles =
        _building && std::ranges::is_permutation(_building->infoView().contracts, building->info().contracts);
    _building = building;
    setVisible(true);
    if (!keepsTiles) {
        drawTiles();
    }
    eventDispatcher().dispatchEvent(player::UIEvent(player::UIEvent::FIELD_PANEL_SHOWN));
    _menuButtonsHidden = MetagameMenu::makeRoomForBottomPanel();
}

void MatagameFieldPanel::hide() {
    // The exchange empties _building in the same step, so a repeated hide() does nothing. Under
    // the lock it isn't reached, and the building stays.
    if (_lockTooltip || !std::exchange(_building, nullptr)) {
        return;
    }
    destroyTooltip();
    removeHighlight();
    _scrollController->clearContent();
    _menuButtonsHidden.release();
    setVisible(false);
}

// The row.

void MatagameFieldPanel::drawTiles() {
    constexpr size_t MAX_TILES_VISIBLE = 6;
    destroyTooltip();
    removeHighlight();
    _scrollController->clearContent();
    _scrollController->activate();  // a touch that outlives its tile leaves it inactive
    const std::vector<OfferedContract> offered = contractsOfAllLevels(_building->info());
    for (const auto& [contract, needLevel] : offered) {
        if (_selectedCategory == 0 || _selectedCategory == contract->category) {
            addTile(*contract, needLevel);
        }
    }
    _scrollController->updateScrollSize();
    // A short row stands in the middle.
    const float room =
        _scrollController->viewPort().width - static_cast<float>(_scrollController->tiles().size()) * Tile::TILE_WIDTH;
    // With a view 700 wide and four tiles of 100, the room is 300 and the row starts at 150. A row
    // wider than the view gives a negative room, which becomes 0, so it starts at the edge.
    _scrollController->setOffset({std::max(room / 2, 0.0F), 0}, {});
    _scrollController->repositionItems();
    _buttonPrev->setVisible(offered.size() > MAX_TILES_VISIBLE);
    _buttonNext->setVisible(offered.size() > MAX_TILES_VISIBLE);
    // Looks at all offered contracts and not at the filtered tiles, so the tabs also come up while
    // a filter for category 1 is on.
    if (std::ranges::any_of(offered, [](const OfferedContract& each) { return each.contract->category > 1; })) {
        enableCategories();
    }
}

void MatagameFieldPanel::addTile(const ContractData& contract, int needLevel) {
    const int farmLevel = requiredFarmLevel(contract.reward);
    // A tile gets at most one of the two levels, and the building's comes first. For a contract
    // that the building offers already, a farm at level 5 passes 7 if 7 is required, and 0 if 5
    // is.
    const bool waitsForFarm = needLevel == 0 && farmLevel > FarmUser::instance().level();
    const auto tile = make<Tile>(contract, needLevel, waitsForFarm ? farmLevel : 0, isInDialog());
    tile->addEventListener(TouchEvent::TOUCH, {this, &MatagameFieldPanel::onTileTouch});
    _scrollController->addItem(tile);
}

MatagameFieldPanel::Tile* MatagameFieldPanel::getContractTile(std::string_view contractName) const {
    for (const Ref<ui::IScrollableItem>& item : _scrollController->tiles()) {
        // The cast relies on the row holding nothing but Tiles, which is what addTile() puts
        // there.
        if (auto* const tile = static_cast<Tile*>(item.get()); tile->contractData.name == contractName) {
            return tile;
        }
    }
    return nullptr;
}

void MatagameFieldPanel::scrollBy(float distance) const {
    const Rectangle seen = _scrollController->currentPosition();
    _scrollController->setPosition({seen.x + distance, seen.y});
}

// Touches.

Ref<BaseTool> MatagameFieldPanel::createTool(const ContractData& contract) const {
    return make<PlantTool>(contract);
}

void MatagameFieldPanel::onPanelTouch(TouchEvent& event) {
    const display::Touch* const touch = event.getTouch(this);
    // A mouse that merely passes over the panel leaves the arrow standing.
    if (touch && touch->phase() != TouchPhase::HOVER) {
        removeHighlight();
    }
}

void MatagameFieldPanel::onTileTouch(TouchEvent& event) {
    Tile& tile = *static_cast<Tile*>(event.currentTarget());
    const display::Touch* const touch = event.getTouch(&tile);
    if (!touch) {
        return;
    }
    if (touch->phase() == TouchPhase::HOVER) {
        createTooltip(tile);
    } else if (touch->phase() == TouchPhase::BEGAN) {
        beganHandler(tile, {touch->globalX(), touch->globalY()});
    } else if (touch->phase() == TouchPhase::ENDED) {
        // Undoes the deactivate() in beganHandler(), which keeps the row from scrolling while the
        // finger drags the tool.
        _scrollController->activate();
        destroyTooltip();
    }
}

void MatagameFieldPanel::beganHandler(Tile& tile, Point stagePoint) {
    // A finger doesn't hover, so on mobile the press itself opens the tooltip. With a mouse it is
    // open already, and closes as the drag begins.
    if (shell::ApplicationConfig::getInstance().isMobileOrMobileCanvas()) {
        createTooltip(tile);
    } else {
        destroyTooltip();
    }
    _scrollController->deactivate();
    // A locked tile or a missing building gives a null field, and no tool is taken. On mobile the
    // tooltip opens all the same.
    if (BuilderField* const field = _building && !tile.isLock() ? _building->builderField() : nullptr) {
        field->setTool(createTool(tile.contractData));
        // Set after the tooltip has been dealt with, because destroyTooltip() resets it, and
        // createTooltip() calls that too.
        _startMove = globalToLocal(stagePoint);
        // Dispatched last, when the field has its tool, so that a listener can carry on with the
        // drag.
        dispatchEventWith(FIELD_TOOL_SELECTED, false, make<FieldToolSelection>(stagePoint, refTo(&tile)));
    }
}

void MatagameFieldPanel::stageTouchHandler(TouchEvent& event) {
    if (!_tooltip) {
        return;
    }
    const display::Touch* const touch = event.getTouch(this);
    // No touch on the panel counts the same as a touch that has left the tile.
    if (!touch || !_tooltip->tile->getBounds(this).contains(touch->getLocation(this))) {
        destroyTooltip();
    } else if (touch->phase() == TouchPhase::MOVED && _startMove) {
        // The shift is measured from the press and not from the last move, so steps don't add up.
        // Pressed at (40, 20) and now at (55, 18), the tooltip stands (15, -2) from its place at
        // the tile.
        placeTooltip(touch->getLocation(this) - *_startMove);
    }
}

// The tooltip.

void MatagameFieldPanel::createTooltip(Tile& tile) {
    // Hover events repeat over the same tile; its open tooltip is kept instead of being built
    // again.
    if (_lockTooltip || (_tooltip && _tooltip->tile.get() == &tile)) {
        return;
    }
    destroyTooltip();
    if (tile.isLock()) {
        _tooltip = make<MetagamePanelFactoryTooltipLocked>(refTo(&tile));
    } else {
        _tooltip = make<MetagamePanelFactoryTooltip>(refTo(&tile));
    }
    addChild(_tooltip);
    placeTooltip({});
}

void MatagameFieldPanel::placeTooltip(Point shift) const {
    _tooltip->pointAt(globalToLocal(_tooltip->tile->localToGlobal({})) + shift);
}

void MatagameFieldPanel::destroyTooltip() {
    _startMove.reset();
    if (const Ref<FactoryTooltipBase> open = std::exchange(_tooltip, nullptr)) {
        open->removeFromParent(true);
    }
}

// The arrow.

void MatagameFieldPanel::highlight(const std::string& productName) {
    // This clears _hightlightedProductName, which is why rehighlight() passes a copy: a reference
    // to the member would be empty from here on.
    removeHighlight();
    if (!_building || productName.empty()) {
        return;
    }
    const std::vector<const ContractData*>& contracts = _building->info().contracts;
    const auto maker = std::ranges::find(contracts, productName,
                                         [](const ContractData* each) { return each->produceRewardItem.itemName; });
    // Only the building's own contracts are searched, not those of its upgrades. The tile can
    // still be null when the category filter has left it out, and then no arrow is made.
    Tile* const tile = maker != contracts.end() ? getContractTile((*maker)->name) : nullptr;
    _armatureArrow = tile ? flow::ArrowController::createArrow() : nullptr;
    if (!_armatureArrow) {
        return;
    }
    _scrollController->setScrollTo({tile->x(), tile->y()});
    // The middle of the tile's top edge, converted because the arrow is a child of the panel and
    // not of the row.
    const Point tip = globalToLocal(tile->localToGlobal({Tile::TILE_WIDTH / 2, 0}));
    _armatureArrow->setX(tip.x);
    _armatureArrow->setY(tip.y);
    // Otherwise the arrow would catch touches meant for the tile beneath it.
    _armatureArrow->touchable = false;
    addChild(_armatureArrow);
    _arrowShown = flow::ArrowController::instance().addShow(this);
    // Stored only once the arrow stands, so rehighlight() does nothing after a highlight that
    // found no tile.
    _hightlightedProductName = productName;
}

void MatagameFieldPanel::removeHighlight() {
    if (const Ref<DisplayObject> arrow = std::exchange(_armatureArrow, nullptr)) {
        arrow->removeFromParent(true);
    }
    _arrowShown.release();
    _hightlightedProductName.clear();
}

}  // namespace game::farm
