/*
 * Checks how many seconds an explosion waits, depending on the bonus or match that caused it and
 * on what flies to it. The fixture links parents and children by hand on a 9 by 9 board and asks
 * EffectsConfiguration for the times; delayChildren instead writes them into the children. The
 * sweep tests need no board and check how strips of ice cream cover an area and when they reach a
 * cell.
 */
#include <gtest/gtest.h>

#include "match3/board/StartEffect.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/iceCreamWays.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

using K = ExplosionEffect;
using S = StartEffect;

class EffectsConfigurationTest : public testing::Test {
protected:
    Explosion* explosion(int x, int y, const K* effect = nullptr) {
        return board.field().arena().create<Explosion>(board.stone(x, y), effect);
    }

    /// The second of two children.
    Explosion* childAt(int x, int y, Explosion* parent) {
        // Has to be linked in both directions by hand, since the constructor isn't given a parent.
        Explosion* child = explosion(x, y);
        child->parentExplosion = parent;
        parent->explosions = {explosion(0, 0), child};
        return child;
    }

    TestBoard board{std::vector<std::string_view>(9, "RGBYRGBYR")};
    EffectsConfiguration& effects = board.get<EffectsConfiguration>();
};

}  // namespace

TEST_F(EffectsConfigurationTest, bonusesSpreadFromCellToCell) {
    const struct {
        const K* bonus;
        float seconds;
    } cases[] = {{K::HORIZONTAL, 0.165f}, {K::BOMB, 0.9f}, {K::BIG_CROSS, 0.3f}, {K::SQUARE, 1.7f}, {K::KEY, 0}};
    for (const auto& [bonus, seconds] : cases) {
        EXPECT_FLOAT_EQ(effects.getStoneEffectDuration(*childAt(4, 1, explosion(1, 1, bonus))), seconds) << bonus->name;
    }
    // Without a parent there is nothing to spread from, so a bomb at the root has no delay,
    // whatever its own effect.
    EXPECT_FLOAT_EQ(effects.getStoneEffectDuration(*explosion(1, 1, K::BOMB)), 0);
}

TEST_F(EffectsConfigurationTest, childrenOfOneMatchWaitForWhatReachesThem) {
    const struct {
        const K* match;
        float seconds;
    } cases[] = {{K::NONE, 0},          {K::SUPER_SUPER, 2.3f},   {K::ICE_CREAM_ROLL, 0.63f},
                 {K::EXCALIBUR, 0.06f}, {K::BOSS_AI_BONUS, 1.1f}, {K::SWIPE, 0.1f}};
    for (const auto& [match, seconds] : cases) {
        Explosion* parent = explosion(1, 1, match);
        EXPECT_FLOAT_EQ(effects.getChildExplodeDelay(*parent, *childAt(4, 1, parent)), seconds) << match->name;
    }
}

TEST_F(EffectsConfigurationTest, whatFliesNeedsItsTime) {
    const struct {
        const S* start;
        float seconds;
    } cases[] = {{nullptr, 0}, {S::CROSS_CHILD, 0.165f}, {S::SUPER_CHILD, 1.3f}, {S::PAW_CHILD, 0.7f}};
    for (const auto& [start, seconds] : cases) {
        Explosion* child = childAt(4, 1, explosion(1, 1));
        child->startEffect = start;
        EXPECT_FLOAT_EQ(effects.getStoneStartEffectDurration(*child), seconds);
    }
    Explosion* blown = explosion(4, 1);
    blown->startEffect = S::HORN_CHILD;
    // The origin here is this stone, one column to the left, instead of a parent explosion.
    blown->parentStone = board.stone(3, 1);
    EXPECT_FLOAT_EQ(effects.getStoneStartEffectDurration(*blown), 0.192f);
}

TEST_F(EffectsConfigurationTest, bonusesOnTheWayOfAnIceCreamWaitUntilItIsGone) {
    Explosion* roll = explosion(1, 1, K::ICE_CREAM_ROLL_BONUS);
    roll->stone()->setEffect(StoneEffect::ICE_CREAM);
    roll->mergeStone = board.stone(2, 1);
    Explosion* child = childAt(4, 1, roll);
    // A plain stone is hit as the ice cream passes, just as with ICE_CREAM_ROLL. A bomb in the
    // same place has to wait for 9 * 0.18 = 1.62 s.
    EXPECT_FLOAT_EQ(effects.getChildExplodeDelay(*roll, *child), 0.63f);
    child->stone()->setEffect(StoneEffect::BOMB);
    EXPECT_FLOAT_EQ(effects.getChildExplodeDelay(*roll, *child), 9 * 0.18f);
}

TEST_F(EffectsConfigurationTest, iceCreamsSweepTheBoardUpwardsAndThenToTheLeft) {
    for (const bool isLollipop : {false, true}) {
        Explosion* sweep = explosion(4, 4, isLollipop ? K::LOLLIPOP : K::ICE_CREAM_SUPER);
        sweep->startEffect = isLollipop ? S::LOLLIPOP_ICE_CREAM : nullptr;
        // The first and last entries hit the same stone. Its second hit follows 0.95 s after the
        // first, at 3.282 s, which is still before (0, 0) at 4.837 s, so the order in the list
        // isn't the order in time.
        sweep->explosions = {explosion(8, 8), explosion(0, 0), explosion(8, 8)};
        effects.delayChildren(*sweep);
        const double sooner = isLollipop ? 1.5 : 0;
        EXPECT_NEAR(sweep->explosions[0]->delay(), 2.332 - sooner, 0.001);
        EXPECT_NEAR(sweep->explosions[1]->delay(), 4.837 - sooner, 0.001);
        // The ice cream comes from three cells beyond the right edge, in the middle row of the lowest strip.
        EXPECT_NEAR(sweep->explosions[2]->delay(), 2.332 + 0.95 - sooner, 0.001);
    }
}

TEST(Sweep, hasOneMoreStripForATenthColumnAndBeginsAtTheEdge) {
    // The upper bounds are exclusive: columns 0 to 9, rows 5 to 13. Four strips have their middles
    // at columns 0, 3, 6 and 9, so the outer two stick out by a column. A roll starts and ends
    // three cells outside, at 14 + 3 = 17 and 5 - 3 = 2.
    const Sweep sweep(Area{0, 5, 10, 14}, Sweep::Upwards);
    ASSERT_EQ(sweep.strips(), 4);
    EXPECT_EQ(sweep.roll(0).from, (Position{0, 17}));
    EXPECT_EQ(sweep.roll(3).to, (Position{9, 2}));
    EXPECT_FLOAT_EQ(sweep.roll(0).delay, 3 * 0.54f);
}

TEST(Sweep, hitsEachStoneWithTheIceCreamThatPassesOverIt) {
    for (int side = 3; side <= 10; ++side) {
        const Area area{2, 5, 2 + side, 5 + side};
        for (const Sweep::Pass pass : {Sweep::Upwards, Sweep::Leftwards}) {
            const Sweep sweep(area, pass);
            for (int across = 0; across < side; ++across) {
                // Row 6 and column 4 are inside even the smallest area, which spans columns 2 to 4
                // and rows 5 to 7.
                const Position cell = pass == Sweep::Upwards ? Position{2 + across, 6} : Position{4, 5 + across};
                int hits = 0;
                for (int strip = 0; strip < sweep.strips(); ++strip) {
                    const Roll roll = sweep.roll(strip);
                    const int beside = pass == Sweep::Upwards ? roll.from.x - cell.x : roll.from.y - cell.y;
                    // A strip counts if its middle is at most one cell away and its time equals
                    // that of the whole sweep. A sum of 0 would be a cell without a matching ice
                    // cream, 2 an overlap. The times are compared exactly, so roll and sweep must
                    // compute them alike.
                    hits += std::abs(beside) <= 1 && roll.reaches(cell) == sweep.reaches(cell);
                }
                EXPECT_EQ(hits, 1) << "cell " << across << " of " << side << ", pass " << pass;
            }
        }
    }
}

}  // namespace game::match3
