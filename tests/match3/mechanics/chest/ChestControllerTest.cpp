/*
 * Checks how chests are hit, opened, filled and emptied onto the board. The fixture puts one chest
 * in the top left corner, and updateChests prepares what it will drop. A hit lowers its level, and
 * at the last one its items are thrown onto target stones, after which the chest is armed again or
 * goes. The tests vary the items, the stones that can be targets and the moment at which the board
 * is looked at.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/board/CellColor.h"
#include "match3/board/ChestData.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/chest/RuneDropCell.h"
#include "match3/timeline/SwapAction.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

class ChestControllerTest : public testing::Test {
protected:
    /// A chest in the top left corner.
    void build(const std::vector<std::string_view>& rows, std::string_view data, int level = 1,
               const TestBoard::Mappings& mappings = {}) {
        board = std::make_unique<ConfiguredBoard>(rows, mappings);
        // The doubled braces are literal ones, so the data is the bare members of chestData. Level
        // 2 gives "chest": 2, with the data in an object of its own beside it.
        chest = board->configure(0, 0, fmt::format(R"({{"chest": {}, "chestData": {{{}}}}})", level, data));
        // The chest was set after the board was built, so its content has to be prepared here
        // before the first hit.
        chests().updateChests();
    }
    ChestController& chests() { return board->get<ChestController>(); }

    std::unique_ptr<ConfiguredBoard> board;
    GameStone* chest = nullptr;
};

// Allows two runes on the field. It is given to the board as a mapping because the balance has to
// be in place while the board is being built.
void twoRunesAtOnce(context::Injector& injector) {
    injector.get<FieldBuilderDO>()->balanceData.runes = BalanceRunesDataSource(
        *readJson(R"({"runeOnField": 2, "runes": [{"type": "rune_eye", "percent": 10, "level": 1}]})"));
}

}  // namespace

TEST_F(ChestControllerTest, opensAtItsLastLevelIsArmedAgainAndGoesWhenUsedUp) {
    build({"?RGB", "GBYR"},
          R"("levelCount": 1, "cycleCount": 2, "items": [{"key": "plate", "chance": 100, "count": 2, "level": 3}])", 2);
    // The first hit only takes the chest from level 2 to 1, so nothing is thrown yet.
    board->hit(0, 0);
    EXPECT_EQ(board->count(selectors::PLATE), 0);

    board->hit(0, 0, true);
    EXPECT_EQ(board->count([](GameCell*, GameStone* stone) { return stone->level() == 3; }), 2);
    // The chest has opened once of two times. Its new level is the levelCount of 1, not the 2 it
    // started with, so a single hit opens it again.
    EXPECT_EQ(chest->level(), 1);
    EXPECT_FALSE(chest->lockExplode);

    board->hit(0, 0, true);
    // The second opening adds two plates to the two that are there. The cycleCount of 2 is used
    // up, so the chest leaves the board.
    EXPECT_EQ(board->count(selectors::PLATE), 4);
    EXPECT_EQ(board->count(selectors::CHEST_STONE), 0);
    EXPECT_EQ(board->field().isLevelEnd(), LevelStatus::PLAYING);
}

TEST_F(ChestControllerTest, aRollOnTheBorderOfTwoChancesTakesBothItems) {
    // The chances below 100 share one roll: fish takes 0 to 30 and plate 30 to 100, so 30 belongs
    // to both. The swirl has a chance of 100 and is there on each roll, while the water has no
    // count and is never in the content.
    build({"?R"}, R"("items": [{"key": "fish", "chance": 30, "count": 1}, {"key": "plate", "chance": 70, "count": 1},
                               {"key": "swirl", "chance": 100, "count": 1}, {"key": "water", "chance": 100}])");
    const auto contentAt = [&](int roll) {
        MathRandomStone& random = board->get<RandomGenerator>().seedRandom;
        // Tries the next roll on a copy, so that the generator itself still has the wanted number
        // before it when the loop ends. The chest then draws exactly that number.
        while (MathRandomStone(random).nextInt(100) != roll) {
            random.nextInt(100);
        }
        // Arms the chest again, so that the update rolls for new content instead of keeping what
        // the last call prepared.
        chests().setLevel();
        chests().updateChests();
        std::string keys;
        for (const auto& [item, stone] : *chest->chestData->drop) {
            keys += item->key + " ";
        }
        return keys;
    };
    EXPECT_EQ(contentAt(29), "fish swirl ");
    EXPECT_EQ(contentAt(30), "fish plate swirl ");
    EXPECT_EQ(contentAt(31), "plate swirl ");
}

TEST_F(ChestControllerTest, itemsShareOutTheTargetsAndSpareTheGoalColour) {
    // The two items ask for six stones, but beside the four pink ones, whose colour is the goal,
    // only R, G and B are left. The mark gets one of them and the bombs the other two.
    build({"?KRG", "KKBK"}, R"("levelCount": 1, "items": [{"key": "mark", "chance": 100, "count": 1},
                                                        {"key": "effect_bomb", "chance": 100, "count": 5}])");
    board->hit(0, 0);
    EXPECT_EQ(board->count(selectors::MARK), 1);
    EXPECT_EQ(board->count(selectors::BONUS), 2);
    EXPECT_EQ(board->count([](GameCell*, GameStone* stone) { return stone->ownKind() == StoneType::PINK; }), 4);
}

TEST_F(ChestControllerTest, aColourItemPaintsCellsAndLeavesTheirStones) {
    build({"?RGB"}, R"("levelCount": 1, "items": [{"key": "colorCell1", "chance": 100, "count": 2}])");
    // Asked before the chest opens, when no cell is painted yet, so the answer comes from what the
    // chest contains.
    EXPECT_TRUE(chests().haveCellColor(CellColor::LIGHT, SelectType::ALL_FIELD));
    EXPECT_FALSE(chests().haveCellColor(CellColor::DARKNESS, SelectType::ALL_FIELD));
    board->get<CellColorController>().setupSource();
    board->hit(0, 0);
    EXPECT_EQ(board->rows(), Rows{"*RGB"});
    EXPECT_EQ(board->count([](GameCell* cell, GameStone*) { return cell->cellColor == CellColor::LIGHT; }), 2);
}

TEST_F(ChestControllerTest, withTooFewTargetsItGivesTheBoardBackAndOpensAfterALaterMove) {
    build({"?RGK"}, R"("levelCount": 1, "minSpawn": 3, "items": [{"key": "runeany", "chance": 100, "count": 5}])", 1,
          twoRunesAtOnce);
    // Only R and G can be targets, as pink is the goal colour. That is fewer than the minSpawn of
    // 3, so the chest can't open yet.
    board->hit(0, 0);
    EXPECT_EQ(board->field().isLevelEnd(), LevelStatus::CHEST_PENDING);
    EXPECT_FALSE(board->field().active);

    board->play(100);
    // The waiting chest must not hold the board, or the player could never make the move that
    // brings more targets.
    EXPECT_TRUE(board->field().active);
    EXPECT_EQ(board->count(selectors::RUNE), 0);
    EXPECT_EQ(board->counter().getValue("rune_count_on_field"), 1) << "only the one that the chest holds";

    // Turns the spared pink stone into a third target, which meets minSpawn. The chest was hit
    // before, so a passed move is enough to open it.
    board->stone(3, 0)->setStoneType(StoneType::BLUE);
    board->passMove();
    EXPECT_EQ(board->count(selectors::RUNE), 3);
    EXPECT_EQ(board->counter().getValue("rune_count_on_field"), 4) << "with that of the next opening";
}

TEST_F(ChestControllerTest, aThrowWhoseTargetIsLostLandsNearbyOrIsGivenBack) {
    for (const bool hasRoom : {true, false}) {
        build({"?R#K"}, R"("levelCount": 1, "items": [{"key": "plate", "chance": 100, "count": 1}])");
        // Opens the chest directly, without letting the board run, so that the throw is still on
        // its way when its target is replaced.
        chest->setLevel(0);
        ASSERT_TRUE(chests().tryExplodeChest(chest));
        // The R in column 1 was the only target. The pink stone in its place is not one, so the
        // throw has to look for another, and column 3 offers one only when it is red.
        board->table().putStone(1, 0, board->table().createStone(StoneType::PINK, 1, 0));
        board->stone(3, 0)->setStoneType(hasRoom ? StoneType::RED : StoneType::PINK);
        board->play(250);
        EXPECT_EQ(board->rows(), Rows{hasRoom ? "*K#*" : "*K#K"});
        // A throw that is given back must not count as spawned, so this is 1 with room and 0
        // without.
        EXPECT_EQ(chest->chestData->items[0].spawnedCount, hasRoom);
        // The lock on the lost target has to go in both cases, or no later throw could choose that
        // cell.
        EXPECT_FALSE(board->cell(1, 0)->chestSpawnLocked);
    }
}

TEST_F(ChestControllerTest, anIceCreamRollsOverAChestThatWasHitBefore) {
    build({"?R", "GB"}, R"("items": [{"key": "mark", "chance": 100, "count": 1}])", 3);
    GameStone* const iceCream = board->configure(1, 0, R"({"effect_ice_cream": 1})");
    board->hit(0, 0);
    board->timeline().addAction(make<SwapAction>(iceCream, Direction::LEFT), 0);
    board->play(200);
    // The hit takes the chest from 3 to 2 and the ice cream from 2 to 1, so the earlier hit
    // doesn't shield it from the later one.
    EXPECT_EQ(chest->level(), 1);
}

TEST_F(ChestControllerTest, inTheOldModeItOpensAtTheEndOfTheCycle) {
    build({"?R"}, R"("cycleCount": 1, "items": [{"key": "effect_climb", "chance": 100, "count": 1}])", 1,
          [](context::Injector& injector) { injector.get<FieldBuilderDO>()->mechanicsMode = "old"; });
    board->hit(0, 0);
    EXPECT_EQ(board->count(selectors::CHEST_STONE), 0);
    EXPECT_EQ(board->count(selectors::CLIMB_STONE), 1);
}

TEST(RuneDropCellTest, prefersDropArrowsAndThenTheLongestWayToAnExit) {
    ConfiguredBoard board({"RGB", "GBR", "BRG", "RGB"});
    board.configure(0, 3, R"({"runeEscape": 1})");
    board.configure(2, 0, R"({"dropArrow": "regular"})");
    board.configure(0, 1, R"({"teleportOut": 1})");
    board.configure(1, 1, R"({"teleportIn": 1})");
    auto& fallController = board.get<AbstractStonePathfinder>();
    // The teleports were configured after the board was built, so their directions have to be
    // worked out before ways to the exit are measured.
    fallController.buildTeleportsDirections();
    std::vector<GameStone*> regular = board.table().selectStones(selectors::ALL);
    std::vector<GameStone*> bonus;
    std::vector<GameStone*> ranked;
    RuneDropCell(board.field(), board.get<RandomGenerator>(), fallController)
        .selectHightPriority(ranked, regular, bonus, 3);
    // The stone at the drop arrow comes first although it has no way to the exit in column 0. The
    // teleport leads from column 1 to column 0, so the way from the top of column 1 is one step
    // longer than that from the cell below it.
    EXPECT_EQ(ranked, (std::vector{board.stone(2, 0), board.stone(1, 0), board.stone(1, 1)}));
}

}  // namespace game::match3
