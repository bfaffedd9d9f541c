#include <gtest/gtest.h>

#include "match3/generation/GeneratorContainer.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(GeneratorContainer, dealsABoardWithoutMatchesTheSameForTheSameSeed) {
    const auto deal = [](int seed) {
        TestBoard board(std::vector<std::string_view>(9, "?????????"));
        board.get<RandomGenerator>().initSeed(seed);
        for (int x = 0; x < 9; ++x) {
            for (int y = 0; y < 9; ++y) {
                board.field().generateStartStone(x, y, nullptr);
            }
        }
        for (const GameStone* stone : board.table().selectStones(nullptr)) {
            std::vector<GameStone*> row;
            std::vector<GameStone*> column;
            board.field().selectStonesByDirection(Direction::RIGHT, stone->countsAs(), stone->posX(), stone->posY(), 9,
                                                  RULE_EQUAL_TYPE, row);
            board.field().selectStonesByDirection(Direction::BOTTOM, stone->countsAs(), stone->posX(), stone->posY(), 9,
                                                  RULE_EQUAL_TYPE, column);
            EXPECT_LT(row.size(), 2u);
            EXPECT_LT(column.size(), 2u);
        }
        return board.rows();
    };
    EXPECT_EQ(deal(12345), deal(12345));
    EXPECT_NE(deal(12345), deal(12346));
}

TEST(GeneratorContainer, aStartStoneKeepsTheEffectOfItsCell) {
    TestBoard board({"?"});
    board.stone(0, 0)->setEffect(StoneEffect::BOMB);
    board.field().generateStartStone(0, 0, StoneEffect::BOMB);
    EXPECT_EQ(board.stone(0, 0)->effect(), StoneEffect::BOMB);
    EXPECT_TRUE(board.stone(0, 0)->ownKind()->regular);
    EXPECT_EQ(board.stone(0, 0)->level(), 2);
}

}  // namespace game::match3
