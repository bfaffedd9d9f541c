/*
 * Checks moving platforms with what they carry, the levers and buttons that drive them, their
 * glow, and the rails of swap blocks. Each test builds a small board from letters and JSON
 * settings, starts a move or the help timers, and looks at the views while things move and again
 * after settling. Levers and buttons name their platform by id, so the ids in both settings have
 * to agree. Glow is asked for by colour, with RANDOM for a platform that has no button of its own.
 */
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "board_view/mechanics/platforms/PlatformTriggerGfx.h"
#include "board_view/mechanics/swapblocks/SwapblockLayer.h"
#include "board_view/mechanics/teleports/TeleportBaseLayer.h"
#include "tests/board_view/mechanics/moving/MovingViewsTest.h"

namespace game::board_view {

namespace {

using match3::StoneType;

class PlatformViews : public MovingViewsTest {
protected:
    /// A platform of one cell that moves one cell to the right.
    static std::string platform(std::string_view settings) {
        return fmt::format(
            R"("platformData": {{"id": 1, "typeMove": 1, "speed": 1, "path": [{{"x": 1, "y": 0}}], {}}})", settings);
    }

    // Works only for a stone whose view is a trigger; another view makes the cast throw.
    PlatformTriggerGfx& triggerAt(int x, int y) {
        return dynamic_cast<PlatformTriggerGfx&>(*wrapperOf(board->stone(x, y)).view());
    }
};

}  // namespace

TEST_F(PlatformViews, carryStonesAndWallsButTeleportsOnlyWhereTheySaySo) {
    for (const bool carries : {false, true}) {
        use({"R#"}, {{0, 0,
                      R"("ice": 1, "teleportIn": 1, "swapblocksData": {"swapblocks": [{"conformation": ["TOP"]}]}, )" +
                          platform(fmt::format(R"("typeActivation": 1, "moveTeleport": {})", carries))}});
        const StoneWrapper& stone = wrapperOf(board->stone(0, 0));
        const display::DisplayObject* const mark = board->get<TeleportTopLayer>().getView(0, 0);
        board->beginMove();
        // Stops about halfway between the cell middles at 32 and 96. The teleport mark either
        // rides along at the stone's x or still stands at 32.
        player.seconds(0.46);
        EXPECT_NEAR(stone.x(), 64, 8);
        EXPECT_EQ(mark->x(), carries ? stone.x() : 32);

        settle();
        EXPECT_THAT(&stone, IsOnCell(1, 0));
        EXPECT_THAT(board->get<IceLayer>().getView(1, 0), IsOnCell(1, 0));
        EXPECT_THAT(board->get<PlatformsLayer>().getView(1, 0), IsOnCell(1, 0));
        EXPECT_FALSE(board->get<PlatformsLayer>().getView(0, 0));
        EXPECT_THAT(board->get<SwapblockLayer>().getChildAt(0), IsOnCell(1, 0));
        // The flag serves as the column: the same mark is found in column 1 when it was carried,
        // otherwise in column 0.
        EXPECT_EQ(board->get<TeleportTopLayer>().getView(carries, 0), mark);
        EXPECT_THAT(mark, IsOnCell(int{carries}, 0));
    }
}

TEST_F(PlatformViews, aLeverCountsDownFlashesAtItsPlatformAndAsksForTheNextColour) {
    use({"R##Y"}, {{0, 0, platform(R"("typeActivation": 2)")},
                   {3, 0, R"("platform_lever": 1, "platformTriggerData": {"id": 1, "stoneTypes":
                             [{"stoneType": "red", "count": 2}, {"stoneType": "blue", "count": 7}]})"}});
    PlatformTriggerGfx& lever = triggerAt(3, 0);
    EXPECT_EQ(lever.countText(), "2");
    board->beginMove();
    board->hit(board->stone(3, 0));
    // Read straight after the hit, before the clock runs on, so this is the clip that the hit
    // itself started.
    EXPECT_EQ(lever.armatureObj().animationName(), "platformLever_explode_red");
    EXPECT_EQ(lever.countText(), "1");
    settle();

    board->beginMove();
    board->hit(board->stone(3, 0));
    // The second hit uses up the two reds. The lever recharges and its platform flashes in the old
    // colour; blue and its count of 7 are expected only after the move has settled.
    EXPECT_EQ(lever.armatureObj().animationName(), "platformLever_recharge_red");
    EXPECT_TRUE(board->get<PlatformGlowLayer>().isGlowing(StoneType::RED));
    EXPECT_GT(board->get<EffectsLayer>().stoneEffects->numChildren(), 0);
    settle();
    EXPECT_EQ(lever.armatureObj().animationName(), "platformLever_blue");
    EXPECT_EQ(lever.countText(), "7");
    EXPECT_FALSE(board->get<PlatformGlowLayer>().isGlowing(StoneType::RED));
}

TEST_F(PlatformViews, aButtonThatHasFiredLeavesTheBoard) {
    use({"R"}, {{0, 0, match3::triggerFor(1)}});
    // Keeps the wrapper alive after it has left the board, so its disposal can be checked.
    const Ref<StoneWrapper> button = refTo(&wrapperOf(board->stone(0, 0)));
    const PlatformTriggerGfx& gfx = triggerAt(0, 0);
    board->beginMove();
    board->hit(board->stone(0, 0));
    EXPECT_EQ(gfx.armatureObj().animationName(), "platformBtn_destroy_red");
    player.seconds(1);
    EXPECT_TRUE(button->disposed());
}

TEST_F(PlatformViews, glowOnceWhenThePlayerHesitates) {
    use({"R#"}, {{0, 0, platform(R"("typeActivation": 3, "glowed": true)")}});
    // Each call moves the clock on, so the times add up: dark at 4.8 seconds, glowing at 5.2, dark
    // again at 9.2.
    const auto glowsAfter = [&](double seconds) {
        player.seconds(seconds);
        return board->get<PlatformGlowLayer>().isGlowing(StoneType::RANDOM);
    };
    const auto runHelp = [&](bool run) { board->timeline().show(match3::HelpTimersAction{run}); };
    runHelp(true);
    EXPECT_FALSE(glowsAfter(4.8));
    EXPECT_TRUE(glowsAfter(0.4));
    EXPECT_FALSE(glowsAfter(4));

    runHelp(true);
    EXPECT_FALSE(glowsAfter(3));
    // Stopping the timers cancels a glow that is still to come: six seconds have passed by the
    // last check, more than the first glow needed.
    runHelp(false);
    EXPECT_FALSE(glowsAfter(3));
}

TEST_F(PlatformViews, glowNoMoreWhenTheirButtonIsGone) {
    use({"R#", "RG"}, {{0, 0, platform(R"("typeActivation": 2, "glowed": true)")}, {0, 1, match3::triggerFor(1)}});
    const PlatformGlowLayer& glow = board->get<PlatformGlowLayer>();
    const auto hesitate = [&] {
        board->timeline().show(match3::HelpTimersAction{true});
        // Just beyond the five seconds or so after which a platform glows.
        player.seconds(5.2);
    };
    hesitate();
    EXPECT_TRUE(glow.isGlowing(StoneType::RED));

    board->beginMove();
    board->hit(board->stone(0, 1));
    EXPECT_TRUE(glow.isGlowing(StoneType::RED));
    settle();
    hesitate();
    // RANDOM is checked too, because the platform must not fall back to the glow of one without a
    // button.
    EXPECT_FALSE(glow.isGlowing(StoneType::RED) || glow.isGlowing(StoneType::RANDOM));
}

TEST_F(MovingViewsTest, aSwapBlockSlidesWithoutItsPostsWhichGrowAgainWhereRailsMeet) {
    use({"RGB"}, {{0, 0, R"("swapblocksData": {"swapblocks": [{"conformation": ["TOP", "LEFT"], "movable": true,
                  "typeActivation": 1, "typeMove": 1, "distance": 1, "speedTime": 65, "path": [{"x": 1, "y": 0}]}]})"},
                  {2, 0, R"("swapblocksData": {"swapblocks": [{"conformation": ["TOP"]}]})"}});
    SwapblockLayer& layer = board->get<SwapblockLayer>();
    // The last block in the list is the movable one, as its way from column 0 to 1 shows.
    const display::Sprite* const rails =
        layer.getSwapblockView(board->get<match3::SwapblockController>().getSwapblocks().back());
    // Two blocks and one post, at the corner where the first block's top and left rails meet.
    EXPECT_EQ(layer.numChildren(), 2 + 1);
    board->beginMove();
    player.seconds(0.3);
    EXPECT_NEAR(rails->x(), 66, 6);
    // The posts are taken away while a block moves, since the places where rails meet change.
    EXPECT_EQ(layer.numChildren(), 2);
    settle();
    EXPECT_THAT(rails, IsOnCell(1, 0));
    ASSERT_EQ(layer.numChildren(), 2 + 2);
    // The block now has its own corner post at (0.5, -0.5), and its top rail meets that of column
    // 2 at (1.5, -0.5), which makes the second.
    EXPECT_THAT(layer.getChildAt(3), IsOnCell(1.5, -0.5));
}

}  // namespace game::board_view
