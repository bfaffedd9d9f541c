#include <gmock/gmock.h>

#include "display/tree/Scenery.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::shell {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Dialogs : IDialogManager {
    bool readyToShowDialogs() const override { return ready; }
    void createWindowById(std::string_view name, const Ref<Object>& params, DialogRequestOptions /*options*/) override {
        opened.emplace_back(name);
        lastParams = params;
    }
    void closeAll() override { opened.clear(); }
    Hold showWaitScreen() override { return {}; }
    void dropWaitScreen() override {}
    bool onEscapeButtonClicked() override { return false; }

    bool ready = true;
    std::vector<std::string> opened;
    Ref<Object> lastParams;
};

struct Talkative : Repository {
    using Repository::Repository;

    void additionalDataToLog() override { throw std::runtime_error("nothing to tell"); }
};

struct RepositoryTest : testing::Test {
    RepositoryTest() {
        config->init(Value::map({{"appType", "mobile"}}));
        repository->dialogManager = &dialogs;
    }

    test::Player player;
    test::LogLines log;
    Ref<ApplicationConfig> config = player.context().add<ApplicationConfig, assets::ResourcesConfig>();
    Ref<Repository> repository = player.context().add<Talkative, Repository>(950);
    Dialogs dialogs;
};

TEST_F(RepositoryTest, showsTheFirstErrorAlsoWhenItCantBeReported) {
    repository->errorGame("com.facebook.tarn.FB.getKeyHash failed", "uncaught_exception");  // not the game's own
    EXPECT_THAT(dialogs.opened, IsEmpty());

    repository->errorGame("", "server");
    EXPECT_THAT(dialogs.opened, ElementsAre("ErrorTemplate"));
    const auto params = std::dynamic_pointer_cast<ErrorDialogWindowParams>(dialogs.lastParams);
    EXPECT_EQ(params->error, "UnknownError:server");
    EXPECT_EQ(params->callback, (Delegate<void()>(repository.get(), &Repository::reloadPage)));

    dialogs.opened.clear();
    repository->errorGame("another", "server");
    EXPECT_THAT(dialogs.opened, IsEmpty());
}

TEST_F(RepositoryTest, offersUpdatesWhenItCan) {
    dialogs.ready = false;
    EXPECT_FALSE(repository->openSoftUpdate("flash_reload"));
    dialogs.ready = true;
    EXPECT_TRUE(repository->openSoftUpdate("flash_reload"));
    const auto params = std::dynamic_pointer_cast<GameUpdateParams>(dialogs.lastParams);
    EXPECT_EQ(params->title, services::T::domainText("softUpdate", "title_flash_reload"));
    EXPECT_TRUE(params->forceUpdate);
}

TEST_F(RepositoryTest, tellsOfEachNewSpeedOnce) {
    struct Listener : Object {
        void hear(events::Event& event) { speeds.push_back(event.data().asDouble()); }
        std::vector<double> speeds;
    };
    const auto listener = make<Listener>();
    repository->addEventListener(Repository::SPEED_CHANGED, {listener.get(), &Listener::hear});
    for (const double speed : {0.5, 0.5, 0.0, -1.0, 1.0}) {
        repository->setGameSpeed(speed);
    }
    EXPECT_THAT(listener->speeds, ElementsAre(0.5, testing::DoubleNear(0.001, 1e-6), 1));
}

TEST_F(RepositoryTest, knowsScreensThatAreNearlySquare) {
    for (const auto& [width, height, is4x3] : {std::tuple{1024, 768, true}, {768, 1024, true}, {1334, 750, false}}) {
        repository->resizer()->resize(width, height);
        EXPECT_EQ(repository->is4x3(), is4x3) << width;
    }
}

}  // namespace
}  // namespace game::shell
