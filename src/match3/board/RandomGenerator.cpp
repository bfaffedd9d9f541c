/*
 * Supplies repeatable random numbers from two separately seeded streams, so draws from one don't
 * shift the other.
 */
#include "match3/board/RandomGenerator.h"

#include <cstdlib>

namespace game::match3 {

void MathRandomStone::setRandomInput(int32_t seed) {
    _randomInput = seed;
    _engine.seed(static_cast<uint32_t>(seed));
}

int MathRandomStone::nextInt(int max) {
    // Avoids a division by zero, and uses up no draw.
    if (max == 0) {
        return 0;
    }
    // Masking the sign bit keeps the remainder from being negative.
    const int64_t drawn = genRandInt32() & 0x7FFFFFFF;
    return static_cast<int>(drawn % max);
}

double MathRandomStone::nextDouble() {
    const double fraction = next(24) / double{1 << 24};
    // Cuts the fraction to nine decimals: 1 / 2^24 becomes 0.000000059.
    return static_cast<int32_t>(fraction * 1e9) / 1e9;
}

const ClassInfo& RandomGenerator::info() {
    static const ClassInfo info = ClassInfo::of<RandomGenerator, Object>("match3.board.RandomGenerator");
    return info;
}

void RandomGenerator::initSeed(int32_t seed) {
    seedRandom = MathRandomStone(seed);
    settingsRandom = MathRandomStone(seed ^ 0x5E77);
}

}  // namespace game::match3
