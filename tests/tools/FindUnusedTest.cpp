/*
 * Checks the search for unused names on a small program held in a string. The first test expects
 * the names that main doesn't reach; the second keeps them and expects none to be left.
 */
#include <gmock/gmock.h>

#include "tools/findUnused/findUnused.h"

namespace game::tools {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class FindUnusedTest : public testing::Test {
protected:
    const std::vector<Source> sources{{"Shop.cpp", R"code(
#include "Shop.h"
// oldPrice();
constexpr int PRICE = 3;
constexpr int OLD_PRICE = 2;
template <class T> struct Shelf : public Furniture<T> {
    Shelf(int width) : _width{width}, _height(limit(width)) {}
    bool operator==(const Shelf&) const = default;
    T first();
    T last() { return "first()"; }
    int (*sort)(T) = byAge;
    int _width, _height;
    static constexpr int LEGS = 4;
};
template <class T> T Shelf<T>::first() { return helper(); }
struct Furniture {};
class Attic : public Furniture { void tidy() { sweep(); } };
static int byAge(int age) { return age; }
int limit(int width) { return width; }
int helper() { return PRICE; }
void sweep() {}
void again() { again(); }
void goHome() {}
int main() { return make<Shelf<int>>(1)->first() + whenDone(&goHome); }
)code"}};
};

TEST_F(FindUnusedTest, followsTheNamesFromMain) {
    // Being named isn't enough: again is called only by itself, and sweep only by Attic, which
    // nothing uses. PRICE is reached from main through Shelf::first and helper.
    EXPECT_THAT(findUnused(sources, {}).found,
                ElementsAre(EndsWith(" Attic"), EndsWith(" OLD_PRICE"), EndsWith(" Shelf::LEGS"),
                            "Shop.cpp:10: error: nothing uses Shelf::last", EndsWith(" again"), EndsWith(" sweep")));
}

TEST_F(FindUnusedTest, whatIsKeptKeepsWhatItUses) {
    // Sweep needs no entry, because Attic is kept and calls it.
    const std::vector<Kept> kept{{"Attic"}, {"OLD_PRICE"}, {"Shelf::LEGS"}, {"Shelf::last"},
                                 {"again"}, {"helper"},    {"gone"}};
    const Unused unused = findUnused(sources, kept);
    EXPECT_THAT(unused.found, IsEmpty());
    // Main reaches helper anyway, and nothing is called gone, so both entries are superfluous. The
    // result points into kept, which must outlive it.
    EXPECT_THAT(unused.neededNoMore, ElementsAre(&kept[5], &kept[6]));
}

}  // namespace
}  // namespace game::tools
