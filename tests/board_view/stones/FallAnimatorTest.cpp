/*
 * Checks how a stone's view follows a path of cells: its speed, the bounce at the end, gaps,
 * teleports and cells where it is hidden. fall() hands a path to the stones layer, which returns
 * the seconds it will take and sets an animator on the stone's wrapper; advance() then drives that
 * animator by exact steps. Cells are 64 wide, so the middle of cell (0, 0) is at (32, 32).
 */
#include "board_view/stones/FallAnimator.h"
#include "tests/board_view/stones/StonesTest.h"
#include "tests/support/LogLines.h"

namespace game::board_view {
namespace {

using match3::Direction;
using match3::PathItem;
using Path = std::vector<PathItem>;

/// Seconds for the first and the second cell of a fall from rest.
constexpr float FIRST = 0.182857F;
constexpr float SECOND = 0.139217F;

PathItem at(int x, int y, const Direction* gravity = Direction::BOTTOM) {
    return {.posX = x, .posY = y, .gravity = gravity};
}

PathItem gap(int y) {
    PathItem item = at(0, y);
    item.fallThu = true;
    return item;
}

// Both ends are included, and the first is where the stone starts: down(0, 1) is a fall of one
// cell.
Path down(int fromY, int toY) {
    Path path;
    for (int y = fromY; y <= toY; ++y) {
        path.push_back(at(0, y));
    }
    return path;
}

struct FallAnimatorTest : StonesTest {
    FallAnimatorTest() {
        deal({"RG", "GB", "BR"});
        wrapper = wrapperAt(0, 0);
    }

    // A higher step means that the stone is already falling and begins faster. advanceTime is time
    // that counts as spent when the fall begins.
    float fall(const Path& path, int step = 1, float advanceTime = 0) {
        stone(0, 0).spawnIteration = step;
        return stones->fallStone(stone(0, 0), path, advanceTime);
    }
    /// Runs one frame of exactly this length.
    void advance(float seconds) { dynamic_cast<TweenAnimator&>(*wrapper->currentAnimator()).advanceTime(seconds); }

    Ref<StoneWrapper> wrapper;
};

TEST_F(FallAnimatorTest, fallsFasterAndFasterUpToALimit) {
    // Steps add up: three cells take 0.182857 + 0.139217 + 0.117811 = 0.439885, and the last part
    // equals one cell from step 3. From step 12 on, two cells take 0.128 together.
    const struct {
        int cells;
        int step;
        float seconds;
    } cases[] = {{1, 1, FIRST}, {3, 1, 0.439885F}, {1, 3, 0.117811F}, {1, 11, 0.066275F}, {2, 12, 0.128F}};
    for (const auto& [cells, step, seconds] : cases) {
        // Without this the next path would be added to the fall before it.
        wrapper->stopMoving();
        EXPECT_NEAR(fall(down(0, cells), step), seconds, 1e-5) << cells << " from step " << step;
    }
}

TEST_F(FallAnimatorTest, bouncesAgainstItsGravityUnlessItCameInSlanted) {
    // A bounce goes 8 back against gravity: up from 96 to 88, or left from 96 to 88 when gravity
    // points right. The slanted arrival stays at rest, so its top is its end.
    const struct {
        PathItem end;
        Point top;
    } cases[] = {{at(0, 1), {32, 88}}, {at(1, 0, Direction::RIGHT), {88, 32}}, {at(1, 1), {96, 96}}};
    for (const auto& [end, top] : cases) {
        const Point rest = CellsLayer::getPoint(end.posX, end.posY);
        advance(fall({at(0, 0), end}));
        EXPECT_EQ(wrapper->position(), rest);
        advance(0.01F);
        // The bounce lasts 0.1875 seconds and is highest halfway.
        advance(0.1875F / 2);
        EXPECT_THAT(wrapper->position(), isAt(top.x, top.y));
        advance(0.1875F / 2);
        EXPECT_EQ(wrapper->position(), rest);
        EXPECT_EQ(wrapper->currentAnimator(), nullptr);
    }
}

TEST_F(FallAnimatorTest, goesOnWithoutABounceOrAJumpWhenItsPathGrows) {
    fall(down(0, 1), 1, 0.007F);
    // With the 0.007 already spent, this ends the first cell and runs a quarter of the second
    // cell's time beyond it. That surplus must not be lost: after another quarter the stone is
    // halfway from 96 to 160, at 128.
    advance(FIRST - 0.007F + SECOND / 4);
    EXPECT_NEAR(fall({at(0, 2)}, 2), SECOND, 1e-5) << "only the time that was added";
    advance(SECOND / 4);
    EXPECT_THAT(wrapper->position(), isAt(32, 128));
}

TEST_F(FallAnimatorTest, startsWhereItIsSeenWhenItsPathHasOnlyAnEnd) {
    wrapper->setPosition({32, 24});
    advance(fall({at(0, 1)}, 2) / 2);
    // Halfway between the place where it is seen and the end: (24 + 96) / 2 = 60.
    EXPECT_THAT(wrapper->position(), isAt(32, 60));
}

TEST_F(FallAnimatorTest, fadesOverAGapInOneStep) {
    const Path through{gap(1), gap(3), at(0, 4)};
    Path whole = through;
    whole.insert(whole.begin(), at(0, 0));
    // For the rules the stone has landed already. That must not change where its view begins to fall.
    stone(0, 0).setPosition(0, 4);
    // The second path lacks its start, so the fall begins at the wrapper's place and must come out
    // the same.
    for (const Path& path : {whole, through}) {
        wrapper->setPosition({32, 32});
        EXPECT_NEAR(stones->fallStone(wrapper->stone(), path, 0), FIRST, 1e-5);
        // The whole gap takes the time of one cell. The stone goes out over the first half of a
        // cell and comes in over the last half: a quarter in, it is at 32 + 16 = 48, and at three
        // quarters at 288 - 16 = 272.
        advance(FIRST / 4);
        EXPECT_THAT(wrapper->position(), isAt(32, 48));
        EXPECT_NEAR(wrapper->alpha(), 0.55, 0.01);
        advance(FIRST / 2);
        EXPECT_THAT(wrapper->position(), isAt(32, 272));
        // Taking the animator away in the middle must put the stone at its end, fully opaque.
        wrapper->setCurrentAnimator(nullptr);
        EXPECT_THAT(wrapper->position(), isAt(32, 288));
        EXPECT_EQ(wrapper->alpha(), 1);
    }
}

TEST_F(FallAnimatorTest, aCopyGoesIntoATeleportWhileTheStoneComesOut) {
    PathItem behindExit = at(1, 1);
    behindExit.teleport = true;
    behindExit.teleportInDirection = Direction::RIGHT;
    behindExit.teleportOutDirection = Direction::TOP;
    // The jump to the cell behind the exit takes no time, so three moves cost only two steps.
    EXPECT_NEAR(fall({at(0, 0), at(1, 0), behindExit, at(1, 2)}), FIRST + SECOND, 1e-5);
    advance(FIRST / 2);
    advance(FIRST / 2 + SECOND / 4);

    const auto isRectangle = [](float x, float y, float width, float height) {
        using testing::FloatNear;
        return testing::Optional(testing::FieldsAre(FloatNear(x, 0.01F), FloatNear(y, 0.01F), FloatNear(width, 0.01F),
                                                    FloatNear(height, 0.01F)));
    };
    const Ref<BaseStoneGfx> copy = refTo(wrapper->fakeView());
    ASSERT_TRUE(copy);
    // A quarter into the second step both have moved 16. The copy has 16 of its 64 past the right
    // border and shows 48; the stone shows only the 16 that have come out below.
    EXPECT_THAT((Point{copy->x(), copy->y()}), isAt(96 + 16, 32));
    EXPECT_THAT(copy->clipRect(), isRectangle(-32, -32, 48, 64));
    EXPECT_THAT(wrapper->position(), isAt(96, 96 + 16));
    EXPECT_THAT(wrapper->clipRect(), isRectangle(-32, 16, 64, 16));

    player.seconds(SECOND + 0.05);
    EXPECT_EQ(copy->parent(), nullptr);
    EXPECT_FALSE(wrapper->clipRect());
}

TEST_F(FallAnimatorTest, aNewStoneIsHiddenUntilItsLegTouchesTheBoard) {
    stones->removeWrapper(stone(0, 0), true);
    Path path = down(-2, 0);
    path[0].visible = path[1].visible = false;
    fall(path);
    // The fall made a new wrapper for the stone, as the old one was removed.
    wrapper = wrapperAt(0, 0);
    EXPECT_THAT(wrapper->position(), isAt(32, -96));
    advance(FIRST / 2);
    EXPECT_FALSE(wrapper->visible());
    // Now in the second leg, which ends on the board; the first ran between two hidden cells.
    advance(FIRST);
    EXPECT_TRUE(wrapper->visible());
}

TEST_F(FallAnimatorTest, aFallWithoutAPathOrAnythingToSeeIsOnlyLogged) {
    // Has to exist before the falls to catch what they log.
    test::LogLines errors;
    const match3::GameStone empty(match3::StoneType::EMPTY, 1, 2);
    EXPECT_EQ(fall({}), 0);
    EXPECT_EQ(stones->fallStone(empty, down(0, 1), 0), 0);
    EXPECT_EQ(wrapper->currentAnimator(), nullptr);
    using testing::HasSubstr;
    EXPECT_THAT(errors.takeErrors(),
                testing::AllOf(HasSubstr("FallStones path.length - 0, type= red, effect=effect_none, x=0, y=0"),
                               HasSubstr("FallStones wrapper - null, type= empty")));
}

}  // namespace
}  // namespace game::board_view
