/*
 * Fills the tab with the listed collections in sorted order and shows one of two lootbox blocks
 * above them, depending on whether the box's requirements are met. A change of the collections or
 * the inventory rebuilds the whole list and then restores the scroll position. Arrows to missing
 * items are asked for by an event that carries the collection: its row draws them onto the tab,
 * and after a short grace the next user activity removes them. A resize, another request and
 * disposal remove them too.
 */
#include "dialogs/farm/main/collections/MetagameCollectionsTab.h"

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/main/collections/CollectionTile.h"
#include "farm/field/farmSorters.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/quickSort.h"
#include "platform/tween/Delayed.h"
#include "player/GameEvent.h"
#include "player/UIEvent.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/IconConinater.h"

namespace game::dialogs {

using farm::Collection;

namespace {

// A row with its collection, so that an event can be matched to it. The factory captures its own
// reference to the collection, since the member is initialized after the TileRow base.
class CollectionScrolIableItem : public TileRow {
public:
    explicit CollectionScrolIableItem(const Ref<Collection>& shown)
        : TileRow([shown] { return make<CollectionTile>(shown); }, OutOfView::KeepTile), collection(shown) {}

    // The cast relies on the factory above, which makes nothing but CollectionTile. The result is
    // null while the row has no tile, so callers test it.
    CollectionTile* collectionTile() const { return static_cast<CollectionTile*>(tile()); }

    const Ref<Collection> collection;
};

std::string collectionsText(std::string_view id) {
    return services::T::domainText("collectionsTab", id);
}

}  // namespace

void MetagameCollectionsTab::initialize(const farm::MetagameMainTabParams& /*params*/) {
    _scrollController->setScrollRatio(130);
    setTfText("BlockNoCollections.tfDescr", collectionsText("no_collection_description"));
    initTopBlock("BlockLootbox");
    initTopBlock("BlockLootboxNew");
    listenTo(eventDispatcher(), {player::UIEvent::COLLECTION_SHOW_ARROWS},
             {this, &MetagameCollectionsTab::collectionShowArrow});
    update();
    updateOn({farm::FarmGameEvent::COLLECTIONS_UPDATED, farm::FarmGameEvent::INVENTORY_UPDATED});
}

void MetagameCollectionsTab::dispose() {
    // The timer goes first: if it fired later, addListenerHide() would start listening on behalf
    // of a closed tab. The arrows are hidden before the base disposes of the tab, since
    // hideArrows() leaves the rows alone after that.
    _arrowsGrace.kill();
    hideArrows();
    BaseMetagemeMainTab::dispose();
}

void MetagameCollectionsTab::update() {
    // Read before the content is cleared. It is put back as the last step, when the rows are in
    // place and the list has its size again.
    const Point position = _scrollController->percentPosition();
    _scrollController->clearContent();
    farm::CollectionsManager& manager = farm::FarmUser::instance().collection();
    manager.updateCollections();
    // Sorting works on a copy and leaves the manager's own order as it is. The copy is taken after
    // updateCollections(), so it holds the refreshed set.
    std::vector<Ref<Collection>> collections = manager.collections();
    quickSort(collections, farm::CollectionsCollectSorter);
    for (const Ref<Collection>& each : collections) {
        if (farm::CollectionsManager::isListed(*each)) {
            _scrollController->addItem(make<CollectionScrolIableItem>(each));
        }
    }
    // This asks the filled list, not the manager, so the message also appears when there are
    // collections but isListed() has turned them all down.
    getElement("BlockNoCollections")->setVisible(_scrollController->tiles().empty());
    updateTopBlocks();
    resize();
    _scrollController->setScrollToPercents(position);
}

void MetagameCollectionsTab::resize() {
    // Arrows are placed once, by the bounds that the slots had at that moment, and would point at
    // the wrong spots after a new layout.
    hideArrows();
    isPortraitTemplate() ? _scrollController->resize(760, 440) : _scrollController->resize(992, 235);
}

void MetagameCollectionsTab::initTopBlock(const std::string& block) {
    setTfText(block + ".tfDescr", collectionsText("description_lootbox"));
    setTfText(block + ".tfDescrNew", collectionsText("description_lootbox_new"));
    getButton(block + ".ButtonGet")->setLabel(collectionsText("get_lootbox"));
    ui::whenClicked(this, getButton(block + ".ButtonGet"),
                    [] { player::openDialog(player::LOOTBOX_SHOP_DIALOG, nullptr, {.top = true}); });
    // Without a small lootbox the block keeps its texts and button but gets no picture.
    if (const auto box = player::BillingItemManager::getInstance().getSmallLootbox()) {
        const auto icon = make<ui::IconConinater>();
        icon->targetSize(104, 104);
        icon->updateByUrl(assets::DovizudivCoreLoader::getLootboxIcon(box->nameItem()));
        getContainer(block + ".ContainerImageLootbox")->addChild(icon);
    }
}

void MetagameCollectionsTab::updateTopBlocks() const {
    const auto box = player::BillingItemManager::getInstance().getSmallLootbox();
    // The requirements are checked only if there is a box. Without one canOpen is false, and the
    // plain "BlockLootbox" is shown.
    const bool canOpen = box && player::RewardManager::getInstance().checkRewardRequirements(
                                    box->reward(), player::RewardAction::BUY, nullptr, false);
    getElement("BlockLootboxNew")->setVisible(canOpen);
    getElement("BlockLootbox")->setVisible(!canOpen);
}

void MetagameCollectionsTab::collectionShowArrow(events::Event& event) {
    // Also ends the wait for a touch that an earlier request may have started, so that it can't
    // remove the new arrows during their grace.
    hideArrows();
    for (const auto& row : rows<CollectionScrolIableItem>()) {
        // Rows are matched by the identity of the collection. A row without a tile has no slots to
        // point at and is passed over.
        if (row->collection == event.data().asObject<Collection>() && row->collectionTile()) {
            row->collectionTile()->showArrows(*this);
        }
    }
    // The touch that has asked for the arrows must not remove them.
    _arrowsGrace = tween::Delayed::call(0.3, this, &MetagameCollectionsTab::addListenerHide);
}

void MetagameCollectionsTab::addListenerHide() {
    // The listener lasts as long as this hold, which hideArrows() releases, so one touch hides the
    // arrows once.
    _awaitingTouch = eventDispatcher().listen(player::GameEvent::ACTIVITY_USER,
                                              {this, &MetagameCollectionsTab::collectionHideArrow});
}

void MetagameCollectionsTab::hideArrows() {
    // Released before the check, so that the listener ends even if the tab is already disposed.
    // The rows are touched only while the tab is alive.
    _awaitingTouch.release();
    if (disposed()) {
        return;
    }
    for (const auto& row : rows<CollectionScrolIableItem>()) {
        if (row->collectionTile()) {
            row->collectionTile()->hideArrows();
        }
    }
}

}  // namespace game::dialogs
