/*
 * Checks on small boards, drawn as rows of letters, how stones find their way down, sideways,
 * through holes, flowers and teleports. A test builds a board, changes cells or stones where it
 * needs to, and calls fall(), which makes one step and keeps the ways as text in paths. As fall()
 * also ends the animation of the stones at once, steps can follow each other without a timeline.
 * Changes to spawns and teleports have to be made known to the finder before the next step.
 */
#include <gmock/gmock.h>

#include "match3/board/DropData.h"
#include "match3/timeline/FallStonesAction.h"
#include "match3/timeline/StepStonePathFinder.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using Points = std::vector<std::string>;

class StepStonePathFinderTest : public testing::Test {
protected:
    // The finder belongs to the board, so it is fetched anew with each one. Pointers to stones and
    // cells of the board before are no longer valid.
    void build(const std::vector<std::string_view>& rows) {
        board = std::make_unique<TestBoard>(rows);
        finder = &board->get<AbstractStonePathfinder>();
    }

    void openSpawn(int x, int y) {
        board->cell(x, y)->dropData =
            board->field().arena().create<DropData>(CellDropArrowType::REGULAR, std::vector<GameStone*>());
        // The finder has to look for the spawn points again, now that the cell has an arrow.
        finder->findSpawnPoint();
    }

    /// Finds the moves of one step. The stones that moved can fall on at once, as if their animation was over.
    std::vector<GameStone*> fall() {
        std::vector<GameStone*> moved = finder->findStonesPaths();
        paths.clear();
        // The texts in paths keep the order of the returned stones, so paths[i] belongs to
        // moved[i].
        for (GameStone* stone : moved) {
            paths.push_back(describe(stone->movePath));
            stone->movePath.clear();
            stone->finishFall = true;
            // Takes the pointer and clears it in one go, so a stone unlocks its spawn cell once. A
            // cell that stayed locked would let no further stone in.
            if (GameCell* spawn = std::exchange(stone->spawnedCell, nullptr)) {
                spawn->spawnLocked = false;
            }
        }
        return moved;
    }

    // Twenty steps are far more than these boards of two or three rows need to come to rest; the
    // rest of them find nothing to move.
    Rows fallen(const std::vector<std::string_view>& rows, int steps = 20) {
        build(rows);
        for (int step = 0; step < steps; ++step) {
            fall();
        }
        return board->rows();
    }

    /// "0,-1* 0,0": a point that can't be seen, then one that can. "(1,1)" lies inside a fall through other cells, and
    /// "@" marks a teleport.
    static std::string describe(const std::vector<PathItem>& path) {
        std::string text;
        for (const PathItem& point : path) {
            const std::string place = fmt::format("{},{}", point.posX, point.posY);
            // The marks come in a fixed order: brackets, then "@", then "*". An unseen teleport
            // point at 2,-1 becomes "2,-1@*".
            text += (text.empty() ? "" : " ") + (point.fallThu ? "(" + place + ")" : place) +
                    (point.teleport ? "@" : "") + (point.visible ? "" : "*");
        }
        return text;
    }

    std::unique_ptr<TestBoard> board;
    AbstractStonePathfinder* finder = nullptr;
    Points paths;
};

}  // namespace

TEST_F(StepStonePathFinderTest, movesAWholeColumnByOneCellAndLetsANewStoneIn) {
    build({"R", "G", "B", "-"});
    openSpawn(0, 0);
    // The stones have to be noted before the step, because afterwards 0,0 holds the new stone and
    // the others lie one cell lower.
    const std::vector<GameStone*> old{board->stone(0, 0), board->stone(0, 1), board->stone(0, 2)};
    const std::vector<GameStone*> moved = fall();
    EXPECT_THAT(moved, ElementsAre(testing::_, old[0], old[1], old[2])) << "from the top";
    EXPECT_EQ(paths, (Points{"0,-1* 0,0", "0,0 0,1", "0,1 0,2", "0,2 0,3"}));
    EXPECT_EQ(moved[0], board->stone(0, 0));
    EXPECT_TRUE(fall().empty());
    EXPECT_EQ(old[0]->spawnIteration, 0) << "the next fall begins slowly again";
}

TEST_F(StepStonePathFinderTest, stonesSlideOnlyWhereNoneCanFall) {
    // G has a free cell right below and takes it, which leaves no gap for R to slide into.
    EXPECT_EQ(fallen({"RG", "#-"}), (Rows{"R-", "#G"}));
    // A slide goes down and to the side, not along the row: R goes from 1,0 to 0,1, while G beside
    // the gap stays.
    EXPECT_EQ(fallen({"-R", "-G"}), (Rows{"--", "RG"}));
    EXPECT_EQ(fallen({"R#", "G-"}), (Rows{"-#", "GR"})) << "the lower one went first";
    // Nothing falls into the middle column, because the stone at its top can't move.
    build({"RPG", "B-Y"});
    // The gap at 1,1 can now be filled from 0,0 or from 2,0, and R on the left wins over G on the
    // right.
    board->stone(1, 0)->allowedMove = false;
    fall();
    EXPECT_EQ(board->rows(), (Rows{"-PG", "BRY"})) << "the left neighbour comes first";
}

TEST_F(StepStonePathFinderTest, stonesFallThroughHolesAndFlowers) {
    build({"R", "#", "#", "-"});
    fall();
    EXPECT_EQ(board->rows(), (Rows{"-", "#", "#", "R"}));
    // One step crosses both holes. Their points are in brackets and unseen, so the stone vanishes
    // at the top and shows up again at 0,3.
    EXPECT_EQ(paths, (Points{"0,0 (0,1)* (0,2)* 0,3"}));

    const auto withFlower = [this](const std::vector<std::string_view>& rows, int x, int y) {
        build(rows);
        // The flower is set after building, on a place that was empty in the rows. In the expected
        // rows it is drawn as "*".
        board->stone(x, y)->setStoneType(StoneType::FLOWER);
        fall();
        return board->rows();
    };
    EXPECT_EQ(withFlower({"R", "-", "-"}, 0, 1), (Rows{"-", "*", "R"}));
    // Unlike a hole, the flower's cell gives two points, and both can be seen.
    EXPECT_EQ(paths, (Points{"0,0 (0,1) (0,1) 0,2"}));
    EXPECT_EQ(withFlower({"R#", "-#", "#-"}, 0, 1), (Rows{"-#", "*#", "#R"})) << "out of a flower also to the side";
    EXPECT_EQ(fallen({"R#", "##", "#-"}), (Rows{"R#", "##", "#-"})) << "out of a hole only straight";

    build({"R", "#", "-"});
    // The same kind of fall through a hole as above, but the cell over the hole forbids it.
    board->cell(0, 0)->blockEmptyFall = true;
    EXPECT_TRUE(fall().empty());
}

TEST_F(StepStonePathFinderTest, cellsHaveTheirOwnDirections) {
    build({"R--"});
    for (int x = 0; x < 3; ++x) {
        board->cell(x, 0)->setDirection(Direction::RIGHT);
    }
    fall();
    fall();
    EXPECT_EQ(board->rows(), (Rows{"--R"}));
    board->cell(1, 0)->setDirection(Direction::LEFT);
    board->cell(0, 0)->setDirection(Direction::LEFT);
    board->cell(2, 0)->setDirection(Direction::LEFT);
    // The cell 1,0 is empty and R at 2,0 points to it, so without these ids the stone would fall
    // there.
    board->cell(0, 0)->clinchId = 4;
    board->cell(2, 0)->clinchId = 3;
    EXPECT_TRUE(fall().empty()) << "a wall on the left";
}

TEST_F(StepStonePathFinderTest, teleportsLeadToTheirExits) {
    build({"R#-", "###", "G##"});
    board->cell(0, 0)->setTeleportIn(1);
    board->cell(2, 0)->setTeleportOut(1);
    board->cell(0, 2)->setTeleportIn(2);  // has no exit
    // An entrance and an exit belong together by their number, so the pairs can be built only
    // after the cells have theirs.
    finder->buildTeleportsDirections();
    EXPECT_EQ(finder->getTeleportOutCell(board->cell(0, 0)), board->cell(2, 0));
    EXPECT_EQ(finder->getTeleportInCell(board->cell(2, 0)), board->cell(0, 0));
    EXPECT_EQ(finder->getTeleportOutCell(board->cell(0, 2)), nullptr);
    fall();
    EXPECT_EQ(board->rows(), (Rows{"-#R", "###", "G##"}));
    // The stone comes out from above the exit: it jumps unseen to 2,-1 and then falls into 2,0.
    EXPECT_EQ(paths, (Points{"0,0 2,-1@* 2,0"}));
}

TEST_F(StepStonePathFinderTest, waysThatLeadInCirclesEnd) {
    const auto ring = [this](const std::vector<std::string_view>& rows) {
        build(rows);
        board->cell(0, 0)->setDirection(Direction::RIGHT);
        board->cell(1, 0)->setDirection(Direction::BOTTOM);
        board->cell(1, 1)->setDirection(Direction::LEFT);
        board->cell(0, 1)->setDirection(Direction::TOP);
    };
    // R goes from 0,0 over 1,0 and 1,1 to 0,1 in three steps. The fourth would bring it back to
    // its start and isn't made, or the board would never rest. Resetting the cache allows one more
    // round.
    ring({"R-", "--"});
    for (int explosion = 0; explosion < 2; ++explosion) {
        for (int step = 0; step < 3; ++step) {
            EXPECT_EQ(fall().size(), 1u);
        }
        EXPECT_TRUE(fall().empty()) << "once round";
        finder->resetPrimaryDirectionsCache();
    }
    // In a full ring each stone waits for the next. In the one after it the way runs through holes
    // only, and the search must still come to an end.
    ring({"RG", "BY"});
    EXPECT_TRUE(fall().empty());
    ring({"R#", "##"});
    EXPECT_TRUE(fall().empty());

    ring({"--", "--"});
    openSpawn(0, 0);
    EXPECT_EQ(fall().size(), 1u) << "looks for where it will come to rest";
}

TEST_F(StepStonePathFinderTest, spawnsBelowTheHoleInWhichStonesComeIn) {
    build({"#", "-"});
    openSpawn(0, 0);
    fall();
    // The new stone starts above the board, passes the hole unseen and lands in the first real
    // cell below.
    EXPECT_EQ(paths, (Points{"0,-1* (0,0)* (0,0)* 0,1"}));
}

TEST_F(StepStonePathFinderTest, nothingFallsWhileAnybodyHoldsIt) {
    build({"R", "-"});
    // The calls add up as if setLock(true) were a hold and setLock(false) a release: 1, 2, 3, then
    // 2 after letGo. Later it goes down to 1 and to 0, up to 1 with the lock, and the last letGo
    // brings it to 0, so R falls.
    finder->setLock(true);
    finder->hold();
    finder->hold();
    finder->letGo();
    EXPECT_TRUE(fall().empty());
    finder->setLock(false);
    EXPECT_TRUE(fall().empty()) << "one still does";
    finder->letGo();
    finder->setLock(true);
    finder->letGo();
    EXPECT_EQ(fall().size(), 1u);
}

TEST(FallStonesAction, stonesGetFasterUpToALimit) {
    GameStone stone(StoneType::RED, 0, 0);
    // Steps 12 and 99 take the same 0.064 seconds, so the limit is reached by the twelfth. The
    // tolerance allows for the rounding of floats.
    for (const auto& [step, seconds] : {std::pair(1, 0.18286), {2, 0.13922}, {6, 0.08728}, {12, 0.064}, {99, 0.064}}) {
        stone.spawnIteration = step;
        EXPECT_NEAR(FallStonesAction::getFallDurationForStone(&stone), seconds, 0.00001) << step;
    }
}

}  // namespace game::match3
