/*
 * Checks the figure that a StoneBlockerGfx shows for a stone's cover of amber, ink or sand. The
 * fixture keeps one GameStone whose fields the tests change by hand; coverOf builds a cover, puts
 * it on the stage and updates it from that stone. A step then lowers the cover's own level and
 * updates it again, so the tests can let the stone and its cover drift apart and see which of the
 * two wins.
 */
#include "board_view/gfx/StoneBlockerGfx.h"
#include "tests/board_view/gfx/GfxTest.h"

namespace game::board_view {
namespace {

using match3::GameStone;
using match3::StoneType;

struct StoneBlockerGfxTest : GfxTest {
    StoneBlockerGfx& coverOf(Blocker kind) {
        const auto cover = make<StoneBlockerGfx>(kind);
        put(cover);
        cover->update(stone);
        return *cover;
    }

    /// Updates the cover as StoneWrapper does, and returns what it shows.
    std::string step(StoneBlockerGfx& cover) {
        cover.dectementLevel();
        cover.update(stone);
        return shows(cover);
    }

    GameStone stone{StoneType::RED, 0, 0};
};

TEST_F(StoneBlockerGfxTest, goesDownOneLevelAtATimeAndNeverBelowTheStones) {
    stone.amberLevel = 3;
    StoneBlockerGfx& amber = coverOf(Blocker::Amber);
    EXPECT_EQ(step(amber), "iceCubeLvl3");
    stone.amberLevel = 0;
    // The stone has dropped from 3 to 0 at once, but the cover still passes through 2 and 1, one
    // level for each step.
    EXPECT_EQ(step(amber), "iceCubeLvl2");
    EXPECT_EQ(shows(*amber.clone()), "iceCubeLvl2");
    EXPECT_EQ(step(amber), "iceCubeLvl1");
    EXPECT_EQ(assets->armatures()->idleCount(), 1) << "that of the copy: its own figure never went back";
    EXPECT_FALSE(amber.isDestroyed());
    EXPECT_EQ(step(amber), "nothing");
    EXPECT_TRUE(amber.isDestroyed());
}

TEST_F(StoneBlockerGfxTest, theLastLayerOfInkFitsWhatIsBeneath) {
    stone.setStoneType(StoneType::CRAFT);
    stone.setLevel(2);
    stone.mark = true;
    stone.inkElementLevel = 2;
    StoneBlockerGfx& ink = coverOf(Blocker::Ink);
    EXPECT_EQ(shows(ink), "inkElementLvl2...");
    stone.inkElementLevel = 1;
    EXPECT_EQ(step(ink), "inkElementMark...");
    stone.mark = false;
    EXPECT_EQ(step(ink), "inkElementCraft...");
    stone.setLevel(1);
    EXPECT_EQ(step(ink), "inkElementLvl1...");
}

// The second call at 0.3 seconds must not restart the figure: a restart would still be running at
// 0.6, just as the first run was at 0.3.
TEST_F(StoneBlockerGfxTest, sandIsBlownOnOnceAtATimeAlsoAfterItWasCutShort) {
    stone.sandLevel = 1;
    StoneBlockerGfx& sand = coverOf(Blocker::Sand);
    sand.playCreateAnimation(stone);
    player.seconds(0.3);
    sand.playCreateAnimation(stone);
    EXPECT_EQ(shows(sand), "sandCreateLvl1...");
    player.seconds(0.3);
    EXPECT_THAT(shows(sand), testing::StartsWith("sandLvl1"));

    sand.playCreateAnimation(stone);
    // The update in the step cuts the creation short; the next creation, at level 2, must play all
    // the same.
    EXPECT_EQ(step(sand), "sandLvl1");
    stone.sandLevel = 2;
    sand.playCreateAnimation(stone);
    EXPECT_EQ(shows(sand), "sandCreateLvl2...");
    player.seconds(0.6);
    sand.playActiveAnimation();
    EXPECT_EQ(shows(sand), "sandLvl2Active...");
}

}  // namespace
}  // namespace game::board_view
