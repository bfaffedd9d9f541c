/*
 * Lets water of two depths spread along a row of three cells, then wakes and hits it, and reads
 * each step from the animation names.
 */
#include "board_view/mechanics/water/WaterGfx.h"
#include "match3/mechanics/WaterController.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

using WaterGfxTest = PiecesTest;

TEST_F(WaterGfxTest, wellsUpWhereItFloodsAndWhereItDeepens) {
    deal({"??R"}, {{0, 0, R"({"water": 2})"}, {1, 0, R"({"water": 1})"}},
         [this] { board->get<match3::WaterController>().updateWaterCount(true, true); });
    const auto shownAt = [this](int x) { return viewOf<WaterGfx>(board->stone(x, 0)).armatureObj().animationName(); };
    EXPECT_EQ(shownAt(0), "waterIdleLvl2");
    // A move that hits no water lets it grow: column 1 deepens from level 1 to 2, and the stone in
    // column 2 is flooded.
    startMove();
    player.seconds(0.2);
    EXPECT_EQ(shownAt(1), "waterCreateLvl2");
    EXPECT_EQ(shownAt(2), "waterCreate");
    player.seconds(1);

    WaterGfx& deep = viewOf<WaterGfx>(board->stone(1, 0));
    EXPECT_GT(deep.playEffect({}), 0);
    EXPECT_THAT(watch(deep, 1.5), ElementsAre("waterIdleActiveLvl2", "waterIdleLvl2"));
    // The hit takes one level away, so level 2 ends as the plain "waterIdle".
    startMove(board->stone(1, 0));
    EXPECT_THAT(watch(deep, 1.5), ElementsAre("waterDestroyLvl2", "waterIdle"));
}

}  // namespace game::board_view
