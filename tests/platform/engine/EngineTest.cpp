/*
 * Runs whole engines through frames to check the order of component calls, the changing of scenes,
 * and closing. Step components write their name into a shared list at each call, and the tests
 * compare that list with the expected order. Most tests give runFrame the seconds that pass; a few
 * let run() go on until something quits. The last test closes an engine while a task, a web
 * request and music are still under way.
 */
#include <SDL.h>
#include <SDL_mixer.h>
#include <gmock/gmock.h>

#include "platform/engine/Audio.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/engine/Preferences.h"
#include "platform/engine/Tasks.h"
#include "platform/engine/Web.h"
#include "tests/support/FreshFolder.h"
#include "tests/support/LogLines.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/testData.h"

namespace game::engine {
namespace {

using testing::ElementsAre;

// Records its calls in a list that belongs to the test and must outlive it. The optional action
// lets a test do something from within update.
class Step : public Component {
public:
    Step(std::vector<std::string>& calls, std::string name, std::function<void()> action = {})
        : _calls(calls), _name(std::move(name)), _action(std::move(action)) {}

    void update() override {
        // Recorded before the action, so that a step whose action throws still shows up in the
        // list.
        _calls.push_back(_name);
        if (_action) {
            _action();
        }
    }
    void lateUpdate() override { _calls.push_back(_name + " late"); }
    void onQuit() override { _calls.push_back(_name + " last"); }

private:
    std::vector<std::string>& _calls;
    std::string _name;
    std::function<void()> _action;
};

class EngineTest : public testing::Test {
protected:
    test::FreshFolder folder;
    Engine engine{{.recording = true, .dataFolder = folder.path()}};
    std::vector<std::string> calls;
};

TEST_F(EngineTest, hostComponentsComeFirst) {
    // Added in the opposite order, to show that the stage decides and not the time of adding. Both
    // updates come before the first late update.
    engine.add(make<Step>(calls, "game"));
    engine.add(make<Step>(calls, "host"), Engine::Stage::Host);
    engine.runFrame(0.5);
    EXPECT_THAT(calls, ElementsAre("host", "game", "host late", "game late"));
    EXPECT_EQ(engine.clock().sinceStart(), 0.5);
}

TEST_F(EngineTest, componentsMayComeAndGoDuringAFrame) {
    const Ref<Step> removedByAnother = make<Step>(calls, "removed");
    Ref<Step> leaves;
    leaves = make<Step>(calls, "leaves", [&] {
        // After this statement the test holds no reference to the running step. The engine has to
        // keep it alive until update returns, because the rest of this action still belongs to it.
        engine.remove(std::exchange(leaves, nullptr).get());
        engine.remove(removedByAnother.get());
        engine.add(make<Step>(calls, "new"));
    });
    engine.add(leaves);
    engine.add(removedByAnother);
    engine.runFrame(0.1);
    // Removal takes effect at once: the second step isn't updated any more, and neither gets a
    // late update. The added one waits for the next frame.
    EXPECT_THAT(calls, ElementsAre("leaves"));
    engine.runFrame(0.1);
    EXPECT_THAT(calls, ElementsAre("leaves", "new", "new late"));
}

TEST_F(EngineTest, anExceptionEndsOnlyItsOwnCall) {
    const test::LogLines log;
    engine.add(make<Step>(calls, "throws", [] { throw std::runtime_error("broken"); }));
    engine.add(make<Step>(calls, "next"));
    engine.runFrame(0.1);
    // The line names the component's class before the message. The step that threw stays in the
    // engine and still gets its late update.
    EXPECT_THAT(log.lines, ElementsAre("Step: broken"));
    EXPECT_THAT(calls, ElementsAre("throws", "next", "throws late", "next late"));
}

TEST_F(EngineTest, runsUntilItIsToldToQuit) {
    engine.add(make<Step>(calls, "quits", [&] { engine.quit(); }));
    engine.run();
    // Quitting doesn't cut the frame short: the late update still runs, and then onQuit.
    EXPECT_THAT(calls, ElementsAre("quits", "quits late", "quits last"));
}

TEST_F(EngineTest, aHiddenGameGoesOnWithFewFrames) {
    engine.input().setForeground(false);
    engine.add(make<Step>(calls, "step", [&] {
        if (engine.clock().sinceStart() > 0.5) {
            engine.quit();
        }
    }));
    engine.run();
    // Six updates in a little over half a second means about ten frames a second.
    EXPECT_LE(std::ranges::count(calls, "step"), 6);
}

TEST_F(EngineTest, aHiddenGameIsSilent) {
    const Ref<AudioChannel> channel = engine.audio().createChannel();
    engine.input().setForeground(false);
    engine.runFrame(0.1);
    channel->play(AudioClip::decode(test::dataFile("tone.ogg")), /*loop=*/true);  // which may open the sound device
    // The sound device may be opened only now, after the game was hidden, and must start silent
    // too.
    EXPECT_EQ(Mix_MasterVolume(-1), 0);
    engine.input().setForeground(true);
    engine.runFrame(0.1);
    EXPECT_EQ(Mix_MasterVolume(-1), MIX_MAX_VOLUME);
    EXPECT_TRUE(channel->isPlaying());
}

TEST_F(EngineTest, aNewSceneWaitsForTheFramesEnd) {
    engine.loadScene([&] {
        engine.add(make<Step>(calls, "first", [&] { engine.reloadScene(); }));
        engine.add(make<Step>(calls, "second"));
    });
    engine.runFrame(1);
    // The first step asks for the reload in its update, yet the second step and both late updates
    // still run.
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("first", "second", "first late", "second late"));
    EXPECT_EQ(engine.clock().sinceSceneLoad(), 1);
    engine.runFrame(1);
    // Just four calls, so the steps of the old scene are gone and don't run beside the new ones.
    // The time since the scene's load starts again, while the time since the start goes on to 2.
    EXPECT_THAT(calls, ElementsAre("first", "second", "first late", "second late"));
    EXPECT_EQ(engine.clock().sinceSceneLoad(), 1);
    EXPECT_EQ(engine.clock().sinceStart(), 2);
}

TEST_F(EngineTest, aSceneMayAskForAnother) {
    // The inner loadScene replaces the function that is running at that moment. The name is too
    // long for the string's internal buffer, so reading it afterwards would touch freed memory if
    // the engine had let go of the function.
    engine.loadScene([this, name = std::string("longer than what a text holds without memory of its own")] {
        engine.loadScene([this] { calls.emplace_back("second"); });
        calls.push_back(name.substr(0, 6));
    });
    engine.runFrame(1);
    engine.runFrame(1);
    EXPECT_THAT(calls, ElementsAre("longer", "second"));
}

TEST(Engine, mayBeClosedInTheMiddleOfAnything) {
    const test::FreshFolder folder;
    const test::LoopbackServer server([](const std::string&) { return ""; });
    // The task is never resumed to its end, so its texture is freed only when the engine drops the
    // coroutine. The lambda captures nothing, because its coroutine would outlive the captures.
    const auto waitsForEver = []() -> Task {
        const Ref<Texture> texture = Texture::create(8, 8, TextureFormat::Rgba32);
        while (true) {
            co_await nextFrame();
        }
    };
    // Freed after the engine has gone, so its release can't count on an engine being there.
    const Ref<Texture> outlivesTheEngine = make<Texture>(1, 1, TextureFormat::Rgba32);
    {
        Engine engine{{.offscreen = true, .dataFolder = folder.path()}};
        engine.tasks().start(nullptr, waitsForEver());
        engine.web().start({.url = server.url("")});
        const Ref<AudioChannel> music = engine.audio().createChannel();
        music->play(AudioClip::decode(test::dataFile("tone.ogg")), true);
        engine.preferences().setInt("coins", 7);
        engine.runFrame(0.1);
        SDL_Event closed{.type = SDL_QUIT};
        SDL_PushEvent(&closed);
        engine.run();
    }
    // Read from the disk by new objects, which proves that closing the engine saved the
    // preferences.
    EXPECT_EQ(Preferences(Files(folder.path())).getInt("coins"), 7);
}

}  // namespace
}  // namespace game::engine
