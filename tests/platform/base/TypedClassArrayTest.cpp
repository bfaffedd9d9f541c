/*
 * Checks an array with a fixed number of slots: pushing beyond them or popping when empty throws.
 */
#include <gtest/gtest.h>

#include "platform/base/TypedClassArray.h"

namespace game {
namespace {

TEST(TypedClassArrayTest, removesFromEitherEndAndNeverOutgrowsItsSlots) {
    TypedClassArray<char> letters(5);
    for (const char letter : std::string_view("abaca")) {
        letters.push(letter);
    }
    EXPECT_THROW(letters.push('x'), std::out_of_range);
    EXPECT_THROW(letters.pushArray(letters), std::out_of_range);

    EXPECT_TRUE(letters.remove('a'));
    EXPECT_TRUE(letters.removeEnd('a'));
    EXPECT_FALSE(letters.remove('x'));
    // From "abaca" the first a goes, then the last, which leaves "bac". The two slots set free
    // read as zero.
    EXPECT_EQ(std::string(&letters.get(0), 5), std::string("bac\0\0", 5));

    letters.clear(false);
    EXPECT_THROW(letters.pop(), std::out_of_range);
    EXPECT_EQ(letters.length(), 0U);
}

}  // namespace
}  // namespace game
