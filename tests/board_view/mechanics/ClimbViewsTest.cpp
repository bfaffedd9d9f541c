/*
 * Follows two climbers that sit one row below their exits. The first move swaps them with the
 * stones above, and the second takes them off the board, where a penalty may change the counter of
 * moves. The tests therefore start two moves and look at positions, exits and the counter's colour
 * between them.
 */
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/mechanics/climb/ClimbViews.h"
#include "display/text/TextField.h"
#include "match3/board/M3GameEvent.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

namespace {

class ClimbViewsTest : public PiecesTest {
protected:
    struct PanelsWithCounter : FakePanels {
        display::TextField* movesText() override { return text.get(); }
        Ref<display::TextField> text = make<display::TextField>(80, 40, "10", "mini", 20, 0x123456);
    };

    /// Two climbers, each one step from its exit.
    void dealClimbers(int penalty) {
        constexpr std::string_view EXIT = R"({"climbData": {"type": 2, "visible": true}})";
        constexpr std::string_view CLIMBER = R"({"effect_climb": 1})";
        // deal() hands the panels to the board's view, so this has to be set before it.
        ui = &counterPanels;
        scenery->root()->addChild(counterPanels.layer);
        deal({"RGBY", "GBYR"}, {{0, 0, EXIT}, {3, 0, EXIT}, {0, 1, CLIMBER}, {3, 1, CLIMBER}});
        board->get<match3::FieldBuilderDO>().climbPenalty = penalty;
    }
    // The counter panels are a member of this class and are gone before the base destructor runs.
    // The board uses them, so it has to go first.
    ~ClimbViewsTest() override { board.reset(); }

    PanelsWithCounter counterPanels;
};

}  // namespace

TEST_F(ClimbViewsTest, aClimberChangesPlacesBreaksItsExitOpenAndFliesOff) {
    dealClimbers(0);
    const StoneLayer& stones = board->get<StoneLayer>();
    // The reference keeps the wrapper alive, so that disposed() can still be asked after the
    // climber has left.
    const Ref<StoneWrapper> climber = refTo(stones.getWrapperFast(0, 1));
    startMove();
    player.seconds(0.15);
    // Halfway from 96 to 32 is 64, and the tolerance allows for the curve of the movement.
    EXPECT_NEAR(climber->y(), 64, 12);
    player.seconds(0.5);
    EXPECT_EQ(climber->y(), 32);
    EXPECT_EQ(stones.getWrapperFast(0, 1)->y(), 96);
    EXPECT_TRUE(board->get<ClimbOutLayer>().getView(0, 0));

    startMove();
    player.seconds(3);
    EXPECT_TRUE(climber->disposed());
    EXPECT_FALSE(board->get<ClimbOutLayer>().getView(0, 0));
    EXPECT_EQ(counterPanels.text->color(), 0x123456U);
}

TEST_F(ClimbViewsTest, penaltiesTurnTheCounterRedOnlyForAMoment) {
    dealClimbers(2);
    startMove();
    player.seconds(1);
    int recounts = 0;
    startMove();
    board->get<events::EventDispatcher>().addEventListener(
        match3::M3GameEvent::UPDATE_MOVES_COUNT,
        events::Listener::closure(&board->field(), [&](events::Event&) { ++recounts; }));
    // The loop ends on the frame of the second recount, one for each climber, while the counter is
    // still red. The limit of 300 frames keeps a missing event from hanging the test.
    for (int frame = 0; frame < 300 && recounts < 2; ++frame) {
        player.frames(1);
    }
    EXPECT_EQ(recounts, 2);
    EXPECT_EQ(counterPanels.text->color(), 0xFF5252U);
    player.seconds(2);
    EXPECT_EQ(counterPanels.text->color(), 0x123456U);
    EXPECT_EQ(counterPanels.text->scaleX(), 1);
}

}  // namespace game::board_view
