/*
 * Checks the numbers that decide what is drawn over what. A layer numbers everything below it in
 * tree order when it is redrawn in a frame, and layers are themselves numbered in tree order.
 * Between frames, added children get provisional numbers and a container with sorting switched off
 * reorders its children by itself. The tests compare places relative to the layer, and one looks
 * at the vertices drawn to see that the numbers take effect.
 */
#include "display/tree/FastSortDPC.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct DrawOrderTest : SceneryTest {
    DrawOrderTest() { scenery->stage()->addChild(layer); }

    /// The object's place in the draw order, counted from the layer, which comes first.
    static int place(const Ref<DisplayObject>& object) { return object->drawIndex() - Stage::FIRST_DRAW_INDEX; }

    Ref<BaseLayer> layer = make<BaseLayer>("layer");
};

TEST_F(DrawOrderTest, numbersFollowTheTree) {
    const Ref<Sprite> a = make<Sprite>();
    layer->addChild(a);
    const Ref<Quad> a1 = addQuad(*a);
    const Ref<Quad> a2 = addQuad(*a);
    const Ref<Quad> b = addQuad(*layer);
    frame();
    // Numbering starts at the lowest value of a signed 16-bit integer.
    EXPECT_EQ(layer->drawIndex(), -32768);
    EXPECT_EQ((std::array{place(a), place(a1), place(a2), place(b)}), (std::array{1, 2, 3, 4}));
    // A container's highest number is that of the last object inside it.
    EXPECT_EQ(a->maxDrawIndex(), a2->drawIndex());

    a->setListSortingEnabled(false);
    layer->invalidateZOrder();
    frame();
    // The place of b is now -32636 + 32768 = 132 instead of 4. The 128 places from 4 to 131 are
    // left free after the children of a, which then reorder without the layer.
    EXPECT_EQ(b->drawIndex(), -32636);

    a->setChildIndex(a2.get(), 0);  // at once, and without the layer
    EXPECT_EQ((std::array{place(a2), place(a1)}), (std::array{2, 3}));
    a->swapChildren(a1.get(), a2.get());
    EXPECT_EQ((std::array{place(a1), place(a2)}), (std::array{2, 3}));
}

TEST_F(DrawOrderTest, childrenGetProvisionalNumbersAtOnce) {
    const Ref<Sprite> sprite = make<Sprite>();
    sprite->setDrawIndex(10);
    for (int i = 0; i < 3; ++i) {
        addQuad(*sprite);
    }
    // The sprite has 10, the first three children took 11 to 13, and so the fourth gets 14. No
    // frame is needed.
    EXPECT_EQ(addQuad(*sprite)->drawIndex(), 14);
    const Ref<Quad> first = make<Quad>(1, 1);
    sprite->addChildAt(first, 0);
    // A child put in at the front gets the container's own number. Provisional numbers may be
    // duplicates, so they don't replace a numbering by the layer.
    EXPECT_EQ(first->drawIndex(), 10);
}

// Counts how often the layer numbers its content.
struct CountingLayer : BaseLayer {
    CountingLayer() : BaseLayer("counting") {}

    void redraw() override {
        ++times;
        BaseLayer::redraw();
    }

    int times = 0;
};

TEST_F(DrawOrderTest, aLayerIsNumberedOnceAFrameAndNotAtRest) {
    const Ref<CountingLayer> counting = make<CountingLayer>();
    const Ref<Sprite> sprite = make<Sprite>();
    scenery->stage()->addChild(counting);
    counting->addChild(sprite);
    for (int i = 0; i < 500; ++i) {
        addQuad(*sprite);
    }
    frame();
    EXPECT_EQ(counting->times, 1);
    // The sprite is at 1 and its 500 quads follow at 2 to 501. The index -1 means the last child.
    EXPECT_EQ(place(refTo(sprite->getChildAt(-1))), 501);

    // A removal leaves a gap but keeps the others in order, so the layer needn't be numbered
    // again.
    sprite->removeChildAt(0);
    frame();
    EXPECT_EQ(counting->times, 1);
}

TEST_F(DrawOrderTest, layersAreDrawnInTheOrderOfTheTree) {
    const Ref<BaseLayer> inner = make<BaseLayer>("inner");
    const Ref<Sprite> between = make<Sprite>();
    const Ref<BaseLayer> last = make<BaseLayer>("last");
    const Ref<Quad> leaf = addQuad(*inner);
    layer->addChild(between);
    between->addChild(inner);
    scenery->stage()->addChild(last);
    frame();
    EXPECT_EQ((std::array{scenery->stage()->tarnLayer(), layer->tarnLayer(), inner->tarnLayer(), last->tarnLayer()}),
              (std::array{0, 1, 2, 3}));
    // An object that isn't a layer has the number of the layer it is in. Places start anew in each
    // layer, hence the 1 for the leaf of the inner one.
    EXPECT_EQ(between->tarnLayer(), 1);
    EXPECT_EQ(leaf->renderer().sortingLayer(), 2);
    EXPECT_EQ(place(leaf), 1);

    // After the swap the last layer gets 1, and the other one gets 2 and takes its nested layer
    // along to 3. The renderers inside must follow, or they would be drawn in the old order.
    scenery->stage()->swapChildren(layer.get(), last.get());
    frame();
    EXPECT_EQ((std::array{layer->tarnLayer(), inner->tarnLayer(), last->tarnLayer()}), (std::array{2, 3, 1}));
    EXPECT_EQ(leaf->renderer().sortingLayer(), 3);
}

TEST_F(DrawOrderTest, whatCameLaterIsOnTop) {
    const Ref<Quad> red = addQuad(0, 0, 60, 60);
    const Ref<Quad> blue = addQuad(30, 30, 60, 60);
    red->setColor(Color::RED);
    blue->setColor(Color::BLUE);
    const auto top = [this] {
        frame();
        const std::vector<engine::Drawn> calls = engine::drawn();
        // Both quads go into one draw call, so the order of the vertices within it decides, and
        // the last vertex belongs to the quad on top.
        EXPECT_EQ(calls.size(), 1U);
        return calls.back().vertices.back().color;
    };
    EXPECT_EQ(top(), Color::toTarnColor32(Color::BLUE, 1));
    scenery->root()->swapChildren(red.get(), blue.get());
    EXPECT_EQ(top(), Color::toTarnColor32(Color::RED, 1));
}

TEST_F(DrawOrderTest, aWholeLayerCanBeSortedAnewInPlace) {
    const Ref<FastSortDPC> field = make<FastSortDPC>("field");
    scenery->stage()->addChild(field);
    std::vector<Ref<Quad>> quads;
    for (int i = 0; i < 3; ++i) {
        quads.push_back(addQuad(*field, static_cast<float>(i)));
    }
    // Empties the list but leaves each child's parent as it was. Children added again therefore
    // need no real removal and adding, and finishChildsOperation() detaches those that weren't,
    // here quads[1].
    field->fakeRemoveAllChildren();
    EXPECT_EQ(field->numChildren(), 0);
    EXPECT_EQ(quads[0]->parent(), field.get());
    field->addFakeChildren(quads[2].get());
    field->addFakeChildren(quads[0].get());
    field->finishChildsOperation();
    frame();
    EXPECT_EQ((std::array{place(quads[2]), place(quads[0])}), (std::array{1, 2}));
    EXPECT_EQ(quads[1]->parent(), nullptr);  // it was removed, so it has no place
}

}  // namespace
}  // namespace game::display
