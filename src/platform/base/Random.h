// Chance for whatever must not touch a level's own seeded numbers: views, panels, ids, tips.
#pragma once

#include <cstdint>

namespace game {

/// In [0, 1).
double randomDouble();

/// From first to last, both included.
int randomInt(int first, int last);

/// Makes what follows on this thread repeatable, for tests.
void seedRandom(uint64_t seed);

}  // namespace game
