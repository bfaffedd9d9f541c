#include <gmock/gmock.h>

#include "dialogs/bases/DialogWindowWithBilling.h"
#include "dialogs/bases/DialogWindowWithTopList.h"
#include "dialogs/friends/FriendsTopPanel.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "services/device/InternetExtension.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "tests/game/EmptyGame.h"

namespace game::dialogs {
namespace {

constexpr shell::DialogKey<> SAMPLE_DIALOG{"Sample"};

template <class Base>
struct SampleDialog : Base {
    void construct() override {
        Base::construct();
        this->setTemplates({.socialLandscape = "PopupGamePause"});
    }
};

struct SampleShop : SampleDialog<DialogWindowWithBilling> {
    explicit SampleShop(bool allowOffline) { _allowOffline = allowOffline; }
    void initialize() override { mode = _isBillingOffline ? "without the store" : "with the store"; }

    std::string mode = "not filled";
};

struct DialogBases : testing::Test {
    /// The device gets a connection, and the store takes two seconds to start.
    static void connectToASlowStore() {
        services::InternetExtension::getInstance()->manualMode = true;
        auto& store = dynamic_cast<player::StandInStore&>(player::MobileBillingApi::getInstance().store());
        store.script.next("initialize", {.delay = 2});
    }

    template <class Dialog, class... Arguments>
    Ref<Dialog> open(Arguments... arguments) {
        const auto dialog = make<Dialog>(arguments...);
        game.dialogs().registerDialog(SAMPLE_DIALOG.id, [weak = Weak<Dialog>(dialog)] { return weak.lock(); });
        game.dialogs().createWindow(SAMPLE_DIALOG);
        return dialog;
    }

    test::EmptyGame game;
};

TEST_F(DialogBases, aShopWaitsBehindTheWaitScreenUntilTheStoreIsReady) {
    connectToASlowStore();
    const auto shop = open<SampleShop>(false);
    EXPECT_TRUE(game.dialogs().isWaitViewVisible());
    EXPECT_EQ(shop->mode, "not filled");
    game.waitUntil("the shop has opened", [&] { return shop->opened(); });
    EXPECT_EQ(shop->mode, "with the store");
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(DialogBases, aShopThatIsClosedWhileItWaitsLeavesNoWaitScreen) {
    connectToASlowStore();
    const auto shop = open<SampleShop>(false);
    ASSERT_TRUE(game.dialogs().isWaitViewVisible());
    game.dialogs().closeAll();
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
    game.player().seconds(3);
    EXPECT_EQ(shop->mode, "not filled");
}

TEST_F(DialogBases, aShopThatNeedsNoStoreOpensOfflineWithoutIt) {
    const auto shop = open<SampleShop>(true);
    game.waitUntil("the shop has opened", [&] { return shop->opened(); });
    EXPECT_EQ(shop->mode, "without the store");
}

TEST_F(DialogBases, aShopWhoseStoreTimesOutGivesWayToTheConnectDialog) {
    connectToASlowStore();
    const auto shop = open<SampleShop>(false);
    player::MobileBillingApi::getInstance().dispatchEvent(
        events::Event(events::Event::ERROR, false, false, player::MobileBillingApi::ERROR_TIMEOUT));
    EXPECT_TRUE(shop->closed());
    EXPECT_EQ(shop->mode, "not filled");
    EXPECT_TRUE(game.dialogs().hasWindow(player::CONNECT_DIALOG.id));
    EXPECT_FALSE(game.dialogs().hasWindow(shell::ALERT_DIALOG.id));
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(DialogBases, anotherTryLeadsFromTheConnectDialogToTheShop) {
    connectToASlowStore();
    game.dialogs().createWindow(player::SHOP_COIN_DIALOG);
    player::MobileBillingApi::getInstance().dispatchEvent(
        events::Event(events::Event::ERROR, false, false, player::MobileBillingApi::ERROR_TIMEOUT));
    game.tap("ConnectDialog.ButtonUpdate");
    game.waitFor(player::SHOP_COIN_DIALOG.id);
}

TEST_F(DialogBases, theFriendsPanelSlidesInAndLeavesBeforeItsDialog) {
    const auto dialog = open<SampleDialog<DialogWindowWithTopList>>();
    const auto panel = make<FriendsTopPanel>(LevelKind::Normal, 1);
    panel->setX(300);
    dialog->addChild(panel);
    dialog->setTopList(panel.get());
    dialog->animateOpenFriendsPanel();
    EXPECT_EQ(panel->x(), 40);
    game.player().seconds(0.5);
    EXPECT_EQ(panel->x(), 300);
    EXPECT_EQ(panel->alpha(), 1);

    dialog->animateCloseFriendsPanel();
    game.player().seconds(0.15);
    EXPECT_FALSE(dialog->closed());
    game.player().seconds(0.1);
    EXPECT_TRUE(dialog->closed());
    EXPECT_LT(panel->x(), 300);
}

}  // namespace
}  // namespace game::dialogs
