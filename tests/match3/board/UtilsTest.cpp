/*
 * Checks small helpers for numbers, angles, years in dates and random identifiers, mostly at the
 * edges of their rules.
 */
#include <gmock/gmock.h>

#include "match3/board/Utils.h"

namespace game::match3 {

TEST(Utils, numbers) {
    // Numbers count as equal within a tolerance that lies between 0.00005 and 0.0002.
    EXPECT_TRUE(Utils::compareNumber(1, 1.00005f));
    EXPECT_FALSE(Utils::compareNumber(1, 1.0002f));
    EXPECT_FLOAT_EQ(Utils::round5(12), 10);
    // Halfway values go up: 12.5 becomes 15, while 12 goes down to 10.
    EXPECT_FLOAT_EQ(Utils::round5(12.5f), 15);
    EXPECT_FLOAT_EQ(Utils::numberRoundTo(3.14159f, 2), 3.14f);
    // Asking for 0 places still keeps one, so the result is 3.1 and not 3.
    EXPECT_FLOAT_EQ(Utils::numberRoundTo(3.14159f, 0), 3.1f);
    EXPECT_FLOAT_EQ(Utils::getAngle({1, 1}, {1, 3}), Utils::gradToRad(90));
}

TEST(Utils, aYearIsFoundInAnyPlace) {
    // The year is recognised at either end of the date; without one the result is 0.
    EXPECT_EQ(Utils::getYearSocial("24.12.1985", "."), 1985);
    EXPECT_EQ(Utils::getYearSocial("1985-12-24", "-"), 1985);
    EXPECT_EQ(Utils::getYearSocial("24.12", "."), 0);
    EXPECT_EQ(Utils::getYearSocial("", "."), 0);
}

TEST(Utils, identifiersAreRandomOnesOfVersion4) {
    const std::string first = Utils::uuid();
    // The fixed 4 marks the version, and the first digit of the fourth group, 8 to b, marks the
    // variant.
    EXPECT_THAT(first, ::testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(first, Utils::uuid());
}

}  // namespace game::match3
