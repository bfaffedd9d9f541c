/*
 * Checks which stones the generator hands out for a given balance. A test builds a small board
 * from rows of letters and a JSON balance, changes counters or cells, and then asks for stones.
 * Nothing puts the stones from repeated calls on the board, so a run of falls is judged against an
 * unchanged board, while the generator remembers runs and periods from one call to the next. The
 * kinds are read back as letters, and the random seeds are compared wherever a stone must come
 * without chance.
 */
#include <gmock/gmock.h>

#include "match3/board/DropData.h"
#include "match3/matching/Combination.h"
#include "platform/util/Console.h"
#include "tests/match3/generation/balance.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

class StoneGeneratorTest : public testing::Test {
protected:
    // Replaces the last board, so the generator has to be fetched again; a pointer kept from an
    // earlier build would lead into a board that is gone.
    void build(const std::vector<std::string_view>& rows, std::string_view balance) {
        board.emplace(rows, withBalance(balance));
        generator = &board->get<StoneGenerator>();
    }

    /// The letters of what falls in at a cell.
    std::string fall(int times, int x = 0, int y = 0) {
        std::string result;
        for (int i = 0; i < times; ++i) {
            result += letter(generator->nextFallStone(x, y, false, true)->countsAs());
        }
        return result;
    }

    // The empty stone has the letter '-', while a kind without a letter, such as a rune, becomes
    // '*'.
    static char letter(const StoneType* kind) {
        const auto known = std::ranges::find(test_board::letters(), kind, &test_board::Letter::kind);
        return known != test_board::letters().end() ? known->letter : '*';
    }

    /// The next number of each of the level's random streams, without drawing it.
    std::pair<int, int> nextNumbers() {
        // Temporary generators start from the current seeds, so the level's own streams stay where
        // they are. Equal pairs before and after a call show that neither stream was used.
        const RandomGenerator& random = board->get<RandomGenerator>();
        return {MathRandomStone(random.seedRandom).nextInt(1'000'000),
                MathRandomStone(random.seedStonesRandom).nextInt(1'000'000)};
    }

    LevelCounter& counter() { return board->get<LevelCounter>(); }

    test::LogLines log;
    std::optional<TestBoard> board;
    StoneGenerator* generator = nullptr;
};

// Equal chances for three kinds that may come at the start as well as in a fall, so that the rule
// under test decides and not the balance.
constexpr const char* THREE = R"({"stones": [
    {"type": "red", "percent": 1, "level": 1, "onStart": true}, {"type": "green", "percent": 1, "level": 1, "onStart": true},
    {"type": "blue", "percent": 1, "level": 1, "onStart": true}]})";

}  // namespace

TEST_F(StoneGeneratorTest, aSeedDecidesAllThatComes) {
    build({"?"}, THREE);
    // The exact letters pin the number and the order of the random draws: a single extra draw
    // would shift what follows.
    EXPECT_EQ(fall(30), "BBGBBRGRGBGRRRGRGRGGGBRBRGRRGR");
    build({"?"}, R"({"stones": {"weighted": true, "random": 5, "stones": [
        {"type": "red", "percent": 0.7}, {"type": "green", "percent": 0.2}, {"type": "blue", "percent": 0.1}]}})");
    // With weights of 0.7, 0.2 and 0.1 the thirty stones are 21 red, 8 green and 1 blue.
    EXPECT_EQ(fall(30), "RRRRRGRGGRRRRRGGRRRRRGRRGRBGRR");
}

TEST_F(StoneGeneratorTest, whatTheBoardHasTooFewOfComesFirstButMakesNoMatch) {
    // The board has 2 reds of at least 9 and 2 greens of at least 3. Red lacks more, but at (0, 0)
    // it would complete the row RRR, so green comes. The stones do not land, so green is still
    // short at the fifth call.
    build({"?RR", "GGB"}, R"({"stones": [{"type": "red", "percent": 1, "minimum": 9, "level": 1},
        {"type": "green", "percent": 1, "minimum": 3, "level": 1}, {"type": "blue", "percent": 1, "level": 1}]})");
    EXPECT_EQ(fall(5), "GGGGG");
}

TEST_F(StoneGeneratorTest, noneComesMoreThanFiveTimesInARow) {
    build({"?"}, R"({"stones": [{"type": "red", "percent": 1}, {"type": "green", "startFall": 99}]})");
    // After five reds the sixth is refused. Green is held back by its startFall, so the place
    // stays empty, and the count of the run starts afresh.
    EXPECT_EQ(fall(8), "RRRRR-RR");
    build({"?"}, R"({"stones": [{"type": "red", "notCheckRecursion": true}, {"type": "green", "startFall": 99}]})");
    // The flag notCheckRecursion lifts the limit for its entry.
    EXPECT_EQ(fall(8), "RRRRRRRR");
    build({"?"}, R"({"stones": [{"type": "red"}]})");
    // A balance with a single entry is not limited either, even without the flag.
    EXPECT_EQ(fall(8), "RRRRRRRR");
}

TEST_F(StoneGeneratorTest, whatIsDueComesWithoutChance) {
    build({"?"}, R"({"stones": [{"type": "red", "percent": 1}, {"type": "green", "percent": 1},
        {"type": "blue", "isPeriod": true, "period": 3}]})");
    EXPECT_EQ(fall(20).find('B'), std::string::npos);
    // Blue has a period of 3, so it is due once the move counter stands at 3; asking twenty times
    // before that did not bring it nearer.
    counter().setCounterValue("move_count", 3);
    const auto before = nextNumbers();
    EXPECT_EQ(fall(1), "B");
    // A stone that is due is taken before the random choice, so both seeds stay as they were.
    EXPECT_EQ(nextNumbers(), before);
    // The first blue used up the period, and the next one is not due at the same move.
    EXPECT_NE(fall(1), "B");
}

TEST_F(StoneGeneratorTest, entriesOfOneKindShareTheirPeriodOnlyWhenTheySaySo) {
    // Two equal blue entries are due at move 3. With periods of their own both deliver, which
    // gives BBR; with a global period the first delivery counts for both, which gives BRR.
    for (const auto& [isGlobal, fallen] : {std::pair(false, "BBR"), {true, "BRR"}}) {
        const std::string blue =
            fmt::format(R"({{"type": "blue", "isPeriod": true, "period": 3, "isGlobalPeriod": {}}})", isGlobal);
        build({"?"}, fmt::format(R"({{"stones": [{{"type": "red"}}, {0}, {0}]}})", blue));
        counter().setCounterValue("move_count", 3);
        EXPECT_EQ(fall(3), fallen);
    }
}

TEST_F(StoneGeneratorTest, aWeightedChoiceOfNothingIsAnErrorThatDrawsNoNumber) {
    build({"?"}, R"({"stones": {"weighted": true, "stones": [{"type": "red", "startFall": 9}]}})");
    const auto before = nextNumbers();
    // Red may not fall yet, so the weighted list has no candidate. The result is an empty stone
    // and a line on the console, and the seeds must not move, or later stones would change.
    EXPECT_EQ(fall(1), "-");
    EXPECT_EQ(Console::instance().lines().back().text, "findByRandom error ");
    EXPECT_EQ(nextNumbers(), before);
}

TEST_F(StoneGeneratorTest, anEmptyStoneStandsForNothing) {
    build({"?"}, R"({"stones": [{"type": "red", "startFall": 9}, {"type": "blue", "isPeriod": true, "period": 3}]})");
    // Neither entry can deliver at move 0: red waits for its startFall and blue for its period.
    EXPECT_EQ(fall(2), "--");
    // With the third argument set, the same place gets a real stone. The start and the shuffle
    // also find a regular stone where a fall finds none.
    EXPECT_NE(generator->nextFallStone(0, 0, true, true)->countsAs(), StoneType::EMPTY);
    EXPECT_TRUE(generator->nextStoneStart(0, 0, nullptr)->countsAs()->regular);
    EXPECT_TRUE(generator->nextShuffleStone(0, 0)->countsAs()->regular);
    build({"?"}, "{}");
    EXPECT_EQ(fall(1), "-");
    // A balance without any entries leaves even the start with nothing to fall back on.
    EXPECT_EQ(generator->nextStoneStart(0, 0, nullptr)->countsAs(), StoneType::EMPTY);
}

TEST_F(StoneGeneratorTest, aStartCellWithABonusTakesAColour) {
    build({"??"}, R"({"stones": [{"type": "plate", "percent": 1, "onStart": true},
        {"type": "red", "percent": 1, "onStart": true}]})");
    // The bonus is on the stone at (1, 0) and is also passed to the call. A plate cannot carry it,
    // so red comes there each time, while (0, 0) gets both kinds within twenty tries.
    board->stone(1, 0)->setEffect(StoneEffect::VERTICAL);
    std::set<const StoneType*> anywhere;
    for (int i = 0; i < 20; ++i) {
        anywhere.insert(generator->nextStoneStart(0, 0, nullptr)->countsAs());
        EXPECT_EQ(generator->nextStoneStart(1, 0, StoneEffect::VERTICAL)->countsAs(), StoneType::RED);
    }
    EXPECT_EQ(anywhere.size(), 2u);
}

TEST_F(StoneGeneratorTest, aUniqueStoneTouchesNoneOfItsKind) {
    build({"RGR", "GYG", "RRR"}, THREE);
    // The centre has green above, left and right of it and red below, so blue is the one kind of
    // the three that touches none of its own.
    EXPECT_EQ(generator->nextUniqueStone(1, 1, board->stone(1, 1))->countsAs(), StoneType::BLUE);
    board->stone(1, 1)->setEffect(StoneEffect::BOMB);
    // A stone with a bomb is not exchanged, and null tells the caller that there is no
    // replacement.
    EXPECT_EQ(generator->nextUniqueStone(1, 1, board->stone(1, 1)), nullptr);

    build({"R"}, R"({"stones": [{"type": "green", "effect": "mark", "onStart": true}]})");
    board->stone(0, 0)->mark = true;
    EXPECT_EQ(generator->nextUniqueStone(0, 0, board->stone(0, 0)), nullptr) << "a marked stone stays";
}

TEST_F(StoneGeneratorTest, aMoveGetsAColourThatMakesNoMatchBefore) {
    build({"Y?YY", "?G??", "YGYY"}, THREE);
    // The stone at (1, 0) is to move down into a row with (2, 1) and (3, 1). If the three were
    // green, (1, 0) would already match the greens at (1, 1) and (1, 2) before the move, so green
    // is ruled out.
    Combination move(board->stone(1, 0), Direction::BOTTOM,
                     Combination::Stones{board->stone(2, 1), board->stone(3, 1)});
    for (int i = 0; i < 20; ++i) {
        EXPECT_NE(generator->getStoneTypeForCombination(move, false), StoneType::GREEN);
    }
    build({"Y?YY", "?R??", "YYYY"}, THREE);
    // Here the two waiting stones are the problem: red at (2, 1) and (3, 1) would make a row with
    // the red at (1, 1) before anything moves.
    Combination besideRed(board->stone(1, 0), Direction::BOTTOM,
                          Combination::Stones{board->stone(2, 1), board->stone(3, 1)});
    for (int i = 0; i < 20; ++i) {
        EXPECT_NE(generator->getStoneTypeForCombination(besideRed, false), StoneType::RED);
    }
    build({"Y?YY", "?G??", "YGYY"}, R"({"stones": [{"type": "green", "onStart": true}]})");
    Combination forced(board->stone(1, 0), Direction::BOTTOM,
                       Combination::Stones{board->stone(2, 1), board->stone(3, 1)});
    // Green is the sole kind and is ruled out, so the answer is null, unless the second argument
    // allows a colour that matches at once.
    EXPECT_EQ(generator->getStoneTypeForCombination(forced, false), nullptr);
    EXPECT_EQ(generator->getStoneTypeForCombination(forced, true), StoneType::GREEN);
}

TEST_F(StoneGeneratorTest, arrowsAndCamerasHaveTheirOwnStones) {
    build({"???"}, R"({"stones": [{"type": "red"}],
        "specialArrows": {"arrow_1_0": {"stones": [{"type": "green", "displayArt": true},
            {"type": "pink", "effect": "effect_line", "startFall": 99, "displayArt": true}]},
            "arrow_7_7": {}, "arrow": {}},
        "stonesOnCameras": [{"x": 2, "y": 0, "stones": [{"type": "blue"}]}]})");
    // The arrow at (1, 0) has a list of its own, which gives green there. The keys for a place off
    // the board and without a place leave the falls as they are, and the list of the camera has no
    // effect yet.
    EXPECT_EQ(fall(1, 0) + fall(1, 1) + fall(1, 2), "RGR");
    board->field().setActiveSize(1, 1);
    const CameraItem right{2, 0};
    board->field().setCamera(&right);
    // Once the camera stands at (2, 0), its own list replaces the general one in that column.
    EXPECT_EQ(fall(1, 0) + fall(1, 1) + fall(1, 2), "RGB");

    const auto before = nextNumbers();
    const std::vector<GameStone*> shown = generator->getSpecialArrowThumbnailStones(1, 0);
    // The picture of an arrow shows pink too, although its startFall keeps it from falling. No
    // random number may be drawn for a mere picture.
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(nextNumbers(), before);
    EXPECT_TRUE(generator->getSpecialArrowThumbnailStones(0, 0).empty());
    // The drop list names what can fall now, so pink is not in it.
    EXPECT_THAT(generator->getCurrentRegularsDropList(*board->cell(1, 0)), testing::ElementsAre(StoneType::GREEN));
}

TEST_F(StoneGeneratorTest, someStonesAreKeptForTheEnd) {
    build({"?"}, R"({"stones": [{"type": "red", "startFall": 2}, {"type": "green", "bonusStateOnly": true}]})");
    EXPECT_EQ(fall(2), "--");
    generator->startBonusState();
    // The second start must do no harm: green still comes, and red still waits for its startFall.
    generator->startBonusState();
    EXPECT_EQ(fall(3), "GGG");
}

TEST_F(StoneGeneratorTest, runesWaitUntilTheWayDownIsFull) {
    build({"??", "R?", "-?"}, R"({"runes": {"runes": [{"type": "rune_eye"}]}})");
    // The gap at (0, 2) lies below the entry at (0, 0), so the rune is held back until the column
    // is full.
    EXPECT_EQ(fall(1), "-");
    board->stone(0, 2)->setStoneType(StoneType::RED);
    EXPECT_EQ(fall(1), "*");
    // Only a diagonal fall can fill this place.
    board->stone(1, 1)->setStoneType(StoneType::EMPTY);
    EXPECT_EQ(fall(1), "*");
    // The net on the stone above the gap at (1, 1) turns the answer round: the gap now counts as
    // part of the way, and the rune waits.
    board->stone(1, 0)->netLevel = 1;
    EXPECT_EQ(fall(1), "-");
    // With a teleport at the entry the gap no longer holds the rune back.
    board->cell(0, 0)->teleportInId = 1;
    EXPECT_EQ(fall(1), "*");
}

TEST_F(StoneGeneratorTest, holesThatPassStonesInARingFeedNobody) {
    build({"?##", "R##", "R-R"}, R"({"runes": {"runes": [{"type": "rune_eye"}]}})");
    // From (0, 1) the way leads right into (1, 1) and then round through (1, 0), (2, 0), (2, 1)
    // and back to (1, 1). A search that followed the directions without noticing this would not
    // end. The gap at (1, 2) is not reached, so the rune may come.
    board->cell(0, 1)->setDirection(Direction::RIGHT);
    board->cell(1, 0)->setDirection(Direction::RIGHT);
    board->cell(2, 0)->setDirection(Direction::BOTTOM);
    board->cell(2, 1)->setDirection(Direction::LEFT);
    board->cell(1, 1)->setDirection(Direction::TOP);
    board->cell(1, 1)->isNull = false;
    EXPECT_EQ(fall(1), "*");
}

TEST_F(StoneGeneratorTest, mechanicsGetRunesPastTheLimitsOfTheBoard) {
    build({"?"}, R"({"runes": {"runes": [{"type": "rune_eye", "level": 1, "startFall": 5, "count": 1}]}})");
    // The startFall of 5 blocks the rune for an ordinary drop, but not for a caller that sets the
    // argument to pass the limits.
    EXPECT_FALSE(generator->availableDropRune(false));
    EXPECT_TRUE(generator->availableDropRune(true));
    EXPECT_TRUE(generator->checkRuneIsPending(0, 0));
    const GameStone* rune = generator->forceGetRune(true, false);
    EXPECT_EQ(rune->countsAs(), StoneType::RUNE_EYE);
    // The balance has one rune, and this call books it as spent. After that even a forced request
    // gets null and nothing is pending.
    generator->decreaseAvailableCounters(rune);
    EXPECT_EQ(generator->forceGetRune(true, false), nullptr);
    EXPECT_FALSE(generator->checkRuneIsPending(0, 0));
}

TEST_F(StoneGeneratorTest, climbersComeByTheirPeriod) {
    build({"?"}, R"({"stones": [{"type": "red"}, {"type": "green", "effect": "effect_climb", "isPeriod": true,
        "period": 2}]})");
    EXPECT_EQ(generator->getClimb(0, 0), nullptr);
    counter().setCounterValue("move_count", 2);
    EXPECT_EQ(generator->getClimb(0, 0)->effect(), StoneEffect::CLIMB);
    // Books the climber as delivered, so that the period of 2 starts again from the current move.
    generator->climbUpdatePeriodCounter(0, 0);
    EXPECT_EQ(generator->getClimb(0, 0), nullptr);
}

TEST_F(StoneGeneratorTest, patternsGetAColourEachWhileThereAreAny) {
    build({"?"}, R"({"stones": [{"type": "red"}, {"type": "blue"}, {"type": "plate"}]})");
    const StoneType* first = generator->getPatternStoneType(1);
    const StoneType* second = generator->getPatternStoneType(2);
    // The plate is no colour, so two colours are there for the patterns. A third pattern gets null
    // rather than a colour in use, and a pattern that asks again gets the colour it has.
    EXPECT_THAT((std::vector{first, second}), testing::UnorderedElementsAre(StoneType::RED, StoneType::BLUE));
    EXPECT_EQ(generator->getPatternStoneType(3), nullptr);
    EXPECT_EQ(generator->getPatternStoneType(1), first);
}

TEST_F(StoneGeneratorTest, theColoursOfAPlaceAreNoNewStones) {
    build({"?"}, R"({"stones": [{"type": "red"}, {"type": "blue", "effect": "effect_bomb"}, {"type": "green"}],
        "runes": {"runeOnField": 2, "runes": [{"type": "rune_eye"}]}})");
    // Blue comes with a bomb and so is not a common kind. Asking must not count as dropping: the
    // number of runes on the field stays at 0, although the balance wants two.
    EXPECT_THAT(generator->getCommonStoneTypes(0, 0), testing::UnorderedElementsAre(StoneType::RED, StoneType::GREEN));
    EXPECT_EQ(counter().getValue("rune_count_on_field"), 0);
}

}  // namespace game::match3
