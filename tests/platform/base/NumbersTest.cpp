/*
 * Pins down how doubles and texts turn into numbers and back, with the weight on the edges:
 * infinities, NaN, values out of range and texts that are only partly numeric.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/base/Numbers.h"

namespace game {

TEST(Numbers, everyDoubleHasAWholePart) {
    const double infinity = std::numeric_limits<double>::infinity();
    EXPECT_EQ(toInt(-2.9), -2);
    EXPECT_EQ(toInt(2147483647.5), INT32_MAX);
    EXPECT_EQ(toInt(-infinity), INT32_MIN);
    EXPECT_EQ(toInt(NAN), 0);
    EXPECT_EQ(toInt64(9223372036854775807.0), INT64_MAX);
    EXPECT_EQ(toInt64(-infinity), INT64_MIN);
    EXPECT_EQ(toUInt32(-0.5), 0);
    EXPECT_EQ(toUInt32(-7), 0);
    EXPECT_EQ(toUInt32(4294967295.0), UINT32_MAX);
    // The product is 382.5; its whole part 382 wraps around at 256 and leaves 126. Bytes wrap,
    // whereas toInt and toUInt32 stop at the ends of their range.
    EXPECT_EQ(toByte(1.5f * 255), 126);
    EXPECT_EQ(toByte(-1), 255);
    // Halves go to the even neighbour, so 2.5 gives 2 while -3.5 gives -4.
    EXPECT_EQ(roundToInt(2.5), 2);
    EXPECT_EQ(roundToInt(-3.5), -4);
}

TEST(Numbers, textsOfNumbersAreShortAndHaveAPoint) {
    EXPECT_EQ(numberToText(0.1 + 0.2), "0.3");
    EXPECT_EQ(numberToText(1700000000000), "1700000000000");
    EXPECT_EQ(numberToText(-0.0), "0");
    EXPECT_EQ(numberToText(1e15), "1e+15");
}

TEST(Numbers, textsGiveTheNumberTheyBeginWith) {
    struct Case {
        const char* text;
        int integer;
        std::optional<double> number;
    };
    // A text without a leading number is 0 to parseInt but nullopt to parseNumber. Eleven nines
    // are clamped as an integer and kept whole as a double.
    const Case cases[] = {
        {"12", 12, 12},
        {" +5 apples", 5, 5},
        {"007", 7, 7},
        {"1.2.3", 1, 1.2},
        {"-.5", 0, -0.5},
        {"", 0, std::nullopt},
        {"-", 0, std::nullopt},
        {"+-5", 0, std::nullopt},
        {"inf", 0, std::nullopt},
        {"--nan", 0, std::nullopt},
        {"abc", 0, std::nullopt},
        {"99999999999", INT32_MAX, 99999999999.0},
        {"-99999999999", INT32_MIN, -99999999999.0},
    };
    for (const Case& expected : cases) {
        EXPECT_EQ(parseInt(expected.text), expected.integer) << expected.text;
        EXPECT_EQ(parseNumber(expected.text), expected.number) << expected.text;
    }
}

}  // namespace game
