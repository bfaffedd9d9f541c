/*
 * Checks what the settings of one cell in a level do to that cell on a board: its stone, ink, ice,
 * poster, motion, drop arrow and direction. The tests pass a JSON object to configure, which loads
 * it as a level of a single cell into the fixture's board and returns the cell at 0:0 to be
 * inspected. The fixture also collects log text, so that complaints about faulty settings can be
 * checked.
 */
#include <gmock/gmock.h>

#include "match3/board/DropData.h"
#include "match3/board/MotionData.h"
#include "match3/board/Poster.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/CellKeys.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

class CellKeys : public testing::Test {
protected:
    void SetUp() override {
        log::setEchoed(false);
        listening = log::listen([this](const log::Line& line) { said += line.text; });
    }
    void TearDown() override { log::setEchoed(true); }

    /// A board of one level with these settings in the cell at the top left.
    GameCell* configure(std::string_view settings, bool saveColor = true) {
        const std::vector<FieldCellDataSource> cells = {{0, 0, readJson(settings).value()}};
        board.field().setLevelSize(9, 9);
        board.table().setLevel(cells, &board.get<GeneratorContainer>(), saveColor);
        return board.cell(0, 0);
    }

    TestBoard board{{"?"}};
    std::string said;
    // Declared after said and so destroyed before it, because the callback behind it appends to
    // that string.
    Hold listening;
};

}  // namespace

TEST_F(CellKeys, decideTheStone) {
    struct Case {
        const char* settings;
        bool saveColor;
        const StoneType* kind;
        int level;
    };
    // With saveColor off, red turns into a random stone while a chest stays a chest. withoutStone
    // beats a colour whichever is written first. An effect key carries its level at its end:
    // effect_milk_3 gives milk of level 3, even with red after it.
    for (const Case& test : {
             Case{R"({"red": 1})", true, StoneType::RED, 1},
             Case{R"({"red": 1})", false, StoneType::RANDOM, 1},
             Case{R"({"red": 1, "withoutStone": 1})", true, StoneType::RANDOM, 1},
             Case{R"({"withoutStone": 1, "red": 1})", true, StoneType::RANDOM, 1},
             Case{R"({"chest": "3"})", false, StoneType::CHEST, 3},
             Case{R"({"empty": 5})", false, StoneType::EMPTY, 1},
             Case{R"({"effect_milk_3": 1, "red": 1})", true, StoneType::MILK, 3},
             Case{R"({"effect_flower_2": 1})", true, StoneType::FLOWER, 2},
         }) {
        const GameStone* stone = configure(test.settings, test.saveColor)->getStone();
        EXPECT_EQ(stone->ownKind(), test.kind) << test.settings;
        EXPECT_EQ(stone->level(), test.level) << test.settings;
    }
}

TEST_F(CellKeys, inkStaysOffWhatIsCovered) {
    struct Case {
        const char* settings;
        int inkCounter;
    };
    // Amber keeps ink off in either order of the keys. inkElementLevel 1 puts ink on by itself and
    // even together with a net, but level 2 gives none.
    for (const Case& test :
         {Case{R"({"ink": 1, "red": 1})", 1}, Case{R"({"ink": 1, "amberLevel": 1})", 0},
          Case{R"({"amberLevel": 1, "ink": 1})", 0}, Case{R"({"ink": 1, "netLevel": 1})", 0},
          Case{R"({"ink": 1, "netLevel": 1, "inkElementLevel": 1})", 1}, Case{R"({"ink": 1, "plate": 1})", 0},
          Case{R"({"inkElementLevel": 1})", 1}, Case{R"({"inkElementLevel": 2})", 0}}) {
        EXPECT_EQ(configure(test.settings)->inkCounter, test.inkCounter) << test.settings;
    }
}

TEST_F(CellKeys, makeHoles) {
    const GameCell* cell = configure(R"({"unused": 1, "ice": 1, "red": 1})");
    EXPECT_TRUE(cell->isNull);
    EXPECT_EQ(cell->iceLevel, 1);
    EXPECT_EQ(cell->getStone()->ownKind(), StoneType::EMPTY);
    EXPECT_FALSE(configure(R"({"isNull": 2})")->isNull);
}

TEST_F(CellKeys, postersMustFitOnTheBoard) {
    const Poster* poster = configure(R"({"poster": "poster2x3"})")->poster;
    ASSERT_NE(poster, nullptr);
    EXPECT_EQ(poster->cellBottomRight(), board.cell(1, 2));
    // The poster is 2 cells wide and 3 high, so from 0:0 it ends at 1:2. From column 8 it would
    // need column 9, which a board 9 wide lacks.
    const std::vector<FieldCellDataSource> atTheEdge = {{8, 0, Value::map({{"poster", "poster2x3"}})}};
    board.table().setLevel(atTheEdge, nullptr, true);
    EXPECT_EQ(board.cell(8, 0)->poster, nullptr);
}

TEST_F(CellKeys, settingsMayComeAsText) {
    const GameCell* cell = configure(R"({"motionData": "{\"motionType\": 3}", "dropArrow": 1, "direction": "left"})");
    EXPECT_EQ(cell->motionData->motionType, 3);
    EXPECT_EQ(cell->dropData->getDropArrow(), CellDropArrowType::REGULAR);
    EXPECT_EQ(cell->getDirection(), Direction::LEFT);
}

TEST_F(CellKeys, whatFailsIsToldAndLeavesTheRest) {
    const GameCell* cell = configure(R"({"regular_any": 1, "mirror": 3, "chestData": [1], "ice": 99999999999})");
    EXPECT_THAT(said, testing::AllOf(testing::HasSubstr("unknown key: regular_any value: 1"),
                                     testing::HasSubstr("cell 0:0, key \"mirror\""),
                                     testing::HasSubstr("cell 0:0, key \"chestData\"")));
    // The number is beyond a 32-bit int, so the test asks for some ice and not for an exact level.
    EXPECT_GT(cell->iceLevel, 0);
}

}  // namespace game::match3
