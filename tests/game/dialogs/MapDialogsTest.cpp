#include <gmock/gmock.h>

#include "match3/levels/LocationManager.h"
#include "player/config/ScenarioProcessor.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/mapDialogs.h"
#include "player/social/posts/Postings.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/EmptyGame.h"
#include "tests/player/HeadlessPlayer.h"
#include "ui/elements/UICheckBox.h"
#include "ui/elements/UIElement.h"
#include "widgets/social/WallPost.h"
#include "widgets/time/Countdown.h"

namespace game::dialogs {
namespace {

using namespace player;

struct DialogsOnTheMap : testing::Test {
    static auto location(int id) { return match3::LocationManager::getInstance().getLocationById(id); }
    Delegate<void()> counted() {
        return Delegate<void()>::closure(owner.get(), [this] { ++calls; });
    }
    void openLetter() {
        const auto params = make<MailBoxDialogParams>();
        params->mailboxInfo = std::make_shared<MailBoxInfo>(location(1)->mailBox);
        params->location = 1;
        game.dialogs().createWindow(MAILBOX_DIALOG, params);
        game.player().seconds(0.6);
        EXPECT_EQ(game.find("ButtonContinue"), nullptr);
        game.tap(MAILBOX_DIALOG.id);
        game.player().seconds(1);
    }
    void openStory(int level, const std::string& personage = "granny") {
        Value pages = test::json(R"([
            {"level": "9", "trigger": "level_start", "translationId": "location4"},
            {"level": 5, "trigger": "level_complete", "translationId": "location3", "data": {"taskId": "common_ok"}},
            {"level": 5, "trigger": "level_start", "translationId": "location2", "data": {"taskId": 3}},
            {"level": 1, "trigger": "level_start", "translationId": "location1", "data": {}}])");
        for (Value& page : pages.editItems()) {
            page.set("data",
                     Value::map(
                         {{"taskId", page["data"]["taskId"]}, {"title", "title_location1"}, {"personage", personage}}));
        }
        const auto params = make<StorylineWindowParams>();
        params->items = ScenarioProcessor(pages).getStoryLine(1);
        params->level = level;
        params->callback = counted();
        game.dialogs().createWindow(STORYLINE_DIALOG, params);
        game.player().seconds(0.6);
    }

    test::EmptyGame game;
    Ref<Object> owner = make<Object>();
    int calls = 0;
};

TEST_F(DialogsOnTheMap, aMailboxGivesItsGiftsOnceAndSaysSoTheSecondTime) {
    const int coins = User::instance().currency().coins;
    openLetter();
    game.picture("letter-landscape");
    game.resize(360, 640);
    game.player().seconds(1);
    game.picture("letter-portrait");
    game.tap("MailBoxDialog.ButtonContinue");
    game.waitFor("RewardIcon");
    game.waitUntilGone(MAILBOX_DIALOG.id);
    EXPECT_EQ(User::instance().currency().coins, coins + 150);
    EXPECT_TRUE(M3User::instance().findLocation(1)->mailboxRewarded);

    openLetter();
    game.tap("MailBoxDialog.ButtonContinue");
    game.waitFor("AlertDialog");
    EXPECT_EQ(game.find("RewardIcon"), nullptr);
    game.tap("AlertDialog.ButtonExit");
    game.waitUntil("both have closed", [&] { return game.dialogs().checkDialogsEmpty(); });
    EXPECT_EQ(User::instance().currency().coins, coins + 150);
}

TEST_F(DialogsOnTheMap, theStoryOpensOnTheNewestPageThatThePlayerHasReached) {
    openStory(5);
    EXPECT_EQ(game.textAt("tfChapter"), "Page 2");
    EXPECT_EQ(game.textAt("tfTask.tfTask"), "Task 3");
    EXPECT_EQ(game.find("ButtonNext"), nullptr);
    game.tap("ButtonPrev");
    EXPECT_EQ(game.textAt("tfTask.tfTask"), "The road goes on");
    EXPECT_EQ(game.find("ButtonPrev"), nullptr);
    game.tap("ButtonContinue");
    game.waitUntilGone(STORYLINE_DIALOG.id);
    EXPECT_TRUE(M3User::instance().showStoryline);

    openStory(7, "../../secret");
    EXPECT_EQ(game.textAt("tfChapter"), "Page 3");
    auto& text = dynamic_cast<display::TextField&>(*game.find("tfShow"));
    game.tapAt(text.localToGlobal(text.textBounds().center() + Point{text.textBounds().width / 2 + 30, 0}));
    EXPECT_FALSE(dynamic_cast<ui::UICheckBox&>(*game.find("CheckboxShow")).checked());
    game.tap("TouchButtonCheck");
    game.tap("ButtonContinue");
    EXPECT_FALSE(M3User::instance().showStoryline);
    EXPECT_EQ(calls, 2);
    EXPECT_THAT(game.log.takeErrors(), testing::Not(testing::HasSubstr("secret")));
}

TEST_F(DialogsOnTheMap, bonusRewardsFlyOnceBeforeTheOpenerGoesOn) {
    User::instance().updateData(test::json(R"({"bonusRewards": [{"name": "coins", "count": 500}]})"));
    game.dialogs().createWindow(BONUS_LOCATION_COMPLETE_DIALOG,
                                make<LocationCompleteParams>(location(1002), counted()));
    game.tap("PopupCanvas.ButtonClose");
    dynamic_cast<ui::UIElement&>(game.waitFor("ButtonOk")).triggered();
    game.waitFor("RewardIcon");
    EXPECT_EQ(calls, 0);
    game.waitUntilGone(BONUS_LOCATION_COMPLETE_DIALOG.id);
    EXPECT_EQ(calls, 1);
}

TEST_F(DialogsOnTheMap, missingStarsCountUpAndAnOfflinePurchaseLeadsBack) {
    const auto params = make<NoStarsWindowParams>();
    params->curStars = 7;
    params->needStars = 10;
    params->bonusLocation = 1002;
    game.dialogs().createWindow(NO_STARS_DIALOG, params);
    game.waitFor("StarsBlock");
    EXPECT_EQ(game.textAt("tfStarsCount"), "0/10");
    const float tenth = game.find("ClapsProgressBar")->getBounds(game.find("StarsBlock")).width;
    game.player().seconds(1.5);
    EXPECT_EQ(game.textAt("tfStarsCount"), "7/10");
    EXPECT_NEAR(game.find("ClapsProgressBar")->width(), 7 * tenth, 8);
    EXPECT_THAT(game.textAt("tfDescr.tfDescr"), testing::EndsWith("16-30"));

    game.tap("ButtonBuy");
    game.waitUntilGone(NO_STARS_DIALOG.id);
    game.tap("ConnectDialog.ButtonClose");
    game.waitFor(NO_STARS_DIALOG.id);
}

TEST_F(DialogsOnTheMap, aWallPostAnswersOnceAndTakesItsWaitScreenAway) {
    widgets::WallPost post;
    for (int tap = 0; tap < 2; ++tap) {
        post.post(Postings::getQuestPosting(), "test",
                  widgets::WallPost::Callback::closure(owner.get(), [this](bool) { ++calls; }));
    }
    EXPECT_TRUE(game.find("WaitLoader.waitLoaderBack"));
    EXPECT_FALSE(game.find("WaitLoader.turningLoader")) << "only a payment, or a lost level, shows it";
    game.player().seconds(widgets::WallPost::TIMEOUT + 1);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(post.isRunning());
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(DialogsOnTheMap, aCountdownStopsAtZeroAndCallsOnce) {
    game.dialogs().createWindow(LOCATION_COMPLETE_DIALOG, make<LocationCompleteParams>(location(1)));
    auto& text = dynamic_cast<display::TextField&>(game.waitFor("tfCompleted.tfCompleted"));
    const auto countdown = make<widgets::Countdown>(text, TimeUtil::instance().serverTimeMs() + 3500, counted());
    EXPECT_EQ(text.text(), "00:00:03");
    TimeUtil::instance().updateWithServerTimeMs(TimeUtil::instance().serverTimeMs() + 6000);
    game.player().seconds(3);
    EXPECT_EQ(text.text(), "00:00:00");
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace game::dialogs
