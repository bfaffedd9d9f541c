/*
 * Runs coroutines on a `Tasks` scheduler and checks the order in which their pieces run.
 * Coroutines and the `frame` helper append words to one shared list, and each `frame` call hands
 * that list back emptied, so an expectation sees what happened since the last one. `Freed`, a
 * local inside the coroutines, shows when a coroutine's state is destroyed.
 */
#include <gmock/gmock.h>

#include "platform/engine/Tasks.h"
#include "tests/support/LogLines.h"

namespace game::engine {
namespace {

using testing::ElementsAre;

using Steps = std::vector<std::string>;

/// Says when the task that holds it is freed.
struct Freed {
    Steps& steps;
    ~Freed() { steps.emplace_back("freed"); }
};

class TasksTest : public testing::Test {
protected:
    /// What happens in one frame.
    Steps frame(double seconds = 0.1) {
        // The word "drawn" stands between the two calls, so what `step` resumes comes before it
        // and what `endFrame` resumes comes after it.
        tasks.step(seconds);
        steps.emplace_back("drawn");
        tasks.endFrame();
        return std::exchange(steps, {});
    }

    Task forEver() {
        const Freed freed{steps};
        while (true) {
            steps.emplace_back("step");
            co_await nextFrame();
        }
    }

    // Declared before `tasks` and so destroyed after it: a coroutine that lives until `tasks` goes
    // can still write "freed" here.
    Steps steps;
    Tasks tasks;
};

TEST_F(TasksTest, waitsForFramesTheirEndsAndSeconds) {
    // The captured `this` lives in the lambda object, not in the coroutine's state, so the lambda
    // needs a name that outlives the frames below.
    const auto walk = [this]() -> Task {
        const Freed freed{steps};
        steps.emplace_back("started");
        co_await nextFrame();
        steps.emplace_back("next frame");
        co_await frameEnd();
        steps.emplace_back("frame's end");
        co_await seconds(0.2);
        steps.emplace_back("0.2 s");
        co_await seconds(0.01);
        steps.emplace_back("0.01 s");
    };
    const Tasks::Id id = tasks.start(nullptr, walk());
    EXPECT_THAT(frame(), ElementsAre("started", "drawn"));
    EXPECT_THAT(frame(), ElementsAre("next frame", "drawn", "frame's end"));
    // The 0.2 s began at the end of the second frame. This frame brings 0.1 s, the next one
    // completes it.
    EXPECT_THAT(frame(), ElementsAre("drawn"));
    EXPECT_THAT(frame(), ElementsAre("0.2 s", "drawn"));
    EXPECT_TRUE(tasks.isRunning(id));
    EXPECT_THAT(frame(), ElementsAre("0.01 s", "freed", "drawn"));
    EXPECT_FALSE(tasks.isRunning(id));
}

TEST_F(TasksTest, endsWhenStopped) {
    const Tasks::Id first = tasks.start(nullptr, forEver());
    tasks.start(nullptr, forEver());
    frame();
    tasks.stop(first);
    EXPECT_THAT(frame(), ElementsAre("freed", "step", "drawn"));
    tasks.stopAll();
    EXPECT_THAT(frame(), ElementsAre("freed", "drawn"));
}

TEST_F(TasksTest, endsWithItsOwner) {
    Ref<Object> owner = make<Object>();
    tasks.start(owner.get(), forEver());
    frame();
    owner.reset();
    EXPECT_THAT(frame(), ElementsAre("freed", "drawn"));
}

TEST_F(TasksTest, whenStoppedFromWithinItGetsToItsNextWait) {
    const auto stopsAll = [this]() -> Task {
        const Freed freed{steps};
        co_await nextFrame();
        tasks.stopAll();
        steps.emplace_back("still here");
        co_await nextFrame();
        steps.emplace_back("never here");
    };
    tasks.start(nullptr, stopsAll());
    frame();
    // Stopping from within doesn't cut the running code short: it goes on to its next `co_await`
    // and is freed there.
    EXPECT_THAT(frame(), ElementsAre("still here", "freed", "drawn"));
    EXPECT_THAT(frame(), ElementsAre("drawn"));
}

Task fails(Steps& steps) {
    const Freed freed{steps};
    co_await nextFrame();
    throw std::runtime_error("broken");
}

TEST_F(TasksTest, anExceptionReachesWhoAwaitsTheTask) {
    const auto awaits = [this]() -> Task {
        try {
            co_await fails(steps);
        } catch (const std::runtime_error& error) {
            steps.emplace_back(error.what());
        }
        co_await nextFrame();
        steps.emplace_back("goes on");
    };
    tasks.start(nullptr, awaits());
    frame();
    // Unwinding destroys the `Freed` in `fails` before the handler here runs, hence "freed" before
    // "broken".
    EXPECT_THAT(frame(), ElementsAre("freed", "broken", "drawn"));
    EXPECT_THAT(frame(), ElementsAre("goes on", "drawn"));
}

TEST_F(TasksTest, anExceptionNobodyAwaitsIsReportedAndOthersGoOn) {
    const test::LogLines log;
    tasks.start(nullptr, fails(steps));
    tasks.start(nullptr, forEver());
    frame();
    EXPECT_THAT(frame(), ElementsAre("freed", "step", "drawn"));
    EXPECT_THAT(log.lines, ElementsAre("task: broken"));
}

TEST_F(TasksTest, awaitedTasksAreFreedWithTheOneThatAwaits) {
    const auto awaits = [this](Task inner) -> Task {
        const Freed freed{steps};
        co_await std::move(inner);
    };
    const Tasks::Id id = tasks.start(nullptr, awaits(forEver()));
    EXPECT_THAT(frame(), ElementsAre("step", "drawn"));
    tasks.stop(id);
    // No frame runs after `stop`, so both coroutines, the waiting one and the one it awaits, are
    // freed within that call.
    EXPECT_THAT(steps, ElementsAre("freed", "freed"));
}

}  // namespace
}  // namespace game::engine
