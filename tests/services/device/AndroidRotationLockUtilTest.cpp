/*
 * Checks that the lock takes all rotations from the device while the system's auto-rotate setting
 * is off, and gives back the first ones when it is on again.
 */
#include <gtest/gtest.h>

#include "services/device/AndroidRotationLockUtil.h"
#include "tests/support/Player.h"

namespace game::services {
namespace {

TEST(AndroidRotationLockUtilTest, unlockingRestoresWhatTheGameAllowedAtFirst) {
    test::Player player;
    engine::Device& device = player.game().device();
    const engine::Rotations upright{.portrait = true};
    device.allowedRotations = upright;
    AndroidRotationLockUtil lock;

    device.autoRotateSetting = false;
    lock.updateAndroidAutorotation(device);
    // This update finds the rotations already emptied. If it stored them as the allowed ones,
    // unlocking would restore nothing.
    lock.updateAndroidAutorotation(device);
    EXPECT_EQ(device.allowedRotations, engine::Rotations());

    device.autoRotateSetting = true;
    lock.updateAndroidAutorotation(device);
    EXPECT_EQ(device.allowedRotations, upright);
}

}  // namespace
}  // namespace game::services
