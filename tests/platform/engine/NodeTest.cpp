/*
 * Checks how a node's place, scale and activity follow from its chain of parents. World values are
 * read again after an ancestor changes, so they must not go stale. The last two tests cover the
 * links themselves: what a child is left with when its parent is destroyed, and which parents are
 * refused.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <optional>

#include "platform/engine/Node.h"

namespace game::engine {
namespace {

void expectNear(Vec2 actual, Vec2 expected) {
    EXPECT_NEAR(actual.x, expected.x, 0.001f);
    EXPECT_NEAR(actual.y, expected.y, 0.001f);
}

TEST(Node, standsInItsAncestors) {
    Node tree("tree");
    Node branch("branch");
    Node leaf("leaf");
    branch.setParent(&tree);
    leaf.setParent(&branch);
    tree.setPosition({100, 0});
    branch.setPosition({10, 0});
    branch.setRotation(90);
    leaf.setPosition({1, 0});
    // The quarter turn takes (1, 0) to (0, 1); the positions above it add 110.
    expectNear(leaf.worldPosition(), {110, 1});
    tree.setScale({2, 2});
    // The tree's scale spares its own position: 100 + 2 * 10 = 120, and 2 * 1 = 2.
    expectNear(leaf.worldPosition(), {120, 2});
    expectNear(leaf.toLocal(leaf.toWorld({3, 4})), {3, 4});
    // A scale of 0 can't be inverted; toLocal() has to answer with zero and not with infinity or
    // NaN.
    branch.setScale({0, 1});
    expectNear(leaf.toLocal({3, 4}), {0, 0});
}

TEST(Node, scaleKeepsItsSign) {
    Node mirror;
    Node node;
    node.setParent(&mirror);
    mirror.setScale({-2, 1});
    expectNear(node.worldScale(), {-2, 1});
    node.setRotation(45);
    // The turned x axis (0.707, 0.707) becomes (-1.414, 0.707), whose length is the root of 2 +
    // 0.5. Its sign is left open here.
    expectNear({std::abs(node.worldScale().x), 0}, {std::sqrt(2.5f), 0});
}

TEST(Node, childrenLeftBehindAreInactive) {
    std::optional<Node> parent(std::in_place);
    Node child;
    parent->setPosition({5, 5});
    child.setParent(&*parent);
    parent.reset();
    EXPECT_EQ(child.parent(), nullptr);
    EXPECT_EQ(child.worldPosition(), (Vec2{0, 0}));
    EXPECT_FALSE(child.isActiveInHierarchy());
    // The parent is null already, but asking for none explicitly makes the child a root, which is
    // active again.
    child.setParent(nullptr);
    EXPECT_TRUE(child.isActiveInHierarchy());
}

TEST(Node, cantStandBelowItself) {
    Node top;
    Node middle;
    Node bottom;
    middle.setParent(&top);
    bottom.setParent(&middle);
    EXPECT_THROW(top.setParent(&bottom), std::invalid_argument);
    EXPECT_THROW(top.setParent(&top), std::invalid_argument);
    EXPECT_EQ(top.parent(), nullptr);
}

}  // namespace
}  // namespace game::engine
