/*
 * Checks ice creams that roll along a row or sweep the whole board, and the lollipop that strikes
 * a target, by reading positions, clips and sounds at chosen seconds. Tests of real swaps go
 * through swapAndWaitFor(), which sets the clock anew when the clip appears, so their times count
 * from there. The others start an effect by hand and count from begin(). The times given to
 * until() have to rise within a test, since it can only run forward.
 */
#include "board_view/gfx/ArmatureGfx.h"
#include "tests/board_view/effects/FlightsTest.h"

namespace game::board_view {
namespace {

using match3::Direction;
using match3::Explosion;
using match3::StoneType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using E = match3::StoneEffect;
using S = match3::StartEffect;

class IceCreams : public FlightsTest {
protected:
    void put(int x, int y, const StoneType* kind, const E* effect) {
        board.stone(x, y)->setStoneType(kind);
        board.stone(x, y)->setEffect(effect);
    }

    /// Swaps an ice cream and waits for the clip of this id. `began` is the time when it appears.
    Ref<EffectAnimation> swapAndWaitFor(std::string_view id, int x, int y, const Direction* direction) {
        // The ice cream has to be in its cell before begin() shows the board.
        put(x, y, StoneType::ICE_CREAM, E::ICE_CREAM);
        begin();
        board.timeline().addJugger();
        board.swap(x, y, direction);
        player.waitFor([&] { return !clips(id).empty(); });
        // Replaces the time that begin() noted, so that the length of the swap before the roll
        // does not shift the times in the tests.
        began = tween::Tweens::time();
        return clips(id).at(0);
    }
};

TEST_F(IceCreams, rollOffTheBoardAndEatThePlainStones) {
    board.stone(4, 3)->netLevel = 1;
    const auto ball = swapAndWaitFor("iceCreamStoneRollScale", 2, 4, Direction::RIGHT);
    EXPECT_THAT(heard(), Contains("IceCreamUsed"));
    EXPECT_THAT(clipsIn(*ball, ""), SizeIs(18));  // all slots of the ball are filled
    // Held by Ref, so that both views can still be read if the stone layer lets go of them.
    const Ref<StoneWrapper> covered = refTo(viewAt(4, 3));
    const Ref<StoneWrapper> plain = refTo(viewAt(4, 5));

    until(0.44);
    // Cell (4, 3) has its centre at (288, 224), and the net keeps the stone exactly there. The
    // plain stone from (288, 352) is meanwhile drawn about 30 pixels right and 30 up, after the
    // ball.
    EXPECT_THAT(covered->position(), IsNear(Point{288, 224}, 0));
    EXPECT_THAT(plain->position(), IsNear(Point{288 + 30, 352 - 30}, 12));
    until(0.9);
    EXPECT_THAT(ball->position(), IsNear(Point{480, 288}, 8));
    // Eaten stones vanish without the burst that a hit stone otherwise shows.
    EXPECT_THAT(clips("jewelExplosion"), IsEmpty());
    until(1.65);
    EXPECT_NEAR(ball->alpha(), 0.5, 0.1);
    until(1.83);
    EXPECT_FALSE(ball->active());
    EXPECT_THAT(ball->position(), IsNear(Point{800, 288}, 0));
}

TEST_F(IceCreams, setOffTheBonusesOnTheirWay) {
    // The bonus lies in row 3 while the ball rolls along row 4, so the roll has to reach the rows
    // beside its own.
    board.stone(5, 3)->setEffect(E::VERTICAL);
    swapAndWaitFor("iceCreamStoneRollScale", 2, 4, Direction::RIGHT);
    until(0.75);
    EXPECT_THAT(clips("lineExplosion"), SizeIs(2));
}

TEST_F(IceCreams, rollInEachDirectionToThreeCellsFromTheCornerOrTheBounds) {
    begin();
    const struct {
        const Direction* direction;
        // The centre of the third cell outside the board. To the left this is column -3, with -3 *
        // 64 + 32 = -160, and at the bottom row 12, with 12 * 64 + 32 = 800.
        Point end;
    } cases[] = {{Direction::LEFT, {-160, 288}}, {Direction::TOP, {288, -160}}, {Direction::BOTTOM, {288, 800}}};
    const int figures = assets->armatures()->outCount();
    for (const auto& [direction, end] : cases) {
        Explosion& roll = explosionAt(4, 4);
        roll.effect = match3::ExplosionEffect::ICE_CREAM_ROLL;
        // The neighbour that was swapped gives the direction of the roll: for LEFT it is the stone
        // at (3, 4).
        roll.mergeStone = board.stone(4 + direction->x, 4 + direction->y);
        // The first child gets an empty stone, so the single green picture in slot 3 must come
        // from the second child, the green stone at (1, 0).
        childAt(0, 0, roll).setStone(board.table().createStone(StoneType::EMPTY, 0, 0));
        childAt(1, 0, roll);
        effects().showStoneEffect(roll);
        const auto ball = clips("iceCream").at(0);
        EXPECT_THAT(clipsIn(*ball->slot("3"), "green"), SizeIs(1));  // there is no picture for the first stone
        player.seconds(1.5);
        EXPECT_THAT(ball->position(), IsNear(end, 0));
        EXPECT_EQ(assets->armatures()->outCount(), figures);
    }
}

TEST_F(IceCreams, withABonusShowEachNewOneAsTheyPassAndLeaveBeforeTheseGoOff) {
    board.stone(3, 4)->setEffect(E::HORIZONTAL);
    const auto ball = swapAndWaitFor("iceCreamStoneRollSmall", 2, 4, Direction::RIGHT);
    // The animation that a stone in row 4 shows now, which tells whether the passing ball has
    // already turned it into a bonus.
    const auto look = [&](int x) {
        return dynamic_cast<ArmatureGfx&>(*viewAt(x, 4)->view()).armatureObj().animationName();
    };
    until(0.6);
    EXPECT_THAT(look(4), testing::StartsWith("red_effect_vertical"));
    EXPECT_EQ(look(8), "red");
    // The new bonuses must wait while the ball is still rolling. Between 1.38 and 1.5 seconds it
    // reaches its end in column 10, at 10 * 64 + 32 = 672, and they go off.
    until(1.38);
    EXPECT_THAT(clips("lineExplosion"), IsEmpty());
    until(1.5);
    EXPECT_THAT(ball->position(), IsNear(Point{672, 288}, 0));
    EXPECT_THAT(clips("lineExplosion"), testing::Not(IsEmpty()));
}

TEST_F(IceCreams, withAColourBombSweepTheBoardAndHitEachStoneAsTheyReachIt) {
    put(3, 4, StoneType::SUPER, E::SUPER);
    // Taken before the swap, so that the same two stones are asked later, whatever lies in their
    // cells by then.
    const match3::GameStone* const first = board.stone(8, 8);
    const match3::GameStone* const last = board.stone(0, 0);
    swapAndWaitFor("iceCreamStoneGather", 2, 4, Direction::RIGHT);
    EXPECT_THAT(heard(), ElementsAre("12_swap", "IceCreamUsed", "ice_cream_match"));

    until(1.45);
    EXPECT_THAT(places("iceCream"), ElementsAre("iceCreamStoneDouble 288,288"));
    // Only the new sound is listed, because heard() has already handed out the earlier ones.
    EXPECT_THAT(heard(), ElementsAre("ice_cream_super"));
    // The sweep begins at the lower right corner and ends at the upper left one. Each pair of
    // times encloses the moment of a hit: about 2.3 seconds for (8, 8) and 4.8 for (0, 0).
    until(2.29);
    EXPECT_FALSE(first->isDestroyed());
    until(2.36);
    EXPECT_TRUE(first->isDestroyed());
    const Clips balls = clips("iceCream");
    ASSERT_THAT(balls, SizeIs(3));
    EXPECT_THAT(balls[0]->position(), IsNear(Point{480, 494}, 16));
    EXPECT_THAT(clipsIn(*balls[1], ""), SizeIs(19));
    EXPECT_EQ(balls[2]->id(), "iceCreamStoneDouble");
    until(4.79);
    EXPECT_FALSE(last->isDestroyed());
    until(4.87);
    EXPECT_TRUE(last->isDestroyed());
    EXPECT_THAT(clips("jewelExplosion"), IsEmpty());
    until(6.3);
    EXPECT_THAT(clips("iceCream"), IsEmpty());
}

using Lollipop = IceCreams;

TEST_F(Lollipop, risesAwayFromItsTargetAndHitsAllWhenTheRulesDo) {
    begin();
    Explosion& target = explosionAt(1, 2);
    childAt(2, 2, target);
    start(target, S::LOLLIPOP);
    // The target is in column 1, so the lollipop rises on the right, at x 448, from the board's
    // lower edge at 9 * 64 = 576.
    EXPECT_THAT(places("Lollipop"), ElementsAre("BoosterLollipopAnimation 448,576"));
    until(1.55);
    EXPECT_THAT(places("Lollipop"), ElementsAre("BoosterLollipopAnimation 448,288"));
    until(1.65);
    EXPECT_THAT(heard(), ElementsAre("super_gem"));
    // One flash for the target and one for its child. Both are green like the target, although the
    // child's stone is blue, and the first starts at the lollipop's head.
    ASSERT_THAT(clips("stoneSuperFlash_green"), SizeIs(2));
    const Point head = clips("boosterLollipop_green").at(0)->position();
    EXPECT_THAT(head, IsNear(Point{420, 284}, 20));
    EXPECT_EQ(clips("stoneSuperFlash").at(0)->position(), head);
    until(2.25);
    EXPECT_THAT(places("superGemExplosion"), ElementsAre("superGemExplosion 96,160", "superGemExplosion 160,160"));
}

TEST_F(Lollipop, isMirroredForTheRightHalfAndBlueForAColourBomb) {
    // Column 4 is the middle one of nine and counts as the right half. The lollipop therefore
    // stands at 576 - 448 = 128 with its x scale reversed.
    put(4, 2, StoneType::SUPER, E::SUPER);
    begin();
    start(explosionAt(4, 2), S::LOLLIPOP_SUPER);
    EXPECT_THAT(places("Lollipop"), ElementsAre("BoosterLollipopAnimation 128,576"));
    EXPECT_FLOAT_EQ(clips("Lollipop").at(0)->scaleX(), -1);
    until(2.1);
    EXPECT_THAT(clips("stoneSuperFlash_blue"), SizeIs(1));
    // The plain lollipop has already sounded when its flashes start. This one is silent until the
    // explosion.
    EXPECT_THAT(heard(), IsEmpty());
    until(2.25);
    EXPECT_THAT(places("Explosion"), ElementsAre("doubleSuperGemExplosion 288,160"));
    EXPECT_THAT(heard(), ElementsAre("super_gem"));
}

TEST_F(Lollipop, turnsAnIceCreamIntoASweepOfBareBalls) {
    put(1, 2, StoneType::ICE_CREAM, E::ICE_CREAM);
    begin();
    Explosion& target = explosionAt(1, 2);
    target.setStone(board.table().createStone(StoneType::ICE_CREAM, 1, 2));  // as the booster does
    childAt(2, 2, target);
    start(target, S::LOLLIPOP_ICE_CREAM);
    until(2.15);
    EXPECT_THAT(clips("iceCream"), IsEmpty());
    // viewAt() asks for the stone on the board, not for the new one that the explosion was given
    // above. It is this view that has to disappear when the balls come.
    EXPECT_TRUE(viewAt(1, 2)->visible());
    until(2.3);
    EXPECT_FALSE(viewAt(1, 2)->visible());
    EXPECT_THAT(heard(), ElementsAre("super_gem"));
    ASSERT_THAT(clips("iceCream"), SizeIs(1));
    // Balls made from a swap carry pictures of stones in their slots, and here there must be none.
    EXPECT_THAT(clipsIn(*clips("iceCream").front(), ""), IsEmpty());
}

}  // namespace
}  // namespace game::board_view
