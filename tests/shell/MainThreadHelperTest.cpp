/*
 * Queues work from other threads and runs it with execute, noting the order as letters. A job that
 * throws must not stop those after it.
 */
#include <gmock/gmock.h>

#include <thread>

#include "shell/MainThreadHelper.h"
#include "tests/support/LogLines.h"

namespace game::shell {
namespace {

TEST(MainThreadHelper, doesInOrderWhatIsAskedForMeanwhileToo) {
    const test::LogLines log;
    std::string done;
    std::thread([&] {
        MainThreadHelper::call([&] {
            done += 'a';
            // Queued while "a" runs, so it comes after "b", which is already waiting.
            MainThreadHelper::call([&] { done += 'c'; });
            throw std::runtime_error("no");
        });
        MainThreadHelper::call([&] {
            std::thread([&] { MainThreadHelper::call([&] { done += 'd'; }); }).join();  // doesn't wait for the queue
            done += 'b';
        });
    }).join();
    MainThreadHelper::execute();
    EXPECT_EQ(done, "abcd");
    // Would append letters again if finished jobs stayed queued.
    MainThreadHelper::execute();
    EXPECT_EQ(done, "abcd");
}

}  // namespace
}  // namespace game::shell
