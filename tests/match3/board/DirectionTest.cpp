/*
 * Pins down how directions are found, turned and combined, and which sides a clinch closes. The y
 * axis points down, so TOP is a step of -1. Directions are shared objects compared by pointer, and
 * null means that there is none.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "match3/board/ClinchData.h"
#include "match3/board/Direction.h"

namespace game::match3 {

using D = Direction;

// getDirection looks at signs alone, so 3:0 is RIGHT, while getByCoords wants the exact step and
// refuses 0:2. Names must match in case.
TEST(Direction, isFoundByTheSignsOfAStep) {
    EXPECT_EQ(D::getDirection(3, 0), D::RIGHT);
    EXPECT_EQ(D::getDirection(0, -5), D::TOP);
    EXPECT_EQ(D::getDirection(1, 1), nullptr);
    EXPECT_EQ(D::getDirection(0, 0), nullptr);
    EXPECT_EQ(D::getDirectionDiagonal(-2, 5), D::BOTTOM_LEFT);
    EXPECT_EQ(D::getByCoords(0, -1), D::TOP);
    EXPECT_EQ(D::getByCoords(0, 2), nullptr);
    EXPECT_EQ(D::getDirectionByName("TOP_LEFT"), D::TOP_LEFT);
    for (const char* name : {"top", "EMPTY", "TELEPORT"}) {
        EXPECT_EQ(D::getDirectionByName(name), nullptr) << name;
    }
}

// A quarter turn by rotate goes from TOP to LEFT, but rotateByAngel turns the other way, from
// RIGHT to BOTTOM.
TEST(Direction, turns) {
    EXPECT_EQ(D::invert(D::TOP_LEFT), D::BOTTOM_RIGHT);
    EXPECT_EQ(D::invert(D::EMPTY), nullptr);
    EXPECT_EQ(D::rotate(D::TOP), D::LEFT);
    EXPECT_EQ(D::rotate(D::TOP_RIGHT), nullptr);
    EXPECT_EQ(D::rotateByAngel(D::RIGHT, std::numbers::pi / 4), D::BOTTOM_RIGHT);
    EXPECT_EQ(D::rotateByAngel(D::RIGHT, std::numbers::pi / 2), D::BOTTOM);
    EXPECT_DOUBLE_EQ(D::BOTTOM->rotation(), 0);
}

// On an exact diagonal, the direction before it clockwise wins: between TOP and RIGHT it is TOP.
// No movement at all gives BOTTOM.
TEST(Direction, aSlantedGestureBelongsToTheSectorBeforeIt) {
    struct Case {
        Point to;
        const Direction* expected;
    };
    for (const Case& test : {Case{{0, -1}, D::TOP}, Case{{1, -1}, D::TOP}, Case{{1, 1}, D::RIGHT},
                             Case{{-1, 1}, D::BOTTOM}, Case{{-1, -1}, D::LEFT}, Case{{0, 0}, D::BOTTOM}}) {
        EXPECT_EQ(D::getDirectionByAngle({0, 0}, test.to), test.expected) << test.to.x << "," << test.to.y;
    }
}

// Steps down and right agree with a move down, but a step left is negative against its x of 0.
TEST(Direction, twoStepsMustNotLeadAgainstTheMove) {
    EXPECT_TRUE(D::canMoveDiagonal(D::BOTTOM, D::BOTTOM, D::RIGHT));
    EXPECT_FALSE(D::canMoveDiagonal(D::BOTTOM, D::BOTTOM, D::LEFT));  // a step of 0 counts as positive
    EXPECT_FALSE(D::canMoveDiagonal(D::BOTTOM, D::TOP, D::RIGHT));
}

// Ids 0, 16 and -1 show that an id without a clinch closes nothing.
TEST(ClinchData, closesSides) {
    struct Case {
        int id;
        const Direction* direction;
        bool isClosed;
    };
    for (const Case& test : {Case{0, D::BOTTOM, false}, Case{1, D::BOTTOM, true}, Case{1, D::BOTTOM_LEFT, false},
                             Case{10, D::LEFT, true}, Case{10, D::TOP, false}, Case{15, D::BOTTOM, false},
                             Case{15, D::BOTTOM_RIGHT, true}, Case{16, D::BOTTOM, false}, Case{-1, D::BOTTOM, false}}) {
        EXPECT_EQ(ClinchData::blocked(test.id, test.direction), test.isClosed) << test.id << test.direction->name;
    }
}

}  // namespace game::match3
