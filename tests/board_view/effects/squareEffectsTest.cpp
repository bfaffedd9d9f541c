/*
 * Checks the flights of squares from their start to their leaving the screen, with or without a
 * bonus on board, and the flight of energy into a motion stone. Most tests hang a target below a
 * parent with childAt(), pass it to start() after begin() and read the clips at chosen seconds.
 * The bend of a flight and the ways of leaving are also tested directly. Because the curves are
 * random, positions on the way are compared with a tolerance.
 */
#include "board_view/effects/followingTweens.h"
#include "match3/board/MotionSwap.h"
#include "tests/board_view/effects/FlightsTest.h"

namespace game::board_view {
namespace {

using match3::Explosion;
using match3::StoneType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using E = match3::StoneEffect;
using S = match3::StartEffect;

class Squares : public FlightsTest {
protected:
    /// The explosion of the red stone at (0, 0), which was swapped with the green one beside it.
    Explosion& pair(const E* effect, std::string subType = "") {
        Explosion& square = explosionAt(0, 0);
        square.stone()->setEffect(effect);
        // The neighbour takes part in the look of the flight. In the cases that name a sub-type
        // the square starts between both stones, at x (32 + 96) / 2 = 64, and otherwise at 32.
        square.mergeStone = board.stone(1, 0);
        square.subType = std::move(subType);
        return square;
    }
};

TEST(FlightBend, liesOffTheLineAlsoOfShortAndStraightFlights) {
    const struct {
        Point to;
        Point middleOfBends;
    } cases[] = {{{100, 0}, {45, -85}}, {{50, 0}, {60, -85}}, {{0, 400}, {85, -135}}, {{-400, -50}, {-105, 30}}};
    for (const auto& [to, middle] : cases) {
        // The bend is random by up to 15 pixels in x and y, so one draw would prove little. For
        // the short flight to (50, 0) it may even lie beyond the target, at x 45 to 75.
        for (int i = 0; i < 20; ++i) {
            const Point bend = getFlightBend({}, to);
            EXPECT_NEAR(bend.x, middle.x, 15.01);
            EXPECT_NEAR(bend.y, middle.y, 15.01);
        }
    }
}

TEST_F(Squares, waitGrowFollowTheirTargetAndLeave) {
    begin();
    const int figures = assets->armatures()->outCount();
    start(childAt(6, 4, explosionAt(0, 0)), S::SQUARE_CHILD);
    EXPECT_THAT(heard(), ElementsAre("square_fly_to_target"));
    until(0.28);
    ASSERT_THAT(places("square"), ElementsAre("red_effect_square 32,32"));
    const auto square = clips("square").front();

    until(0.87);
    EXPECT_NEAR(square->scale(), 1.5, 0.01);
    // Moves the target while the square is under way. Its centre was at y 288, and the square must
    // end up about 30 pixels above the new 416.
    viewAt(6, 4)->setY(416);
    until(1.7);
    EXPECT_THAT(square->position(), IsNear(Point{416, 386}, 16));
    EXPECT_FLOAT_EQ(square->scale(), 1);

    ASSERT_TRUE(player.waitFor([&] { return !square->active(); }));
    // The Ref keeps the clip readable after it has left, 60 pixels beyond the right edge of the
    // stage.
    EXPECT_NEAR(square->x(), scenery->stage()->stageWidth + 60, 1);
    player.seconds(1);
    EXPECT_EQ(assets->armatures()->outCount(), figures);
}

TEST_F(Squares, leaveToTheLeftOnlyAfterComingClearlyFromTheRightUnlessTheyCarry) {
    begin();
    const auto flying = [&] { return board.get<EffectKit>().showExplosionClip("red_effect_square_container"); };
    const Clips squares = {flying(), flying(), flying()};
    // The limit lies near 60 pixels. From x 300 to 241 is only 59 to the left, and the square
    // leaves to the right. To 239 it is 61, and it leaves to the left.
    tweenSquareNone(*squares[0], {300, 0}, Point{241, 300});
    tweenSquareNone(*squares[1], {300, 0}, Point{239, 300});
    // A square with a bonus leaves to the left even though its target lies 5 pixels to the right
    // of its start.
    tweenSquareBonus(*squares[2], {300, 0}, Point{305, 300}, "red_effect_bomb");
    ASSERT_TRUE(player.waitFor([&] { return clips("effect").empty(); }));
    EXPECT_GT(squares[0]->x(), 600);
    EXPECT_THAT(squares[1]->position(), IsNear(Point{-60, 150}, 1));
    EXPECT_THAT(squares[2]->position(), IsNear(Point{-60, 150}, 1));
}

TEST_F(Squares, flyOnToWhereATargetWasThatIsGone) {
    begin();
    start(childAt(6, 4, explosionAt(0, 0)), S::SQUARE_CHILD);
    until(0.5);
    // From here on there is no view to follow. The square still has to arrive 30 pixels above the
    // old centre (416, 288).
    board.get<StoneLayer>().removeWrapper(*board.stone(6, 4), true);
    until(1.7);
    EXPECT_THAT(clips("square").at(0)->position(), IsNear(Point{416, 258}, 16));
}

TEST_F(Squares, lookLikeWhatWasSwapped) {
    begin();
    const struct {
        const S* start;
        const E* effect;
        std::string subType;
        Texts clips;
    } cases[] = {
        {S::SQUARE_CHILD, E::SQUARE, "", {"red_effect_square 32,32"}},
        {S::SQUARE_CHILD, E::SQUARE, "bombSquare", {"red_effect_square_bomb 64,32"}},
        {S::SQUARE_CHILD, E::HORIZONTAL, "lineSquare", {"red_effect_square_horizontal 64,32"}},
        {S::SQUARE_CHILD, E::SQUARE, "lineSquare", {"red_effect_square_vertical 64,32"}},
        {S::SQUARE_SQUARE_CHILD, E::SQUARE_SQUARE, "squareSquare", {"red_effect_square 64,32"}},
        {S::SQUARE_BONUS_CHILD,
         E::SQUARE_VERTICAL,
         "lineSquare",
         {"red_effect_square_container 64,32", "green_effect_vertical 0,0"}},
        {S::SQUARE_BONUS_CHILD_PERK, E::SQUARE, "", {"red_effect_square_container 32,32", "red_effect_bomb 0,0"}},
        {S::SQUARE_SQUARE_CHILD_PERK,
         E::SQUARE_SQUARE,
         "squareSquare",
         {"red_effect_square_container 64,32", "green_effect_bomb 0,0"}},
    };
    for (const auto& each : cases) {
        Explosion& target = childAt(6, 4, pair(each.effect, each.subType));
        // Started first for a duplicate, which must show and sound nothing, and then for a real
        // target. That is why one set of clips and one sound are expected after two starts.
        for (const bool isDuplicate : {true, false}) {
            target.stone()->duplicate = isDuplicate;
            start(target, each.start);
        }
        // A carried bonus is listed at 0,0 because its position is relative to the container it
        // sits in.
        EXPECT_EQ(places("_effect_"), each.clips);
        EXPECT_THAT(heard(), SizeIs(1));

        const int figures = assets->armatures()->outCount();
        // Also clears the stage for the next case, which would otherwise find this square among
        // its own clips.
        clips("square").at(0)->clean();
        player.frames(1);
        // The square's glow and the bonus that it carries disappear with it.
        EXPECT_EQ(assets->armatures()->outCount(), figures - 1 - std::ssize(each.clips));
    }
}

TEST_F(Squares, dropTheirBonusIntoTheTargetWhereItGoesOff) {
    begin();
    start(childAt(6, 4, pair(E::SQUARE_BOMB)), S::SQUARE_BONUS_CHILD);
    until(1.55);
    EXPECT_THAT(clips("container").at(0)->position(), IsNear(Point{401, 208}, 10));
    // The bonus has left its container by now: its position is no longer near 0,0 but 32 pixels
    // below the square in the same coordinates.
    EXPECT_THAT(clips("bomb").at(0)->position(), IsNear(Point{401, 240}, 10));
    // Held by Ref, because a search by id no longer finds the clip once it is gone.
    const auto bonus = clips("bomb").at(0);
    until(2.05);
    EXPECT_FALSE(bonus->active());
    EXPECT_EQ(bonus->position(), (Point{416, 288}));
    // The bonus has landed by 2.05 seconds, but the burst has to wait until some time between 2.2
    // and 2.32.
    until(2.2);
    EXPECT_THAT(clips("superstonesEffect"), IsEmpty());
    until(2.32);
    EXPECT_THAT(places("superstonesEffect"), ElementsAre("superstonesEffect 416,288"));
}

TEST_F(Squares, ofAPairMakeATargetWobbleThatStandsThem) {
    begin();
    start(childAt(6, 4, pair(E::SQUARE_SQUARE)), S::SQUARE_SQUARE_CHILD);
    until(2.21);
    // The target is squashed to about 1.14 times its width and 0.86 of its height, and must be
    // back at exactly 1 afterwards.
    EXPECT_NEAR(viewAt(6, 4)->scaleX(), 1.14, 0.03);
    EXPECT_NEAR(viewAt(6, 4)->scaleY(), 0.86, 0.03);
    until(2.9);
    EXPECT_FLOAT_EQ(viewAt(6, 4)->scaleX(), 1);
}

TEST_F(Squares, ofThePerkComeFromTheSidesOfTheScreenAndBurstEachAtItsTarget) {
    begin();
    // With the view moved and halved, a start computed in board coordinates would miss the edges
    // of the stage, which are compared in stage coordinates below.
    view.lock()->setX(100);
    view.lock()->setScale(0.5F);
    Explosion& perk = explosionAt(0, 0);
    perk.effect = match3::ExplosionEffect::PERK_SQUARE_BONUS;
    childAt(2, 2, perk);
    childAt(6, 4, perk);
    // The duplicate gets no square, so three children give two squares and two bursts.
    childAt(7, 7, perk).stone()->duplicate = true;
    effects().showStoneEffect(perk);

    ASSERT_THAT(clips("container"), SizeIs(2));
    const auto width = static_cast<float>(scenery->stage()->stageWidth);
    const float middle = static_cast<float>(scenery->stage()->stageHeight) / 2;
    for (const auto& square : clips("container")) {
        EXPECT_THAT(square->localToGlobal({}),
                    testing::AnyOf(IsNear(Point{0, middle}, 1), IsNear(Point{width, middle}, 1)));
    }
    until(2.3);
    EXPECT_THAT(places("superstonesEffect"), ElementsAre("superstonesEffect 160,160", "superstonesEffect 416,288"));
}

TEST_F(FlightsTest, energyShrinksIntoATravellerThatIsSeen) {
    begin();
    board.stone(6, 4)->setStoneType(StoneType::MOTION);
    Explosion& target = childAt(6, 4, explosionAt(0, 0));
    // While the target's view is hidden the effect must not start at all, not even with its sound.
    viewAt(6, 4)->setVisible(false);
    start(target, S::ENERGY_CHILD);
    EXPECT_THAT(heard(), IsEmpty());

    match3::MotionSwap step{nullptr, nullptr, "eat"};
    match3::MotionStoneInfo& motion = *board.stone(6, 4)->getInfo().motion();
    motion.created = true;
    motion.swaps = {&step};
    // The index stands one past the only step, so this step's motionType decides how the flight
    // ends. The step is a local to which the motion only points, so it has to outlive both rounds.
    motion.swapIndex = 1;
    viewAt(6, 4)->setVisible(true);
    for (const bool eats : {true, false}) {
        step.motionType = eats ? "eat" : "move";
        start(target, S::ENERGY_CHILD);
        EXPECT_THAT(heard(), ElementsAre("key_fly"));
        const auto energy = clips("red_effect_energy").at(0);
        player.seconds(1.8);
        EXPECT_FALSE(energy->active());
        // The energy ends 18 pixels left of and 25 above the cell's centre (416, 288), at half its
        // size. The burst follows only if the stone moved, not if it ate.
        EXPECT_THAT(energy->position(), IsNear(Point{398, 263}, 1));
        EXPECT_NEAR(energy->scale(), 0.5, 0.01);
        EXPECT_THAT(clips("superstonesEffect"), SizeIs(eats ? 0 : 1));
    }
}

}  // namespace
}  // namespace game::board_view
