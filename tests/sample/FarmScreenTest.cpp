/*
 * Clicks on the farm's button at a fixed point of the stage and checks that a harvest pays 50
 * coins once and can be repeated after a wait.
 */
#include <gtest/gtest.h>

#include "display/tree/Scenery.h"
#include "sample/FarmScreen.h"
#include "tests/support/Player.h"

namespace game::sample {
namespace {

TEST(FarmScreen, theButtonBringsTheHarvestInWhenItIsRipe) {
    test::Player player;
    const auto scenery = make<display::Scenery>(make<display::Sprite>());
    scenery->stage()->stageHeight = 640;
    const auto screen = make<FarmScreen>();
    scenery->root()->addChild(screen);
    player.frames();

    const int before = screen->coins();
    player.click({475, 580});
    // This second click comes too soon to find anything ripe, so the two together bring 50 and not
    // 100.
    player.click({475, 580});
    player.seconds(2);
    EXPECT_EQ(screen->coins(), before + 50);
    player.seconds(3);
    player.click({475, 580});
    player.seconds(2);
    EXPECT_EQ(screen->coins(), before + 100);
}

}  // namespace
}  // namespace game::sample
