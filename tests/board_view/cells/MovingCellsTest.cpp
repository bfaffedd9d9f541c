/*
 * Plays small boards and checks the views that lie on or travel with their cells: marks on moving
 * platforms, arrows where new stones drop in, and the animators that carry cells, swap blocks and
 * alpha. Fixtures set up the rules' data first and call show() afterwards, so that the layers
 * build their views from it; later changes reach a layer through explicit calls such as swap()
 * followed by updateTable(). Cells are 64 units wide, so the view of cell (x, y) is expected at
 * its centre, 64x + 32 and 64y + 32. Animators are driven by setProgress() with fixed fractions
 * instead of by a clock.
 */
#include <numbers>

#include "board_view/cells/AlphaWrapperAnimator.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/mechanics/platforms/CellAnimator.h"
#include "board_view/mechanics/swapblocks/SwapblockAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/DropData.h"
#include "match3/board/specialDrops.h"
#include "match3/mechanics/swapblocks/Swapblock.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/RunningBoard.h"
#include "tests/match3/sampleLevels.h"

namespace game::board_view {
namespace {

using display::DisplayObject;
using display::Sprite;
using match3::CellDropArrowType;
using match3::Direction;
using match3::GameCell;
using match3::GameStone;
using match3::Position;
using match3::StoneEffect;
using match3::StoneType;
using match3::TestBoard;
using testing::ElementsAre;

// Allows 0.01 of difference on each axis, because positions come out of float arithmetic, and
// prints the actual position when the match fails. It works on raw pointers and on Ref alike.
MATCHER_P2(IsAt, x, y, "") {
    *result_listener << "at " << arg->x() << ", " << arg->y();
    return std::abs(arg->x() - static_cast<float>(x)) < 0.01F && std::abs(arg->y() - static_cast<float>(y)) < 0.01F;
}

// Updates both sides of the link between table and cell: the slot that holds the cell and the
// position that the cell itself reports. putCell() hands back the cell it displaced, which is how
// the second cell is obtained before its slot is refilled.
void exchangeCells(TestBoard& board, Position a, Position b) {
    GameCell* const first = board.cell(a.x, a.y);
    GameCell* const second = board.table().putCell(b.x, b.y, first);
    board.table().putCell(a.x, a.y, second);
    first->setPosition(b.x, b.y);
    second->setPosition(a.x, a.y);
}

/// A layer whose marks turn with their platform, and which has clips on every cell.
struct Marks : PlatformMovedCellLayer {
    // The layer gets its dependencies from the board's injector, so it has to come from here and
    // not from a bare make().
    static Ref<Marks> on(TestBoard& board) {
        const auto marks = make<Marks>();
        board.get<context::Injector>().injectInto(*marks);
        return marks;
    }
    // Registers the sprite under its cell and also adds it as a child; the returned pointer serves
    // as the view's identity in later comparisons.
    DisplayObject* put(int x, int y) {
        _items.putItem(x, y, addChild(make<Sprite>()));
        return getView(x, y);
    }
    bool getRotate() const override { return true; }
    // The cell is ignored, so the same clips are reported whichever cell is asked about.
    std::vector<EffectData> getListView(const GameCell&) const override { return clips; }

    std::vector<EffectData> clips;
};

using PlatformMovedCellLayerTest = BoardViewTest;

// Row 0 shifts three views one cell to the right, row 1 exchanges two neighbours, and the view at
// (2, 1) is replaced from a place off the 4 by 2 board.
TEST_F(PlatformMovedCellLayerTest, noViewIsLostWhereOneLeavesAndAnotherArrives) {
    TestBoard board({"RGBY", "GRYB"});
    const Ref<Marks> marks = Marks::on(board);
    // Index x holds the view expected at column x afterwards. The view put at (0, 0) stands at
    // index 1, and index 0 is null because nothing moves in there.
    const std::vector<DisplayObject*> chain = {nullptr, marks->put(0, 0), marks->put(1, 0), marks->put(2, 0)};
    const std::vector<DisplayObject*> exchanged = {marks->put(1, 1), marks->put(0, 1), nullptr, marks->put(3, 1)};
    marks->put(2, 1);
    for (int x = 0; x < 3; ++x) {
        // The first argument is the cell a view goes to, the second the one it comes from. Each
        // target but the last is itself a source, so writing straight into the table would lose
        // views.
        marks->swap(*board.cell(x + 1, 0), *board.cell(x, 0));
    }
    marks->swap(*board.cell(0, 1), *board.cell(1, 1));
    marks->swap(*board.cell(1, 1), *board.cell(0, 1));
    const GameCell outside(2, 2);
    marks->swap(*board.cell(2, 1), outside);
    // swap() just records the move: until updateTable() runs, lookups still give the old layout.
    EXPECT_EQ(marks->getView(0, 0), chain[1]);
    marks->updateTable();
    // A second update must change nothing, which shows that the recorded moves are used up by the
    // first.
    marks->updateTable();
    for (int x = 0; x < 4; ++x) {
        EXPECT_EQ(marks->getView(x, 0), chain[x]) << x;
        EXPECT_EQ(marks->getView(x, 1), exchanged[x]) << x;
    }
}

struct SpecialDropLayerTest : BoardViewTest {
    // Replaces the cell's drop data with one that yields the given kinds, in order. An empty list
    // is a valid case, and the direction may be null. Stones and data are created through the
    // board's table, so nothing is freed here.
    void drop(int x, int y, const CellDropArrowType* type, const std::vector<const StoneType*>& kinds = {},
              const Direction* direction = Direction::BOTTOM) {
        std::vector<GameStone*> stones;
        for (const StoneType* kind : kinds) {
            stones.push_back(board.table().createStone(kind, x, y));
        }
        board.cell(x, y)->dropData = board.table().arena().create<match3::DropData>(type, stones);
        board.cell(x, y)->setDirection(direction);
    }
    /// Lets new stones fall in at the cells to the left of the hole and below it.
    void dropAroundTheHole() {
        drop(0, 1, CellDropArrowType::SPECIAL, {StoneType::RED, StoneType::BLUE}, Direction::LEFT);
        drop(1, 2, CellDropArrowType::SPECIAL, {StoneType::RED});
    }
    SpecialDropLayer& arrows() { return board.get<SpecialDropLayer>(); }

    match3::RunningBoard board{{"RGBY", "G#YB", "BYRG", "YRGB"}};
};

// Cells (0, 1) and (1, 2) share one large arrow. The SPECIAL_SINGLE cell at (2, 1) borders the
// same hole but keeps a small arrow of its own.
TEST_F(SpecialDropLayerTest, aHoleBehindSpecialCellsGetsOneArrowForAllOfThem) {
    dropAroundTheHole();
    drop(2, 1, CellDropArrowType::SPECIAL_SINGLE, {StoneType::GREEN}, Direction::RIGHT);
    drop(3, 0, CellDropArrowType::SPECIAL, {StoneType::PINK, StoneType::ORANGE, StoneType::PURPLE});
    drop(2, 0, CellDropArrowType::REGULAR, {StoneType::PINK});
    drop(0, 0, CellDropArrowType::SPECIAL);
    show(board).resize({64, 64, 512, 512}, {640, 640});
    player.seconds(2.2);
    picture("drop arrows");

    const SpecialDropArrowView* const poly = arrows().getView(0, 1);
    ASSERT_TRUE(poly);
    EXPECT_EQ(arrows().getView(1, 2), poly);
    // This is the centre of the hole (1, 1), not of either cell that the arrow serves: 64 + 32 =
    // 96 on both axes.
    EXPECT_THAT(poly, IsAt(96, 96));
    EXPECT_THAT(poly->getPolyDirections(), ElementsAre(Direction::LEFT, Direction::BOTTOM));
    // The two cells list three stones between them, but red occurs in both, so two distinct ones
    // remain.
    EXPECT_EQ(poly->gameStones().size(), 2U);
    EXPECT_EQ(arrows().layerForBigViews->numChildren(), 1);

    // The two are at (2, 1) and (3, 0). The regular drop at (2, 0) and the special one without
    // stones at (0, 0) add none.
    EXPECT_EQ(arrows().layerForSmallViews->numChildren(), 2);
    EXPECT_THAT(arrows().getView(3, 0), IsAt(224, 32));
    EXPECT_NEAR(arrows().getView(2, 1)->rotation(), -std::numbers::pi / 2, 0.001);

    // A clone takes over the running time of its original, here past 2 seconds, instead of
    // starting from zero.
    const Ref<SpecialDropArrowView> clone = poly->clone();
    EXPECT_GT(poly->time(), 2);
    EXPECT_NEAR(clone->time(), poly->time(), 0.002);
}

// In the wide window the height limits the board, so the arrow above column 1 must just touch the
// top. In the narrow one the width does, and the arrow at the right side must end at 500.
TEST_F(SpecialDropLayerTest, theBoardLeavesRoomForSmallArrowsAtItsEdges) {
    drop(1, 0, CellDropArrowType::SPECIAL, {StoneType::PINK, StoneType::ORANGE});
    drop(3, 2, CellDropArrowType::SPECIAL, {StoneType::GREEN}, Direction::LEFT);
    FieldWrapper& wrapper = show(board);
    wrapper.resize({0, 0, 900, 600}, {900, 600});
    EXPECT_NEAR(arrows().getView(1, 0)->getBounds(scenery->root().get()).top(), 0, 0.01);
    wrapper.resize({0, 0, 500, 600}, {500, 600});
    EXPECT_NEAR(arrows().getView(3, 2)->getBounds(scenery->root().get()).right(), 500, 0.01);
    // No arrow sticks out on the left, so no room is kept there: the first cell's centre is half a
    // cell, 32 scaled units, from the edge.
    EXPECT_NEAR(wrapper.cellToGlobal(0, 0).x, 32 * wrapper.scale(), 0.01);
    picture("room for drop arrows");
}

// Showing the board leaves the drop types alone; markSurroundedDrops() changes them. Cell (2, 2)
// stays NONE: its right neighbour has stones but drops downwards, and the one below drops away
// from it but has no stones.
TEST_F(SpecialDropLayerTest, itIsTheRulesThatMarkTheCellBehind) {
    dropAroundTheHole();
    drop(1, 1, CellDropArrowType::NONE);
    drop(3, 1, CellDropArrowType::REGULAR);
    drop(3, 2, CellDropArrowType::SPECIAL, {StoneType::RED});
    drop(2, 2, CellDropArrowType::NONE);
    drop(2, 3, CellDropArrowType::SPECIAL);
    show(board);
    const auto typeAt = [&](int x, int y) { return board.cell(x, y)->dropData->getDropArrow(); };
    EXPECT_EQ(typeAt(1, 1), CellDropArrowType::NONE);
    markSurroundedDrops(board.table());
    EXPECT_EQ(typeAt(1, 1), CellDropArrowType::SPECIAL_SURROUNDED);
    EXPECT_EQ(typeAt(3, 1), CellDropArrowType::REGULAR);
    EXPECT_EQ(typeAt(2, 2), CellDropArrowType::NONE);
}

// After both cells turn REGULAR, the field update removes the small arrow, while the large one is
// still found under its cell.
TEST_F(SpecialDropLayerTest, onlyASmallArrowGoesWithItsType) {
    dropAroundTheHole();
    drop(3, 0, CellDropArrowType::SPECIAL, {StoneType::PINK}, nullptr);
    FieldWrapper& wrapper = show(board);
    // A drop without a direction leaves the arrow unrotated.
    EXPECT_EQ(arrows().getView(3, 0)->rotation(), 0);
    drop(3, 0, CellDropArrowType::REGULAR);
    drop(1, 2, CellDropArrowType::REGULAR);
    wrapper.udateFieldView();
    EXPECT_EQ(arrows().getView(3, 0), nullptr);
    EXPECT_EQ(arrows().layerForSmallViews->numChildren(), 0);
    EXPECT_TRUE(arrows().getView(1, 2));
}

// A falling stone moves the arrow only once its spawnedCell is set, and then just the branch for
// that cell's direction. The movement is over within half a second.
TEST_F(SpecialDropLayerTest, onlyTheBranchThatAStoneComesOutOfMoves) {
    dropAroundTheHole();
    show(board);
    const SpecialDropArrowView& poly = *arrows().getView(1, 2);
    GameStone& stone = *board.stone(1, 2);
    arrows().nextFallStone(stone);
    EXPECT_FALSE(poly.isDropping(Direction::BOTTOM));
    stone.spawnedCell = board.cell(1, 2);
    arrows().nextFallStone(stone);
    EXPECT_TRUE(poly.isDropping(Direction::BOTTOM));
    EXPECT_FALSE(poly.isDropping(Direction::LEFT));
    player.seconds(0.5);
    EXPECT_FALSE(poly.isDropping(Direction::BOTTOM));
}

TEST_F(SpecialDropLayerTest, anArrowOfARealLevelMovesWhenItsColumnIsFilled) {
    const auto file = match3::sampleLevels().front().parent_path() / "37-own-springs.json";
    match3::TestLevel level(match3::readLevel(file));
    // With pink at (0, 1) and (0, 2), dragging the pink stone from (1, 3) to the left completes
    // three in column 0, so that column has to be refilled from its top.
    for (const Position place : {Position{0, 1}, {0, 2}, {1, 3}}) {
        level.field().replaceStoneType(level.table().getStone(place.x, place.y), StoneType::PINK);
    }
    show(level);
    const auto mover = make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::GREEDY, 1U);
    mover->start();
    // The drag has to wait until the level accepts a turn.
    ASSERT_TRUE(mover->waitForTurn());
    drag(1, 3, Direction::LEFT);
    const SpecialDropLayer& springs = level.get<SpecialDropLayer>();
    EXPECT_TRUE(player.waitFor([&] { return springs.getView(0, 0)->isDropping(Direction::BOTTOM); }));
    EXPECT_FALSE(springs.getView(6, 0)->isDropping(Direction::BOTTOM));
}

// Arrows belong to places on the board, unlike marks, which travel with their cells. Both the
// copying of cells and a recorded swap must therefore leave the arrow at (2, 2).
TEST_F(SpecialDropLayerTest, anArrowStaysWhereItIsWhenCellsMoveUnderIt) {
    drop(2, 2, CellDropArrowType::SPECIAL_SINGLE, {StoneType::RED});
    drop(0, 0, CellDropArrowType::SPECIAL_SINGLE, {StoneType::BLUE});
    show(board);
    SpecialDropArrowView* const arrow = arrows().getView(2, 2);
    SpecialDropArrowView* const other = arrows().getView(0, 0);
    exchangeCells(board, {2, 2}, {2, 3});
    arrows().duplicateCells();
    EXPECT_EQ(arrows().getView(2, 2), arrow);
    arrows().swap(*board.cell(2, 3), *board.cell(2, 2));
    arrows().updateTable();
    EXPECT_EQ(arrows().getSpecialDropArrow(board.cell(2, 2)), arrow);
    EXPECT_EQ(arrows().getView(2, 2), arrow);
    EXPECT_EQ(arrows().getView(2, 3), nullptr);
    EXPECT_EQ(arrows().getView(0, 0), other);

    // Here the source comes first and the target second, the reverse of swap(). The moves form a
    // ring and count as simultaneous: the arrow from (0, 0) lands on (2, 2) while the one there
    // goes on to (3, 3). Nothing stood at (3, 3), so (0, 0) ends up empty.
    const SpecialDropLayer::CellMove round[] = {{board.cell(0, 0), board.cell(2, 2)},
                                                {board.cell(2, 2), board.cell(3, 3)},
                                                {board.cell(3, 3), board.cell(0, 0)}};
    arrows().swapCells(round);
    EXPECT_EQ(arrows().getView(0, 0), nullptr);
    EXPECT_EQ(arrows().getView(2, 2), other);
    EXPECT_EQ(arrows().getView(3, 3), arrow);
}

TEST_F(SpecialDropLayerTest, aLargeArrowStaysWhileOneOfItsCellsIsInView) {
    dropAroundTheHole();
    show(board);
    const SpecialDropArrowView& poly = *arrows().getView(1, 2);
    auto& visibility = board.get<FieldItemsVisibilityController>();
    // A shift by one cell takes (0, 1) out of view but leaves (1, 2), so the alpha reported for
    // the hidden cell must not dim the shared arrow. At -128 both cells are out and the arrow
    // hides.
    visibility.setFieldAnimation({-64, 0});
    arrows().updateAlphaClipping(0, 1, false, 0.2F);
    EXPECT_TRUE(poly.visible());
    EXPECT_EQ(poly.alpha(), 1);
    arrows().updateAlphaClipping(1, 2, true, 0.5F);
    EXPECT_EQ(poly.alpha(), 0.5F);
    visibility.setFieldAnimation({-128, 0});
    EXPECT_FALSE(poly.visible());
}

TEST_F(SpecialDropLayerTest, everyStoneHasItsSmallPicture) {
    // The rows also fix precedence: a RANDOM stone keeps its universal picture even when marked,
    // whereas the mark on a red bomb wins over its effect. For swirl, level 1 has no suffix and
    // level 2 does.
    const struct {
        const StoneType* kind;
        const StoneEffect* effect;
        int level;
        bool mark;
        std::string name;
    } cases[] = {
        {StoneType::RANDOM, StoneEffect::VIRTUAL_LINE, 1, true, "universalLineDrop"},
        {StoneType::RANDOM, StoneEffect::BOMB, 1, false, "universalBombDrop"},
        {StoneType::RED, StoneEffect::BOMB, 1, true, "markInChestDrop"},
        {StoneType::PINK, nullptr, 1, false, "pinkDrop"},
        {StoneType::RUNE_PAW, nullptr, 1, false, "rune_pawDrop"},
        {StoneType::RED, StoneEffect::SUPER, 1, false, "superStoneIdleDrop"},
        {StoneType::RED, StoneEffect::SWIPE, 1, false, "swipe_effect_swipeDrop"},
        {StoneType::SWIRL, nullptr, 1, false, "swirlDrop"},
        {StoneType::SWIRL, nullptr, 2, false, "swirlDrop2"},
        {StoneType::CRAFT, nullptr, 3, false, "craftLvl3Drop"},
        {StoneType::GLASS, nullptr, 1, false, "glassDrop"},
        {StoneType::RED, StoneEffect::ICE_CREAM, 1, false, "iceCreamBallDrop"},
        {StoneType::BLUE, StoneEffect::VERTICAL, 1, false, "blue_effect_verticalDrop"},
    };
    const auto parent = make<Sprite>();
    ArmaturePoolObject pictures("dropStones", *parent);
    for (const auto& [kind, effect, level, mark, name] : cases) {
        GameStone stone(kind, 0, 0, effect);
        stone.setLevel(level);
        stone.mark = mark;
        EXPECT_EQ(SpecialDropArrowView::getAnimationName(stone), name);
        // Showing the name as well ties it to the dropStones armature, not just to the expected
        // text.
        pictures.show(name);
        EXPECT_EQ(pictures.animationName(), name);
    }
}

struct CellAnimatorTest : BoardViewTest {
    CellAnimatorTest() {
        // Ice and net are set before show(), so that their views exist when a test asks for them.
        board.cell(1, 0)->iceLevel = 1;
        board.stone(1, 0)->netLevel = 1;
        show(board);
    }
    // Builds an animator that moves cell (1, 0) along the given places, together with its stone
    // and what the ice and mark layers hold there.
    Ref<CellAnimator> carry(const std::vector<Position>& move) {
        BaseCellLayer* const layers[] = {&board.get<IceLayer>(), marks.get()};
        return make<CellAnimator>(*board.cell(1, 0), move, 1.0F, board.get<StoneLayer>(), layers,
                                  board.get<FieldItemsVisibilityController>());
    }
    StoneWrapper* stone() { return board.get<StoneLayer>().getStoneWrapper(board.stone(1, 0)); }

    TestBoard board{{"RGB", "GBR"}};
    Ref<Marks> marks = Marks::on(board);
};

TEST_F(CellAnimatorTest, carriesAllOfACellAndLeavesOnlyTheStoneThere) {
    const DisplayObject* const ice = board.get<IceLayer>().getView(1, 0);
    DisplayObject* const mark = marks->put(1, 0);
    mark->setRotation(0.25F);
    const auto clip = make<Sprite>();
    marks->clips = {{board.cell(1, 0), clip, false}};
    // The repeated place adds no length: 64 across, 0, then 64 down make 128. Progress 0.75 is
    // thus 96 units along, halfway down the last step, at y = 64.
    const std::vector<Position> move = {{1, 0}, {2, 0}, {2, 0}, {2, 1}};
    EXPECT_EQ(CellAnimator::getTempDistance(move), 128);
    const Ref<CellAnimator> animator = carry(move);

    animator->setProgress(0.5F);
    EXPECT_THAT(ice, IsAt(160, 32));
    // The tilt is added to the mark's own 0.25: 1 more at halfway, 0.5 more at three quarters. The
    // ice layer does not rotate.
    EXPECT_NEAR(mark->rotation(), 1.25, 0.001);
    // A clip disposed of midway must not be moved again, so it keeps the offset of 64, 0 it had at
    // halfway.
    clip->dispose();
    animator->setProgress(0.75F);
    EXPECT_THAT(stone(), IsAt(160, 64));
    EXPECT_NEAR(mark->rotation(), 0.75, 0.001);
    EXPECT_EQ(ice->rotation(), 0);
    EXPECT_THAT(clip, IsAt(64, 0));

    animator->setProgress(1);
    // Completion puts the ice back at its starting cell, since its layer has yet to take over the
    // move, but leaves the stone and its net at the end of the path.
    animator->onComplete();
    EXPECT_THAT(ice, IsAt(96, 32));
    EXPECT_THAT(stone(), IsAt(160, 96));
    EXPECT_THAT(stone()->getBlocker(Blocker::Net), IsAt(160, 96));
}

TEST_F(CellAnimatorTest, hidesWhatIsOutOfViewUntilTheEnd) {
    // The board is three cells wide, so its right edge is at 192. From 96, a path of 128 reaches
    // exactly that at 0.75, and there the stone hides.
    const Ref<CellAnimator> animator = carry({{1, 0}, {3, 0}});
    animator->setProgress(0.74F);
    EXPECT_TRUE(stone()->visible());
    animator->setProgress(0.75F);
    EXPECT_FALSE(stone()->visible());
    animator->onComplete();
    EXPECT_TRUE(stone()->visible());

    // A path of zero length must not spoil the position by a division by zero.
    const Ref<CellAnimator> still = carry({{1, 0}, {1, 0}});
    still->setProgress(0.5F);
    EXPECT_THAT(board.get<IceLayer>().getView(1, 0), IsAt(96, 32));
}

using SmallAnimators = BoardViewTest;

TEST_F(SmallAnimators, aSwapBlockTakesTheSameTimeForEachStep) {
    match3::SwapblockData data;
    data.speedTime = 100;
    const match3::LevelCounter counter;
    const match3::Swapblock block{&data, {1, counter, {}}, {}, nullptr, 0, {{1, 0}, {2, 0}, {2, 3}}};
    const auto wall = make<Sprite>();
    wall->setX(10);
    const auto animator = make<SwapblockAnimator>(block, wall, true);
    EXPECT_EQ(animator->getDistance(), 256);
    EXPECT_FLOAT_EQ(animator->getTime(), 1.6F);
    // Distance is 64 + 192 = 256, yet each step takes half the time: at 0.5 the wall has gone 64
    // across, at 0.75 half of the 192 down. Offsets are added to its starting x of 10.
    for (const auto& [progress, x, y] : {std::tuple(0.5F, 74, 0), {0.75F, 74, 96}, {1.0F, 74, 192}}) {
        animator->setProgress(progress);
        EXPECT_THAT(wall, IsAt(x, y));
    }
    // Completion returns the wall to where it started.
    animator->onComplete();
    EXPECT_THAT(wall, IsAt(10, 0));
}

TEST_F(SmallAnimators, stonesFadeEachFromItsOwnAlpha) {
    const auto dimmed = make<Sprite>();
    const auto lit = make<Sprite>();
    lit->setAlpha(0.5F);
    // The number beside each sprite is the alpha it heads for. Halfway from 1 to 0.3 is 0.65, and
    // halfway from 0.5 to 1 is 0.75.
    make<AlphaWrapperAnimator>(std::vector<AlphaWrapper>{{dimmed, 0.3F}, {lit, 1}})->setProgress(0.5F);
    EXPECT_FLOAT_EQ(dimmed->alpha(), 0.65F);
    EXPECT_FLOAT_EQ(lit->alpha(), 0.75F);
}

}  // namespace
}  // namespace game::board_view
