/*
 * Shows the collection items and clothes among the rewards as tiles in a carousel, while the
 * interface of the current state is hidden. initialize() filters the rewards, adds a tile for each
 * one kept, and chooses the title by the kinds it met. Exactly two finds are a special case:
 * layOutPair() switches the carousel off and centres the pair, and it runs again whenever the
 * template changes.
 */
#include "dialogs/farm/lootboxes/DovizudivItemsFoundDialog.h"

#include "dialogs/farm/collections/collectionKeys.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "flow/GameState.h"
#include "flow/StateManager.h"
#include "player/dialogs/openDialog.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/MetagameIconConinater.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using farm::EntityType;
using services::T;

namespace {

// One find: its picture, name, count and rarity badge, with an info button for collection items.
class ItemFoundTile : public ui::UIScrollableItem {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<ItemFoundTile, UIScrollableItem>("dialogs.ItemFoundTile")
                                          .bind(&ItemFoundTile::_containerImage, "ImageContainer");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    ItemFoundTile(const farm::BuildingDO& item, int quantity) : _item(item), _quantity(quantity) {}
    void construct() override;
    Ref<IScrollableItem> clone() const override { return make<ItemFoundTile>(_item, _quantity); }

private:
    void infoClickHandler() const;

    widgets::MetagameIconConinater* _containerImage = nullptr;
    // Refers to the configuration's record, which clone() hands on, so the record must outlive the
    // tile and its copies.
    const farm::BuildingDO& _item;
    int _quantity;
};

void ItemFoundTile::construct() {
    UIScrollableItem::construct();
    build("FoundCollectionItem");
    setName(_item.name);
    _containerImage->targetSize(200, 200);
    _containerImage->updateDO(_item);
    setTfText("tfName.tfName", T::text(_item.title));
    setTfObjectText(getTextField("tfCount.tfCount"), widgets::timesText(_quantity), _quantity > 1);
    // An item has one rarity, so at most one badge is visible; any value other than these two
    // hides both. The labels are set either way.
    for (const auto& [badge, rarity] : {std::pair("RareItemBadge", "rare"), std::pair("EpicItemBadge", "epic")}) {
        getElement(badge)->setVisible(farm::textOf(_item.params.getParam("rarity")) == rarity);
        setTfText(std::string(badge) + ".tfName", T::domainText("common", rarity));
    }
    ui::UIButton* const buttonInfo = getButton("ButtonInfo");
    buttonInfo->setLabel(T::domainText("itemsFoundDialog", "info"));
    // Clothes get no button, since the click looks up the collection that the item belongs to.
    buttonInfo->setVisible(_item.type == EntityType::TYPE_COLLECTION_ITEM);
    ui::whenClicked(this, buttonInfo, [this] { infoClickHandler(); });
}

void ItemFoundTile::infoClickHandler() const {
    const Ref<farm::Collection> collection = farm::FarmUser::instance().collection().findCollectionByItem(_item.name);
    player::openDialog(COLLECTION_ITEM_DIALOG,
                       make<farm::CollectionDialogParams>(collection, player::RewardItem{.itemName = _item.name}),
                       {.top = true});
}

}  // namespace

const ClassInfo& DovizudivItemsFoundDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivItemsFoundDialog, DialogWindowScenery>("dialogs.DovizudivItemsFoundDialog")
            .bind(&DovizudivItemsFoundDialog::_uiSlick, "PopupCanvas.ItemsContainer")
            .bind(&DovizudivItemsFoundDialog::_slides, "PopupCanvas.ItemsContainer.ScrollContainer");
    return info;
}

/// The slides that wait beside the shown ones must not stick out of the window.
void DovizudivItemsFoundDialog::onTemplateChanged() {
    // The bounds are asked for in the coordinates of _slides, because the clip rectangle is set on
    // that same object.
    _slides->setClipRect(_uiSlick->getElement("ScrollContainer.ScrollSize")->getBounds(_slides));
    // A changed template loses the pair's placement, so it is made again. Before initialize() has
    // added tiles this does nothing.
    layOutPair();
}

/// Two finds have room side by side, and none of them would be in the middle.
void DovizudivItemsFoundDialog::layOutPair() {
    constexpr float SCALE = 1.12F;
    if (_uiSlick->tiles().size() != 2) {
        return;
    }
    _uiSlick->advanceTime(0);
    _uiSlick->deactivate();
    DisplayObject& row = *_uiSlick->getElement("ScrollContainer.Content");
    row.setScale(SCALE);
    // Moves the row left by half a scaled tile, so that the middle falls between the two: a width
    // of 300 gives -168.
    row.setX(-SCALE * _uiSlick->tiles().front()->tileBounds.width / 2);
}

void DovizudivItemsFoundDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    // There may be no current state, and then there is nothing to hide or to bring back.
    if (flow::GameState* const state = flow::StateManager::getInstance().currentState()) {
        state->hideUI();
        // Gives the interface back when the hold is released, but only if the same state is still
        // current; one that was left meanwhile must not show its interface over its successor.
        _stateUIHidden = Hold(state, [state] {
            if (state == flow::StateManager::getInstance().currentState()) {
                state->showUI();
            }
        });
    }
    onClick("ButtonContinue", "continue", "ContinueClick", [this] { close(); });

    bool hasCollectionItem = false;
    bool hasClothes = false;
    for (const auto& [name, count] : params(farm::ITEMS_FOUND_DIALOG).rewardsData.entries()) {
        const farm::BuildingDO* const item = farm::FarmGameConfig::instance().buildingInfo.getByName(name);
        // Skips names that aren't in the building configuration, counts of zero or less, and other
        // types of entity, so the number of tiles can be smaller than the number of rewards.
        if (item && count.asInt() > 0 &&
            (item->type == EntityType::TYPE_COLLECTION_ITEM || item->type == EntityType::TYPE_CLOTHES)) {
            (item->type == EntityType::TYPE_CLOTHES ? hasClothes : hasCollectionItem) = true;
            _uiSlick->addItem(make<ItemFoundTile>(*item, count.asInt()));
        }
    }
    // The suffixes add up in this order: finds of both kinds use the key
    // "title_collection_clothes", and no finds leave plain "title".
    translate(TITLE, std::string("title") + (hasCollectionItem ? "_collection" : "") + (hasClothes ? "_clothes" : ""));
    const size_t finds = _uiSlick->tiles().size();
    _uiSlick->gridSize(static_cast<int>(finds), 0, 3, finds == 2 ? 0 : 0.25F);
    // The tiles are updated before layOutPair(), which reads the width of the first one.
    _uiSlick->updateTiles();
    layOutPair();
}

}  // namespace game::dialogs
