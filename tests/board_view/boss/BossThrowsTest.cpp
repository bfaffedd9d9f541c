/*
 * Runs a sample level with a boss once for each of thirteen blocker kinds, and checks that five
 * moves can be made without an error in the log. playFiveMoves() changes the boss settings in the
 * data before the level is built from them, then runs frames and moves whenever the board is at
 * rest.
 */
#include "board_view/mechanics/flower/FlowerGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/goals/BossSettings.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::board_view {
namespace {

struct BossThrows : BoardViewTest {
    void playFiveMoves(int idSpawn);
};

void BossThrows::playFiveMoves(int idSpawn) {
    test::LogLines log;
    match3::DataSources data = match3::readLevel(match3::samplesNamed({"60-boss-fight"}).front());
    // A reference into the data, so the changes below reach the level that is built from it. at()
    // throws if the sample has no second requirement.
    match3::BossSettings& boss = *data.requirements.at(1)->bossSettings;
    boss.idSpawn = idSpawn;
    boss.moveSpawn = 2;
    boss.percentSpawn = 100;
    match3::TestLevel level(data);
    show(level);
    const auto levelPlayer = make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::GREEDY, 1U);
    levelPlayer->start();
    // Stops after 600 frames even if the board never comes to rest; the count of moves after the
    // loop then fails.
    for (int frame = 0; frame < 600 && levelPlayer->movesMade < 5; ++frame) {
        if (level.field().active && !level.get<match3::GameTimeline>().cycleStarted()) {
            // Gives the views time to catch up with the board before the petals that they show are
            // read.
            player.seconds(0.5);
            for (const auto* flower : level.table().selectStones(match3::selectors::FLOWER_STONES)) {
                const auto* gfx = level.get<StoneLayer>().getView<FlowerGfx>(flower);
                ASSERT_TRUE(gfx);
                EXPECT_FALSE(gfx->shownPetals().empty());
            }
            picture("boss-throws-" + std::to_string(idSpawn));
            levelPlayer->move();
        }
        player.game().runFrame(0.2);
    }
    EXPECT_EQ(levelPlayer->movesMade, 5);
    EXPECT_EQ(log.takeErrors(), "");
}

TEST_F(BossThrows, blockersThatCanBeSeenAndPlayedWith) {
    // One of each kind; see BossBlockerData.cpp.
    for (const int idSpawn : {2, 39, 4, 41, 14, 16, 21, 23, 25, 27, 30, 32, 34}) {
        SCOPED_TRACE(idSpawn);
        playFiveMoves(idSpawn);
    }
}

}  // namespace
}  // namespace game::board_view
