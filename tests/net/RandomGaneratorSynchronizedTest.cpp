/*
 * Checks the dice against fixed numbers for a known user and seed.
 */
#include <gmock/gmock.h>

#include <climits>

#include "net/RandomGaneratorSynchronized.h"

namespace game::net {
namespace {

TEST(RandomGaneratorSynchronized, drawsWhatTheServerDrawsAndAdvancesTheSeedByOne) {
    RandomGaneratorSynchronized dice;
    dice.setUserIdString("123456789");
    // The well-known CRC-32 check value of the text 123456789, as a signed int.
    EXPECT_EQ(dice.userIdInt(), static_cast<int>(0xCBF43926));
    dice.setSeed(INT_MAX - 1);
    const std::vector draws{dice.randomInInterval(1, 100), dice.randomInInterval(-5, 5), dice.randomInInterval(7, 7),
                            dice.randomInInterval(INT_MIN, INT_MAX)};
    EXPECT_THAT(draws, testing::ElementsAre(60, 5, 7, -872525784));
    // Each of the four draws moves the seed, even the one from 7 to 7: INT_MAX - 1 passes INT_MAX
    // and wraps to INT_MIN + 2.
    EXPECT_EQ(dice.seed(), INT_MIN + 2);
}

}  // namespace
}  // namespace game::net
