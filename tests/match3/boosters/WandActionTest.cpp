/*
 * Checks which of three actions, FLY, EAT or DESTROY, a wand takes on a stone. Each table row
 * prepares the stone at (0, 0) of a new two-stone board, and getWandAction then judges it from the
 * field, the level's goals and the stone itself.
 */
#include <gtest/gtest.h>

#include "match3/boosters/WandAction.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

TEST(WandAction, sendsGoalsOffEatsPlainStonesAndStrikesTheRest) {
    using enum WandAction;
    using Board = RunningBoard&;
    const struct {
        const char* stone;
        void (*prepare)(Board);
        WandAction expected;
    } cases[] = {
        {"plain", [](Board) {}, EAT},
        {"of an open goal", [](Board b) { b.stone(0, 0)->setStoneType(StoneType::PINK); }, FLY},
        {"of a goal that is met",
         [](Board b) { b.stone(0, 0)->setStoneType(StoneType::PINK), b.counter().setCounterValue("pink", 999); }, EAT},
        {"a bonus", [](Board b) { b.stone(0, 0)->setEffect(StoneEffect::VERTICAL); }, DESTROY},
        {"a plate", [](Board b) { b.stone(0, 0)->setStoneType(StoneType::PLATE); }, DESTROY},
        {"in a net", [](Board b) { b.stone(0, 0)->netLevel = 1; }, DESTROY},
        {"on the last ice", [](Board b) { b.cell(0, 0)->iceLevel = 1; }, FLY},
        {"on thick ice", [](Board b) { b.cell(0, 0)->iceLevel = 2; }, EAT},
    };
    for (const auto& [stone, prepare, expected] : cases) {
        RunningBoard board({"RG"});
        board.cell(1, 0)->iceLevel = 1;
        // The ice goal is in place before prepare runs, so it holds for each row. Ice level 1
        // under the stone gives FLY, while level 2 gives EAT.
        board.get<FieldBuilderDO>().requirements.push_back(
            parseRequirements({Value::map({{"type", "ice"}, {"count", 2}})}).front());
        prepare(board);
        EXPECT_EQ(getWandAction(board.field(), board.get<LevelCompleteController>(), *board.stone(0, 0)), expected)
            << stone;
    }
}

}  // namespace game::match3
