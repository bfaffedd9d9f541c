/*
 * Checks when an exploding stone also breaks the barrier beside it. BarrierExploder::update()
 * takes one explosion and hangs the explosions of the barriers it breaks on that explosion's own
 * list, so the tests read the result from there. What decides is the barrier's kind and level, the
 * groups the explosion may break, the effect that caused it, and whether a related explosion has
 * already hit the same barrier. A recording timeline keeps the scheduled ExplodeActions, so that
 * their effect and timing can be compared as well.
 */
#include <gtest/gtest.h>

#include "match3/board/PlatformTriggerData.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/ExplodeAction.h"
#include "tests/match3/RecordingTimeline.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

/// The explosion of a red stone, and the barrier above it.
struct Blast {
    GameStone* barrier() const { return board.stone(0, 0); }

    // The list of child explosions starts empty, so anything in it after update() is a barrier
    // that broke. Call this once per Blast if the first call may succeed, because the children
    // stay in the list.
    bool breaksBarrier() {
        board.get<BarrierExploder>().update(&explosion);
        return !explosion.explosions.empty();
    }

    // The board must be declared before the explosions, since their initialisers take stones from
    // it and members are built in order of declaration.
    TestBoard board{{"G", "R", "B"}, RecordingTimeline::map};
    Explosion parent{board.stone(0, 2)};
    Explosion explosion{board.stone(0, 1)};
};

// Kind and level are set together because the rules depend on both: a ghost breaks beside a match
// at level 1 but not at level 2.
void become(GameStone* stone, const StoneType* kind, int level) {
    stone->setStoneType(kind);
    stone->setLevel(level);
}

}  // namespace

TEST(BarrierExploder, eachGroupBreaksByItsOwnRules) {
    using K = ExplosionEffect;
    const struct {
        const char* barrier;
        void (*make)(GameStone* stone);
        // A bit mask of barrier groups: 1, 2, 4 and 8 are single groups and 15 is all four. Rows
        // that expect no break use 15, to show that no group lets the barrier break.
        int flag;
        bool byMatch;
        bool byLine;
        bool bySuperSuper;
    } cases[] = {
        {"a plain stone", [](GameStone*) {}, 15, false, false, false},
        {"a plate", [](GameStone* stone) { become(stone, StoneType::PLATE, 1); }, 1, true, false, false},
        {"a weak ghost", [](GameStone* stone) { become(stone, StoneType::GHOST, 1); }, 1, true, false, false},
        {"a strong ghost", [](GameStone* stone) { become(stone, StoneType::GHOST, 2); }, 15, false, false, false},
        {"amber", [](GameStone* stone) { stone->amberLevel = 1; }, 2, true, true, false},
        {"water", [](GameStone* stone) { become(stone, StoneType::WATER, 1); }, 2, true, true, false},
        {"a net alone", [](GameStone* stone) { stone->netLevel = 1; }, 15, false, false, false},
        {"a wolf in a net",
         [](GameStone* stone) {
             become(stone, StoneType::WOLF, 1);
             stone->netLevel = 1;
         },
         1, true, false, false},
        {"a swirl", [](GameStone* stone) { become(stone, StoneType::SWIRL, 1); }, 4, true, false, false},
        {"a flower", [](GameStone* stone) { become(stone, StoneType::FLOWER, 1); }, 8, true, true, true},
        {"a flower in a net",
         [](GameStone* stone) {
             // The net narrows what breaks the flower: its group is still 8, but a line or a
             // SUPER_SUPER no longer works.
             become(stone, StoneType::FLOWER, 1);
             stone->netLevel = 1;
         },
         8, true, false, false},
    };
    for (const auto& [barrier, make, flag, byMatch, byLine, bySuperSuper] : cases) {
        const auto breaks = [&](const K* cause, int groups) {
            // A new Blast for each call keeps one cause's child explosions from being counted for
            // the next.
            Blast blast;
            make(blast.barrier());
            blast.explosion.parentCombinationEffect = cause;
            blast.explosion.barrierExploderFlag = groups;
            return blast.breaksBarrier();
        };
        EXPECT_EQ(breaks(K::NONE, flag), byMatch) << barrier;
        EXPECT_EQ(breaks(K::VERTICAL, flag), byLine) << barrier;
        EXPECT_EQ(breaks(K::SUPER_SUPER, flag), bySuperSuper) << barrier;
        // The same match with all the other groups must fail. For amber, flag 2 gives 15 & ~2 =
        // 13, which is groups 1, 4 and 8.
        EXPECT_FALSE(breaks(K::NONE, 15 & ~flag)) << barrier;
    }
}

TEST(BarrierExploder, someExplosionsLeaveBarriersAlone) {
    const struct {
        const char* reason;
        void (*make)(Blast& blast);
    } cases[] = {
        {"two bonuses swapped", [](Blast& blast) { blast.explosion.isSuper = true; }},
        {"no colour", [](Blast& blast) { become(blast.board.stone(0, 1), StoneType::PLATE, 1); }},
        {"a layer took the hit", [](Blast& blast) { blast.board.stone(0, 1)->sandLevel = 1; }},
        {"the barrier is taken", [](Blast& blast) { blast.barrier()->lockCombination = true; }},
        {"the camera looks elsewhere", [](Blast& blast) { blast.board.field().setActiveSize(1, 1); }},
    };
    for (const auto& [reason, make] : cases) {
        Blast blast;
        // The change is made after the plate is set up, so it acts on the finished barrier. Each
        // one alone is enough to stop the break.
        become(blast.barrier(), StoneType::PLATE, 1);
        make(blast);
        EXPECT_FALSE(blast.breaksBarrier()) << reason;
    }
}

TEST(BarrierExploder, aBarrierBreaksOnceForOneMatch) {
    TestBoard board({"RB", "RR"}, RecordingTimeline::map);
    GameStone* barrier = board.stone(1, 0);
    // Both exploding stones touch the barrier at (1, 0), one from the left and one from below.
    // They are linked by hand in both directions, so that update() can see them as one match. The
    // child itself sits in root's list, hence the 1 taken off: for milk the child breaks it first
    // and root adds nothing, giving 1 - 1 + 1 = 1.
    const auto countHits = [&] {
        Explosion root(board.stone(0, 0));
        Explosion child(board.stone(1, 1));
        child.parentExplosion = &root;
        root.explosions = {&child};
        board.get<BarrierExploder>().update(&child);
        board.get<BarrierExploder>().update(&root);
        return root.explosions.size() - 1 + child.explosions.size();
    };
    become(barrier, StoneType::MILK, 2);
    EXPECT_EQ(countHits(), 1u);
    const auto actions = recorded<ExplodeAction>(board.get<GameTimeline>());
    ASSERT_EQ(actions.size(), 1u);
    EXPECT_EQ(actions[0].first->explosion()->stone(), barrier);
    EXPECT_EQ(actions[0].first->explosion()->effect, ExplosionEffect::MILK);
    EXPECT_FLOAT_EQ(actions[0].second, 0.11f);

    // A flower loses one leaf for each stone that explodes beside it.
    become(barrier, StoneType::FLOWER, 3);
    // Here both stones add a hit, so the sum is 2 - 1 + 1 = 2.
    EXPECT_EQ(countHits(), 2u);
    // The timeline still holds the milk's action from the first run, so the newest record is taken
    // from the back.
    EXPECT_FLOAT_EQ(recorded<ExplodeAction>(board.get<GameTimeline>()).back().second, 0.1f);
}

TEST(BarrierExploder, whatWasFiredTogetherCountsAsOneTree) {
    Blast blast;
    become(blast.barrier(), StoneType::PLATE, 2);
    Explosion other(blast.board.stone(0, 2));
    Explosion hit(blast.barrier());
    other.explosions = {&hit};
    // Both explosions list the same pair, themselves included, though neither is the other's
    // parent. The hit already hanging on one therefore blocks the other, until that list is
    // cleared.
    for (Explosion* late : {&blast.explosion, &other}) {
        late->delayedExplosion = true;
        late->delayedTogether = {&blast.explosion, &other};
    }
    EXPECT_FALSE(blast.breaksBarrier());
    other.explosions.clear();
    EXPECT_TRUE(blast.breaksBarrier());
}

TEST(BarrierExploder, aTriggerHearsTheKindItAsksFor) {
    const auto hears = [](const StoneType* asked) {
        Blast blast;
        become(blast.barrier(), StoneType::PLATFORM_LEVER, 3);
        // The exploding stone is red, so a trigger asking for RED or RANDOM hears it and one
        // asking for BLUE does not.
        blast.barrier()->platformTrigger.emplace().setActiveType({asked, 3});
        return blast.breaksBarrier();
    };
    EXPECT_TRUE(hears(StoneType::RED));
    EXPECT_TRUE(hears(StoneType::RANDOM));
    EXPECT_FALSE(hears(StoneType::BLUE));
}

}  // namespace game::match3
