/*
 * Ticks a Ticker by hand and compares which listeners were called, in what order and with how many
 * milliseconds. Listeners write to a list shared with the fixture, and tick empties it after each
 * step. Adding, removing and throwing during a tick are tested through the listener's `then` hook.
 * FPSCounter is checked separately at the end.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "shell/FPSCounter.h"
#include "shell/Ticker.h"
#include "tests/support/LogLines.h"

namespace game::shell {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Listener : Object {
    explicit Listener(std::vector<std::string>& called, std::string ownName)
        : calls(called), name(std::move(ownName)) {}

    void hear(float milliseconds) {
        calls.push_back(fmt::format("{} {}", name, milliseconds));
        // Runs after the call is noted, so a hook that throws or removes its listener still leaves
        // a trace.
        if (then) {
            then();
        }
    }

    std::vector<std::string>& calls;
    std::string name;
    std::function<void()> then;
};

struct TickerTest : testing::Test {
    std::vector<std::string> tick(float seconds = 0.016F) {
        ticker->advanceTime(seconds);
        // Takes the list away, so each tick returns its own calls and no older ones.
        return std::exchange(calls, {});
    }

    std::vector<std::string> calls;
    Ref<Ticker> ticker = make<Ticker>();
    Ref<Listener> a = make<Listener>(calls, "a");
    Ref<Listener> b = make<Listener>(calls, "b");
    // Must be declared after `a` and `b`, whose pointers it and callB take.
    const Ticker::Callback callA{a.get(), &Listener::hear};
    const Ticker::Callback callB{b.get(), &Listener::hear};
};

TEST_F(TickerTest, callsOnceASecondWithTheTimeOfTheFrame) {
    ticker->addListenerSec1(callA);
    // The same object and method again: it must not lead to a second call.
    ticker->addListenerSec1({a.get(), &Listener::hear});
    int frames = 1;
    while (tick().empty()) {
        ++frames;
    }
    // 62 frames of 0.016 s make 0.992 s; the 63rd passes one second.
    EXPECT_EQ(frames, 63);
    // A long frame gives one call, not three, with the frame's own time. Were just one second
    // taken off, over two would remain and the next tick would call again.
    EXPECT_THAT(tick(3.5F), ElementsAre("a 3500"));
    EXPECT_THAT(tick(0.25F), IsEmpty());
}

TEST_F(TickerTest, removesAtOnceByForceAndElseAfterTheTick) {
    ticker->addListener(callA);
    ticker->addListener(callB);
    a->then = [&] { ticker->removeListener(callA, true); };
    EXPECT_THAT(tick(), ElementsAre("a 16"));  // b misses this tick
    EXPECT_THAT(tick(), ElementsAre("b 16"));

    ticker->removeListener(callB);
    // Without force, the listener is still called in the tick that follows its removal.
    EXPECT_THAT(tick(), ElementsAre("b 16"));
    EXPECT_THAT(tick(), IsEmpty());
}

TEST_F(TickerTest, callsInTheSameTickWhatIsAddedInIt) {
    ticker->addListener(callA);
    a->then = [&] { ticker->addListener(callB); };
    EXPECT_THAT(tick(), ElementsAre("a 16", "b 16"));
}

TEST_F(TickerTest, aListenerThatFailsLeavesTheOthersAlone) {
    const test::LogLines log;
    ticker->addListener(callA);
    ticker->addListener(callB);
    a->then = [] { throw std::runtime_error("no"); };
    EXPECT_THAT(tick(), ElementsAre("a 16", "b 16"));
    // Being registered doesn't keep a listener alive; once released it is passed over.
    a = nullptr;
    EXPECT_THAT(tick(), ElementsAre("b 16"));
}

TEST(FPSCounter, countsWhatPlaysByItselfApart) {
    FPSCounter counter;
    for (int i = 0; i < 30; ++i) {
        counter.advanceTime(0.02F);
    }
    EXPECT_EQ(counter.fps(), 50);
    // The figures agree with counts that begin at 60 frames in 1 second: (60 + 30) / (1 + 0.6) =
    // 56.25, and for auto play (60 + 2) / (1 + 4) = 12.4.
    EXPECT_EQ(counter.avgFps(), 56);
    counter.setAutoPlay(true);
    counter.advanceTime(4);
    counter.advanceTime(0);
    EXPECT_EQ(counter.seconds(), 1);
    EXPECT_EQ(counter.autoPlaySeconds(), 5);
    EXPECT_EQ(counter.autoPlayFps(), 12);
    // A frame of no length gives 0 instead of a division by zero.
    EXPECT_EQ(counter.fps(), 0);
    counter.reset();
    // If reset left auto play on, these 2 seconds would go to the other count and seconds() would
    // stay at 1.
    counter.advanceTime(2);
    EXPECT_EQ(counter.seconds(), 3) << "the next level is the player's again";
}

}  // namespace
}  // namespace game::shell
