/*
 * Checks which cells a visibility controller reports to its layers while the field is panned, and
 * with what alpha. The layer here records the calls, moveTo() clears the record before it sets a
 * new offset, and the result is what that one move caused. Since the controller also goes through
 * the previous window, the outcome depends on the order of the moves.
 */
#include <map>

#include "board_view/field/FieldItemsVisibilityController.h"
#include "tests/board_view/field/FieldTest.h"

namespace game::board_view {
namespace {

using Told = std::map<int, float>;
// Lies outside the range of alphas, so a hidden cell differs from one that is shown with alpha 0.
constexpr float HIDDEN = -1;

/// Notes the alpha that it is told for each column of row 1.
struct Layer : Object, IAlphaClipLayer, IVisibleClipLayer {
    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override {
        if (posY == 1) {
            alphas[posX] = visible ? alpha : HIDDEN;
        }
    }
    void updateVisibility(int, int, bool, float) override { ++visibilityCalls; }
    bool hasAnyClipAlphaItem() const override { return hasItems; }
    bool hasAnyClipVisibleItem() const override { return hasItems; }
    bool everyFrameUpdate() const override { return everyFrame; }

    bool hasItems = true;
    bool everyFrame = false;
    Told alphas;
    int visibilityCalls = 0;
};

class FieldItemsVisibilityControllerTest : public BoardViewTest {
protected:
    FieldItemsVisibilityControllerTest() {
        show(level);
        controller = level.get<context::Injector>().build<FieldItemsVisibilityController>();
        controller->addLayer(layer);
    }

    Told moveTo(Point offset) {
        layer.alphas = {};
        layer.visibilityCalls = 0;
        controller->setFieldAnimation(offset);
        return layer.alphas;
    }

    // Declared before the controller, so the reference to the controller is released first when
    // the test ends.
    Layer layer;
    match3::TestLevel level{largeLevel(R"("cameras": [{"posX": 2, "posY": 2}])")};
    Ref<FieldItemsVisibilityController> controller;  // a second controller, besides the board's own
};

TEST_F(FieldItemsVisibilityControllerTest, goesThroughAllCellsOnceAndThenThroughTheLastTwoWindows) {
    EXPECT_EQ(moveTo({0, 0}).at(11), HIDDEN);
    EXPECT_EQ(layer.visibilityCalls, 12 * 12);
    // 128 pixels are two cells, so the window goes from columns 0 to 3 to columns 2 to 5. Columns
    // 0 and 1 are told once more, to hide them; the next move finds both windows equal and leaves
    // them out.
    EXPECT_EQ(moveTo({-128, 0}), (Told{{0, HIDDEN}, {1, HIDDEN}, {2, 1}, {3, 1}, {4, 1}, {5, 1}}));
    EXPECT_EQ(moveTo({-128, 0}), (Told{{2, 1}, {3, 1}, {4, 1}, {5, 1}}));
    EXPECT_TRUE(controller->visiblePosition(5, 3));
    EXPECT_FALSE(controller->visiblePosition(6, 3));
    EXPECT_FALSE(controller->visiblePosition(5, 4));

    // Goes through the whole board again: the four columns noted by the last move become twelve.
    controller->globalValidate();
    EXPECT_EQ(layer.alphas.size(), 12U);

    layer.hasItems = false;
    EXPECT_EQ(moveTo({0, 0}), Told());
    EXPECT_EQ(layer.visibilityCalls, 0);
}

TEST_F(FieldItemsVisibilityControllerTest, fadesTheEdgesOfAWindowThatLiesBetweenCells) {
    moveTo({0, -64});
    // The alpha is the cube of the visible share. At 16 pixels, 48 of 64 are left of column 0, and
    // 0.75 cubed is 0.421875; column 4 shows a quarter, which gives 0.015625.
    EXPECT_EQ(moveTo({-16, -64}), (Told{{0, 0.421875}, {1, 1}, {2, 1}, {3, 1}, {4, 0.015625}}));
    // Row 1 is the first row now, and half of it is visible. The smaller of the alphas for row and column counts.
    EXPECT_EQ(moveTo({-16, -96}), (Told{{0, 0.125}, {1, 0.125}, {2, 0.125}, {3, 0.125}, {4, 0.015625}}));
}

TEST_F(FieldItemsVisibilityControllerTest, aPanWithinTheSameCellsIsToldOnlyToThoseWhoAskForIt) {
    moveTo({-10, 0});
    layer.visibilityCalls = 0;
    controller->toogleVisibility(false);
    // An offset of 10 pixels cuts into column 4, so five columns and four rows are in the window.
    EXPECT_EQ(layer.visibilityCalls, 5 * 4);
    EXPECT_EQ(moveTo({-20, 0}).size(), 5U);
    EXPECT_EQ(layer.visibilityCalls, 0);
    moveTo({-70, 0});
    // The window now covers columns 1 to 5 and the one before covered 0 to 4, which makes six
    // columns together.
    EXPECT_EQ(layer.visibilityCalls, 6 * 4);
    layer.everyFrame = true;
    moveTo({-80, 0});
    EXPECT_EQ(layer.visibilityCalls, 5 * 4);
}

}  // namespace
}  // namespace game::board_view
