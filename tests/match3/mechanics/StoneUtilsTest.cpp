/*
 * Checks what becomes of a stone and its cell when new parameters are applied that can't all stand
 * together. Every case starts from the same layers, calls updateParams once and compares the
 * stone's type and five levels. A layer may push out another, be refused, or force the stone to
 * become RANDOM.
 */
#include <gtest/gtest.h>

#include "match3/ai/BossBlockerDataParams.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/mechanics/StoneUtils.h"

namespace game::match3 {

TEST(StoneUtils, blockersThatCantStandTogetherGiveWay) {
    using T = StoneType;
    struct Case {
        const char* what;
        // Ink is judged by the type the stone ends up with: level 3 is refused under water and
        // stays 1, but is accepted when the same parameters turn the water red.
        const T* before;
        // Parameters a case doesn't name keep their defaults and must leave the matching layer as
        // it was, unless another change pushes it out.
        BossBlockerDataParams params;
        // RANDOM means the old type had to give way, as when a fish is given sand or a plate is
        // given ink of its own.
        const T* after;
        // Same order as the vectors compared below. Setting ice to 1 over the starting 2 leaves 2,
        // while 3 raises it.
        int amber, sand, ink, inkElement, ice;
    };
    // Each stone has a layer of amber, each cell one of ink and two of ice.
    const Case cases[] = {
        {"sand takes the place of amber", T::RED, {.sandLevel = 2}, T::RED, 0, 2, 1, 0, 2},
        {"sand can't cover fish", T::FISH, {.sandLevel = 1}, T::RANDOM, 0, 1, 1, 0, 2},
        {"ink can't spread under water", T::WATER, {.inkLevel = 3}, T::WATER, 1, 0, 1, 0, 2},
        {"ink spreads under a colour that comes with it",
         T::WATER,
         {.stoneType = T::RED, .inkLevel = 3},
         T::RED,
         1,
         0,
         3,
         0,
         2},
        {"water washes ink away", T::RED, {.stoneType = T::WATER}, T::WATER, 1, 0, 0, 0, 2},
        {"a chest stays", T::CHEST, {.stoneType = T::RANDOM}, T::CHEST, 1, 0, 1, 0, 2},
        {"an inkwell can become a bonus",
         T::INKWELL,
         {.stoneType = T::RANDOM, .effect = StoneEffect::BOMB},
         T::RANDOM,
         1,
         0,
         1,
         0,
         2},
        {"ice only grows", T::RED, {.setIceLevel = 1}, T::RED, 1, 0, 1, 0, 2},
        {"ice only grows", T::RED, {.setIceLevel = 3}, T::RED, 1, 0, 1, 0, 3},
        {"a plate can't carry ink", T::PLATE, {.inkElementLevel = 2}, T::RANDOM, 1, 0, 1, 2, 2},
        {"only colours", T::PLATE, {.regularOnly = true}, T::RED, 1, 0, 1, 0, 2},
    };
    for (const Case& test : cases) {
        GameCell cell(0, 0);
        GameStone stone(test.before, 0, 0);
        stone.amberLevel = 1;
        cell.inkLevel = 1;
        cell.iceLevel = 2;
        StoneUtils::updateParams(&stone, &cell, test.params);
        EXPECT_EQ(stone.ownKind()->name, test.after->name) << test.what;
        EXPECT_EQ((std::vector{stone.amberLevel, stone.sandLevel, cell.inkLevel, stone.inkElementLevel, cell.iceLevel}),
                  (std::vector{test.amber, test.sand, test.ink, test.inkElement, test.ice}))
            << test.what;
    }
}

}  // namespace game::match3
