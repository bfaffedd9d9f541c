/*
 * Plays the bonus phase after a level on boards of a few stones, with tweens as the clock.
 * `start()` sets the move counters and starts the `BonusState`, and `pass()` then moves time on.
 * Stars and scores end up in `StarView`, while actions that lock the cycle are only recorded by
 * `SteppingTimeline`. As a recorded explosion never runs, a test has to call `cascadeCompletes()`
 * itself before the state queues the end of the level.
 */
#include <gtest/gtest.h>

#include <limits>

#include "match3/board/ColumnData.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/ExplosionEffect.h"
#include "match3/matching/Combination.h"
#include "match3/states/BonusState.h"
#include "match3/states/BonusStateView.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameEndAction.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "tests/match3/RecordingTimeline.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

/// Only records explosions and the end of the level. The steps between them run as delayed calls.
class SteppingTimeline : public RecordingTimeline {
public:
    // An action that locks the cycle is kept for the checks and not executed. The lambda copies
    // the `Ref`, so any other action stays alive until its delayed call.
    void addAction(const Ref<BaseAction>& action, float offset) override {
        if (action->lockCycle()) {
            RecordingTimeline::addAction(action, offset);
        } else {
            tween::Delayed::call(offset, this, [action] { action->execute(); });
        }
    }
};

/// Notes to which stones the stars fly.
class StarView : public BonusStateView {
public:
    void showStarFromPanel(const GameStone& stone, float) override {
        stars.push_back(describe({const_cast<GameStone*>(&stone)}));
    }
    void showScore(int, int, int value) override { shown.push_back(value); }

    Texts stars;
    std::vector<int> shown;
};

class BonusStateTest : public ::testing::Test {
protected:
    // Tweens are global and outlive a test. They are stopped while the board still exists, or a
    // waiting call could reach a timeline that is gone.
    ~BonusStateTest() override { tween::Tweens::killAll(); }

    void start(const std::vector<std::string_view>& rows, int moves, int spent) {
        board = std::make_unique<TestBoard>(rows, [](context::Injector& injector) {
            injector.map<GameTimeline>().toSingleton<SteppingTimeline>();
            injector.map<BonusStateView>().toSingleton<StarView>();
            // A singleton, so that later `get<BonusState>()` calls return the very state that was
            // started here.
            injector.map<BonusState>().toSingleton();
        });
        // What is left is the difference: `has_moves` 20 with `move_count` 12 leaves 8 moves.
        counter().setCounterValue("has_moves", moves);
        counter().setCounterValue("move_count", spent);
        board->get<BonusState>().start();
    }

    // Goes in steps of a hundredth of a second, so that a call queued by an earlier call can still
    // run within the same pass.
    static void pass(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.01) {
            tween::Tweens::advance(0.01);
        }
    }
    /// Seconds that the glow and the praise take.
    static constexpr double OPENING = 1.85;

    LevelCounter& counter() { return *board->field().getCounter(); }
    StarView& view() { return static_cast<StarView&>(board->get<BonusStateView>()); }
    RecordingTimeline& timeline() { return static_cast<RecordingTimeline&>(board->get<GameTimeline>()); }
    void cascadeCompletes() {
        board->get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::CASCADE_COMPLETE));
    }

    /// The stones that the last explosion of all bonuses hits; "" if there was none.
    std::string exploded() {
        const auto explosions = recorded<ExplodeCombinationsAction>(timeline());
        return explosions.empty() ? "" : describe(explosions.back().first->combinations().front()->stones());
    }
    bool hasEnded() { return !recorded<GameEndAction>(timeline()).empty(); }

    std::unique_ptr<TestBoard> board;
};

}  // namespace

// The counts in a list add up to the moves that were passed in. For 12 these are five single moves
// and then 3 + 3 + 1 for the other 7, so many moves need few bonuses.
TEST_F(BonusStateTest, theFirstFiveLineBonusesCostOneMoveEach) {
    using Counts = std::vector<int>;
    EXPECT_EQ(BonusState::getBonusCount(0), Counts{});
    EXPECT_EQ(BonusState::getBonusCount(3), (Counts{1, 1, 1}));
    EXPECT_EQ(BonusState::getBonusCount(7), (Counts{1, 1, 1, 1, 1, 2}));
    EXPECT_EQ(BonusState::getBonusCount(12), (Counts{1, 1, 1, 1, 1, 3, 3, 1}));
}

TEST_F(BonusStateTest, movesThatAreLeftBecomeLineBonusesAndPoints) {
    start({"R#G", "-#B"}, 20, 12);
    // Fixes which stones are picked, in what order, and whether a line is horizontal or vertical.
    // It has to come before time passes, since the picking happens in `pass()`.
    board->get<RandomGenerator>().initSeed(1);
    pass(OPENING + 0.5);
    EXPECT_EQ(view().stars, (Texts{"2,0", "0,0", "2,1"}));
    // Eight moves are left, but the board has only three stones. Three moves become stars and the
    // other five are paid at once, 500 points each.
    EXPECT_EQ(counter().getValue("scores"), 5 * 500);

    pass(0.6);
    EXPECT_EQ(board->stone(2, 0)->effect(), StoneEffect::VERTICAL);
    EXPECT_EQ(board->stone(0, 0)->effect(), StoneEffect::NONE);
    // Only the first star has landed, so one move is added to the 12. The five that were paid
    // directly are not counted yet.
    EXPECT_EQ(counter().getValue("move_count"), 13);
    pass(1);
    EXPECT_EQ(board->stone(0, 0)->effect(), StoneEffect::HORIZONTAL);
    EXPECT_EQ(board->stone(2, 1)->effect(), StoneEffect::VERTICAL);
    // Just the three stars show a score. The 2500 points paid earlier went to the counter without
    // passing through the view.
    EXPECT_EQ(view().shown, (std::vector<int>{500, 500, 500}));
    EXPECT_EQ(counter().getValue("scores"), 8 * 500);
    EXPECT_EQ(counter().getValue("move_count"), 20);

    // The new bonuses explode together after the last star, and the level ends only when their
    // cascade is over.
    EXPECT_EQ(exploded(), "0,0 2,0 2,1");
    EXPECT_FALSE(hasEnded());
    cascadeCompletes();
    EXPECT_TRUE(hasEnded());
}

TEST_F(BonusStateTest, theBonusesOfTheBoardExplodeFirstAlsoWithoutMovesLeft) {
    start({"RGB"}, 5, 5);
    board->stone(1, 0)->setEffect(StoneEffect::BOMB);
    ColumnData column;
    // The cell counts as a bonus of strength 2, which is why 2,0 is listed twice among the
    // exploded stones below.
    column.cells[board->cell(2, 0)] = 2;
    board->cell(2, 0)->columnData = &column;
    pass(OPENING);

    EXPECT_EQ(timeline().modes, std::vector{CycleMode::END_BONUS});
    EXPECT_EQ(exploded(), "1,0 2,0 2,0");
    const Combination* all = recorded<ExplodeCombinationsAction>(timeline())[0].first->combinations().front();
    EXPECT_TRUE(all->stone()->duplicate);
    EXPECT_EQ(all->effect(), ExplosionEffect::DESTROY_BONUSES);
    EXPECT_FALSE(hasEnded());
    // With no moves left, the end still waits for this cascade.
    cascadeCompletes();
    EXPECT_TRUE(hasEnded());
    EXPECT_EQ(view().stars, Texts{});
}

TEST_F(BonusStateTest, endlessMovesAreNotPaidEndlessly) {
    start({"RGB"}, std::numeric_limits<int>::max(), 0);
    pass(OPENING + 0.5);
    EXPECT_EQ(view().stars.size(), 3u);
    // The moves are cut to 9999 first. Three of them are stars and 9996 are paid; the largest int
    // times 500 would overflow.
    EXPECT_EQ(counter().getValue("scores"), (9999 - 3) * 500);
}

TEST_F(BonusStateTest, waitsForTheMoveThatStillRuns) {
    start({"RGB"}, 1, 0);
    // The opening passes, but no star flies while a cycle runs. Once the cycle is over, the single
    // move gives one star although three stones could take one.
    timeline().isInCycle = true;
    pass(OPENING);
    EXPECT_EQ(view().stars, Texts{});
    timeline().isInCycle = false;
    pass(OPENING);
    EXPECT_EQ(view().stars.size(), 1u);
}

TEST_F(BonusStateTest, nothingFollowsOnceItIsDisposed) {
    start({"RGB"}, 2, 0);
    // Both stars are on their way and neither has landed, so `move_count` is still 0.
    pass(OPENING + 0.3);
    ASSERT_EQ(view().stars.size(), 2u);
    board->get<BonusState>().dispose();
    // Disposing twice is allowed. Afterwards the stars that were flying change no counter, and a
    // completed cascade no longer ends the level.
    board->get<BonusState>().dispose();
    pass(10);
    cascadeCompletes();
    EXPECT_EQ(counter().getValue("move_count"), 0);
    EXPECT_TRUE(timeline().actions.empty());
}

}  // namespace game::match3
