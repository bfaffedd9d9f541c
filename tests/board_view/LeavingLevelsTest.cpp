/*
 * Checks that a level gives back what it took, whether it is left at its end or in the middle of a
 * move. playAndLeave() shows a level, plays it for a given time and destroys it; leftovers() then
 * puts the counts of what remains into one string, which the tests compare with an earlier one.
 * Another test keeps objects of a destroyed level alive and asks the dispatcher whether anything
 * still listens.
 */
#include "board_view/cells/PostersLayer.h"
#include "board_view/input/InteractiveStoneLayer.h"
#include "board_view/panels/PanelFlights.h"
#include "display/tree/TouchEvent.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/InputEvents.h"
#include "match3/board/InteractionController.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/BonusGenerator.h"
#include "match3/mechanics/RuneController.h"
#include "match3/replay/ReplayPlayer.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/BestMove.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleBatches.h"
#include "tests/support/LogLines.h"
#include "tests/support/heap.h"

namespace game::board_view {
namespace {

using match3::LevelPlayer;

class LeavingLevels : public BoardViewTest {
protected:
    /// Makes moves whenever it can, and leaves the level after this time, whatever is going on.
    void playAndLeave(const std::filesystem::path& file, int tenths) {
        {
            // The inner scope ends the level before the last frames below, while the stage and the
            // armatures stay for the next one.
            match3::TestLevel level(match3::readLevel(file));
            show(level);
            make<LevelPlayer>(level, LevelPlayer::Style::GREEDY, 1U)->start();
            // One round is a tenth of a second, so 77 leaves the level after 7.7 seconds, and 0
            // leaves it as soon as the player has started.
            for (int tenth = 0; tenth < tenths; ++tenth) {
                const bool mayMove = level.field().active && !level.get<match3::GameTimeline>().cycleStarted();
                // Without a value, either because the board is busy or because no move was found,
                // the round only lets time pass.
                if (const auto move = mayMove ? match3::findBestMove(level.field()) : std::nullopt) {
                    drag(move->from.x, move->from.y, move->direction);
                }
                player.game().runFrame(0.1);
            }
        }
        // The parameterised test also lets three frames pass before it takes its first count, so
        // both counts are taken after the same pause.
        player.frames(3);
    }

    /// Counts of everything that a level could leave behind.
    std::string leftovers() const {
        return fmt::format("{} figures, {} animated, {} tweens, {} on the stage, {} listening",
                           assets->armatures()->outCount(), scenery->juggler.activeCount(), tween::Tweens::count(),
                           scenery->root()->numChildren(),
                           scenery->stage()->hasEventListener(display::TouchEvent::TOUCH));
    }

    test::LogLines errors;
};

TEST_F(LeavingLevels, tenInARowLeaveNoMoreThanTheSecond) {
    const auto play = [&] { playAndLeave(match3::samplesNamed({"10-super-stone"}).front(), 1500); };
    // The first run may fill stores that are kept for reuse, such as the idle armatures, so the
    // second one gives the measure.
    play();
    play();
    const std::string second = leftovers();
    const int idle = assets->armatures()->idleCount();
    const size_t heap = test::heapInUse();
    for (int level = 3; level <= 10; ++level) {
        play();
    }
    EXPECT_EQ(leftovers(), second);
    // Views use random numbers of their own, so a few more clips may play at once.
    EXPECT_LE(assets->armatures()->idleCount(), idle + 10);
    // Eight more levels may add 256 KiB together, which is 32 KiB for a level on average.
    EXPECT_LE(test::heapInUse(), heap + 256 * 1024);
}

// The dispatcher outlives the level, so a listener that stays registered would hear the next one.
TEST_F(LeavingLevels, whatIsStillHeldOfALevelNoLongerListens) {
    const std::string_view types[] = {
        match3::PosterEvent::REMOVE_POSTER,    match3::M3GameEvent::DEACTIVATE_INTERACTION,
        match3::M3GameEvent::CASCADE_COMPLETE, match3::DragEvent::DRAG,
        match3::M3GameEvent::SCORE_MULTIPLI,   match3::M3GameEvent::APPLY_BOOSTER,
        match3::M3GameEvent::MOVE_END,         match3::M3GameEvent::START_BOOSTER_FINISHED};
    // Both are declared outside the scope so that they outlive the level. As the held objects are
    // not destroyed with it, their listeners can only have gone by being removed.
    Ref<events::EventDispatcher> ed;
    std::vector<Ref<Object>> held;
    {
        match3::TestLevel level(match3::readLevel(match3::sampleLevels().front().parent_path() / "18-runes.json"));
        show(level);
        auto& injector = level.get<context::Injector>();
        // This object is made by hand, so its dependencies are injected by hand too, before
        // initialize() is called.
        const auto replay = make<match3::ReplayPlayer>();
        injector.injectInto(*replay);
        replay->initialize(match3::PlayReplayParams(""));
        ed = injector.get<events::EventDispatcher>();
        held = {injector.get<PostersLayer>(),
                injector.get<InteractiveStoneLayer>(),
                injector.get<PanelFlights>(),
                injector.get<match3::InteractionController>(),
                injector.get<match3::ScoreController>(),
                injector.get<match3::BonusGenerator>(),
                injector.get<match3::RuneController>(),
                replay};
        for (const std::string_view type : types) {
            // Without this check the one after the level would also pass for a type that nobody
            // had ever listened to.
            EXPECT_TRUE(ed->hasEventListener(type)) << type;
        }
    }
    for (const std::string_view type : types) {
        EXPECT_FALSE(ed->hasEventListener(type)) << type;
    }
}

struct LeavingALevel : LeavingLevels, testing::WithParamInterface<match3::SampleBatch> {};

TEST_P(LeavingALevel, inTheMiddleOfAnythingLeavesNothingBehind) {
    match3::forEachSample(GetParam(), [&](const std::filesystem::path& file) {
        player.frames(3);
        const std::string before = leftovers();
        // The moments to choose from lie between the very start and 26 seconds.
        for (const int tenths : match3::shareOfCases(file, 4, std::vector{0, 2, 5, 9, 31, 77, 140, 260})) {
            playAndLeave(file, tenths);
            // A failed assertion leaves only this lambda, so the remaining moments of the same
            // file are skipped.
            ASSERT_EQ(leftovers(), before) << "after " << tenths;
            // An expired pointer shows that nobody holds the wrapper any longer, which the counts
            // alone would not tell.
            ASSERT_TRUE(view.expired());
        }
        EXPECT_EQ(errors.takeErrors(), "");
    });
}

INSTANTIATE_TEST_SUITE_P(, LeavingALevel, match3::sampleBatches());

}  // namespace
}  // namespace game::board_view
