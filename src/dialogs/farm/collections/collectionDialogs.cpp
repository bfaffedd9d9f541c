/*
 * Fills the dialogs about a collection, its items and its levels from the parameters they were
 * opened with. The helpers at the top are shared: they reject a missing collection, open the perk
 * dialog, explain why the museum can't grow yet and wire the corner close button. The upgrade
 * dialog hands the current and the next level to two CollectionLevelBlock objects and completes
 * the next level only when its requirements are met.
 */
#include "dialogs/farm/collections/collectionDialogs.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/collections/collectionLooks.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/UIEvent.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

using display::TextField;
using farm::CategoryMetagame;
using farm::Collection;
using farm::CollectionData;
using services::T;

namespace {

constexpr float BIG_COLLECTION_ICON = 190;

// With a throw in one branch, the conditional stays an lvalue, so the result refers to the field
// of params and not to a temporary. It is valid only as long as params; callers that need the
// collection longer copy the Ref.
const Ref<Collection>& requiredCollection(const farm::CollectionDialogParams& params) {
    return params.collection ? params.collection : throw std::logic_error("The dialog has no collection");
}

// The parameters keep a reference to the perk and a pointer to the collection, not copies, so both
// must outlive the opened dialog. A null owned effect makes that dialog use its locked template.
void showPerkInfo(const Ref<farm::FarmEffectInfo>& owned, const farm::FarmEffectDO& perk,
                  const CollectionData& collection) {
    player::openDialog(PERK_INFO_DIALOG, make<EffectDialogParams>(owned, perk, &collection), {.top = true});
}

/// The line that tells what opens the museum's next level; empty when it can be built now.
std::string whyMuseumWaits() {
    // No museum, or a museum without an upgradeDO, gives an empty reason as well. Otherwise the
    // result starts with a line break, so that callers can append it directly to the "locked"
    // text.
    const farm::BuildingDO* const museum = farm::FarmUser::instance().collection().museum();
    const std::string reason =
        museum && museum->upgradeDO ? DovizudivUpgradeDescriptionHelper::getUpgradeLockReason(*museum->upgradeDO) : "";
    return reason.empty() ? "" : "\n" + reason;
}

/// Wires the close button of a dialog without a window, which stands in the screen's corner.
void wireCornerClose(ui::DialogWindowScenery& dialog) {
    ui::whenClicked(&dialog, dialog.getButton("TopRightBlock.ButtonClose"), [&dialog] {
        CategoryMetagame::trackDialog("CloseClick");
        dialog.close();
    });
    // The opening is reported here too, so a dialog should call this just once, from its
    // initialize().
    CategoryMetagame::trackDialog("open");
}

}  // namespace

void DovizudivCollectionInfoDialog::initialize() {
    CollectionDetailsDialog::initialize();
    const Ref<Collection> collection = requiredCollection(params(COLLECTION_INFO_DIALOG));
    const CollectionData& data = collection->collectionData;
    Cc::log("Collection info name: " + data.name);
    part<TextField>(TITLE).setText(perkTitle(data));
    part<TextField>("tfItemAmpDescr.tfItemDescr").setText(data.getDescr());
    // A gathered collection gets "gathered_descr" and no ButtonGo; one with items still to find
    // gets "received_descr" and the button.
    const bool isGathered = collection->availableComplete();
    translate("tfReceiveDescr.tfReceiveDescr", isGathered ? "gathered_descr" : "received_descr");
    part("ButtonGo").setVisible(!isGathered);
    // The text is set in either case, but it is seen only while Collection::locked() holds.
    part<TextField>("BlockLocked.tfTitle").setText(text("locked") + whyMuseumWaits());
    part("BlockLocked").setVisible(Collection::locked());
    addCollectionIcon(part<DisplayObjectContainer>("ContainerImageItem"), data.icon, BIG_COLLECTION_ICON);

    // The handler owns a Ref of its own, so the collection is still there for the event that is
    // dispatched after close().
    onClick("ButtonGo", "buttonGo", "onGoClick", [this, collection] {
        close();
        eventDispatcher().dispatchEvent(player::UIEvent(player::UIEvent::COLLECTION_SHOW_ARROWS, collection));
    });
    part<ui::UIButton>("ButtonInfo").setLabel(T::domainText("builder", "preview"));
    // Null stands for the owned effect, so the perk is presented as locked. If the collection has
    // no effect, the tap opens nothing.
    onClick("ButtonInfo", "onPreviewClick", [&data] {
        if (const farm::FarmEffectDO* const perk = farm::ListCollectionsData::getCollectionEffect(data)) {
            showPerkInfo(nullptr, *perk, data);
        }
    });
}

void DovizudivCollectionItemInfoDialog::initialize() {
    const farm::CollectionDialogParams& request = params(COLLECTION_ITEM_DIALOG);
    const player::RewardItem& required = request.item.value();
    Cc::log("Collection item info name: " + required.itemName);
    const farm::BuildingDO* const item = farm::FarmGameConfig::instance().buildingInfo.getByName(required.itemName);
    // The item is dereferenced from here on, so a reward name that the building configuration
    // doesn't know stops the dialog with an exception.
    if (!item) {
        throw std::runtime_error("The farm has no item " + required.itemName);
    }
    // The reward check chooses between two looks: with enough of the item, the template for
    // received items and its one line; otherwise the default template, with the source of the item
    // and the button to the lootbox shop.
    if (player::RewardManager::getInstance().checkRewardItem(required)) {
        setTemplates({.socialLandscape = "PopupCollectionItemReceived"});
        translate("tfItemReceived.tfItemReceived", "item_received");
    } else {
        showWhereToFind(*item);
    }
    CollectionDetailsDialog::initialize();

    part<TextField>(TITLE).setText(T::text(item->title));
    part<TextField>("tfItemDescr.tfItemDescr").setText(T::text(item->description));
    part("tfCollectionName").setVisible(request.collection != nullptr);
    if (request.collection) {
        translate("tfCollectionName.tfCollectionName", "collection", {{request.collection->collectionData.getTitle()}});
    }
    // All three labels receive the text of the item's own rarity, but only the matching one is
    // shown. For a "rare" item, "rarity_rare" is written to each, tfRareType is visible and the
    // other two are hidden. A rarity outside this list would hide all three.
    for (const auto& [rarity, name] :
         {std::pair{"common", "tfSimpleType"}, {"rare", "tfRareType"}, {"epic", "tfEpicType"}}) {
        translate(fmt::format("{0}.{0}", name), "rarity_" + rarityOf(*item));
        part(name).setVisible(rarityOf(*item) == rarity);
    }
    addCollectionIcon(part<DisplayObjectContainer>("ContainerImageItem"), item->icon(), BIG_COLLECTION_ICON);
}

void DovizudivCollectionItemInfoDialog::showWhereToFind(const farm::BuildingDO& item) {
    // A text id from the item's configuration takes precedence. When it is empty, the dialog's own
    // text for the rarity is used, such as "received_descr_epic" for an epic item.
    const std::string& receivedFrom = item.params.getParam("receivedFrom").asString();
    part<TextField>("tfReceiveDescr.tfReceiveDescr")
        .setText(receivedFrom.empty() ? text("received_descr_" + rarityOf(item)) : T::text(receivedFrom));
    translate("tfLootboxDescr.tfLootboxDescr", "lootbox_descr");
    onClick("ButtonRetry", "buttonLootbox", "onLootboxClick", [this] {
        player::openDialog(player::LOOTBOX_SHOP_DIALOG, nullptr, {.top = true});
        close();
    });
}

const ClassInfo& CollectionLevelBlock::info() {
    // setCollectionData() relies on this binding for its progress bar, so the block's template
    // needs an element named LevelProgress.
    static const ClassInfo info = ClassInfo::of<CollectionLevelBlock, UIElement>("dialogs.CollectionLevelBlock")
                                      .bind(&CollectionLevelBlock::_progress, "LevelProgress");
    return info;
}

void CollectionLevelBlock::setCollectionData(const Collection& collection) {
    const CollectionData& data = collection.collectionData;
    const int level = data.params.level();
    const farm::FarmEffectDO* const perk = farm::ListCollectionsData::getCollectionEffect(data);
    // A collection without an effect is treated like an effect without a cooldown: both give 0,
    // and the condition passed with the recharge text is false.
    const int cooldown = perk ? perk->cooldown : 0;
    setTfText("tfItemLevel.tfItemLevel", T::domainText("builder", "common_lvl", {{std::to_string(level)}}));
    setTfObjectText(getTextField("tfCharge"),
                    T::domainText("common", "recharge", {{player::TimeUtil::formatDynamicDate(cooldown)}}),
                    cooldown > 0);
    setTfText("tfDescr", data.getDescr());
    _progress->setBarName("ProgressBar");
    // The cast prevents integer division: level 2 of 5 gives 0.4 and not 0. A maxLevel of 0 gives
    // a full bar and avoids dividing by zero.
    _progress->setProgress(collection.maxLevel > 0 ? static_cast<double>(level) / collection.maxLevel : 1, false);
    addCollectionIcon(*getContainer("ContainerImageItem"), data.icon, 110);
}

const ClassInfo& DovizudivCollectionUpgradeDialog::info() {
    using Self = DovizudivCollectionUpgradeDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivCollectionUpgradeDialog")
                                      .bind(&Self::_blockCurrentLevel, "PopupCanvas.BlockCurrentLevel")
                                      .bind(&Self::_blockNextLevel, "PopupCanvas.BlockNextLevel");
    return info;
}

void DovizudivCollectionUpgradeDialog::initialize() {
    CollectionDetailsDialog::initialize();
    const Ref<Collection> collection = requiredCollection(params(COLLECTION_UPGRADE_DIALOG));
    // The link to the next level is weak, so lock() may return null. This dialog must not be
    // opened for a collection at its last level, because there would be nothing to put in the
    // second block.
    const Ref<Collection> next = collection->next.lock();
    if (!next) {
        throw std::logic_error("The collection has no next level: " + collection->collectionData.name);
    }
    translate(TITLE, "title");
    translate("tfDescrCollect.tfDescrCollect", "description");
    _blockCurrentLevel->setCollectionData(*collection);
    _blockNextLevel->setCollectionData(*next);
    // The handler holds the next level strongly, so it survives the closing of the dialog. The
    // dialog closes whether or not the requirements are met; complete() runs only if they are.
    onClick("BlockNextLevel.ButtonUpgrade", "buttonUpgrade", "upgradeClick", [this, next] {
        close();
        if (player::RewardManager::getInstance().checkRewardRequirements(next->collectionData.reward,
                                                                         farm::FarmAction::CREATE)) {
            next->complete();
        }
    });
}

void DovizudivCollectionMaxLevelDialog::initialize() {
    CollectionDetailsDialog::initialize();
    const CollectionData& data = requiredCollection(params(COLLECTION_MAX_LEVEL_DIALOG))->collectionData;
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "descr");
    translate("tfMaxLevel.tfMaxLevel", "max_level");
    // While collections are locked, the lootbox hint gives way to the reason for the lock,
    // followed by what the museum waits for.
    part<TextField>("tfLootboxDescr.tfLootboxDescr")
        .setText(Collection::locked() ? text("locked") + whyMuseumWaits() : text("lootbox_descr"));
    addCollectionIcon(part<DisplayObjectContainer>("ContainerImageItem"), data.icon, BIG_COLLECTION_ICON);
}

void DovizudivCollectionCompletedDialog::initialize() {
    wireCornerClose(*this);
    const CollectionData& data = requiredCollection(params(farm::COLLECTION_COMPLETED_DIALOG))->collectionData;
    setTfText("RewardBlockTop.tfTitle.tfTitle", text("title", {{data.getTitle()}}));
    setTfText("BottomContinue.tfContinue.tfContinue", text("continue"));
    translate("tfDescr", "description");
    part<TextField>("tfName").setText(perkTitle(data));
    part<TextField>("LevelBadge.tfLevel").setText(std::to_string(data.params.level()));
    addCollectionIcon(part<DisplayObjectContainer>("ContainerImage"), data.icon, 250);
    // The tap is reported even when the effects manager finds no effect for the collection. If it
    // finds several, the first one is shown, together with its own configuration.
    wireButton("ButtonInfo", "info", Delegate<void()>::closure(this, [&data] {
                   CategoryMetagame::trackDialog("InfoClick");
                   const auto perks = farm::FarmUser::instance().effectsManager().findEffectsByCollection(data);
                   if (!perks.empty()) {
                       showPerkInfo(perks.front(), perks.front()->config, data);
                   }
               }));
    addEventListener(display::TouchEvent::TOUCH, {this, &DovizudivCollectionCompletedDialog::onAnyTouch});
}

void DovizudivCollectionCompletedDialog::onAnyTouch(display::TouchEvent& event) {
    // The listener sits on the whole dialog, so it also hears touches on the info button. Without
    // the second condition, a tap on that button would close this dialog as well. Waiting for
    // ENDED means it closes when the finger lifts, not when it lands.
    if (event.getTouch(this, display::TouchPhase::ENDED) && !event.getTouch(&part("ButtonInfo"))) {
        close();
    }
}

void DovizudivHintRunesDialog::initialize() {
    wireCornerClose(*this);
    translate("tfTitle.tfTitle", "title");
    translate("tfContinue.tfContinue", "description");
    using assets::DovizudivCoreLoader;
    int step = 0;
    // The order of the pictures matters, because the counter ties each to its text and place. The
    // second one, the lootbox, goes with tfTitle_2, the text "title2" and ContainerImage_2.
    for (const std::string& picture :
         {DovizudivCoreLoader::getIconUrl("rune"), DovizudivCoreLoader::getLootboxIcon("lootbox_small"),
          DovizudivCoreLoader::getCollectionIcon("forest_big")}) {
        ++step;
        translate(fmt::format("tfTitle_{0}.tfTitle_{0}", step), fmt::format("title{}", step));
        const auto icon = make<ui::IconConinater>();
        icon->targetSize(BIG_COLLECTION_ICON, BIG_COLLECTION_ICON);
        icon->updateByUrl(picture);
        part<DisplayObjectContainer>(fmt::format("ContainerImage_{}", step)).addChild(icon);
    }
}

}  // namespace game::dialogs
