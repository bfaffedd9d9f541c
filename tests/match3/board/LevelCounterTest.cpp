/*
 * Exercises the named counters of a level: differences against an earlier copy, writes while
 * disabled, and the two ways of copying.
 */
#include <gtest/gtest.h>

#include "match3/board/LevelCounter.h"

namespace game::match3 {

TEST(LevelCounter, tellsWhatChangedSinceACopy) {
    const auto live = make<LevelCounter>();
    live->addCounterValue("red", 2);
    live->addCounterValue("ice", 1);
    const auto start = live->copy();
    // A key that only the copy holds is not reported, and neither is the unchanged ice.
    start->setCounterValue("only there", 1);
    // Counters may go below zero: red falls from 2 to -3, which makes the difference -5.
    live->decrementCounterValue("red", 5);
    live->addCounterValue("scores", 10);
    EXPECT_EQ(live->difference(*start)->toString(), "DestroyCounter:\nred: -5\nscores: 10\n");
    EXPECT_EQ(live->getValue("never written"), 0);
}

TEST(LevelCounter, ignoresWritesWhileDisabled) {
    const auto counter = make<LevelCounter>();
    const auto other = make<LevelCounter>();
    counter->setCounterValue("red", 1);
    other->setCounterValue("blue", 1);
    counter->enabled = false;
    counter->addCounterValue("red", 1);
    EXPECT_EQ(counter->getValue("red"), 1);
    // Copying into a disabled counter still clears it, but the values of the other are not
    // written, so neither red nor blue is left.
    counter->applyCopy(*other, false);
    EXPECT_EQ(counter->toString(), "DestroyCounter:\n");
}

TEST(LevelCounter, aFastCopyIsSharedAPlainOneIsNot) {
    const auto live = make<LevelCounter>();
    const auto fast = make<LevelCounter>();
    const auto plain = make<LevelCounter>();
    // The fast copy shares its values with the live counter and sees the later write; the plain
    // one keeps the state of this moment.
    fast->applyCopy(*live, true);
    plain->applyCopy(*live, false);
    live->setCounterValue("red", 1);
    EXPECT_EQ(fast->getValue("red"), 1);
    EXPECT_EQ(plain->getValue("red"), 0);
}

}  // namespace game::match3
