/*
 * Checks which dialogs a visit to the map asks for and in what order, along with single decisions
 * such as the story page, the way to the farm and the mailbox hint. The tests set up progress and
 * user data on a MapGame, then call the dialog helper directly instead of entering the map screen,
 * and compare the requests recorded. The JSON constants are sent through updateUser to make
 * offers, sales and chests due or to clear them. Visits and levels leave marks behind, so the
 * order of the steps within a test is part of what it checks.
 */
#include <gmock/gmock.h>

#include "match3/levels/LocationManager.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/billing/RewardEvent.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/tasks/TasksManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/level/afterLevel.h"
#include "screens/map/StateDialogsHelper.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {

namespace {

using screens::StateDialogsHelper;
using Ids = std::vector<std::string>;

// Clears what the constants below switch on, so that one visit's offers don't reach the next.
constexpr const char* NOTHING_DUE =
    R"({"specialOffer": [], "chests": null, "billingAction": null, "leaderboardQuest": {}})";
constexpr const char* SALE = R"({"billingAction": {"actionId": 1, "itemId": "c_coins_1", "actionType": "Easter"}})";
// Level 40 lies beyond any level played here, so this chest can't be claimed and can only lead to
// an invitation.
constexpr const char* CHEST_EVENT = R"({"chests": {"actionId": 1, "actionType": "RegularChest", "items": [
    {"level": 40, "itemId": "b_paw_1"}]}})";
// Two chests can be claimed and one is out of reach, so exactly two reward dialogs are expected.
constexpr const char* TWO_CHESTS_REACHED = R"({"chests": {"actionId": 1, "actionType": "RegularChest", "items": [
    {"level": 2, "itemId": "b_paw_1", "canClaimReward": true}, {"level": 3, "itemId": "b_paw_1", "canClaimReward": true},
    {"level": 40, "itemId": "b_paw_1"}]}})";
// Not every entry gets a dialog: of these four, the first visit shows one and a visit after a
// level shows two.
constexpr const char* OFFERS = R"({"specialOffer": [{"actionType": "Gift"}, {"actionType": "ComebackOffer"},
    {"actionType": "Level1000Completed"}, {"actionType": "Gift"}]})";

// Drops older requests, so the result holds only those of this visit. The start dialog's delay is
// removed afterwards, or its timer could still add a request to a later visit.
Ids dialogsOfVisit(MapGame& game, int location, bool isFast = false) {
    game.takeRequests();
    StateDialogsHelper& helper = StateDialogsHelper::getInstance();
    helper.showDialogs({match3::LocationManager::getInstance().getLocationById(location), isFast});
    helper.levelStarter().removeStartDialogDelay();
    return game.takeRequests();
}

TEST(MapDialogs, theFirstVisitHasItsOwnOrderAndWaitsForAVisitWithoutHurry) {
    MapGame game;
    game.openStore();
    game.winLevels(1, 9);
    player::M3User::instance().showStoryline = false;
    for (const char* const change : {OFFERS, SALE, TWO_CHESTS_REACHED}) {
        game.updateUser(change);
    }
    // A hurried visit shows nothing and also doesn't use up the first visit: the next call still
    // gets the full list. The one after it is empty, although the user's data hasn't changed.
    EXPECT_EQ(dialogsOfVisit(game, 1, true), Ids{});
    EXPECT_EQ(dialogsOfVisit(game, 1), (Ids{"DailyBonusTemplate", "WelcomeBackTemplate", "WinterSaleTemplate",
                                            "GetEventTemplate", "GetEventTemplate"}));
    EXPECT_TRUE(game.paramsOf(player::WELCOME_BACK_DIALOG)->action->isSpecialOffer());
    EXPECT_EQ(dialogsOfVisit(game, 1), Ids{});
}

TEST(MapDialogs, afterALevel) {
    // One row of the table: the level to play, the location visited afterwards, the user changes
    // applied in between and the dialogs expected in order. Zero stars mean a loss.
    struct Visit {
        const char* what;
        int level;  // all before it are won
        int stars;
        int location;
        std::vector<const char*> changes;
        Ids dialogs;
    };
    // All rows share one game and build on each other, so levels must not go down. A repeated
    // level is a replay only if an earlier row won it: 5 and 15 are, while 12 is lost both times.
    const Visit visits[] = {
        {"a plain win", 3, 1, 1, {}, {}},
        {"an invitation comes when nothing else does", 4, 1, 1, {CHEST_EVENT}, {"EventCallTemplate"}},
        {"and not after a booster", 5, 1, 1, {CHEST_EVENT}, {"BoostersUnlockTemplate"}},
        {"a replay unlocks no booster", 5, 2, 1, {}, {}},
        {"gifts end with that of the chest", 6, 1, 1, {OFFERS}, {"WelcomeBackTemplate", "WelcomeBackTemplate"}},
        {"chests before boosters",
         8,
         1,
         1,
         {TWO_CHESTS_REACHED},
         {"GetEventTemplate", "GetEventTemplate", "BoostersUnlockTemplate"}},
        {"no sale after an early loss", 9, 0, 1, {SALE, R"({"currency": {"coins": 0}})"}, {}},
        {"a sale after a loss without coins",
         12,
         0,
         1,
         {SALE, R"({"currency": {"coins": 0}})"},
         {"WinterSaleTemplate"}},
        {"no sale for the rich", 12, 0, 1, {SALE, R"({"currency": {"coins": 100000}})"}, {}},
        {"the location between gifts and chests",
         15,
         1,
         1,
         {OFFERS, TWO_CHESTS_REACHED},
         {"WelcomeBackTemplate", "WelcomeBackTemplate", "LocationCompleteTemplate", "GetEventTemplate",
          "GetEventTemplate"}},
        {"a replay of its last level doesn't celebrate it again", 15, 2, 1, {}, {}},
        {"a location is also celebrated on the next one", 30, 1, 3, {}, {"LocationCompleteTemplate"}},
    };
    MapGame game;
    game.openStore();
    player::M3User& user = player::M3User::instance();
    // Sets the limit between the rows with 0 coins, where the sale may come, and the one with
    // 100,000, where it may not.
    game.config().availableActionMinCoins = 100;
    // Uses up the first visit, whose own set of dialogs would otherwise mix into the first row.
    dialogsOfVisit(game, 1);
    for (const Visit& visit : visits) {
        // Wins what lies between the progress so far and the row's level. For a replay the start
        // is already past the end, so nothing is added: after level 5 is won, its replay asks for
        // levels up to 4.
        game.winLevels(user.findLastLevel(), visit.level - 1);
        game.play(visit.level, visit.stars);
        user.showStoryline = false;
        // The clearing must come before the row's changes, or it would wipe them out again.
        game.updateUser(NOTHING_DUE);
        for (const char* const change : visit.changes) {
            game.updateUser(change);
        }
        EXPECT_EQ(dialogsOfVisit(game, visit.location), visit.dialogs) << visit.what;
    }
    // The last row visits location 3, yet the dialog celebrates location 2, to which level 30
    // belongs.
    EXPECT_EQ(game.paramsOf(player::LOCATION_COMPLETE_DIALOG)->location->location, 2);
    EXPECT_TRUE(StateDialogsHelper::getInstance().leaveMapState());
    // The parameters are those of the latest request, here the second of two chests, so the flag
    // for the last one is set.
    EXPECT_TRUE(game.paramsOf(player::GET_EVENT_DIALOG)->isLast);
    EXPECT_TRUE(game.paramsOf(player::GET_EVENT_DIALOG)->reward->canClaimReward());  // until its dialog has claimed it
    EXPECT_EQ(game.paramsOf(player::BOOSTERS_UNLOCK_DIALOG)->boosterName, "makeSuper");
    EXPECT_EQ(game.paramsOf(player::BOOSTERS_UNLOCK_DIALOG)->count, 3);
}

TEST(MapDialogs, aWinLeadsToTheFarmOnlyForATaskThatCanBePaidAndPastNoReward) {
    constexpr int LEVEL = 17;
    // Declared before the game, which needs its address, and so destroyed after it.
    const StandInProcess server;
    MapGame game(server.url());
    game.winLevels(1, LEVEL - 1);
    player::M3User::instance().showStoryline = false;
    game.play(LEVEL, 1);
    game.updateUser(NOTHING_DUE);
    EXPECT_FALSE(StateDialogsHelper::userHaveStarsForMeta()) << "no task has begun";
    // The task starts only some time after this call, hence the wait for the way to open.
    player::User::instance().tasks().checkStart();
    game.waitUntil("the way leads to the farm", [] { return screens::metaStateOpen(LEVEL); }, 5);
    EXPECT_FALSE(screens::metaStateOpen(200101)) << "an event's level leads to its next one";
    // A running event with a reward closes the way again, though the level and the task are the
    // same as before.
    runEvent("e_red_harvest", 10'000);
    EXPECT_FALSE(screens::metaStateOpen(LEVEL)) << "the reward is given on the map";
}

TEST(MapDialogs, aStoryIsToldBeforeALocationsFirstAttemptAndAfterFirstWins) {
    MapGame game;
    // After level 2 is won, both its completion text and the start text of level 3 fit. The checks
    // below expect the completion text to come first.
    game.config().storyTexts = player::ScenarioProcessor(*readJson(
        R"([{"level": 1, "trigger": "level_start", "translationId": "welcome"}, {"level": 2, "trigger": "level_start", "translationId": "next"},
            {"level": 2, "trigger": "level_complete", "translationId": "done"}, {"level": 3, "trigger": "level_start", "translationId": "late"}])"));
    // An empty string stands for no story at all, as the helper then returns no parameters.
    const auto page = [] {
        const auto params = StateDialogsHelper::storyline(match3::LocationManager::getInstance().getLocationById(1));
        return params ? params->storylineItem->text : "";
    };
    EXPECT_EQ(page(), "welcome");
    // The loss counts as the first attempt, so the welcome isn't told again. The win after it
    // moves on to the start text of level 2.
    game.play(1, 0);
    EXPECT_EQ(page(), "");
    game.play(1, 1);
    EXPECT_EQ(page(), "next");
    game.play(2, 1);
    EXPECT_EQ(page(), "done");
    // Level 2 was won before, so a better result tells neither its own text again nor that of
    // level 3.
    game.play(2, 3);
    EXPECT_EQ(page(), "");
}

TEST(MapDialogs, onlyTheFirstMailboxHasAHintAndOnlyOnceItCanBeOpened) {
    MapGame game;
    StateDialogsHelper& helper = StateDialogsHelper::getInstance();
    game.winLevels(1, 9, 3);
    EXPECT_FALSE(helper.tutorialMailbox(9));
    // With levels 10 to 30 won as well, the mailbox at 10 gets its hint, while the one at 30 gets
    // none although its level is won too.
    game.winLevels(10, 30, 3);
    EXPECT_TRUE(helper.tutorialMailbox(10));
    EXPECT_FALSE(helper.tutorialMailbox(30));
    // Progress stays the same between the two questions about level 10, so only this mark can turn
    // the answer to false.
    helper.mailTutorShowed();
    EXPECT_FALSE(helper.tutorialMailbox(10));
}

}  // namespace

}  // namespace game::test
