/*
 * Checks how water floods neighbours, deepens, rests after being hit and is counted. The helper
 * pond builds one row from cell settings and counts its water, after which tests pass moves or hit
 * stones. Results are read both from the counter and from the stones on the board, which have to
 * agree.
 */
#include <gtest/gtest.h>

#include "match3/board/ColumnData.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

/// One row, each cell with its keys.
std::unique_ptr<ConfiguredBoard> pond(const std::vector<std::string_view>& cells) {
    // The colours are cut from a row of six, so a pond can have at most six cells.
    auto board = std::make_unique<ConfiguredBoard>(std::vector{std::string_view("RGBYRG").substr(0, cells.size())});
    for (size_t x = 0; x < cells.size(); ++x) {
        board->configure(static_cast<int>(x), 0, cells[x]);
    }
    // Must follow the configuration, since the water comes from the cell settings and the counter
    // starts from what is found here.
    board->get<WaterController>().updateWaterCount(true, true);
    return board;
}

constexpr std::string_view SHALLOW = R"({"water": 1})";
constexpr std::string_view DEEP = R"({"water": 2})";

}  // namespace

TEST(WaterControllerTest, floodsOneNeighbourThatNothingProtects) {
    const std::pair<std::string_view, bool> cases[] = {
        {"{}", true},
        {R"({"effect_bomb": 1, "ink": 1})", true},
        {R"({"mirror": true, "ice": 1})", true},
        {R"({"mirror": true})", false},
        {R"({"effect_key": 1})", false},
        {R"({"mark": true})", false},
        {R"({"netLevel": 1})", false},
        {R"({"rune_eye": 1})", false},
        {R"({"plate": 1})", false},
        {R"({"isNull": 1})", false},
    };
    for (const auto& [neighbour, isFlooded] : cases) {
        const auto board = pond({SHALLOW, neighbour, "{}"});
        board->passMove();
        // The bool counts as 0 or 1: a flooded neighbour makes 2. The third cell is out of reach
        // in the same move, so a protected neighbour leaves 1.
        EXPECT_EQ(board->counter().getValue("water"), 1 + isFlooded) << neighbour;
        EXPECT_EQ(board->count(selectors::WATER_LVL1), 1 + isFlooded) << neighbour;
        // Flooding washes away the ink that one of the cases starts with.
        EXPECT_FALSE(board->cell(1, 0)->hasInk());
    }
}

TEST(WaterControllerTest, sparesThePartOfAColumnThatIsWornDown) {
    for (const int level : {0, 1}) {
        const auto board = pond({SHALLOW, R"({"columnData": {"type": "progress", "area": [{"x": 2, "y": 0}]}})", "{}"});
        board->get<ColumnController>().setupSource();
        // At level 0 the column's cell is spared and one water remains; at level 1 it is flooded,
        // making 1 + 1 = 2.
        board->cell(1, 0)->columnData->cells.set(board->cell(1, 0), level);
        board->passMove();
        EXPECT_EQ(board->count(selectors::WATER), 1 + level);
    }
}

TEST(WaterControllerTest, restsAfterAMoveThatHitItButNotAfterOneThatOnlyTookItsNet) {
    const auto board = pond({R"({"water": 2, "netLevel": 1})", "{}", "{}"});
    board->hit(0, 0);
    // The first hit took the net and left the water untouched, so it still spread to column 1.
    EXPECT_EQ(board->count(selectors::WATER), 2);
    board->hit(0, 0);
    // The hit may clear water, so fewer than two is allowed. The blue stone in column 2 shows that
    // nothing spread.
    EXPECT_LE(board->count(selectors::WATER), 2);
    EXPECT_EQ(board->stone(2, 0)->ownKind(), StoneType::BLUE);
}

TEST(WaterControllerTest, deepWaterDeepensOneAndTwoWhenNothingCanBeFlooded) {
    // With a free cell at the end one shallow water deepens, 1 + 1 = 2; with none two do, 1 + 2 =
    // 3. Without deep water nothing deepens.
    const std::pair<std::vector<std::string_view>, int> cases[] = {
        {{DEEP, SHALLOW, SHALLOW, SHALLOW, "{}"}, 2},
        {{DEEP, SHALLOW, SHALLOW, SHALLOW}, 3},
        {{DEEP, DEEP}, 2},
        {{SHALLOW, SHALLOW}, 0},
    };
    for (const auto& [cells, deep] : cases) {
        const auto board = pond(cells);
        board->passMove();
        EXPECT_EQ(board->count(selectors::WATER_LVL2), deep) << cells.size();
    }
}

TEST(WaterControllerTest, theCounterIsRightWhenAFloodMakesUpForWhatABoosterCleared) {
    // The plate keeps the two waters apart, so the flood can come only from the third cell: 2 - 1
    // cleared + 1 flooded = 2.
    const auto board = pond({SHALLOW, R"({"plate": 9})", SHALLOW, "{}"});
    board->hit(0, 0, true);
    board->passMove();
    EXPECT_EQ(board->counter().getValue("water"), 2);
}

}  // namespace game::match3
