/*
 * Checks three small helpers with plain values: the timing of a cooldown, the sound names for
 * combos and the padding of numbers.
 */
#include <gtest/gtest.h>

#include "platform/util/IntToString.h"
#include "services/calls/CoolDownWaitHelper.h"
#include "services/sound/Sounds.h"

namespace game::services {

namespace {

/// One letter for each frame: a dot, or "!" where it was time to act.
std::string play(CoolDownWaitHelper helper, float frame, int count) {
    std::string result;
    for (int i = 0; i < count; ++i) {
        result += helper.isOK(frame) ? '!' : '.';
    }
    return result;
}

}  // namespace

TEST(CoolDownWaitHelper, waitsBetweenActs) {
    // The first frame acts at once, then four frames of 0.5 make up the wait of 2.
    EXPECT_EQ(play(CoolDownWaitHelper(2), 0.5F, 10), "!...!...!.");
    // With false the wait comes first, and two frames of 0.6 pass 1.
    EXPECT_EQ(play(CoolDownWaitHelper(1, false), 0.6F, 6), ".!.!.!");
    // The last argument limits the number of acts to three.
    EXPECT_EQ(play(CoolDownWaitHelper(0, true, 3), 0.1F, 5), "!!!..");
}

TEST(Sounds, haveOneForEachComboUpToTheFifth) {
    EXPECT_EQ(Sounds::getCombinationSoundId(0), "");
    EXPECT_EQ(Sounds::getCombinationSoundId(1), "combination_01");
    EXPECT_EQ(Sounds::getCombinationSoundId(5), "combination_05");
    EXPECT_EQ(Sounds::getCombinationSoundId(6), "");
}

TEST(IntToString, putsZerosInFront) {
    EXPECT_EQ(IntToString::intToString(7, 3), "007");
    // The minus sign counts towards the width and gets the zero in front of it.
    EXPECT_EQ(IntToString::intToString(-5, 3), "0-5");
    EXPECT_EQ(IntToString::intToString(1234, 2), "1234");
}

}  // namespace game::services
