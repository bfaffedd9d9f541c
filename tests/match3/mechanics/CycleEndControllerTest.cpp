/*
 * Checks how the mechanics take turns when a cycle ends: who is asked, what an answer does to the
 * rest of the round, and when the cycle is over. The injector puts Noisy or Sand in the place of
 * real mechanics before the board is built. Noisy gives prepared answers and writes its turns into
 * one shared list, while Sand counts its own. The tests then start cycles on the timeline and play
 * on.
 */
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/ShuffleController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using Result = CycleEndMechanicResult;

// Shared by all Noisy mechanics, because the order among them is what counts. It outlives a single
// test, so it has to be cleared before the part to be observed.
std::vector<std::string> turns;

/// A mechanic that notes its turns and returns the prepared answers, one each turn.
template <class Mechanic>
class Noisy : public Mechanic {
public:
    Result executeCycleEndMechanic() override {
        // The real mechanic still does its work, but its answer is dropped for the prepared one.
        Mechanic::executeCycleEndMechanic();
        // Names the wrapped class, so the list reads "SandController" and not Noisy.
        turns.push_back(shortClassName(typeid(Mechanic)));
        if (answers.empty()) {
            return Result::NONE;
        }
        const Result answer = answers.front();
        answers.erase(answers.begin());
        return answer;
    }
    // Ready in each mode and status, so that only the order of the round decides who gets a turn.
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return true; }

    std::vector<Result> answers;
};

/// Acts after every move.
class Sand : public SandController {
public:
    Sand() { _canExecute = true; }
    int turnsTaken = 0;

protected:
    Result internalExecuteCycleEndMechanic() override {
        ++turnsTaken;
        // BREAK asks for another round. That the tests count one turn shows that the mechanic is
        // not armed again until the next move.
        return Result::BREAK;
    }
};

}  // namespace

TEST(CycleEndController, asksAllAgainUntilNobodyHasAnythingToDo) {
    RunningBoard board({"RGB"}, [](context::Injector& injector) {
        injector.map<MotionController>().toSingleton<Noisy<MotionController>>();
        injector.map<SandController>().toSingleton<Noisy<SandController>>();
        injector.map<ShuffleController>().toSingleton<Noisy<ShuffleController>>();
    });
    // First BREAK ends the round at once, so the others are not asked. Then CONTINUE lets
    // SandController have its turn, but ShuffleController is still left out. With the answers used
    // up, NONE follows, all three are asked and the cycle ends.
    static_cast<Noisy<MotionController>&>(board.get<MotionController>()).answers = {Result::BREAK, Result::CONTINUE};
    turns.clear();
    board.timeline().startCycle(CycleMode::BOOSTER);
    board.play(1);
    EXPECT_THAT(turns, ElementsAre("MotionController")) << "which has just queued something";
    board.play(1);
    EXPECT_THAT(turns, ElementsAre("MotionController", "MotionController", "SandController"));
    EXPECT_TRUE(board.timeline().cycleStarted());
    turns.clear();
    board.play(1);
    EXPECT_THAT(turns, ElementsAre("MotionController", "SandController", "ShuffleController"));
    EXPECT_FALSE(board.timeline().cycleStarted());
}

TEST(CycleEndController, theNextMoveClosesTheOneBeforeWhateverStillHappens) {
    for (const Result answer : {Result::NONE, Result::CONTINUE, Result::BREAK}) {
        RunningBoard board({"RGB"}, [](context::Injector& injector) {
            injector.map<MotionController>().toSingleton<Noisy<MotionController>>();
            injector.map<SandController>().toSingleton<Noisy<SandController>>();
        });
        static_cast<Noisy<MotionController>&>(board.get<MotionController>()).answers = {answer};
        int closed = 0;
        const Hold counting = board.get<events::EventDispatcher>().listen(
            M3GameEvent::MOVE_END, events::Listener::closure(&board.field(), [&](events::Event&) { ++closed; }));
        board.timeline().startCycle(CycleMode::USER_MOVE);
        turns.clear();
        // The first move is still open here. Starting the next one gives each mechanic one last
        // turn, and even BREAK neither skips SandController nor asks anyone twice. MOVE_END is
        // therefore sent once now, and again when the second move settles.
        board.timeline().startCycle(CycleMode::USER_MOVE);
        EXPECT_THAT(turns, ElementsAre("MotionController", "SandController"));
        EXPECT_EQ(closed, 1);
        board.settle();
        EXPECT_EQ(closed, 2);
    }
}

TEST(CycleEndController, movesArmMechanicsForOneTurn) {
    RunningBoard board({"RGB"},
                       [](context::Injector& injector) { injector.map<SandController>().toSingleton<Sand>(); });
    // The same board serves all calls, so the count starts from zero each time.
    const auto turnsAfter = [&](CycleMode mode, bool cameraMoves = false) {
        Sand& sand = static_cast<Sand&>(board.get<SandController>());
        sand.turnsTaken = 0;
        board.timeline().startCycle(mode);
        if (cameraMoves) {
            // Has to come after startCycle(), which arms the mechanic, and before settle(), which
            // would let it act.
            board.get<CycleEndController>().cameraWasChanged();
        }
        board.settle();
        return sand.turnsTaken;
    };
    EXPECT_EQ(turnsAfter(CycleMode::USER_MOVE), 1);
    EXPECT_EQ(turnsAfter(CycleMode::BOSS_MOVE), 1);
    EXPECT_EQ(turnsAfter(CycleMode::BOOSTER), 0);
    EXPECT_EQ(turnsAfter(CycleMode::USER_MOVE, true), 0) << "the place is another one";
    // Stays at zero from here on, so this case comes last.
    board.counter().setCounterValue("has_moves", 0);
    EXPECT_EQ(turnsAfter(CycleMode::USER_MOVE), 0) << "the level is over";
}

TEST(CycleEndController, givesTheBoardBackWhileTheLevelGoesOn) {
    // Locks the field as a booster does, plays the cycle to its end and tells whether the field is
    // active again. It stays inactive when it is not the player's turn or no moves are left.
    const auto isActiveAfter = [](const std::function<void(RunningBoard&)>& prepare) {
        RunningBoard board({"RGB"});
        prepare(board);
        board.get<InteractionController>().lock("BOOSTER");
        board.timeline().startCycle(CycleMode::BOOSTER);
        board.settle();
        return board.field().active;
    };
    EXPECT_TRUE(isActiveAfter([](RunningBoard&) {}));
    EXPECT_FALSE(isActiveAfter([](RunningBoard& board) { board.field().player = false; }));
    EXPECT_FALSE(isActiveAfter([](RunningBoard& board) { board.counter().setCounterValue("has_moves", 0); }));
}

}  // namespace game::match3
