#include "platform/base/random.h"

#include <random>

namespace game {

namespace {

std::mt19937_64& generator() {
    thread_local std::mt19937_64 generator(std::random_device{}());
    return generator;
}

}  // namespace

double randomDouble() {
    return static_cast<double>(generator()() >> 11) * 0x1p-53;  // as many bits as a double holds
}

int randomInt(int first, int last) {
    return first < last ? std::uniform_int_distribution(first, last)(generator()) : first;
}

void seedRandom(uint64_t seed) {
    generator().seed(seed);
}

}  // namespace game
