/*
 * Checks the pictures chosen for rewards and the widgets that show them with their counts. The
 * fixture registers the icon helper under its interface in the player's context before a test body
 * runs. The tests then compare picture names with the dialogs atlas, give ItemCount and
 * SaleBlockItem the same contents, and reuse widgets over several calls, because old texts,
 * pictures, filters or items left behind would only show up then.
 */
#include <gmock/gmock.h>

#include "player/time/TimeUtil.h"
#include "tests/ui/UIFixture.h"
#include "ui/images/AtlasManager.h"
#include "widgets/rewards/DovizudivRewardsIconHelper.h"
#include "widgets/rewards/ItemCount.h"
#include "widgets/rewards/SaleBlock.h"

namespace game::widgets {
namespace {

struct RewardWidgets : ui::UITest {
    Ref<ui::IRewardsIconHelper> icons = player.context().add<DovizudivRewardsIconHelper, ui::IRewardsIconHelper>();
};

TEST_F(RewardWidgets, everyRewardHasItsPictures) {
    // Without the second argument an unknown reward gets a default picture; with true it gets an
    // empty name. A pack number outside 1 to 5, such as 6, falls back to the first pack.
    EXPECT_EQ(icons->getIcon("unknown"), "CoinsPackImageBg_3");
    EXPECT_EQ(icons->getIcon("unknown", true), "");
    EXPECT_EQ(icons->getCoinIcon(6), "CoinsPackImage_1");
    EXPECT_EQ(icons->getBoosterLargeIcon("Life"), "");
    EXPECT_EQ(icons->getDaylyBonusIcon("coin_one"), "IconOneCoin");
    EXPECT_EQ(icons->getDaylyBonusIcon("move"), "BoosterMoveBigBgShadow");

    std::vector<std::string> pictures;
    for (const char* reward : {"coin_one", "coins", "move", "paw", "unlimitedLives", "wand", "Life", "lollipop",
                               "makeSuper", "makeIceCream", "explodeSquare", "farmMoney", "IconCoinBig", "IconExpBig",
                               "farmStars", "farmLevel", "xp", "BoosterAllSpeedUp", "BoosterBuildSpeedUp"}) {
        // Asks with true, so that a reward without a picture of its own can't pass by means of the
        // default one.
        pictures.insert(pictures.end(), {icons->getIcon(reward, true), icons->getDaylyBonusIcon(reward)});
    }
    for (int pack = 1; pack <= 5; ++pack) {
        pictures.push_back(icons->getCoinIcon(pack));
    }
    const auto atlas = ui::AtlasManager::getAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    for (const std::string& picture : pictures) {
        EXPECT_NE(atlas->getTexture(picture, true), nullptr) << picture;
    }
    // 165 / 1.5 = 110, so the atlas has 1.5 pixels for each unit.
    EXPECT_FLOAT_EQ(atlas->getTexture("BoosterIconPawBg")->width(), 110);  // in units; it has 165 pixels
}

TEST_F(RewardWidgets, theTwoKindsOfItemWriteTheirCounts) {
    // The expected text comes from the same formatter, so this test checks that a duration is
    // shown as time, not how the time is written.
    const std::string twoHours = player::TimeUtil::secondToString(7200, true, true);
    // The two widgets differ in farmMoney, in Percent and in Collection, where only one of them
    // adds a sign. The order of the cases matters: the last one expects the "x4" that the case
    // before it left in ItemCount, while SaleBlockItem writes the 0.
    const struct {
        int count;
        const char* name;
        CountType type;
        std::string itemCount;
        std::string saleItem;
    } cases[] = {
        {3, "lollipop", CountType::Auto, "x3", "x3"}, {3, "coins", CountType::Auto, "3", "3"},
        {2, "farmMoney", CountType::Auto, "2", "x2"}, {7200, "unlimitedLives", CountType::Auto, twoHours, twoHours},
        {50, "paw", CountType::Percent, "50%", "50"}, {4, "paw", CountType::Collection, "x4", "4"},
        {0, "coins", CountType::Auto, "x4", "0"},  // ItemCount keeps its last text
    };
    const auto item = make<ItemCount>();
    const auto block = make<SaleBlock>();
    // The item belongs to the block, which therefore has to live as long as this reference is
    // used.
    SaleBlockItem& saleItem = *block->setContent({{"coins", 1}}).at(0);
    for (const auto& each : cases) {
        item->setContent(each.count, each.name, each.type);
        saleItem.setContent(each.count, each.name, each.type);
        EXPECT_EQ(item->getTextField("tfCount")->text(), each.itemCount);
        EXPECT_EQ(saleItem.getTextField("tfCount")->text(), each.saleItem);
        // A new content replaces the picture instead of adding one on top of it.
        EXPECT_EQ(item->getContainer("ContainerImage")->numChildren(), 1);
    }
}

TEST_F(RewardWidgets, everyVariantBindsItsTemplateAndGlowsOnce) {
    for (const Ref<ItemCount>& item : std::initializer_list<Ref<ItemCount>>{
             make<ItemCountLong>(), make<ItemCountRewardShop>(), make<ItemCountWithBack>(), make<ItemCountWithCircle>(),
             make<RequirementCount>(), make<RequirementItemWithBack>()}) {
        item->setContent(5, "StarProgressInner");
        const display::DisplayObject& icon = *item->getElement("ContainerImage");
        // Turning the glow off before it was ever on must do no harm.
        item->glow(false);
        item->glow(true);
        const auto filter = icon.filter();
        item->glow(true);
        // A second glow(true) has to keep the same filter object rather than make another.
        EXPECT_TRUE(filter && icon.filter() == filter);
        item->glow(false);
        EXPECT_EQ(icon.filter(), nullptr);
    }
    // A layer missing from one of the six templates would have been logged, even if the steps
    // above passed.
    EXPECT_EQ(log.takeErrors(), "");
}

TEST_F(RewardWidgets, aSaleBlockShowsUpToSixRewardsAlsoAfterNone) {
    const auto block = make<SaleBlock>();
    // One block goes through all counts: 8 is cut to 6, 0 empties it, then it grows again and
    // finally shrinks from 6 to 2.
    for (const int count : {8, 0, 1, 2, 3, 4, 5, 6, 2}) {
        const int shown = std::min(count, 6);
        EXPECT_THAT(block->setContent(player::Rewards(count, {"paw", count})), testing::SizeIs(shown));
        EXPECT_EQ(block->numChildren(), shown);
        // The index equal to the number shown is the first one past the end; with no rewards that
        // is 0.
        EXPECT_EQ(block->getItemByNum(shown), nullptr);
        EXPECT_EQ(block->getItemByNum(-1), nullptr);
    }
    // The last round gave two rewards of count 2, so the second item must show 2 and not the 6 of
    // the round before.
    EXPECT_EQ(block->getItemByNum(1)->count(), 2);
}

}  // namespace
}  // namespace game::widgets
