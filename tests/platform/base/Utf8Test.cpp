#include <gtest/gtest.h>

#include "platform/base/Utf8.h"

using namespace game;
using namespace std::string_literals;

TEST(Utf8, charactersOfEveryLengthSurviveTheWayThereAndBack) {
    const std::u32string characters = U"a\0\u007F\u0080\u07FF\u0800\u4E2D\uFFFF\U00010000\U0010FFFF"s;
    const std::string text = utf8::encode(characters);

    EXPECT_EQ(text.size(), 1u + 1 + 1 + 2 + 2 + 3 + 3 + 3 + 4 + 4);
    EXPECT_EQ(utf8::decode(text), characters);
}

TEST(Utf8, brokenBytesBecomeReplacementsAndLeaveTheirNeighboursAlone) {
    const std::pair<std::string_view, std::u32string_view> cases[] = {
        {"a\x80z", U"a\uFFFDz"},                                      // a follower without a leader
        {"a\xE4\xB8", U"a\uFFFD\uFFFD"},                              // cut off at the end
        {"\xE4\xB8z", U"\uFFFD\uFFFDz"},                              // cut off before another
        {"\xC0\x80\xE0\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD"},  // longer than needed
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},                      // half of a pair
        {"\xF4\x90\x80\x80\xFF", U"\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last character
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(utf8::decode(text), expected);
    }
    EXPECT_EQ(utf8::encode(U"\x110000"), "\xEF\xBF\xBD");
}
