#include <gtest/gtest.h>

#include <limits>

#include "platform/util/Sprintf.h"

namespace game {

TEST(Sprintf, formatsAsPrintfDoes) {
    struct Case {
        const char* format;
        ValueList args;
        const char* text;
    };
    const double infinity = std::numeric_limits<double>::infinity();
    for (const Case& test : {
             Case{"%02d:%02d:%02d", {5, 7, 123}, "05:07:123"},
             Case{"%d%%, %i", {5, nullptr}, "5%, 0"},
             Case{"%5d|%-5d|%05d|%+d|% d", {42, 42, -42, 3, 3}, "   42|42   |-0042|+3| 3"},
             Case{"%.0d|%d|%d|%d|%d", {0, 0, -3.7, "12abc", -0.5}, "|0|-3|12|0"},
             Case{"%d %d", {-1e300, "x"}, "-9223372036854775807 0"},
             Case{"%01.2f %01.2f %01.2f %01.2f", {4.5, 199, 1.999, 0.5}, "4.50 199.00 2.00 0.50"},
             Case{"%.2f %.2f %.0f %.0f %f %.2f", {1.0449, 1.005, 2.5, 2.4, 3, -0.5}, "1.04 1.01 3 2 3.000000 -0.50"},
             Case{"%.2f %.6f %.1f %8.1f %#.0f",
                  {2.9999999999999996, 0.00005, 1e16, 2.25, 1},
                  "3.00 0.000050 10000000000000000.0      2.3 1."},
             Case{"%.3s|%-.3s|%c|%4s|%.1s", {"ab", "ab", "xyz", "ж", "жж"}, "0ab|ab |x|   ж|ж"},
             Case{"%s %s %s", {true, 0.1 + 0.2, 3.0}, "true 0.3 3"},
             Case{"%x %#X %x %x %o", {255, 255, 0, -1, 8}, "ff 0XFF 0 ffffffff 10"},
             Case{"%e %e %E", {1500, 10, 0.00123}, "1.500000e+03 1.000000e+01 1.230000E-03"},
             Case{"%e %14.1e|%-10.1e|", {0, -15, 15}, "0.000000e+00       -1.5e+01|1.5e+01   |"},
             Case{"%g %g %.1f", {1e20, 0.5, infinity}, "1.000000e+20 0.500000 inf"},
             Case{"a%5", {1}, "a"},
             Case{"%zd%5-d %s", {7, 8}, "7    8 null"},
         }) {
        EXPECT_EQ(Sprintf::format(test.format, test.args), test.text) << test.format;
    }
}

TEST(Sprintf, saysWhatIsWrongWhenAsked) {
    Sprintf::DEBUG = true;
    EXPECT_EQ(Sprintf::format("%d %5", {1}), "1 ** sprintf: invalid format at 1 **");
    EXPECT_EQ(Sprintf::format("%5+", {}), "** sprintf: \"+\" came too late **");
    EXPECT_EQ(Sprintf::format("%z", {}), "** sprintf: 74 not supported **");
    Sprintf::DEBUG = false;
}

}  // namespace game
