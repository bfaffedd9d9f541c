// What the stand-in server offers, and when.
#include <gmock/gmock.h>

#include <chrono>
#include <map>

#include "player/billing/BillingAction.h"
#include "player/billing/RewardEvent.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/RewardCommands.h"
#include "player/commands/SessionCommands.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/SocialCommands.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/social/mail/MailManager.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using namespace std::chrono_literals;
using player::M3User;
using player::User;

struct OffersTest : testing::Test {
    void startOn(const std::string& date) {
        server.script(R"({"today": ")" + date + R"("})");
        if (game) {
            game->restart();
        } else {
            game.emplace(server.url(), OnlineGame::Options());
        }
    }
    static std::string sale() {
        const Ref<player::BillingAction>& action = User::instance().billingAction();
        return action->actionId() > 0 ? action->actionType() : "";
    }
    /// As the game does after each payment.
    void askForOffers() { game->call(make<player::MethodUserGetCustomParams>(std::vector<std::string>())); }

    /// Returns the item that a player who comes back was given; empty for none.
    std::string takePresent() {
        if (!M3User::instance().specialOffer()->hasOffer()) {
            return "";
        }
        const std::string item = M3User::instance().specialOffer()->data().front()->item();
        const Value reply = game->call(make<player::MethodBillingUseSpecialOffer>(item));
        User::instance().updateData(reply["response"]);
        return item;
    }

    StandInProcess server;
    std::optional<OnlineGame> game;
};

TEST_F(OffersTest, salesFollowTheCalendarAndEndWhenTheirPackIsBought) {
    startOn("2027-03-02");
    game->winUpTo(8);
    EXPECT_EQ(sale(), "");
    game->winUpTo(9);

    struct Case {
        std::chrono::year_month_day date;
        const char* sale;
        const char* bought = nullptr;
    };
    std::chrono::sys_days today = 2027y / 3 / 2;
    for (const Case& row : {Case{2027y / 3 / 2, "FirstPayment"},
                            {2027y / 3 / 10, ""},
                            {2027y / 3 / 13, "FirstPayment", "new_payer_promotion"},
                            {2027y / 3 / 14, ""},
                            {2027y / 3 / 20, "Universal"},
                            {2027y / 3 / 28, "Easter"},
                            {2027y / 4 / 24, "LongtimeNoPayment"},
                            {2027y / 7 / 2, "IndependenceDay"},
                            {2027y / 10 / 31, "Halloween"},
                            {2027y / 11 / 25, "ThanksgivingDay"},
                            {2027y / 12 / 25, "Christmas"},
                            {2028y / 1 / 1, "NewYear", "sale_pack"},
                            {2028y / 1 / 2, ""},
                            {2028y / 2 / 14, "StValentinesDay"}}) {
        game->passDays(static_cast<double>((std::chrono::sys_days(row.date) - today).count()));
        today = row.date;
        askForOffers();
        EXPECT_EQ(sale(), row.sale) << today.time_since_epoch().count();
        if (row.bought) {
            game->call(make<player::MethodBillingVerificatePurchase>(row.bought, row.sale, "1", "USD"));
        }
    }
    EXPECT_TRUE(User::instance().isPayed());
}

TEST_F(OffersTest, anEventRunsDownOverTheDaysAndIsAnnouncedOnce) {
    const auto events = []() -> player::GameEventsManager& { return User::instance().events(); };
    startOn("2027-03-09");  // a Tuesday
    game->winUpTo(40);
    game->waitUntil("the events run", [&] { return events().getEvent("e_lucky_clover") != nullptr; });
    game->settle();
    std::map<std::string, int64_t> ends;
    for (const Ref<player::UserGameEvent>& event : events().getActiveEvents()) {
        ends[event->name()] = event->endTime();
    }
    while (events().takeUnannounced()) {
    }
    startOn("2027-03-10");
    game->settle();
    EXPECT_EQ(events().getEvent("e_piggy_bank")->endTime(), ends["e_piggy_bank"]);
    EXPECT_EQ(events().getEvent("e_lucky_clover")->endTime(), ends["e_lucky_clover"]);
    for (Ref<player::UserGameEvent> event; (event = events().takeUnannounced());) {
        EXPECT_FALSE(ends.contains(event->name())) << event->name() << " is announced again";
    }
}

TEST_F(OffersTest, whoComesBackAfterDaysGetsOnePresentAndNoSaleBesideIt) {
    startOn("2027-03-26");  // Easter's sale runs until the 31st
    game->winUpTo(10);
    EXPECT_EQ(sale(), "Easter");
    startOn("2027-03-29");
    EXPECT_EQ(sale(), "");
    EXPECT_EQ(takePresent(), "comeback_lives");
    EXPECT_TRUE(M3User::instance().lives().hasUnlimitedLife());
    EXPECT_EQ(sale(), "Easter");
    game->restart();
    EXPECT_FALSE(M3User::instance().specialOffer()->hasOffer());
}

TEST_F(OffersTest, whoComesBackBeforeTheConnectionIsThereGetsThePresentToo) {
    startOn("2027-03-26");
    game->winUpTo(10);
    game->setConnected(false);
    startOn("2027-04-03");
    game->passDays(8);
    player::DailyBonusHelper::getInstance().check();  // notes the login, as the map does
    game->settle();
    game->restart();
    EXPECT_EQ(takePresent(), "comeback_gift");
}

TEST_F(OffersTest, chestsLieAheadOfThePlayerAndLookLikeTheSeason) {
    startOn("2027-10-27");
    game->winUpTo(21);
    const auto levels = [] {
        std::vector<int> list;
        for (const Ref<player::RewardEvent>& chest : M3User::instance().chests().data()) {
            list.push_back(chest->level());
        }
        return list;
    };
    EXPECT_TRUE(M3User::instance().chests().isHalloween());
    EXPECT_THAT(levels(), testing::ElementsAre(24, 27, 30));
    game->passDays(4);
    EXPECT_FALSE(M3User::instance().chests().available());
    game->winUpTo(23);
    EXPECT_FALSE(M3User::instance().chests().available()) << "there is a pause between two events";
    game->passDays(4);
    game->winUpTo(24);
    EXPECT_TRUE(M3User::instance().chests().isRegular());
    EXPECT_THAT(levels(), testing::ElementsAre(28, 31, 34));
}

TEST_F(OffersTest, aChestThatWasWonWaitsForThePlayerAfterItsEvent) {
    startOn("2027-03-02");
    game->winUpTo(21);  // chests on 24, 27 and 30
    game->winUpTo(23);
    game->setConnected(false);
    game->play(24, 1);
    EXPECT_EQ(M3User::instance().chests().getRewardsCanClaim().size(), 1U) << "offline";
    startOn("2027-03-20");
    game->settle();
    game->restart();
    game->play(25, 1);
    game->play(26, 1);
    game->play(27, 1);
    const auto claimable = [] { return M3User::instance().chests().getRewardsCanClaim(); };
    ASSERT_EQ(claimable().size(), 1U);
    EXPECT_EQ(claimable().front()->level(), 24);
    EXPECT_EQ(M3User::instance().chests().data().size(), 1U) << "the others were missed";
    game->call(make<player::MethodBillingUseSpecialOffer>(claimable().front()->itemInfo()->nameItem()));
    game->restart();
    EXPECT_TRUE(claimable().empty());
    EXPECT_TRUE(M3User::instance().chests().available()) << "the next event";
}

TEST_F(OffersTest, friendsWhoJoinAreFollowedByGiftsAndTheMakersThankAPlayerOnce) {
    startOn("2027-05-03");
    game->winUpTo(19);
    const int coins = User::instance().currency().coins;
    EXPECT_TRUE(M3User::instance().adminRewards().empty());
    player::LocalSyncProcessor::instance().setLocalChanged(true);
    const Value kept = game->call(make<player::MethodUserGet>());
    EXPECT_EQ(kept["response"]["adminRewards"].size(), 2U) << "while the server lacks the latest win";
    for (const char* start : {"after the win", "after a session that didn't reach the map"}) {
        game->restart();
        EXPECT_EQ(M3User::instance().adminRewards().size(), 2U) << start;
        EXPECT_EQ(User::instance().currency().coins, coins + 200) << start;
    }
    M3User::instance().clearAdminRewards();  // as their dialog does
    player::M3LocalUserModule::instance().clearAdminRewards();
    game->restart();
    EXPECT_TRUE(M3User::instance().adminRewards().empty());

    std::vector<std::string> gifts;
    for (const Ref<player::MailData>& mail : player::MailManager::getInstance().list()) {
        if (mail->messageKey == "invite_reward") {
            gifts.push_back(mail->giftType);
            game->call(make<player::MethodMailTake>(mail->mailId, mail->friendId, mail->friendDbId));
        }
    }
    EXPECT_THAT(gifts, testing::UnorderedElementsAre("wand", "unlimitedLives", "paw"));
    game->restart();
    EXPECT_TRUE(M3User::instance().lives().hasUnlimitedLife());
    EXPECT_EQ(player::MailManager::getInstance().list().size(), 3U) << "those of the beginning";
}

TEST_F(OffersTest, rewardsThatWereTakenAreNotOfferedAgainAfterAStartWithoutAConnection) {
    constexpr int FIRST_TEN = 3;  // the reward for a place among ten, which everybody gets
    startOn("2027-05-03");
    game->winUpTo(16);
    game->restart();
    const auto friends = [] { return M3User::instance().inviteInstallQuest()->getFirstUnrewardedTask(); };
    const auto place = [] {
        const Ref<player::LeaderboardQuest>& quest = M3User::instance().leaderboardQuest();
        return quest ? quest->getTaskById(FIRST_TEN) : nullptr;
    };
    ASSERT_TRUE(friends() && friends()->completed);
    ASSERT_TRUE(place() && place()->completed && !place()->rewarded);
    game->call(make<player::MethodQuestClaimReward>("invite_install"));
    game->call(make<player::MethodQuestTaskClaimReward>(FIRST_TEN));

    game->setConnected(false);
    game->restart();
    game->settle();
    EXPECT_FALSE(friends());
    EXPECT_FALSE(place() && !place()->rewarded);
    game->restart();
    EXPECT_TRUE(place() && place()->rewarded);
}

}  // namespace
}  // namespace game::test
