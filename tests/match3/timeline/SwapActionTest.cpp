/*
 * Checks what a swap does to the board, the counters and the timeline, and which view it shows.
 * The tests draw a board as rows, change single stones, swap, and then either let a few steps pass
 * with play() or wait for rest with settle(). Where the view matters, a SwapViewer notes the class
 * names of what is shown during the swap. Refused swaps are checked by what stays as it was: the
 * rows, the number of moves and the cycle that hasn't begun.
 */
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/board/SwapblockData.h"
#include "match3/timeline/ViewActions.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

/// Notes which views of a swap are shown.
class SwapViewer : public Object {
public:
    explicit SwapViewer(BoardViews& views) : _views(views) {}

    // Each kind of view gets its own instance of note(). A kind that isn't added here would be
    // missing from seen without any error.
    void construct() override {
        _views.add(this, &SwapViewer::note<PlayerSwapViewAction>);
        _views.add(this, &SwapViewer::note<DummySwapViewAction>);
        _views.add(this, &SwapViewer::note<OneDummySwapViewAction>);
        _views.add(this, &SwapViewer::note<MergeSwapViewAction>);
        _views.add(this, &SwapViewer::note<BlockedSwapViewAction>);
    }

    std::vector<std::string> seen;

private:
    template <class Shown>
    void note(const Shown&) {
        // The name comes from the type alone; the contents of the view aren't looked at.
        seen.push_back(shortClassName(typeid(Shown)));
    }

    BoardViews& _views;
};

/// The views that are shown for a swap from (1, 1) to the right.
std::vector<std::string> shownBy(RunningBoard& board) {
    // The viewer has to be there before the swap, because it hears of views only while they are
    // shown.
    const auto viewer = make<SwapViewer>(board.get<BoardViews>());
    board.swap(1, 1, Direction::RIGHT);
    return viewer->seen;
}

}  // namespace

TEST(SwapAction, withoutAMatchComesBackAndCostsNothing) {
    RunningBoard board({"RGB", "GBR"});
    // Swapping B and R in the lower row gives GRB, with no three in line, so the stones have to go
    // back.
    const Rows before = board.rows();
    EXPECT_THAT(shownBy(board), ElementsAre("DummySwapViewAction"));
    EXPECT_EQ(board.rows(), before);
    EXPECT_FALSE(board.timeline().cycleStarted());
    EXPECT_EQ(board.counter().getValue("move_count"), 0);
    EXPECT_FALSE(board.field().active);
    // A step is a hundredth of a second. After 60 of them the field is still locked, and the next
    // one opens it, so the length is checked from both sides.
    board.play(60);
    EXPECT_FALSE(board.field().active);
    board.play(1);
    EXPECT_TRUE(board.field().active) << "0.6 seconds later";
    EXPECT_FALSE(board.stone(1, 1)->lockFall || board.stone(1, 1)->lockCombination);
}

TEST(SwapAction, withAMatchIsAMove) {
    RunningBoard board({"RGB", "GRR", "RBG"});
    board.counter().setCounterValue("has_moves", 1);
    int completed = 0;
    board.get<events::EventDispatcher>().addEventListener(
        M3GameEvent::CASCADE_COMPLETE, events::Listener::closure(&board.field(), [&](events::Event&) { ++completed; }));
    // R goes up from 0,2 and G comes down, which makes the middle row RRR and the lowest GBG. Once
    // the three are gone, the top row falls by one, as the rows below show.
    board.swap(0, 2, Direction::TOP);
    EXPECT_EQ(board.counter().getValue("move_count"), 1);
    // The stones are taken for the match at once, but they are counted only 0.3 seconds later.
    // Without the lock another swap could pull one out in between.
    EXPECT_TRUE(board.stone(0, 1)->lockCombination) << "already now";
    board.play(30);
    EXPECT_EQ(board.counter().getValue("red"), 0);
    board.play(1);
    EXPECT_EQ(board.counter().getValue("red"), 3) << "0.3 seconds later";
    board.settle();
    EXPECT_EQ(board.rows(), (Rows{"---", "RGB", "GBG"}));
    EXPECT_EQ(completed, 1);

    // The same value let the first swap through, but by now one move has been counted.
    board.counter().setCounterValue("has_moves", 1);
    const Rows after = board.rows();
    board.swap(0, 1, Direction::RIGHT);
    EXPECT_EQ(board.rows(), after) << "no moves are left";
}

// Each case gets a fresh board, spoils one thing about the two stones or their cells, and swaps
// 1,1 with 2,1. An empty list means that nothing is shown; only the empty place has a view of its
// own.
TEST(SwapAction, isRefusedWhereAStoneCannotMove) {
    struct Case {
        const char* what;
        std::function<void(TestBoard&)> prepare;
        std::vector<std::string> shown;
    };
    const Case cases[] = {
        {"under a net", [](TestBoard& board) { board.stone(1, 1)->netLevel = 1; }, {}},
        {"falling", [](TestBoard& board) { board.stone(1, 1)->lockFall = true; }, {}},
        {"into a match", [](TestBoard& board) { board.stone(2, 1)->lockCombination = true; }, {}},
        {"into a hole", [](TestBoard& board) { board.cell(2, 1)->isNull = true; }, {}},
        {"into a barrier", [](TestBoard& board) { board.stone(2, 1)->setStoneType(StoneType::PLATE); }, {}},
        {"into an empty place",
         [](TestBoard& board) { board.stone(2, 1)->setStoneType(StoneType::EMPTY); },
         {"OneDummySwapViewAction"}},
    };
    for (const Case& test : cases) {
        RunningBoard board({"RGB", "GRR", "RBG"});
        test.prepare(board);
        // Taken after the preparation, since that may change the rows itself, and before
        // shownBy(), which makes the swap.
        const Rows before = board.rows();
        EXPECT_EQ(shownBy(board), test.shown) << test.what;
        EXPECT_EQ(board.rows(), before) << test.what;
        EXPECT_FALSE(board.timeline().cycleStarted()) << test.what;
    }
}

TEST(SwapAction, mergesTwoBonuses) {
    RunningBoard board({"RGB", "GRB", "RBG"});
    // The middle row turns from GRB into GBR, which is no match, so the two effects alone make
    // this swap work.
    board.stone(1, 1)->setEffect(StoneEffect::VERTICAL);
    board.stone(2, 1)->setEffect(StoneEffect::HORIZONTAL);
    const std::vector<std::string> shown = shownBy(board);
    EXPECT_EQ(shown.size(), 1u);
    board.settle();
    // Only the sum is checked, not how the 2 divide between the counters.
    EXPECT_EQ(board.counter().getValue("effect_vertical") + board.counter().getValue("effect_horizontal"), 2);
}

TEST(SwapAction, anIceCreamRollsFromWhereItIs) {
    RunningBoard board({"RGBG", "GRBY", "RBGY"});
    board.stone(1, 1)->setEffect(StoneEffect::ICE_CREAM);
    EXPECT_TRUE(shownBy(board).empty());
    board.settle();
    // Rolling right from 1,1 takes columns 2 and 3 in all three rows, six stones, and the ice
    // cream goes too. The five that are left then fall and slide into the gaps.
    EXPECT_EQ(board.rows(), (Rows{"----", "GR--", "RBG-"})) << "what lay in its way is gone, three cells wide";
}

TEST(SwapAction, anIceCreamRollsOverAHoleButNotOffTheBoard) {
    RunningBoard board({"R#GB"});
    board.stone(0, 0)->setEffect(StoneEffect::ICE_CREAM);
    board.swap(0, 0, Direction::LEFT);
    EXPECT_FALSE(board.timeline().cycleStarted());
    // Of the directions only the one to the right is offered, as to the left the board ends.
    ASSERT_EQ(board.field().findPossibleCombination(RULE_EQUAL_TYPE).size(), 1u);
    board.swap(0, 0, Direction::RIGHT);
    board.settle();
    EXPECT_EQ(board.rows(), Rows{"-#--"});
}

TEST(SwapAction, isNotOfferedWhereItWouldBeRefused) {
    RunningBoard board({"RG"});
    board.stone(0, 0)->setStoneType(StoneType::ICE_CREAM);
    EXPECT_TRUE(board.field().findPossibleCombination(RULE_EQUAL_TYPE).empty()) << "without the effect it doesn't roll";
    board.stone(0, 0)->setEffect(StoneEffect::ICE_CREAM);
    board.stone(1, 0)->setStoneType(StoneType::CHEST);
    // A chest next to it doesn't stop an ice cream that has the effect. The lock set afterwards
    // does, so the search has to follow the same rules as the swap.
    EXPECT_EQ(board.field().findPossibleCombination(RULE_EQUAL_TYPE).size(), 1u);
    board.stone(1, 0)->lockCombination = true;
    EXPECT_TRUE(board.field().findPossibleCombination(RULE_EQUAL_TYPE).empty());
}

TEST(SwapAction, duringACascadeIsLookedAtAgain) {
    RunningBoard board({"RGB", "GRR", "RBG"});
    board.timeline().startCycle(CycleMode::BOOSTER);
    // The action that is still to come keeps the cycle from being over before the swap is made.
    board.timeline().addAction(make<EmptyAction>(), 5);
    board.swap(0, 0, Direction::RIGHT);
    // After the swap the first column is GGR and the second RRB, so there is no match yet. The
    // stone keeps the mark of a moved one instead, for the check that follows in the cascade.
    EXPECT_TRUE(board.stone(0, 0)->lastStepMove);
}

}  // namespace game::match3
