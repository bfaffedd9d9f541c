#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/engine/Device.h"
#include "player/notifications/M3NotificationsModule.h"
#include "player/notifications/NotificationsManager.h"
#include "player/notifications/StandInPushService.h"
#include "player/offline/UserLocalTimestamp.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/config/PlatformInfo.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/time/TimeZone.h"

namespace game::player {
namespace {

using shell::BasePreloaderEvent;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

constexpr int LIVES_ID = M3NotificationsModule::LIVES_ID;

struct NotificationsManagerTest : testing::Test {
    void start() {
        NotificationsManager::getInstance().initialize();
        game.player().seconds(0.2);
    }
    void tell(const char* what) {
        shell::AppStage::getInstance().dispatchEvent(events::Event(what));
        game.player().seconds(0.2);
    }
    const std::vector<engine::Notification>& pending() { return game.player().game().device().notifications(); }

    /// The local date and time at which a notification is due, to the minute; empty when there is none.
    std::string dueTime(int id) {
        const auto found = std::ranges::find(pending(), id, &engine::Notification::id);
        if (found == pending().end()) {
            return "";
        }
        const double due = TimeUtil::localTime() + 1000.0 * static_cast<double>(found->delaySeconds);
        return UserLocalTimestamp::getMysqlDateTimeFromTimestamp(due).substr(0, 16);
    }
    static void setLifeCount(int lives) {
        M3User::instance().lives().parse(Value::map({{"lives", lives}, {"maxLives", 5}}));
    }

    test::TimeZone zone{"UTC"};
    test::HeadlessPlayer game{{.config = R"({"restoreDelaySec": 1800})"}};
};

TEST_F(NotificationsManagerTest, remindersCountFromTheLastReturnAndNeverComeAtNight) {
    start();
    EXPECT_EQ(pending().size(), 49U);
    EXPECT_EQ(dueTime(1), "2021-03-06 12:00");
    EXPECT_EQ(dueTime(15), "2021-03-21 12:00");
    EXPECT_EQ(dueTime(49), "2021-05-28 12:00");

    game.skipTime(11.5 * 3600);
    tell(BasePreloaderEvent::ON_RETURN_TO_GAME);
    EXPECT_EQ(pending().size(), 49U);
    EXPECT_EQ(dueTime(1), "2021-03-07 10:00");

    game.skipTime(4 * 3600);
    tell(BasePreloaderEvent::ON_RETURN_TO_GAME);
    EXPECT_EQ(dueTime(1), "2021-03-07 10:00");
}

TEST_F(NotificationsManagerTest, aPlayerWithoutLivesHearsOfThemAtMostTwiceADay) {
    start();
    setLifeCount(1);
    tell(BasePreloaderEvent::ON_PAUSE);
    EXPECT_EQ(dueTime(LIVES_ID), "");

    setLifeCount(0);
    for (const char* expected : {"2021-03-05 14:30", "2021-03-05 17:30", "", "", "2021-03-06 10:00"}) {
        tell(BasePreloaderEvent::ON_RETURN_TO_GAME);
        tell(BasePreloaderEvent::ON_FOCUS_LOST);
        tell(BasePreloaderEvent::ON_PAUSE);
        EXPECT_EQ(dueTime(LIVES_ID), expected);
        game.skipTime(3 * 3600);
    }
}

TEST_F(NotificationsManagerTest, aScreenThatLoadsBehindAnotherWindowLeavesTheLivesAnnounced) {
    start();
    setLifeCount(0);
    game.player().game().input().setFocused(false);
    tell(BasePreloaderEvent::ON_FOCUS_LOST);
    start();  // as after each load
    EXPECT_EQ(dueTime(LIVES_ID), "2021-03-05 14:30");
}

TEST_F(NotificationsManagerTest, theSwitchCancelsAllAndIsRemembered) {
    start();
    setLifeCount(0);
    tell(BasePreloaderEvent::ON_PAUSE);
    NotificationsManager::getInstance().setEnabled(false);
    EXPECT_THAT(pending(), IsEmpty());

    game.restart();
    start();
    EXPECT_THAT(pending(), IsEmpty());
    NotificationsManager::getInstance().setEnabled(true);
    game.player().seconds(0.2);
    EXPECT_EQ(pending().size(), 49U);
}

TEST_F(NotificationsManagerTest, theConsolesTestsReplaceTheRealOnes) {
    start();
    setLifeCount(0);
    NotificationsManager::getInstance().setFromConsole("wemiss", 60);
    tell(BasePreloaderEvent::ON_PAUSE);
    EXPECT_EQ(pending().size(), 3U);
    EXPECT_EQ(dueTime(3), "2021-03-05 12:03");
}

struct PushRegistrationTest : testing::Test {
    void registerOn(const char* platform) {
        shell::PlatformInfo::setSocialPlatform(platform);
        NotificationsManager::getInstance().registerForRemoteNotifications(PushRegistration::Callback::closure(
            owner.get(), [this](const std::string& token) { tokens.push_back(token); }));
    }

    test::HeadlessPlayer game;
    StandInPushService& service = context::AppContext::get<StandInPushService>();
    Ref<Object> owner = make<Object>();
    std::vector<std::string> tokens;
};

TEST_F(PushRegistrationTest, anAnnouncedTokenArrivesOnceAndIsNotLogged) {
    registerOn("APPSTORE");
    service.deliverToken("secret-0");
    registerOn("GP");
    service.deliverToken("secret-1");
    service.deliverToken("secret-2");
    EXPECT_THAT(tokens, ElementsAre("secret-1"));
    EXPECT_THAT(game.log.lines, testing::Contains(StartsWith("Received Registration Token")));
    EXPECT_THAT(game.log.lines, testing::Each(testing::Not(HasSubstr("secret"))));
}

TEST_F(PushRegistrationTest, aRegistrationIdIsAskedForUntilItComesOrTheServiceFails) {
    registerOn("AM");
    game.player().frames(3);
    service.failure = "broken";
    game.player().frames(2);
    service.failure = "";
    service.deliverToken("late");
    game.player().frames(2);
    EXPECT_THAT(tokens, IsEmpty());

    registerOn("AM");
    EXPECT_THAT(tokens, ElementsAre("late"));

    service.deliverToken("");
    registerOn("AM");
    game.player().frames(3);
    service.deliverToken("polled");
    game.player().frames(3);
    EXPECT_THAT(tokens, ElementsAre("late", "polled"));
}

}  // namespace
}  // namespace game::player
