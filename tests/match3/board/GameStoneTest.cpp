/*
 * Drives single stones through hits, changes of kind or effect, moves and a snapshot, and reads
 * the outcome back through the stone's own queries. A stone combines cover layers, a level, a kind
 * and an effect, and the tests pin which of these wins when they disagree. No board is needed: the
 * stones are built in place, so the tests share no state.
 */
#include <gtest/gtest.h>

#include "match3/board/ChestData.h"
#include "match3/board/GameStone.h"
#include "match3/board/StoneSnapshot.h"

namespace game::match3 {

using T = StoneType;
using E = StoneEffect;

TEST(GameStone, aHitTakesOneLayerOutermostFirst) {
    GameStone stone(T::RED, 0, 0);
    stone.amberLevel = 1;
    stone.inkElementLevel = 1;
    stone.netLevel = 1;
    stone.sandLevel = 1;
    // Four covers and the stone's own level make 5, so the first hit leaves 4. The sixth hit finds
    // nothing left and must keep the total at 0 instead of taking it below.
    for (const int total : {4, 3, 2, 1, 0, 0}) {
        stone.applyExplode();
        EXPECT_EQ(stone.getTotalLevel(), total);
    }
    EXPECT_TRUE(stone.isDestroyed());
}

TEST(GameStone, onlyLayersThatFreeItCallForANewLookAtMatches) {
    GameStone stone(T::RED, 0, 0);
    stone.netLevel = 1;
    stone.amberLevel = 1;
    stone.applyExplode();
    EXPECT_TRUE(stone.lastStepMove);
    // The flag is cleared by hand because a hit that frees nothing leaves it alone; otherwise the
    // value set by the first hit would still be seen after the second.
    stone.lastStepMove = false;
    stone.applyExplode();
    EXPECT_FALSE(stone.lastStepMove);
}

TEST(GameStone, matchesUnderANetAndThinInkOnly) {
    GameStone stone(T::RED, 0, 0);
    stone.netLevel = 3;
    // Three layers of net and one of ink still leave the stone matchable. The second layer of ink
    // alone shuts it out, so the limit for ink lies between 1 and 2, while the net sets none here.
    stone.inkElementLevel = 1;
    EXPECT_TRUE(stone.canMatch());
    stone.inkElementLevel = 2;
    EXPECT_FALSE(stone.canMatch());
}

TEST(GameStone, anEffectGoesBeforeTheKind) {
    GameStone stone(T::RED, 0, 0);
    // The effect changes what the stone counts as and ends its matching, but the kind underneath
    // stays RED and can still be asked for through ownKind().
    stone.setEffect(E::SUPER_BOMB);
    EXPECT_EQ(stone.countsAs(), T::SUPER);
    EXPECT_EQ(stone.ownKind(), T::RED);
    EXPECT_FALSE(stone.canMatch());
    EXPECT_EQ(stone.getInfo().counterEffect(), E::SUPER);

    // A chest without an effect does not move, as the table of kinds below shows. The bomb makes
    // it movable, yet it remains a barrier, so the two answers are not opposites.
    GameStone chest(T::CHEST, 0, 0, E::BOMB);
    EXPECT_TRUE(chest.isMovable());
    EXPECT_TRUE(chest.isBarrier());
}

TEST(GameStone, aBombGoesOffOneHitLater) {
    GameStone stone(T::RED, 0, 0);
    stone.setEffect(E::BOMB);
    // The bomb raises the level to 2, which leaves room for a first hit that sets the stone off
    // without finishing it.
    EXPECT_EQ(stone.level(), 2);
    EXPECT_FALSE(stone.isDelayedExplosion());
    // The effect is saved before the hit, so that counting can still tell later which effect the
    // stone had.
    stone.saveCounterEffect();
    EXPECT_EQ(stone.counterEffect, E::BOMB);
    stone.applyExplode();
    EXPECT_TRUE(stone.isDelayedExplosion());
    EXPECT_FALSE(stone.canMatch());

    stone.resetDelayed();
    stone.getInfo().serve(T::RED, E::BOMB);  // serving the same again restores nothing
    EXPECT_FALSE(stone.isDelayedExplosion());
    // Taking the effect away also takes its extra level: the stone is back at the 1 of a plain
    // one.
    stone.setEffect(E::NONE);
    EXPECT_EQ(stone.level(), 1);
}

TEST(GameStone, kindsBehaveAsTheyShould) {
    struct Case {
        const StoneType* kind;
        bool canMatch, isBarrier, isMovable, isIndestructible, isDestroyedWithoutLevel;
    };
    // The columns follow the order of the fields in Case. Being a barrier and being movable are
    // separate answers: SWIRL is both, EMPTY is neither.
    for (const Case& test : {
             Case{T::RED, true, false, true, false, true},
             Case{T::RANDOM, true, false, true, false, true},
             Case{T::BLOCKER_MOVED, false, false, true, false, true},
             Case{T::SUPER, false, false, true, false, true},
             Case{T::SWIPE, false, false, true, true, false},
             Case{T::RUNE_EYE, false, false, true, true, true},
             Case{T::RUNE_ANY, false, false, true, false, true},
             Case{T::SWIRL, false, true, true, false, true},
             Case{T::MILK, false, true, false, false, true},
             Case{T::EMPTY, false, false, false, false, false},
             Case{T::EMPTY_COLUMN, false, false, false, false, false},
             Case{T::PLATE, false, true, false, false, true},
             Case{T::LOCK, false, true, false, true, true},
             Case{T::MOTION, false, false, false, true, false},
             Case{T::CHEST, false, true, false, false, false},
             Case{T::PLATFORM_BTN, false, true, false, false, false},
         }) {
        GameStone stone(test.kind, 0, 0);
        EXPECT_EQ(stone.canMatch(), test.canMatch) << test.kind->name;
        EXPECT_EQ(stone.isBarrier(), test.isBarrier) << test.kind->name;
        EXPECT_EQ(stone.isMovable(), test.isMovable) << test.kind->name;
        EXPECT_EQ(stone.isIndestructible(), test.isIndestructible) << test.kind->name;
        // The last column is read with the level forced to 0, after the other answers. SWIPE,
        // EMPTY, EMPTY_COLUMN, MOTION, CHEST and PLATFORM_BTN do not count as destroyed even then,
        // so level 0 alone does not decide it.
        stone.setLevel(0);
        EXPECT_EQ(stone.isDestroyed(), test.isDestroyedWithoutLevel) << test.kind->name;
    }
}

TEST(GameStone, aSwipeIsOpenToHitsWhileSomethingCoversIt) {
    GameStone swipe(T::SWIPE, 0, 0);
    // A bare swipe ignores the hit and keeps level 1. Under a net the hit goes to the net, and the
    // swipe itself gives way only once destructibleSwipe is set.
    swipe.applyExplode();
    EXPECT_EQ(swipe.level(), 1);
    swipe.netLevel = 1;
    swipe.applyExplode();
    EXPECT_EQ(swipe.netLevel, 0);
    swipe.destructibleSwipe = true;
    swipe.applyExplode();
    EXPECT_TRUE(swipe.isDestroyed());
}

TEST(GameStone, aMechanicsStateOutlivesTheKindItBelongsTo) {
    GameStone stone(T::MOTION, 0, 0);
    // The pointer is kept across the change of kind on purpose: the state behind it must stay
    // alive and unchanged although motion() no longer hands it out.
    MotionStoneInfo* motion = stone.getInfo().motion();
    motion->finished = true;
    EXPECT_FALSE(stone.isIndestructible());

    stone.setStoneType(T::RED);
    EXPECT_EQ(stone.getInfo().motion(), nullptr);
    EXPECT_TRUE(motion->finished);

    // Becoming a motion stone again starts a fresh state, so the finished flag of the earlier one
    // does not come back.
    stone.setStoneType(T::MOTION);
    EXPECT_FALSE(stone.getInfo().motion()->finished);
}

TEST(GameStone, theLastMoveLeadsBack) {
    GameStone stone(T::RED, 2, 5);
    // The step goes from y 5 to y 6, and TOP leads back to the smaller y. lastMove therefore names
    // the way back, not the way taken.
    stone.setPosition(2, 6);
    EXPECT_EQ(stone.lastMove, Direction::TOP);
    // From (2, 6) to (3, 7) both coordinates change, and no single direction leads back, hence the
    // null.
    stone.setPosition(3, 7);
    EXPECT_EQ(stone.lastMove, nullptr);
}

TEST(StoneSnapshot, bringsBackTheLevelOverTheOneOfTheEffect) {
    GameStone stone(T::RED, 0, 0, E::VERTICAL);
    // An effect brings a level of its own, as the bomb does above, so the 3 set by hand must
    // survive the restoring of the effect.
    stone.setLevel(3);
    stone.sandLevel = 2;
    const StoneSnapshot snapshot(stone, "test");
    // Effect, kind and sand are all changed after the snapshot, so the values checked below can
    // come only from what it saved.
    stone.setEffect(nullptr);
    stone.setStoneType(T::BLUE);
    stone.sandLevel = 0;
    snapshot.applyToStone(&stone);
    EXPECT_EQ(stone.level(), 3);
    EXPECT_EQ(stone.sandLevel, 2);
    EXPECT_EQ(stone.countsAs(), T::RED);
    EXPECT_EQ(stone.effect(), E::VERTICAL);
}

}  // namespace game::match3
