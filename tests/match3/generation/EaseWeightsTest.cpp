/*
 * Applies eases to four sorts of equal weight and reads the new weights back. The items and the
 * EaseWeights object live through a whole test, so repeated calls show what is remembered: chosen
 * colours stay, while factors work on the first weight and don't pile up.
 */
#include <gtest/gtest.h>

#include "tests/match3/generation/balance.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

class EaseWeightsTest : public testing::Test {
protected:
    // Items holds pointers into made. A deque keeps its elements in place when it grows at the
    // end; a vector could move them and leave the pointers dangling.
    EaseWeightsTest() {
        for (const char* kind : {"red", "green", "blue", "craft"}) {
            entries.emplace_back(Value::map({{"type", kind}, {"percent", 0.2}}));
            items.push_back(&made.emplace_back(entries.back(), 0, 0, levelOf(board)));
        }
    }

    /// The weights of red, green, blue and craft stones, usually 20.
    std::vector<int> apply(std::string_view ease, std::vector<ActiveFlowerCount> flowers = {}) {
        weights.apply(EaseData("low", readJson(ease).value()), items, std::move(flowers), board.get<RandomGenerator>());
        std::vector<int> result;
        std::ranges::transform(items, std::back_inserter(result),
                               [](const auto* item) { return item->config().percent; });
        return result;
    }

    test::LogLines log;
    TestBoard board{{"?"}};
    std::deque<ParsedStoneDataSource> entries;
    std::deque<StoneGeneratorItem> made;
    StoneGeneratorItems items;
    EaseWeights weights;
};

using Weights = std::vector<int>;

}  // namespace

TEST_F(EaseWeightsTest, twoSortsComeMoreOrLessOften) {
    // 20 * 150 / 100 is 30, and 20 * 33 / 100 is 6.6, cut to 6.
    EXPECT_EQ(apply(R"({"t1": "red", "c1": 150, "t2": "craft", "c2": 33})"), Weights({30, 20, 20, 6}));
}

TEST_F(EaseWeightsTest, aSortWithoutANameChangesNothing) {
    EXPECT_EQ(apply(R"({"t1": "none", "c1": 150})"), Weights({20, 20, 20, 20}));
}

TEST_F(EaseWeightsTest, anyColourIsAnotherOneAndStays) {
    constexpr const char* EASE = R"({"t1": "any", "c1": 0, "t2": "green", "c2": 200})";
    const Weights first = apply(EASE);
    EXPECT_EQ(first[1], 40);
    // The colour picked for "any" is random, so the test looks for the one weight that its factor
    // 0 leaves at zero.
    EXPECT_EQ(std::ranges::count(first, 0), 1);
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(apply(EASE), first);
    }
}

TEST_F(EaseWeightsTest, flowersGetWhatTheyAskForMost) {
    constexpr const char* EASE = R"({"t1": "flower_ease", "c1": 200, "t2": "flower_ease", "c2": 300})";
    // Blue asks for most and takes the first factor, 200; red takes the second, 300.
    EXPECT_EQ(apply(EASE, {{StoneType::RED, 1}, {StoneType::BLUE, 5}}), Weights({60, 20, 40, 20}));
    // Red now asks for more than blue, yet both keep the factors they had.
    EXPECT_EQ(apply(EASE, {{StoneType::RED, 9}, {StoneType::BLUE, 5}}), Weights({60, 20, 40, 20}));
    // Blue is gone, so green takes over its 200 while red keeps 300. Without flowers, the next
    // call changes nothing.
    EXPECT_EQ(apply(EASE, {{StoneType::GREEN, 1}, {StoneType::RED, 1}}), Weights({60, 40, 20, 20}));
    EXPECT_EQ(apply(EASE), Weights({60, 40, 20, 20}));
}

}  // namespace game::match3
