// The tables of named things: their numbers and names are data that level files and counters rely on.
#include <gtest/gtest.h>

#include <array>

#include "match3/board/CellColor.h"
#include "match3/board/DropData.h"
#include "match3/board/PosterType.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::match3 {

// Numbers start at 1, one more than the index in the list. Inserting a kind in the middle would
// shift all that follow, which the two fixed numbers below would reveal.
TEST(StoneType, numbersAreThePlacesInTheList) {
    for (size_t index = 0; index < StoneType::all().size(); ++index) {
        EXPECT_EQ(StoneType::all()[index].id, static_cast<int>(index) + 1);
    }
    EXPECT_EQ(StoneType::RED->id, 5);
    EXPECT_EQ(StoneType::WOLF->id, 40);
}

TEST(StoneType, isFoundByItsExactNameUnlessItIsInternal) {
    EXPECT_EQ(StoneType::getStoneType("red"), StoneType::RED);
    // Wrong case, an empty name, internal kinds and unknown names all end as EMPTY, so a caller
    // gets a valid kind but cannot tell these cases apart.
    for (const char* name : {"Red", "", "empty_column", "craft_destroyed", "dragon"}) {
        EXPECT_EQ(StoneType::getStoneType(name), StoneType::EMPTY) << name;
    }
    const std::array types = {StoneType::BLUE, StoneType::RED};
    // This search, unlike the one above, ignores case, looks only through the given kinds and
    // returns null when it finds nothing.
    EXPECT_EQ(StoneType::findStoneType("RED", types), StoneType::RED);
    EXPECT_EQ(StoneType::findStoneType("RED", {}), nullptr);
}

TEST(StoneType, randomColoursAreEquallyLikely) {
    // The argument is a draw from 0 up to but not including 1, spread over the colours: 0 gives
    // the first and 0.99 the last.
    EXPECT_EQ(StoneType::getRandomRegular(0), StoneType::RED);
    EXPECT_EQ(StoneType::getRandomRegular(0.5), StoneType::YELLOW);
    EXPECT_EQ(StoneType::getRandomRegular(0.99), StoneType::PINK);
}

TEST(StoneEffect, isFoundByNameUnlessOnlyBoardsMakeIt) {
    EXPECT_EQ(StoneEffect::getEffect("effect_bomb"), StoneEffect::BOMB);
    EXPECT_EQ(StoneEffect::BOMB->id, 4);
    EXPECT_EQ(StoneEffect::getEffect("effect_line"), StoneEffect::VIRTUAL_LINE);
    EXPECT_EQ(StoneEffect::VIRTUAL_LINE->id, 31);
    // The prefix is part of the name, so a bare bomb is not found. Effects that only boards create
    // are refused in the same way, with NONE and not null.
    for (const char* name :
         {"", "bomb", "effect_bomb_big", "super_bomb", "effect_claw", "effect_square_diagonal", "mark"}) {
        EXPECT_EQ(StoneEffect::getEffect(name), StoneEffect::NONE) << name;
    }
    // Motion effects are numbered from 1; the numbers 0 and 6 lie outside and give null, unlike an
    // unknown name.
    EXPECT_EQ(StoneEffect::getMotionEffect(3), StoneEffect::MOTION_3);
    EXPECT_EQ(StoneEffect::getMotionEffect(0), nullptr);
    EXPECT_EQ(StoneEffect::getMotionEffect(6), nullptr);
}

TEST(CellDropArrowType, onlySomeArrowsLetStonesIn) {
    struct Case {
        const char* name;
        bool has, special, visible, surrounded;
    };
    // The name is matched exactly: Regular with a capital counts as no arrow. The surrounded kind
    // is a case of its own, neither an arrow that lets stones in nor a special one, and only the
    // regular arrow is visible.
    for (const Case& test :
         {Case{"none", false, false, false, false}, Case{"Regular", false, false, false, false},
          Case{"regular", true, false, true, false}, Case{"special", true, true, false, false},
          Case{"special_single", true, true, false, false}, Case{"special_surrounded", false, false, false, true}}) {
        const DropData data(CellDropArrowType::getCellDropArrowType(test.name), {});
        EXPECT_EQ(CellDropArrowType::hasDropArrow(&data), test.has) << test.name;
        EXPECT_EQ(CellDropArrowType::isSpecialDropArrow(&data), test.special) << test.name;
        EXPECT_EQ(CellDropArrowType::isVisibleDropArrow(&data), test.visible) << test.name;
        EXPECT_EQ(CellDropArrowType::isSpecialDropArrowsSurrounded(&data), test.surrounded) << test.name;
    }
    // A cell without drop data may be asked as well and simply has no arrow.
    EXPECT_FALSE(CellDropArrowType::hasDropArrow(nullptr));
}

TEST(CellColor, isFoundByName) {
    EXPECT_EQ(CellColor::getColor("colorCell2"), CellColor::DARKNESS);
    // Names of stone colours are not cell colours. The answer is null here, where the tables of
    // stones and effects have a neutral entry.
    EXPECT_EQ(CellColor::getColor("red"), nullptr);
}

}  // namespace game::match3
