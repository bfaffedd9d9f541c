// The dialogs before and after a level. Those about running out of moves are in PrefailDialogTest.cpp.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "dialogs/friends/FriendsListItem.h"
#include "dialogs/friends/FriendsTopPanel.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/social/SocialApi.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/social/SocialPlayer.h"
#include "tests/ui/inspectScreen.h"

namespace game::dialogs {
namespace {

using player::M3Repository;
using player::M3User;
using test::SampleLevelState;
using testing::HasSubstr;

struct CallCounter : Object {
    void count() { ++calls; }
    void countWith(const Ref<Object>& /*param*/) { ++calls; }
    int calls = 0;
};

template <class Params>
ui::DialogWindowScenery& openAndWait(test::EmptyGame& game, shell::DialogKey<Params> key, const Ref<Params>& params) {
    game.dialogs().createWindow(key, params);
    game.waitFor(fmt::format("{}.PopupCanvas", key.id));
    game.waitUntil("the dialog has opened", [&] { return game.dialogs().getWindow(key.id)->opened(); });
    return *game.dialogs().getWindow(key.id);
}

/// Two clicks within one frame, and Back, before the dialog could stop taking touches.
void pressAgainAndAgain(test::EmptyGame& game, std::string_view button) {
    const Ref<ui::UIElement> element = refTo(dynamic_cast<ui::UIElement*>(&game.waitFor(button)));
    element->triggered();
    element->triggered();
    game.dialogs().onEscapeButtonClicked();
}

void setLives(int lives) {
    player::User::instance().updateData(
        Value::map({{"lives", Value::map({{"lives", lives}, {"maxLives", 5}, {"livesRestored", 9e12}})}}));
}

int starsShown(const test::EmptyGame& game) {
    int count = 0;
    for (const char* star : {"Star_1.starAnimation", "Star_2.starAnimation", "Star_3.starAnimation"}) {
        count += game.find(star) != nullptr;
    }
    return count;
}

TEST(LevelStartDialog, aChosenBoosterTakesThePlaceOfTheGoalsAndPlayNeedsALife) {
    test::EmptyGame game;
    M3Repository::getInstance().setBoostersAvailability(Value::map({{"makeSuper", 0}, {"makeIceCream", 0}}));
    M3User::instance().boosters().setCount("makeSuper", 2);
    M3User::instance().boosters().setCount("makeIceCream", 2);
    M3User::instance().findLevel(1)->star = 2;
    const ui::DialogWindowScenery& dialog =
        openAndWait(game, player::GAME_START_DIALOGS.normal, SampleLevelState::get()->startParams());
    EXPECT_EQ(dialog.getContainer("PopupCanvas.ContainerGoalsItems")->numChildren(), 2) << "the moves are no goal";
    EXPECT_TRUE(game.find("Star_2") && !game.find("Star_3"));

    game.tap("LevelBoosterButton_1");
    game.player().seconds(0.5);
    game.picture("start-booster");
    EXPECT_EQ(game.textAt("tfTask"), "Booster");
    EXPECT_THAT(game.textAt("tfBoosterDescr"), HasSubstr("super bonus"));
    EXPECT_FALSE(game.find("ContainerGoalsItems"));
    game.tap("LevelBoosterButton_2");
    EXPECT_THAT(game.textAt("tfBoosterDescr"), Not(HasSubstr("super bonus")));
    game.tap("LevelBoosterButton_2");
    EXPECT_EQ(game.textAt("tfTask"), "Booster") << "the first one is still chosen";
    EXPECT_THAT(game.textAt("tfBoosterDescr"), HasSubstr("super bonus"));
    game.tap("LevelBoosterButton_1");
    EXPECT_EQ(game.textAt("tfTask"), "Your goal");
    EXPECT_TRUE(game.find("ContainerGoalsItems") && !game.find("BoosterInfoBlock"));

    setLives(0);
    game.tap("ButtonPlay_center");
    game.player().seconds(1);
    EXPECT_FALSE(dialog.closed());
    EXPECT_EQ(M3User::instance().lastPlayLevel, 0);
    game.dialogs().closeWindow(player::SHOP_LIFE_DIALOG.id);

    setLives(1);
    M3Repository::getInstance().selectedLevel = "lvl1";
    pressAgainAndAgain(game, "ButtonPlay_center");
    EXPECT_TRUE(test::LevelPlayer(game).waitForBoard());
    EXPECT_EQ(M3User::instance().lastPlayLevel, 1);
    EXPECT_EQ(M3Repository::getInstance().sesionAttempt, 1);
}

TEST(LevelDialogs, onlyTheStartDialogLimitsItsGoals) {
    test::EmptyGame game;
    const auto goal =
        std::make_shared<match3::LevelRequirement>(Value::map({{"type", "stone"}, {"stone", "red"}, {"count", 1200}}));
    const match3::LevelRequirements goals(5, goal);
    const auto start = SampleLevelState::get()->startParams();
    start->requirements = goals;
    const auto& startDialog = openAndWait(game, player::GAME_START_DIALOGS.normal, start);
    EXPECT_EQ(startDialog.getContainer("PopupCanvas.ContainerGoalsItems")->numChildren(), 4);
    EXPECT_EQ(game.textAt("ContainerGoalsItems.tfCount"), "");
    game.dialogs().closeAll();

    const auto all = make<player::GameGoalWindowParams>();
    all->requirements = goals;
    const auto& goalDialog = openAndWait(game, player::GOAL_DIALOG, all);
    game.picture("goals");
    EXPECT_EQ(goalDialog.getContainer("PopupCanvas.ContainerGoalsItems")->numChildren(), 5);
    EXPECT_EQ(game.textAt("ContainerGoalsItems.tfCount"), "1200");
}

TEST(LevelDialogs, thoseThatGoByThemselvesCallBackOnceWhetherTappedOrNot) {
    test::EmptyGame game;
    for (const bool isTapped : {false, true}) {
        const auto level = make<CallCounter>();
        const auto goals = make<player::GameGoalWindowParams>();
        goals->callback = {level.get(), &CallCounter::count};
        const auto celebration = make<player::AnimationDialogParams>();
        celebration->callback1 = {level.get(), &CallCounter::countWith};
        const auto watch = [&](ui::DialogWindowScenery& dialog) {
            if (isTapped) {
                game.tap("PopupCanvas");
            }
            game.player().seconds(0.1);
            EXPECT_EQ(dialog.closed(), isTapped);
            game.player().seconds(3);
            EXPECT_EQ(std::exchange(level->calls, 0), 1);
        };
        watch(openAndWait(game, player::GOAL_DIALOG, goals));
        watch(openAndWait(game, player::GAME_WIN_BOSS_ANIMATION_DIALOG, celebration));

        const auto notice = make<player::LooseLifeWindowParams>();
        notice->dialogLevelLose = player::RETRY_DIALOGS.hard;
        notice->dataLevelLose = SampleLevelState::get()->loseParams();
        openAndWait(game, player::LOOSE_LIFE_DIALOG, notice);
        if (isTapped) {
            game.tap("PopupCanvas");
        }
        game.waitFor("RetryDialogHard", isTapped ? 0.5 : 1.6);
        game.tap("ButtonClose");
        game.player().seconds(2);
        EXPECT_TRUE(game.dialogs().checkDialogsEmpty()) << "the retry dialog was requested twice";
    }
}

TEST(LevelRetryDialog, replaysOrLeavesOnceAndOffersTheLifeShopWithoutALife) {
    test::EmptyGame game;
    const Ref<SampleLevelState> state = SampleLevelState::get();
    openAndWait(game, player::RETRY_DIALOGS.normal, state->loseParams());
    EXPECT_TRUE(game.find("tfDescr.tfDescr") && !game.find("tfDescrGoals.tfDescrGoals"));
    pressAgainAndAgain(game, "ButtonClose");
    game.waitUntilGone("RetryDialog");
    EXPECT_EQ(std::pair(state->finished, state->replayed), std::pair(1, 0));

    state->makeNearMiss();
    setLives(0);
    openAndWait(game, player::RETRY_DIALOGS.normal, state->loseParams());
    EXPECT_TRUE(game.find("tfDescrGoals.tfDescrGoals") && !game.find("tfDescr.tfDescr"));
    display::DisplayObject& retry = game.waitFor("ButtonRetry_center");
    const Rectangle place = retry.getBounds(retry.stage());
    game.tapAt({place.right() - 5, place.center().y});  // under the corner's flowers
    game.player().seconds(1);
    EXPECT_TRUE(game.dialogs().isWindowOpened(player::SHOP_LIFE_DIALOG.id));
    EXPECT_EQ(state->replayed, 0);
    game.dialogs().closeWindow(player::SHOP_LIFE_DIALOG.id);

    setLives(1);
    pressAgainAndAgain(game, "ButtonRetry_center");
    game.waitUntilGone("RetryDialog");
    EXPECT_EQ(std::pair(state->finished, state->replayed), std::pair(1, 1));
}

struct LevelDialogsOnline : testing::Test {
    void logIn() {
        test::SocialPlayer::facebook().script.next("logIn", {});
        player::SocialApi::getInstance().login();
        game.waitUntil("the login has ended",
                       [] { return test::SocialPlayer::status() == shell::SocNetStatus::SyncComplete; });
        game.dialogs().closeAll();
        settle();
    }

    void settle() {
        net::ApiConnector::getInstance().flush();
        game.waitUntil("the server has everything", [] { return net::ApiConnector::getInstance().isIdle(); });
        game.player().seconds(1);
    }

    void win(int stars, int score) {
        game.dialogs().createWindow(player::GAME_WIN_DIALOGS.normal, state->winParams(stars, score));
        game.waitFor("GameWinTemplate.PopupCanvas");
    }

    void scriptTop(const std::vector<int>& scores) {
        const std::vector<std::string> friends = player::SocialApi::getInstance().getAppFriends();
        Value rows = Value::list();
        for (size_t i = 0; i < scores.size(); ++i) {
            rows.append(Value::map({{"socialId", friends.at(i)}, {"scores", scores[i]}}));
        }
        player::LevelTopHelper::getInstance().resetCache();
        server.script(Value::map({{"command", "level.top"}, {"response", Value::map({{"friends", rows}})}}).toText());
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
    Ref<SampleLevelState> state = SampleLevelState::get();
};

TEST_F(LevelDialogsOnline, aWinShowsItsStarsOneByOneAndThenTheFriendWhoWasOvertaken) {
    logIn();
    win(1, 1000);
    game.tap("ButtonClose");
    game.waitUntilGone("GameWinTemplate");
    game.dialogs().closeAll();
    settle();
    state->finished = 0;

    scriptTop({1500, 1200, 900});
    win(3, 1400);
    for (const int stars : {0, 1, 2, 3}) {
        game.player().seconds(stars == 0 ? 0.15 : stars == 1 ? 0.1 : 0.5);
        EXPECT_EQ(starsShown(game), stars);
    }
    const player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    EXPECT_EQ(result.result, "level_won");
    EXPECT_EQ(result.previousStar, 1);
    EXPECT_EQ(result.endedLevel()->star, 3);
    settle();
    game.picture("win-with-friends");
    EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), testing::IsEmpty());
    game.resize(360, 640);
    game.player().seconds(0.3);
    game.picture("win-with-friends-tall");
    EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), testing::IsEmpty());

    pressAgainAndAgain(game, "GameWinTemplate.ButtonClose");
    game.waitFor("BestResultTemplate");
    EXPECT_EQ(game.textAt("LevelLooser.tfLevel"), "1200");
    EXPECT_EQ(state->finished, 0);
    test::SocialPlayer::facebook().script.next("feedShare", {});
    game.player().seconds(0.5);
    pressAgainAndAgain(game, "BestResultTemplate.ButtonShare");
    game.waitUntil("the level is left", [&] { return state->finished > 0; }, 5);
    settle();
    EXPECT_EQ(state->finished, 1);

    // The friend whom this win passes has been posted about today, and the next one down was behind the player before.
    scriptTop({1500, 1420, 900});
    win(3, 1450);
    server.script(R"({"command": "level.end", "error": {"code": 7, "message": "sent twice"}})");
    settle();
    game.tap("ButtonClose");
    settle();
    EXPECT_EQ(state->finished, 2);
}

TEST_F(LevelDialogsOnline, aWinThatTheServerGarblesIsKeptForTheNextSync) {
    server.script(R"({"command": "level.end", "response": {"note": "nothing"}})");
    win(2, 1400);
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("end level data error"));
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
    const player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    ASSERT_TRUE(result.endedLevel() && result.openedLevel);
    EXPECT_EQ(result.endedLevel()->star, 2);
    EXPECT_EQ(result.endedLevel()->completedCnt, 1);
    EXPECT_EQ(result.openedLevel->level, 2);
    EXPECT_GT(net::ApiConnector::getInstance().localChangeCount(), 0);
}

TEST_F(LevelDialogsOnline, aLossThatTheRetryDialogReportsIsCountedOnceAlsoWhenTheReplyIsLost) {
    for (const bool isReplyLost : {false, true}) {
        const int losses = M3User::instance().findLevel(1)->loseStreak;
        const Ref<player::LevelLoseWindowParams> loss = state->loseParams();
        loss->sendEndLevel = true;
        openAndWait(game, player::RETRY_DIALOGS.normal, loss);
        if (isReplyLost) {
            server.script(R"({"command": "level.end", "drop": "reply"})");
        }
        state->finished = 0;
        pressAgainAndAgain(game, "ButtonClose");
        EXPECT_EQ(state->finished, 0);
        game.waitUntilGone("RetryDialog");
        EXPECT_EQ(state->finished, 1);
        EXPECT_EQ(M3User::instance().findLevel(1)->loseStreak, losses + 1);
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
    }
    game.log.takeErrors();
}

TEST(FriendsTopPanel, scrollsToThePlayerAndBuildsOnlyTheEntriesInView) {
    test::EmptyGame game;
    const auto panel = make<FriendsTopPanel>(LevelKind::Normal, 1);
    game.show(panel, {200, 400});
    panel->initFriends();
    std::vector<player::FriendTopData> rows(150, {.socialId = "stranger"});
    rows[10] = {M3Repository::getInstance().socialUser.userId, 500, 11};
    M3Repository::getInstance().eventDispatcher().dispatchEvent(player::LevelTopEvent(rows));

    const auto& list = *panel->getElement<ui::UIGridScrollController>("ContainerItems");
    ASSERT_EQ(list.tiles().size(), 100U);
    EXPECT_EQ(list.currentPosition().y, list.tiles()[7]->tileBounds.y);
    const auto isBuilt = [](const auto& tile) { return dynamic_cast<display::Sprite&>(*tile).numChildren() > 0; };
    EXPECT_LT(std::ranges::count_if(list.tiles(), isBuilt), 15);
    EXPECT_EQ(game.textAt("PlaceDefault.tfPlace"), "11");
    EXPECT_FALSE(game.find("ButtonLifesIcon"));
}

TEST(FriendsListItem, aViewThatIsLentAgainShowsTheNewFriendAndTheirSelection) {
    test::EmptyGame game;
    const auto pool = make<ui::ScrollElementsPool>();
    const auto entryOf = [&](const char* name) {
        const auto entry = make<FriendsListItemAbstract>(
            std::make_shared<shell::SocialUser>(shell::SocialUser{.userId = name, .firstName = name}), nullptr, pool);
        game.show(entry, {100, 100});
        return entry;
    };
    const auto rosa = entryOf("Rosa");
    const auto tom = entryOf("Tom");
    rosa->show();
    const auto* const view = dynamic_cast<FriendsListItem*>(rosa->getRealViewItem());
    game.tap("CheckboxSelect");
    rosa->hide();
    tom->show();
    EXPECT_EQ(tom->getRealViewItem(), view);
    EXPECT_EQ(game.textAt("tfPlayerName"), "Tom");
    EXPECT_FALSE(view->getSelected());
    tom->hide();
    rosa->show();
    EXPECT_TRUE(rosa->getSelected() && view->getSelected());
}

}  // namespace
}  // namespace game::dialogs
