/*
 * Checks the two containers at their edges: removal from either side, use after becoming empty,
 * and removal during a walk.
 */
#include <gtest/gtest.h>

#include "platform/base/FastArray.h"
#include "platform/base/Queue.h"

namespace game {
namespace {

std::vector<int> itemsOf(const FastIntArray& array) {
    return {array.begin(), array.end()};
}

TEST(FastArray, removesFromEitherEnd) {
    FastIntArray array(8);
    for (const int item : {5, 7, 5, 8, 5}) {
        array.push(item);
    }
    // Takes the first 5 alone. Then removeEnd(5) takes the last one, and removeEnd(7) searches on
    // to the front, which leaves 5 and 8.
    EXPECT_TRUE(array.remove(5));
    EXPECT_EQ(itemsOf(array), (std::vector{7, 5, 8, 5}));
    EXPECT_TRUE(array.removeEnd(5));
    EXPECT_TRUE(array.removeEnd(7));
    EXPECT_FALSE(array.remove(9));
    EXPECT_FALSE(array.removeEnd(9));
    EXPECT_EQ(itemsOf(array), (std::vector{5, 8}));

    // Appends a copy of the array to itself, giving 5, 8, 5, 8 before the pop.
    array.pushArray(FastIntArray(array));
    EXPECT_EQ(array.pop(), 8);
    EXPECT_EQ(itemsOf(array), (std::vector{5, 8, 5}));
}

std::string textOf(const Queue<char>& queue) {
    std::string text;
    for (auto node = queue.head(); node; node = node->next) {
        text += node->data;
    }
    return text;
}

TEST(Queue, isUsedAtBothEnds) {
    Queue<char> queue;
    EXPECT_EQ(queue.shift(), '\0');
    queue.unshift('b');
    queue.push('c');
    queue.unshift('a');
    EXPECT_EQ(textOf(queue), "abc");
    queue.removeNode('c');
    EXPECT_EQ(queue.tail()->data, 'b');
    EXPECT_EQ(queue.shift(), 'a');
    EXPECT_EQ(queue.shift(), 'b');
    EXPECT_EQ(queue.length(), 0);
    // The emptied queue must have let go of its old ends, or this item would be linked behind a
    // removed one.
    queue.push('d');
    EXPECT_EQ(textOf(queue), "d");
}

TEST(Queue, canLoseNodesWhileOneWalksAlong) {
    Queue<char> queue;
    for (const char letter : {'a', 'b', 'c'}) {
        queue.push(letter);
    }
    std::string seen;
    for (auto node = queue.head(); node; node = node->next) {
        seen += node->data;
        // Removes the node that the walk stands on; its next has to stay usable until the loop has
        // moved on.
        queue.removeNode(node->data);
    }
    EXPECT_EQ(seen, "abc");
    EXPECT_TRUE(queue.isEmpty());
}

}  // namespace
}  // namespace game
