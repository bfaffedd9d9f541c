/*
 * Builds small boards and compares the quads of the layers around and beneath the stones: tiles,
 * border, covered holes and the frame around the active area. Boards are changed before they are
 * shown, except where a redraw is the subject, and quadsOf() then reads the finished batches in
 * pixels of 64 to a cell. The order of the expected quads is checked too.
 */
#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/CellsBackLayer.h"
#include "board_view/field/ClipMaskLayer.h"
#include "board_view/field/FieldBorder.h"
#include "board_view/field/MaskLayer.h"
#include "tests/board_view/field/FieldTest.h"

namespace game::board_view {
namespace {

using match3::TestBoard;
using testing::ElementsAre;
using testing::SizeIs;

using GroundTest = BoardViewTest;

/// Compares a line of the border without its thickness, which depends on the picture.
MATCHER_P3(IsLine, x, y, length, "") {
    // Exact comparison works since quadsOf() has already rounded the numbers to hundredths.
    return arg.x == x && arg.y == y && arg.width == length;
}

TEST_F(GroundTest, cellsHaveATileUnlessTheyBringTheirOwnGround) {
    TestBoard board({"RG#B",  //
                     "GR##"});
    // The mirror and the platform take the tile from their cells, while the road at (3, 0) keeps
    // it. The tiles are 67 high, so they reach 3 pixels below their cell.
    board.cell(1, 0)->mirror = true;
    board.cell(1, 1)->platformUnion = true;
    board.cell(3, 0)->roadType = 1;
    show(board);
    EXPECT_THAT(quadsOf(board.get<CellsBackLayer>()),
                ElementsAre(Rectangle{0, 0, 64, 67}, Rectangle{0, 64, 64, 67}, Rectangle{192, 0, 64, 67}));
}

TEST_F(GroundTest, tilesAreDrawnAnewWhenTheCellsHaveSettled) {
    TestBoard board({"RG"});
    FieldWrapper& wrapper = show(board);
    board.cell(0, 0)->platformUnion = true;
    wrapper.updateCell(*board.cell(0, 0));
    board.get<match3::BoardViews>().show(match3::RedrawCellsBackLayer{});
    // The redraw is put off: the old two tiles are still there after 0.4 seconds, and the
    // platform's tile is gone by 0.6.
    player.seconds(0.4);
    EXPECT_THAT(quadsOf(board.get<CellsBackLayer>()), SizeIs(2));
    player.seconds(0.2);
    EXPECT_THAT(quadsOf(board.get<CellsBackLayer>()), SizeIs(1));
}

TEST_F(GroundTest, theBorderHangsUnderLowerEdgesAndBehindPlatforms) {
    TestBoard board({"RGB",  //
                     "#RG",  //
                     "GBR"});
    // The platform has no line below it. The cell above it gets one at y = 128, in the back layer,
    // where the platform can cover it; the other lower edges go to the front layer.
    board.cell(2, 2)->platformUnion = true;
    show(board);
    const FieldBorder& border = board.get<FieldBorder>();
    EXPECT_THAT(quadsOf(*border.layerFront), ElementsAre(IsLine(0, 64, 64), IsLine(0, 192, 64), IsLine(64, 192, 64)));
    EXPECT_THAT(quadsOf(*border.layerBack), ElementsAre(IsLine(128, 128, 64)));
}

TEST_F(GroundTest, theBorderOfAMovingBoardIsCutByTheWindowAndRunsAlongItsLowerEdge) {
    // Four holes: two under visible lines, one under a line that has left the window, and one in the last visible row.
    match3::TestLevel level(largeLevel(R"("cameras": [{"posX": 2, "posY": 2}])", R"(
        {"x": 0, "y": 2, "cfg": {"unused": 1}}, {"x": 4, "y": 3, "cfg": {"unused": 1}},
        {"x": 1, "y": 1, "cfg": {"unused": 1}}, {"x": 2, "y": 5, "cfg": {"unused": 1}})"));
    show(level).toogleVisibilityOfHelpersLayers(false);
    FieldBorder& border = level.get<FieldBorder>();
    // The position has to be set before render(), which cuts the lines to the window. That window
    // now spans 16 to 272 across and 84 to 340 down, so the line at y = 64 is gone and the one in
    // column 0 begins at 16.
    border.layerFront->setX(-16);
    border.layerFront->setY(-84);
    border.render();
    EXPECT_THAT(quadsOf(*border.layerBack),
                ElementsAre(IsLine(16, 128, 48), IsLine(256, 192, 16), IsLine(128, 320, 64)));
    // Row 5 is the last one in the window, and its hole in column 2 leaves a gap between 128 and
    // 192 in the line along the lower edge.
    EXPECT_THAT(quadsOf(*border.layerFront),
                ElementsAre(IsLine(16, 340, 48), IsLine(64, 340, 64), IsLine(192, 340, 64), IsLine(256, 340, 16)));
}

TEST_F(GroundTest, holesAreCoveredButNotTheirTeleportsOrTheIceOfAPlatform) {
    TestBoard board({"#RG#",  //
                     "RG#B",  //
                     "GBRG"});
    // The teleport keeps this hole uncovered, which leaves those at (0, 0) and (2, 1).
    board.cell(3, 0)->teleportInId = 1;
    board.cell(1, 1)->platformUnion = true;
    board.cell(1, 1)->iceLevel = 1;
    show(board).resize(Point{400, 300}, 1, {800, 600});
    // The corner hole is covered one pixel beyond the board's edge. The other cover starts at 132
    // instead of 128, to leave 4 pixels for the ice of the platform on its left.
    EXPECT_THAT(quadsOf(board.get<MaskLayer>()), ElementsAre(Rectangle{-1, -1, 65, 65}, Rectangle{132, 64, 60, 64}));
}

TEST_F(GroundTest, allAroundTheActiveAreaIsCoveredWithWhatLiesBehindIt) {
    TestBoard board(std::vector<std::string_view>(9, "RGBYRGBY"));
    show(board);
    BackgroundLayer& back = board.get<BackgroundLayer>();
    const float proportions = back.place().width / back.place().height;
    // Keeps the proportions of the picture. The mask is updated only afterwards, because it is
    // built from the place that the background has by then.
    back.resizeBack({-100, -50, 1024 * proportions, 1024});
    ClipMaskLayer& mask = board.get<ClipMaskLayer>();
    mask.updateTexture(back);

    const float width = back.place().width;
    // Given from the corner of the background: the active area starts 100 pixels right of it and
    // 50 below, and measures 8 x 9 cells.
    EXPECT_EQ(mask.fieldClipRect(), (Rectangle{100, 50, 512, 576}));
    // The strips are top, bottom, left and right. The background ends at 1024 - 50 = 974, so 398
    // pixels remain below 576.
    EXPECT_THAT(quadsOf(mask), ElementsAre(Rectangle{-100, -50, width, 50}, Rectangle{-100, 576, width, 398},
                                           Rectangle{-100, 0, 100, 576}, Rectangle{512, 0, width - 612, 576}));
    const auto& mesh = dynamic_cast<display::QuadBatch&>(*mask.getChildAt(0)).renderer().mesh();
    const auto& whole = dynamic_cast<display::QuadBatch&>(*back.getChildAt(0)).renderer().mesh();
    // Tells how far a point lies between two opposite corners of the whole picture, from 0 to 1.
    // If the shares agree for texture and place, a strip shows just the part of the background
    // that it covers, without a visible seam.
    const auto shares = [&](auto points, auto all, size_t corner) {
        return Point{(points[corner].x - all[0].x) / (all[3].x - all[0].x),
                     (points[corner].y - all[0].y) / (all[3].y - all[0].y)};
    };
    for (size_t corner = 0; corner < mesh.uvs().size(); ++corner) {
        EXPECT_LT(Point::distance(shares(mesh.uvs(), whole.uvs(), corner),
                                  shares(mesh.positions(), whole.positions(), corner)),
                  1e-5);
    }
}

}  // namespace
}  // namespace game::board_view
