/*
 * Tests which colours may fill a gap, given the stones around it. A case draws the neighbourhood
 * with one "?", runs one mode of the filter over four colours, and compares the letters of those
 * left, in the order red, green, blue, yellow.
 */
#include <gtest/gtest.h>

#include "match3/generation/StoneGeneratorAreaFilter.h"
#include "tests/match3/generation/balance.h"

namespace game::match3 {

namespace {

// The order counts: values up to Unique go to the filter and later ones to the antifilter.
enum class Way { Plain, Squares, Unique, Pairs, PairsForFall, NoPairs };

/// Which of red, green, blue and yellow the filter allows for the board's only random cell.
std::string mayCome(const std::vector<std::string_view>& rows, Way way) {
    const TestBoard board(rows);
    // Deques, as items points into made while it grows.
    std::deque<ParsedStoneDataSource> entries;
    std::deque<StoneGeneratorItem> made;
    StoneGeneratorItems items;
    for (const char* color : {"red", "green", "blue", "yellow"}) {
        entries.emplace_back(Value::map({{"type", color}, {"level", 1}}));
        items.push_back(&made.emplace_back(entries.back(), 0, 0, levelOf(board)));
    }
    // The rows must hold a "?", or front would read from an empty list.
    const GameStone* open = board.table().selectStones(selectors::RANDOM_TYPE_STONES).front();
    const StoneGeneratorAreaFilter filter(board.field(), way == Way::Squares);
    const StoneGeneratorItems left =
        way <= Way::Unique ? filter.filterStoneTypesByNeighbours(open->posX(), open->posY(), items, way == Way::Unique)
                           : filter.antiFilterStoneTypesByNeighbours(open->posX(), open->posY(), items,
                                                                     way != Way::NoPairs, way == Way::PairsForFall);
    std::string letters;
    for (const StoneGeneratorItem* item : left) {
        // The lookup is read without a check, so a colour used here needs a letter in the table.
        letters +=
            std::ranges::find(test_board::letters(), item->config().stoneType, &test_board::Letter::kind)->letter;
    }
    return letters;
}

}  // namespace

TEST(StoneGeneratorAreaFilter, leavesWhatTheNeighboursAllow) {
    struct Case {
        std::vector<std::string_view> rows;
        Way way;
        const char* left;
    };
    // Plain rules out a colour that would make three in a line, also with one stone on either
    // side. Unique drops the colours of all eight cells around; in its second case that would
    // leave none, so just green goes, as in Plain. Pairs falls back likewise for "Y?Y", where no
    // colour makes a pair. NoPairs starts with all eight cells too, but then falls back to the
    // four sides: with Y and B there, the corner colours R and G return. If the sides hold all
    // four colours, nothing is left.
    const Case cases[] = {
        {{"R?R"}, Way::Plain, "GBY"},
        {{"RR?GG"}, Way::Plain, "BY"},
        {{"R", "R", "?", "G", "G"}, Way::Plain, "BY"},
        {{"RG?GR"}, Way::Plain, "RBY"},
        // Two of the other three cells of a square rule a colour out.
        {{"GRG", "R?B", "GYG"}, Way::Plain, "RGBY"},
        {{"GRG", "R?B", "GYG"}, Way::Squares, "GBY"},
        {{"RGR", "B?B", "GGG"}, Way::Unique, "Y"},
        {{"RGR", "B?Y", "GGG"}, Way::Unique, "RBY"},
        // Only colours that make a pair: one neighbour has the colour, and the stone behind that hasn't.
        {{"Y?B"}, Way::Pairs, "YB"},
        {{"YY?B"}, Way::Pairs, "B"},
        {{"YY?B"}, Way::PairsForFall, "YB"},
        {{"Y?Y"}, Way::Pairs, "RGB"},
        {{"RGR", "B?B", "GGG"}, Way::NoPairs, "Y"},
        {{"RYR", "B?B", "GYG"}, Way::NoPairs, "RG"},
        {{"GRG", "B?Y", "GGG"}, Way::NoPairs, ""},
    };
    for (const Case& test : cases) {
        EXPECT_EQ(mayCome(test.rows, test.way), test.left)
            << testing::PrintToString(test.rows) << " " << static_cast<int>(test.way);
    }
}

}  // namespace game::match3
