/*
 * Drives a Repository whose dialogs, and in one test states, are recording doubles, and checks
 * what reaches them. The fixture sets up the configuration and connects the dialog manager before
 * each test. Covered are error dialogs, the back key, update offers, speed events and screen
 * shape.
 */
#include <gmock/gmock.h>

#include "display/tree/Scenery.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "tests/shell/RecordingDialogs.h"
#include "tests/shell/ScriptedStates.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::shell {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Throws while details for the log are gathered, so that the error test shows the dialog doesn't
// depend on reporting having worked.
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
    test::RecordingDialogs dialogs;
};

TEST_F(RepositoryTest, showsTheFirstErrorAlsoWhenItCantBeReported) {
    // This must open nothing and also not count as the first error, since the next call still has
    // to get its dialog.
    repository->errorGame("com.facebook.tarn.FB.getKeyHash failed", "uncaught_exception");  // not the game's own
    EXPECT_THAT(dialogs.opened, IsEmpty());

    repository->errorGame("", "server");
    EXPECT_THAT(dialogs.opened, ElementsAre("ErrorTemplate"));
    const auto params = std::dynamic_pointer_cast<ErrorDialogWindowParams>(dialogs.lastParams);
    // An empty message is replaced by "UnknownError", followed by the error's type.
    EXPECT_EQ(params->error, "UnknownError:server");
    EXPECT_EQ(params->callback, (Delegate<void()>(repository.get(), &Repository::reloadPage)));

    // Forgets the first dialog, so the check below sees just what the second error adds: nothing,
    // as one error dialog is enough.
    dialogs.opened.clear();
    repository->errorGame("another", "server");
    EXPECT_THAT(dialogs.opened, IsEmpty());
}

TEST_F(RepositoryTest, theBackKeyGoesToAnOpenDialogElseToTheActiveState) {
    test::ScriptedStates states;
    repository->stateManager = &states;
    // With "Shop" listed, the recording manager claims the key, so the state must not hear of it
    // although it is active.
    dialogs.opened = {"Shop"};
    repository->onEscapeButtonClicked();
    dialogs.opened = {};
    states.state.isActive = false;
    repository->onEscapeButtonClicked();
    // Covers both presses above: one taken by the dialog, one dropped because the state is
    // inactive.
    EXPECT_THAT(states.state.told, IsEmpty());

    states.state.isActive = true;
    repository->onEscapeButtonClicked();
    EXPECT_THAT(states.state.told, ElementsAre("escape"));
}

TEST_F(RepositoryTest, offersUpdatesWhenItCan) {
    dialogs.ready = false;
    EXPECT_FALSE(repository->openSoftUpdate("flash_reload"));
    dialogs.ready = true;
    EXPECT_TRUE(repository->openSoftUpdate("flash_reload"));
    const auto params = std::dynamic_pointer_cast<GameUpdateParams>(dialogs.lastParams);
    // Both sides go through the same lookup, so this holds whichever language is loaded.
    EXPECT_EQ(params->title, services::T::domainText("softUpdate", "title_flash_reload"));
    EXPECT_TRUE(params->forceUpdate);
}

TEST_F(RepositoryTest, tellsOfEachNewSpeedOnce) {
    player.context().add<display::Scenery>(make<display::Sprite>());
    struct Listener : Object {
        void hear(events::Event& event) { speeds.push_back(event.data().asDouble()); }
        std::vector<double> speeds;
    };
    const auto listener = make<Listener>();
    repository->addEventListener(Repository::SPEED_CHANGED, {listener.get(), &Listener::hear});
    // Five calls make three events: the second 0.5 changes nothing, 0.0 is raised to 0.001, and
    // -1.0 ends at that same floor, so it is no news either.
    for (const double speed : {0.5, 0.5, 0.0, -1.0, 1.0}) {
        repository->setGameSpeed(speed);
    }
    EXPECT_THAT(listener->speeds, ElementsAre(0.5, testing::DoubleNear(0.001, 1e-6), 1));
}

TEST_F(RepositoryTest, knowsScreensThatAreNearlySquare) {
    // 1024 / 768 is about 1.33 and counts in both orientations; 1334 / 750 is about 1.78 and
    // doesn't.
    for (const auto& [width, height, is4x3] : {std::tuple{1024, 768, true}, {768, 1024, true}, {1334, 750, false}}) {
        repository->resizer()->resize(width, height);
        EXPECT_EQ(repository->is4x3(), is4x3) << width;
    }
}

}  // namespace
}  // namespace game::shell
