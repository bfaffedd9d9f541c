/*
 * Checks that an arena ends its objects in reverse order, uses rewound memory again and leaves
 * alone what was created before the mark.
 */
#include <gtest/gtest.h>

#include <cstdint>
#include <string>

#include "platform/base/Arena.h"

namespace game {

namespace {

// Adds its name to a text when it ends, so the text shows the order of destruction and must
// outlive the arena.
struct Noted {
    Noted(std::string& ended, char name) : _ended(ended), _name(name) {}
    ~Noted() { _ended += _name; }

private:
    std::string& _ended;
    char _name;
};

struct alignas(64) Wide {
    char bytes[64];
};

struct Huge {
    char bytes[200'000];
};

}  // namespace

TEST(Arena, rewindingEndsWhatCameAfterTheMarkYoungestFirst) {
    std::string ended;
    {
        Arena arena;
        arena.create<Noted>(ended, 'a');
        const Arena::Mark mark = arena.mark();
        arena.create<Noted>(ended, 'b');
        arena.create<Noted>(ended, 'c');
        arena.rewind(mark);
        EXPECT_EQ(ended, "cb");
        arena.create<Noted>(ended, 'd');
    }
    // The arena's own end takes the rest, "d" before "a"; "b" and "c" are not ended twice.
    EXPECT_EQ(ended, "cbda");
}

TEST(Arena, objectsOfAllSizesKeepTheirPlaceAndContentThroughTrials) {
    Arena arena;
    arena.create<char>('x');
    const auto* lasting = arena.create<std::string>(100, 'y');
    const void* firstOfTheTrial = nullptr;
    for (int trial = 0; trial < 3; ++trial) {
        const Arena::Mark mark = arena.mark();
        const void* first = arena.create<int>(1);
        EXPECT_TRUE(!firstOfTheTrial || first == firstOfTheTrial) << "the memory is used again";
        firstOfTheTrial = first;
        // With the 5000 times 64 bytes of Wide this takes at least 520,000 bytes in each trial,
        // which the rewind gives back.
        arena.create<Huge>()->bytes[199'999] = 'z';
        for (int count = 0; count < 5000; ++count) {
            const Wide* wide = arena.create<Wide>();
            ASSERT_EQ(reinterpret_cast<uintptr_t>(wide) % 64, 0);
        }
        arena.rewind(mark);
    }
    EXPECT_EQ(*lasting, std::string(100, 'y'));
}

}  // namespace game
