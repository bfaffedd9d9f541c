/*
 * Draws a half transparent red rectangle and an ellipse on one canvas, then checks the vertices
 * sent to the engine, the bounds and the touch areas. Both shapes share one draw call.
 */
#include "display/drawing/Canvas.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct CanvasTest : SceneryTest {
    CanvasTest() {
        scenery->root()->addChild(canvas);
        canvas->beginFill(0xFF0000, 0.5F);
        canvas->drawRectangle(10, 20, 30, 40);
        canvas->endFill();
        canvas->drawEllipse(100, 0, 20, 20);
    }

    Ref<Canvas> canvas = make<Canvas>();
};

TEST_F(CanvasTest, fillsEachShapeInItsColor) {
    const auto calls = engine::drawn();
    ASSERT_EQ(calls.size(), 1U);
    // The engine's y axis points up, so the rectangle's lower left corner (10, 20 + 40) becomes
    // (10, -60). Its alpha of 0.5 * 255 is cut to 127.
    EXPECT_EQ(calls[0].vertices[3].position, (engine::Vec2{10, -60}));
    EXPECT_EQ(calls[0].vertices[3].color, engine::VertexColor::fromBytes(255, 0, 0, 127));
    EXPECT_EQ(calls[0].vertices[4].color, engine::VertexColor());
    // Two triangles use the first six indices and four vertices, so the ellipse starts at vertex
    // 4.
    EXPECT_EQ(calls[0].indices[6], 4U);
    EXPECT_EQ(canvas->getBounds(nullptr).left(), 10);
    canvas->clear();
    EXPECT_TRUE(engine::drawn().empty());
    canvas->setX(5);
    EXPECT_EQ(canvas->getBounds(scenery->stage().get()), (Rectangle{5, 0, 0, 0}));
}

TEST_F(CanvasTest, isTouchedByItsOutlines) {
    EXPECT_EQ(canvas->hitTest({15, 25}, true), canvas.get());
    EXPECT_EQ(canvas->hitTest({110, 10}, true), canvas.get());
    // Inside the ellipse's bounding box, but about 12.7 from its centre (110, 10), with a radius
    // of 10.
    EXPECT_EQ(canvas->hitTest({101, 1}, true), nullptr);
    canvas->setVisible(false);
    EXPECT_EQ(canvas->hitTest({15, 25}, true), nullptr);
    EXPECT_EQ(canvas->hitTest({15, 25}, false), canvas.get());
    canvas->clear();
    EXPECT_EQ(canvas->hitTest({15, 25}, false), nullptr);
}

}  // namespace
}  // namespace game::display
