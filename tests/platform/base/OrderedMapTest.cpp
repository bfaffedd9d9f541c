#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "platform/base/OrderedMap.h"

namespace game {

TEST(OrderedMap, behavesLikeAListOfPairsAtEverySize) {
    std::mt19937 random(1);
    OrderedMap<int, int> map;
    std::vector<std::pair<int, int>> plain;
    for (int step = 0; step < 20'000; ++step) {
        // Multiples of a power of two would collide in a simple hash table. The map grows at first, and then shrinks to
        // nothing.
        const int key = static_cast<int>(random() % 100) * 1024;
        const auto known = std::ranges::find(plain, key, &std::pair<int, int>::first);
        const bool isKnown = known != plain.end();
        ASSERT_EQ(map.has(key), isKnown);
        if (random() % 10'000 < static_cast<unsigned>(step) / 2) {
            ASSERT_EQ(map.remove(key), isKnown);
            if (isKnown) {
                plain.erase(known);
            }
        } else {
            map.set(key, step);
            isKnown ? void(known->second = step) : void(plain.emplace_back(key, step));
        }
        ASSERT_TRUE(std::ranges::equal(map, plain));
    }
}

}  // namespace game
