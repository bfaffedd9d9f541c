#include "board_view/field/FieldWrapper.h"
#include "board_view/mechanics/swipe/SwipeGfx.h"
#include "board_view/mechanics/swipe/SwipeViewController.h"
#include "match3/commands/SwipeCommand.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "platform/context/EventCommandMap.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

namespace {

class SwipeViewControllerTest : public PiecesTest {
protected:
    SwipeViewControllerTest() {
        deal({"?RRYO", "GBYRO", "GYOYB"}, {{0, 0, R"({"effect_swipe": 1})"}});
        using match3::SwipeCommand;
        context::EventCommandMap& commands = board->get<context::EventCommandMap>();
        commands.map<SwipeCommand>("swipeStart", &SwipeCommand::swipeStart);
        commands.map<SwipeCommand>("swipeNext", &SwipeCommand::swipeNext);
        commands.map<SwipeCommand>("swipeEnd", &SwipeCommand::swipeEnd);
    }

    StoneWrapper& wrapperAt(int x, int y) { return *board->get<StoneLayer>().getWrapperFast(x, y); }
    int lines() { return board->get<SwipeViewController>().lines().numChildren(); }
};

}  // namespace

TEST_F(SwipeViewControllerTest, followsTheFingerAndLeavesTheBoardAsUsual) {
    const SwipeGfx& lasso = viewOf<SwipeGfx>(board->stone(0, 0));
    player.press({32, 32});
    for (const engine::Vec2 finger : {engine::Vec2{96, 32}, engine::Vec2{160, 32}, engine::Vec2{224, 96}}) {
        player.moveMouse(finger);
    }
    EXPECT_THAT(watch(lasso, 0.3), ElementsAre("swipe_effect_swipe_down"));
    picture("swipe");
    EXPECT_EQ(lines(), 3);
    EXPECT_FLOAT_EQ(wrapperAt(2, 0).scaleX(), 1.2F);
    EXPECT_EQ(wrapperAt(3, 1).stoneEffect(), match3::StoneEffect::BOMB);
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 0.3F);

    player.release();
    EXPECT_EQ(watch(lasso, 3).back(), "gone");
    EXPECT_EQ(lines(), 0);
    EXPECT_EQ(board->counter().getValue("red"), 3);
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 1);
}

}  // namespace game::board_view
