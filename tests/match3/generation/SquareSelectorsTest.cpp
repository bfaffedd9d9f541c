/*
 * Compares the order in which a square bonus ranks its targets on a board of one row. A test
 * places pieces and goals, names the stone that makes the square, and reads the targets as a list
 * of coordinates. The goals reference leads into the controller that the board holds, so changing
 * it alters the level at once.
 */
#include <gmock/gmock.h>

#include <set>

#include "match3/board/CellColor.h"
#include "match3/board/FlowerColorsData.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

/// Goals by type, or by type and subtype.
class Level : public LevelCompleteController {
public:
    // Type and subtype are joined without a separator: a goal "cell_color" matches that type with
    // an empty subtype.
    bool hasRequirment(std::string_view type, std::string_view subType) const override {
        return goals.contains(std::string(type) + std::string(subType));
    }

    std::set<std::string> goals;
};

class SquareSelectorsTest : public testing::Test {
protected:
    void become(int x, const StoneType* kind, int level = 1) {
        board.stone(x, 0)->setStoneType(kind);
        board.stone(x, 0)->setLevel(level);
    }

    /// All targets of a square, the most wanted first.
    std::string targets(const SelectorParams& params) {
        // The limit of 99 exceeds the eight cells, so nothing is cut off.
        return describe(board.get<BonusTargets>().squareArray(params, 99));
    }

    TestBoard board{{"RGBYRGBY"},
                    [](context::Injector& injector) { injector.map<LevelCompleteController>().toSingleton<Level>(); }};
    // Needs the board to be built first, so it must stay declared below it.
    std::set<std::string>& goals = static_cast<Level&>(board.get<LevelCompleteController>()).goals;
};

}  // namespace

TEST_F(SquareSelectorsTest, piecesThatMatterComeFirst) {
    board.stone(1, 0)->setEffect(StoneEffect::BOMB);
    become(2, StoneType::PLATE, 1);
    become(3, StoneType::PLATE, 2);
    board.cell(4, 0)->iceLevel = 1;
    become(5, StoneType::GNOME);
    become(6, StoneType::FLOWER);
    board.stone(6, 0)->flowerColors.emplace().stoneTypes = {StoneType::RED};
    become(7, StoneType::WOLF);
    // The pieces were placed in rising order of worth, so the list runs from right to left and
    // ends with the plain stone.
    EXPECT_EQ(targets({.stone = board.stone(0, 0)}), "7,0 6,0 5,0 4,0 3,0 2,0 1,0 0,0");
    // Now a green stone makes the square, while the flower at 6 takes red, so 6,0 drops out.
    EXPECT_EQ(targets({.stone = board.stone(1, 0)}), "7,0 5,0 4,0 3,0 2,0 1,0 0,0") << "no red for the flower";
}

TEST_F(SquareSelectorsTest, aBonusThatSpreadsAColourPaintsNewCellsFirst) {
    goals = {"cell_color"};
    become(0, StoneType::WOLF);
    board.cell(1, 0)->cellColor = CellColor::LIGHT;
    board.cell(2, 0)->cellColor = CellColor::DARKNESS;
    // Uncoloured cells lead, then the dark one, then the wolf, and last the cell that is already
    // light.
    EXPECT_EQ(targets({.stone = board.stone(3, 0), .cellColor = CellColor::LIGHT}), "3,0 4,0 5,0 6,0 7,0 2,0 0,0 1,0");
    EXPECT_TRUE(targets({.stone = board.stone(3, 0)}).starts_with("0,0 ")) << "nothing to spread: the wolf";
}

TEST_F(SquareSelectorsTest, whatStandsInARunesWayIsATarget) {
    become(3, StoneType::RUNE_PAW);
    board.cell(3, 0)->setDirection(Direction::RIGHT);
    board.stone(4, 0)->lockCombination = true;
    EXPECT_TRUE(targets({.stone = board.stone(0, 0)}).starts_with("0,0 "));
    // The rune at 3 faces right. The stone at 4 is locked, so 5 is next in its way; before this
    // goal was set, the rune had no effect on the order.
    goals = {"rune"};
    EXPECT_TRUE(targets({.stone = board.stone(0, 0)}).starts_with("5,0 ")) << "the first that isn't taken";
}

}  // namespace game::match3
