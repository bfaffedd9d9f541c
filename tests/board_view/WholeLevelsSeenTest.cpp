#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/SampleLevels.h"

namespace game::board_view {
namespace {

using match3::Combination;
using match3::LevelPlayer;
using match3::TestLevel;

using WholeLevelsSeen = BoardViewTest;

TEST_F(WholeLevelsSeen, aLevelPlaysTheSameWhetherItIsSeenOrNot) {
    const match3::DataSources data = match3::readLevel(match3::sampleLevels().front());
    TestLevel unseen(data);
    const auto unseenPlayer = make<LevelPlayer>(unseen, LevelPlayer::Style::GREEDY, 1U);
    TestLevel seen(data);
    show(seen);
    const auto seenPlayer = make<LevelPlayer>(seen, LevelPlayer::Style::GREEDY, 1U);
    unseenPlayer->start();
    unseen.get<match3::GameTimeline>().removeJugger();
    seenPlayer->start();
    for (int move = 0; move < 5 && unseenPlayer->waitForTurn(); ++move) {
        ASSERT_TRUE(
            player.waitFor([&] { return seen.field().active && !seen.get<match3::GameTimeline>().cycleStarted(); }));
        ASSERT_EQ(unseen.rows(), seen.rows()) << "before move " << move;
        const std::vector<Combination*> moves = unseen.field().findPossibleCombination(match3::RULE_EQUAL_TYPE);
        ASSERT_FALSE(moves.empty());
        const Combination* const best =
            *std::ranges::max_element(moves, {}, [](const Combination* each) { return each->stones().size(); });
        drag(best->stone()->posX(), best->stone()->posY(), best->direction());
        picture("move");
        unseen.get<match3::GameTimeline>().addAction(make<match3::SwapAction>(best->stone(), best->direction()), 0);
    }
}

}  // namespace
}  // namespace game::board_view
