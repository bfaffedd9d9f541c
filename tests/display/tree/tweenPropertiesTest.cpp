#include "display/tree/tweenProperties.h"
#include "tests/display/SceneryTest.h"

namespace game::display {

using TweenPropertiesTest = SceneryTest;

TEST_F(TweenPropertiesTest, moveWithTheFrames) {
    const Ref<Quad> quad = addQuad(0, 0, 10, 10);
    tween::to(quad, 1, {{X, 100}, {display::WIDTH, 30}, {ALPHA, 0}}).ease(tween::Ease::Linear);
    frame(0.25);
    frame(0.25);
    EXPECT_FLOAT_EQ(quad->x(), 50);
    EXPECT_FLOAT_EQ(quad->width(), 20);
    EXPECT_FLOAT_EQ(quad->alpha(), 0.5);
    tween::Tweens::killAll();
}

}  // namespace game::display
