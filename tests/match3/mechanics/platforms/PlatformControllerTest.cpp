/*
 * Tests groups of cells that travel along a path or turn around a cell, taking their stones with
 * them. platform() builds the settings of one such group, attached to the cell where it starts,
 * and a passed move advances it. In the expected rows '#' is a hole, which a platform may move
 * onto and which it leaves behind. Most tests compare the rows after the move, and columnsOfRed()
 * follows one stone over several moves.
 */
#include <gmock/gmock.h>

#include <numbers>

#include "match3/board/PlatformTriggerData.h"
#include "tests/match3/mechanics/activation/MovingBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string platform(std::string_view settings, const std::vector<Position>& path = {},
                     const std::vector<Position>& joined = {}) {
    // The settings come last, so a speed, typeActivation or id given there repeats a key that is
    // already written, and the later value applies. They must not be empty, because a comma stands
    // before them.
    return fmt::format(R"("platformData": {{"id": 1, "typeActivation": 1, "speed": 1, "path": {}, "union": {}, {}}})",
                       positions(path), positions(joined), settings);
}

/// The column of the red stone after each of so many moves.
std::vector<size_t> columnsOfRed(MovingBoard& board, int moves) {
    std::vector<size_t> columns;
    while (moves-- > 0) {
        board.pass();
        // Looks in the top row only, so the red stone has to stay there.
        columns.push_back(board.rows()[0].find('R'));
    }
    return columns;
}

}  // namespace

TEST(PlatformController, followsItsPathByItsTypeOfMoveAndItsPeriods) {
    // Type 1 stops at the end of the path, type 2 walks back, and type 3 jumps from the end to the
    // start. With periods 1 and 3 in turn the steps fall in moves 1, 4, 5 and 8, giving columns 1,
    // 2, 3 and 0. With a backwardPeriod of 2 the way back takes moves 5, 7 and 9, and move 10
    // leads forward again.
    const std::pair<const char*, std::vector<size_t>> cases[] = {
        {R"("typeMove": 1)", {1, 2, 3, 3, 3}},
        {R"("typeMove": 1, "speed": 2)", {2, 3, 3}},
        {R"("typeMove": 2)", {1, 2, 3, 2, 1, 0, 1}},
        {R"("typeMove": 2, "backwardPeriod": [2])", {1, 2, 3, 3, 2, 2, 1, 1, 0, 1}},
        {R"("typeMove": 3, "period": [1, 3])", {1, 1, 1, 2, 3, 3, 3, 0}},
    };
    for (const auto& [settings, expected] : cases) {
        MovingBoard board({"R###"}, {{0, 0, platform(settings, {{1, 0}, {2, 0}, {3, 0}})}});
        EXPECT_EQ(columnsOfRed(board, static_cast<int>(expected.size())), expected) << settings;
    }
}

TEST(PlatformController, stopsBeforeSolidGroundAndHoldsTheBoardWhileItIsSeenToMove) {
    // The platform covers columns 0 and 1 and could go two cells, but column 3 is solid, so it
    // goes one.
    MovingBoard board({"RG#B"},
                      {{0, 0, platform(R"("typeMove": 1, "speed": 2, "speedTime": 50)", {{1, 0}, {2, 0}}, {{1, 0}})}});
    // The 70 ticks are the 0.7 s of the message, at 100 ticks a second.
    EXPECT_NEAR(board.pass(), 70, 2) << "0.2 s before, 0.4 s for one cell, 0.1 s after";
    EXPECT_EQ(board.rows(), Rows({"#RGB"}));
    // The green stone was carried along, and its own position has to agree with its new cell.
    EXPECT_EQ(board.stone(2, 0)->posX(), 2);
}

TEST(PlatformController, fixturesOfTheBoardStayUnlessItCarriesThem) {
    for (const bool carries : {false, true}) {
        const std::string settings = fmt::format(R"("typeMove": 1, "moveDrop": {0}, "moveRuneOut": {0})", carries);
        MovingBoard board(
            {"R#"}, {{0, 0, R"("dropArrow": "regular", "runeEscape": 1, "ice": 1, )" + platform(settings, {{1, 0}})},
                     {1, 0, R"("direction": "left")"}});
        board.pass();
        EXPECT_EQ(board.cell(1, 0)->hasDrop(), carries);
        EXPECT_EQ(board.cell(0, 0)->hasDrop(), !carries);
        // The flag serves as the column: 1 if the platform took the rune exit along, 0 if it
        // stayed.
        EXPECT_THAT(board.table().runeEscapeCells(), ElementsAre(board.cell(carries, 0)));
        // Ice lies on the platform and travels with it, while the direction belongs to the place
        // on the board and is still that of column 1.
        EXPECT_TRUE(board.cell(1, 0)->hasIce());
        EXPECT_EQ(board.cell(1, 0)->getDirection(), Direction::LEFT);
    }
}

TEST(PlatformController, turnsOncePerMoveAndOnlyOntoHoles) {
    struct Case {
        const char* settings;
        std::vector<std::string_view> before;
        Rows after;
        double quarters;
    };
    // Rows count downwards, so green going from the right of red to below it is a quarter
    // clockwise, which is positive. A speed of 2 makes a half turn in one move. In the last two
    // cases the cell below is taken or lies off the board, and the platform doesn't turn at all.
    const Case cases[] = {
        {R"("typeMove": 4)", {"###", "#RG", "###"}, {"###", "#R#", "#G#"}, 1},
        {R"("typeMove": 5)", {"###", "#RG", "###"}, {"#G#", "#R#", "###"}, -1},
        {R"("typeMove": 4, "speed": 2)", {"###", "#RG", "###"}, {"###", "GR#", "###"}, 2},
        {R"("typeMove": 4)", {"###", "#RG", "#B#"}, {"###", "#RG", "#B#"}, 0},
        {R"("typeMove": 4)", {"###", "#RG"}, {"###", "#RG"}, 0},
    };
    for (const auto& [settings, before, after, quarters] : cases) {
        MovingBoard board(before, {{1, 1, platform(settings, {}, {{2, 1}})}});
        board.pass();
        EXPECT_EQ(board.rows(), after) << settings;
        EXPECT_NEAR(board.cell(1, 1)->platformRotation, quarters * std::numbers::pi / 2, 1e-5) << settings;
    }
}

TEST(PlatformController, platformsGiveWayOrPassButNeverShareACell) {
    struct Case {
        const char* what;
        bool collision;
        std::vector<Position> ofRed;
        std::vector<Position> ofGreen;
        const char* after;
    };
    // With a speed of 2 red wants to reach column 2 in most cases. With collision on, it stays if
    // green comes towards it and follows if green makes room. Without it the two may swap places,
    // but a target that is still taken keeps red at its start rather than halfway, and of two
    // platforms with one target the first gets it.
    const Case cases[] = {
        {"head on", true, {{1, 0}, {2, 0}}, {{1, 0}, {0, 0}}, "R#G#"},
        {"one behind the other", true, {{1, 0}, {2, 0}}, {{3, 0}}, "##RG"},
        {"through each other", false, {{1, 0}, {2, 0}}, {{1, 0}, {0, 0}}, "G#R#"},
        {"to the same cell", false, {{1, 0}}, {{1, 0}}, "#RG#"},
        {"onto one that stays", false, {{1, 0}, {2, 0}}, {}, "R#G#"},
    };
    for (const auto& [what, collision, ofRed, ofGreen, after] : cases) {
        const std::string settings = fmt::format(R"("typeMove": 1, "speed": 2, "collision": {})", collision);
        // The second platform repeats the id key with 2, so that the two stay distinct.
        MovingBoard board({"R#G#"},
                          {{0, 0, platform(settings, ofRed)}, {2, 0, platform(settings + R"(, "id": 2)", ofGreen)}});
        board.pass();
        EXPECT_EQ(board.rows()[0], after) << what;
    }
}

TEST(PlatformController, outsideTheActiveAreaOnlyOneThatIgnoresItMoves) {
    for (const bool ignores : {false, true}) {
        MovingBoard board({"GR#"},
                          {{1, 0, platform(fmt::format(R"("typeMove": 1, "ignoreArea": {})", ignores), {{2, 0}})}});
        // Only column 0 is active, so the platform in column 1 lies outside.
        board.showColumns(1);
        EXPECT_THAT(columnsOfRed(board, 1), ElementsAre(ignores ? 2 : 1));
    }
}

TEST(PlatformController, impossiblePlatformsAreLoggedAndLeftOut) {
    const std::pair<std::string, const char*> cases[] = {
        {platform(R"("typeMove": 1)", {{1, 0}, {2, 0}}), "leaves the board"},
        {platform(R"("typeMove": 1)", {{1, 0}}, {{0, -1}}), "off the board"},
        {platform(R"("typeMove": 1)", {{1, 0}}, {{0, 0}}), "already"},
        {platform(R"("typeMove": 2)"), "over one cell"},
        {platform(R"("typeMove": 1, "typeActivation": 0)", {{1, 0}}), "activation"},
    };
    for (const auto& [settings, fault] : cases) {
        // A faulty platform is reported while the board is built, and the move after that leaves
        // the red stone where it is.
        MovingBoard board({"R#"}, {{0, 0, settings}});
        EXPECT_THAT(board.errors.takeErrors(), HasSubstr(fault));
        EXPECT_THAT(columnsOfRed(board, 1), ElementsAre(0)) << fault;
    }
}

TEST(PlatformTrigerStonesController, aLeverAsksForItsKindsInTurnUntilItIsUsedUp) {
    // This activation type waits for the lever: the first move below ends with the platform still
    // at its start.
    MovingBoard board({"R####Y"},
                      {{0, 0, platform(R"("typeMove": 1, "typeActivation": 2)", {{1, 0}, {2, 0}, {3, 0}, {4, 0}})},
                       {5, 0, R"("platform_lever": 1, "platformTriggerData": {"id": 1, "cycles": 3, "stoneTypes":
                                       [{"stoneType": "red", "count": 2}, {"stoneType": "blue", "count": 1}]})"}});
    GameStone* lever = board.stone(5, 0);
    const auto moveWithHits = [&](int hits) {
        board.beginMove();
        while (hits-- > 0) {
            board.hit(lever);
        }
        board.settle();
        return board.rows()[0];
    };
    // Red asks for two hits and has had one, so nothing moves yet.
    EXPECT_EQ(moveWithHits(1), "R####*");
    // The first of these three hits completes red. The other two are lost and don't count for
    // blue, which is asked for from the next move on.
    EXPECT_EQ(moveWithHits(3), "#R###*") << "it fires once in a cycle";
    EXPECT_EQ(lever->platformTrigger->activeType->stoneType, StoneType::BLUE);
    EXPECT_EQ(moveWithHits(1), "##R##*");
    EXPECT_EQ(lever->getLevel(), 2);
    // After blue it is red's turn again, with two hits. That is the third and last cycle, so the
    // platform moves once more and the lever disappears.
    EXPECT_EQ(moveWithHits(2), "###R#-");
    EXPECT_TRUE(board.get<PlatformTrigerStonesController>().stones().empty());
}

}  // namespace game::match3
