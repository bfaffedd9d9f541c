/*
 * These tests feed JSON into the player's record and check what the User singleton then answers. A
 * whole record goes in through M3Repository::setUser, a server reply through User::updateData, and
 * the two treat absent keys and deferred updates differently. Each test starts its own
 * HeadlessPlayer before it touches the singletons, and the options given there supply the starting
 * record, start parameters and config.
 */
#include <gmock/gmock.h>

#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/billing/BillingAction.h"
#include "player/config/RemoteConfigController.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(UserTest, theShopsProfileFollowsThePlayersUnlessItIsGiven) {
    HeadlessPlayer game;
    const User& user = User::instance();
    // An empty record gives defaults: the type becomes 1 and the account counts as linked.
    M3Repository::getInstance().setUser(json("{}"));
    EXPECT_EQ(user.shopProfileType(), 1);
    EXPECT_TRUE(user.hasLinkedAccount);

    // No shop values are given, so the shop takes group 3 and type 222 from the player's own. A
    // whale is not counted as payed, so one answer can't stand in for the other.
    M3Repository::getInstance().setUser(json(R"({"profileType": 222, "profileGroup": 3})"));
    EXPECT_EQ(user.shopProfileGroup(), 3);
    EXPECT_TRUE(user.isWhale());
    EXPECT_FALSE(user.isPayed());

    // Now the two types differ. Without an argument isPayed looks at the shop's 211, and with
    // false it looks at the player's own 41, which is active but not payed.
    M3Repository::getInstance().setUser(json(R"({"profileType": 41, "shopProfileType": 211})"));
    EXPECT_TRUE(user.isPayed());
    EXPECT_FALSE(user.isPayed(false));
    EXPECT_TRUE(user.isActiveNotPayed(false));
}

TEST(UserTest, aReplyChangesOnlyWhatItNamesButReadsTheCurrencyWhole) {
    HeadlessPlayer game({.user = R"({"currency": {"coins": 1, "stars": 2}, "customName": "Ann", "lastLogin": 9,
                                     "hasLinkedAccount": true})"});
    User& user = User::instance();
    test::HeardEvents events(M3Repository::getInstance(), {UserEvent::USER_UPDATED, UserEvent::PROFILE_TYPE_CHANGED,
                                                           UserEvent::SHOP_PROFILE_TYPE_CHANGED});

    // The currency is replaced as a whole: stars is absent from the reply and drops from 2 to 0,
    // while the name and last login stay. Type 1 is what the player already had and a shop type of
    // 0 changes nothing, so only the general event is heard.
    user.updateData(json(R"({"currency": {"coins": 5}, "profileType": 1, "shopProfileType": 0})"));
    EXPECT_EQ(user.getUserValue("coins"), 5);
    EXPECT_EQ(user.getUserValue("stars"), 0);
    EXPECT_EQ(user.customName(), "Ann");
    EXPECT_EQ(user.lastLogin, 9);
    EXPECT_TRUE(user.hasLinkedAccount);
    EXPECT_THAT(events.take(), ElementsAre("userUpdated"));

    // Both types change here. The shop's event comes first and userUpdated last, when both types
    // have been announced.
    user.updateData(json(R"({"profileType": 211, "shopProfileType": 31, "billingAction": {"actionId": 4}})"));
    EXPECT_THAT(events.take(), ElementsAre("shopProfileTypeChanged", "profileTypeChanged", "userUpdated"));
    EXPECT_EQ(user.billingAction()->actionId(), 4);
    // The removal wins over a new action in the same reply, and its key counts even with null as
    // the value. The action can still be asked afterwards and has the id 0.
    user.updateData(json(R"({"billingAction": {"actionId": 5}, "removeBillingAction": null})"));
    EXPECT_EQ(user.billingAction()->actionId(), 0);
}

TEST(UserTest, deferredUpdatesWaitInAReplyButNotInAWholeRecord) {
    HeadlessPlayer game;
    User& user = User::instance();
    user.updateData(json(R"({"updates": {"currency": {"coins": 77}}})"));
    EXPECT_NE(user.currency().coins, 77);
    // Until this call the update is only stored. Applying it also writes the coins to
    // LocalUserProcessor, so both places must agree on 77.
    user.updateUserIfNeed();
    EXPECT_EQ(user.currency().coins, 77);
    EXPECT_EQ(LocalUserProcessor::instance().getCurrency()["coins"], 77);

    // A whole record applies its own updates at once and after its other entries, so 88 replaces 1
    // and nothing is left waiting.
    M3Repository::getInstance().setUser(json(R"({"currency": {"coins": 1}, "updates": {"currency": {"coins": 88}}})"));
    EXPECT_EQ(user.currency().coins, 88);
    EXPECT_TRUE(user.deferredUpdate().isNull());
}

TEST(UserTest, anEntryOfTheWrongKindIsLoggedAndTheOthersAreRead) {
    HeadlessPlayer game;
    // A number stands where currency should be an object, and an object where events should be a
    // list. In levels the bare 3 adds no stars, and lives is read although it follows the bad
    // entries.
    M3Repository::getInstance().setUser(
        json(R"({"currency": 5, "events": {}, "levels": [3, {"level": 2, "star": 1}], "lives": {"lives": 4}})"));
    EXPECT_THAT(game.log.takeErrors(), testing::AllOf(HasSubstr("\"currency\""), HasSubstr("\"events\"")));
    EXPECT_EQ(User::instance().getUserValue("lives"), 4);
    EXPECT_EQ(M3User::instance().starsCount(), 1);
}

TEST(UserTest, valuesAreAskedOfTheModulesFirst) {
    HeadlessPlayer game({.user = R"({"boosters": {"wand": 2, "bonusMoves": 6}, "currency": {"invites": 4}})"});
    // The record holds 6 bonusMoves among the boosters, yet the answer is 0, so a stored booster
    // isn't simply passed on. maxLives and lastLevel come from defaults, and an unknown name gives
    // 0.
    const std::pair<const char*, int> cases[] = {{"wand", 2},      {"bonusMoves", 0}, {"maxLives", 5},
                                                 {"lastLevel", 1}, {"invites", 4},    {"nothing", 0}};
    for (const auto& [name, value] : cases) {
        EXPECT_EQ(User::instance().getUserValue(name), value) << name;
    }
}

TEST(UserTest, videosAreForNonPayersUnlessARemoteFlagNamesThePlayersGroup) {
    HeadlessPlayer game({.startParameters = R"({"userId": "7", "advideoBanner": true})", .config = R"({"testAB": 2})"});
    User& user = User::instance();
    EXPECT_TRUE(user.canSeeVideoAdv());
    EXPECT_FALSE(user.canSeePrefailVideoAdv());

    user.updateProfileType(211);
    // Type 211 is a payer, so the flag decides. The player is in group 2: flag 1 names another
    // group, 2 names this one, and 0 lets the player in without naming a group.
    for (const auto& [flag, allowed] : {std::pair(-1, false), {1, false}, {2, true}, {0, true}}) {
        RemoteConfigController::getInstance().emulateRemoteFlag(RemoteConfigController::VIDEO_ADS, flag);
        EXPECT_EQ(user.canSeeVideoAdv(), allowed) << flag;
    }
}

TEST(UserTutorialTest, changesAreSentOnceAndSurviveARestart) {
    HeadlessPlayer game;
    net::ApiConnector& connector = net::ApiConnector::getInstance();
    // The connector is asked before the frames run, because they let the call go out. Without them
    // a call from one save would still be found after the next.
    const auto sends = [&] {
        User::instance().tutorial().params.saveData();
        const bool sent = connector.hasMethod("user.setTutorialParams", false);
        game.player().frames(5);
        return sent;
    };
    UserTutorialParams& params = User::instance().tutorial().params;
    params.updateCompleted("map", false);
    EXPECT_TRUE(sends());  // the entry is new
    params.updateActivated("map", false);
    // A new entry already has activated as false, so writing false again is no change and nothing
    // is sent.
    EXPECT_FALSE(sends());
    params.updateActivated("map", true);
    EXPECT_TRUE(sends());

    game.restart();
    // The reply carries only the step, so the list of steps must come from what was kept over the
    // restart. The singleton is asked again because params was taken before it.
    User::instance().updateData(json(R"({"tutorial": {"step": 3}})"));
    EXPECT_EQ(User::instance().tutorial().step, 3);
    EXPECT_EQ(User::instance().tutorial().params.paramsObject(),
              json(R"({"steps": [{"tutorialType": "map", "completed": false, "activated": true}]})"));
}

}  // namespace
}  // namespace game::player
