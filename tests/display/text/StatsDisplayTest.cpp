/*
 * Checks the display of frame rate and memory: when its text changes, and where it stands on the
 * stage.
 */
#include "display/text/StatsDisplay.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct StatsDisplayTest : SceneryTest {
    StatsDisplay* display() const {
        return dynamic_cast<StatsDisplay*>(scenery->stage()->getChildByName("StatsDisplay"));
    }
    std::string text() const { return dynamic_cast<TextField&>(*display()->getChildAt(1)).text(); }
};

TEST_F(StatsDisplayTest, countsFramesForHalfASecond) {
    scenery->setShowStats(true);
    ASSERT_TRUE(display());
    // A 32nd is exact in binary, so 16 frames last precisely half a second, which isn't enough
    // yet. The next one makes 17 frames in 17/32 seconds, a rate of 32.
    for (int i = 0; i < 16; ++i) {
        frame(1.0 / 32);
    }
    EXPECT_EQ(text(), "");
    frame(1.0 / 32);
    EXPECT_TRUE(text().starts_with("FPS: 32\nHEAP: ")) << text();
    EXPECT_GT(display()->memory(), 1);

    scenery->setShowStats(false);
    EXPECT_EQ(display(), nullptr);
    EXPECT_FALSE(scenery->showStats());
}

TEST_F(StatsDisplayTest, standsInItsCorner) {
    scenery->stage()->stageWidth = 1080;
    scenery->stage()->stageHeight = 1920;
    scenery->showStatsAt("left", "top");
    scenery->showStatsAt("right", "bottom", 2);
    // The second call moves the display instead of adding another; the other child is the root.
    EXPECT_EQ(scenery->stage()->numChildren(), 2);
    frame(0.25);
    frame(0.25);
    frame(0.25);
    EXPECT_EQ((Point{display()->x(), display()->y()}), (Point{980, 1854}));
}

}  // namespace
}  // namespace game::display
