/*
 * Checks that make calls construct once the object has its final type, so that a virtual call made
 * there reaches the subclass, and that refTo gets an owning reference back from a plain pointer.
 */
#include <gtest/gtest.h>

#include "platform/base/Object.h"

namespace game {

namespace {

struct Screen : virtual Object {
    void construct() override { title = titleOfTheSubclass(); }
    virtual std::string titleOfTheSubclass() const { return "none"; }
    std::string title;
};

struct Map : Screen {
    std::string titleOfTheSubclass() const override { return "map"; }
};

}  // namespace

TEST(Object, asksItsSubclassWhileItIsConstructedAndIsSharedFromAPlainPointer) {
    Ref<Map> map = make<Map>();
    EXPECT_EQ(map->title, "map");

    Screen* plain = map.get();
    const Ref<Screen> again = refTo(plain);
    // The reference from refTo shares ownership with map, so the object outlives this reset with a
    // count of 1.
    map.reset();
    EXPECT_EQ(again->className(), "Map");
    EXPECT_EQ(again.use_count(), 1);
    EXPECT_EQ(refTo<Screen>(nullptr), nullptr);
    EXPECT_EQ(make<Box<int>>(1)->className(), "Box<int>");
}

}  // namespace game
