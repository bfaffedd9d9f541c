#include <gtest/gtest.h>

#include "net/ApiConnector.h"
#include "services/device/InternetExtension.h"
#include "tests/player/session/ConnectedPlayer.h"
#include "tests/support/heap.h"

namespace game::player {
namespace {

/// A flush looks whether the folder of the saves is still there, which takes a few.
size_t allocationsBetweenFlushes() {
    net::ApiConnector::getInstance().flush();
    const size_t before = test::allocationCount();
    for (int frame = 0; frame < 60 * net::ApiConnector::FLUSH_INTERVAL - 1; ++frame) {
        net::ApiConnector::getInstance().advanceTime(1.0F / 60);
    }
    return test::allocationCount() - before;
}

TEST(IdleConnector, allocatesNothingOnlineOrOffline) {
    const test::ConnectedPlayer game;
    test::ConnectedPlayer::stored();  // nothing waits to be saved
    EXPECT_EQ(allocationsBetweenFlushes(), 0);

    services::InternetExtension::getInstance()->manualAvaliable = false;
    EXPECT_GT(allocationsBetweenFlushes(), 0) << "going offline is logged, so the count must see it";
    EXPECT_EQ(allocationsBetweenFlushes(), 0);
}

}  // namespace
}  // namespace game::player
