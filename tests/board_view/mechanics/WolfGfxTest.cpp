/*
 * Plays a wolf through a hunt, a stun and the loss of its net, reading every stage from its
 * animations. The wolf stands between two stones and looks away from the blue one, which is its
 * prey. The number at the end of a name falls from 2 to 1 after a hit, so the names also tell how
 * much it can still take.
 */
#include "board_view/mechanics/wolf/WolfGfx.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

namespace {

class WolfGfxTest : public PiecesTest {
protected:
    /// Creates a wolf that faces left and has a blue stone on its right.
    WolfGfx& dealWolf(int netLevel = 0) {
        deal({"RGR", "G?B"}, {{1, 1, R"({"wolf": 2, "wolfData": {"direction": "LEFT",
                                        "requirements": [{"type": "stone", "stone": "blue", "count": 9}]}})"}},
             [&] {
                 stone = board->stone(1, 1);
                 // The net and the source are set up before the view is created, so the wolf is
                 // shown blocked from its first frame.
                 stone->netLevel = netLevel;
                 board->get<match3::WolfController>().setupSource();
             });
        return viewOf<WolfGfx>(stone);
    }

    match3::GameStone* stone = nullptr;
};

}  // namespace

TEST_F(WolfGfxTest, turnsHopsOntoItsPreyAndEatsIt) {
    WolfGfx& wolf = dealWolf();
    const match3::GameStone* const prey = board->stone(2, 1);
    // -1 mirrors the figure, which then looks left. After the hunt it is 1.
    EXPECT_EQ(wolf.scaleX(), -1);
    startMove();
    EXPECT_THAT(watch(wolf, 1.6), ElementsAre("wolf_stone_idle_2", "wolf_stone_rotate_left_2", "wolf_stone_idle_2",
                                              "wolf_stone_right_2", "wolf_stone_eat_2"));
    picture("wolf-eats");
    // The howl is asked for while the wolf is eating. It must not interrupt the meal, so no howl
    // appears among the names.
    wolf.playEffect(WolfGfx::STONE_HOWL);
    EXPECT_THAT(watch(wolf, 1.5), ElementsAre("wolf_stone_eat_2", "wolf_stone_idle_2"));
    EXPECT_EQ(wolf.scaleX(), 1);
    // 160 is the middle of column 2, where the prey was.
    EXPECT_EQ(wolf.parent()->x(), 160);
    EXPECT_FALSE(board->get<StoneLayer>().getStoneWrapper(prey));
    EXPECT_THAT(heard(), testing::Contains("wolf_destroy"));
}

TEST_F(WolfGfxTest, isStunnedByAHitAndRecoversAfterTheNextMove) {
    const WolfGfx& wolf = dealWolf();
    startMove(stone);
    EXPECT_THAT(watch(wolf, 1.5), ElementsAre("wolf_stone_damage_2", "wolf_stone_in_stun_1", "wolf_stone_idle_stun_1"));
    // A move without a hit ends the stun, but the lost level stays lost, so the next hit defeats
    // the wolf.
    startMove();
    EXPECT_THAT(watch(wolf, 1), ElementsAre("wolf_stone_out_stun_1", "wolf_stone_idle_1"));
    startMove(stone);
    EXPECT_THAT(watch(wolf, 1), ElementsAre("wolf_stone_defeat_1", "gone"));
}

TEST_F(WolfGfxTest, wakesUpWhenItsNetGoes) {
    const WolfGfx& wolf = dealWolf(1);
    EXPECT_THAT(watch(wolf, 0.1), ElementsAre("wolf_stone_idle_blocked_2"));
    startMove(stone);
    // The net takes this hit: the number is still 2 and there is no damage animation.
    EXPECT_THAT(watch(wolf, 0.15), ElementsAre("wolf_stone_out_blocked_2"));
}

}  // namespace game::board_view
