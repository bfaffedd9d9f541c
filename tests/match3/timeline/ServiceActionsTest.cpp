// Actions for tutorials and testers.

#include <gmock/gmock.h>

#include "match3/timeline/CheatActions.h"
#include "match3/timeline/SetAvailableMoveStonesAction.h"
#include "match3/timeline/ViewActions.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

TEST(SetAvailableMoveStonesAction, leavesOneMoveAndShowsIt) {
    class Hint : public Object {
    public:
        void show(const HintShowCombinationAction& action) { shown.push_back(action.combination); }
        std::vector<const Combination*> shown;
    };
    RunningBoard board({"RGR", "GRB"});
    const auto hint = make<Hint>();
    board.get<BoardViews>().add(hint.get(), &Hint::show);
    AvailableMoveStonesCommandData data;
    // These two stones keep their swap. Moving the R at 1,1 up to 1,0 makes the top row RRR, so
    // the one move left is also a match.
    data.skipPositions = {{1, 1}, {1, 0}};
    data.showCombination = true;
    // The first round forbids the other stones to swap and the second allows it again. Both ask
    // for the combination, yet it may be shown just once.
    for (const bool allow : {false, true}) {
        data.allow = allow;
        board.timeline().addAction(make<SetAvailableMoveStonesAction>(data), 0);
        EXPECT_EQ(board.stone(0, 0)->allowedSwap, allow);
        EXPECT_TRUE(board.stone(1, 1)->allowedSwap);
    }
    ASSERT_EQ(hint->shown.size(), 1u);
    EXPECT_EQ(hint->shown[0]->stone(), board.stone(1, 1));
    EXPECT_EQ(hint->shown[0]->direction(), Direction::TOP);
}

TEST(CheatActions, goRoundTheirLists) {
    RunningBoard board({"K"});
    GameStone* stone = board.stone(0, 0);
    board.timeline().addAction(make<ShiftCheatAction>(stone), 0);
    EXPECT_EQ(stone->ownKind(), StoneType::RED);

    using E = StoneEffect;
    // NONE goes on to the first effect and DIAGONAL, at the end, back to NONE. KEY also leads to
    // NONE, so a stone with it isn't stuck.
    for (const auto& [from, to] : {std::pair(E::NONE, E::SUPER), {E::DIAGONAL, E::NONE}, {E::KEY, E::NONE}}) {
        stone->setEffect(from);
        board.timeline().addAction(make<ControlCheatAction>(stone), 0);
        EXPECT_EQ(stone->effect(), to) << from->name;
    }
}

}  // namespace game::match3
