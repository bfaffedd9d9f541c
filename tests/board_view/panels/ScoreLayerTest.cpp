/*
 * Checks the texts that rise over the board: scores of explosions, event points and praise for
 * good moves. Actions are played on the level and the children of the score layer are examined at
 * chosen moments. References to texts are kept across their removal, to see whether the same
 * object comes back later.
 */
#include "board_view/panels/ScoreLayer.h"
#include "match3/board/ComplementData.h"
#include "match3/explosions/Explosion.h"
#include "match3/levels/LevelsSettings.h"
#include "tests/board_view/panels/PanelsTest.h"

namespace game::board_view {
namespace {

using match3::Explosion;
using testing::ElementsAre;
using testing::IsEmpty;

struct ScoreLayerTest : PanelsTest {
    // Asked anew each time, since a test may replace the level and its layer.
    ScoreLayer& layer() { return level->get<ScoreLayer>(); }
    Explosion* explosionAt(int x, int y) {
        return level->field().arena().create<Explosion>(level->field().getStone(x, y), match3::ExplosionEffect::NONE);
    }
    // The offset from the middle of a cell; a negative y lies above it.
    Point fromCell(const display::DisplayObject& object, int x, int y) {
        return object.localToGlobal({}) - view.lock()->cellToGlobal(x, y);
    }
};

TEST_F(ScoreLayerTest, scoresRiseOneOverTheOtherAndTheirTextsAreUsedAgain) {
    Explosion* const explosion = explosionAt(2, 3);
    explosion->scores.resize(3);
    for (size_t i = 0; i < 3; ++i) {
        explosion->scores[i].value = 7 + static_cast<int>(i);
    }
    play(match3::ShowExplosionScoreAction{explosion});
    ASSERT_EQ(layer().numChildren(), 3);
    const Ref<display::DisplayObject> first = refTo(layer().getChildAt(2));
    const Ref<display::DisplayObject> last = refTo(layer().getChildAt(0));
    EXPECT_NEAR(fromCell(*first, 2, 3).y, -25, 0.1);
    EXPECT_NEAR(fromCell(*last, 2, 3).y, 15, 0.1);
    const float firstBegan = first->y();
    const float lastBegan = last->y();
    player.seconds(0.95);
    EXPECT_EQ(layer().numChildren(), 0);
    // Measured with the text's own y, because it has left the layer by now. Both rise by 130: from
    // -25 to -155 and from 15 to -115.
    EXPECT_NEAR(first->y() - firstBegan, -155 + 25, 0.1);
    EXPECT_NEAR(last->y() - lastBegan, -115 - 15, 0.1);

    layer().showScore({32, 32}, 7);
    // A used text comes back with its full alpha and scale, whatever its last rise left behind.
    EXPECT_EQ(layer().getChildAt(0), first.get());
    EXPECT_NEAR(fromCell(*first, 0, 0).y, -60, 0.1);
    EXPECT_EQ(first->alpha(), 1);
    EXPECT_EQ(first->scale(), 1);
}

TEST_F(ScoreLayerTest, thePointsOfAnEventRiseFromTheMiddleOfWhatEarnedThem) {
    play(match3::ShowEventGoalScoreAction{"red", 3, {explosionAt(1, 1), explosionAt(2, 1), explosionAt(5, 3)}});
    ASSERT_EQ(layer().numChildren(), 1);
    // The middle is that of the outermost cells, not the average: x is (1 + 5) / 2 = 3 and y is (1
    // + 3) / 2 = 2.
    EXPECT_LT(Point::distance(fromCell(*layer().getChildAt(0), 3, 2), {0, -20}), 0.1);
    player.seconds(0.95);
    EXPECT_EQ(layer().numChildren(), 0);
}

TEST_F(ScoreLayerTest, theHighestPraiseThatAMoveEarnsIsSeenAndHeard) {
    heard();
    // One point below the lowest praise.
    play(match3::ShowComplementAction{2499});
    EXPECT_EQ(layer().numChildren(), 0);
    for (const auto& [score, sound] : {std::pair{2500, "19_notification_01"},
                                       {7499, "19_notification_02"},
                                       {9999, "19_notification_03"},
                                       {10000, "19_notification_04"}}) {
        play(match3::ShowComplementAction{score});
        ASSERT_EQ(layer().numChildren(), 1);
        EXPECT_LT(fromCell(*layer().getChildAt(0), 3, 3).length(), 0.1);
        // Long enough for the praise to leave, so that the next round finds only its own.
        player.seconds(1.6);
        EXPECT_THAT(heard(), ElementsAre(sound));
        EXPECT_EQ(layer().numChildren(), 0);
    }
}

TEST_F(ScoreLayerTest, aPraiseThatComesAgainPlaysWholeAgain) {
    play(match3::ShowComplementAction{5000});
    const Ref<display::DisplayObject> praise = refTo(layer().getChildAt(0));
    // After 1 second the praise is still playing, after 2 it is over. Both times it must last
    // another 1.4 seconds, which it couldn't without starting afresh.
    for (const double pause : {1.0, 2.0}) {
        player.seconds(pause);
        play(match3::ShowComplementAction{5000});
        player.seconds(1.4);
        ASSERT_EQ(layer().numChildren(), 1);
        EXPECT_EQ(layer().getChildAt(0), praise.get());
    }
    player.seconds(0.2);
    // The praise has ended by now but is kept for its next use, so the level has to dispose of it.
    level.reset();
    EXPECT_TRUE(praise->disposed());
}

TEST_F(ScoreLayerTest, thoseWhoBuildLevelsAreNotPraised) {
    const auto settings = make<match3::LevelsSettings>();
    settings->platform = "EDITOR";
    level = std::make_unique<match3::TestLevel>(
        data, 1, [&](context::Injector& injector) { injector.map<match3::LevelsSettings>().toValue(settings); });
    show(*level);
    heard();
    play(match3::ShowComplementAction{5000});
    // This praise is asked for directly and not through an action, and must stay away too.
    layer().showWellPlayedComplement();
    player.seconds(0.2);
    EXPECT_EQ(layer().numChildren(), 0);
    EXPECT_THAT(heard(), IsEmpty());
}

}  // namespace
}  // namespace game::board_view
