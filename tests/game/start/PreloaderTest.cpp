#include <fmt/format.h>
#include <gmock/gmock.h>

#include "display/tree/TouchEvent.h"
#include "game/AppBase.h"
#include "game/start/DovizudivPreloader.h"
#include "game/start/Splash.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Files.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Screen.h"
#include "platform/util/Console.h"
#include "shell/AnimableError.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "tests/game/LevelPlayer.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::app {
namespace {

using testing::ElementsAre;

/// Starts the preloader with an application that does nothing.
void startPreloader() {
    engine::Engine::current().add(make<DovizudivPreloader>([] { return make<Object>(); }), engine::Engine::Stage::Host);
}

bool hasApplication() {
    return BasePreloader::getInstance() && BasePreloader::getInstance()->application();
}

struct PreloaderTest : testing::Test {
    PreloaderTest() { player.game().loadScene(&startPreloader); }

    DovizudivPreloader& preloader() { return dynamic_cast<DovizudivPreloader&>(*BasePreloader::getInstance()); }

    void startFully() { ASSERT_TRUE(player.waitFor(&hasApplication)); }

    static int timesSent(std::string_view type) {
        return static_cast<int>(
            std::ranges::count(Console::instance().lines(), fmt::format("Send log:{} ", type), &Console::Line::text));
    }

    test::Player player;
    test::LogLines log;
};

TEST_F(PreloaderTest, showsSomeProgressUntilTheServerWasAskedFor) {
    player.frames();
    EXPECT_EQ(preloader().application(), nullptr);
    startFully();
    EXPECT_TRUE(shell::Repository::getInstance()
                    ->localDataUtil()
                    .readResponse("config.flashVars", services::LocalDataUtil::Copy::Embedded)
                    ->isIntact());
    EXPECT_LT(preloader().currentProgress(), 30);
    preloader().updateProgress(80);
    player.frames(5);
    preloader().complete();
    EXPECT_EQ(display::Scenery::current->root()->numChildren(), 0);
    preloader().updateProgress(90);
    EXPECT_EQ(preloader().currentProgress(), 80);
    EXPECT_EQ(preloader().removeAndGetContainer(), nullptr);
}

TEST_F(PreloaderTest, showsTheLogoInThePlayersLanguage) {
    const auto shows = [](const char* logo) {
        const auto* const view =
            dynamic_cast<display::DisplayObjectContainer*>(display::Scenery::current->root()->getChildAt(0));
        return view && view->getChildByName(logo);
    };
    player.game().device().languages = {"ru"};
    startFully();
    EXPECT_TRUE(shows("preloader/logos/ru")) << "before the first login";

    shell::ApplicationConfig::getInstance().setServerLang("en");
    shell::Repository::getInstance()->reloadPage();
    player.seconds(0.2);
    EXPECT_TRUE(shows("preloader/logos/en")) << "the language that was chosen since the last login";
}

TEST_F(PreloaderTest, startsAnewTwentyTimesAndLeavesNothingBehind) {
    for (int run = 0; run < 20; ++run) {
        startFully();
        const Weak<Object> remains[] = {
            preloader().application(), refTo(&preloader()), refTo(shell::Repository::getInstance()),
            refTo(&shell::ApplicationConfig::getInstance()), display::Scenery::current->stage()};
        shell::Repository::getInstance()->reloadPage();
        player.seconds(0.05);
        EXPECT_FALSE(remains[0].expired());
        player.seconds(0.1);
        for (const Weak<Object>& each : remains) {
            ASSERT_TRUE(each.expired()) << run << ", " << (each.expired() ? "" : each.lock()->className());
        }
    }
}

TEST_F(PreloaderTest, staysAliveWhenThingsFail) {
    startFully();
    const auto broken = make<shell::AnimableError>();
    display::Scenery::current->juggler.add(broken.get());
    display::Stage::globalStage->onEnterFrameDelegate =
        Delegate<void()>::closure(broken.get(), [] { throw std::runtime_error("no frame"); });
    player.frames(3);

    struct Listener : Object {
        void hear(display::Event& /*event*/) { ++touches; }
        int touches = 0;
    };
    const auto listener = make<Listener>();
    display::Scenery::current->root()->addEventListener(display::TouchEvent::TOUCH, {listener.get(), &Listener::hear});
    player.click({475, 320});
    EXPECT_GT(listener->touches, 0);

    const Weak<Object> former = preloader().application();
    shell::Repository::getInstance()->reloadPage();
    player.seconds(0.2);
    EXPECT_TRUE(former.expired());
}

TEST_F(PreloaderTest, showsErrorsWhileThereAreNoDialogs) {
    startFully();
    preloader().complete();
    shell::Repository::getInstance()->errorGame("no wood", "shelf");
    display::DisplayObjectContainer& root = *display::Scenery::current->root();
    ASSERT_EQ(root.numChildren(), 1);
    const auto* layer = dynamic_cast<const display::BaseLayer*>(root.getChildAt(0));
    EXPECT_EQ(dynamic_cast<const display::TextField&>(*layer->getChildAt(1)).text(), "Error\nno wood");
}

TEST_F(PreloaderTest, tellsOfPausesAndStartsAnewAfterLongOnes) {
    struct Listener : Object {
        void hear(events::Event& event) { heard.push_back(event.type()); }
        std::vector<std::string> heard;
    };
    const auto listener = make<Listener>();
    for (const auto& [hours, back] : {std::pair{4.0, shell::BasePreloaderEvent::ON_RETURN_TO_GAME},
                                      {4.001, shell::BasePreloaderEvent::ON_RELOAD_BY_TIMEOUT}}) {
        startFully();
        const Weak<Object> application = preloader().application();
        for (const char* type : {shell::BasePreloaderEvent::ON_PAUSE, back, shell::BasePreloaderEvent::ON_FOCUS_LOST,
                                 shell::BasePreloaderEvent::ON_FOCUS_GAINED}) {
            shell::AppStage::getInstance().addEventListener(type, {listener.get(), &Listener::hear});
        }
        for (const bool isFocused : {false, true}) {
            player.game().input().setFocused(isFocused);
            player.game().runFrame(0);
        }
        EXPECT_THAT(std::exchange(listener->heard, {}),
                    ElementsAre(shell::BasePreloaderEvent::ON_FOCUS_LOST, shell::BasePreloaderEvent::ON_FOCUS_GAINED));
        engine::Clock& clock = player.game().clock();
        player.game().input().setForeground(false);
        player.game().runFrame(0);
        clock.setUtcMilliseconds(clock.utcMilliseconds() + static_cast<int64_t>(hours * 3'600'000));
        player.game().input().setForeground(true);
        player.game().runFrame(0);
        EXPECT_THAT(std::exchange(listener->heard, {}), ElementsAre(shell::BasePreloaderEvent::ON_PAUSE, back));
        for (const bool isForeground : {false, true}) {  // too short for a frame in between
            player.game().input().setForeground(isForeground);
        }
        player.game().runFrame(0);
        EXPECT_THAT(listener->heard, testing::IsEmpty());
        player.seconds(0.2);
        EXPECT_EQ(application.expired(), back == shell::BasePreloaderEvent::ON_RELOAD_BY_TIMEOUT);
    }
}

TEST_F(PreloaderTest, reportsStartsThatDontComeToTheirEnd) {
    startFully();
    player.seconds(12);
    EXPECT_EQ(timesSent("stuck"), 0);
    player.seconds(9);
    EXPECT_EQ(timesSent("stuck"), 1);

    preloader().cancelStackCheck();
    for (int i = 0; i < 5; ++i) {
        player.seconds(10);
        preloader().reserStateStackTimer();
    }
    EXPECT_EQ(timesSent("stuck_state"), 0);
    player.seconds(26);
    EXPECT_EQ(timesSent("stuck_state"), 1);
    preloader().cancelStateStackCheck();
    preloader().reserStateStackTimer();
    player.seconds(26);
    EXPECT_EQ(timesSent("stuck_state"), 1);
}

TEST(Preloader, theGameIsPlayedWithoutTheStartsPictures) {
    namespace fs = std::filesystem;
    const test::FreshFolder content;
    for (const auto& entry : fs::directory_iterator(fs::read_symlink("/proc/self/exe").parent_path() / "libraries")) {
        if (entry.path().filename() != "preloader") {
            fs::create_symlink(entry.path(), content.path() / entry.path().filename());
        }
    }
    test::RunningGame game(&make<AppBase>, {.contentFolder = content.path()});
    game.tap("MainMenu.ButtonPlay");
    test::LevelPlayer(game).waitForBoard();
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("the start does without preloader/animation"));
}

TEST(Splash, fadesInAndOut) {
    for (const auto& [part, alpha] :
         {std::pair{0.0, 0.0F}, {0.1, 0.125F}, {0.2, 1.0F}, {0.6, 1.0F}, {0.8, 0.875F}, {1.0, 0.0F}, {3.0, 0.0F}}) {
        EXPECT_NEAR(Splash::alphaAt(part), alpha, 1e-5) << part;
    }
}

TEST_F(PreloaderTest, theErrorScreenFollowsAResize) {
    startFully();
    preloader().showNativeError("broken");
    player.game().screen().setSize(500, 1400);
    player.frames(2);
    const auto layer = display::Scenery::current->root()->getChildByName("NativeError");
    EXPECT_EQ(layer->getBounds(display::Scenery::current->root().get()), (Rectangle{0, 0, 500, 1400}));
}

}  // namespace
}  // namespace game::app
