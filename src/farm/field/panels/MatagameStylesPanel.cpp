/*
 * Builds the row of style tiles, fits the board around it and tracks the selected tile.
 * createTiles empties the row, makes one tile per style and lays them out. A tap goes through
 * setSelectedStyle before Event::CHANGE is dispatched, so a listener can read selectedItem() at
 * once. _styleItems holds the references to the tiles, while _selectedItem is a bare pointer to
 * one of them and is reset whenever the row is emptied.
 */
#include "farm/field/panels/MatagameStylesPanel.h"

#include <algorithm>

#include "assets/DovizudivCoreLoader.h"
#include "farm/model/config/FarmGameConfig.h"
#include "player/rewards/RewardManager.h"
#include "ui/elements/whenClicked.h"

namespace game::farm {

const ClassInfo& BuildStyleItem::info() {
    static const ClassInfo info = ClassInfo::of<BuildStyleItem, UIConstructor>("farm.BuildStyleItem")
                                      .bind(&BuildStyleItem::_containerImage, "ContainerImage")
                                      .bind(&BuildStyleItem::_buildStyleBack, "BuildStyleBack")
                                      .bind(&BuildStyleItem::_buildStyleBackSelected, "BuildStyleBackSelected")
                                      .bind(&BuildStyleItem::_styleFrameBg, "StyleFrameBg")
                                      .bind(&BuildStyleItem::_styleFrameSelectedBg, "StyleFrameSelectedBg")
                                      .bind(&BuildStyleItem::_priceGroup, "BuildStylePrice")
                                      .bind(&BuildStyleItem::_tfPrice, "BuildStylePrice.tfPrice");
    return info;
}

void BuildStyleItem::construct() {
    constexpr float ICON_SIZE = 150;
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    // The child pointers start as null and are bound from the template, so everything that touches
    // them comes after this call.
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, "BuildStyleItem"));
    initTouch();
    _containerImage->targetSize(ICON_SIZE, ICON_SIZE);
    _containerImage->updateByUrl(assets::DovizudivCoreLoader::getBuildingStyleIcon(style.iconName));
    _priceGroup->setVisible(_price > 0);
    _tfPrice->setText(std::to_string(_price));
    setSelected(false);
}

void BuildStyleItem::setSelected(bool isSelected) const {
    _buildStyleBack->setVisible(!isSelected);
    _styleFrameBg->setVisible(!isSelected);
    _buildStyleBackSelected->setVisible(isSelected);
    _styleFrameSelectedBg->setVisible(isSelected);
}

const ClassInfo& MatagameStylesPanel::info() {
    static const ClassInfo info = ClassInfo::of<MatagameStylesPanel, UIElement>("farm.MatagameStylesPanel")
                                      .bind(&MatagameStylesPanel::_containerItems, "ContainerItems")
                                      .bind(&MatagameStylesPanel::_scrollContainer, "ContainerItems.ScrollContainer")
                                      .bind(&MatagameStylesPanel::_scrollSize, "ContainerItems.ScrollSize")
                                      .bind(&MatagameStylesPanel::_popupBg, "PopupBg");
    return info;
}

int MatagameStylesPanel::stylePrice() {
    return player::RewardManager::getRequirementQuantity(FarmGameConfig::instance().buildingStyles, CHANGE_STYLE,
                                                         "farmMoney");
}

void MatagameStylesPanel::onUIInitialized() {
    _scrollSize->touchable = false;
    _defaultPopupBg = {_popupBg->x(), _popupBg->y(), _popupBg->width(), _popupBg->height()};
    _defaultContainerX = _containerItems->x();
}

void MatagameStylesPanel::createTiles(const std::vector<BuildingStyle>& styles, bool isFirstTime,
                                      const std::vector<std::string>& boughtStyles) {
    clear();
    for (const BuildingStyle& style : styles) {
        // A price of 0 stands for free: it applies to all tiles at the first choice, and later to
        // styles already bought.
        const bool isFree = isFirstTime || std::ranges::find(boughtStyles, style.value) != boughtStyles.end();
        const auto item = make<BuildStyleItem>(style, isFree ? 0 : stylePrice());
        // The style is captured by value, because the loop's reference needn't outlive this call,
        // while the handler does.
        ui::whenClicked(this, item.get(), [this, style] {
            setSelectedStyle(style);
            dispatchEventWith(display::Event::CHANGE, false, style.value);
        });
        _scrollContainer->addChild(item);
        _styleItems.push_back(item);
    }
    layOut();
}

void MatagameStylesPanel::layOut() const {
    constexpr float GAP = 14;
    // back() needs at least one tile. With an empty row the board keeps the size it had.
    if (_styleItems.empty()) {
        return;
    }
    // The last tile's width sets the step for the whole row, so the tiles are taken to be equally
    // wide. With a width of 150 the step is 164 and the tiles stand at 0, 164 and 328.
    const float step = _styleItems.back()->width() + GAP;
    for (float x = 0; const Ref<BuildStyleItem>& item : _styleItems) {
        item->setX(std::exchange(x, x + step));
    }
    // The last tile has no gap after it, hence the subtraction. Three tiles with a step of 164 and
    // a ScrollSize of 400 give 492 - 14 - 400 = 78: the board gets 78 wider and moves 39 to the
    // left, which keeps its centre. A short row gives a negative growth and narrows the board.
    const float growth = step * static_cast<float>(_styleItems.size()) - GAP - _scrollSize->width();
    // Counted from the template's values and not from the present ones, so that repeated calls
    // don't add up.
    _popupBg->setWidth(_defaultPopupBg.width + growth);
    _popupBg->setX(_defaultPopupBg.x - growth / 2);
    _containerItems->setX(_defaultContainerX - growth / 2);
}

void MatagameStylesPanel::clear() {
    // Reset before the tiles go, since it would otherwise point to a tile that may be gone.
    _selectedItem = nullptr;
    for (const Ref<BuildStyleItem>& item : std::exchange(_styleItems, {})) {
        item->removeFromParent(true);
    }
}

void MatagameStylesPanel::setSelectedStyle(const std::optional<BuildingStyle>& style) {
    // Without a style, or with one that has no tile, nothing stays selected and selectedItem()
    // returns null.
    _selectedItem = nullptr;
    for (const Ref<BuildStyleItem>& item : _styleItems) {
        const bool isSelected = style && item->style.value == style->value;
        item->setSelected(isSelected);
        _selectedItem = isSelected ? item.get() : _selectedItem;
    }
}

}  // namespace game::farm
