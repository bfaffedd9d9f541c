#include <gmock/gmock.h>

#include "assets/libraries/AssetManager.h"
#include "display/tree/KeyboardEvent.h"
#include "game/AppBase.h"
#include "game/start/DovizudivPreloader.h"
#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "player/offline/recordEditing.h"
#include "services/device/InternetExtension.h"
#include "services/device/VersionExtension.h"
#include "services/storage/FullDiskManager.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/AppStage.h"
#include "shell/DisplayState.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "tests/game/EmptyGame.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::app {
namespace {

struct App : test::EmptyApp {
    void construct() override {
        shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
        Value parameters = config.config().clone();
        player::mergeEntries(startParameters, parameters);
        config.init(parameters);
        AppBase::construct();
    }
    void startStateInternal() override {
        ++started;
        if (connectsAtStart) {
            services::InternetExtension::getInstance()->manualMode = true;
            services::InternetExtension::getInstance()->manualAvaliable = true;
        }
        EmptyApp::startStateInternal();
    }

    inline static int started = 0;
    inline static bool connectsAtStart = false;
    inline static Value startParameters;  // replace the embedded ones
};

struct AppBaseTest : testing::Test {
    AppBaseTest() {
        App::started = 0;
        App::connectsAtStart = false;
        App::startParameters = {};
        player.game().loadScene(
            [] { engine::Engine::current().add(make<DovizudivPreloader>(&make<App>), engine::Engine::Stage::Host); });
    }

    bool waitForFirstScreen() {
        return player.waitFor(
            [] { return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted; });
    }

    test::Player player;
    test::LogLines log;
};

TEST_F(AppBaseTest, leadsToTheFirstScreenWithoutAServerAlsoAgain) {
    player.game().device().languages = {"uk"};
    for (int run = 1; run <= 3; ++run) {
        ASSERT_TRUE(waitForFirstScreen());
        EXPECT_EQ(App::started, run);
        EXPECT_EQ(display::Scenery::current->root()->numChildren(), 1);  // the layers; the preloader is gone
        EXPECT_EQ(services::T::currentLang(), "ru");
        shell::Repository::getInstance()->reloadPage();
        player.seconds(0.2);
    }
}

TEST_F(AppBaseTest, aRestartForgetsTheFormerRun) {
    ASSERT_TRUE(waitForFirstScreen());
    const Weak<Object> library = assets::AssetManager::getByName("common");
    const Weak<Object> loader = assets::CoreLoader::getInstance()->loader();
    EXPECT_FALSE(library.expired());
    assets::AssetManager::lockAsset("common");
    assets::AssetManager::addObject("note", "of the first run");
    shell::Repository::getInstance()->setGameSpeed(2);
    BasePreloader::getInstance()->DELAY_BEFORE_RESTART_INACTIVE = 1;
    shell::PlatformInfo::getInstance().game = "ANOTHER";

    shell::Repository::getInstance()->reloadPage();
    ASSERT_TRUE(player.waitFor([&] { return library.expired() && BasePreloader::getInstance(); }));
    EXPECT_TRUE(loader.expired());
    EXPECT_EQ(assets::CoreResourceLoader::getLoader("CORE_LOADER"), nullptr);
    EXPECT_FALSE(assets::AssetManager::hasLocks("common"));
    EXPECT_TRUE(assets::AssetManager::getObject("note").isNull());
    EXPECT_EQ(services::T::currentLang(), std::nullopt);
    EXPECT_EQ(display::Scenery::current->globalTimeScale, 1);
    EXPECT_GT(BasePreloader::getInstance()->DELAY_BEFORE_RESTART_INACTIVE, 1);
    EXPECT_EQ(shell::PlatformInfo::getInstance().game, "UNKNOWN");
}

TEST_F(AppBaseTest, inAWebHostTheHandshakeCompletesWithoutADeviceLogin) {
    App::startParameters = Value::map({{"appType", "canvas"}});
    ASSERT_TRUE(player.waitFor([] {
        const auto* const scenario = context::AppContext::find<GameInitScenario>();
        return scenario && scenario->completed();
    }));
    EXPECT_FALSE(services::LocalData::getInstance().has("first_session_date"));  // "mobile.login" would have set it
}

TEST_F(AppBaseTest, offersAnUpdateOnlyToAnOlderBuild) {
    App::connectsAtStart = true;
    for (const int versionsBehind : {0, 1}) {
        const int actual = services::VersionExtension::bundleVersion() + versionsBehind;
        App::startParameters = Value::map({{"actualBundleVersion", actual}});
        ASSERT_TRUE(player.waitFor([&] { return App::started > versionsBehind; }));
        ASSERT_TRUE(waitForFirstScreen());
        EXPECT_EQ(shell::Repository::getInstance()->dialogManager->isWindowOpened("PopupGameUpdate"),
                  versionsBehind > 0);
        shell::Repository::getInstance()->reloadPage();
    }
}

TEST_F(AppBaseTest, drawsDiceForThePlaceholderUserUntilALogin) {
    ASSERT_TRUE(waitForFirstScreen());
    EXPECT_EQ(net::ApiConnector::getInstance().randGeneratorSynced().userIdString(), "adminId");
}

TEST_F(AppBaseTest, announcesEachSwitchOfTheDisplayStateOnce) {
    using shell::DisplayState;
    ASSERT_TRUE(waitForFirstScreen());
    test::HeardEvents switches(shell::AppStage::getInstance(), {DisplayState::CHANGED});
    for (const char* request : {DisplayState::NORMAL, DisplayState::FULL_SCREEN_INTERACTIVE, DisplayState::FULL_SCREEN,
                                DisplayState::NORMAL}) {
        shell::Repository::getInstance()->dispatchEvent(events::Event(request));
    }
    EXPECT_THAT(switches.take(), testing::ElementsAre("fullScreen true", "fullScreen false"));
}

TEST_F(AppBaseTest, anAdministratorsEscapeClosesTheTopDialog) {
    App::startParameters = Value::map({{"admin", 1}});
    ASSERT_TRUE(waitForFirstScreen());
    shell::IDialogManager& dialogs = *shell::Repository::getInstance()->dialogManager;
    dialogs.createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
    player.seconds(0.5);
    for (const auto& [keyCode, staysOpen] : {std::pair{13U, true}, {27U, false}}) {
        display::KeyboardEvent release(display::KeyboardEvent::KEY_UP, 0, keyCode);
        display::Scenery::current->stage()->dispatchEvent(release);
        player.seconds(0.5);
        EXPECT_EQ(dialogs.isWindowOpened(shell::ALERT_DIALOG.id), staysOpen);
    }
}

TEST_F(AppBaseTest, saysOnceThatTheDiskIsFull) {
    ASSERT_TRUE(waitForFirstScreen());
    const std::system_error full(ENOSPC, std::generic_category(), "can't write");
    for (int i = 0; i < 3; ++i) {
        services::FullDiskManager::checkIsFullDiskException(full, "user.get");
    }
    EXPECT_TRUE(shell::Repository::getInstance()->dialogManager->isWindowOpened("ErrorTemplate"));
    EXPECT_EQ(shell::ApplicationLayers::getInstance()->dialogLayerTop->numChildren(), 1);
}

TEST_F(AppBaseTest, saysOnceThatNothingCanBeSaved) {
    ASSERT_TRUE(waitForFirstScreen());
    shell::IDialogManager& dialogs = *shell::Repository::getInstance()->dialogManager;
    for (const bool isFirst : {true, false}) {
        shell::Repository::getInstance()->localDataUtil().onWriteFailed();
        EXPECT_EQ(dialogs.isWindowOpened(shell::ALERT_DIALOG.id), isFirst);
        dialogs.closeAll();
    }
}

}  // namespace
}  // namespace game::app
