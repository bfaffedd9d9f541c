/*
 * Checks which bonus a match earns, where on the board it comes to be and what happens to the
 * stones around it. The shapes are tried on real boards through the finder, once with the engine's
 * rules and once with the board's usual ones. The later tests put a match and its explosions
 * together by hand in RowMatch and pass them to the collector through placeOfBonus(), so no game
 * has to run.
 */
#include <gtest/gtest.h>

#include "match3/explosions/Explosion.h"
#include "match3/matching/BonusCollector.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/generation/balance.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

// Only the centre is handed to the finder, so the shape is judged from that stone. A result of
// nullptr means that there is no match at all, which differs from StoneEffect::NONE, a match that
// earns nothing.
const StoneEffect* bonusSeenFrom(const TestBoard& board, int x, int y) {
    GameStone* centre = board.stone(x, y);
    const std::vector<Combination*> found = board.get<CombinationFinder>().findAll({&centre, 1}, false);
    return found.empty() ? nullptr : found.front()->effectTemp;
}

/// A match of a whole row and its explosions, before there is a bonus.
struct RowMatch {
    // The stones of the match leave out the centre, which is the root explosion; the others become
    // its children.
    RowMatch(const TestBoard& board, int centreX) : match(board.stone(centreX, 0), nullptr, others(board, centreX)) {
        for (GameStone* stone : match.stones()) {
            children.emplace_back(stone);
        }
        // Pointers to the children are taken in a second loop, because the vector may move its
        // elements while it still grows.
        for (Explosion& child : children) {
            root.explosions.push_back(&child);
        }
    }

    static Combination::Stones others(const TestBoard& board, int centreX) {
        Combination::Stones stones = board.table().selectStones(nullptr);
        std::erase(stones, board.stone(centreX, 0));
        return stones;
    }

    Combination match;
    // Built from the match, so it has to be declared after it.
    Explosion root{match.stone()};
    std::vector<Explosion> children;
};

/// Where the bonus comes to be; "" for nowhere.
std::string placeOfBonus(const TestBoard& board, RowMatch& row) {
    BonusCollector* collector = &board.get<BonusCollector>();
    // Without this no bonus is made, as the last test shows.
    collector->enabled = true;
    collector->updateExplosion(row.root, row.match);
    return row.root.createdBonus ? describe(std::vector{row.root.createdBonus}) : "";
}

}  // namespace

TEST(BonusCollector, aShapeEarnsItsBonusInBothTables) {
    using E = StoneEffect;
    // The centre is given as column and row, so {0, 3} is the lowest stone of the column of four.
    // A row earns the vertical effect and a column the horizontal one. Where several shapes fit,
    // one of them wins: the square in a row of four counts as a line.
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
        EXPECT_EQ(bonusSeenFrom(TestBoard(letters, mapEngineRules), centre.x, centre.y), engine) << shape;
        EXPECT_EQ(bonusSeenFrom(TestBoard(letters), centre.x, centre.y), game) << shape;
    }
}

TEST(BonusCollector, noBonusForBoostersAndForWhatIsNoColour) {
    TestBoard board({"RRRR"});
    const Combination::Stones others{board.stone(1, 0), board.stone(2, 0), board.stone(3, 0)};
    // These are the same four red stones as in the match below, which earns a bonus. Only the
    // further arguments make the difference.
    const Combination booster(board.stone(0, 0), nullptr, others, {}, nullptr, {}, {}, true);
    EXPECT_EQ(board.get<BonusCollector>().getBonus(booster), StoneEffect::NONE);

    const Combination match(board.stone(0, 0), nullptr, others);
    EXPECT_EQ(board.get<BonusCollector>().getBonus(match), StoneEffect::VERTICAL);
    // Changing the centre alone is enough, and the same match object now gives another answer, so
    // the bonus is worked out anew on each call.
    board.stone(0, 0)->setStoneType(StoneType::CRAFT);
    EXPECT_EQ(board.get<BonusCollector>().getBonus(match), StoneEffect::NONE);
}

TEST(BonusCollector, theStonesOfAMatchFlyIntoTheirBonus) {
    TestBoard board({"RRRR"}, withBalance(R"({"stones": {"stones": [{"type": "red", "level": 1, "count": 9}]}})"));
    const int redLeft = board.get<LevelCounter>().getValue("available_red");
    // A stone with a key is part of the match but must not fly into the bonus; see children[2]
    // below.
    board.stone(3, 0)->setEffect(StoneEffect::KEY);
    RowMatch row(board, 1);
    EXPECT_EQ(placeOfBonus(board, row), "1,0");
    // The centre has been put in front of the others.
    EXPECT_EQ(describe(row.match.stones()), "1,0 0,0 2,0 3,0");

    // The bonus keeps the colour of its match, though the board shows its place as "?" further
    // down.
    EXPECT_EQ(row.root.createdBonus->countsAs(), StoneType::RED);
    EXPECT_EQ(row.root.createdBonus->effect(), StoneEffect::VERTICAL);
    EXPECT_TRUE(row.root.isBonus);
    EXPECT_FLOAT_EQ(row.root.delay(), 0.2f);
    // The children were made before the centre joined the list, so they stand for 0,0, 2,0 and
    // 3,0. The last one is the stone with the key, and it gets no tween.
    EXPECT_EQ(row.children[0].effect, ExplosionEffect::COMBINE_TWEEN);
    EXPECT_EQ(row.children[2].effect, ExplosionEffect::NONE);

    // The colour is counted when the bonus goes off. Until then there is one red stone less on the board.
    EXPECT_EQ(board.rows(), Rows{"R?RR"});
    EXPECT_EQ(board.get<StoneCounter>().stoneNumById(StoneType::RED, nullptr, 1, false), 3);
    EXPECT_EQ(board.get<LevelCounter>().getValue("available_red"), redLeft) << "no other red stone may come for it";
}

TEST(BonusCollector, theBonusOfFiveIsInTheMiddleUnlessThePlayerMovedAStoneThere) {
    const TestBoard board({"RRRRR"});
    RowMatch fallen(board, 0);
    // The centre of the match is 0,0, but the bonus goes to the third of the five stones. With
    // userMarch set it stays at the centre.
    EXPECT_EQ(placeOfBonus(board, fallen), "2,0");
    RowMatch moved(board, 0);
    moved.match.userMarch = true;
    EXPECT_EQ(placeOfBonus(board, moved), "0,0");
    // On this board no count of red stones is set, and the place of the bonus keeps its letter,
    // unlike in the test before.
    EXPECT_EQ(board.rows(), Rows{"RRRRR"});
}

TEST(BonusCollector, aBonusNeedsAStoneThatIsFree) {
    const TestBoard board({"RRRR"});
    // Another bonus, a net and amber each rule a stone out, which leaves the one with the key. The
    // bonus therefore arises at 3,0, far from the centre, and the key stays where it was.
    board.stone(0, 0)->setEffect(StoneEffect::BOMB);
    board.stone(1, 0)->netLevel = 1;
    board.stone(2, 0)->amberLevel = 1;
    board.stone(3, 0)->setEffect(StoneEffect::KEY);
    RowMatch row(board, 0);
    EXPECT_EQ(placeOfBonus(board, row), "3,0");
    EXPECT_EQ(board.stone(3, 0)->effect(), StoneEffect::KEY);
    EXPECT_EQ(board.rows(), Rows{"RRRR"});

    board.stone(3, 0)->sandLevel = 1;
    RowMatch blocked(board, 0);
    EXPECT_EQ(placeOfBonus(board, blocked), "");
    // The centre joins the list even when no place for a bonus is found. For a super move, in the
    // next test, it does not.
    EXPECT_EQ(describe(blocked.match.stones()), "0,0 1,0 2,0 3,0");
}

TEST(BonusCollector, specialMovesAndBoardsBeingMadeGetNoBonus) {
    const TestBoard board({"RRRR"});
    RowMatch special(board, 0);
    special.match.isSuper = true;
    EXPECT_EQ(placeOfBonus(board, special), "");
    EXPECT_EQ(describe(special.match.stones()), "1,0 2,0 3,0");

    RowMatch early(board, 0);
    // placeOfBonus() would switch the collector on again, so updateExplosion() is called directly
    // here.
    board.get<BonusCollector>().enabled = false;
    board.get<BonusCollector>().updateExplosion(early.root, early.match);
    EXPECT_EQ(early.root.createdBonus, nullptr);
}

}  // namespace game::match3
