/*
 * Checks where AtlasPacker puts named sizes on pages of at most 128 pixels. One test compares the
 * places on each page pairwise, the other looks at groups that must share a page.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>

#include "tools/makeLibraries/pictures/AtlasPacker.h"

namespace game::tools {
namespace {

using Place = PageLayout::Place;

// Edges that meet count as touching: at the same height, a place at x 0 of width 5 touches one at
// x 5, but not one at x 6.
bool touch(const Place& a, const Place& b) {
    return a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height;
}

TEST(AtlasPacker, placesEachPictureOnceWithoutTouchingAnother) {
    AtlasPacker packer(128);
    for (int i = 1; i <= 12; ++i) {
        packer.add(fmt::format("p{}", i), i * 5, 70 - i * 3);
    }
    const std::vector<PageLayout> pages = packer.pack();
    // The areas add up to 17550 pixels, more than the 128 * 128 = 16384 of one page.
    EXPECT_GT(pages.size(), 1U);
    size_t count = 0;
    for (const PageLayout& page : pages) {
        EXPECT_LE(std::max(page.width, page.height), 128);
        count += page.places.size();
        for (const auto& [name, place] : page.places) {
            // The strict comparison demands a free pixel at the right and bottom edges.
            EXPECT_TRUE(place.x + place.width < page.width && place.y + place.height < page.height) << name;
            for (const auto& [otherName, other] : page.places) {
                // A place touches itself, so true is expected just where the names are equal.
                EXPECT_EQ(touch(place, other), name == otherName) << name << ", " << otherName;
            }
        }
    }
    EXPECT_EQ(count, 12U);
}

TEST(AtlasPacker, repeatsASharedPictureOnEachPageThatNeedsIt) {
    AtlasPacker packer(128);
    packer.add("cow", 100, 100);
    packer.add("hen", 100, 100);
    packer.add("flash", 10, 10);
    packer.keepTogether("a", {"cow", "flash"});
    packer.keepTogether("b", {"hen", "flash"});
    const std::vector<PageLayout> pages = packer.pack();
    ASSERT_EQ(pages.size(), 2U);
    EXPECT_THAT(pages[0].places, testing::ElementsAre(testing::Key("cow"), testing::Key("flash")));
    EXPECT_THAT(pages[1].places, testing::ElementsAre(testing::Key("flash"), testing::Key("hen")));

    // Side by side, cow and hen need 200 pixels, so no page can hold this group and the error must
    // name it.
    packer.keepTogether("both", {"cow", "hen"});
    EXPECT_THAT([&] { packer.pack(); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("both")));
}

}  // namespace
}  // namespace game::tools
