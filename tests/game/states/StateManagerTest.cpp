/*
 * Checks the order in which the state manager stops, builds and starts states, and that
 * interrupted, failed or redirected switches leave no locks, clouds or click blockers behind. The
 * states made here write each call into a journal shared with the fixture, and the tests compare
 * that journal with the expected sequence. The fixture brings the game into state a and then
 * empties the journal, so each test begins from a started state and a blank record.
 */
#include <gmock/gmock.h>

#include "assets/CoreLoaderBase.h"
#include "assets/decoders/StringResourceDecoder.h"
#include "assets/libraries/AssetManager.h"
#include "flow/StateManager.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "player/M3Repository.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/states/StateIds.h"
#include "tests/game/EmptyGame.h"

namespace game::flow {

namespace {

using testing::ElementsAre;
using Journal = std::vector<std::string>;

/// Writes down what the manager does with it, and locks an asset of its own name.
struct NotingState : GameState {
    NotingState(std::string id, Journal& journal) : id(std::move(id)), journal(journal) {}

    void note(const char* step) { journal.push_back(id + "." + step); }
    std::string_view stateName() const override { return id; }
    // The lock carries the id of the state, so a test can ask the asset manager by that id whether
    // a state still holds anything.
    void lockStateAssets() override { lockAsset(id); }
    // Only this id goes through load(), which then asks for a file that cannot be had; the other
    // states need no download.
    bool needLoad() const override { return id == "unobtainable"; }
    Ref<assets::CoreResourceLoader> load() override {
        const Ref<assets::CoreResourceLoader>& loader = assets::CoreLoaderBase::getInstance()->loader();
        loader->addLib("no/such.txt", "none", make<assets::StringResourceDecoder>());
        return loader;
    }
    void initialize() override {
        GameState::initialize();
        note("initialize");
        // Throws after the note, so the journal shows that the attempt was made.
        if (id == "broken") {
            throw std::runtime_error("a part is missing");
        }
    }
    void start() override { GameState::start(), note("start"); }
    void stop() override { GameState::stop(), note("stop"); }
    void resize() override { note("resize"); }

    std::string id;
    Journal& journal;
};

struct States : testing::Test {
    States() {
        for (const char* id : {"a", "b", "c", "broken", "unobtainable"}) {
            // The factory makes a new object for each request, but all of them write to the one
            // journal. The id is a string literal, so the captured pointer stays valid.
            manager().addState(id, [this, id] { return make<NotingState>(id, journal); });
        }
        goTo("a");
        journal.clear();
    }

    static StateManager& manager() { return StateManager::getInstance(); }
    void waitForStart(std::string_view id) {
        // Both conditions are needed: right after a request the old state may still count as
        // started, and the name alone does not tell that the start is over.
        game.waitUntil("the state has started",
                       [&] { return manager().isStateStarted() && manager().currentState()->stateName() == id; });
    }
    void goTo(std::string_view id) {
        manager().manualStateRequest(id, {});
        waitForStart(id);
    }
    static bool isAnythingLeftBehind() {
        return DovizudivCloudsAnimation::isShown() || test::EmptyGame::dialogs().lockedShow() ||
               shell::ApplicationLayers::getInstance()->clickBlocker->numChildren() > 0;
    }

    // Declared before the game, so it is destroyed after it: states that are stopped while the
    // game goes down still have a journal to write to.
    Journal journal;
    test::EmptyGame game;
};

TEST_F(States, aSwitchIsAnnouncedStepByStepAndClosesTheDialogs) {
    // Only the address of this object matters, as the owner under which the closures are
    // registered.
    const auto listener = make<Object>();
    for (const auto& type :
         {StateEvent::STATE_LOAD, StateEvent::STATE_SWITCHED, StateEvent::STATE_RESIZED, StateEvent::STATE_STARTED}) {
        player::M3Repository::getInstance().eventDispatcher().addEventListener(
            type, events::ListenerOf<StateEvent>::closure(listener.get(), [this](StateEvent& event) {
                journal.push_back(event.type() + " " + event.stateId);
            }));
    }
    game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
    goTo("b");
    // The old state stops before the new one is built. The resize event carries no state id, hence
    // the space at its end.
    EXPECT_THAT(journal, ElementsAre("stateLoad b", "a.stop", "b.initialize", "stateSwitched b", "stateResized ",
                                     "b.start", "stateStarted b"));
    EXPECT_EQ(game.dialogs().currentWindow(), nullptr);

    // An unknown id must be refused before anything is stopped: the journal stays empty and the
    // current state active.
    journal.clear();
    manager().manualStateRequest("tree_state", {});
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("no state for: tree_state"));
    EXPECT_THAT(journal, ElementsAre());
    EXPECT_TRUE(manager().currentState()->active());
}

TEST_F(States, aRequestAtAnyMomentOfALoadLeavesNothingOfThatLoad) {
    // Goes frame by frame through the early part of a load and then in coarser steps: 0, 1, 2 and
    // so on to 6, then 11, 16, up to 116.
    for (int frames = 0; frames < 120; frames += frames < 6 ? 1 : 5) {
        SCOPED_TRACE(frames);
        manager().manualStateRequest("b", {});
        game.player().frames(frames);
        goTo("c");
        game.player().seconds(1);
        // Depending on the frame, b was either never built or was built and then stopped; equal
        // counts cover both outcomes.
        EXPECT_EQ(std::ranges::count(journal, "b.initialize"), std::ranges::count(journal, "b.stop"));
        EXPECT_EQ(std::ranges::count(journal, "c.start"), 1);
        EXPECT_EQ(journal.back(), "c.start");
        EXPECT_FALSE(assets::AssetManager::hasLocks("a") || assets::AssetManager::hasLocks("b"));
        EXPECT_TRUE(assets::AssetManager::hasLocks("c"));
        EXPECT_FALSE(isAnythingLeftBehind());
        goTo("a");
        journal.clear();
    }
}

TEST_F(States, aFailedDownloadAsksAndCancellingItLeadsBack) {
    manager().manualStateRequest("unobtainable", {});
    game.tap("ConnectDialog.ButtonUpdate");
    game.player().seconds(2);
    game.tap("ConnectDialog.ButtonClose");
    waitForStart("a");
    game.player().seconds(1);
    game.log.takeErrors();
    // The failed state was never initialized, and the way back initializes a again, because it had
    // already been stopped.
    EXPECT_THAT(journal, ElementsAre("a.stop", "a.initialize", "a.start"));
    EXPECT_FALSE(assets::AssetManager::hasLocks("unobtainable"));
    EXPECT_FALSE(isAnythingLeftBehind());
}

TEST_F(States, aStateThatCouldNotBeBuiltIsNeitherResizedNorStopped) {
    manager().manualStateRequest("broken", {});
    game.waitUntil("the error is shown", [] { return test::EmptyGame::dialogs().isWindowOpened("ErrorTemplate"); });
    // The resize comes while the broken state is the latest one built; the journal must not show a
    // resize or a stop of it.
    game.resize(500, 900);
    goTo("b");
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("a part is missing"));
    EXPECT_THAT(journal, ElementsAre("a.stop", "broken.initialize", "b.initialize", "b.start"));
}

TEST_F(States, aProcessorCanRedirectARequest) {
    struct Redirect final : IStateEventProxyProcessor {
        bool processStateEvent(const StateEvent& event, StateEventProxy& proxy) override {
            proxy.dispatchEvent(StateEvent(StateEvent::REQUEST_STATE, "c", event.stateData));
            return true;
        }
    } redirect;
    // The processor is a local object, so it has to be removed before this test returns. The
    // journal then shows no step of b, only those of c.
    manager().eventProxy().addProcessor(redirect);
    manager().currentState()->requestState("b");
    manager().eventProxy().removeProcessor();
    waitForStart("c");
    EXPECT_THAT(journal, ElementsAre("a.stop", "c.initialize", "c.start"));
}

}  // namespace

}  // namespace game::flow
