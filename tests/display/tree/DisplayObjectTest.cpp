/*
 * Checks what a single display object does by itself and through its place in the tree:
 * coordinates, size, alpha, attachment, redraws, filters and disposal. Most tests start from the
 * fixture's quad, a child of the scenery's root, and read the result from the engine's side as
 * well as from the display side. Redraws are queued by invalidate() and run in frame(), so tests
 * of the queue have to call frame() before they look. Mask numbers serve as a probe for leaks:
 * when requestMask() answers 1, no number is still held.
 */
#include <numbers>

#include "display/drawing/BlendMode.h"
#include "display/filters/FragmentFilter.h"
#include "display/tree/DisplayObject.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

constexpr float QUARTER_TURN = std::numbers::pi_v<float> / 2;

struct DisplayObjectTest : SceneryTest {
    static void expectNear(Point point, Point expected) {
        EXPECT_NEAR(point.x, expected.x, 0.001);
        EXPECT_NEAR(point.y, expected.y, 0.001);
    }

    Ref<Quad> quad = addQuad(10, 20, 30, 40);
};

TEST_F(DisplayObjectTest, hasItsYDownAndItsAnglesClockwise) {
    // The display's y points down and the engine's up, so y 20 becomes -20 and a clockwise quarter
    // turn becomes -90 degrees. rotation() still answers in the display's own radians.
    quad->setRotation(QUARTER_TURN);
    EXPECT_EQ(quad->sceneObject().position(), (engine::Vec2{10, -20}));
    EXPECT_NEAR(quad->sceneObject().rotation(), -90, 0.001);
    EXPECT_NEAR(quad->rotation(), QUARTER_TURN, 0.0001);

    // Turned a quarter clockwise, (30, 0) becomes (0, 30), and the quad's place (10, 20) added to
    // that gives (10, 50).
    expectNear(quad->localToGlobal({30, 0}), {10, 50});
    expectNear(quad->globalToLocal({10, 50}), {30, 0});
    expectNear(quad->parentToLocal({10, 50}), {30, 0});
}

TEST_F(DisplayObjectTest, aSizeIsThatInTheParent) {
    // A size is set through the scale: 60 over the quad's own 30 gives 2, and 20 over 40 gives
    // 0.5.
    quad->setWidth(60);
    quad->setHeight(20);
    EXPECT_EQ(quad->scaleX(), 2);
    EXPECT_EQ(quad->scaleY(), 0.5F);
    EXPECT_EQ(quad->bounds(), (Rectangle{10, 20, 60, 20}));

    // No scale can stretch a width of zero to 60, so the scale stays 1 instead of becoming a
    // division by zero.
    const Ref<Quad> flat = addQuad(0, 0, 0, 10);
    flat->setWidth(60);
    EXPECT_EQ(flat->scaleX(), 1);
}

TEST_F(DisplayObjectTest, alphaComesDownTheTree) {
    const Ref<Sprite> group = make<Sprite>();
    const Ref<Quad> inner = addQuad(*group);
    inner->setAlpha(0.5F);
    group->setAlpha(0.5F);
    EXPECT_EQ(group->realAlpha(), 1);  // until it is attached

    scenery->root()->addChild(group);
    // The real alpha is the product along the tree, 0.5 × 0.5.
    EXPECT_EQ(inner->realAlpha(), 0.25F);
    // The limits apply to the product, not to the object's own alpha: 4 × 0.5 = 2 is cut to 1. Had
    // the 4 been cut to 1 first, the answer would be 0.5. With the group at -1 the product is
    // negative and becomes 0.
    inner->setAlpha(4);
    EXPECT_EQ(inner->realAlpha(), 1);
    group->setAlpha(-1);
    EXPECT_EQ(inner->realAlpha(), 0);
}

TEST_F(DisplayObjectTest, onlyWhatIsAttachedAndVisibleIsDrawn) {
    EXPECT_EQ(engine::drawn().size(), 1U);
    // No frame() is run in this test: hiding, removing and adding must show in engine::drawn() at
    // once.
    quad->setVisible(false);
    EXPECT_TRUE(engine::drawn().empty());

    const Ref<DisplayObject> child = scenery->root()->removeChild(quad.get());
    // Making a detached object visible must not bring it back on the screen; only addChild() does.
    child->setVisible(true);
    EXPECT_TRUE(engine::drawn().empty());
    scenery->root()->addChild(child);
    EXPECT_EQ(engine::drawn().size(), 1U);
}

TEST_F(DisplayObjectTest, knowsWhereItStands) {
    const Ref<Sprite> group = make<Sprite>();
    const Ref<Quad> inner = addQuad(*group);
    // baseObj() is the top of whatever tree the object is in, here the detached group, while
    // stage() and root() stay null until that tree hangs on the stage.
    EXPECT_EQ(inner->baseObj(), group.get());
    EXPECT_EQ(inner->stage(), nullptr);
    EXPECT_EQ(inner->root(), nullptr);

    scenery->root()->addChild(group);
    EXPECT_EQ(inner->stage(), scenery->stage().get());
    EXPECT_EQ(inner->root(), scenery->root().get());
    // The stage counts as its own stage, but it stands above the root and so has none.
    EXPECT_EQ(scenery->stage()->stage(), scenery->stage().get());
    EXPECT_EQ(scenery->stage()->root(), nullptr);
}

TEST_F(DisplayObjectTest, aMatrixSetsPlaceScaleAndRotation) {
    const Ref<Sprite> sprite = make<Sprite>();
    Matrix matrix;
    matrix.scale(2, 3);
    matrix.rotate(0.5F);
    matrix.translate(10, 20);
    sprite->setTransformationMatrix(matrix);
    EXPECT_FLOAT_EQ(sprite->scaleX(), 2);
    EXPECT_FLOAT_EQ(sprite->scaleY(), 3);
    EXPECT_NEAR(sprite->rotation(), 0.5, 0.0001);
    EXPECT_EQ(sprite->x(), 10);
    EXPECT_EQ(sprite->y(), 20);
    expectNear(sprite->transformationMatrix().transform({5, 7}), matrix.transform({5, 7}));

    // A skewed matrix has no single angle to take, so the rotation stays at the 0.5 that the
    // matrix before it gave.
    sprite->setTransformationMatrix({2, 0, 1, 2, 0, 0});  // skewed
    EXPECT_NEAR(sprite->rotation(), 0.5, 0.0001);
}

// Counts its redraws and lets a test step in. The count goes up before onRedraw runs, so a redraw
// that throws is counted too, though it never gets to Quad::redraw().
struct Redrawn : Quad {
    Redrawn() : Quad(1, 1) {}

    void redraw() override {
        ++times;
        if (onRedraw) {
            onRedraw();
        }
        Quad::redraw();
    }

    int times = 0;
    std::function<void()> onRedraw;
};

TEST_F(DisplayObjectTest, isRedrawnOncePerFrameAndOnlyWhenItAskedForIt) {
    const Ref<Redrawn> first = make<Redrawn>();
    const Ref<Redrawn> second = make<Redrawn>();
    first->onRedraw = [&] { second->invalidate(); };
    // Nothing has been asked for yet, so forceRedraw() does nothing. If it did redraw, the count
    // after the frame would be 2. The two calls of invalidate() that follow make one redraw.
    first->forceRedraw();
    first->invalidate();
    first->invalidate();
    frame();
    EXPECT_EQ(first->times, 1);
    EXPECT_EQ(second->times, 1);  // queued during the pass
    frame();
    EXPECT_EQ(first->times, 1);

    // With a request pending, forceRedraw() redraws at once and uses the request up, so the next
    // frame doesn't redraw again.
    first->invalidate();
    first->forceRedraw();
    EXPECT_EQ(first->times, 2);
    frame();
    EXPECT_EQ(first->times, 2);
}

TEST_F(DisplayObjectTest, aFailedRedrawIsNamedOnceAndLeavesTheOthersAlone) {
    const Ref<Redrawn> broken = make<Redrawn>();
    const Ref<Redrawn> sound = make<Redrawn>();
    broken->setName("shelf");
    scenery->root()->addChild(broken);
    frame();

    broken->onRedraw = [] { throw std::runtime_error("no wood"); };
    // The redraw is asked for in two frames but the error is logged once, so a lasting fault
    // doesn't fill the log. The other object is redrawn in both frames.
    for (int i = 0; i < 2; ++i) {
        broken->invalidate();
        sound->invalidate();
        frame();
    }
    EXPECT_EQ(sound->times, 2);
    EXPECT_EQ(timesLogged("There was an error at redraw"), 1);
    EXPECT_EQ(timesLogged("name : shelf\ntype : Redrawn\nparent : .Root.stage"), 1);
}

struct Filter : FragmentFilter {
    Filter() : FragmentFilter(0, 1) {}
    void dispose() override { disposed = true; }

    bool disposed = false;
};

TEST_F(DisplayObjectTest, aFilterKnowsItsTarget) {
    const Ref<Filter> first = make<Filter>();
    const Ref<Filter> second = make<Filter>();
    quad->setFilter(first);
    // Setting the same filter again must not cut it off from its target.
    quad->setFilter(first);
    EXPECT_EQ(first->target(), quad.get());

    // A filter that is replaced loses its target but isn't disposed, so it can be used elsewhere.
    // The one still set when the object is disposed is disposed with it.
    quad->setFilter(second);
    EXPECT_EQ(first->target(), nullptr);
    EXPECT_FALSE(first->disposed);
    quad->dispose();
    EXPECT_EQ(second->target(), nullptr);
    EXPECT_TRUE(second->disposed);
}

TEST_F(DisplayObjectTest, aDisposedOneCanStillBeCalled) {
    // Leaves a request in the queue that the frame below meets when the quad is already disposed.
    quad->invalidate();
    quad->dispose();
    quad->dispose();
    quad->invalidate();
    quad->setX(5);
    quad->setAlpha(0.5F);
    quad->setBlendMode(BlendMode::ADD);
    frame();
    EXPECT_TRUE(engine::drawn().empty());
    // Disposal alone doesn't take the quad out of its parent. It still counts as a child but is
    // neither drawn nor hit, though (6, 21) lies within its place at (5, 20).
    EXPECT_EQ(scenery->root()->numChildren(), 1);
    EXPECT_EQ(scenery->root()->hitTest({6, 21}, true), nullptr);
    quad->removeFromParent(true);
    EXPECT_EQ(scenery->root()->numChildren(), 0);

    // Setting a mask on a disposed object must not use up a number: the first one handed out
    // afterwards is still 1.
    quad->setMask(scenery->root().get());
    quad.reset();
    EXPECT_EQ(scenery->stage()->requestMask(), 1);
}

TEST_F(DisplayObjectTest, theLastReferenceFreesWhatWasNeverDisposed) {
    quad->invalidate();
    const Ref<Sprite> group = make<Sprite>();
    group->addChild(quad);
    group->setClipRect(Rectangle{0, 0, 5, 5});
    group->invalidate();
    scenery->stage()->addChild(group);
    group->removeFromParent();
    std::weak_ptr<Sprite> watched = group;
    const_cast<Ref<Sprite>&>(group).reset();

    // The group was still queued for a redraw, so this shows that the queue doesn't keep objects
    // alive. The frame at the end must get past the entry of an object that is gone.
    EXPECT_TRUE(watched.expired());
    // The quad outlives its parent, so its pointer to it has to be cleared.
    EXPECT_EQ(quad->parent(), nullptr);
    EXPECT_EQ(scenery->stage()->requestMask(), 1);
    frame();
}

TEST_F(DisplayObjectTest, outlivesTheStage) {
    const Ref<Sprite> clipped = make<Sprite>();
    clipped->setClipRect(Rectangle{0, 0, 5, 5});
    clipped->invalidate();
    scenery->dispose();
    EXPECT_TRUE(quad->disposed());

    // From here on there is no stage, and a clipped object that lives on must still take changes
    // and its own disposal.
    clipped->setClipRect({});
    clipped->addChild(make<Quad>(1, 1));
    clipped->invalidate();
    clipped->dispose();
    // Only one scenery may be in use at a time. The new one is made while the old one is still
    // held, so it is dispose() that makes room for it, not the end of the object.
    EXPECT_NO_THROW(scenery = make<Scenery>(make<Sprite>()));
    EXPECT_THROW(make<Scenery>(make<Sprite>()), std::logic_error);
}

}  // namespace
}  // namespace game::display
