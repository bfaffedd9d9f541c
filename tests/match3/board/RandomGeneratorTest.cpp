/*
 * Pins the random numbers that levels depend on, since a replayed level must draw the same ones
 * again. Checked are the raw sequence, the conversion into integers and doubles, and the
 * separation of the streams, so that a draw for one purpose does not shift another.
 */
#include <gtest/gtest.h>

#include "match3/board/RandomGenerator.h"

namespace game::match3 {

TEST(RandomGenerator, drawsTheReferenceSequence) {
    // With this seed the generator must follow the well-known 32-bit Mersenne Twister. The loop
    // brings the draws to 9999, so the last check reads the ten-thousandth.
    MathRandomStone random(5489);
    EXPECT_EQ(random.genRandInt32(), 3499211612u);
    for (int drawn = 1; drawn < 9999; ++drawn) {
        random.genRandInt32();
    }
    EXPECT_EQ(random.genRandInt32(), 4123659995u);
}

TEST(RandomGenerator, turnsDrawsIntoNumbersByTheLevelsOwnRules) {
    RandomGenerator random;
    random.initSeed(1);
    for (const int expected : {5, 1, 6, 0, 3}) {
        EXPECT_EQ(random.nextInt(10), expected);
    }
    random.initSeed(1);
    // The comparison is exact, so the doubles have to come out rounded to these nine places.
    for (const double expected : {0.757631599, 0.279310882, 0.403069257}) {
        EXPECT_EQ(random.nextDouble(), expected);
    }
}

TEST(RandomGenerator, nothingIsDrawnWhereThereIsNoChoice) {
    RandomGenerator random;
    random.initSeed(1);
    // A range of 0 returns at once: the next call still gives 5, the first number of seed 1.
    // Drawing here would shift all later results.
    EXPECT_EQ(random.nextInt(0), 0);
    EXPECT_EQ(random.nextInt(10), 5);
}

TEST(RandomGenerator, settingsAndStonesTakeNothingFromTheGeneralStream) {
    RandomGenerator random;
    random.initSeed(1);
    random.initStonesSeed(7);
    random.settingsRandom.nextDouble();
    random.nextStoneRandom(10);
    EXPECT_EQ(random.nextInt(10), 5);
}

TEST(RandomGenerator, aCopyGoesOnWithTheSameNumbers) {
    MathRandomStone live(42);
    live.nextDouble();
    MathRandomStone clone(1);
    // The copy takes over the state reached after one draw, not just the seed. Both sides then
    // have to draw in step for the pairs to agree.
    clone.applyFrom(live);
    EXPECT_EQ(clone.nextInt(1000), live.nextInt(1000));
    EXPECT_EQ(clone.next(24), live.next(24));
}

TEST(RandomGenerator, noSeedIsAlwaysTheSameSeed) {
    EXPECT_EQ(MathRandomStone(0).genRandInt32(), MathRandomStone(2147483647).genRandInt32());
}

}  // namespace game::match3
