/*
 * Plays a chest through its hits and compares the animations, the rewards and the layer it lies
 * in. Each hit is a move of its own, started by startMove() and played by the frames that watch()
 * runs. The last test needs no board and goes through the kinds of stones instead.
 */
#include "board_view/mechanics/chest/ChestGfx.h"
#include "board_view/mechanics/chest/RewardLook.h"
#include "match3/mechanics/chest/ChestController.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

using ChestGfxTest = PiecesTest;

TEST_F(ChestGfxTest, losesItsPadlocksOpensAndShowsItsNextContentUntilItIsUsedUp) {
    // The chest begins with two padlocks, but levelCount gives it one in the next round. So the
    // first content takes two hits and the second takes one, and with cycleCount 2 the chest is
    // then used up.
    deal({"RGB", "G?Y", "BYR"}, {{1, 1, R"({"chest": 2, "chestData": {"levelCount": 1, "cycleCount": 2,
                    "counts": {"effect_bomb": 1, "plate": 1}, "chance": {"effect_bomb": 100, "plate": 100}}})"}},
         [this] { board->get<match3::ChestController>().updateChests(); });
    match3::GameStone* const stone = board->stone(1, 1);
    ChestGfx& chest = viewOf<ChestGfx>(stone);
    // This has to stop the test on failure, as the next line reads the second reward.
    ASSERT_EQ(chest.rewards().size(), 2U);
    EXPECT_EQ(chest.rewards()[1].animationName(), "plateLvl1");
    for (size_t index = 0; const ArmaturePoolObject& reward : chest.rewards()) {
        EXPECT_TRUE(reward.isPlaying());
        // Both points are compared in the chest's own coordinates, with less than one pixel
        // between them.
        EXPECT_LT(
            Point::distance(chest.placeOfReward(index++, 2), chest.globalToLocal(reward.display().localToGlobal({}))),
            1);
    }
    picture("chest");

    startMove(stone);
    EXPECT_THAT(watch(chest, 1), ElementsAre("chestDestroyLvl2_2", "chestLvl1_2"));
    startMove(stone);
    EXPECT_THAT(watch(chest, 1.3), ElementsAre("chestUnlock", "chestLvl1Glow", "chestDestroyLvl1_2"));
    EXPECT_TRUE(chest.rewards().empty()) << "they are in the air";
    picture("chest-open");
    EXPECT_EQ(watch(chest, 2).back(), "chestLvl1_2");
    EXPECT_EQ(chest.rewards().size(), 2U);
    // Once the rewards have landed, every wrapper on the board must show the kind that its stone
    // counts as.
    for (const match3::GameStone* each : board->table().selectStones(match3::selectors::ALL)) {
        EXPECT_EQ(board->get<StoneLayer>().getWrapperFast(each->posX(), each->posY())->stoneType(), each->countsAs());
    }

    startMove(stone);
    EXPECT_THAT(watch(chest, 3), ElementsAre("chestUnlock", "chestLvl1Glow", "chestUsedUp", "gone"));
}

TEST_F(ChestGfxTest, standsOutOnceItHasLostAPadlock) {
    deal({"RGB", "G?Y", "BYR"}, {{1, 1, R"({"chest": 3, "chestData": {"levelCount": 3, "cycleCount": 1}})"}});
    match3::GameStone* const stone = board->stone(1, 1);
    const StoneLayer& stones = board->get<StoneLayer>();
    const auto lies = [&](StoneSubLayer layer) {
        return stones.getWrapperFast(1, 1)->parent() == &stones.getDefaultLayer(layer);
    };
    EXPECT_TRUE(lies(StoneSubLayer::Middle));
    startMove(stone);
    // The names don't matter here. The call just lets one second of the move pass.
    watch(viewOf<ChestGfx>(stone), 1);
    EXPECT_TRUE(lies(StoneSubLayer::Top));
}

TEST_F(ChestGfxTest, everyKindOfRewardHasAPicture) {
    for (const match3::StoneType& kind : match3::StoneType::all()) {
        // A temporary stone of each kind is enough to ask for its look, and the armature must
        // exist in the assets.
        const RewardLook look = RewardLook::of(match3::GameStone(&kind, 0, 0));
        EXPECT_TRUE(assets->armatures()->exists(look.gfxName)) << kind.name;
    }
}

}  // namespace game::board_view
