/*
 * Fills the popup that tells what a lootbox can hold. getLootboxContents() splits the box's reward
 * into three groups, and a group with entries gets a block with a row of tiles. The blocks that
 * are shown are remembered in order; their number then decides whether the box's picture appears
 * and how the blocks are scaled and placed. The placing starts from fixed sizes and not from the
 * last positions, so it can be repeated on a resize.
 */
#include "dialogs/farm/lootboxes/DovizudivLootboxInfoDialog.h"

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "widgets/farm/MetaItemCount.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

void DovizudivLootboxInfoDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    const player::BillingItem& lootbox = *params(LOOTBOX_INFO_DIALOG).billingItem;
    setTfText("PopupCanvas.tfTitle.tfTitle", lootbox.title());
    translate("tfDescr.tfDescr", "description");

    const LootboxContents contents = getLootboxContents(lootbox.reward());
    setupBlock(1, contents.garanted, "garanted");
    setupBlock(2, contents.entitys, "entitys");
    setupBlock(3, contents.simple, "simple");
    if (_shownBlocks.size() == 1) {
        showLootbox(lootbox.nameItem());
    }
    alignBlocks();
}

void DovizudivLootboxInfoDialog::showLootbox(const std::string& name) {
    const auto picture = make<widgets::MetagameIconConinater>();
    picture->targetSize(200, 200);
    picture->updateByUrl(assets::DovizudivCoreLoader::getLootboxIcon(name));
    part<DisplayObjectContainer>("LootboxItems.ContainerLootbox").addChild(picture);
}

// A block without items is hidden and kept out of _shownBlocks, so that it takes no room in
// alignBlocks().
void DovizudivLootboxInfoDialog::setupBlock(int number, const std::vector<LootbofDropInfo>& items,
                                            std::string_view type) {
    using widgets::CountType;
    constexpr float STEP = 200;
    constexpr float ROOM = 660;
    const std::string path = "LootboxItems.LootboxItemsBlock_" + std::to_string(number);
    part(path).setVisible(!items.empty());
    if (items.empty()) {
        return;
    }
    _shownBlocks.push_back(&part(path));
    translate(path + ".tfBlockTitle", type);

    const auto row = make<display::Sprite>();
    const auto count = static_cast<float>(items.size());
    for (const LootbofDropInfo& item : items) {
        Ref<widgets::ItemCount> view;
        if (item.type.empty()) {
            view = make<widgets::MetaBlockResReward>();
        } else {
            view = make<widgets::MetaBlockItemReward>(item.type, item.rarity);
        }
        // A chance of 0 marks a sure gain, which shows its quantity; any other entry shows its
        // chance as a percentage.
        if (item.reward.chance == 0) {
            view->setContent(item.reward.quantity, item.reward.itemName,
                             item.type.empty() ? CountType::Auto : CountType::Collection);
        } else {
            view->setContent(DovizudivUpgradeDescriptionHelper::percentOf(item.reward.chance), item.reward.itemName,
                             CountType::Percent);
        }
        // The number of children is still this tile's index, as the tile is added afterwards.
        // Three tiles lie at -200, 0 and 200.
        view->setX((static_cast<float>(row->numChildren()) - (count - 1) / 2) * STEP);
        row->addChild(view);
    }
    // Four tiles need 800, so the row shrinks to 660 / 800 = 0.825; up to three keep their size.
    row->setScale(std::min(1.0F, ROOM / (count * STEP)));
    part<DisplayObjectContainer>(path + ".ContainerItems").addChild(row);
}

/// The blocks share the well, and grow where there are fewer than three. A single one leaves room for the lootbox.
void DovizudivLootboxInfoDialog::alignBlocks() {
    constexpr float HEIGHT = 480;
    constexpr float BLOCK_HEIGHT = 264;
    if (_shownBlocks.size() == 1) {
        _shownBlocks.front()->setY((HEIGHT - BLOCK_HEIGHT) / 2);
        return;
    }
    const auto count = static_cast<float>(_shownBlocks.size());
    for (size_t i = 0; i < _shownBlocks.size(); ++i) {
        // Three blocks get 480 / 792, about 0.61, and lie at -160, 0 and 160; two get about 0.91
        // and lie at -120 and 120.
        const float scale = std::min(1.0F, HEIGHT / (count * BLOCK_HEIGHT));
        _shownBlocks[i]->setScale(scale);
        _shownBlocks[i]->setY((static_cast<float>(i) - (count - 1) / 2) * BLOCK_HEIGHT * scale);
    }
}

}  // namespace game::dialogs
