/*
 * Drives the generators of a small board through its start stones, its falling stones and its
 * events. A test builds a board from rows and a JSON balance, sets counters or sends boosters, and
 * then compares the stones that fall as one line of text. Build must run before fall or apply,
 * because the board and the pointer to its generators are empty until then.
 */
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "tests/match3/generation/balance.h"

namespace game::match3 {

namespace {

// Takes the place of the real controller, so that a test can switch the level to won without
// playing it.
class Won : public LevelCompleteController {
public:
    LevelStatus getStatus() override { return isWon ? LevelStatus::WON : LevelStatus::PLAYING; }

    bool isWon = false;
};

class GeneratorContainerTest : public testing::Test {
protected:
    // The mappings are made in the callback that the board's constructor receives. A second call
    // destroys the previous board, so the generators pointer must be fetched again.
    void build(const std::vector<std::string_view>& rows, std::string_view balance) {
        board.emplace(rows, [&](context::Injector& injector) {
            withBalance(balance)(injector);
            injector.map<LevelCompleteController>().toSingleton<Won>();
            injector.map<events::EventDispatcher>("M3Repository").toValue(repository);
        });
        generators = &board->get<GeneratorContainer>();
    }

    // Writes name and level, then "+" for an effect and "!" for a mark: a blue bomb of level 2 is
    // "blue2+ ". The space after the last stone counts too when results are compared.
    std::string fall(int times, int x = 0) {
        std::string names;
        for (int i = 0; i < times; ++i) {
            const GameStone* stone = generators->nextFallStone(x, 0);
            names += fmt::format("{}{}{}{} ", stone->countsAs()->name, stone->level(),
                                 stone->effect() == StoneEffect::NONE ? "" : "+", stone->mark ? "!" : "");
        }
        return names;
    }

    // Goes to the board's own dispatcher, whereas the simplification events below go to the
    // repository.
    void apply(std::string_view booster) {
        board->get<events::EventDispatcher>().dispatchEvent(
            events::Event(M3GameEvent::APPLY_BOOSTER, false, false, booster));
    }

    // Declared before the board and so destroyed after it; one dispatcher serves all boards of a
    // test.
    Ref<events::EventDispatcher> repository = make<events::EventDispatcher>();
    std::optional<TestBoard> board;
    GeneratorContainer* generators = nullptr;
};

}  // namespace

TEST_F(GeneratorContainerTest, dealsABoardWithoutMatchesTheSameForTheSameSeed) {
    const auto deal = [](int seed) {
        TestBoard dealt(std::vector<std::string_view>(9, "?????????"));
        // The seed must be set before the first stone is drawn, and the cells filled in a fixed
        // order, or equal seeds wouldn't give equal boards.
        dealt.get<RandomGenerator>().initSeed(seed);
        for (int x = 0; x < 9; ++x) {
            for (int y = 0; y < 9; ++y) {
                dealt.field().generateStartStone(x, y, nullptr);
            }
        }
        for (const GameStone* stone : dealt.table().selectStones(nullptr)) {
            std::vector<GameStone*> row;
            std::vector<GameStone*> column;
            // Looking right and down is enough: a run is met from its leftmost or topmost stone.
            dealt.field().selectStonesByDirection(Direction::RIGHT, stone->countsAs(), stone->posX(), stone->posY(), 9,
                                                  RULE_EQUAL_TYPE, row);
            dealt.field().selectStonesByDirection(Direction::BOTTOM, stone->countsAs(), stone->posX(), stone->posY(), 9,
                                                  RULE_EQUAL_TYPE, column);
            EXPECT_LT(row.size(), 2u);
            EXPECT_LT(column.size(), 2u);
        }
        return dealt.rows();
    };
    EXPECT_EQ(deal(12345), deal(12345));
    // Without this, a generator that ignored the seed would pass.
    EXPECT_NE(deal(12345), deal(12346));
}

TEST_F(GeneratorContainerTest, aStartStoneKeepsTheEffectOfItsCell) {
    build({"?"}, R"({"stones": [{"type": "red", "onStart": true, "level": 1}]})");
    board->stone(0, 0)->setEffect(StoneEffect::BOMB);
    board->field().generateStartStone(0, 0, StoneEffect::BOMB);
    EXPECT_EQ(board->stone(0, 0)->effect(), StoneEffect::BOMB);
    EXPECT_TRUE(board->stone(0, 0)->ownKind()->regular);
    // The balance says level 1, but a bomb gets level 2.
    EXPECT_EQ(board->stone(0, 0)->level(), 2);
}

TEST_F(GeneratorContainerTest, whatALevelFixesForACellComesFirst) {
    build({"?R"}, R"({"stones": [{"type": "pink", "level": 1}], "dropStones": [
        {"posX": 0, "posY": 0, "red_l3": [{"order": 1}], "blue": [{"order": 2, "effect": "effect_bomb"}, {"order": 3, "effect": "mark"}],
         "random_type": [{"order": 4}], "platform_lever": [{"order": 5}]}, {"posX": 9, "posY": 0, "red": [{"order": 1}]}]})");
    // With moves left, the colour for the time after the last move stays out of the way.
    board->get<LevelCounter>().setCounterValue("has_moves", 9);
    // The five orders come first, with random_type drawn from the level's one sort, pink. After
    // them the normal choice goes on.
    EXPECT_EQ(fall(7), "red3 blue2+ blue1! pink1 platform_lever1 pink1 pink1 ");
    EXPECT_EQ(fall(1, 1), "pink1 ");
    EXPECT_EQ(generators->getStatistic().size(), 1u);
    // Four pink stones fell, but the one from the fixed list isn't counted, nor are red, blue and
    // the lever: 2 from column 0 and 1 from column 1 make 3.
    EXPECT_EQ(*generators->getStatistic().find(StoneType::PINK), 3);
}

TEST_F(GeneratorContainerTest, afterTheLastMoveOneColourComes) {
    // Red and green have no weight of their own, so they can come only through the rule under
    // test; otherwise the plate's minimum wins.
    constexpr const char* BALANCE = R"({"stones": [{"type": "red", "percent": 0, "level": 1},
        {"type": "green", "percent": 0, "level": 1}, {"type": "plate", "minimum": 99, "level": 1}]})";
    struct Case {
        std::vector<std::string_view> rows;
        const char* fallen;
    };
    // A case lists as many coloured stones as the rule hands out, then a plate to show that it has
    // stopped. In the third, column 0 has 3 holes over red and column 2 has 2 over green: red wins
    // and fills 3 + 2 = 5, while the bare columns 3 and 4 add nothing. The gap of two in the last
    // case gets no colour.
    const Case cases[] = {
        // Holes in one row get the colour beside them if the level has it.
        {{"YYYYYY", "BR---B"}, "red1 red1 red1 plate1 "},
        {{"YYYYY", "B---G"}, "green1 green1 green1 plate1 "},
        // Holes in columns get the topmost colour of the column with the most holes.
        {{"-R---", "-Y---", "-RG--", "RBR--"}, "red1 red1 red1 red1 red1 plate1 "},
        {{"YYYYY", "BR--B"}, "plate1 "},
    };
    for (const Case& test : cases) {
        build(test.rows, BALANCE);
        // One space ends each stone, so the expected text also tells how many to drop.
        const auto times = std::ranges::count(std::string_view(test.fallen), ' ');
        EXPECT_EQ(fall(static_cast<int>(times)), test.fallen) << testing::PrintToString(test.rows);
    }

    build(cases[0].rows, BALANCE);
    board->get<LevelCounter>().setCounterValue("has_moves", 1);
    EXPECT_EQ(fall(1), "plate1 ");
    // One move made uses up the one move there was, and the rule sets in.
    board->get<LevelCounter>().setCounterValue("move_count", 1);
    EXPECT_EQ(fall(4), "red1 red1 red1 plate1 ");
    apply("wand");
    EXPECT_EQ(fall(1), "plate1 ");
    // The three red stones were spent and the wand brought none back; this booster starts the
    // colour again.
    apply("bonusMoves");
    EXPECT_EQ(fall(1), "red1 ");
    // The cast holds because build maps the controller to Won. Winning ends the colour.
    static_cast<Won&>(board->get<LevelCompleteController>()).isWon = true;
    EXPECT_EQ(fall(1), "plate1 ");
}

TEST_F(GeneratorContainerTest, boostersMakeALevelEasierOnce) {
    build({"?"}, R"({"allowSimplification": true, "stones": {"uniqueStonePercent": 5, "stones": [{"type": "red"}]},
        "eases": {"high": {"r": 9, "t1": "red"}, "low": {"r": 0, "t1": "red", "sm": 4}}})");
    // The index travels as text in the event's data.
    const auto raise = [&](int index) {
        repository->dispatchEvent(
            events::Event(M3GameEvent::BOOSTER_SIMPLIFICATION, false, false, std::to_string(index)));
    };
    EXPECT_EQ(generators->getIndexByBooster(), 1);
    EXPECT_TRUE(generators->needCreateUnique(false));
    EXPECT_FALSE(generators->needCreateUnique(true));
    board->get<LevelCounter>().setCounterValue("move_count", 3);
    EXPECT_FALSE(generators->needCreateUnique(false));
    raise(1);
    EXPECT_EQ(generators->ease()->r, 9);
    // There are two eases, so index 5 names none and the current one stays.
    raise(5);
    EXPECT_EQ(generators->ease()->r, 9);
}

}  // namespace game::match3
