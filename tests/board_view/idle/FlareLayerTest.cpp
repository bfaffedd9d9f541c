/*
 * Follows the blink timer through a shuffle that covers the moment when a blink is due.
 */
#include <gmock/gmock.h>

#include "board_view/idle/FlareLayer.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

class FlareLayerTest : public EffectsTest {
protected:
    FlareLayerTest() : EffectsTest({"RG"}) {}
};

}  // namespace

TEST_F(FlareLayerTest, blinksOnMovableStonesEveryThirdSecondButNotInAShuffle) {
    // The net holds this stone, which leaves the one in column 1, with its middle at 96,32.
    board.stone(0, 0)->netLevel = 1;
    begin();
    FlareLayer& flare = board.get<FlareLayer>();
    flare.startTimer();
    player.seconds(2.5);
    EXPECT_EQ(flare.numChildren(), 0);
    tell(match3::ShuffleStartAction{});
    player.seconds(0.8);
    EXPECT_EQ(flare.numChildren(), 0);
    tell(match3::ShuffleEndAction{});
    // A timer begun anew would need three seconds, so 1.2 are too few for it.
    player.seconds(1.2);
    EXPECT_THAT(clipsIn(flare), testing::ElementsAre("effectStoneBlink 96,32")) << "the count has gone on";
}

}  // namespace game::board_view
