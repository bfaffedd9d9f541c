#pragma once

#include <vector>

namespace game::test {

/// Chance that gives these numbers and no more.
struct Draws {
    double nextDouble() { return numbers.at(drawn++); }

    std::vector<double> numbers;
    size_t drawn = 0;
};

}  // namespace game::test
