/*
 * Shows one collection level, with the progress towards the items that its following level takes.
 * updateView() fills the heading and the button, then goes on to the item slots, and the slots
 * that lack items are remembered for showArrows(). The title, icon and level come from the tile's
 * own collection, while the requirements, counts and the check for completion come from next().
 * Arrows live in a container outside the tile, so the tile has to take them away itself.
 */
#include "dialogs/farm/main/collections/CollectionTile.h"

#include <fmt/format.h>

#include "dialogs/farm/collections/collectionKeys.h"
#include "dialogs/farm/collections/collectionLooks.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "player/dialogs/openDialog.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using farm::Collection;

// The arrows are children of another container, so disposing of the tile's own tree wouldn't
// remove them.
void CollectionTile::dispose() {
    hideArrows();
    MetagameMainBaseTile::dispose();
}

// The link to the following level is weak and may be empty. The collection then stands for itself,
// so callers need no null check.
Collection& CollectionTile::next() const {
    const Ref<Collection> next = _collection->next.lock();
    return next ? *next : *_collection;
}

// The lock is tested first, so while collections are locked even an upgraded one is labelled
// "unlock".
std::string CollectionTile::getLabel() const {
    return Collection::locked() ? "unlock" : _collection->upgraded ? "upgrade" : "create";
}

void CollectionTile::updateView() {
    const auto text = [](std::string_view id) { return services::T::domainText("collectionsTab", id); };
    const farm::CollectionData& data = _collection->collectionData;
    setName(data.name);
    setTfText("tfTitle", data.getTitle());
    setTfText("LevelBadge.tfLevel", std::to_string(data.params.level()));
    setTfText("BlockLocked.tfTitle", text("locked"));
    getElement("LevelBadge")->setVisible(_collection->upgraded || _collection->maimum);
    getElement("BlockLocked")->setVisible(Collection::locked() && !_collection->maimum);
    addCollectionIcon(*getContainer("ContainerImage"), data.icon, 140);

    const bool canComplete = next().availableComplete();
    ui::UIButton* const shown = getButton(canComplete ? "ButtonCreate" : "ButtonInfo");
    getButton(canComplete ? "ButtonInfo" : "ButtonCreate")->setVisible(false);
    shown->setLabel(text(canComplete ? getLabel() : "info"));
    // The background does the same as the button, so a tap beside the button works too.
    // canComplete is captured as it is now, and the action stays the same until the next
    // updateView().
    for (ui::UIButton* const button : {shown, getButton("CollectionItemBg")}) {
        ui::whenClicked(this, button,
                        [this, canComplete] { canComplete ? createClickHandler() : collectionInfoDialog(); });
    }
    // These parts would otherwise take taps that are meant for the background button.
    for (const char* const path : {"tfTitle", "ContainerImage", "LevelBadge", "BlockLocked"}) {
        getElement(path)->touchable = false;
    }
    updateTiles();
}

void CollectionTile::updateTiles() {
    constexpr size_t SLOTS = 5;
    const Collection::Items required = next().allRequirements();
    // Slot names count from 1. With three requirements slots 4 and 5 are hidden, and a requirement
    // beyond the fifth isn't shown. An item that the config doesn't know hides its slot as well.
    for (size_t i = 0; i < SLOTS; ++i) {
        UIElement& slot = *getElement<UIElement>(fmt::format("CollectionItem_{}", i + 1));
        const farm::BuildingDO* const item =
            i < required.size() ? farm::FarmGameConfig::instance().buildingInfo.getByName(required[i].itemName)
                                : nullptr;
        slot.setVisible(item != nullptr);
        if (item) {
            setSlotContent(slot, required[i], *item);
        }
    }
    farm::FarmUser::instance().collection().alertShowed(*_collection);
}

void CollectionTile::setSlotContent(UIElement& slot, const player::RewardItem& required, const farm::BuildingDO& item) {
    struct Look {
        const char* rarity;
        const char* back;
        const char* count;
    };
    const int count = next().getItemTotalCount(required);
    // Requirements are stored as negative quantities: with q = -3 and two items in hand the text
    // is "2/3" and the slot counts as missing; a third item makes it enough.
    const bool isEnough = count >= -required.q;
    for (const Look& look : {Look{"common", "NormalItemBackBg", "tfCount_normal"},
                             {"rare", "RareItemBackBg", "tfCount_rare"},
                             {"epic", "EpicItemBackBg", "tfCount_epic"}}) {
        const bool isItsLook = rarityOf(item) == look.rarity;
        slot.getElement(look.back)->setVisible(isItsLook);
        // The last argument is true for just the count field of the item's own rarity, and just
        // while items are lacking. Once there are enough, the tick below is shown instead.
        setTfObjectText(slot.getTextField(look.count), fmt::format("{}/{}", count, -required.q),
                        isItsLook && !isEnough);
    }
    if (auto* const tick = slot.getElement<animation::SkeletalAnimationClip>("animation_AnimCheckComplete")) {
        tick->gotoAndPlay("AnimCheckIdle", 1);
        tick->setVisible(isEnough);
    }
    slot.getElement("BtnAlertBg")->setVisible(next().alertItems().contains(required.itemName));
    addCollectionIcon(*slot.getContainer("ContainerImage"), item.icon(), 92);
    // `required` is captured by value, because the list that it comes from is a local of
    // updateTiles() and is gone by the time of the click.
    ui::whenClicked(this, &slot, [this, required] {
        player::openDialog(COLLECTION_ITEM_DIALOG, make<farm::CollectionDialogParams>(_collection, required),
                           {.top = true});
    });
    if (!isEnough) {
        _missingSlots.push_back(&slot);
    }
}

void CollectionTile::createClickHandler() const {
    // The lock is checked again at the click: a locked collection opens the dialog instead of
    // being completed, even if its items are all there.
    Collection::locked() ? collectionInfoDialog() : next().complete();
}

void CollectionTile::collectionInfoDialog() const {
    // The order matters for a collection that has both flags: `upgraded` wins and opens the
    // upgrade dialog.
    const auto key = _collection->upgraded ? COLLECTION_UPGRADE_DIALOG
                     : _collection->maimum ? COLLECTION_MAX_LEVEL_DIALOG
                                           : COLLECTION_INFO_DIALOG;
    player::openDialog(key, make<farm::CollectionDialogParams>(_collection), {.top = true});
}

void CollectionTile::showArrows(DisplayObjectContainer& target) {
    // Clears the arrows of an earlier call, which would otherwise stay under the new ones.
    hideArrows();
    for (UIElement* const slot : _missingSlots) {
        if (const Ref<DisplayObject> arrow = flow::ArrowController::createArrow()) {
            // The bounds are taken in the coordinates of `target`, the arrow's parent. The arrow
            // stands at the middle of the slot's top edge.
            const Rectangle place = slot->getBounds(&target);
            arrow->touchable = false;
            arrow->setX(place.center().x);
            arrow->setY(place.y);
            target.addChild(arrow);
            _arrows.push_back({arrow, flow::ArrowController::instance().addShow(slot)});
        }
    }
}

void CollectionTile::hideArrows() {
    // The exchange empties the member before the loop, so a repeated call finds nothing to do. The
    // registrations end with the temporary list, right after the loop.
    for (const Arrow& arrow : std::exchange(_arrows, {})) {
        arrow.clip->removeFromParent(true);
    }
}

}  // namespace game::dialogs
