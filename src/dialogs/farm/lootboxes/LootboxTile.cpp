/*
 * Shows one lootbox with its picture, its prices and a line on what it still holds, and carries
 * out its purchase. What the player owns decides the text and whether the box can be bought, so
 * both are worked out again whenever the inventory changes. A click passes the checks, holds the
 * screen and starts the purchase; success turns the answer into the parameters of the reward
 * dialog, and either outcome gives the screen back.
 */
#include "dialogs/farm/lootboxes/LootboxTile.h"

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxInfoDialog.h"
#include "dialogs/farm/lootboxes/lootboxContents.h"
#include "display/tree/Stage.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using player::RewardAction;
using player::RewardManager;
using services::T;

const ClassInfo& LootboxTile::info() {
    static const ClassInfo info = ClassInfo::of<LootboxTile, UIScrollableItem>("dialogs.LootboxTile")
                                      .bind(&LootboxTile::_containerImage, "ImageContainer");
    return info;
}

void LootboxTile::construct() {
    UIScrollableItem::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates(ui::TemplateVariants::both("LootBoxItem"));
    const std::string& name = _item->nameItem();
    setName(name);
    _containerImage->targetSize(200, 200);
    _containerImage->updateByUrl(assets::DovizudivCoreLoader::getLootboxIcon(name));
    setTfText("tfPackName", _item->title());
    setTfText("LootboxBlockNormal.tfPack_2", T::domainText(_domain, "common2"));
    // The size is recognised by the word in the name: "lootbox_big" shows LootboxBlockEpic and
    // hides the other two.
    for (const auto& [block, size] : {std::pair("LootboxBlockNormal", "small"), std::pair("LootboxBlockRare", "medium"),
                                      std::pair("LootboxBlockEpic", "big")}) {
        getElement(block)->setVisible(name.find(size) != std::string::npos);
    }

    for (const char* const path : {"ButtonBuyRunes", "ButtonBuy"}) {
        ui::whenClicked(this, getButton(path), [this] { buyClickHandler(); });
    }
    showContents();
    // New belongings can lower what the box may still give, so the text and the buttons are
    // refreshed.
    _hearingTheUser = farm::FarmUser::instance().listen(
        farm::FarmGameEvent::INVENTORY_UPDATED,
        Delegate<void(events::Event&)>::closure(this, [this](events::Event&) { showContents(); }));
    ui::whenClicked(this, getButton("ButtonInfo"), [this] {
        player::openDialog(LOOTBOX_INFO_DIALOG, make<LootboxInfoDialogParams>(_item), {.top = true});
    });
}

void LootboxTile::showContents() {
    // Worked out afresh on each call, since it depends on the unique items that the player owns.
    const ClothesLeft left = getLootboxContents(_item->reward()).clothesLeft;
    setTfText("tfPackTitle", left == ClothesLeft::None ? "" : T::domainText("builder", "contains"));
    setTfText("tfPack", left == ClothesLeft::AsPromised
                            ? _item->description()
                            : T::domainText("clothesLootboxShopDialog", left == ClothesLeft::Fewer      ? "fewer_left"
                                                                        : left == ClothesLeft::ByChance ? "chance_left"
                                                                                                        : "none_left"));
    for (const auto& [path, currency] : {std::pair("ButtonBuyRunes", "rune"), std::pair("ButtonBuy", "coins")}) {
        // A price of 0 means that the box is not sold for this currency, and its button is hidden.
        // Both buttons go when nothing but a consolation is left.
        const int price = RewardManager::getRequirementQuantity(_item->reward(), RewardAction::BUY, currency);
        getButton(path)->setVisible(price > 0 && left != ClothesLeft::None);
        getButton(path)->setTfText("tfPrice", std::to_string(price));
    }
}

void LootboxTile::onDesrtoying() {
    _waitScreen.release();
    // Ends the listening, so that an inventory update no longer reaches showContents() of a tile
    // that is going away.
    _hearingTheUser.release();
}

void LootboxTile::onTemplateChanged() {
    setTileSize(currentTemplate()->canvasWidth, currentTemplate()->canvasHeight);
}

void LootboxTile::buyClickHandler() {
    // A second click during a running purchase is ignored, and so is one whose requirements are
    // not met.
    if (_purchase.isRunning() ||
        !RewardManager::getInstance().checkRewardRequirements(_item->reward(), RewardAction::BUY)) {
        return;
    }
    player::CategoryInterface::buttonClickDialog(
        "buyLootboxRunes_com.kelvora.nubengine.domain.billingItem.BillingItem");
    player::CategoryPayments::getInstance().itemType = "Lootbox";
    // Held before buy(), because the callbacks release it and may come before buy() returns.
    _waitScreen = player::holdWaitScreen(shell::WaitScreen::Invisible);
    _purchase.buy(_item, {this, &LootboxTile::successBuy}, {this, &LootboxTile::failBuy});
    // A purchase that is not running by now has nothing left to wait for, so the screen must not
    // stay held.
    if (!_purchase.isRunning()) {
        _waitScreen.release();
    }
}

void LootboxTile::successBuy(const player::BillingApiSuccessData& data) {
    // Released before the data is looked at, so that the early return below does not leave the
    // screen held.
    _waitScreen.release();
    // Without a map there is nothing to unpack: the case is logged and no dialog opens.
    if (!data.rewardsData.isMap()) {
        Cc::errorch("Lootbox", "rewardsData empty item: " + _item->nameItem());
        return;
    }
    player::RewardResults drop;
    for (const auto& [item, quantity] : data.rewardsData.entries()) {
        // The chance is left out, as these items have already been drawn.
        drop.push_back({item, quantity.asInt()});
    }
    const auto contents = make<farm::RewardDialogParams>(std::move(drop));
    // The reward dialog picks the flying box by this name; an empty one would stand for a
    // completed collection.
    contents->itemName = _item->nameItem();
    // In stage coordinates, which the reward dialog converts to those of its animation, so that
    // the box takes off from this tile's picture.
    contents->iconBounds = _containerImage->getBounds(stage());
    player::openDialog(farm::LOOTBOX_REWARD_DIALOG, contents, {.top = true});
}

void LootboxTile::failBuy(std::string_view reason) {
    // The hold goes whatever the reason for the failure.
    _waitScreen.release();
    if (reason == player::BillingFailure::CANCEL) {
        player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
    }
}

}  // namespace game::dialogs
