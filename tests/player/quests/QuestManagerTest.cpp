#include <gtest/gtest.h>

#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/quests/QuestManager.h"
#include "player/quests/UserQuest.h"
#include "player/user/M3User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using match3::QuestEvent;
using test::json;

class QuestManagerTest : public testing::Test {
protected:
    static void tell(const char* type, const Value& data) {
        M3Repository::getInstance().dispatchEvent(QuestEvent(type, data));
    }
    static std::vector<int> counts() {
        std::vector<int> result;
        for (const Ref<QuestData>& task : M3User::instance().quest()->tasks()) {
            result.push_back(task->count());
        }
        return result;
    }

    test::HeadlessPlayer game{{.user = R"({"quest": {"tasks": [{"id": 1, "type": "InviteQuest", "need": 2},
        {"id": 2, "type": "LineQuest", "count": 1, "need": 12}, {"id": 3, "type": "LevelQuest", "need": 2}]}})"}};
    Ref<match3::LevelCounter> level = make<match3::LevelCounter>();
};

TEST_F(QuestManagerTest, TheGamesOwnManagerIsDisabled) {
    QuestManager& quests = QuestManager::getInstance();
    quests.initialize();
    level->setCounterValue("effect_vertical", 50);
    tell(QuestEvent::PROGRESS_FIELD, level);
    EXPECT_EQ(counts(), (std::vector{0, 1, 0}));
    EXPECT_FALSE(quests.getSocialQuestCallbacks("InviteQuest"));
}

TEST_F(QuestManagerTest, CountsMovesLevelsAndSocialActions) {
    const auto quests = make<QuestManager>(true);
    quests->initialize();
    test::HeardEvents completed(M3Repository::getInstance(), {QuestEvent::COMPLETED});
    for (const int lines : {4, 9}) {
        level->setCounterValue("effect_vertical", lines);
        tell(QuestEvent::PROGRESS_FIELD, level);
    }
    game.win(1);
    tell(QuestEvent::OPEN_LEVEL, {});
    EXPECT_EQ(counts(), (std::vector{0, 10, 1}));
    ASSERT_EQ(quests->getPostLevelItems().size(), 2U);
    EXPECT_EQ(quests->getPostLevelItems().front()->retrieveData(), json(R"({"id": 2, "count": 10})"));
    EXPECT_EQ(quests->getPostLevelItems().size(), 1U);

    game.win(2);
    const auto nextLevel = make<match3::LevelCounter>();
    nextLevel->setCounterValue("effect_horizontal", 5);
    tell(QuestEvent::PROGRESS_FIELD, nextLevel);
    tell(QuestEvent::PROGRESS_FIELD, nextLevel);
    EXPECT_EQ(counts(), (std::vector{0, 12, 2}));
    EXPECT_EQ(completed.take().size(), 1U) << "only the task that a move has completed is announced";
    EXPECT_TRUE(quests->isShowQuestArrow() && !quests->progressAndShowed());

    for (int i = 0; i < 3; ++i) {
        tell(QuestEvent::PROGRESS_SOCIAL, "InviteQuest");
    }
    EXPECT_EQ(counts(), (std::vector{2, 12, 2}));
    EXPECT_TRUE(!quests->isShowQuestArrow() && quests->progressAndShowed());
}

TEST(LevelQuests, TheEndOfALevelLeavesNothingToReport) {
    test::HeadlessPlayer game({.user = R"({"quest": {"tasks": [{"id": 1, "type": "RedQuest", "need": 9}]}})",
                               .addPorts = [](context::AppContext& context) { context.add<QuestManager>(true); }});
    QuestManager& quests = QuestManager::getInstance();
    quests.initialize();
    M3User::instance().quest()->tasks().front()->addCount(4);
    ASSERT_EQ(quests.getPostLevelItems().size(), 1U);
    game.lose(1);
    EXPECT_TRUE(quests.getPostLevelItems().empty());
}

TEST(UserQuest, KeepsItsLocalCountsWhileTheTasksStayTheSame) {
    test::LogLines log;
    UserQuest quest;
    quest.parse(json(R"({"added": "2021-03-05", "rewards": "[{\"name\": \"paw\", \"count\": 2}]",
                         "tasks": [{"id": 1, "need": 9}, null]})"));
    EXPECT_EQ(quest.reward(), (Reward{"paw", 2}));
    const std::optional<int64_t> added = quest.added();
    quest.tasks().front()->addCount(5);

    quest.parse(json(R"({"added": "yesterday", "tasks": [{"id": 1, "count": 2, "need": 9}]})"));
    EXPECT_EQ(quest.tasks().front()->count(), 5);
    EXPECT_EQ(quest.added(), added);
    EXPECT_NE(log.takeErrors().find("UserQuest parce added: "), std::string::npos);

    quest.parse(json(R"({"added": "2021-03-05 01:00:02", "tasks": [{"id": 7, "count": 12, "need": 9}]})"));
    EXPECT_EQ(quest.tasks().front()->count(), 9);
    EXPECT_EQ(quest.added(), *added + 3602);
}

TEST(SocialQuests, FindTheirTasks) {
    InviteInstallQuest invites(json(R"({"tasks": [{"id": 1, "completed": true, "rewarded": true},
                                                  {"id": 2, "invitedFriends": [17, "x"]}]})"));
    invites.parse({});
    EXPECT_EQ(invites.getFirstUnrewardedTask()->invitedFriends, (std::vector<std::string>{"17", "x"}));
    EXPECT_TRUE(!invites.completed() && InviteInstallQuest().completed());

    const LeaderboardQuest places(json(R"({"tasks": [{"id": 1, "need": 3}, {"id": 2, "need": 3}]})"));
    EXPECT_EQ(places.getTaskByNeed(3)->id, 2);
    EXPECT_TRUE(places.getTaskById(1) && !places.getTaskById(3));
}

}  // namespace

}  // namespace game::player
