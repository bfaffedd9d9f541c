// The mail, the leaderboard and its rewards, by touches and with the stand-in server.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "dialogs/leaderboard/LeaderboardDialog.h"
#include "dialogs/leaderboard/MenuLeaderboardTab.h"
#include "dialogs/mail/MailDialog.h"
#include "dialogs/map_menu/MapMenuDialog.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "player/social/SocialApi.h"
#include "player/social/mail/MailManager.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/User.h"
#include "services/device/InternetExtension.h"
#include "services/logs/FileLogExtension.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/ui/inspectScreen.h"
#include "widgets/leaderboard/LeaderboardRewardItem.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {
namespace {

using player::LeaderboardTopHelper;
using player::MailManager;
using player::MapMenuDialogParams;
using testing::HasSubstr;
using testing::IsEmpty;

struct MailAndLeaderboardTest : testing::Test {
    void logIn() {
        player::SocialApi::getInstance().login();
        game.tap("StandInDialog.ButtonAccept");
        game.waitUntil("the login has ended", [] {
            return shell::Repository::getInstance()->socNetStatus == shell::SocNetStatus::SyncComplete;
        });
        game.player().seconds(1);
    }
    MapMenuDialog& openMenu(const char* tab) {
        game.dialogs().createWindow(player::MAP_MENU_DIALOG, make<MapMenuDialogParams>(tab));
        game.player().seconds(0.6);
        return dynamic_cast<MapMenuDialog&>(game.waitFor("MAP_MENU_DIALOG"));
    }
    void setConnected(bool isConnected) {
        services::InternetExtension::getInstance()->manualAvaliable = isConnected;
        game.waitUntil("the connector knows", [=] { return net::ApiConnector::getInstance().online() == isConnected; });
    }
    void lookInEveryShape(const std::string& name) {
        for (const int width : {360, 500, 850, 950}) {
            game.resize(width, 640);
            game.player().seconds(1);
            game.picture(fmt::format("{}-{}", name, width));
            EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), IsEmpty()) << name << width;
        }
    }
    bool isEnabled(std::string_view button) { return dynamic_cast<ui::UIElement&>(game.waitFor(button)).enabled(); }
    ui::UIGridScrollController& list() {
        return dynamic_cast<ui::UIGridScrollController&>(game.waitFor("ContainerItems"));
    }
    std::string answer() {
        game.waitFor("UIMessage");
        return game.textAt("UIMessage.tfLabel");
    }
    static int coins() { return player::User::instance().currency().coins; }

    /// Twenty players, of whom ours is the twelfth and has gained three places, and rewards for four places.
    void loadWorldTop() {
        std::string rows;
        const std::string me = shell::Repository::getInstance()->socialUser.userId;
        const auto row = [&](int place) {
            return fmt::format(
                R"({{"socialId": "{}", "user": "Player {}", "position": {}, "totalStars": {}, "avgScore": 21500}})",
                place == 12 ? me : std::to_string(place), place, place, 900 / place);
        };
        for (int place = 1; place <= 20; ++place) {
            rows += (place == 1 ? "" : ",") + row(place);
        }
        server.script(fmt::format(
            R"({{"command": "leaderboard.top", "response": {{"leaderboard": [{}], "userInfo": {}, "positionChanges": 3}}}})",
            rows, row(12)));
        player::User::instance().updateData(*readJson(R"({"leaderboardQuest": {"tasks": [
            {"id": 1, "need": 1, "rewards": [{"name": "coins", "count": 5000}, {"name": "unlimitedLives", "count": 7200}]},
            {"id": 2, "need": 3, "rewards": [{"name": "wand", "count": 2}]}, {"id": 3, "need": 10}, {"id": 4, "need": 50},
            {"id": 5, "need": 5, "rewarded": true}]}})"));
        game.waitUntil("the top is loaded", [] { return LeaderboardTopHelper::getInstance().positionChanges() == 3; });
    }

    /// The reward that is due at the stand-in server: 100 coins.
    Ref<player::LeaderBoardTaskData> offerReward() {
        const auto params = make<player::LeaderboardRewardDialogParams>();
        params->data = std::make_shared<player::LeaderBoardTaskData>(
            player::LeaderBoardTaskData{.id = 3, .need = 10, .rewards = {{"coins", 100}}});
        params->reward = true;
        game.dialogs().createWindow(player::LEADERBOARD_REWARD_DIALOG, params);
        game.player().seconds(0.6);
        return params->data;
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
};

TEST_F(MailAndLeaderboardTest, giftsAreTakenAndRequestsAnswered) {
    logIn();
    ui::switchLanguage(game.player(), "ru");
    openMenu(MapMenuDialogParams::MAIL);
    game.waitFor("mail_3");
    lookInEveryShape("mail");
    EXPECT_FALSE(MailManager::getInstance().hasNewMail());
    EXPECT_THAT(game.textAt("mail_2.tfPlayerName"), HasSubstr("Tom"));
    EXPECT_FALSE(isEnabled("mail_1.ButtonAsk")) << "there is no room for a life";
    EXPECT_GT(game.find("mail_1")->y(), game.find("mail_3")->y()) << "below what can be taken";
    EXPECT_THAT(game.textAt("mail_1.tfAskText"), HasSubstr(services::T::text("shopLife_txtFull")));

    const int before = coins();
    game.tap("mail_2.ButtonAsk");
    EXPECT_FALSE(isEnabled("mail_2.ButtonAsk"));
    game.waitUntilGone("mail_2");
    game.waitUntil("the coins are there", [&] { return coins() == before + 50; });
    game.waitUntil("the list is loaded again", [] { return MailManager::getInstance().list().size() == 2; });

    game.tap("mail_3.ButtonAsk");
    game.tap("StandInDialog.ButtonCancel");
    EXPECT_EQ(answer(), services::T::text("friendsMessage_notSent"));
    game.waitUntil("the button is back", [&] { return isEnabled("mail_3.ButtonAsk"); });
    game.player().seconds(3);
    game.tap("mail_3.ButtonAsk");
    game.tap("StandInDialog.ButtonAccept");
    EXPECT_EQ(answer(), services::T::text("friendsMessage_sent"));
    game.waitUntilGone("mail_3");
}

TEST_F(MailAndLeaderboardTest, aMailboxWithoutAConnectionDoesNotCallItselfEmpty) {
    logIn();
    setConnected(false);
    openMenu(MapMenuDialogParams::MAIL);
    game.waitUntil("it says what is missing", [&] {
        return game.textAt("NoMailBlock.tfNoMail") == services::T::text("mailDialog_txtNoConnection");
    });
}

TEST_F(MailAndLeaderboardTest, theSameListKeepsItsTilesUnderThePlayersFinger) {
    openMenu(MapMenuDialogParams::MAIL);
    const Ref<display::DisplayObject> tile = refTo(&game.waitFor("mail_2"));
    MailManager::getInstance().dispatchEvent(events::Event(MailManager::MAIL_LOAD_COMPLETE));
    EXPECT_EQ(game.find("mail_2"), tile.get());
}

TEST_F(MailAndLeaderboardTest, aListThatArrivesDuringATakeDoesNotOfferTheGiftAgain) {
    openMenu(MapMenuDialogParams::MAIL);
    game.waitFor("mail_2");
    game.player().seconds(0.6);

    // No frame passes from here on, so the server's answer to the take can't arrive.
    dynamic_cast<ui::UIElement&>(game.waitFor("mail_2.ButtonAsk")).triggered();
    MailManager::getInstance().dispatchEvent(events::Event(MailManager::MAIL_LOAD_COMPLETE));
    widgets::RewardEffectsLayer::getInstance().forceComplete();
    EXPECT_EQ(list().tiles().size(), 2) << "of three";
}

TEST_F(MailAndLeaderboardTest, aGiftCanStillBeTakenAfterATapWithoutAConnection) {
    game.dialogs().registerDialog<MailDialog>(player::MAIL_DIALOG);
    game.dialogs().createWindow(player::MAIL_DIALOG);
    game.waitFor("mail_2");
    game.player().seconds(0.6);
    EXPECT_EQ(game.find("mail_1.ButtonAsk")->alpha(), 0.5F);
    const int before = coins();

    setConnected(false);
    game.tap("mail_2.ButtonAsk");
    game.waitFor("ConnectDialog");
    game.dialogs().closeWindow("ConnectDialog");
    setConnected(true);
    game.waitFor("mail_2");
    game.tap("mail_2.ButtonAsk");
    game.waitUntil("the coins are there", [&] { return coins() == before + 50; });
}

TEST_F(MailAndLeaderboardTest, theWorldsTopHasRewardsBetweenItsPlayersAndEachListIsSharedOnce) {
    logIn();
    ui::switchLanguage(game.player(), "ru");
    loadWorldTop();
    MenuLeaderboardTab& tab = *openMenu(MapMenuDialogParams::RATING).getLeaderboardTab();
    lookInEveryShape("world-top");
    EXPECT_TRUE(game.find("ButtonTop_selected") && game.find("RatingLevelBg") && !game.find("PositionDown"));
    EXPECT_EQ(game.textAt("PositionUp.tfPlace"), "+3");
    std::vector<size_t> rewardRows;
    for (size_t i = 0; i < list().tiles().size(); ++i) {
        if (std::dynamic_pointer_cast<widgets::LeaderboardRewardItem>(list().tiles()[i])) {
            rewardRows.push_back(i);
        }
    }
    EXPECT_THAT(rewardRows, testing::ElementsAre(1, 4, 12, 23));
    EXPECT_EQ(tab.getRevardItem()->y(), 80);

    game.tap("PlayerPosition.tfName");
    game.player().seconds(0.4);
    game.picture("world-top-own-row");
    EXPECT_EQ(game.textAt("ContainerItems.tfName_player"), "Player 12");
    game.tap("ButtonInfo");
    game.player().seconds(0.6);
    game.picture("world-top-info");
    EXPECT_FALSE(tab.getButtonInfo()->touchable);

    game.tap("ButtonShare");
    game.tap("StandInDialog.ButtonCancel");
    game.tap("ButtonShare");
    game.tap("StandInDialog.ButtonAccept");
    game.waitUntil("the share is used up", [&] { return !isEnabled("ButtonShare"); });

    game.tap("ButtonFriends");
    game.waitFor("ContainerItems.Place_1");
    game.player().seconds(1);
    game.picture("friends-top");
    EXPECT_TRUE(isEnabled("ButtonShare"));
    EXPECT_EQ(tab.getRevardItem(), nullptr);

    game.tap("MAP_MENU_DIALOG.ButtonMap");
    game.player().seconds(1);
    game.picture("episodes-friends");
    EXPECT_TRUE(game.find("SmallAvatarFriends_2"));
    EXPECT_EQ(LeaderboardTopHelper::getInstance().positionChanges(), 0);
    EXPECT_THAT(services::FileLogExtension::instance().memoryLog(),
                HasSubstr("Interface:Leaderboard:Top players, value: 100"));
}

TEST_F(MailAndLeaderboardTest, thePlayersOwnRowIsMarkedWhetherOrNotTheyAreLoggedIn) {
    const auto expectOwnRow = [this](const char* when) {
        LeaderboardTopHelper::getInstance().resetCache();
        openMenu(MapMenuDialogParams::RATING).getLeaderboardTab()->selectTab(/*top=*/true);
        game.waitUntil("the list is shown", [this] { return list().tiles().size() > 5; });
        game.player().seconds(0.6);
        EXPECT_TRUE(game.find("ContainerItems.tfName_player")) << when;
        game.dialogs().closeAll();
        game.player().seconds(0.6);
    };
    expectOwnRow("before a login");
    logIn();
    expectOwnRow("logged in");
    player::SocialApi::getInstance().logout();
    expectOwnRow("after a logout");
}

TEST_F(MailAndLeaderboardTest, theFriendsTopAsksForALoginAndTheDialogKeepsItsEndInViewWhenTurned) {
    game.dialogs().registerDialog<LeaderboardDialog>(player::LEADERBOARD_DIALOG);
    game.dialogs().createWindow(player::LEADERBOARD_DIALOG);
    game.waitFor("ButtonFbConnect");
    game.player().seconds(0.6);
    game.picture("friends-top-login");
    EXPECT_EQ(game.textAt("PlayerPosition.tfPlace"), "?");
    EXPECT_FALSE(game.find("ButtonShare"));

    loadWorldTop();
    EXPECT_FALSE(game.find("ContainerItems")) << "the other list's answer changes nothing";
    game.tap("ButtonTop");
    EXPECT_FALSE(game.find("ButtonFbConnect"));
    game.player().seconds(0.8);
    game.tap("ButtonInfo");
    game.player().seconds(0.6);
    game.resize(360, 640);
    game.player().seconds(1);
    EXPECT_FLOAT_EQ(list().percentPosition().y, 1);
}

TEST_F(MailAndLeaderboardTest, aRewardWhoseClaimFailsCanBeLeftAndIsThenClaimedAndShared) {
    logIn();
    const int before = coins();
    server.script(R"({"command": "questTask.claimReward", "error": {"code": 7, "message": "no"}})");
    const Ref<player::LeaderBoardTaskData> task = offerReward();
    game.tap("ButtonShare");
    game.waitFor("ButtonBuy");
    game.player().seconds(1);
    game.log.takeErrors();
    game.tap("LEADERBOARD_REWARD_DIALOG.ButtonClose");
    game.waitUntilGone("LEADERBOARD_REWARD_DIALOG", 1);
    EXPECT_FALSE(task->rewarded);
    EXPECT_EQ(coins(), before);

    offerReward();
    game.picture("top-reward");
    game.tap("ButtonShare");
    game.waitFor("StandInDialog");
    EXPECT_EQ(coins(), before + 100) << "the claim comes before the post";
    game.tap("StandInDialog.ButtonCancel");
    game.waitUntilGone("LEADERBOARD_REWARD_DIALOG");
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(MailAndLeaderboardTest, aClaimThatIsGivenUpWithoutAConnectionLeavesTheRewardDue) {
    const Ref<player::LeaderBoardTaskData> task = offerReward();
    setConnected(false);
    game.tap("ButtonBuy");
    game.tap("ConnectDialog.ButtonClose");
    game.waitUntilGone("ConnectDialog");
    game.tap("LEADERBOARD_REWARD_DIALOG.ButtonClose");
    game.waitUntilGone("LEADERBOARD_REWARD_DIALOG", 1);
    EXPECT_FALSE(task->rewarded);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(MailAndLeaderboardTest, aRewardArrivesThoughItsDialogIsClosedDuringTheClaim) {
    const int before = coins();
    server.script(R"({"command": "questTask.claimReward", "delay": 200})");
    offerReward();
    game.tap("ButtonClose");
    EXPECT_TRUE(game.dialogs().isWaitViewVisible());
    game.dialogs().closeAll();
    game.waitUntil("the coins are there", [&] { return coins() == before + 100; });
    game.player().seconds(1);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

}  // namespace
}  // namespace game::dialogs
