#include <gtest/gtest.h>

#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/GameRules.h"

namespace game::match3 {

namespace {

const StoneEffect* bonusSeenFrom(const TestBoard& board, int x, int y) {
    GameStone* centre = board.stone(x, y);
    const std::vector<Combination*> found = board.field().combinationFinder()->findAll({&centre, 1}, false);
    return found.empty() ? nullptr : found.front()->effectTemp;
}

}  // namespace

TEST(BonusCollector, aShapeEarnsItsBonusInBothTables) {
    using E = StoneEffect;
    const struct {
        const char* shape;
        Rows rows;
        Position centre;
        const E* engine;
        const E* game;
    } cases[] = {
        {"two", {"RRG"}, {0, 0}, nullptr, nullptr},
        {"corner without its diagonal", {"RG", "RR"}, {0, 1}, nullptr, nullptr},
        {"row of three", {"RRR"}, {1, 0}, E::NONE, E::NONE},
        {"row of four", {"RRRR"}, {1, 0}, E::VERTICAL, E::VERTICAL},
        {"column of four", {"R", "R", "R", "R"}, {0, 3}, E::HORIZONTAL, E::HORIZONTAL},
        {"row of five", {"RRRRR"}, {2, 0}, E::SUPER, E::SUPER},
        {"row of six", {"RRRRRR"}, {2, 0}, E::SUPER, E::ICE_CREAM},
        {"square", {"RR", "RR"}, {0, 0}, E::SQUARE, E::SQUARE},
        {"square in a row of four", {"RRRR", "GRRG"}, {1, 0}, E::VERTICAL, E::VERTICAL},
        {"L from its corner", {"RGG", "RGG", "RRR"}, {0, 2}, E::BOMB, E::DIAGONAL},
        {"T", {"RRR", "GRG", "GRG"}, {1, 0}, E::BOMB, E::BOMB},
        {"cross", {"GRG", "RRR", "GRG"}, {1, 1}, E::BOMB, E::BOMB},
        {"two left, one right, two above", {"GGRG", "GGRG", "RRRR"}, {2, 2}, E::BOMB, E::DIAGONAL},
        {"five with one across the middle", {"GGRGG", "RRRRR"}, {2, 1}, E::SUPER, E::ICE_CREAM},
        {"five with one across the end", {"RGGGG", "RRRRR"}, {0, 1}, E::SUPER, E::SUPER},
    };
    for (const auto& [shape, rows, centre, engine, game] : cases) {
        const std::vector<std::string_view> letters(rows.begin(), rows.end());
        EXPECT_EQ(bonusSeenFrom(TestBoard(letters), centre.x, centre.y), engine) << shape;
        EXPECT_EQ(bonusSeenFrom(TestBoard(letters, mapGameRules), centre.x, centre.y), game) << shape;
    }
}

TEST(BonusCollector, noBonusForBoostersAndForWhatIsNoColour) {
    TestBoard board({"RRRR"});
    const Combination::Stones others{board.stone(1, 0), board.stone(2, 0), board.stone(3, 0)};
    const Combination booster(board.stone(0, 0), nullptr, others, {}, nullptr, {}, {}, true);
    EXPECT_EQ(board.field().bonusCollector()->getBonus(booster), StoneEffect::NONE);

    const Combination match(board.stone(0, 0), nullptr, others);
    EXPECT_EQ(board.field().bonusCollector()->getBonus(match), StoneEffect::VERTICAL);
    board.stone(0, 0)->setStoneType(StoneType::CRAFT);
    EXPECT_EQ(board.field().bonusCollector()->getBonus(match), StoneEffect::NONE);
}

}  // namespace game::match3
