/*
 * Checks what a conveyor shows: the tile for each pair of directions, the things it carries, also
 * through portals, and the waves that run along it. Boards are built from rows of letters and JSON
 * fragments per cell; a move is begun and the clock is stopped halfway to look at positions. Cells
 * are 64 pixels wide with their middle at 32, so column 2 is centred on 160. The fixture's
 * teardown also demands that no armature is still out.
 */
#include "board_view/cells/Cell.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/gfx/StoneBlockerGfx.h"
#include "board_view/mechanics/conveyors/ConveyorLayer.h"
#include "board_view/mechanics/conveyors/ConveyorWaveLayer.h"
#include "tests/board_view/mechanics/moving/MovingViewsTest.h"

namespace game::board_view {

namespace {

using match3::Direction;
using match3::positions;

class ConveyorViews : public MovingViewsTest {
protected:
    // Gives a JSON member without outer braces, to be put among a cell's settings; the doubled
    // braces are escapes for fmt. The cell that holds the settings is the start of the belt, so
    // the path lists only the cells after it.
    static std::string belt(const std::vector<match3::Position>& path, const std::vector<match3::Position>& portals,
                            int speed = 1) {
        return fmt::format(R"("conveyorData": {{"typeActivation": 1, "speed": {}, "path": {}, "portals": {}}})", speed,
                           positions(path), positions(portals));
    }

    const match3::Conveyor& conveyor() { return *board->get<match3::ConveyorController>().getConveyors().front(); }
};

}  // namespace

TEST(ConveyorLayer, choosesTilesByTheirTwoDirections) {
    // The first direction is the side a stone comes from, the second the side it leaves by; null
    // marks an end of the belt. Coming from the top and leaving to the left is a clockwise turn.
    // With only TOP given, the belt runs on to the bottom.
    const std::tuple<const Direction*, const Direction*, const char*, const char*> cases[] = {
        {nullptr, Direction::RIGHT, "conveyor_RIGHT", "conveyor_HORIZONTAL"},
        {Direction::TOP, nullptr, "conveyor_BOTTOM", "conveyor_VERTICAL"},
        {Direction::RIGHT, Direction::LEFT, "conveyor_LEFT", "conveyor_HORIZONTAL"},
        {Direction::TOP, Direction::LEFT, "conveyor_CLOCKWISE_TOP_LEFT", "conveyor_TOP_LEFT"},
        {Direction::RIGHT, Direction::BOTTOM, "conveyor_ANTICLOCKWISE_BOTTOM_RIGHT", "conveyor_BOTTOM_RIGHT"},
    };
    for (const auto& [from, to, running, idle] : cases) {
        const ConveyorLayer::TileNames names = ConveyorLayer::getEffectNames({from, to});
        EXPECT_EQ(names.effectName, running);
        EXPECT_EQ(names.idleEffect, idle);
    }
}

TEST_F(ConveyorViews, aCarriedMirrorGoesOnGleaming) {
    use({"#####", "#RGB#", "#####"}, {{1, 1, belt({{2, 1}, {3, 1}}, {{1, 1}, {3, 1}})}, {2, 1, R"("mirror": true)"}});
    const CellsLayer& cells = board->get<CellsLayer>();
    board->beginMove();
    player.seconds(0.3);
    cells.getCell(2, 1)->playMirror();
    // The wait ends on the first frame that has the mirror in its new cell. A clip started afresh
    // there would be near 0, so a time above 0.1 shows that the gleam was carried over.
    ASSERT_TRUE(player.waitFor([&] { return cells.getCell(3, 1)->getMirror() != nullptr; }, 1));
    EXPECT_FALSE(cells.getCell(2, 1)->getMirror());
    EXPECT_GT(cells.getCell(3, 1)->getMirror()->armature()->animation().lastAnimationState().currentTime(), 0.1);
}

TEST_F(ConveyorViews, aStonePassesAPortalWithItsIceAndItsNet) {
    use({"#####", "#RGB#", "#####"},
        {{1, 1, belt({{2, 1}, {3, 1}}, {{1, 1}, {3, 1}}, 2)}, {2, 1, R"("ice": 1, "netLevel": 1)"}});
    StoneWrapper& stone = wrapperOf(board->stone(2, 1));
    IceLayer& ice = board->get<IceLayer>();
    const display::DisplayObject* const carried = ice.getView(2, 1);

    board->beginMove();
    player.seconds(0.25);
    // Halfway from column 2 at 160 to column 3 at 224. The ice has to keep exactly in step with
    // the stone.
    EXPECT_NEAR(stone.x(), 192, 8);
    EXPECT_EQ(carried->x(), stone.x());
    EXPECT_FALSE(stone.fakeView());

    player.seconds(0.45);
    picture("conveyor-portal");
    // In a portal the stone is drawn twice. The real view comes in over the left edge of column 1,
    // at 64, while the fake one goes out over the right edge of column 3, at 256.
    EXPECT_NEAR(stone.x(), 64, 8) << "half out of the exit";
    EXPECT_NEAR(stone.fakeView()->x(), 256, 8) << "half in the entry";
    // Inside the portal the ice has left its own layer; after the move it must be back there, with
    // no copy left behind.
    EXPECT_NE(carried->parent(), &ice);

    settle();
    EXPECT_THAT(&stone, IsOnCell(1, 1));
    EXPECT_THAT(stone.getBlocker(Blocker::Net), IsOnCell(1, 1));
    EXPECT_THAT(ice.getView(1, 1), IsOnCell(1, 1));
    EXPECT_EQ(ice.numChildren(), 1);
    EXPECT_FALSE(stone.fakeView());

    // The last move carried the first stone from column 1 to column 3, so it is now the one that
    // enters the portal.
    board->beginMove();
    player.seconds(0.25);  // the level is left while a stone is in the portal
}

TEST_F(ConveyorViews, wavesStartOnEverySecondCellAndKeepToTheirOwnStretch) {
    use({"RGB", "###", "YOP"},
        {{0, 0, belt({{1, 0}, {2, 0}, {2, 2}, {1, 2}, {0, 2}}, {{0, 0}, {2, 0}, {2, 2}, {0, 2}})}});
    // Index 4 of the belt, counting the start cell as 0, is (1, 2). Its stretch has the three
    // cells from (2, 2) to (0, 2), and one point beyond each end makes five, the first of them at
    // (3, 2).
    const WavePathData second = ConveyorWaveLayer::getWavePathData(conveyor(), 4);
    EXPECT_FALSE(second.cycled);
    ASSERT_EQ(second.path.size(), 5U);
    EXPECT_EQ(second.path.front(), CellsLayer::getPoint(3, 2));
    EXPECT_EQ(second.path[second.index], CellsLayer::getPoint(1, 2));

    ConveyorWaveLayer& waves = board->get<ConveyorWaveLayer>();
    // Six cells give waves at indices 0, 2 and 4, so the last child starts on (1, 2), at 96.
    ASSERT_EQ(waves.numChildren(), 3);
    auto& last = dynamic_cast<display::Sprite&>(*waves.getChildAt(2));
    EXPECT_NEAR(last.x(), 96, 3);
    EXPECT_FALSE(last.clipRect());
    player.seconds(3);
    EXPECT_LT(last.x(), 10);
    EXPECT_EQ(last.y(), 160);
    EXPECT_TRUE(last.clipRect()) << "it goes into the portal";
}

TEST_F(ConveyorViews, aWaveGoesRoundARingWithoutAJump) {
    use({"RGB", "YOP"}, {{0, 0, belt({{1, 0}, {2, 0}, {2, 1}, {1, 1}, {0, 1}}, {})}});
    const display::DisplayObject& wave = *board->get<ConveyorWaveLayer>().getChildAt(1);
    // The second wave starts at index 2, the corner cell (2, 0) with its middle at 160; the
    // tolerance leaves room for a rounded corner.
    EXPECT_NEAR(wave.x(), 158, 4);
    // At about 3.5 pixels a step, 150 steps make 525 pixels, more than the 384 of six cells, so
    // the seam of the ring is crossed. A jump there would exceed the 5 pixels allowed.
    for (int step = 0; step < 150; ++step) {
        const Point before{wave.x(), wave.y()};
        player.game().runFrame(0.1);
        ASSERT_NEAR(Point::distance(before, {wave.x(), wave.y()}), 3.5, 1.5) << step;
    }
}

}  // namespace game::board_view
