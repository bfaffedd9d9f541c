/*
 * Plays boss fights on small hand-made boards and checks how collected pieces turn into damage,
 * how tasks follow one another, and when the boss throws blockers. The fixture writes the level's
 * goals as JSON, with the boss first and his tasks after him. A test then feeds the level counter,
 * lets the controller recompute the damage, and ends cycles on the timeline to move turns and
 * throws along. Animations are checked by name through takePlayed, which also empties the list, so
 * each check sees what was played since the last one.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/ai/BlockersUpdateBossHealthAction.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/board/M3GameEvent.h"
#include "tests/match3/ai/AiBoard.h"

namespace game::match3 {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A fight on a board without moves: the tests count pieces by hand, and end cycles themselves.
class Fight : public AiBoard {
public:
    // The settings go between the braces of bossSettings, so they are bare key and value pairs and
    // may be empty. The tasks follow a comma in the goals array, so there must be at least one,
    // with commas between several. Doubled braces are fmt's way to write one brace.
    Fight(int health, std::string_view settings, std::string_view tasks,
          const std::vector<std::string_view>& rows = {"RGB", "YOP"})
        : AiBoard(rows, fmt::format(R"([{{"type": "boss_fight", "count": {}, "bossSettings": {{{}}}}}, {}])", health,
                                    settings, tasks)) {}

    // Asked of the injector at each call, so the fixture keeps no pointer of its own.
    BossFightController& boss() { return get<BossFightController>(); }
    // The damage is kept in the level counter under the boss goal's own key, and so compares
    // directly with his health, the count of that goal.
    int damage() { return counter().getValue("boss_fight"); }

    // The counter has to change before updateDamage, which works from its values. No cycle passes,
    // so a test can collect several times within one move.
    void collect(std::string_view key, int count) {
        counter().addCounterValue(key, count);
        boss().updateDamage();
    }

    // Starting a cycle is what moves countdowns and throws along; settle then lets the board come
    // to rest, so that the next check sees the finished state.
    void endCycle(CycleMode mode = CycleMode::USER_MOVE) {
        timeline().startCycle(mode);
        settle();
    }

    /// The active tasks, each with its countdown: "red0 blue2 ".
    std::string tasks() {
        std::string text;
        for (const BossFightData& task : boss().active()) {
            text += fmt::format("{}{} ", task.requirement->getKey(), task.movesToActive);
        }
        return text;
    }

    // Counts nets on the whole board, whichever stones the random throw has hit.
    int netted() {
        return static_cast<int>(table().selectStones([](GameCell*, GameStone* s) { return s->isNet(); }).size());
    }
};

// Each piece does 5 damage, which the expected sums below rely on. A task without a queue number
// gets 0.
std::string bossTask(std::string_view stone, int count, int queue = 0) {
    return fmt::format(R"({{"type": "stone", "stone": "{}", "count": {}, "damage": 5, "queue": {}}})", stone, count,
                       queue);
}

}  // namespace

// One red of 5 damage gives 5, and the three blue ones give nothing. Four more make 25 of the
// boss's 30, and both changes of stage are played in that one step. The last 20 reds bring the
// total to 25 pieces, but the task counts 10 at most: 10 * 5 = 50. The damage isn't cut off at the
// health of 30.
TEST(BossFight, piecesOfATaskHurtTheBossUntilItIsDone) {
    Fight fight(30, "", bossTask("red", 10));
    fight.collect("red", 1);
    fight.collect("blue", 3);
    EXPECT_EQ(fight.damage(), 5);
    EXPECT_THAT(fight.takePlayed(), IsEmpty());
    fight.collect("red", 4);
    EXPECT_EQ(fight.damage(), 25);
    EXPECT_THAT(fight.takePlayed(), ElementsAre("changeSTG12", "changeSTG23"));
    fight.collect("red", 20);
    EXPECT_EQ(fight.damage(), 50);
    EXPECT_EQ(fight.field().isLevelEnd(), LevelStatus::WON);
}

// The queue numbers set the order, not the places in the list: two reds, then one blue, then three
// reds. With one active task at a time, the next one appears at the end of a cycle.
TEST(BossFight, aFinishedTaskGivesWayToTheNextInTheQueue) {
    Fight fight(999, R"("maxActiveTacks": 1)",
                bossTask("red", 2, 1) + "," + bossTask("red", 3, 3) + "," + bossTask("blue", 1, 2));
    fight.collect("blue", 1);
    fight.collect("red", 2);
    fight.endCycle();
    EXPECT_EQ(fight.tasks(), "blue0 ") << "what was collected before its turn doesn't count for it";
    fight.collect("blue", 1);
    fight.endCycle();
    EXPECT_EQ(fight.tasks(), "red0 ");
    // Nine are collected but the task asks for three, so three count, and the two reds of the
    // first task aren't taken into account again.
    fight.collect("red", 9);
    EXPECT_EQ(fight.damage(), 5 * (2 + 1 + 3)) << "the second red task begins at 0";
}

// With a change every 2 moves the countdowns start at 0, 2 and 4, and the task at 0 is the one
// that takes damage. Two cycles later blue is at 0, and red goes to the back with 4. A booster's
// cycle counts here like a move.
TEST(BossFight, tasksTakeTurnsInACycle) {
    Fight fight(999, R"("typeChangeRequirement": "cycle", "movesToChangeRequirement": 2)",
                bossTask("red", 9999, 1) + "," + bossTask("blue", 9999, 2) + "," + bossTask("green", 9999, 3));
    EXPECT_EQ(fight.tasks(), "red0 blue2 green4 ");
    // Blue still has to wait 2 moves, so these three are lost to it: later the damage is 15 and
    // not 30.
    fight.collect("blue", 3);
    EXPECT_EQ(fight.damage(), 0);
    fight.endCycle();
    fight.endCycle(CycleMode::BOOSTER);
    EXPECT_EQ(fight.tasks(), "red4 blue0 green2 ");
    fight.collect("blue", 3);
    EXPECT_EQ(fight.damage(), 15);
}

// The health goes from 30 to 34, which is the water task's damage of 4 once. The ink action names
// a kind that no task asks for, and it comes first to show that it adds nothing.
TEST(BossFight, whatSpreadsAddsToTheBosssHealth) {
    Fight fight(30, "", R"({"type": "water", "count": 9999, "damage": 4})");
    fight.stone(0, 0)->setStoneType(StoneType::WATER);
    fight.collect("water", 1);
    for (const char* kind : {"ink_element", "water"}) {
        fight.timeline().addAction(
            make<BlockersUpdateBossHealthAction>(kind, std::vector{fight.stone(0, 0), fight.stone(1, 0)}), 0);
    }
    EXPECT_EQ(fight.boss().boss()->getCount(), 34);
}

// Ten percent of 100 health is 10 damage, or two reds. With two in the last move the throw is
// called off, and with one, which makes 5, two nets land.
TEST(BossFightSpawnBlockers, warnsThenThrowsUnlessHeIsHurtEnough) {
    Fight fight(100, R"("idSpawn": 2, "countSpawn": 2, "moveSpawn": 3, "percentSpawn": 10)", bossTask("red", 99));
    // Runs one quiet move, one with the warning, and a third whose animations are left for the
    // caller to take. The move counter goes back to 0 first, so that both rounds start alike.
    const auto threeMoves = [&](int redsInTheLast) {
        fight.counter().setCounterValue("move_count", 0);
        fight.endCycle();
        EXPECT_THAT(fight.takePlayed(), IsEmpty());
        fight.endCycle();
        EXPECT_THAT(fight.takePlayed(), ElementsAre("prepareSpawnBlocker"));
        fight.collect("red", redsInTheLast);
        fight.endCycle();
    };
    threeMoves(2);
    EXPECT_THAT(fight.takePlayed(), ElementsAre("abortSpawnBlocker"));
    EXPECT_EQ(fight.netted(), 0);

    // Had the extra cycle played anything, the check for silence in the next round's first move
    // would find it.
    fight.get<events::EventDispatcher>().dispatchEvent(events::Event(M3GameEvent::APPLY_BOOSTER));
    fight.endCycle();  // this cycle doesn't count as a move
    threeMoves(1);
    EXPECT_THAT(fight.takePlayed(), ElementsAre("spawnBlocker"));
    EXPECT_EQ(fight.netted(), 2);
}

// A blocker is due at every move. The first takes the plain yellow stone and the second the bonus;
// the third finds just the red goal and the key, and leaves both alone.
TEST(BossFightSpawnBlockers, sparesGoalsAndKeysAndHitsBonusesLast) {
    Fight fight(100, R"("idSpawn": 4, "countSpawn": 1, "moveSpawn": 1)", bossTask("red", 99), {"RGBY"});
    fight.stone(1, 0)->setEffect(StoneEffect::KEY);
    fight.stone(2, 0)->setEffect(StoneEffect::VERTICAL);
    for (const char* expected : {"RGB*", "RG**", "RG**"}) {
        fight.endCycle();
        EXPECT_EQ(fight.rows(), Rows{expected});
    }
    // The throw replaces the bonus as well as the kind: the vertical effect is gone, and blocker 4
    // is a plate of level 2.
    EXPECT_EQ(fight.stone(2, 0)->debugInfoString(), "plate|effect_none(2,0)");
    EXPECT_EQ(fight.stone(2, 0)->level(), 2);

    // Drops the animations of the three cycles above, so that the next check sees the last throw
    // alone.
    fight.takePlayed();
    // Without its key the green stone can be hit, so the throw that found no target can now be
    // made.
    fight.stone(1, 0)->setEffect(StoneEffect::NONE);
    fight.endCycle();
    EXPECT_THAT(fight.takePlayed(), ElementsAre("spawnBlocker")) << "a throw that had to wait has no new warning";
}

// Goes one past each end of the list and through the gap: 0, 8 to 13 and 44 must give null, as
// must -1.
TEST(BossBlockerData, hasEveryIdOfTheEditorAndNoOther) {
    for (int id = -1; id <= 44; ++id) {
        EXPECT_EQ(BossBlockerData::findDataById(id) != nullptr, (id >= 1 && id <= 7) || (id >= 14 && id <= 43)) << id;
    }
}

}  // namespace game::match3
