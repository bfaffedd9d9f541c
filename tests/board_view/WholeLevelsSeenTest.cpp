/*
 * Plays whole sample levels by touches on a visible board, then repeats them without views and
 * compares the two cycle by cycle. A Diary listens to the dispatcher of its level and keeps the
 * drags by frame number together with a text of the state after each cascade. A second Diary takes
 * over those drags and queues the same swaps in the same frames of its own timeline. The runs
 * advance in different time steps, so it is the timeline's frame number that ties them together.
 */
#include <map>

#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/BestMove.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleBatches.h"
#include "tests/support/LogLines.h"

namespace game::board_view {
namespace {

using match3::Direction;
using match3::GameTimeline;
using match3::LevelPlayer;
using match3::TestLevel;

/// Records a level: its drags with their frames, and the whole state after each cycle.
class Diary : public Object {
public:
    explicit Diary(TestLevel& level) : _level(level) {}

    void construct() override {
        events::EventDispatcher& ed = _level.get<events::EventDispatcher>();
        ed.addEventListener(match3::DragEvent::DRAG, {this, &Diary::onDrag}, false, 1);
        ed.addEventListener(match3::M3GameEvent::CASCADE_COMPLETE, {this, &Diary::note});
        ed.addEventListener(match3::M3GameEvent::LEVEL_COMPLETE, {this, &Diary::onEnd});
        ed.addEventListener(match3::M3GameEvent::LEVEL_FAIL, {this, &Diary::onEnd});
    }

    /// Repeats the drags of another diary in the same frames.
    void follow(const Diary& other) {
        // The drags are copied, and the hook then hands them out frame by frame. This has to
        // happen before the level's first frame, or early drags would be missed.
        _drags = other._drags;
        _level.get<GameTimeline>().beforeFrame = {this, &Diary::dragAgain};
    }

    std::vector<std::string> pages;
    bool isOver = false;

private:
    // Holds a position and not a stone, because the other level has stones of its own.
    struct Drag {
        match3::Position from;
        const Direction* direction;
    };

    void onDrag(match3::DragEvent& drag) {
        _drags.emplace(_level.get<GameTimeline>().currentFrame(),
                       Drag{{drag.stone->posX(), drag.stone->posY()}, drag.direction});
    }

    void dragAgain(int frame) {
        // The range is empty in a frame without drags. Drags of the same frame keep the order in
        // which they were recorded.
        for (auto [drag, end] = _drags.equal_range(frame); drag != end; ++drag) {
            const auto& [from, direction] = drag->second;
            _level.get<GameTimeline>().addAction(
                make<match3::SwapAction>(_level.field().getStone(from.x, from.y), direction), 0);
        }
    }

    void note(events::Event& event) {
        std::string page = event.type() + "\n";
        for (const match3::GameStone* stone : _level.table().selectStones(match3::selectors::ALL)) {
            page += stone->debugInfoString();
        }
        // The number is drawn from a copy, which reveals the state of the generator without moving
        // it on. Drawing from the original would change the game that is being recorded.
        match3::MathRandomStone next = _level.get<match3::RandomGenerator>().seedRandom;
        pages.push_back(fmt::format("{}\n{}\n{}", page, _level.field().getCounter()->toString(), next.nextInt(1000)));
    }

    void onEnd(events::Event& event) {
        // The last state becomes a page as well, before the flag ends the loops that play.
        note(event);
        isOver = true;
    }

    TestLevel& _level;
    std::multimap<int, Drag> _drags;
};

class WholeLevelsSeen : public BoardViewTest, public testing::WithParamInterface<match3::SampleBatch> {
protected:
    /// Every third move is made at once, while the stones of the one before still fall. With PICTURES set, the game is
    /// saved as a numbered series of pictures.
    void playByTouches(TestLevel& level, const Diary& diary, const std::string& name) {
        constexpr double FRAME = 0.1;
        // At 0.1 seconds a frame this allows 600 seconds of play; a level that is not over by then
        // fails the test.
        constexpr int LONGEST = 6000;  // frames
        constexpr int FRAMES_PER_PICTURE = 13;
        int moves = 0;
        for (int frame = 0; !diary.isOver && frame < LONGEST; ++frame) {
            // While a cycle runs, a move is allowed only if the count of moves is a multiple of
            // three and the frame one of eight. With 3 moves made, frame 16 may drag into the
            // falling stones; with 4 moves made it waits for the cycle to end.
            const bool waits = level.get<GameTimeline>().cycleStarted() && (moves % 3 != 0 || frame % 8 != 0);
            if (frame % FRAMES_PER_PICTURE == 0) {
                picture(fmt::format("{}-{:04}", name, frame));
            }
            if (level.field().active && !waits) {
                // The result counts as 1 or 0, so a board without a move leaves the count as it
                // was.
                moves += dragBestMove(level.field());
            }
            player.game().runFrame(FRAME);
        }
    }

    bool dragBestMove(match3::GameField& field) {
        const std::optional<match3::BestMove> move = match3::findBestMove(field);
        if (move) {
            drag(move->from.x, move->from.y, move->direction);
        }
        return move.has_value();
    }

    test::LogLines errors;
};

TEST_P(WholeLevelsSeen, arePlayedByTouchesAsTheyAreWithoutAPicture) {
    match3::forEachSample(GetParam(), [&](const std::filesystem::path& file) {
        TestLevel seen(match3::readLevel(file));
        FieldWrapper& board = show(seen);
        board.resize(Rectangle{155, 10, 640, 620}, {950, 640});
        // The preview runs before the diary is made and the level player starts, so it does not
        // enter the recorded pages.
        if (board.needLevelPreview()) {
            board.centerFieldOnLastCamera();
            board.startLevelPreview();
            player.seconds(3);
        }
        const auto seenDiary = make<Diary>(seen);
        make<LevelPlayer>(seen, LevelPlayer::Style::GREEDY, 1U)->start();
        playByTouches(seen, *seenDiary, file.stem().string());
        picture(file.stem().string());
        ASSERT_TRUE(seenDiary->isOver) << file;

        TestLevel unseen(match3::readLevel(file));
        const auto unseenDiary = make<Diary>(unseen);
        unseenDiary->follow(*seenDiary);
        make<LevelPlayer>(unseen, LevelPlayer::Style::GREEDY, 1U)->start();
        for (int quarter = 0; !unseenDiary->isOver && quarter < 4000; ++quarter) {
            // The timeline and the tweens are advanced by hand, in steps of 0.25 instead of 0.1
            // seconds. 4000 steps allow 1000 seconds.
            unseen.get<GameTimeline>().advanceTime(0.25F);
            tween::Tweens::advance(0.25);
        }

        ASSERT_GT(seenDiary->pages.size(), 3U);
        for (size_t page = 0; page < seenDiary->pages.size(); ++page) {
            // Must come before the comparison, which would otherwise read past the end if the
            // second run had fewer cycles.
            ASSERT_LT(page, unseenDiary->pages.size());
            ASSERT_EQ(seenDiary->pages[page], unseenDiary->pages[page]) << file << ", cycle " << page;
        }
        EXPECT_EQ(errors.takeErrors(), "");
    });
}

INSTANTIATE_TEST_SUITE_P(, WholeLevelsSeen, match3::sampleBatches());

}  // namespace
}  // namespace game::board_view
