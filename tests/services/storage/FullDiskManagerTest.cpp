/*
 * Checks when the game warns of a full disk: after asking for free space, or after looking at an
 * error that was caught. Both ways report through one registered callback, whose texts the tests
 * collect.
 */
#include <gmock/gmock.h>

#include <system_error>

#include "services/storage/FullDiskManager.h"
#include "tests/support/Player.h"

namespace game::services {

using testing::ElementsAre;
using testing::MatchesRegex;

namespace {

struct Warned : Object {
    void hear(const std::string& description) { descriptions.push_back(description); }

    std::vector<std::string> descriptions;
};

}  // namespace

TEST(FullDiskManager, asksTheDiskUntilThereIsPlentyOfRoom) {
    const test::Player player;
    const Ref<Warned> warned = make<Warned>();
    FullDiskManager::registerFullDiskErrorCallback({warned.get(), &Warned::hear});
    // 2^60 bytes, a demand that fails as long as the disk is really asked.
    constexpr int64_t MORE_THAN_ANY_DISK = int64_t{1} << 60;

    EXPECT_FALSE(FullDiskManager::checkFreeSpace(MORE_THAN_ANY_DISK));
    EXPECT_THAT(warned->descriptions, ElementsAre(MatchesRegex("Only [0-9]+ bytes of free space remaining\\.\\.\\.")));
    EXPECT_TRUE(FullDiskManager::checkFreeSpace(0));
    // The same demand passes now: the check before found enough room, and from then on the disk
    // isn't asked. The order of the three checks is thus part of the test.
    EXPECT_TRUE(FullDiskManager::checkFreeSpace(MORE_THAN_ANY_DISK));
}

TEST(FullDiskManager, knowsAFullDiskFromOtherFailures) {
    const context::AppContext context;
    const Ref<Warned> warned = make<Warned>();
    FullDiskManager::registerFullDiskErrorCallback({warned.get(), &Warned::hear});
    const std::system_error full(ENOSPC, std::generic_category(), "can't write");
    // Speaks of a disk but has another error code. What counts is ENOSPC, not the words.
    const std::system_error forbidden(EACCES, std::generic_category(), "can't write to the disk");
    EXPECT_TRUE(FullDiskManager::checkIsFullDiskException(full, "LOG"));
    EXPECT_FALSE(FullDiskManager::checkIsFullDiskException(forbidden, "LOG"));
    EXPECT_FALSE(FullDiskManager::checkIsFullDiskException(std::runtime_error("disk"), "LOG"));
    // The callback gets the caller's tag, and just for the one error that was a full disk.
    EXPECT_THAT(warned->descriptions, ElementsAre("LOG"));
}

}  // namespace game::services
