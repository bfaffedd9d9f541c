/*
 * Checks the bonus at the end of a won level: its stars, its sounds and the glow of the field. One
 * level is won in view of the board, then the same win is repeated on levels without a view and
 * with other frame lengths, and the results must agree.
 */
#include "board_view/idle/FieldGlow.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/states/BonusStateView.h"
#include "tests/board_view/panels/PanelsTest.h"
#include "tests/match3/LevelPlayer.h"

namespace game::board_view {
namespace {

using match3::GameTimeline;
using match3::LevelPlayer;
using match3::TestLevel;

struct EndBonusViewTest : PanelsTest {
    /// Wins the level with eight moves left, which become six stars.
    static Ref<LevelPlayer> win(TestLevel& won) {
        // The arguments are the same for every level, so that the wins can be compared.
        const auto winner = make<LevelPlayer>(won, LevelPlayer::Style::GREEDY, 1U);
        winner->start();
        won.field().getCounter()->setCounterValue("red", 1000);
        won.field().getCounter()->setCounterValue("has_moves", 8);
        winner->move();
        return winner;
    }

    // The next random number shows whether both levels drew equally many before. Asking for it
    // uses it up, so call this once, when the level is over.
    static auto outcomeOf(TestLevel& ended) {
        return std::tuple(ended.rows(), ended.field().getCounter()->toString(),
                          ended.get<match3::RandomGenerator>().nextDouble());
    }
};

TEST_F(EndBonusViewTest, starsFlyAndTheLevelComesOutAsItDoesUnseenAtAnyFrameRate) {
    const Ref<LevelPlayer> seen = win(*level);
    int mostStars = 0;
    // The condition is asked again while time passes, which lets it record the highest number of
    // stars in flight.
    ASSERT_TRUE(player.waitFor(
        [&] {
            mostStars = std::max(mostStars, panels.flying().numChildren());
            return !seen->outcome().empty();
        },
        60));
    EXPECT_EQ(seen->outcome(), match3::M3GameEvent::LEVEL_COMPLETE);
    EXPECT_EQ(mostStars, 6);
    EXPECT_EQ(std::ranges::count(heard(), "bonus_appear"), 6);
    const auto expected = outcomeOf(*level);

    // Each length gets a fresh level from the same data.
    for (const float frame : {0.007F, 0.25F, 3.0F}) {
        TestLevel unseen(data);
        const Ref<LevelPlayer> winner = win(unseen);
        winner->frame = frame;
        EXPECT_FALSE(winner->waitForTurn());
        EXPECT_EQ(outcomeOf(unseen), expected) << frame;
    }
}

TEST_F(EndBonusViewTest, theGlowFadesInAndOut) {
    match3::BonusStateView& view = level->get<match3::BonusStateView>();
    const FieldGlow& glow = level->get<FieldGlow>();
    view.showGlow(0.3F);
    player.seconds(0.15F);
    // The wide tolerance only asks that the fade is under way, not how it is eased.
    EXPECT_NEAR(glow.alpha(), 0.5, 0.3);
    player.seconds(0.3F);
    EXPECT_EQ(glow.alpha(), 1);

    view.hideGlow(0.3F);
    player.seconds(0.15F);
    EXPECT_NEAR(glow.alpha(), 0.5, 0.3);
    EXPECT_GT(glow.numChildren(), 0);
    player.seconds(0.3F);
    EXPECT_EQ(glow.numChildren(), 0);
    EXPECT_EQ(glow.alpha(), 1) << "a boss's glow doesn't fade in";
}

}  // namespace
}  // namespace game::board_view
