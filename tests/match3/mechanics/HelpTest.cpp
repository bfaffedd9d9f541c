// The help for players who keep losing a level.

#include <gmock/gmock.h>

#include "match3/ai/BossAIHintManager.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/SimplificationController.h"
#include "platform/base/Json.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

// Notes each multiplier it is given and does nothing else with it.
class Boss : public BossAIHintManager {
public:
    void updateEase(int aiMultiplier) override { eases.push_back(aiMultiplier); }
    std::vector<int> eases;
};

}  // namespace

TEST(SimplificationController, changesTheGoalsAndGivesBoosters) {
    // Builds a level that asks for 20 ice and was lost the given number of times. The result is
    // the ice still asked for and the number of boosters given.
    const auto helped = [](int lost) {
        RunningBoard board({"RGB"}, [&](context::Injector& injector) {
            FieldBuilderDO& builder = *injector.get<FieldBuilderDO>();
            builder.requirements = parseRequirements({Value::map({{"type", "ice"}, {"count", 20}})});
            builder.loseStreak = lost;
            builder.simplification = SimplificationDataSource(*readJson(R"({"items": [
                {"easeAttempts": 2, "boosters": ["bomb", "line", "bomb"], "requirements": [{"type": "ice", "count": -5}]},
                {"easeAttempts": 5, "requirements": [{"type": "ice", "count": -10}, {"type": "fish", "count": 1}]},
                {"easeAttempts": 2, "requirements": [{"type": "ice", "count": -1}]}]})"));
        });
        SimplificationController& help = board.get<SimplificationController>();
        // Has to run before the goals and the boosters are read, since it picks the item and
        // applies it.
        help.setupSource();
        return std::pair(board.get<FieldBuilderDO>().requirements[0]->getCount(), help.startBoosters().size());
    };
    EXPECT_EQ(helped(1), std::pair(20, size_t{0}));
    // Four losses reach the items for 2 but not the one for 5. The first of the two applies, 20 -
    // 5 = 15, and the other one for 2 adds nothing. Its three boosters name the bomb twice, which
    // counts once.
    EXPECT_EQ(helped(4), std::pair(15, size_t{2}));
    // Only the item with the highest number reached applies: 20 - 10 = 10, without the 5 of the
    // first item and without its boosters.
    EXPECT_EQ(helped(999), std::pair(10, size_t{0}));
}

TEST(EaseController, actsFromItsMoveOn) {
    RunningBoard board({"RGB"}, [](context::Injector& injector) {
        injector.map<BossAIHintManager>().toSingleton<Boss>();
        FieldBuilderDO& builder = *injector.get<FieldBuilderDO>();
        // The move in "sm" is the one the ease acts from. With 3 it is set at the end of the
        // second move, in time for the third, and again after that one, hence two notes of 120
        // from three moves.
        builder.balanceData.eases.emplace_back("ease0", Value::map({{"r", 0}, {"sm", 3}, {"ai", 120}}));
    });
    board.get<EaseController>().initialize();
    for (int move = 0; move < 3; ++move) {
        board.timeline().startCycle(CycleMode::USER_MOVE);
        board.settle();
    }
    EXPECT_THAT(static_cast<Boss&>(board.get<BossAIHintManager>()).eases, ElementsAre(120, 120))
        << "after the second and third move";
}

TEST(EaseController, changesWhatFallsAlsoWhenItBeginsLate) {
    RunningBoard board({"RGB"}, [](context::Injector& injector) {
        injector.get<FieldBuilderDO>()->balanceData = BalanceDataSource(*readJson(R"({
            "stones": [{"type": "green", "percent": 1, "notCheckRecursion": true}, {"type": "red", "percent": 1}],
            "eases": {"low": {"r": 0, "sm": 2, "t1": "red", "c1": 0, "t2": "none"}}})"));
    });
    // Asks the generator for twenty stones for the first column and counts the red ones.
    const auto redsOfTwenty = [&] {
        int reds = 0;
        for (int fallen = 0; fallen < 20; ++fallen) {
            reds += board.get<GeneratorContainer>().nextFallStone(0, 0)->countsAs() == StoneType::RED;
        }
        return reds;
    };
    board.get<EaseController>().initialize();
    // Red and green have equal shares, so red must turn up before the ease begins.
    EXPECT_GT(redsOfTwenty(), 0);
    board.timeline().startCycle(CycleMode::USER_MOVE);
    board.settle();
    // Here "sm" is 2, so the end of the first move is enough: red drops to a share of 0 and only
    // green is left to fall.
    EXPECT_EQ(redsOfTwenty(), 0);
}

}  // namespace game::match3
