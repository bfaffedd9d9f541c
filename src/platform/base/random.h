// Random numbers for code that must not touch a level's seeded streams: views, panels, ids, tips.
#pragma once

#include <cstdint>

namespace game {

/// A random number in [0, 1).
double randomDouble();

/// A random number from first to last, both included.
int randomInt(int first, int last);

/// Makes this thread's random numbers repeatable, for tests.
void seedRandom(uint64_t seed);

}  // namespace game
