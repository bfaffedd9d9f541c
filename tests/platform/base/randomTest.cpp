/*
 * Checks that random ranges include both ends and that the same seed repeats the same number.
 */
#include <gtest/gtest.h>

#include <set>

#include "platform/base/random.h"

namespace game {

TEST(Random, reachesBothEndsOfARangeAndRepeatsFromASeed) {
    std::set<int> drawn;
    for (int draw = 0; draw < 1000; ++draw) {
        drawn.insert(randomInt(-1, 1));
    }
    EXPECT_EQ(drawn, (std::set{-1, 0, 1}));
    // A range whose end lies below its start gives the start.
    EXPECT_EQ(randomInt(3, 2), 3);

    seedRandom(5);
    const double first = randomDouble();
    seedRandom(5);
    EXPECT_EQ(randomDouble(), first);
}

}  // namespace game
