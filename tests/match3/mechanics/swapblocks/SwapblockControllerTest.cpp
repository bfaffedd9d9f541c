#include <gmock/gmock.h>

#include "tests/match3/mechanics/activation/MovingBoard.h"

namespace game::match3 {

namespace {

std::string wall(std::string_view settings, const std::vector<Position>& path = {{1, 0}, {2, 0}}) {
    return fmt::format(R"("swapblocksData": {{"swapblocks": [{{"conformation": ["BOTTOM"], "movable": true,
                          "typeActivation": 1, "distance": 1, "speedTime": 65, "path": {}, {}}}]}})",
                       positions(path), settings);
}

/// The columns that are closed after each of so many moves, one digit each.
std::string closedColumns(MovingBoard& board, size_t moves) {
    std::string columns;
    while (moves-- > 0) {
        board.pass();
        for (int x = 0; x < 3; ++x) {
            columns += board.cell(x, 0)->swapBlocked(Direction::BOTTOM) ? std::to_string(x) : "";
        }
    }
    return columns;
}

}  // namespace

TEST(SwapblockController, takesTheBarrierAlongItsPathAndLeavesTheStones) {
    const std::pair<const char*, std::string> cases[] = {
        {R"("typeMove": 3, "period": [2])", "0112200"},
        {R"("typeMove": 1)", "1222"},
        {R"("typeMove": 2, "distance": 2)", "202"},
        {R"("typeMove": 2, "backwardPeriod": [2])", "1221101"},
        {R"("typeMove": 4)", "00"},
    };
    for (const auto& [settings, expected] : cases) {
        MovingBoard board({"RGB"}, {{0, 0, wall(settings)}});
        EXPECT_EQ(closedColumns(board, expected.size()), expected) << settings;
        EXPECT_EQ(board.rows(), Rows({"RGB"}));
        EXPECT_TRUE(board.field().active);
    }
}

TEST(SwapblockController, onlyAMovableBlockLocksTheBoard) {
    for (const bool movable : {false, true}) {
        MovingBoard board({"RGB"}, {{0, 0, wall(fmt::format(R"("typeMove": 3, "movable": {})", movable))}});
        board.beginMove();
        EXPECT_EQ(board.field().active, !movable);
        EXPECT_NEAR(board.settle(), movable ? 53 : 1, 1);
    }
}

TEST(SwapblockController, standsStillOutOfSightAndWithAnImpossiblePath) {
    MovingBoard unseen({"RGB"}, {{0, 0, wall(R"("typeMove": 3)")}});
    unseen.showColumns(1);
    EXPECT_EQ(closedColumns(unseen, 3), "111");

    MovingBoard faulty({"RGB"}, {{0, 0, wall(R"("typeMove": 3)", {{1, 0}, {3, 0}})}});
    EXPECT_THAT(faulty.errors.takeErrors(), testing::HasSubstr("leaves the board"));
    EXPECT_EQ(closedColumns(faulty, 2), "00");
}

}  // namespace game::match3
