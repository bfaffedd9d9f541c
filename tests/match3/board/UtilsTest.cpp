#include <gmock/gmock.h>

#include "match3/board/Utils.h"

namespace game::match3 {

TEST(Utils, numbers) {
    EXPECT_TRUE(utils::compareNumber(1, 1.00005f));
    EXPECT_FALSE(utils::compareNumber(1, 1.0002f));
    EXPECT_EQ(utils::intToStr(7, 3), "007");
    EXPECT_EQ(utils::intToStr(1234, 2), "1234");
    EXPECT_FLOAT_EQ(utils::round5(12), 10);
    EXPECT_FLOAT_EQ(utils::round5(12.5f), 15);
    EXPECT_FLOAT_EQ(utils::numberRoundTo(3.14159f, 2), 3.14f);
    EXPECT_FLOAT_EQ(utils::numberRoundTo(3.14159f, 0), 3.1f);
    EXPECT_FLOAT_EQ(utils::getAngle({1, 1}, {1, 3}), utils::gradToRad(90));
}

TEST(Utils, aYearIsFoundInAnyPlace) {
    EXPECT_EQ(utils::getYearSocial("24.12.1985", "."), 1985);
    EXPECT_EQ(utils::getYearSocial("1985-12-24", "-"), 1985);
    EXPECT_EQ(utils::getYearSocial("24.12", "."), 0);
    EXPECT_EQ(utils::getYearSocial("", "."), 0);
}

TEST(Utils, identifiersAreRandomOnesOfVersion4) {
    const std::string first = utils::uuid();
    EXPECT_THAT(first, ::testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(first, utils::uuid());
}

}  // namespace game::match3
