#include <gmock/gmock.h>

#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/offline/InterruptedLevel.h"
#include "player/user/M3User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct InterruptedLevelTest : testing::Test {
    void TearDown() override { EXPECT_EQ(game.log.takeErrors(), ""); }

    void begin(int level) { game.call(make<MethodLevelBegin>(level, 0, false, false, false, 0)); }
    /// Returns what live events have heard of the win.
    std::vector<std::string> restartAndReport() {
        game.restart();
        test::HeardEvents heard(M3Repository::getInstance(), {match3::QuestEvent::LEVEL_WIN_STARS_RECEIVE});
        InterruptedLevel::instance().reportWin();
        game.player().frames(5);
        return heard.take();
    }

    HeadlessPlayer game{{.config = R"({"firstLevelsWithUnlimitedLife": 0})"}};
};

TEST_F(InterruptedLevelTest, costsItsLifeAndTheNextStartKnowsItOnce) {
    begin(1);
    game.restart();
    EXPECT_EQ(M3User::instance().lives().lives(), 4);
    EXPECT_TRUE(InterruptedLevel::instance().takeLostLife());
    EXPECT_FALSE(InterruptedLevel::instance().takeLostLife());
    game.restart();
    EXPECT_FALSE(InterruptedLevel::instance().takeLostLife());
}

TEST_F(InterruptedLevelTest, staysWonIfThePlayerHasSeenTheWin) {
    begin(1);
    InterruptedLevel::instance().rememberWin(1, 900, 1, 0);
    InterruptedLevel::instance().rememberWin(1, 2000, 2, 0);
    EXPECT_THAT(restartAndReport(), ElementsAre(AllOf(HasSubstr("\"winAttempt\":1"), HasSubstr("\"newStars\":2"))));
    EXPECT_EQ(M3User::instance().lives().lives(), 5);
    EXPECT_EQ(M3User::instance().getLevelStar(1), 2);
    EXPECT_EQ(M3User::instance().findLastLevel(), 2);
    EXPECT_FALSE(InterruptedLevel::instance().takeLostLife());

    game.lose(2);
    EXPECT_THAT(restartAndReport(), IsEmpty());
    EXPECT_EQ(M3User::instance().findLastLevel(), 2) << "The win was reported again.";
}

TEST_F(InterruptedLevelTest, aWinThatMakesNoSenseIsDropped) {
    for (const char* win :
         {"5", "{}", R"({"level": -1})", R"({"level": 2147483647, "star": 3})", R"({"level": "x"})"}) {
        M3Repository::getInstance().localDataUtil().updateSavedResponse("level.end#win",
                                                                        Value::map({{"win", json(win)}}));
        restartAndReport();
        EXPECT_EQ(M3User::instance().findLastLevel(), 1) << win;
        game.restart();
        EXPECT_FALSE(InterruptedLevel::instance().hasWin()) << win;
    }
}

}  // namespace
}  // namespace game::player
