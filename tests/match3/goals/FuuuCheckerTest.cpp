/*
 * Checks when a lost level counts as a near miss and what the player is told is left. A board of
 * one column gets its goals, counters and cells from JSON before the checker is asked, and the
 * checker turns the goals into checks that measure either the counters or the board itself. The
 * same judgement then decides whether the easing that grows with lost attempts is frozen for a
 * while. Real levels are used where the goals need a full board or where the shipped data has to
 * agree with the rules.
 */
#include <gmock/gmock.h>

#include "match3/board/LevelCounter.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "platform/base/Json.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"
#include "tests/match3/shippedLevels.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

/// A column of twelve stones. The goals, the counters and the settings of the cells from the top are given as JSON.
class NearMiss : public TestBoard {
public:
    explicit NearMiss(const std::string& goals, const std::string& counters = "", const std::string& cells = "")
        : TestBoard(std::vector<std::string_view>(12, "R")) {
        get<FieldBuilderDO>().requirements = parseRequirements(readJson("[" + goals + "]")->items());
        // Held in a local so that the parsed value lives through the loop over its entries.
        const Value values = *readJson("{" + counters + "}");
        for (const auto& [key, value] : values.entries()) {
            field().getCounter()->setCounterValue(key, value.toInt());
        }
        const Value settings = *readJson("[" + cells + "]");
        // The settings are dealt out from the top cell downwards; cells without an entry stay as
        // they are, and more than twelve entries would run past the column.
        for (int y = 0; const Value& cfg : settings.items()) {
            table().configureCell(cell(0, y++), cfg);
        }
    }

    FuuuChecker& checker() { return get<FuuuChecker>(); }

    std::vector<std::string> list(bool all) {
        std::vector<std::string> lines;
        for (const FuuuLeftData& left : checker().fuuuList(all)) {
            // An id is the type, an underscore and the stone or subtype. A goal without either
            // ends in the underscore, as in "boss_fight_ 15".
            lines.push_back(fmt::format("{} {}", left.id, left.count));
        }
        return lines;
    }
};

const std::string RED = R"({"type": "stone", "stone": "red", "count": 20})";
const std::string BLUE = R"({"type": "stone", "stone": "blue", "count": 20})";
const std::string BOSS = R"({"type": "boss_fight", "count": 100})";

}  // namespace

TEST(FuuuChecker, judgesEachKindOfGoalByItsOwnMeasure) {
    const std::string amber = R"({"type": "blocker", "subType": "destroyAmber", "count": 4})";
    // Four ambers for a goal of 4. One destroyed leaves three and a near miss, none destroyed
    // leaves four and is too far.
    const std::string ambers = R"({"amberLevel": 1}, {"amberLevel": 3}, {"amberLevel": 2}, {"amberLevel": 5})";
    const std::string gnome = R"({"type": "stone", "stone": "gnome", "count": 1})";
    const std::string column = R"({"type": "column", "count": 2})";
    const std::string pair = R"({"type": "bonus_bonus", "subType": "lineBomb", "count": 1})";
    const std::string otherPair = R"({"type": "bonus_bonus", "subType": "bombBomb", "count": 1})";
    // The place of the rune decides. In the top cell it has eleven cells below it and is too far
    // away; one cell lower it has ten and is near. The other rune above it does not count.
    const std::string rune = R"({"type": "rune", "stone": "rune_eye", "count": 1})";
    // The two goals are judged together, and surplus does not carry over. Seven bombs of 5 and one
    // square of 4 leave 3, which is near. Without the square 4 are left, although two bombs are
    // spare.
    const std::string bonuses = R"({"type": "bonus", "count": 5, "effects": [{"id": "effect_bomb"}]},
                                   {"type": "bonus", "count": 4, "effects": [{"id": "effect_square"}]})";
    const std::string ink = R"({"type": "ink_element", "count": 1})";
    const struct {
        std::string goals;
        std::string counters;
        std::string cells;
        bool isFuuu;
    } cases[] = {
        {R"({"type": "moves", "count": 9}, {"type": "scores", "count": 9000})", "", "", true},
        {RED, R"("red": 11)", "", true},
        {RED, R"("red": 10)", "", false},
        {RED + "," + BLUE, R"("red": 15, "blue": 15)", "", false},
        {RED + "," + column, R"("red": 30, "column_destroy": 1)", "", true},
        {column, R"("column_destroy": 2)", "", false},
        {amber, R"("destroyAmber": 1)", ambers, true},
        {amber, "", ambers, false},
        {gnome, R"("gnome": 1)", "", false},
        {gnome, R"("gnome": 1)", R"({"gnome": 1})", true},
        {R"({"type": "ice", "count": 2})", "", R"({"ice": 3}, {"ice": 2})", false},
        {ink, R"("ink_element": 3)", R"({"inkElementLevel": 2}, {"inkElementLevel": 2}, {"ink": 1})", true},
        {ink, R"("ink_element": 4)", R"({"inkElementLevel": 2}, {"inkElementLevel": 2}, {"ink": 1}, {"ink": 1})",
         false},
        {BOSS + "," + RED, R"("boss_fight": 85)", "", true},
        {BOSS, R"("boss_fight": 84)", "", false},
        {BOSS, R"("boss_fight": 100)", "", false},
        {pair, "", "", false},
        {pair, "", R"({"effect_bomb": 1})", true},
        {pair + "," + otherPair, "", R"({"effect_bomb": 1})", false},
        {rune, "", "", false},
        {rune, "", R"({"rune_eye": 1})", false},
        {rune, "", R"({"rune_paw": 1}, {"rune_eye": 1})", true},
        {bonuses, R"("effect_bomb": 7, "effect_square": 1)", "", true},
        {bonuses, R"("effect_bomb": 7)", "", false},
    };
    for (const auto& [goals, counters, cells, isFuuu] : cases) {
        // A new board for each row, so that no counter or cell is carried over to the next.
        EXPECT_EQ(NearMiss(goals, counters, cells).checker().isFuuu(), isFuuu) << goals << counters << cells;
    }
}

TEST(FuuuChecker, postersAreMeasuredByTheIceOverThem) {
    TestLevel level(readLevel(samplesNamed({"20-posters"}).front()));
    const FuuuCheck check = level.get<FuuuChecker>().checks().front();
    ASSERT_EQ(check.rule->type, "poster");
    // The counter is set on purpose to a value that must not matter: the check looks at the ice on
    // the board.
    level.field().getCounter()->setCounterValue("poster", 1);
    EXPECT_EQ(check.left().count, 3) << "the posters that are still covered, whatever the counter says";
    EXPECT_FALSE(check.isFuuu());
    for (GameCell* cell : level.table().selectCells(nullptr)) {
        // The check that was fetched before sees the change, because it measures the board anew
        // when it is asked.
        cell->iceLevel = 0;
    }
    EXPECT_TRUE(check.isFuuu());
}

TEST(FuuuChecker, goalsOfSomeKindsShareACheck) {
    const std::string fish = R"({"type": "fish", "count": 1})";
    const std::string milk = R"({"type": "milk", "subType": "effect_milk_1", "count": 1})";
    const std::string milk2 = R"({"type": "milk", "subType": "effect_milk_2", "count": 1})";
    // Two colours are judged as one, while two goals for fish stay apart. For milk the order of
    // the goals matters, and a single poster goal with a subtype brings two checks.
    const std::pair<std::string, size_t> cases[] = {
        {RED + "," + BLUE, 1},
        {fish + "," + fish, 2},
        {milk2 + "," + milk, 1},
        {milk + "," + milk2, 2},
        {R"({"type": "poster", "subType": "destroyNet", "count": 1})", 2},
    };
    for (const auto& [goals, checks] : cases) {
        EXPECT_EQ(NearMiss(goals).checker().checks().size(), checks) << goals;
    }
}

TEST(FuuuChecker, listsWhatIsLeftOfTheGoalsThatAreNearMisses) {
    // The boss lacks 15 and blue lacks 2, both near. Red is past its 20 and drops out. The mark
    // goal lacks all 9, which is not near, so it appears in the full list alone.
    NearMiss board(BOSS + "," + RED + "," + BLUE + R"(, {"type": "mark", "count": 9})",
                   R"("boss_fight": 85, "red": 25, "blue": 18)");
    EXPECT_THAT(board.list(false), ElementsAre("boss_fight_ 15", "stone_blue 2"));
    EXPECT_THAT(board.list(true), ElementsAre("boss_fight_ 15", "stone_blue 2", "mark_ 9"));
    // Red and blue share the second check. It takes its id from blue, since red has nothing left.
    EXPECT_EQ(board.checker().checks()[1].left().id, "stone_blue");
}

TEST(FuuuChecker, eachLevelForPointsTellsHowManyWereMissing) {
    int levels = 0;
    for (const std::filesystem::path& source : shippedLevels()) {
        const DataSources data = readShippedLevel(source);
        if (!LevelCompleteController::findRequirementByType(data.requirements, "scores")) {
            continue;
        }
        ++levels;
        TestLevel level(data);
        for (const Ref<LevelRequirement>& goal : level.get<FieldBuilderDO>().requirements) {
            // Counters are filed under the stone, else the subtype, else the type, so the key has
            // to be chosen in that order.
            const std::string key = goal->getStone().value_or(goal->getSubType().value_or(goal->getType()));
            // Every goal is filled exactly, and the one for points stays 70 short, so it must be
            // the single goal reported as missed.
            level.field().getCounter()->setCounterValue(key, goal->getCount() - (goal->getType() == "scores" ? 70 : 0));
        }
        const std::vector<FuuuLeftData> missed = level.get<FuuuChecker>().missedGoals();
        EXPECT_TRUE(level.get<FuuuChecker>().isFuuu());
        ASSERT_EQ(missed.size(), 1U) << source;
        EXPECT_EQ(missed[0].id, "scores_");
        EXPECT_EQ(missed[0].count, 70);
    }
    // Without this the test would pass even if no level for points were found.
    EXPECT_GT(levels, 0);
}

TEST(FuuuChecker, someKindsSumUpWhatIsLeftInTheirOwnWay) {
    const std::string bonuses =
        R"({"type": "bonus", "subType": "bomb", "count": 5, "effects": [{"id": "effect_bomb"}]},
           {"type": "bonus", "subType": "square", "count": 2, "effects": [{"id": "effect_square"}]})";
    const std::string pairs = R"({"type": "bonus_bonus", "subType": "bombBomb", "count": 3},
                                 {"type": "bonus_bonus", "subType": "lineBomb", "count": 1})";
    const std::array<std::string, 4> cases[] = {
        {bonuses, R"("effect_bomb": 4)", "", "bonus_bomb 3"},
        {bonuses, "", "", "bonus_square 7"},
        {pairs, "", R"({"effect_bomb": 1})", "bonus_bonus_lineBomb 4"},
        {pairs, "", "", "bonus_bonus_bombBomb 4"},
        {R"({"type": "ink_element", "count": 1})", "", R"({"inkElementLevel": 2}, {"ink": 1})", "ink_element_ 2"},
    };
    for (const auto& [goals, counters, cells, expected] : cases) {
        const FuuuLeftData left = NearMiss(goals, counters, cells).checker().checks().front().left();
        EXPECT_EQ(fmt::format("{} {}", left.id, left.count), expected);
    }
}

TEST(FuuuChecker, aNearMissHoldsTheEasingForSomeLosses) {
    // Two digits per game: lost attempts, then frozen ones. With a freezing count of 3, a near
    // miss keeps the attempts at 2 and sets the freeze to 1. A second near miss leaves it at 1,
    // and plain losses raise it to 2 and 3. The next loss ends the freeze, giving 30, and then
    // attempts grow again. With a count of 0 the first plain loss already gives 30. A win clears
    // both.
    const std::pair<int, std::string> cases[] = {{3, "21 21 22 23 30 40 00 "}, {0, "21 21 30 40 50 60 00 "}};
    for (const auto& [freezingCount, expected] : cases) {
        NearMiss board(RED);
        board.get<FieldBuilderDO>().loseAttempts = 2;
        board.get<FieldBuilderDO>().easesFreezingCount = freezingCount;
        std::string counters;
        for (const int reds : {19, 19, 0, 0, 0, 0, 20}) {
            board.field().getCounter()->setCounterValue("red", reds);
            // The argument says whether the level was won, which is so for the last entry with all
            // 20 reds.
            board.checker().updateFuuuAttempts(reds == 20);
            counters += fmt::format("{}{} ", board.checker().getLoseAttempts(), board.checker().getFreezeAttempts());
        }
        EXPECT_EQ(counters, expected);
    }
}

}  // namespace game::match3
