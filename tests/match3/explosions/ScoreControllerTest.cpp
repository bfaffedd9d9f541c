/*
 * Checks the points for stones, blasts, cells and special effects, and how they add up. The
 * methods that score an explosion append the points to its list, and points of the player also go
 * into the total that ScoreController keeps. Goals, the combo, a multiplier and whose turn it is
 * change the outcome. This state lasts for a whole test, so the order of calls matters unless
 * something is reset in between.
 */
#include <gtest/gtest.h>

#include "match3/board/M3GameEvent.h"
#include "match3/board/MotionData.h"
#include "match3/board/Poster.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/QuarnelScoreController.h"
#include "match3/explosions/ScoreController.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

class ScoreControllerTest : public ::testing::Test {
protected:
    void setGoal(std::string_view type) {
        scores.setRequirements({std::make_shared<LevelRequirement>(Value::map({{"type", type}}))});
    }

    /// The score for a single hit on the stone.
    int scoreOf(const GameStone* stone, bool calcRegular = false, const ExplosionEffect* effect = nullptr) {
        // Is at (0, 0) whichever stone is scored, since the stone is passed separately. It is new
        // for each call, so the first entry belongs to this hit, but combo and total carry on from
        // call to call.
        Explosion explosion(board.stone(0, 0), effect);
        scores.addScoreForStone(&explosion, stone, calcRegular);
        return explosion.scores.empty() ? 0 : explosion.scores.front().value;
    }

    TestBoard board{{"RGB"}};
    ScoreController& scores = board.get<ScoreController>();
};

}  // namespace

TEST_F(ScoreControllerTest, eachPlainMatchOfAMoveEarnsMoreThanTheOneBefore) {
    setGoal("green");
    // The plain red and blue matches earn 60, 180 and 360 as the combo grows. Green is the goal
    // and earns 150 in between, less than the plain match before it.
    EXPECT_EQ(scoreOf(board.stone(0, 0), true), 60);
    EXPECT_EQ(scoreOf(board.stone(2, 0), true), 180);
    EXPECT_EQ(scoreOf(board.stone(1, 0), true), 150);
    EXPECT_EQ(scoreOf(board.stone(0, 0), true), 360);
    EXPECT_EQ(scoreOf(board.stone(0, 0), false), 0);
    EXPECT_EQ(scores.getScoresCombo(), 750);
    // Begins the series at 60 again but keeps the total: 750 + 60 = 810.
    scores.resetCombo();
    EXPECT_EQ(scoreOf(board.stone(0, 0), true), 60);
    EXPECT_EQ(scores.getScores(), 810);
}

TEST_F(ScoreControllerTest, whatServesAGoalEarnsMore) {
    const struct {
        std::string_view goal;
        int asGoal;
        int otherwise;
        void (*make)(GameStone& stone);
    } cases[] = {
        {"destroyAmber", 150, 20, [](GameStone& stone) { stone.amberLevel = stone.netLevel = 1; }},
        {"ink_element", 100, 100, [](GameStone& stone) { stone.inkElementLevel = stone.netLevel = 1; }},
        {"destroyNet", 150, 20, [](GameStone& stone) { stone.netLevel = 1; }},
        {"sand", 20, 20, [](GameStone& stone) { stone.sandLevel = 1; }},
        {"plate", 150, 20, [](GameStone& stone) { stone.setStoneType(StoneType::PLATE); }},
        {"chest", 1000, 1000, [](GameStone& stone) { stone.setStoneType(StoneType::CHEST); }},
        {"mark", 1000, 1000, [](GameStone& stone) { stone.mark = true; }},
        {"craft", 1000, 60, [](GameStone& stone) { stone.setStoneType(StoneType::CRAFT); }},
        {"key", 150, 60, [](GameStone& stone) { stone.counterEffect = StoneEffect::KEY; }},
        {"climb", 1500, 250, [](GameStone& stone) { stone.counterEffect = StoneEffect::CLIMB; }},
        {"swipe", 0, 0, [](GameStone& stone) { stone.counterEffect = StoneEffect::SWIPE; }},
    };
    for (const auto& [goal, asGoal, otherwise, make] : cases) {
        // A new stone for each row, because make changes it for good.
        GameStone* stone = board.table().createStone(StoneType::RED, 0, 0);
        make(*stone);
        setGoal(goal);
        // calcRegular is false, so a plain red stone would earn nothing and the points come from
        // what make added. The first two rows add a net as well, but the layer above it decides:
        // ink earns 100, not the 20 of a net.
        EXPECT_EQ(scoreOf(stone), asGoal) << goal;
        setGoal("moves");
        EXPECT_EQ(scoreOf(stone), otherwise) << goal;
    }
}

TEST_F(ScoreControllerTest, aBlastEarnsForEachStoneItHits) {
    // An empty place among the hits, to see which blasts count it.
    board.stone(2, 0)->setStoneType(StoneType::EMPTY);
    Explosion hits[] = {Explosion(board.stone(0, 0)), Explosion(board.stone(1, 0)), Explosion(board.stone(2, 0))};
    const auto scoreOfBlast = [&](const ExplosionEffect* effect, const StoneEffect* createdBonus) {
        Explosion blast(board.stone(0, 0), effect);
        blast.explosions = {&hits[0], &hits[1], &hits[2]};
        if (createdBonus) {
            blast.createdBonus = board.table().createStone(StoneType::RED, 0, 0, createdBonus);
        }
        scores.resetScores();
        scores.addScoreForStone(&blast, board.stone(0, 0), false);
        return scores.getScores();
    };
    // Bomb and line earn 540 and 120 of their own, plus 60 for each of the two real stones.
    // EXCALIBUR has no amount of its own but counts the empty place too. In the last case the
    // created bonus earns the points and the hits add nothing.
    EXPECT_EQ(scoreOfBlast(ExplosionEffect::BOMB, nullptr), 540 + 2 * 60);
    EXPECT_EQ(scoreOfBlast(ExplosionEffect::VERTICAL, nullptr), 120 + 2 * 60);
    EXPECT_EQ(scoreOfBlast(ExplosionEffect::EXCALIBUR, nullptr), 3 * 60);
    EXPECT_EQ(scoreOfBlast(ExplosionEffect::MARK, nullptr), 0);
    EXPECT_EQ(scoreOfBlast(ExplosionEffect::NONE, StoneEffect::SUPER), 540);
}

TEST_F(ScoreControllerTest, anIceCreamEarnsForThePlainStonesItRollsOver) {
    Explosion roll(board.stone(0, 0), ExplosionEffect::ICE_CREAM_ROLL);
    Explosion hit(board.stone(1, 0));
    // The parent makes the difference: without it, a plain stone earns 0 when calcRegular is
    // false.
    hit.parentExplosion = &roll;
    scores.addScoreForStone(&hit, board.stone(1, 0), false);
    EXPECT_EQ(hit.scores, (std::vector<Score>{{60, &ScoreType::GREEN}}));
}

TEST_F(ScoreControllerTest, inThisGameIceAndColoursEarnLess) {
    TestBoard ours({"RGB"}, mapGameRules);
    Explosion explosion(ours.stone(0, 0));
    // addScoreForCell reads the effect from this field, while the call for a concrete effect takes
    // it as an argument. Both append to the same list.
    explosion.cellExplosion = ConcreteEffect::ICE;
    ours.get<ScoreController>().addScoreForCell(&explosion, ours.cell(0, 0));
    ours.get<ScoreController>().addScoreForConcrateEffect(&explosion, ConcreteEffect::COLOR, 1);
    EXPECT_EQ(explosion.scores, (std::vector<Score>{{250, &ScoreType::ICE}, {250, &ScoreType::COLOR}}));
}

TEST_F(ScoreControllerTest, cellsAndColumnsEarnToo) {
    MotionData road;
    road.motionType = 2;
    GameCell cell(0, 0);
    const auto scoreOfCell = [&](const ConcreteEffect* effect) {
        Explosion explosion(board.stone(0, 0));
        explosion.cellExplosion = effect;
        scores.addScoreForCell(&explosion, &cell);
        return explosion.scores.empty() ? 0 : explosion.scores.front().value;
    };
    EXPECT_EQ(scoreOfCell(ConcreteEffect::ICE), 250);
    EXPECT_EQ(scoreOfCell(nullptr), 0);
    cell.motionData = &road;
    EXPECT_EQ(scoreOfCell(nullptr), 1500);
    setGoal("poster");
    // The road is still set, but the explicit effect takes precedence, so this is 20 and not 1500.
    EXPECT_EQ(scoreOfCell(ConcreteEffect::ICE_DESTROYED), 20);

    Explosion explosion(board.stone(0, 0));
    scores.addScoreForConcrateEffect(&explosion, ConcreteEffect::COLOR, 1);
    scores.addScoreForConcrateEffect(&explosion, ConcreteEffect::COLOR, 2);
    scores.addScoreForConcrateEffect(&explosion, ConcreteEffect::COLUMN_DESTROY, 0);
    // The two COLOR calls leave a single entry, so their last argument decides whether they earn
    // anything.
    EXPECT_EQ(explosion.scores, (std::vector<Score>{{250, &ScoreType::COLOR}, {250, &ScoreType::COLUMN}}));
}

TEST_F(ScoreControllerTest, aMultiplierHoldsForAllLaterPoints) {
    board.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::SCORE_MULTIPLI, false, false, 1.5));
    EXPECT_EQ(board.field().addBonusScore({60}), Score{90});
    board.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::SCORE_MULTIPLI, false, false, 1.1));
    // The new multiplier replaces the old one: 180 * 1.1 = 198, while both together would give
    // 297. The counter holds the multiplied points, 90 + 198.
    EXPECT_EQ(board.field().addBonusScore({180}), Score{198});
    EXPECT_EQ(board.field().getCounter()->getValue("scores"), 288);
}

TEST_F(ScoreControllerTest, aBossEarnsNothing) {
    scoreOf(board.stone(0, 0), true);
    board.field().player = false;
    // The points are still worked out, and with the combo of the match before, hence 180 and not
    // 60. They just don't reach the total, and the combo ends at 0.
    EXPECT_EQ(scoreOf(board.stone(1, 0), true), 180);
    EXPECT_EQ(scores.getScores(), 60);
    EXPECT_EQ(scores.getCombo(), 0);
}

TEST_F(ScoreControllerTest, staysAtTheLargestNumber) {
    scores.addScores({2'000'000'000}, nullptr);
    // The sum of 4,000,000,000 is beyond the largest int, 2,147,483,647, so it has to be capped
    // before a signed overflow, which would be undefined.
    scores.addScores({2'000'000'000}, nullptr);
    EXPECT_EQ(scores.getScores(), std::numeric_limits<int>::max());
}

TEST_F(ScoreControllerTest, announcesANewTotalOnce) {
    int told = 0;
    board.get<events::EventDispatcher>().addEventListener(
        M3GameEvent::SCORES_CHANGE, events::Listener::closure(&board.field(), [&](events::Event&) { ++told; }));
    scores.addScores({60}, nullptr);
    scores.sinhroniseScores();
    // The total hasn't changed since the call before, so no second event follows.
    scores.sinhroniseScores();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(board.field().getCounter()->getValue("scores"), 60);
}

TEST(QuarnelScoreController, takesThePlaceOfTheEnginesOwn) {
    TestBoard board({"RR"}, [](context::Injector& injector) {
        // Maps the base type, so whoever asks for a ScoreController gets the derived class.
        injector.map<ScoreController>().toSingleton<QuarnelScoreController>();
    });
    const Poster poster(board.cell(0, 0), board.cell(1, 0));
    EXPECT_EQ(board.get<ScoreController>().getScorePoster(poster), Score{1000});
    EXPECT_EQ(ScoreController().getScorePoster(poster), Score{1000});
    EXPECT_EQ(board.get<ScoreController>().getEndGameStepBonus(), Score{2000});
}

}  // namespace game::match3
