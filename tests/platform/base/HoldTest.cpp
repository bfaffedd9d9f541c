/*
 * Checks that a Hold gives back what it holds once, whether it is released, replaced or destroyed.
 */
#include <gtest/gtest.h>

#include "platform/base/Hold.h"

namespace game {
namespace {

struct Lender : Object {
    explicit Lender(int& counter) : locks(counter) {}

    Hold lock() {
        ++locks;
        return Hold(this, [this] { --locks; });
    }

    int& locks;
};

TEST(Hold, givesBackExactlyOnceHoweverItEnds) {
    int locks = 0;
    const auto lender = make<Lender>(locks);
    {
        Hold first = lender->lock();
        Hold second = lender->lock();
        // Two locks are out; the one that second had is given back now, and first's moves over.
        second = std::move(first);
        EXPECT_EQ(locks, 1);
        second.release();
        second.release();
        EXPECT_EQ(locks, 0);
        first = lender->lock();
    }
    EXPECT_EQ(locks, 0);
}

TEST(Hold, mayOutliveItsLender) {
    int locks = 0;
    // The lender dies with this statement, so the release finds nobody and the count stays 1.
    Hold hold = make<Lender>(locks)->lock();
    hold.release();
    EXPECT_EQ(locks, 1);
}

}  // namespace
}  // namespace game
