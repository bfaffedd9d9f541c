// The random numbers of a level.
#pragma once

#include <cstdint>
#include <random>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

/// One stream: the 32-bit Mersenne Twister with its reference seeding. A copy continues with the same sequence.
class MathRandomStone {
public:
    /// 0 stands for "no seed" and gives a fixed one.
    explicit MathRandomStone(int32_t seed = 0) { setRandomInput(seed ? seed : INT32_MAX); }

    void setRandomInput(int32_t seed);
    int32_t getRandom() const { return _randomInput; }

    uint32_t genRandInt32() { return static_cast<uint32_t>(_engine()); }
    /// The low bits of the next number.
    uint32_t next(int bits) { return genRandInt32() & ((1u << (bits & 31)) - 1); }
    /// From 0 to max - 1. Draws nothing for 0.
    int nextInt(int max);
    /// In [0, 1), with nine decimals.
    double nextDouble();

    void applyFrom(const MathRandomStone& source) { *this = source; }

private:
    std::mt19937 _engine;
    int32_t _randomInput = 0;
};

/// The same seeds and the same moves give the same level, as long as everything draws in the same order. So purely
/// visual code must not draw from it.
class RandomGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void initSeed(int32_t seed);
    void initStonesSeed(int32_t seed) { seedStonesRandom = MathRandomStone(seed); }

    double nextDouble() { return seedRandom.nextDouble(); }
    int nextInt(int max) { return seedRandom.nextInt(max); }
    int nextUInt(int max) { return seedRandom.nextInt(max); }
    int nextStoneRandom(int max) { return seedStonesRandom.nextInt(max); }
    /// For everything but the choice of new stones.
    MathRandomStone seedRandom;
    MathRandomStone seedStonesRandom;
    /// For choices that a level's settings leave open, and for stones that are only shown. It is seeded from the
    /// level's seed too, but doesn't consume numbers from the gameplay streams.
    MathRandomStone settingsRandom;
};

}  // namespace game::match3
