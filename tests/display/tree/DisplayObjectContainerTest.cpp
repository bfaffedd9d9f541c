/*
 * Checks how a container keeps its children: their order, their single parent, removal, bounds and
 * disposal. The fixture hangs a box with three named quads into the scene, and names joins the
 * children's names into one string, so that a whole order can be compared at once. The steps
 * within a test build on each other, so the expected order is that after the previous call.
 * Children taken out or disposed are kept in a Ref where a test still wants to ask them something.
 */
#include "display/tree/DisplayObjectContainer.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct DisplayObjectContainerTest : SceneryTest {
    DisplayObjectContainerTest() {
        scenery->root()->addChild(box);
        // The quads end up at indices 0, 1 and 2, all at the origin until a test moves them.
        for (const char* name : {"a", "b", "c"}) {
            addQuad(*box)->setName(name);
        }
    }

    static std::string names(const DisplayObjectContainer& parent) {
        std::string all;
        for (int i = 0; i < parent.numChildren(); ++i) {
            all += parent.getChildAt(i)->name();
        }
        return all;
    }

    // Gives a plain pointer that owns nothing; calls that take ownership get it through refTo.
    DisplayObject* child(std::string_view name) const { return box->getChildByName(name); }

    Ref<Sprite> box = make<Sprite>();
};

TEST_F(DisplayObjectContainerTest, childrenHaveAnOrder) {
    box->addChild(refTo(child("a")));  // again: to the top
    EXPECT_EQ(names(*box), "bca");
    box->addChildAt(refTo(child("a")), 0);
    EXPECT_EQ(names(*box), "abc");
    // The index is the place after the move: a is taken out of abc first and then put at 1, giving
    // bac.
    box->setChildIndex(child("a"), 1);
    EXPECT_EQ(names(*box), "bac");
    // An index beyond the end means the last place.
    box->setChildIndex(child("b"), 99);
    EXPECT_EQ(names(*box), "acb");
    box->swapChildren(child("a"), child("b"));
    EXPECT_EQ(names(*box), "bca");

    // -1 stands for the last child here, but swapChildrenAt doesn't accept it.
    EXPECT_EQ(box->getChildAt(-1), child("a"));
    EXPECT_THROW(box->getChildAt(3), std::out_of_range);
    EXPECT_THROW(box->swapChildrenAt(0, -1), std::out_of_range);
    // The box is not a child of itself, so there is nothing to swap with.
    EXPECT_THROW(box->swapChildren(child("a"), box.get()), std::invalid_argument);
}

TEST_F(DisplayObjectContainerTest, aChildHasOneParent) {
    const Ref<Sprite> other = make<Sprite>();
    // Adding a child elsewhere takes it from its former parent without a separate removal.
    other->addChild(refTo(child("b")));
    EXPECT_EQ(names(*box), "ac");
    EXPECT_TRUE(other->contains(other->getChildAt(0)));
    EXPECT_FALSE(box->contains(other->getChildAt(0)));

    box->addChild(other);
    // The box already contains other, so this would close a circle. It is refused before anything
    // is detached: both keep their children and parents.
    EXPECT_THROW(other->addChild(box), std::invalid_argument);
    EXPECT_EQ(names(*other), "b");
    EXPECT_EQ(box->parent(), scenery->root().get());
}

TEST_F(DisplayObjectContainerTest, removingHandsAChildBackUnlessItIsDisposed) {
    const Ref<DisplayObject> a = box->removeChild(child("a"));
    EXPECT_EQ(a->parent(), nullptr);
    EXPECT_FALSE(a->disposed());
    // Removing what isn't there, by object or by index, gives null and does not throw.
    EXPECT_EQ(box->removeChild(a.get()), nullptr);
    EXPECT_EQ(box->removeChildAt(7), nullptr);
    // The children are b and c by now, so index 0 is b.
    EXPECT_TRUE(box->removeChildAt(0, true)->disposed());
    EXPECT_EQ(names(*box), "c");

    box->removeChildren();
    box->removeChildren();
    EXPECT_EQ(box->numChildren(), 0);
}

TEST_F(DisplayObjectContainerTest, removesARangeOfChildren) {
    const Ref<DisplayObject> b = refTo(child("b"));
    // Both ends of the range are included: from 1 to 1 is b alone.
    box->removeChildren(1, 1, true);
    EXPECT_EQ(names(*box), "ac");
    EXPECT_TRUE(b->disposed());
}

TEST_F(DisplayObjectContainerTest, boundsAreThoseOfTheVisibleChildren) {
    box->setX(100);
    child("a")->setX(-5);
    child("b")->setY(20);
    child("c")->setX(500);
    child("c")->setVisible(false);
    // The quads are 10 by 10: a covers x from -5 to 5, b covers x from 0 to 10 and y from 20 to
    // 30. The hidden c at 500 would stretch this far to the right.
    EXPECT_EQ(box->getBounds(box.get()), (Rectangle{-5, 0, 15, 30}));
    EXPECT_EQ(box->bounds(), (Rectangle{95, 0, 15, 30}));
    // The width is set through the scale: 30 / 15 = 2.
    box->setWidth(30);
    EXPECT_EQ(box->scaleX(), 2);

    box->removeChildren();
    // An empty container still has a place, the box's own, with no size.
    EXPECT_EQ(box->bounds(), (Rectangle{100, 0, 0, 0}));
}

TEST_F(DisplayObjectContainerTest, alignsItsContent) {
    // Without an end the range goes to the last child, so a is left alone.
    box->removeChildren(1);
    DisplayObject* const a = child("a");
    struct Case {
        std::string_view horizontal;
        std::string_view vertical;
        Point place;
    };
    // The content is moved so that the chosen point of it lies on the box's origin: half of 10
    // gives -5, all of it -10. An unknown word leaves its axis as it was, here x at 40.
    for (const Case& each : {Case{"left", "top", {0, 0}}, Case{"center", "center", {-5, -5}},
                             Case{"right", "bottom", {-10, -10}}, Case{"?", "top", {40, 0}}}) {
        // Aligning moves the child itself, so it has to be put back before the next case.
        a->setX(40);
        a->setY(30);
        box->alignPivot(each.horizontal, each.vertical);
        EXPECT_EQ((Point{a->x(), a->y()}), each.place) << each.horizontal;
    }
}

TEST_F(DisplayObjectContainerTest, disposingItDisposesItsChildren) {
    const Ref<DisplayObject> a = refTo(child("a"));
    box->dispose();
    EXPECT_TRUE(a->disposed());
    EXPECT_EQ(a->parent(), nullptr);
    // The disposed box keeps its own place under the root; just its children are let go.
    EXPECT_EQ(scenery->root()->numChildren(), 1);

    // Adding the root takes it out of its old place first, so that a tree can't contain itself.
    scenery->root()->addChild(a);
    box->addChild(scenery->root());
    EXPECT_EQ(a->parent(), nullptr);
    EXPECT_EQ(scenery->root()->parent(), scenery->stage().get());
}

}  // namespace
}  // namespace game::display
