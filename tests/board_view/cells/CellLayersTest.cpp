/*
 * Checks what the layers around the stones show for the state of their cells: colours, walls, ice,
 * puddles, ink, exits, posters, hints and belts. The usual path is to set fields on a small board,
 * show it, change a field, call an update or let time pass, and then read the skin, place or
 * visibility of a view. Places are in pixels at 64 to a cell, and an object's place is mostly the
 * middle of its cell. Some tests hold on to a view or clip to see whether it is reused or
 * disposed.
 */
#include <numbers>

#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/ClinchLayer.h"
#include "board_view/cells/IceCreamHintLayaer.h"
#include "board_view/cells/PostersLayer.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/effects/EffectMultipointAnimation.h"
#include "board_view/mechanics/conveyors/ConveyorTile.h"
#include "board_view/panels/ScoreLayer.h"
#include "display/drawing/BaseMeshSprite.h"
#include "display/text/TextField.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/CellColor.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/MotionData.h"
#include "match3/board/SwapblockData.h"
#include "match3/mechanics/poster/PosterController.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/RunningBoard.h"
#include "tests/match3/sampleLevels.h"

namespace game::board_view {
namespace {

using display::DisplayObject;
using match3::Direction;
using match3::GameCell;
using match3::Poster;
using match3::RunningBoard;
using match3::TestBoard;
using testing::ElementsAre;

constexpr float PI = std::numbers::pi_v<float>;

Point placeOf(const DisplayObject& view) {
    return {view.x(), view.y()};
}

// A cell without a view gives an empty string, so the skins of several layers can be joined and
// compared at once.
std::string skinAt(const BottomLayerBase& layer, int x, int y) {
    return layer.getView(x, y) ? layer.getView(x, y)->getSkinName() : "";
}

using CellsLayerTest = BoardViewTest;

TEST_F(CellsLayerTest, knowsWhereCellsAre) {
    TestBoard board({"###", "#RG", "#GR"});
    show(board);
    // The middle is 64 times the cell plus 32: -1 gives -32 and 0 gives 32. Cells outside the
    // board are reckoned the same way.
    EXPECT_EQ(CellsLayer::getPoint(-1, 0), Point(-32, 32));
    // Parts of a cell are allowed: 0.5 * 64 + 32 = 64, and 2 * 64 + 32 = 160.
    EXPECT_EQ(CellsLayer::getDiscretePoint(0.5F, 2), Point(64, 160));
    // The empty first row and column do not count. The rest begins at cell (1, 1) and is two cells
    // wide and high, hence 64 and 128.
    EXPECT_EQ(board.get<CellsLayer>().getFieldRect(), (Rectangle{64, 64, 128, 128}));
    EXPECT_EQ(CellsLayer::getPosterCenterPoint(Poster(board.cell(1, 0), board.cell(2, 2))), Point(128, 128));

    match3::MotionData motion;
    motion.portalPivot = Direction::LEFT;
    GameCell cell(1, 1);
    cell.motionData = &motion;
    EXPECT_EQ(CellsLayer::getPoint2(cell), Point(96, 96));
    // Only with this motion type does the pivot matter: the point moves half a cell to the left,
    // from 96 to 64.
    motion.motionType = 3;
    EXPECT_EQ(CellsLayer::getPoint2(cell), Point(64, 96));
}

TEST_F(CellsLayerTest, aColourIsHiddenByIceAndSandAndElseKeepsItsClip) {
    TestBoard board({"RGB#"});
    for (int x = 0; x < 4; ++x) {
        board.cell(x, 0)->cellColor = match3::CellColor::DARKNESS;
    }
    board.cell(1, 0)->iceLevel = 1;
    board.stone(2, 0)->sandLevel = 1;
    FieldWrapper& wrapper = show(board);
    const CellsLayer& cells = board.get<CellsLayer>();
    const auto colorAt = [&](int x) { return cells.getCell(x, 0)->getChildByName("colorCell2"); };
    // Kept to be compared after the update, which must leave the clip of an unchanged cell in
    // place.
    const DisplayObject* const clip = colorAt(0);
    EXPECT_TRUE(clip);
    // These are the cell under ice, the one whose stone has sand, and the hole; all three have a
    // colour set.
    EXPECT_FALSE(colorAt(1) || colorAt(2) || colorAt(3));
    EXPECT_FALSE(cells.getCell(3, 0)->visible());
    EXPECT_GT(cells.getCell(0, 0)->playColor(), 0);
    EXPECT_EQ(cells.getCell(1, 0)->playColor(), 0);

    // Taking the ice away uncovers the colour, though cellColor itself was never changed.
    board.cell(1, 0)->iceLevel = 0;
    wrapper.udateFieldView();
    EXPECT_TRUE(colorAt(1));
    EXPECT_EQ(colorAt(0), clip);
    board.cell(0, 0)->cellColor = match3::CellColor::LIGHT;
    wrapper.udateFieldView();
    EXPECT_FALSE(colorAt(0));
    // The clip of the old colour must be removed and not merely hidden, so one child is left.
    EXPECT_EQ(cells.getCell(0, 0)->numChildren(), 1);
}

TEST_F(CellsLayerTest, wallsAreDrawnWhereCellsAreClosed) {
    TestBoard board({"RGB#"});
    board.cell(0, 0)->clinchId = 5;
    board.cell(1, 0)->clinchId = 16;
    board.cell(3, 0)->clinchId = 1;
    FieldWrapper& wrapper = show(board);
    const auto wallsAt = [&](int x) {
        const DisplayObject* const walls = board.get<ClinchLayer>().getView(x, 0);
        return walls ? walls->name() : "";
    };
    EXPECT_EQ(wallsAt(0), "clinch_5");
    // The joined string is empty only if none of the three cells has walls. The hole has none even
    // though its id, 1, is drawn on an open cell below.
    EXPECT_EQ(wallsAt(1) + wallsAt(2) + wallsAt(3), "") << "an unknown clinch, an open cell and a hole";

    board.cell(0, 0)->clinchId = 0;
    board.cell(2, 0)->clinchId = 1;
    wrapper.udateFieldView();
    // One update has to do both: take away walls that are no longer there and add new ones.
    EXPECT_EQ(wallsAt(0), "");
    EXPECT_EQ(wallsAt(2), "clinch_1");
}

TEST_F(CellsLayerTest, viewsFollowTheirCells) {
    TestBoard board({"RGB"});
    show(board);
    CellsLayer& cells = board.get<CellsLayer>();
    // The cells change places in a ring: the one at 2 goes to 0, the one at 0 to 1 and the one at
    // 1 to 2.
    const std::vector<GameCell*> moved = {board.cell(2, 0), board.cell(0, 0), board.cell(1, 0)};
    // Noted before the cells move, because getCell() looks views up by position.
    const std::vector<Cell*> views = {cells.getCell(2, 0), cells.getCell(0, 0), cells.getCell(1, 0)};
    for (int x = 0; x < 3; ++x) {
        moved[x]->setPosition(x, 0);
    }
    // The updates start only when all positions are set, so the first cell comes to a place where
    // another cell's view is still registered. That view must not be lost.
    for (const GameCell* cell : moved) {
        cells.updateCellGraphics(*cell);
    }
    for (int x = 0; x < 3; ++x) {
        EXPECT_EQ(cells.getCell(x, 0), views[x]);
        EXPECT_EQ(placeOf(*views[x]), CellsLayer::getPoint(x, 0));
    }
    EXPECT_EQ(cells.getView(3, 0), nullptr);
}

TEST_F(CellsLayerTest, changesAreToldOnceWhenTheyHaveSettled) {
    using enum CellsLayer::Change;
    TestBoard board({"RG"});
    show(board);
    CellsLayer& cells = board.get<CellsLayer>();
    // Each update starts the wait again, so steps of 0.2 seconds never let the change settle.
    for (int i = 0; i < 3; ++i) {
        cells.updateCellGraphics(*board.cell(0, 0));
        player.seconds(0.2);
        EXPECT_EQ(cells.popIsChanged(), Recent);
    }
    player.seconds(0.25);
    // 0.45 seconds have passed since the last update here and 0.55 at the next check, so the time
    // to settle lies between the two.
    EXPECT_EQ(cells.popIsChanged(), Recent);
    player.seconds(0.1);
    EXPECT_EQ(cells.popIsChanged(), Settled);
    // Settled is told once; asking again gives None until something else changes.
    EXPECT_EQ(cells.popIsChanged(), None);
}

TEST_F(CellsLayerTest, theCloneOfAMirrorGleamsInStep) {
    TestBoard board({"RG"});
    board.cell(0, 0)->mirror = true;
    show(board);
    const CellsLayer& cells = board.get<CellsLayer>();
    EXPECT_EQ(cells.getClone(*cells.getCell(1, 0)), nullptr);

    player.seconds(0.2);  // past the beginning of the level's first glint
    cells.getCell(0, 0)->playMirror();
    player.seconds(0.5);
    const auto clone = std::static_pointer_cast<Cell>(cells.getClone(*cells.getCell(0, 0)));
    player.seconds(0.25);
    // The glint started 0.5 seconds before the clone was made and ran 0.25 after it, which gives
    // 0.75. A clone that began its own glint would stand at 0.25.
    EXPECT_NEAR(clone->getMirror()->armature()->animation().lastAnimationState().currentTime(), 0.75, 0.04);
}

using BottomLayers = BoardViewTest;

TEST_F(BottomLayers, showWhatLiesOnACell) {
    static int anything;  // never read: the layers only check whether a cell has a belt
    // Static, because the cases below are plain function pointers and their lambdas therefore
    // cannot capture anything.
    static auto* const belt = reinterpret_cast<match3::ConveyorDirections*>(&anything);
    // The expected text joins the skins of platform, ice, puddle and ink in this order, so ink
    // over a puddle reads "puddle_1" and then "Ink_back". Levels beyond the last skin show the
    // third one, as 9 does. A poster changes the look of ice at level 1 but not at level 2.
    const struct {
        void (*prepare)(GameCell&);
        std::string skins;
    } cases[] = {
        {[](GameCell& cell) { cell.iceLevel = 1; }, "ice_1"},
        {[](GameCell& cell) { cell.iceLevel = 9; }, "ice_3"},
        {[](GameCell& cell) { cell.iceLevel = 1, cell.activePoster = true; }, "ice_poster"},
        {[](GameCell& cell) { cell.iceLevel = 2, cell.activePoster = true; }, "ice_2"},
        {[](GameCell& cell) { cell.iceLevel = 1, cell.isNull = true; }, ""},
        {[](GameCell& cell) { cell.inkLevel = 2, cell.puddleLevel = 1; }, "puddle_1Ink_back"},
        {[](GameCell& cell) { cell.puddleLevel = 9; }, "puddle_3"},
        {[](GameCell& cell) { cell.platformUnion = true, cell.roadType = 1; }, "platformBack"},
        {[](GameCell& cell) { cell.platformUnion = true, cell.mirror = true; }, ""},
        {[](GameCell& cell) { cell.platformUnion = true, cell.conveyorDirections = belt; }, ""},
    };
    TestBoard board({"RG"});
    FieldWrapper& wrapper = show(board);
    for (const auto& [prepare, skins] : cases) {
        // A new cell for each case, so no field is carried over. The views of the case before are
        // still there, and updateCell() has to replace or remove them.
        GameCell cell(1, 0);
        prepare(cell);
        wrapper.updateCell(cell);
        EXPECT_EQ(skinAt(board.get<PlatformsLayer>(), 1, 0) + skinAt(board.get<IceLayer>(), 1, 0) +
                      skinAt(board.get<PuddleLayer>(), 1, 0) + skinAt(board.get<InkLayer>(), 1, 0),
                  skins);
    }
    EXPECT_FALSE(board.get<IceLayer>().hasAnyClipVisibleItem());
}

TEST_F(BottomLayers, aHitTakesOneLevelOffAViewThatLagsBehind) {
    TestBoard board({"RG"});
    GameCell& cell = *board.cell(1, 0);
    cell.iceLevel = 3;
    cell.puddleLevel = 2;
    show(board);
    IceLayer& ice = board.get<IceLayer>();
    EXPECT_EQ(placeOf(*ice.getView(1, 0)), Point(96, 32));
    // The view shows 3 and the cell still has 3, so there is nothing to take off and the hit
    // changes nothing.
    EXPECT_FALSE(ice.explodeCell(cell));
    EXPECT_EQ(skinAt(ice, 1, 0), "ice_3");

    // Now the cell is three levels ahead of its view. Each hit takes off one, from 3 to 2 to 1 to
    // nothing, and only the hit that removes the view returns true.
    cell.iceLevel = 0;
    EXPECT_FALSE(ice.explodeCell(cell));
    EXPECT_EQ(skinAt(ice, 1, 0), "ice_2");
    EXPECT_EQ(std::static_pointer_cast<CellViewBase>(ice.getClone(*ice.getView(1, 0)))->getSkinName(), "ice_2");
    EXPECT_FALSE(ice.explodeCell(cell));
    EXPECT_TRUE(ice.explodeCell(cell));
    EXPECT_EQ(ice.numChildren(), 0);

    PuddleLayer& puddles = board.get<PuddleLayer>();
    // The reference keeps the clip alive after the layer has let go of it, so that it can still be
    // asked whether it was disposed.
    const Ref<DisplayObject> clip = refTo(puddles.getView(1, 0)->getChildAt(0));
    puddles.updateCellGraphics(cell);
    EXPECT_FALSE(clip->disposed());
    EXPECT_TRUE(puddles.explodeCell(cell));
    EXPECT_TRUE(clip->disposed());
}

TEST_F(BottomLayers, aMatchPeelsTheCellsUnderIt) {
    RunningBoard board({"BRG", "RGR"});
    board.cell(0, 1)->iceLevel = 2;
    board.cell(1, 1)->puddleLevel = 2;
    board.cell(2, 1)->inkLevel = 1;
    board.cell(2, 1)->iceLevel = 1;
    show(board);
    picture("ice, a puddle and ink");
    // The red stone at (1, 0) goes down and completes RRR in the lower row, so all three prepared
    // cells are hit once. Where ink lies over ice, the ink takes the hit and the ice keeps its
    // level.
    board.swap(1, 0, Direction::BOTTOM);
    player.seconds(2);
    EXPECT_EQ(skinAt(board.get<IceLayer>(), 0, 1), "ice_1");
    EXPECT_EQ(skinAt(board.get<PuddleLayer>(), 1, 1), "puddle_1");
    EXPECT_EQ(skinAt(board.get<InkLayer>(), 2, 1), "");
    EXPECT_EQ(skinAt(board.get<IceLayer>(), 2, 1), "ice_1");
    EXPECT_THAT(heard(), testing::Contains("break_ice"));
}

TEST_F(BottomLayers, showTheCellsOfRealLevelsAsTheyAreAfterEachMove) {
    // The first two characters of the file names, which choose the levels to be played.
    const std::set<std::string> chosen = {"04", "09", "13", "18", "20", "21", "27", "36", "37", "39"};
    for (const std::filesystem::path& file : match3::sampleLevels()) {
        if (file.extension() != ".json" || !chosen.contains(file.stem().string().substr(0, 2))) {
            continue;
        }
        SCOPED_TRACE(file.stem());
        match3::TestLevel level(match3::readLevel(file));
        show(level).resize({40, 60, 560, 560}, {640, 680});
        player.frames(1);
        picture(file.stem().string());
        const auto mover = make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::GREEDY, 1U);
        mover->start();
        // At most four moves. waitForTurn() comes before each comparison, so the views are not
        // read in the middle of a move.
        for (int move = 0; move < 4 && mover->waitForTurn(); ++move) {
            level.table().walk(match3::SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
                const auto shownLevel = [&](const BottomLayerBase& layer) {
                    const CellViewBase* const shown = layer.getView(cell->posX(), cell->posY());
                    // No view counts as level 0, which is what a bare cell has.
                    return shown ? shown->currentLevel() : 0;
                };
                EXPECT_EQ(shownLevel(level.get<IceLayer>()), cell->iceLevel);
                EXPECT_EQ(shownLevel(level.get<PuddleLayer>()), cell->puddleLevel);
                EXPECT_EQ(shownLevel(level.get<InkLayer>()), cell->inkLevel);
                // HasFailure() covers the whole test so far, so from the first wrong cell on the
                // walk gets false as its answer.
                return !HasFailure();
            });
            mover->move();
        }
        player.seconds(3);
        picture(file.stem().string() + " later");
    }
}

using RuneEscapeLayerTest = BoardViewTest;

TEST_F(RuneEscapeLayerTest, marksExitsInTheWayThatStonesFall) {
    TestBoard board({"RGB"});
    board.cell(0, 0)->isRuneEscape = true;
    board.cell(0, 0)->setDirection(Direction::LEFT);
    show(board);
    RuneEscapeLayer& exits = board.get<RuneEscapeLayer>();
    exits.updateCellView(0, 0, true, Direction::TOP);
    EXPECT_NEAR(exits.getView(0, 0)->rotation(), PI / 2, 0.001);
    // The second call for the same cell must not add a second mark.
    EXPECT_EQ(exits.numChildren(), 1);

    // Without a direction the mark is not turned. Its place is the middle of cell (2, 0): 2 * 64 +
    // 32 = 160.
    exits.updateCellView(2, 0, true, nullptr);
    EXPECT_EQ(exits.getView(2, 0)->rotation(), 0);
    EXPECT_EQ(placeOf(*exits.getView(2, 0)), Point(160, 32));
    exits.updateAlphaClipping(2, 0, true, 0.5F);
    // With false the mark is hidden and the new alpha of 0.1 is not taken over, so 0.5 remains.
    exits.updateAlphaClipping(2, 0, false, 0.1F);
    EXPECT_EQ(exits.getView(2, 0)->alpha(), 0.5F);
    EXPECT_FALSE(exits.getView(2, 0)->visible());

    exits.updateCellView(0, 0, false, nullptr);
    exits.updateCellView(2, 0, false, nullptr);
    EXPECT_FALSE(exits.hasAnyClipAlphaItem());
}

struct PostersLayerTest : BoardViewTest {
    // The poster starts at cell (1, 1), so its far corner has the same numbers as its size: 2 by 3
    // ends at cell (2, 3). The poster and its requirement are put in place before setupSource()
    // and show() are called.
    Poster& showPoster(int width, int height) {
        GameCell* const corner = board.cell(1, 1);
        // The table's arena creates the poster, so nothing here has to free it.
        corner->poster = board.table().arena().create<Poster>(corner, board.cell(width, height));
        corner->iceLevel = 1;
        board.get<match3::FieldBuilderDO>().requirements.push_back(
            match3::parseRequirements({Value::map({{"type", "poster"}, {"count", 1}})}).front());
        board.get<match3::PosterController>().setupSource();
        show(board);
        return *corner->poster;
    }
    PostersLayer& posters() { return board.get<PostersLayer>(); }

    // No three equal stones stand in a line, so the board has no match to begin with and the
    // poster stays covered.
    RunningBoard board{{"RGRGRG", "BYBYBY", "RGRGRG", "BYBYBY", "RGRGRG", "BYBYBY"}};
};

struct PosterShape {
    match3::Size size;
    Rectangle drawn;
};
struct PosterShapes : PostersLayerTest, testing::WithParamInterface<PosterShape> {};

TEST_P(PosterShapes, coverTheirCells) {
    const auto [size, drawn] = GetParam();
    showPoster(size.width, size.height);
    DisplayObject* const picture = posters().getView(size.width, size.height);
    ASSERT_TRUE(picture);
    // The cells just left and right of the poster must not lead to it.
    EXPECT_FALSE(posters().getView(0, 1) || posters().getView(size.width + 1, 1));
    // A poster that is wider than high is turned by a quarter; a square one is not.
    EXPECT_NEAR(picture->rotation(), size.height < size.width ? -PI / 2 : 0, 0.001);
    // The clone is added to the same layer, so its bounds are measured in the same coordinates as
    // those of the original.
    for (DisplayObject* each : {picture, posters().addChild(posters().getClone(*picture)).get()}) {
        const Rectangle bounds = each->bounds();
        EXPECT_NEAR(bounds.x, drawn.x, 0.1);
        EXPECT_NEAR(bounds.y, drawn.y, 0.1);
        EXPECT_NEAR(bounds.width, drawn.width, 0.1);
        EXPECT_NEAR(bounds.height, drawn.height, 0.1);
    }
}

// The pictures keep their proportions and are centred on their cells. 2 by 3 cells are 128 by 192
// pixels from (64, 64); a picture 100 wide leaves 14 on either side, so it starts at 78.
INSTANTIATE_TEST_SUITE_P(, PosterShapes,
                         testing::Values(PosterShape{{2, 3}, {78, 64, 100, 192}},
                                         PosterShape{{3, 2}, {64, 78, 192, 100}},
                                         PosterShape{{3, 5}, {80, 64, 160, 320}},
                                         PosterShape{{4, 4}, {64, 64, 256, 256}}));

TEST_F(PostersLayerTest, oneCellInViewKeepsAPosterAndTheTableFollowsIt) {
    Poster& poster = showPoster(2, 3);
    const DisplayObject& picture = *posters().getView(1, 1);
    posters().updateVisibility(1, 1, false, 1);
    posters().hideAllPosters(0, 0, 1, 6);
    EXPECT_TRUE(picture.visible());
    posters().hideAllPosters(0, 0, 2, 2);
    EXPECT_FALSE(picture.visible());
    // A single cell that comes into view is enough to show the whole poster again.
    posters().updateVisibility(2, 3, true, 1);
    EXPECT_TRUE(picture.visible());

    poster.setPosition(board.cell(2, 1), board.cell(3, 3));
    // The layer finds posters by cell in a table of its own, which still has the old cells after
    // the move. The call enters the same picture under the new ones.
    posters().synkPosterTable();
    EXPECT_EQ(posters().getView(1, 1), nullptr);
    EXPECT_EQ(posters().getView(3, 3), &picture);
}

TEST_F(PostersLayerTest, aRemovedPosterFliesOffAndItsScoreIsOnlyShown) {
    // Takes the place of a view that lets posters fly, and only records which ones it was given.
    struct Flights : Object {
        void fly(const match3::PosterFlyAction& action) { posters.push_back(action.poster); }
        std::vector<const Poster*> posters;
    };
    Poster& poster = showPoster(2, 3);
    const auto flights = make<Flights>();
    board.get<match3::BoardViews>().add(flights.get(), &Flights::fly);
    auto& dispatcher = board.get<events::EventDispatcher>();
    dispatcher.dispatchEvent(events::Event(match3::M3GameEvent::SCORE_MULTIPLI, false, false, 2));
    dispatcher.dispatchEvent(match3::PosterEvent(match3::PosterEvent::REMOVE_POSTER, &poster));
    player.frames(2);
    EXPECT_EQ(posters().getView(2, 2), nullptr);
    EXPECT_EQ(posters().numChildren(), 0);
    EXPECT_THAT(flights->posters, ElementsAre(&poster));
    EXPECT_EQ(dynamic_cast<display::TextField&>(*board.get<ScoreLayer>().getChildAt(0)).text(), "6000");
    // The points are shown by the layer alone; the removal event does not add them to the score.
    EXPECT_EQ(board.get<match3::ScoreController>().getScores(), 0);
}

using IceCreamHints = BoardViewTest;

TEST_F(IceCreamHints, pointWhereNoWallIsAndEndByThemselves) {
    TestBoard board({"RGB", "BRG", "GBR"});
    // Cell (1, 1) is closed on two sides: the block of the cell above it closes its top, and its
    // own block closes its left. That leaves right and bottom for the two hints.
    match3::SwapblockData below;
    below.conformation = {Direction::BOTTOM};
    match3::SwapblockData left;
    left.conformation = {Direction::LEFT};
    match3::SwapblockDataContainer above;
    match3::SwapblockDataContainer own;
    above.add(&below);
    own.add(&left);
    board.cell(1, 0)->swapblocks = &above;
    board.cell(1, 1)->swapblocks = &own;
    FieldWrapper& wrapper = show(board);
    IceCreamHintLayaer& hints = board.get<IceCreamHintLayaer>();
    hints.createHintAnimations();
    // No stone on the board is an ice cream yet, so there is nothing to point from.
    EXPECT_EQ(hints.numChildren(), 0);

    board.stone(1, 1)->setEffect(match3::StoneEffect::ICE_CREAM);
    wrapper.updateStone(board.stone(1, 1));
    hints.createHintAnimations();
    const auto& tips = dynamic_cast<EffectMultipointAnimation&>(*hints.getChildAt(0));
    ASSERT_EQ(tips.numRenderPoints(), 2);
    // The hints start from the middle of the stone's cell, 64 + 32, and differ in their rotation.
    EXPECT_EQ(placeOf(tips.getRenderPoint(1)), Point(96, 96));
    EXPECT_NEAR(tips.getRenderPoint(0).rotation(), 0, 0.001);
    EXPECT_NEAR(tips.getRenderPoint(1).rotation(), -PI / 2, 0.001);

    const auto meshOf = [&](int child) {
        const auto corners = dynamic_cast<display::BaseMeshSprite&>(*tips.getChildAt(child)).getMesh().positions();
        // The corners are copied, because the mesh changes while the animation runs and the
        // earlier state is needed for comparison.
        return std::vector(corners.begin(), corners.end());
    };
    const auto atFirst = meshOf(2);
    player.seconds(0.5);
    picture("ice cream hints");
    EXPECT_NE(meshOf(2), atFirst);
    // The first and the third child must move in step, although they are meshes of their own.
    EXPECT_EQ(meshOf(2), meshOf(0));
    player.seconds(2);
    EXPECT_EQ(hints.numChildren(), 0);
}

using ConveyorTileTest = BoardViewTest;

TEST_F(ConveyorTileTest, runsOnUntilOnePassAfterTheLastStep) {
    const auto tile = make<ConveyorTile>("conveyor_HORIZONTAL", "conveyor_RIGHT");
    const auto shown = [&] { return refTo(static_cast<EffectAnimation*>(tile->getChildAt(0))); };
    tile->stop();
    // Held by reference, so that the same clip can be recognised when the belt stops, and asked
    // later whether it was disposed.
    const Ref<EffectAnimation> idle = shown();
    tile->play();
    const Ref<EffectAnimation> running = shown();
    EXPECT_EQ(running->id(), "conveyor_RIGHT");
    player.seconds(0.2);
    // A second play() during the run keeps the clip but counts the pass anew from here. The belt
    // still runs 0.1 seconds before the end of that pass and is idle 0.1 seconds after it.
    tile->play();
    player.seconds(tile->totalTime() - 0.1);
    EXPECT_EQ(shown(), running);
    player.seconds(0.2);
    EXPECT_EQ(shown(), idle);
    EXPECT_TRUE(running->disposed());

    tile->play();
    // Disposed while it runs: the idle clip, which is not on show then, must go too, and no
    // animation of the tile may be left to act on it later.
    tile->dispose();
    EXPECT_TRUE(idle->disposed());
    EXPECT_TRUE(tween::Animation::of(tile.get()).empty());
}

}  // namespace
}  // namespace game::board_view
