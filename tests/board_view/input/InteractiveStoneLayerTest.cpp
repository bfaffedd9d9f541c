/*
 * Drives the board with a simulated mouse and compares the gestures that come out of it. A
 * listener placed before the rules notes drags and stops them, so the stones stay where the test
 * expects them, while clicks and swipes travel on. Cells are 64 wide, which puts the middle of
 * column or row n at 64 * n + 32. Reading the notes also empties them, so every expectation covers
 * just the steps since the one before.
 */
#include "board_view/input/InteractiveStoneLayer.h"
#include "board_view/input/SelectedLayer.h"
#include "match3/board/InputEvents.h"
#include "match3/boosters/BoosterController.h"
#include "match3/states/FieldStates.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/RunningBoard.h"

namespace game::board_view {
namespace {

using match3::InteractionController;
using match3::StoneType;
using testing::ElementsAre;
using Vec2 = engine::Vec2;

/// Notes gestures as "1,2 RIGHT", and keeps them from the rules.
struct Gestures : Object {
    void onDrag(match3::DragEvent& event) {
        made.push_back(fmt::format("{},{} {}", event.stone->posX(), event.stone->posY(), event.direction->name));
        event.stopImmediatePropagation();
    }
    // The event isn't stopped here, so a booster still receives the click. The free swap test
    // depends on that.
    void onClick(match3::InteractiveStoneMouseEvent& event) {
        made.push_back(fmt::format("click {},{}", event.coords.x, event.coords.y));
    }
    void onSwipe(events::Event& event) { made.push_back(event.type()); }

    std::vector<std::string> made;
};

struct InteractiveStoneLayerTest : BoardViewTest {
    InteractiveStoneLayerTest() {
        show(board);
        events::EventDispatcher& ed = board.get<events::EventDispatcher>();
        // Priority 1 puts this listener ahead of those with the default priority. Without it, the
        // rules could act on the drag before onDrag stops it.
        ed.addEventListener(match3::DragEvent::DRAG, {gestures.get(), &Gestures::onDrag}, false, 1);
        ed.addEventListener(match3::InteractiveStoneMouseEvent::CLICK, {gestures.get(), &Gestures::onClick});
        ed.addEventListener(match3::SwipeEvent::SWIPE_START, {gestures.get(), &Gestures::onSwipe});
    }

    /// The gestures since the last call.
    std::vector<std::string> made() { return std::exchange(gestures->made, {}); }

    // The place of the selection mark, or an empty string while it is hidden.
    std::string mark() {
        const display::DisplayObject& shown = *board.get<SelectedLayer>().getChildAt(0);
        return shown.visible() ? fmt::format("{},{}", shown.x(), shown.y()) : "";
    }

    // The hole is in column 2 of row 3, with its middle at 160,224.
    match3::RunningBoard board{{"RGBY", "OPKR", "GBYO", "PK#G", "RGBY", "OPKR"}};
    Ref<Gestures> gestures = make<Gestures>();
};

TEST_F(InteractiveStoneLayerTest, aDragMovesAStoneOnceWhenItIsLongEnough) {
    const Vec2 middle{96, 96};
    const struct {
        Vec2 way;
        std::vector<std::string> dragged;
    } cases[] = {
        {{20, 0}, {}},
        {{21, 0}, {"1,1 RIGHT"}},
        {{-45, 10}, {"1,1 LEFT"}},
        {{5, 30}, {"1,1 BOTTOM"}},
        {{-3, -45}, {"1,1 TOP"}},
        {{40, 40}, {"1,1 RIGHT"}},
    };
    // A way of 20 is too short and one of 21 is enough. The longer axis gives the direction, and
    // the tie of 40,40 goes to the horizontal one.
    for (const auto& [way, expected] : cases) {
        player.press(middle);
        player.moveMouse(middle + way);
        EXPECT_EQ(made(), expected) << way.x << " " << way.y;
        // Twice the way makes the short case 40 long, so its one drag comes now. The others have
        // had theirs, and the same touch must not give a second.
        player.moveMouse(middle + way * 2.0F);
        player.release();
        EXPECT_EQ(made().size(), expected.empty() ? 1U : 0U);
    }
}

TEST_F(InteractiveStoneLayerTest, twoNeighboursThatAreTappedOneAfterTheOtherChangePlaces) {
    player.click({32, 32});
    EXPECT_EQ(mark(), "32,32");
    // The second tap is turned into a drag from the marked stone towards its neighbour, and the
    // mark goes.
    player.click({32, 96});
    EXPECT_THAT(made(), ElementsAre("0,0 BOTTOM"));
    EXPECT_EQ(mark(), "");

    player.click({32, 32});
    player.click({160, 32});  // not a neighbour, so this stone is selected instead
    EXPECT_EQ(mark(), "160,32");
    player.click({400, 32});  // outside of the board
    EXPECT_EQ(mark(), "");
    player.seconds(0.2);
    EXPECT_THAT(made(), ElementsAre());
    EXPECT_THAT(heard(), testing::Contains("element_tap"));
}

TEST_F(InteractiveStoneLayerTest, onlyStonesThatCanMoveAreDragged) {
    // The first stone is caught in a net, so it can't be the start of a drag.
    board.stone(0, 0)->netLevel = 1;
    board.stone(1, 1)->allowedSwap = false;
    board.stone(3, 0)->setEffect(match3::StoneEffect::SWIPE);
    player.drag({32, 32}, {96, 32});
    player.drag({32, 96}, {96, 96});      // onto a stone that a tutorial has locked
    player.drag({160, 224}, {224, 224});  // a hole can't be moved
    player.drag({300, 32}, {200, 32});    // from outside of the board
    // A stone with the SWIPE effect answers a drag with the start of a swipe, which is the one
    // gesture that remains.
    player.drag({224, 32}, {160, 32});
    EXPECT_THAT(made(), ElementsAre(match3::SwipeEvent::SWIPE_START));
}

TEST_F(InteractiveStoneLayerTest, aQuickDragCountsOnASlowMachineToo) {
    engine::Input& input = player.game().input();
    for (const auto& [way, expected] : {std::pair{Vec2{64, 0}, "1,0 RIGHT"}, {{0, -90}, "1,0 TOP"}}) {
        player.press({96, 32});
        // The y of the input grows upwards and that of the board downwards, so its sign is turned:
        // -90 on the board becomes +90 here.
        const Vec2 end = Vec2{input.mousePosition().x, input.mousePosition().y} + Vec2{way.x, -way.y};
        input.setMouse(end, true);
        input.setMouse(end, false);  // the movement and the release fall into one frame
        player.frames(2);
        EXPECT_THAT(made(), ElementsAre(expected));
    }
}

TEST_F(InteractiveStoneLayerTest, aTouchThatEndsWhileTheBoardIsLockedMovesNothingLater) {
    player.press({32, 32});
    // The lock falls into the first touch, and the unlock below into the second. Each touch thus
    // has one half on a locked board.
    board.get<InteractionController>().lock("SHUFFLE");
    player.moveMouse({96, 32});
    player.release();
    player.press({160, 96});
    board.get<InteractionController>().unlock("SHUFFLE");
    // This way of 4 is too short for a drag of its own, so any gesture noted here would be left
    // over from before.
    player.moveMouse({160, 100});
    player.release();
    EXPECT_THAT(made(), ElementsAre());
}

TEST_F(InteractiveStoneLayerTest, aBoosterIsAimedAtWhatItCanHit) {
    board.get<InteractiveStoneLayer>().isBoosterMode = true;
    board.get<SelectedLayer>().createSelecter(SelectedLayer::Selecter::BoosterAim);
    board.get<SelectedLayer>().startFollow();
    board.stone(0, 0)->netLevel = 1;
    board.stone(1, 0)->lockExplode = true;
    board.stone(2, 0)->setStoneType(StoneType::LOCK);
    // The first point lies in column 3 and row 5 and is reported as the middle of that cell,
    // 224,352. A net and a LOCK can be hit, but neither the stone with lockExplode nor the hole.
    for (const Vec2 point : {Vec2{200, 380}, {32, 32}, {96, 32}, {160, 32}, {160, 224}}) {
        player.click(point);
    }
    EXPECT_THAT(made(), ElementsAre("click 224,352", "click 32,32", "click 160,32"));

    player.press({96, 160});
    // The aim follows the pressed finger from cell to cell and hides over the hole. The click
    // belongs to the press, so moving on adds none.
    player.moveMouse({160, 160});
    EXPECT_EQ(mark(), "160,160");
    player.moveMouse({160, 224});
    EXPECT_EQ(mark(), "");
    EXPECT_THAT(made(), ElementsAre("click 96,160"));
}

TEST_F(InteractiveStoneLayerTest, aDragGivesTheFreeSwapBothStones) {
    board.get<match3::FieldStates>().setState("playState");
    board.get<match3::BoosterController>().setTestBooster("move");
    const match3::GameStone* const first = board.stone(0, 0);
    const match3::GameStone* const second = board.stone(2, 0);
    board.get<events::EventDispatcher>().dispatchEvent(match3::BoosterEvent(match3::BoosterEvent::BOOSTER, "move"));
    player.press({32, 32});
    // 60 is still within the first cell, which ends at 64.
    player.moveMouse({60, 32});
    EXPECT_THAT(made(), ElementsAre("click 32,32")) << "the finger has slipped within the stone";
    player.moveMouse({96, 32});
    EXPECT_THAT(made(), ElementsAre()) << "the drag may lead further";
    player.moveMouse({160, 32});
    // The second click waits for the release, because only then is the target known. It names
    // column 2, two cells from the start, which an ordinary drag to a neighbour could not reach.
    player.release();
    EXPECT_THAT(made(), ElementsAre("click 160,32"));
    player.seconds(2);
    EXPECT_EQ(board.stone(2, 0), first);
    EXPECT_EQ(board.stone(0, 0), second);
}

}  // namespace
}  // namespace game::board_view
