// Interrupts what the map does, with real dialogs, a server and a store, and checks that the game goes on.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstdlib>

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialView.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/checkoutToLocation.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/Walker.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {

namespace {

// The test casts the numbers 0 to 4 to these values, so their order decides which activity meets
// which interruption, and WAYS has to match their count.
enum class Interruption { OtherState, Neighbour, SameMap, Restart, OtherAccount };

// Something that the map can be busy with. The function only sets it going. The test lets the time
// pass, so that it can stop at a chosen moment.
struct MapActivity {
    const char* name;
    double seconds;  ///< about how long it takes
    std::function<void(MapGame&)> begin;
};

// Holds back the next purchase, so that an interruption can fall between the tap and the store's
// answer. Has to be called before the tap that buys.
void delayTheStore() {
    dynamic_cast<player::StandInStore&>(player::MobileBillingApi::getInstance().store())
        .script.next("purchase", {.delay = 1});
}

/// Comes back to the first map from a won level, with the mailbox's hint due.
void winUntilTheMailboxHint(MapGame& game) {
    // Two activities use this hint in the same game, so what is left of an earlier one is
    // cancelled first.
    screens::StateDialogsHelper::getInstance().mailTutorCancel();
    game.play(14, 3);
    // Set after the level is played, because play() updates the user from the server's replies.
    player::M3User::instance().findLocation(1)->mailboxRewarded = false;
    game.enter(1);
    game.waitUntil("the hint is shown",
                   [] { return !flow::TutorialView::getInstance().viewBlocker().targets().empty(); });
}

/// Each begins on the quiet map of the second location.
const MapActivity MAP_ACTIVITIES[] = {
    {"slide", 2, [](MapGame&) { screens::checkoutToLocation(1); }},
    {"curtain", 2, [](MapGame&) { screens::checkoutToLocation(2); }},
    {"pull", 3,
     [](MapGame& game) {
         // Drags from 560 up to 100 and keeps the finger down. interrupt() lifts it only after the
         // interruption, so the map is left while it is being pulled.
         game.map().camera().scrollMapToLevel(16);
         game.player().press({480, 560});
         game.player().moveMouse({480, 100});
     }},
    {"starFlights", 7,
     [](MapGame& game) {
         // The win leaves a result behind, and the entry that follows shows its stars flying.
         game.play(player::M3User::instance().findLastLevelOnLocation(2), 1);
         game.enter(2);
     }},
    {"startDialog", 3,
     [](MapGame& game) {
         game.tapLevel(16);
         game.player().seconds(1);
         game.tapIfPossible("PopupCanvas.ButtonPlay_center");  // the lives shop opens once the lives are spent
     }},
    {"menuDialog", 1, [](MapGame& game) { game.tap("ButtonLeadMap"); }},
    {"coinPurchase", 6,
     [](MapGame& game) {
         game.tap("PanelResources.PanelAddCoins");
         delayTheStore();
         game.tap("c_coins_2.ButtonBuy");
     }},
    {"livesPurchase", 6,
     [](MapGame& game) {
         // The time of the last restored life lies far in the future, so that no life comes back
         // while the shop is open.
         game.updateUser(R"({"lives": {"lives": 1, "maxLives": 5, "livesRestored": 9e12}})");
         game.tap("PanelResources.PanelAddLifes");
         delayTheStore();
         game.tap("BlockUnlimLives.ButtonBuy");
     }},
    {"mailboxHint", 1, &winUntilTheMailboxHint},
    {"mailboxLetter", 2,
     [](MapGame& game) {
         winUntilTheMailboxHint(game);
         const flow::TutorialViewBlocker& overlay = flow::TutorialView::getInstance().viewBlocker();
         game.player().seconds(0.5);
         // The target is given in the overlay's own coordinates, while a tap needs those of the
         // screen.
         game.tapAt(overlay.localToGlobal(overlay.targets().front().center()));
     }},
};

class InterruptedMap : public testing::Test {
protected:
    InterruptedMap() {
        // Fifteen won levels open the second location, and level 16 is the first one won there.
        game.winLevels(1, 15, 3);
        game.winLevels(16, 16);
        game.enter(2);
        game.settle();
        game.allowDialogs();
    }

    // Interrupts the game in the chosen way. It returns once the finger is lifted and no purchase
    // is under way, so that the checks don't meet a balance that is about to change.
    void interrupt(Interruption way) {
        switch (way) {
            case Interruption::OtherState:
                game.leave();
                break;
            case Interruption::Neighbour:
                screens::checkoutToLocation(1);
                break;
            case Interruption::SameMap:
                flow::StateManager::getInstance().requestRestartStateAfterSync();
                break;
            case Interruption::OtherAccount: {
                // Used for comparison only: the login is over when another state has taken its
                // place, and the former one may be gone by then.
                const flow::GameState* const former = flow::StateManager::getInstance().currentState();
                OnlineGame::application().reloadUser();
                game.waitUntil("the player is logged in",
                               [&] { return flow::StateManager::getInstance().currentState() != former; });
                break;
            }
            case Interruption::Restart: {
                // A weak reference, because a strong one would keep the old manager alive and the
                // wait would not end.
                const Weak<Object> former = refTo(&flow::StateManager::getInstance());
                shell::Repository::getInstance()->reloadPage();
                // The order matters: first the old game must be gone, then the new repository has
                // to exist before it can be asked whether the game has started.
                game.waitUntil("the game has started again", [&] {
                    return former.expired() && shell::Repository::getInstance() &&
                           shell::Repository::getInstance()->gameStarted;
                });
                break;
            }
        }
        game.player().release();
        game.waitUntil("the purchase has ended",
                       [] { return !player::BillingApi::getInstance().hasActiveTransactions(); });
    }

    // Checks that nothing of the interrupted activity is left. A game that came back in another
    // state is led to the second location first, and dialogs that belong to the return are cleared
    // before the layers are counted.
    void expectAMapThatWorks() {
        const shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
        game.waitUntil("a state has started", [] { return flow::StateManager::getInstance().isStateStarted(); });
        if (flow::StateManager::getInstance().currentState()->stateName() != shell::StateIds::MAP) {
            game.enter(2);
        }
        walker.clearMap();
        EXPECT_EQ(layers.clickBlocker->numChildren(), 0);
        EXPECT_EQ(layers.dialogLayer->numChildren(), 0);
        EXPECT_EQ(layers.accrualEffectsLayer->numChildren(), 0);
        // A second child would be a former map that was not removed.
        EXPECT_EQ(layers.mapLayer->numChildren(), 1);
        // A pull shifts the container, so 0 means that the map has gone back to rest.
        EXPECT_EQ(game.map().locationContainer().y(), 0);
        EXPECT_TRUE(game.dialogs().checkDialogsEmpty());
        // A panel left frozen in the middle of a purchase would still show the old balance.
        EXPECT_EQ(game.textAt("PanelResources.tfCoinsCount"),
                  std::to_string(player::User::instance().currency().coins));

        // A touch that opens a dialog proves that the input isn't blocked. The dialog is then
        // cleared away for the next activity.
        game.tap("PanelResources.PanelAddCoins");
        game.waitFor("ShopCoinTemplate");
        walker.clearMap();
    }

    // The order of these members counts: the game needs the server's address, and the walker needs
    // the game.
    StandInProcess server;
    MapGame game{server.url()};
    Walker walker{game};
};

/// Each activity is interrupted once. With MOMENTS=n it is interrupted at n moments, and the ways of leaving take
/// turns.
TEST_F(InterruptedMap, leavesNoLockVeilOrWaitScreen) {
    constexpr int WAYS = 5;
    // Text that isn't a number gives 0, and then no activity runs.
    const int moments = std::getenv("MOMENTS") ? std::atoi(std::getenv("MOMENTS")) : 1;
    for (int step = 0; step < moments; ++step) {
        // Each step begins one way further on. In the first step "slide" meets way 3 (Restart),
        // "curtain" way 4 and "pull" way 0. In the second, "slide" meets way 4. After five steps
        // each activity has met all five ways.
        int turn = step + 3;
        for (const MapActivity& activity : MAP_ACTIVITIES) {
            const int way = turn++ % WAYS;
            // Takes the middle of each equal share of the activity. For 3 seconds that is 1.5 with
            // one moment, and 0.75 and 2.25 with two.
            const double moment = activity.seconds * (step + 0.5) / moments;
            SCOPED_TRACE(fmt::format("{}: interruption {} after {} s", activity.name, way, moment));
            ASSERT_NO_THROW({
                if (game.map().location()->location != 2) {
                    // The interruption before may have led to another location, but the activities
                    // are written for the second one.
                    game.enter(2);
                    walker.clearMap();
                }
                activity.begin(game);
                game.player().seconds(moment);
                interrupt(static_cast<Interruption>(way));
                expectAMapThatWorks();
            });
            // Takes the errors out of the log, so that each activity answers for its own.
            ASSERT_EQ(game.log.takeErrors(), "");
        }
    }
}

}  // namespace

}  // namespace game::test
