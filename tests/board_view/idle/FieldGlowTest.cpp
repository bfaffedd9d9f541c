/*
 * Checks which sides of a cell count as an edge of the field, and how long the glow along them
 * stays. The first test prepares cells by hand and reads their edges as letters. The second sends
 * actions to the running board and counts the children of the glow, so a repeated or missing
 * picture shows up as a wrong number.
 */
#include <gmock/gmock.h>

#include "board_view/idle/FieldGlow.h"
#include "match3/board/ClimbData.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

using match3::Direction;

class FieldGlowTest : public EffectsTest {
protected:
    FieldGlowTest() : EffectsTest({"RGB", "GBR"}) {}

    FieldGlow& glow() { return board.get<FieldGlow>(); }
    /// The first letters of the sides that glow.
    std::string edgesOf(int x, int y) {
        std::string edges;
        for (size_t index = 0; index < 4; ++index) {
            if (glow().isEdge({x, y}, Direction::normal()[index])) {
                // The letters must follow the order of Direction::normal(), because the index
                // serves both.
                edges += "TBLR"[index];
            }
        }
        return edges;
    }
};

}  // namespace

TEST_F(FieldGlowTest, runsAroundTheBoardAndItsHolesButNotAcrossTheExitOfClimbers) {
    board.cell(1, 1)->isNull = true;
    board.cell(1, 1)->putStone(nullptr);
    board.cell(2, 0)->climb = board.field().arena().create<match3::ClimbData>();
    board.cell(2, 0)->climb->visible = true;
    begin();
    // The corner (2, 0) would be "TR", but its visible exit opens the top. The hole gives its
    // neighbours an edge, such as the "B" of (1, 0), and has none itself.
    EXPECT_THAT((Texts{edgesOf(0, 0), edgesOf(1, 0), edgesOf(2, 0), edgesOf(0, 1), edgesOf(1, 1)}),
                testing::ElementsAre("TL", "TB", "R", "BLR", ""));
}

TEST_F(FieldGlowTest, isShownOnceAndComesBackAfterACameraMoveOnlyIfItWasShown) {
    begin();
    const int animated = scenery->juggler.activeCount();
    tell(match3::FieldGlowAction{true});
    tell(match3::FieldGlowAction{true});
    player.seconds(1);
    picture("fieldGlow");
    EXPECT_EQ(glow().numChildren(), 2);

    tell(match3::CameraMoveStartAction{});
    EXPECT_EQ(glow().numChildren(), 0);
    tell(match3::CameraMoveEndAction{});
    EXPECT_EQ(glow().numChildren(), 2);

    tell(match3::FieldGlowAction{false});
    tell(match3::CameraMoveEndAction{});
    EXPECT_EQ(glow().numChildren(), 0);
    EXPECT_EQ(scenery->juggler.activeCount(), animated);
}

}  // namespace game::board_view
