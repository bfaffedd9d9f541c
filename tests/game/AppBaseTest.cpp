#include <gmock/gmock.h>

#include "game/AppBase.h"
#include "game/preloader/DovizudivPreloader.h"
#include "platform/engine/Device.h"
#include "services/storage/FullDiskManager.h"
#include "services/text/T.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::app {
namespace {

struct App : AppBase {
    void startGame() override {
        ++started;
        onFirstStateStarted();
    }

    inline static int started = 0;
};

struct AppBaseTest : testing::Test {
    AppBaseTest() {
        App::started = 0;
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

TEST_F(AppBaseTest, saysOnceThatTheDiskIsFull) {
    ASSERT_TRUE(waitForFirstScreen());
    const std::system_error full(ENOSPC, std::generic_category(), "can't write");
    for (int i = 0; i < 3; ++i) {
        services::FullDiskManager::checkIsFullDiskException(full, "user.get");
    }
    EXPECT_TRUE(shell::Repository::getInstance()->dialogManager->isWindowOpened("ErrorTemplate"));
    EXPECT_EQ(shell::ApplicationLayers::getInstance()->dialogLayerTop->numChildren(), 1);
}

}  // namespace
}  // namespace game::app
