// The window is closed, or the process ends, while a level is played.
#include <gmock/gmock.h>

#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "net/ApiConnector.h"
#include "platform/engine/Input.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/sampleEvents.h"

namespace game::app {
namespace {

using player::M3User;
using player::User;

struct ClosedWindowTest : testing::Test {
    /// Starts the first level, which now costs a life when it is left.
    void openLevel() {
        context::AppContext::get<player::M3GameConfig>().firstLevelsWithUnlimitedLife = 0;
        level.open(1);
        lives = M3User::instance().lives().lives();
    }
    void pressClose() {
        game.player().game().input().close();
        game.player().frames();
    }
    /// Whether the program has ended, or does within a second.
    bool hasEnded() {
        struct Patience : engine::Component {
            void update() override {
                if (++frames == 60) {
                    engine::Engine::current().quit();
                }
            }
            int frames = 0;
        };
        const auto patience = make<Patience>();
        game.player().game().add(patience);
        game.player().game().run();
        return patience->frames < 60;
    }
    void startAgain() {
        game.quitAndStartAgain();
        game.waitUntil("the game has started again", [] {
            return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted;
        });
        game.player().seconds(1);
    }
    std::string shownText() {
        return game.find("PopupCanvas.tfText.tfText") ? game.textAt("PopupCanvas.tfText.tfText") : "";
    }

    test::EmptyGame game;
    test::LevelPlayer level{game};
    int lives = 0;
};

TEST_F(ClosedWindowTest, theExitButtonOfTheMapsMenuEndsTheGameToo) {
    game.dialogs().createWindow(player::MAP_MENU_DIALOG);
    game.tap("MAP_MENU_DIALOG.ButtonExit");
    EXPECT_TRUE(hasEnded());
}

TEST_F(ClosedWindowTest, outsideOfALevelEndsTheGame) {
    pressClose();
    EXPECT_TRUE(hasEnded());
}

TEST_F(ClosedWindowTest, inALevelAsksFirstAsTheExitDoes) {
    openLevel();
    pressClose();
    game.player().seconds(1);
    game.picture("closed-window");
    game.tap("PopupCanvas.ButtonContinue");
    game.player().seconds(1);
    EXPECT_TRUE(test::LevelPlayer::isBoardReady());

    pressClose();
    game.tap("PopupCanvas.ButtonExit");
    EXPECT_TRUE(hasEnded());
    startAgain();
    EXPECT_EQ(M3User::instance().lives().lives(), lives - 1);
    EXPECT_EQ(game.dialogs().currentWindow(), nullptr);
}

TEST_F(ClosedWindowTest, inALevelAsksAlsoWhileAnotherDialogIsOpen) {
    openLevel();
    player::openDialog(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>("wand"));
    game.waitFor("PopupCanvas.ButtonBuy");
    pressClose();
    game.player().seconds(1);
    game.picture("closed-window-over-a-shop");
    EXPECT_TRUE(game.find("PopupCanvas.ButtonExit"));
}

TEST_F(ClosedWindowTest, pressedTwiceInALevelEndsTheGameAndTheNextStartSaysWhatThatCost) {
    openLevel();
    pressClose();
    pressClose();
    EXPECT_TRUE(hasEnded());
    startAgain();
    EXPECT_EQ(M3User::instance().lives().lives(), lives - 1);
    EXPECT_EQ(shownText(), "The game was closed in the middle of a level, and you have lost a life.");
    game.picture("interrupted-level");
    startAgain();
    EXPECT_EQ(game.dialogs().currentWindow(), nullptr);
}

TEST_F(ClosedWindowTest, duringTheCelebrationOfAWinLosesNothing) {
    openLevel();
    while (!level.playToTheEnd()) {
        level.open(1);
    }
    EXPECT_EQ(player::M3LocalLevelsProcessor::instance().findLevel(1)["completed"], 0)
        << "The dialog is still to come.";
    startAgain();
    EXPECT_EQ(M3User::instance().lives().lives(), lives);
    EXPECT_EQ(M3User::instance().findLastLevel(), 2);
    EXPECT_GT(M3User::instance().getLevelStar(1), 0);
    EXPECT_EQ(game.dialogs().currentWindow(), nullptr);
}

TEST_F(ClosedWindowTest, atAnyStepOfACelebrationTheWinCountsOnceForEventsAndTheBank) {
    constexpr int FIRST_LEVEL = 19;
    const auto counted = [](const char* event) {
        const Ref<player::UserGameEvent> run = User::instance().events().getEvent(event);
        return run ? run->countCurrent() : -1;
    };
    for (int number = 1; number < FIRST_LEVEL; ++number) {
        net::ApiConnector::getInstance().call(player::Methods::makeLevelEnd(number, 1000, 1, true, 0, 0, 0));
    }
    game.waitUntil("the levels are won", [] { return net::ApiConnector::getInstance().isIdle(); });
    startAgain();
    test::runEvent("e_piggy_bank");
    game.waitUntil("the events run", [&] { return counted("e_star_hunt") == 0 && counted("e_piggy_bank") == 0; });

    int next = FIRST_LEVEL;
    for (const char* step : {match3::M3GameEvent::BONUS_STATE_START, match3::M3GameEvent::LEVEL_COMPLETE}) {
        SCOPED_TRACE(step);
        const int coins = counted("e_piggy_bank");
        const int stars = counted("e_star_hunt");
        level.open(next);
        level.state()->getCounter()->setCounterValue("scores", 1'000'000);
        player::M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(step));
        if (step == match3::M3GameEvent::LEVEL_COMPLETE) {
            game.waitUntil("the bank has its coins", [&] {
                return counted("e_piggy_bank") > coins && net::ApiConnector::getInstance().isIdle();
            });
            EXPECT_FALSE(game.dialogs().isWindowOpened(player::PIGGY_BANK_PROGRESS_DIALOG.id)) << "without a store";
        }
        startAgain();
        EXPECT_EQ(M3User::instance().findLastLevel(), ++next);
        EXPECT_EQ(counted("e_star_hunt"), stars + 3);
        EXPECT_GE(counted("e_piggy_bank"), coins + 80);
        EXPECT_LE(counted("e_piggy_bank"), coins + 160);
    }
}

}  // namespace
}  // namespace game::app
