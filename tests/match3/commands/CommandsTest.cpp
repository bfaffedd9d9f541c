/*
 * Checks how commands end or resume a level and how hint events reach the view. Commands are built
 * by the board's injector, and their outcome is read from dispatched events, the field's active
 * flag and the log. For a lost level, Host holds back the server's answer until the test calls it,
 * which splits the command into a part before the reply and one after.
 */
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/commands/ContinueGameCommand.h"
#include "match3/commands/GameLoseCommand.h"
#include "match3/commands/LevelHost.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Json.h"
#include "platform/util/Cc.h"
#include "tests/match3/RunningBoard.h"
#include "tests/match3/TestLevel.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

class Host : public LevelHost {
public:
    // The answer is stored, not called, so a test can look at what happened before the reply and
    // then send one of its own.
    void endLevel(const Value& result, const Answer& onAnswer) override {
        sent = result;
        answer = onAnswer;
    }
    void updateLevel(const Value& ended, std::string_view result) override {
        updates.push_back(fmt::format("{} {}", result, ended["star"].toInt()));
    }

    Value sent;
    Answer answer;
    std::vector<std::string> updates;
};

template <class Command>
void run(TestBoard& board) {
    board.get<context::Injector>().build<Command>()->execute();
}

// The integer each event carries is appended to heard, which is captured by reference and so must
// outlive the last dispatch of this type.
void listen(TestBoard& board, const char* type, std::vector<int>& heard) {
    board.get<events::EventDispatcher>().addEventListener(
        type, events::Listener::closure(&board.field(), [&](events::Event& e) { heard.push_back(e.data().toInt()); }));
}

}  // namespace

TEST(GameLoseCommand, goesOnToTheDialogWhateverTheServerSays) {
    struct Case {
        const char* reply;
        std::vector<std::string> updates;
    };
    // With "ended" in the response, its star count 2 gives the single update "level_failed 2". The
    // other two replies give no update and leave an error as the last log line, yet the completion
    // event still comes once.
    for (const Case& test : {Case{R"({"response": {"ended": {"star": 2}}})", {"level_failed 2"}},
                             Case{R"({"response": {}})", {}}, Case{R"({"error": 1})", {}}}) {
        SCOPED_TRACE(test.reply);
        const test::LogLines log;
        // The singleton mapping makes the command and the cast below share one Host.
        RunningBoard board({"RGB"}, [](context::Injector& injector) { injector.map<LevelHost>().toSingleton<Host>(); });
        board.get<FieldBuilderDO>().level = 12;
        std::vector<int> completed;
        listen(board, M3GameEvent::LOSE_COMMAND_COMPLETE, completed);
        run<GameLoseCommand>(board);

        Host& host = static_cast<Host&>(board.get<LevelHost>());
        EXPECT_EQ(host.sent["lv"].toInt(), 12);
        EXPECT_EQ(host.sent["loseAttempts"].toInt(), 1) << "it was no near miss";
        EXPECT_TRUE(completed.empty()) << "not before the answer";
        host.answer(*readJson(test.reply));
        EXPECT_EQ(host.updates, test.updates);
        EXPECT_EQ(Console::instance().lines().back().level == Console::Level::Error, test.updates.empty());
        EXPECT_EQ(completed.size(), 1u);
    }
}

TEST(ContinueGameCommand, givesTheBoardBackWhenItIsAtRest) {
    const test::LogLines log;
    RunningBoard board({"RGR", "GRB"});
    board.get<InteractionController>().lock("DEFAULT");
    run<ContinueGameCommand>(board);
    EXPECT_TRUE(board.field().active);

    board.get<InteractionController>().lock("DEFAULT");
    // A running cycle makes the command wait: the field stays inactive until settle() has brought
    // the board to rest.
    board.timeline().startCycle(CycleMode::USER_MOVE);
    run<ContinueGameCommand>(board);
    EXPECT_FALSE(board.field().active);
    board.settle();
    EXPECT_TRUE(board.field().active);
}

TEST(ContinueGameCommand, doesNotLeaveThePlayerBeforeABoardWithoutMoves) {
    const test::LogLines log;
    // Three different colours in one row leave no swap that could make a match.
    RunningBoard board({"RGB"});
    board.timeline().tutorial = false;
    std::vector<int> failures;
    listen(board, M3GameEvent::LEVEL_FAIL, failures);
    run<ContinueGameCommand>(board);
    board.play(100);
    EXPECT_THAT(failures, ElementsAre(static_cast<int>(LevelStatus::NO_POSSIBLE_MOVE)));
}

TEST(InteractionCommand, unlocksFriendsOnlyWithTheUsualDelay) {
    class Hints : public Object {
    public:
        void unlock(const UnlockHintsAction& action) { unlocked.emplace_back(action.delay, action.friendsToo); }
        std::vector<std::pair<double, bool>> unlocked;
    };
    const test::LogLines log;
    DataSources data;
    data.levelSize = {3, 3, 3, 3};
    TestLevel level(data);
    const auto hints = make<Hints>();
    level.get<BoardViews>().add(hints.get(), &Hints::unlock);
    // Data of 2 becomes the delay and leaves friends out; without data the delay is 5 and friends
    // are unlocked too.
    level.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::UNLOCK_HINTS, false, false, 2));
    level.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::UNLOCK_HINTS));
    EXPECT_THAT(hints->unlocked, ElementsAre(std::pair(2.0, false), std::pair(5.0, true)));
}

}  // namespace game::match3
