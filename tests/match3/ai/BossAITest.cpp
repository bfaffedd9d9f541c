/*
 * Plays duels between a scripted player and the boss on boards whose groups of stones are walled
 * off by holes. A group such as GGYG is one move: swapping its last two stones lines up three. The
 * player's move is queued, frames are played until the turn comes back, and then the counts, the
 * turn flags and the stones that are left show what the boss did. The last test asks the boss's
 * hint manager for its weights directly.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossAIHintManager.h"
#include "match3/goals/TestData.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "tests/match3/ai/AiBoard.h"

namespace game::match3 {

namespace {

/// A duel in which the player collects red stones and the boss blue ones. No stones fall in, so each row of the board
/// is one prepared move.
class Duel : public AiBoard {
public:
    // The text goes through fmt, so doubled braces stand for single ones in the JSON, and the lone
    // pair near the end takes testData.
    explicit Duel(const std::vector<std::string_view>& rows,
                  std::string_view testData = R"({"ckQueue": true, "ckPriority": true})")
        : AiBoard(rows,
                  fmt::format(R"([{{"type": "stone", "stone": "red", "count": 99}}, {{"type": "boss_ai", "bossSettings":
              {{"requirements": [{{"type": "stone", "stone": "blue", "count": 6}}], "testData": {}}}}}])",
                              testData)) {
        timeline().tutorial = false;
    }

    BossAIController& boss() { return get<BossAIController>(); }
    int bossMoves() { return counter().getValue("ai_move_count"); }

    /// Makes a move and waits until the player has the board again, or the level is over.
    void move(int x, int y, const Direction* direction) {
        swap(x, y, direction);
        // An idle timeline isn't enough, since between the two moves no cycle runs while the turn
        // is still the boss's. The cap of 6000 frames ends the wait if the player never gets the
        // turn back.
        for (int frame = 0; frame < 6000 && (timeline().cycleStarted() || !field().player); ++frame) {
            play(1);
        }
    }
};

/// Nothing falls, so that the prepared moves stay where they are.
void pinStones(Duel& duel) {
    // Needed on boards of two rows, where a stone of the upper row could otherwise drop into a gap
    // that an earlier move left below it.
    duel.table().walk(SelectType::ALL_FIELD, nullptr, [](GameCell* cell) {
        cell->blockEmptyFall = true;
        return true;
    });
}

}  // namespace

TEST(BossAI, theSidesTakeTurnsAndEachCountsItsOwn) {
    Duel duel({"RRYR#GGYG#BBYB#OOYO"});
    // RRYR becomes RRRY, the three reds go, and ---Y is left.
    duel.swap(3, 0, Direction::LEFT);
    duel.settle();
    EXPECT_FALSE(duel.field().player);
    EXPECT_FALSE(duel.field().active);
    // A second is 100 frames, so 290 frames end just before the three seconds of thinking and
    // showing are over, and the blue group must still be whole.
    duel.play(290);
    EXPECT_EQ(duel.rows(), Rows{"---Y#GGYG#BBYB#OOYO"}) << "he thinks for a second, and shows his move for two";

    duel.play(200);
    EXPECT_EQ(duel.rows(), Rows{"---Y#GGYG#---Y#OOYO"}) << "he goes for his own goal";
    EXPECT_TRUE(duel.field().player);
    EXPECT_TRUE(duel.field().active);
    EXPECT_EQ(duel.boss().userCount(), 3);
    EXPECT_EQ(duel.boss().bossCount(), 3);
    // The boss's three blue stones and his move must not show up in the player's own counters.
    EXPECT_EQ(duel.counter().getValue("blue"), 0);
    EXPECT_EQ(duel.counter().getValue("move_count"), 1);
}

TEST(BossAI, onlyThePlayerIsPraised) {
    struct Praise : Object {
        void show(const ShowComplementAction& action) { scores.push_back(action.scoresCombo); }
        std::vector<int> scores;
    };
    // Declared before the duel, so it outlives the board that calls it.
    const auto praise = make<Praise>();
    Duel duel({"RRYR#GGYG#BBYB#OOYO"});
    duel.get<BoardViews>().add(praise.get(), &Praise::show);
    duel.move(3, 0, Direction::LEFT);
    EXPECT_EQ(duel.bossMoves(), 1);
    // Both sides have moved by now, so exactly one score means that the boss's move brought no
    // praise.
    EXPECT_THAT(praise->scores, testing::ElementsAre(testing::Gt(0)));
}

TEST(BossAI, takesThePlayersPiecesAndWinsByHisOwn) {
    Duel thief({"GGYG#RRYR#RRYR"});
    thief.move(3, 0, Direction::LEFT);
    EXPECT_EQ(thief.bossMoves(), 1);
    // There is no blue on this board, so the boss takes a red group. Those three reds must not
    // count for the player.
    EXPECT_EQ(thief.boss().userCount(), 0);

    Duel winner({"GGYG#GGYG#BBYB#BBYB#OOYO"});
    winner.move(3, 0, Direction::LEFT);
    // Each of the player's two moves is answered with three blue stones, and 3 + 3 reaches the
    // boss's goal of 6.
    winner.move(8, 0, Direction::LEFT);
    EXPECT_EQ(winner.field().isLevelEnd(), LevelStatus::BOSS_WON);
    EXPECT_FALSE(winner.field().active);
}

TEST(BossAI, aStreakOfThreeBonusesEarnsRocketsBeforeTheBossMoves) {
    Duel duel({"##G####G####G#########################", "GGYG#GGYG#GGYG#OOYO#PPYP#PPYP#PPYP#RYR"});
    pinStones(duel);
    for (int streak = 1; streak <= 3; ++streak) {
        // The columns are 2, 7 and 12, where a green stone lies above the yellow one. Swapping it
        // down makes GGGG, a line of four, which earns a bonus and keeps the turn with the player.
        duel.move(5 * streak - 3, 0, Direction::BOTTOM);
        EXPECT_EQ(duel.boss().count(), streak);
        EXPECT_TRUE(duel.field().active);
    }
    EXPECT_EQ(duel.bossMoves(), 0);
    EXPECT_THAT(duel.takePlayed(), testing::ElementsAre("prepareSpawnBooster"));

    // OOYO only gives a line of three, so this move ends the streak and the turn passes on.
    duel.move(18, 1, Direction::LEFT);
    EXPECT_THAT(duel.takePlayed(), testing::Contains("spawnBooster"));
    // The two reds of RYR can't form a line, so only the rockets can have brought the count to 2.
    EXPECT_EQ(duel.boss().userCount(), 2) << "the rockets go for the player's goal";
    EXPECT_GE(duel.bossMoves(), 1);
    EXPECT_EQ(duel.boss().count(), 0);
}

TEST(BossAI, movesAgainAfterABonusButThreeTimesAtMost) {
    Duel duel({"#######G####G####G####G#", "OOYO#GGYG#GGYG#GGYG#GGYG"});
    pinStones(duel);
    duel.move(3, 1, Direction::LEFT);
    // Four lines of four are prepared for him, one more than he may take, so it is the limit that
    // stops him and not a lack of moves.
    EXPECT_EQ(duel.bossMoves(), 3);
    EXPECT_TRUE(duel.field().active);
}

TEST(BossAI, handsTheTurnBackWhenHeFindsNoMove) {
    Duel duel({"GGYG#BBYB"});
    duel.swap(3, 0, Direction::LEFT);
    duel.settle();
    // BBYB was the last group with a move. As OBYB it has none, and the change comes before the
    // boss has chosen.
    duel.stone(5, 0)->setStoneType(StoneType::ORANGE);
    duel.play(5);
    EXPECT_TRUE(duel.field().player);
    EXPECT_TRUE(duel.field().active);
    EXPECT_FALSE(duel.field().bossAIMove);
}

TEST(BossAIHintManager, drawsTheKindOfMoveByTheLevelsWeights) {
    const auto bluesTaken = [](const char* weights) {
        int taken = 0;
        for (int seed = 1; seed <= 4; ++seed) {
            Duel duel({"GGYG#OOYO#PPYP###BBYB"}, weights);
            // The board's constructor seeds with 1, so the seed has to be set again before the
            // move.
            duel.get<RandomGenerator>().initSeed(seed);
            duel.move(3, 0, Direction::LEFT);
            taken += duel.boss().bossCount();
        }
        return taken;
    };
    // Three blue stones in each of four duels make 12, so the heavily weighted kind must be drawn
    // with every seed. With the weights reversed, no duel may take any.
    EXPECT_EQ(bluesTaken(R"({"type1": 50, "type4": 0.01})"), 12);
    EXPECT_EQ(bluesTaken(R"({"type1": 0.01, "type4": 50})"), 0);
}

TEST(BossAIHintManager, easesOnceInALevel) {
    for (const auto& [first, weight] : {std::pair{100, 4500}, {150, 1500}, {250, 3000}}) {
        Duel duel({"RGB"}, R"({"type4": 1.5, "type4Result": 7, "winCount": 3})");
        BossAIHintManager& manager = duel.get<BossAIHintManager>();
        manager.updateEase(first);
        // The second call is the same in all three rounds, yet the expected weights differ, so the
        // first call must have settled them. With a type4 of 1.5 they are three times, once and
        // twice 1500.
        manager.updateEase(300);
        EXPECT_EQ(manager.weightOf(BehaviorType::Random), weight) << first;
        EXPECT_EQ(manager.weightOf(BehaviorType::Mark), 1000);
        EXPECT_EQ(manager.weightOf(BehaviorType::Radius2), 0);
    }
    // A key that TestData doesn't know is refused when it is constructed.
    EXPECT_THROW(TestData(Value::map({{"type18", 1}})), std::invalid_argument);
}

}  // namespace game::match3
