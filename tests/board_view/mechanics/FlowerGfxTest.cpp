/*
 * Hits a flower of two petals until it is gone, and also removes the board in the middle of a
 * petal's animation. The constructor deals the board and then lets the controller update the
 * flowers, so each test begins with petals that have yet to unfold.
 */
#include "board_view/mechanics/flower/FlowerGfx.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

namespace {

class FlowerGfxTest : public PiecesTest {
protected:
    FlowerGfxTest() {
        deal({"?"}, {{0, 0, R"({"effect_flower_2": 1, "flowerColorsData": {"stoneTypes": ["red", "random_type"]}})"}});
        board->get<match3::FlowerController>().updateCrateFlowers();
    }
};

}  // namespace

TEST_F(FlowerGfxTest, unfoldsAndLosesOnePetalForEachHit) {
    const FlowerGfx& flower = viewOf<FlowerGfx>(board->stone(0, 0));
    player.seconds(0.4);
    EXPECT_THAT(flower.shownPetals(), ElementsAre());
    player.seconds(0.3);
    EXPECT_THAT(flower.shownPetals(), ElementsAre("red_color_flower_create", "random_type_color_flower_create"));

    startMove(board->stone(0, 0), true);
    player.seconds(0.2);
    // The petal stays in the list while it is being destroyed.
    EXPECT_EQ(flower.shownPetals().front(), "red_color_flower_destroy");
    EXPECT_EQ(watch(flower, 1.5).back(), "flower_effect_flower_2_0");
    // The remaining petal has finished unfolding, so its name has lost the "_create" ending.
    EXPECT_THAT(flower.shownPetals(), ElementsAre("random_type_color_flower"));

    startMove(board->stone(0, 0), true);
    EXPECT_THAT(watch(flower, 2), ElementsAre("flower_effect_flower_2_0", "flower_effect_flower_2_0_1",
                                              "flower_effect_flower_2_destroy", "gone"));
}

TEST_F(FlowerGfxTest, aPetalThatIsStillGoingIsGivenBackWithTheLevel) {
    player.seconds(1);
    startMove(board->stone(0, 0), true);
    player.seconds(0.2);
    // The petal is still playing at 0.2 seconds. Its armature must return to the pool although its
    // animation can't finish on the board.
    board.reset();
    player.seconds(2);
    EXPECT_EQ(assets->armatures()->outCount(), 0);
}

}  // namespace game::board_view
