#pragma once

#include "match3/board/InteractionController.h"
#include "match3/explosions/Exploder.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/SwapAction.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

/// A TestBoard whose game has started: the player has ten moves, and a goal that is never reached. New stones only come
/// in where a test lets them, and a board without moves isn't shuffled.
///
///     RunningBoard board({"RGR",
///                         "GRB"});
///     board.swap(1, 0, Direction::BOTTOM);
///     board.settle();
class RunningBoard : public TestBoard {
public:
    explicit RunningBoard(const std::vector<std::string_view>& rows, const Mappings& mappings = {})
        : TestBoard(rows, [&](context::Injector& injector) {
              injector.get<FieldBuilderDO>()->requirements =
                  parseRequirements({Value::map({{"type", "stone"}, {"stone", "pink"}, {"count", 999}})});
              if (mappings) {
                  mappings(injector);
              }
          }) {
        counter().setCounterValue("has_moves", 10);
        get<InteractionController>().unlock();
        timeline().tutorial = true;
        timeline().startGame();
        get<AbstractStonePathfinder>().setLock(false);
    }

    GameTimeline& timeline() { return get<GameTimeline>(); }
    LevelCounter& counter() { return *field().getCounter(); }

    void swap(int x, int y, const Direction* direction) {
        timeline().addAction(make<SwapAction>(stone(x, y), direction), 0);
    }

    void play(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            timeline().playNextFrame();
        }
    }
    /// Plays a move of the player in which nothing is swapped, for mechanics that act at the end of moves.
    void passMove() {
        timeline().startCycle(CycleMode::USER_MOVE);
        settle();
    }

    /// Explodes one stone in a cycle of its own, and lets the board settle.
    void hit(int x, int y, CycleMode mode = CycleMode::BOOSTER) {
        Exploder& exploder = get<Exploder>();
        timeline().startCycle(mode);
        timeline().addAction(exploder.createExplodeAction(exploder.createExplosion(stone(x, y))), 0);
        settle();
    }

    /// Plays until the cycle is over, at most for a minute. Returns the number of frames.
    int settle() {
        const int start = timeline().currentFrame();
        while (timeline().cycleStarted() && timeline().currentFrame() < start + 6000) {
            timeline().playNextFrame();
        }
        return timeline().currentFrame() - start;
    }
};

}  // namespace game::match3
