/*
 * Measures what a player's move sets off, the share of its parts, and a frame in which nothing is
 * due. OpenBoard holds a level and its timeline, and playMoves has a random player choose swaps
 * and plays each until the cycle ends. For the shares, mapTimed puts in subclasses that do the
 * same work as their base classes and add its duration to the shared sums in parts.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "match3/mechanics/CycleEndController.h"
#include "match3/timeline/CombinationsCleanController.h"
#include "match3/timeline/FallStonesAction.h"
#include "platform/base/Log.h"
#include "tests/match3/LevelPlayer.h"

namespace game::match3 {

namespace {

using Clock = std::chrono::steady_clock;

double secondsSince(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

/// Where the time of a move goes, in seconds.
struct Parts {
    double falls = 0;
    double cascades = 0;
    double cycleEnds = 0;
    // The whole time of the moves, measured in playMoves. The other three are portions of it.
    double all = 0;
} parts;

class TimedFalls : public FallStonesAction {
public:
    bool execute() override {
        const auto start = Clock::now();
        const bool mustLookAgain = FallStonesAction::execute();
        parts.falls += secondsSince(start);
        return mustLookAgain;
    }
};

class TimedCascades : public CombinationsCleanController {
public:
    void execute() override {
        const auto start = Clock::now();
        CombinationsCleanController::execute();
        parts.cascades += secondsSince(start);
    }
};

class TimedCycleEnds : public CycleEndController {
public:
    bool cycleEnd(CycleEndMode mode) override {
        const auto start = Clock::now();
        const bool isOver = CycleEndController::cycleEnd(mode);
        parts.cycleEnds += secondsSince(start);
        return isOver;
    }
};

// Must reach the level when it is constructed, so that the level gets these classes in place of
// the plain ones.
void mapTimed(context::Injector& injector) {
    injector.map<FallStonesAction>().toSingleton<TimedFalls>();
    injector.map<CombinationsCleanController>().toSingleton<TimedCascades>();
    injector.map<CycleEndController>().toSingleton<TimedCycleEnds>();
}

/// A 9 x 9 board of five colours into which stones fall from above, and that nobody looks at.
class OpenBoard {
public:
    explicit OpenBoard(const TestBoard::Mappings& mappings = {}) {
        log::setEchoed(false);
        DataSources data;
        data.levelSize = {9, 9, 9, 9};
        for (int x = 0; x < 9; ++x) {
            // Gives each of the nine cells in the top row an arrow through which new stones drop.
            data.levelData.push_back({x, 0, Value::map({{"dropArrow", "regular"}})});
        }
        level.emplace(data, 1, mappings);
        level->field().unitTest = true;
        // So many moves that the level doesn't run out of them during the benchmark.
        level->field().getCounter()->setCounterValue("has_moves", 1'000'000'000);
        timeline = &level->get<GameTimeline>();
        timeline->startGame();
    }
    ~OpenBoard() {
        // Ends the level while the log is still quiet. Left to the member's own destructor, it
        // would go after the echo is back on.
        level.reset();
        log::setEchoed(true);
    }

    // Plays frames without pause until the cycle is over, and returns at once if none has started.
    void settle() {
        while (timeline->cycleStarted()) {
            timeline->playNextFrame();
        }
    }

    std::optional<TestLevel> level;
    GameTimeline* timeline;
};

}  // namespace

/// All that follows from a player's move, until the next can be made. Choosing the move isn't measured.
static void playMoves(benchmark::State& state, OpenBoard& board) {
    LevelPlayer player(*board.level, LevelPlayer::Style::RANDOM, 1);
    // The library may call a benchmark several times to find the number of iterations, and the
    // sums of earlier calls must not count.
    parts = {};
    for (auto _ : state) {
        const Ref<SwapAction> move = player.chooseSwap();
        const auto start = Clock::now();
        board.timeline->addAction(move, 0);
        board.settle();
        const double seconds = secondsSince(start);
        parts.all += seconds;
        state.SetIterationTime(seconds);
    }
    state.SetItemsProcessed(state.iterations());  // moves a second
}

static void moves(benchmark::State& state) {
    OpenBoard board;
    playMoves(state, board);
}
BENCHMARK(moves)->Name("moves/within 100 us")->UseManualTime();

/// The share of each part in the time of a move, in percent. "explosions" includes the swap itself.
static void partsOfMoves(benchmark::State& state) {
    OpenBoard board(mapTimed);
    playMoves(state, board);
    const auto share = [](double part) { return 100 * part / parts.all; };
    state.counters["falls"] = share(parts.falls);
    state.counters["cascades"] = share(parts.cascades);
    state.counters["cycle-ends"] = share(parts.cycleEnds);
    // What remains after the three timed parts. If a move takes 10 and they take 3, 4 and 1, this
    // is 20 percent. It holds only as long as none of the three runs inside another.
    state.counters["explosions"] = share(parts.all - parts.falls - parts.cascades - parts.cycleEnds);
}
BENCHMARK(partsOfMoves)->Name("parts-of-moves")->UseManualTime();

/// A frame of a cycle in which every action still waits.
static void idleFrame(benchmark::State& state) {
    OpenBoard board;
    board.timeline->startCycle(CycleMode::BOOSTER);
    // The long delay keeps the action waiting, so that the cycle stays open while the frames are
    // measured.
    board.timeline->addAction(make<EmptyAction>(), 10'000'000);
    for (auto _ : state) {
        board.timeline->playNextFrame();
    }
}
BENCHMARK(idleFrame)->Name("idle-frame/within 1 us");

}  // namespace game::match3
