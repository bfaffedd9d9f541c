/*
 * Checks how objects are cut by a mask object or by a clip rectangle, and how the numbers that
 * tell masks apart are handed out and taken back. Each test compares a frame's draw calls as
 * pairs: {1, 0} writes mask 1 and {0, 1} is a drawing cut by it. The stage's requestMask() is used
 * to see which number is free, and since it also takes that number, later expectations in the same
 * test shift by one.
 */
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct MaskTest : SceneryTest {
    /// The next frame's draw calls, as pairs of the mask that is written and the mask that cuts the drawing.
    std::vector<std::pair<int, int>> masks() {
        frame();
        std::vector<std::pair<int, int>> all;
        for (const engine::Drawn& call : engine::drawn()) {
            all.emplace_back(call.writtenMask, call.mask);
        }
        return all;
    }

    using Masks = std::vector<std::pair<int, int>>;
};

TEST_F(MaskTest, cutsAnObjectAndGivesItsNumberBack) {
    const Ref<Quad> hole = addQuad();
    const Ref<Sprite> picture = make<Sprite>();
    scenery->root()->addChild(picture);
    addQuad(*picture);
    picture->setMask(hole.get());
    // Setting the same mask again must not take a second number.
    picture->setMask(hole.get());
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));

    picture->setMask(nullptr);
    EXPECT_EQ(masks(), (Masks{{0, 0}}));  // the former mask isn't drawn as a picture
    // The answer 1 shows that the number came back. This call keeps it, so the next mask gets 2,
    // and after the picture is disposed 2 is free again.
    EXPECT_EQ(scenery->stage()->requestMask(), 1);

    picture->setMask(hole.get());
    EXPECT_EQ(masks(), (Masks{{2, 0}, {0, 2}}));
    picture->dispose();
    EXPECT_EQ(scenery->stage()->requestMask(), 2);
}

TEST_F(MaskTest, servesUntilTheLastOneThatItCuts) {
    const Ref<Quad> hole = addQuad();
    const Ref<Quad> first = addQuad();
    const Ref<Quad> second = addQuad();
    first->setMask(hole.get());
    second->setMask(hole.get());
    first->setMask(nullptr);
    // The mask is still written for the second quad, while the first is drawn whole again.
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 0}, {0, 1}}));

    hole->removeFromParent(true);  // its number stays in use as long as something is cut to it
    EXPECT_EQ(scenery->stage()->requestMask(), 2);
    second->setMask(nullptr);
    EXPECT_EQ(scenery->stage()->requestMask(), 1);
}

TEST_F(MaskTest, aClipRectangleCutsContentAndTouches) {
    const Ref<Sprite> window = make<Sprite>();
    scenery->root()->addChild(window);
    const Ref<Quad> inner = addQuad(*window, 0, 0, 50, 50);
    window->setClipRect(Rectangle{10, 10, 20, 20});
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));
    // In the engine's y the rectangle from 10 to 30 downwards runs from -30 to -10.
    EXPECT_EQ(engine::drawn()[0].bounds(), (engine::Bounds{{10, -30}, {30, -10}}));
    EXPECT_EQ(window->hitTest({15, 15}, true), inner.get());
    // (5, 5) lies in the inner quad but outside the clip rectangle, so it can't be touched.
    EXPECT_EQ(window->hitTest({5, 5}, true), nullptr);

    // A new rectangle replaces the old one under the same number.
    window->setClipRect(Rectangle{0, 0, 5, 5});
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));
    EXPECT_EQ(engine::drawn()[0].bounds(), (engine::Bounds{{0, -5}, {5, 0}}));

    // Also takes off the clip rectangle and gives its number back.
    window->resetToOrigin();
    EXPECT_EQ(masks(), (Masks{{0, 0}}));
    EXPECT_EQ(window->hitTest({15, 15}, true), inner.get());
    EXPECT_EQ(scenery->stage()->requestMask(), 1);
}

TEST_F(MaskTest, whatLosesItsOwnClippingIsCutAsItsParentIs) {
    const Ref<Sprite> outer = make<Sprite>();
    const Ref<Sprite> inner = make<Sprite>();
    scenery->root()->addChild(outer);
    outer->addChild(inner);
    addQuad(*inner);
    outer->setClipRect(Rectangle{0, 0, 9, 9});
    inner->setClipRect(Rectangle{0, 0, 5, 5});
    // What is inside the inner sprite is cut by the nearest clipping alone, number 2, and not by
    // the outer one as well.
    EXPECT_EQ(masks(), (Masks{{1, 0}, {2, 0}, {0, 2}}));
    inner->setClipRect({});
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));

    const Ref<Quad> hole = make<Quad>(1, 1);
    inner->setMask(hole.get());
    // Taking off a mask must lead back to the parent's number 1 and not to no clipping at all.
    inner->setMask(nullptr);
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));

    scenery->root()->addChild(inner);
    // Under the root nothing cuts the sprite any more. The outer clip rectangle is still written,
    // though nothing is left in it.
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 0}}));
}

TEST_F(MaskTest, aContainerMasksWithAllThatIsInIt) {
    const Ref<Sprite> letters = make<Sprite>();
    scenery->root()->addChild(letters);
    addQuad(*letters);
    const Ref<Quad> picture = addQuad();
    picture->setMask(letters.get());
    const Ref<Quad> late = addQuad(*letters);
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}}));
    // Two quads of four vertices each: the one added after the container became a mask belongs to
    // the mask too.
    EXPECT_EQ(engine::drawn()[0].vertices.size(), 8U);

    scenery->root()->addChild(late);  // a picture again
    EXPECT_EQ(masks(), (Masks{{1, 0}, {0, 1}, {0, 0}}));
}

TEST_F(MaskTest, thereAre255) {
    for (int id = 1; id <= 255; ++id) {
        ASSERT_EQ(scenery->stage()->requestMask(), id);
    }
    const Ref<Sprite> window = make<Sprite>();
    scenery->root()->addChild(window);
    addQuad(*window);
    window->setClipRect(Rectangle{0, 0, 5, 5});
    addQuad()->setMask(window->getChildAt(0));
    // With no number left, neither the clip rectangle nor the mask takes effect. The would-be mask
    // stays a picture, and everything is drawn uncut in one call. Two requests fail, but the
    // message comes once.
    EXPECT_EQ(masks(), (Masks{{0, 0}}));
    EXPECT_EQ(timesLogged("All 255 masks are in use"), 1);

    scenery->stage()->releaseMask(7);
    // The second release is only logged. Were 7 put back twice, two objects could later share one
    // mask.
    scenery->stage()->releaseMask(7);
    EXPECT_EQ(timesLogged("Double release of mask"), 1);
    window->setClipRect(Rectangle{0, 0, 5, 5});
    EXPECT_EQ(window->maskId(), 7);
}

}  // namespace
}  // namespace game::display
