/*
 * Sets off explosions on a board whose stones otherwise rest and measures how far the stone views
 * are pushed from their cells or the board itself is shaken. The forces are filled in before
 * begin(), then an effect is shown, the player advances the time, and pushes() turns the shifts of
 * a 4 x 4 board into rows of digits. The expected digits are read halfway through the push and
 * again after its end, when the stones must be back on their cells.
 */
#include "board_view/stones/CombineAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {
namespace {

using testing::ElementsAre;
using Kind = match3::ExplosionEffect;

struct StonePushes : EffectsTest {
    void beginWithForces() {
        forces = {.time = 1, .line = 20, .bomb = 40, .bombRadius = 2};
        begin();
    }
    StoneWrapper& viewAt(int x, int y) { return *board.get<StoneLayer>().getStoneWrapper(board.stone(x, y)); }
    Point shiftAt(int x, int y) { return viewAt(x, y).position() - pointOf(*board.stone(x, y)); }

    /// The direction in which each stone is pushed, as the digit of a number pad: 8 is upwards.
    Texts pushes() {
        // Shifts of up to one pixel count as rest. The signs pick the character: straight up gives
        // 4 + 0 - 3 = 1, which is "8", and right and down gives 4 + 1 + 3 = 8, which is "3".
        const auto sign = [](float pixels) { return (pixels > 1) - (pixels < -1); };
        Texts rows(4);
        for (int y = 0; y < 4; ++y) {
            for (int x = 0; x < 4; ++x) {
                rows[static_cast<size_t>(y)] += "7894.6123"[4 + sign(shiftAt(x, y).x) + 3 * sign(shiftAt(x, y).y)];
            }
        }
        return rows;
    }
    const Texts atRest = Texts(4, "....");
};

TEST_F(StonePushes, goAwayFromLinesAndBombsAndEndOnTheCells) {
    beginWithForces();
    const struct {
        const Kind* kind;
        Texts pushes;
    } cases[] = {
        {Kind::HORIZONTAL, {"8888", "....", "2222", "...."}},
        {Kind::VERTICAL, {"4.6.", "4.6.", "4.6.", "4.6."}},
        {Kind::CROSS, {"8888", "4.6.", "2222", "4.6."}},
        {Kind::DIAGONAL, {".7.3", "....", ".3.9", "3.1."}},
        {Kind::BIG_CROSS, atRest},
        {Kind::BOMB, {"789.", "4.6.", "123.", "...."}},
    };
    for (const auto& test : cases) {
        effects().showStoneEffect(explosionAt(1, 1, test.kind));
        player.seconds(0.5);
        EXPECT_EQ(pushes(), test.pushes) << test.kind->name;
        player.seconds(0.8);
        EXPECT_EQ(pushes(), atRest) << test.kind->name;
    }
}

TEST_F(StonePushes, reachFarStonesLaterOrLess) {
    beginWithForces();
    effects().showStoneEffect(explosionAt(0, 0, Kind::HORIZONTAL));
    // So early the push has reached only the three nearer columns of row 1; the stone in column 3
    // still moves by a pixel at most.
    player.seconds(0.15);
    EXPECT_THAT(pushes(), ElementsAre("....", "222.", "....", "...."));
    player.seconds(1.2);

    effects().showStoneEffect(explosionAt(0, 0, Kind::BIG_BOMB));
    player.seconds(0.5);
    EXPECT_NEAR(shiftAt(1, 0).x, 20 + 6.4, 0.5);  // the push, and the shift that the squashing adds
    // The diagonal neighbour is 1.41 cells away instead of 1, so it gets less than the 20 pixels
    // that are half of the bomb's 40.
    EXPECT_LT(shiftAt(1, 1).length(), 20);
}

TEST_F(StonePushes, leaveOutWhatIsHeldOrOnItsWay) {
    board.stone(0, 1)->netLevel = 1;
    beginWithForces();
    const auto slide = CombineAnimator::borrowObject();
    // The slide leads to the cell on which the stone already lies, so that the slide by itself
    // adds no shift to what pushes() reads.
    slide->init(viewAt(1, 1), pointOf(*board.stone(1, 1)), 1, 1, 2);
    viewAt(1, 1).setCurrentAnimator(slide);
    slide->play();
    effects().showStoneEffect(explosionAt(0, 0, Kind::HORIZONTAL));
    player.seconds(0.5);
    EXPECT_THAT(pushes(), ElementsAre("....", "..22", "....", "...."));
}

TEST_F(StonePushes, linesAndBombsShakeTheBoardEachWithItsPower) {
    // Only the shake gets values here, so the stones have to stay at rest within the board while
    // the whole wrapper moves.
    forces = {.shakeTime = 0.2F, .shakePower = 4, .shakePowerBomb = 10, .shakeScale = 1};
    begin();
    const auto place = [wrapper = view.lock()] { return Point{wrapper->x(), wrapper->y()}; };
    const Point rest = place();
    for (const auto& [kind, power] : {std::pair{Kind::VERTICAL, 4}, {Kind::BIG_CROSS, 4}, {Kind::BOMB, 10}}) {
        effects().showStoneEffect(explosionAt(1, 1, kind));
        player.frames(2);
        EXPECT_NEAR(Point::distance(place(), rest), power, 0.01) << kind->name;
        EXPECT_EQ(pushes(), atRest);
        // Together with the two frames before, this outlasts the shake time of 0.2, and the
        // wrapper must be exactly where it was before the next kind starts.
        player.seconds(0.25);
        EXPECT_EQ(place(), rest);
    }
}

}  // namespace
}  // namespace game::board_view
