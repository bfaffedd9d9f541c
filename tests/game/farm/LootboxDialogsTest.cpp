/*
 * Checks what lootboxes promise, how they are bought and opened, and how finds are shown. The
 * first test feeds a handmade box to getLootboxContents and compares the chances; the others run a
 * farm and work on its dialogs. A purchase goes from the shop to the flying box and its reward
 * dialog, and then back to the shop. What the player already owns changes both the shop's texts
 * and the computed contents.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxInfoDialog.h"
#include "farm/field/farmStateDialogs.h"
#include "platform/util/JsonExtension.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/rewards/RewardManager.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

using testing::ElementsAre;

// Gives a line such as "1 rare clothes 10%" for a drop of a type, and "3 wheat 29%" for a single
// item, whose type is empty.
std::vector<std::string> describeDrops(const std::vector<dialogs::LootbofDropInfo>& drops) {
    std::vector<std::string> lines;
    for (const auto& [reward, type, rarity] : drops) {
        lines.push_back(fmt::format("{} {} {}%", reward.quantity, type.empty() ? reward.itemName : rarity + " " + type,
                                    dialogs::DovizudivUpgradeDescriptionHelper::percentOf(reward.chance)));
    }
    return lines;
}

TEST(LootboxDialogs, theContentsAreListedWithTheirChances) {
    EmptyGame game;
    // A roll of 9 has the ten results 0 to 9, and a roll of 99 has a hundred. The results 29 to 89
    // of the last step belong to no item and give nothing.
    const auto box = make<player::BillingItem>(JsonExtension::jsonToDictionary(R"({"name": "box", "reward": {"buy": [
        {"items": [{"item": "coins", "q": -100}, {"item": "common_find", "q": 5}]},
        {"roll": 9, "items": [{"item": "coins", "q": 10, "min": 0, "max": 4}, {"item": "coins", "q": 20, "min": 5, "max": 7},
                              {"item": "coins", "q": 50, "min": 8, "max": 9}]},
        {"roll": 99, "items": [{"item": "wheat", "q": 3, "min": 0, "max": 28},
                               {"item": "rare_clothes", "q": 1, "min": 90, "max": 99}]}]}})"));
    const dialogs::LootboxContents contents = dialogs::getLootboxContents(box->reward());
    // The negative coins are the price and are not listed. Each result of the second step gives at
    // least 10 coins, so these are certain. Certain drops carry a chance of 0.
    EXPECT_THAT(describeDrops(contents.garanted), ElementsAre("5 common collection_item 0%", "10 coins 0%"));
    EXPECT_THAT(describeDrops(contents.entitys), ElementsAre("1 rare clothes 10%"));
    // Wheat has 29 of 100 results. The coins are what can come on top of the certain 10: at most
    // 50 - 10 = 40, with the 3 + 2 results of ten that give more than 10.
    EXPECT_THAT(describeDrops(contents.simple), ElementsAre("3 wheat 29%", "40 coins 50%"));

    game.dialogs().createWindow(dialogs::LOOTBOX_INFO_DIALOG, make<dialogs::LootboxInfoDialogParams>(box));
    game.waitFor(dialogs::LOOTBOX_INFO_DIALOG.id);
    game.player().seconds(0.6);
    game.picture("lootbox-chances");
    EXPECT_EQ(game.textAt("LootboxItemsBlock_2.tfCount"), "10%");
}

TEST(LootboxDialogs, aBoxIsBoughtOpenedAndHandedOut) {
    FarmGame game;
    game.dialogs().createWindow(player::LOOTBOX_SHOP_DIALOG);
    // Without runes the button leads to the dialog about missing runes, and no box is opened.
    game.tap("lootbox_small.ButtonBuyRunes");
    game.tap(std::string(player::NO_RUNES_DIALOG.id) + ".ButtonClose");
    game.waitUntilGone(player::NO_RUNES_DIALOG.id);
    EXPECT_FALSE(game.find("lootbox_small.ButtonBuy"));

    game.give("rune", 6);
    game.tap("lootbox_small.ButtonBuyRunes");
    game.waitFor("lootbox");
    game.player().seconds(0.8);
    game.picture("lootbox-flying");
    // The reference is used again at the end, so the shop must stay open behind the box and merely
    // fade.
    const ui::DialogWindowScenery& shop = *game.dialogs().getWindow(player::LOOTBOX_SHOP_DIALOG.id);
    // Strictly between 0 and 1, so the 0.8 seconds above have to end in the middle of the fading.
    EXPECT_TRUE(shop.visible() && shop.alpha() > 0 && shop.alpha() < 1) << "the shop fades away behind the box";
    // The box costs five of the six runes.
    EXPECT_EQ(game.user().inventory().getCountName("rune"), 1);
    int finds = 0;
    for (const player::RewardResult& item : game.paramsOf(farm::LOOTBOX_REWARD_DIALOG)->rewardDrop) {
        // Negative quantities are no finds and count as nothing.
        finds += std::max(item.quantity, 0);
    }
    EXPECT_GE(finds, 6);

    // The first tap makes the box go, and the second one, after the finds have appeared, closes
    // the dialog.
    game.tap(farm::LOOTBOX_REWARD_DIALOG.id);
    game.waitUntilGone("lootbox");
    game.player().seconds(1.2);
    game.picture("lootbox-opened");
    game.tap(farm::LOOTBOX_REWARD_DIALOG.id);
    game.waitUntil("the box's dialog has gone",
                   [&] { return !game.dialogs().getWindow(farm::LOOTBOX_REWARD_DIALOG.id); });
    game.player().seconds(1);
    game.picture("lootbox-after");
    EXPECT_EQ(shop.alpha(), 1);
}

TEST(LootboxDialogs, clothesThatThePlayerOwnsAreNoLongerPromised) {
    FarmGame game(FarmGame::Outside);  // where finds open no dialogs
    // The count is read again before each gift, so a piece that is owned or listed twice isn't
    // given again.
    const auto giveAll = [&game](std::string_view rarity) {
        for (const player::RewardItem& piece : player::RewardManager::getInstance()
                                                   .getItemRewardData(fmt::format("{}_clothes", rarity))
                                                   ->items(player::RewardAction::UNIVERSAL_ADD)) {
            if (game.user().inventory().getCountName(piece.itemName) == 0) {
                game.give(piece.itemName, 1);
            }
        }
    };
    game.dialogs().createWindow(player::CLOTHES_LOOTBOX_SHOP_DIALOG);
    const std::string trunk = "lootbox_cosmetic_big";
    game.waitFor(trunk + ".tfPack");
    EXPECT_EQ(game.textAt(trunk + ".tfPack"), "An epic and a rare piece, and farm money");

    // With all rare pieces owned, the big box can no longer promise one, so its text speaks of a
    // single new piece. Both boxes are still for sale.
    giveAll("rare");
    EXPECT_EQ(game.textAt(trunk + ".tfPack"), "A new piece of clothing and farm money");
    EXPECT_EQ(game.textAt("lootbox_cosmetic_medium.tfPack"), "Farm money and, with luck, a new piece of clothing");
    EXPECT_TRUE(game.find(trunk + ".ButtonBuy") && game.find("lootbox_cosmetic_medium.ButtonBuyRunes"));

    giveAll("epic");
    game.picture("lootbox-clothes-owned");
    // Once the epic pieces are owned too, neither box has new clothes to offer. Its buttons
    // disappear, and the money is all that remains of its contents.
    for (const std::string box : {"lootbox_cosmetic_medium", "lootbox_cosmetic_big"}) {
        EXPECT_EQ(game.textAt(box + ".tfPack"), "You own all these clothes!");
        EXPECT_FALSE(game.find(box + ".ButtonBuy") || game.find(box + ".ButtonBuyRunes")) << box;
        const auto contents =
            dialogs::getLootboxContents(player::BillingItemManager::getInstance().getItemById(box)->reward());
        EXPECT_THAT(contents.entitys, testing::IsEmpty());
        EXPECT_THAT(contents.garanted, testing::SizeIs(1)) << "the farm money";
    }
    // The small box holds common pieces, which were not given, so its promise stays.
    EXPECT_EQ(game.textAt("lootbox_cosmetic_small.tfPack"), "A common piece of clothing and farm money");
}

TEST(LootboxDialogs, manyKindsOfFindsAreStillLargeEnoughToBeSeen) {
    FarmGame game;
    player::RewardResults finds;
    for (const farm::BuildingDO* const item :
         game.config().buildingInfo.getAllWithType(farm::EntityType::TYPE_COLLECTION_ITEM)) {
        // Ten kinds are enough to need more than one row.
        if (finds.size() < 10) {
            finds.push_back({item->name, 3});
        }
    }
    game.dialogs().createWindow(farm::META_REWARD_DIALOG, make<farm::RewardDialogParams>(finds));
    game.waitFor(farm::META_REWARD_DIALOG.id);
    game.player().seconds(2.5);
    for (const auto& [width, height, shape] : {std::tuple{400, 640, "tall"}, {950, 640, "wide"}}) {
        game.resize(width, height);
        game.player().seconds(0.5);
        game.picture(std::string("reward-many-") + shape);
        const Rectangle all = game.waitFor("metaReward.ContainerItems").getBounds(nullptr);
        // The window's width counts up to 640: the finds must be wider than 280 in the tall window
        // and wider than 448 in the wide one.
        EXPECT_GT(all.width, 0.7 * std::min(width, 640)) << shape;
        // Ten icons in a single row would be far flatter than a third of their width.
        EXPECT_GT(all.height, all.width / 3) << shape << ": they don't fit into one line";
    }
}

TEST(LootboxDialogs, aFlyingBoxDoesNotOutliveTheFarm) {
    FarmGame game;
    const auto contents = make<farm::RewardDialogParams>(player::RewardResults{{"wheat", 1}});
    // No shop stands behind this dialog, so the test supplies the bounds itself.
    contents->iconBounds = Rectangle{0, 0, 100, 100};
    game.dialogs().createWindow(farm::LOOTBOX_REWARD_DIALOG, contents);
    game.waitFor("lootbox");
    // Leaves while the box is still on the screen. Half a second later neither the box nor a
    // waiting view may remain.
    game.leave();
    game.player().seconds(0.5);
    EXPECT_FALSE(game.find("lootbox") || game.dialogs().isWaitViewVisible());
}

TEST(LootboxDialogs, onlyCollectablesAreShownAsFinds) {
    FarmGame game;
    const std::string item = game.config().buildingInfo.getAllWithType(farm::EntityType::TYPE_COLLECTION_ITEM)[0]->name;
    game.dialogs().createWindow(farm::ITEMS_FOUND_DIALOG,
                                make<farm::ItemsFoundDialogParams>(Value::map(
                                    {{item, 1}, {"linen_shirt", 2}, {"wheat", 5}, {"old_boots", 0}, {"unknown", 1}})));
    game.waitFor(item);
    EXPECT_EQ(game.textAt("PopupCanvas.tfTitle.tfTitle"), "Finds and clothes!");
    EXPECT_EQ(game.textAt("linen_shirt.tfCount.tfCount"), "x2");
    // Wheat is no collectable and the boots have a count of zero, so both are missing. The shirt
    // is shown, but without a button for more information.
    EXPECT_FALSE(game.find("PopupItemsFound.wheat") || game.find("old_boots") || game.find("linen_shirt.ButtonInfo"));
    game.tap(item + ".ButtonInfo");
    game.waitFor("PopupCollectionItem");
}

}  // namespace
}  // namespace game::test
