#include <gtest/gtest.h>

#include "platform/util/StringUtils.h"

namespace game {

TEST(StringUtils, fillsPlaceholdersInTheirOrder) {
    EXPECT_EQ(StringUtils::format("$2 of $1, $12 for $", {"a", "$1"}), "a of $1, 2 for $");
}

TEST(StringUtils, countsUtf16Units) {
    EXPECT_EQ(StringUtils::idFromString(""), 0);
    EXPECT_EQ(StringUtils::idFromString("aж"), 0x61 + 0x436);
    EXPECT_EQ(StringUtils::idFromString("😀"), 0xD83D + 0xDE00);
    EXPECT_EQ(StringUtils::addSpacesTillLength("ж😀", 5), "ж😀  ");
    EXPECT_EQ(StringUtils::addSpacesTillLength("abc", 2), "abc");
}

}  // namespace game
