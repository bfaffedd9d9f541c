// The mechanics at the start and the end of each move: counting, locking the board, shuffles, and the two modes of
// play.

#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/ViewActions.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

/// Notes the events of the level's dispatcher.
class Ear : public Object {
public:
    // The listeners capture the address of this object, so it must stay in place for as long as
    // the board sends events. Types are noted in the order they arrive, which lets tests check the
    // sequence as well as the number.
    Ear(RunningBoard& board, std::initializer_list<const char*> types) {
        for (const char* type : types) {
            board.get<events::EventDispatcher>().addEventListener(
                type, events::Listener::closure(&board.field(),
                                                [this](events::Event& event) { heard.push_back(event.type()); }));
        }
    }
    std::vector<std::string> heard;
};

// Stands in for the view that plays music and notes what it was asked to play.
class MusicPlayer : public Object {
public:
    void play(const PlayMusicViewAction& action) { played.push_back(action.music); }
    std::vector<std::string> played;
};

}  // namespace

TEST(Moves, areOpenedCountedAndClosed) {
    RunningBoard board({"RGB"});
    Ear ear(board, {M3GameEvent::MOVE_BEGIN, M3GameEvent::UPDATE_MOVES_COUNT, M3GameEvent::MOVE_END});
    // Clears the notes first, so each result holds the events of one whole cycle and nothing from
    // the cycle before.
    const auto heardIn = [&](CycleMode mode) {
        ear.heard.clear();
        board.timeline().startCycle(mode);
        board.settle();
        return ear.heard;
    };
    // The count changes before the move is announced, so a listener of MOVE_BEGIN already finds
    // the new number.
    EXPECT_THAT(heardIn(CycleMode::USER_MOVE),
                ElementsAre(M3GameEvent::UPDATE_MOVES_COUNT, M3GameEvent::MOVE_BEGIN, M3GameEvent::MOVE_END));
    EXPECT_THAT(heardIn(CycleMode::BOOSTER), ElementsAre(M3GameEvent::MOVE_BEGIN, M3GameEvent::MOVE_END));
    EXPECT_THAT(heardIn(CycleMode::GAME_START), ElementsAre());
    // Three cycles have run, but a booster and the start of the game aren't moves of the player,
    // so both counters stand at 1.
    EXPECT_EQ(board.counter().getValue("move_count"), 1);
    EXPECT_EQ(board.counter().getValue("moves_made"), 1);
}

TEST(Moves, theLastFiveHaveTheirOwnMusic) {
    RunningBoard board({"RGB"});
    const auto player = make<MusicPlayer>();
    board.get<BoardViews>().add(player.get(), &MusicPlayer::play);
    for (int move = 0; move < 8; ++move) {
        board.timeline().startCycle(CycleMode::USER_MOVE);
        board.settle();
        // The music begins with the fifth move, when the index is 4, and the three moves after it
        // must not start it again.
        EXPECT_EQ(player->played.size(), move >= 4 ? 1u : 0u) << "after move " << move + 1;
    }
    EXPECT_THAT(player->played, ElementsAre("music_left_5moves"));
}

TEST(Shuffles, comeWhenNoMoveIsLeft) {
    RunningBoard board({"RGBY", "GBYR", "BYRG", "RGBY"});
    board.timeline().tutorial = false;
    // Guards the setup: with a possible move on the board no shuffle would come, and the checks
    // below would prove nothing.
    ASSERT_FALSE(BoardShuffle::havePossibleCombinations(board.field()));
    board.timeline().startCycle(CycleMode::BOOSTER);
    board.play(12);
    // The new order is already in the data at this point, while the board stays locked and the
    // pathfinder held until the shuffle has finished.
    EXPECT_TRUE(BoardShuffle::havePossibleCombinations(board.field()));
    EXPECT_FALSE(board.field().active);
    EXPECT_TRUE(board.get<AbstractStonePathfinder>().isHeld());
    board.play(240);
    EXPECT_TRUE(board.field().active);
    EXPECT_FALSE(board.get<AbstractStonePathfinder>().isHeld());
    // The flag has to be cleared as well, or the level would still be judged as having no possible
    // move.
    EXPECT_FALSE(board.counter().noAvailableMoves);
}

TEST(Shuffles, cannotHelpEveryBoard) {
    // Three stones of three colours can't form a match in any order, so shuffling is hopeless.
    RunningBoard board({"RGB"});
    Ear ear(board, {M3GameEvent::LEVEL_FAIL, M3GameEvent::SHUFFLE_ANALITICS});
    board.timeline().tutorial = false;
    board.timeline().startCycle(CycleMode::BOOSTER);
    board.play(40);
    EXPECT_THAT(ear.heard, ElementsAre(M3GameEvent::SHUFFLE_ANALITICS, M3GameEvent::LEVEL_FAIL));
    // With the tutorial on, the same board doesn't fail. The second cycle also shows that the
    // earlier failure isn't kept.
    board.timeline().tutorial = true;
    board.timeline().startCycle(CycleMode::BOOSTER);
    board.settle();
    EXPECT_EQ(board.field().isLevelEnd(), LevelStatus::PLAYING) << "it is asked anew each time";
}

TEST(OldMode, letsStonesFallOnlyBetweenExplosions) {
    RunningBoard board({"BRB", "YBY", "RYR", "GRG"},
                       [](context::Injector& injector) { injector.get<FieldBuilderDO>()->mechanicsMode = "old"; });
    // When the match at the bottom explodes, falling stones make a second one.
    board.stone(1, 3)->setStoneType(StoneType::GREEN);
    // The rows are laid without a match, and changing the middle column then completes three of
    // them at once.
    board.stone(1, 1)->setStoneType(StoneType::YELLOW);
    board.stone(1, 2)->setStoneType(StoneType::RED);
    board.stone(1, 0)->setStoneType(StoneType::GREEN);
    EXPECT_EQ(board.rows(), (Rows{"BGB", "YYY", "RRR", "GGG"}));
    board.timeline().startCycle(CycleMode::USER_MOVE);
    // Combinations are looked for from the bottom middle stone alone, so the green row explodes
    // while the yellow and red rows, complete as well, are left for later.
    board.timeline().addAction(
        make<ExplodeCombinationsAction>(board.field().findCombinations(std::vector{board.stone(1, 3)})), 0);
    EXPECT_FALSE(board.field().active);
    board.play(20);
    // One row has gone and the rest has fallen by one, yet YYY and RRR are still whole: in this
    // mode they wait until the fall is over.
    EXPECT_EQ(board.rows(), (Rows{"---", "BGB", "YYY", "RRR"}));
    board.settle();
    // Both waiting rows have gone too, and BGB, which matches nothing, has dropped to the floor.
    EXPECT_EQ(board.rows(), (Rows{"---", "---", "---", "BGB"}));
    EXPECT_TRUE(board.field().active);
}

TEST(CharacterController, sendsTheHeroAwayUnlessThereIsABoss) {
    RunningBoard board({"RGB"});
    Ear ear(board, {"play"});
    // Both calls return a duration and send one "play" event, hence two events in all.
    EXPECT_FLOAT_EQ(board.get<CharacterController>().characterOut(), 1.1f);
    EXPECT_FLOAT_EQ(board.get<CharacterController>().characterIn(), 0.5f);
    EXPECT_EQ(ear.heard.size(), 2u);
    board.get<FieldBuilderDO>().requirements = parseRequirements({Value::map({{"type", "boss_fight"}})});
    // With a boss fight among the goals nothing is played: the duration is 0 and the number of
    // events stays at two.
    EXPECT_FLOAT_EQ(board.get<CharacterController>().characterOut(), 0);
    EXPECT_EQ(ear.heard.size(), 2u);
}

}  // namespace game::match3
