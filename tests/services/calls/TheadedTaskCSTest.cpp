/*
 * Runs one piece of work that succeeds and one that throws on another thread, and checks that the
 * task reports completion once in both cases.
 */
#include <gtest/gtest.h>

#include <thread>

#include "services/calls/TheadedTaskCS.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::services {

namespace {

struct Ear : Object {
    void hear(events::Event&) { ++heard; }
    int heard = 0;
};

}  // namespace

TEST(TheadedTaskCS, saysOnceWhenTheWorkIsDone) {
    const test::LogLines quiet;
    test::Player player;
    const Ref<Ear> ear = make<Ear>();
    std::thread::id worker;
    const std::function<void()> good = [&worker] { worker = std::this_thread::get_id(); };
    const std::function<void()> bad = [] { throw std::runtime_error("broken"); };
    for (const std::function<void()>& work : {good, bad}) {
        ear->heard = 0;
        const Ref<TheadedTaskCS> task = make<TheadedTaskCS>();
        task->addEventListener("complete", {ear.get(), &Ear::hear});
        task->run(work);
        // The event isn't sent from within run but arrives with the player's frames, after the
        // work is done.
        EXPECT_EQ(ear->heard, 0);
        // A task can be run only once.
        EXPECT_THROW(task->run(work), std::logic_error);
        while (!task->isDone()) {
            std::this_thread::yield();
        }
        player.seconds(1);
        EXPECT_EQ(ear->heard, 1);
    }
    // The id is read only after isDone, when the other thread has written it.
    EXPECT_NE(worker, std::this_thread::get_id());
    EXPECT_EQ(quiet.lines.back(), "work on another thread: broken");
}

}  // namespace game::services
