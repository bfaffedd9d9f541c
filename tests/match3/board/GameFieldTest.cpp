/*
 * Checks the field's operations on a board: replacing and removing stones, walking along a line,
 * finding neighbours and clearing barriers. A replaced or changed stone has to be reported in two
 * places, the stone counter and the generators' quota, so the first tests swap in a generator
 * container that writes down each call. The line tests start from a stone and step to the right
 * under a given rule, which is how matches and line bonuses can share one walk. The rules are also
 * tested alone on loose stones.
 */
#include <gmock/gmock.h>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/StoneCounter.h"
#include "match3/generation/GeneratorContainer.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Notes which stones the field returns to the generators' quota (+) and takes from it (-).
class NotingGenerators : public GeneratorContainer {
public:
    // The base class isn't called, so the notes replace the real bookkeeping and the quota stays
    // unchanged.
    void increaseAvailableCounters(const GameStone* stone) override {
        notes += "+" + std::string(stone->ownKind()->name);
    }
    void decreaseAvailableCounters(const GameStone* stone) override {
        notes += "-" + std::string(stone->ownKind()->name);
    }

    std::string notes;
};

// Maps the base type to the noting subclass for the board's injector. The cast in the fixture's
// notes() relies on this mapping.
void useNotingGenerators(context::Injector& injector) {
    injector.map<GeneratorContainer>().toSingleton<NotingGenerators>();
}

class FieldCounters : public testing::Test {
protected:
    // Counts plain reds: no effect, level 1, no mark. The board starts with one.
    int reds() { return board.get<StoneCounter>().stoneNumById(StoneType::RED, StoneEffect::NONE, 1, false); }
    std::string& notes() { return static_cast<NotingGenerators&>(board.get<GeneratorContainer>()).notes; }

    TestBoard board{{"RG#"}, useNotingGenerators};
};

}  // namespace

// The stone is made for 5:5, and the insertion has to correct its position. The old stone goes
// back to the quota before the new one is taken from it, hence the order of the notes.
TEST_F(FieldCounters, followANewStone) {
    GameStone* stone = board.table().createStone(StoneType::BLUE, 5, 5);
    board.field().manualStoneInsert(0, 0, stone);
    EXPECT_EQ(board.rows(), Rows({"BG#"}));
    EXPECT_EQ(stone->posX(), 0);
    EXPECT_EQ(reds(), 0);
    EXPECT_EQ(notes(), "+red-blue");
    EXPECT_EQ(board.field().getCounter()->getValue("stone_count"), 1);
}

// The hole keeps the stone it had, yet the new one gets the position and is counted, which makes
// two reds. Nothing goes back to the quota, as the notes show a single entry.
TEST_F(FieldCounters, followAStoneThatAHoleDoesntTake) {
    GameStone* inHole = board.stone(2, 0);
    GameStone* stone = board.table().createStone(StoneType::RED, 5, 5);
    board.field().manualStoneInsert(2, 0, stone, false);
    EXPECT_EQ(board.stone(2, 0), inHole);
    EXPECT_EQ(stone->posX(), 2);
    EXPECT_EQ(reds(), 2);
    EXPECT_EQ(notes(), "-red");
}

// The update works on the stone in place, so pointers to it stay valid. Kind and mark are copied
// while effect and level stay; with the last argument true, the level is copied as well and goes
// from 3 to 1. Both updates report the old and the new stone, even when blue follows blue.
TEST_F(FieldCounters, followAChangedStone) {
    GameStone like(StoneType::BLUE, 0, 0);
    GameStone* stone = board.stone(0, 0);
    stone->setEffect(StoneEffect::VERTICAL);
    stone->setLevel(3);
    like.mark = true;
    EXPECT_EQ(board.field().manualStoneUpdate(0, 0, &like), stone);
    EXPECT_EQ(stone->ownKind(), StoneType::BLUE);
    EXPECT_EQ(stone->effect(), StoneEffect::VERTICAL);
    EXPECT_EQ(stone->level(), 3);
    EXPECT_TRUE(stone->mark);
    board.field().manualStoneUpdate(0, 0, &like, true);
    EXPECT_EQ(stone->level(), 1);
    EXPECT_EQ(notes(), "+red-blue+blue-blue");
}

// The result is not a list of what has vanished: the living stone is in it but stays on the board,
// since its level isn't 0. A stone that isn't the one lying at its position is dropped from the
// list, unless it is flagged as a duplicate.
TEST(GameField, destroyedStonesLeaveAHole) {
    TestBoard board({"RGB"});
    GameStone* destroyed = board.stone(0, 0);
    GameStone* alive = board.stone(1, 0);
    GameStone elsewhere(StoneType::RED, 2, 0);
    GameStone duplicate(StoneType::RED, 2, 0);
    duplicate.duplicate = true;
    destroyed->setLevel(0);
    const std::vector<GameStone*> stones = {destroyed, alive, &elsewhere, &duplicate};
    EXPECT_THAT(board.field().removeStones(stones), ElementsAre(destroyed, alive, &duplicate));
    EXPECT_EQ(board.rows(), Rows({"-GB"}));
    EXPECT_TRUE(board.stone(0, 0)->afterRemove);
}

class LineWalk : public testing::Test {
protected:
    // A default argument takes no part in deducing a template's type, so Rule needs a default of
    // its own for calls without a rule. The walk looks for the kind of the stone at x, and that
    // stone isn't in the result.
    template <class Rule = decltype(RULE_EQUAL_TYPE)>
    std::vector<GameStone*> walk(TestBoard& board, int x, int count, Rule&& rule = {}) {
        std::vector<GameStone*> found;
        board.field().selectStonesByDirection(Direction::RIGHT, board.stone(x, 0)->countsAs(), x, 0, count, rule,
                                              found);
        return found;
    }
};

// From 0 the count of 2 ends the walk, from 2 the green stone does, and from 4 the edge.
TEST_F(LineWalk, endsAtItsCountAtAnotherKindAndAtTheEdge) {
    TestBoard board({"RRRRG"});
    EXPECT_THAT(walk(board, 0, 2), ElementsAre(board.stone(1, 0), board.stone(2, 0)));
    EXPECT_THAT(walk(board, 2, 9), ElementsAre(board.stone(3, 0)));
    EXPECT_THAT(walk(board, 4, 9), IsEmpty());
    // On a board of 5 the camera is at 2, so that is the one active cell. A walk may start outside
    // the active area, but it ends where the area does.
    board.table().setActiveSize(1, 1);
    EXPECT_THAT(walk(board, 1, 9), ElementsAre(board.stone(2, 0)));
}

// Neither the hole at 1 nor the locked stone at 2 is given, and neither ends the walk, unlike a
// stone of another kind.
TEST_F(LineWalk, stepsOverHolesAndLockedStones) {
    TestBoard board({"RRRRR"});
    board.cell(1, 0)->isNull = true;
    board.stone(2, 0)->lockCombination = true;
    EXPECT_THAT(walk(board, 0, 9, RULE_ANY), ElementsAre(board.stone(3, 0), board.stone(4, 0)));
}

// A bomb at level 1 isn't handed out itself. The caller gets an EMPTY stone at the same position,
// so the line keeps its length.
TEST_F(LineWalk, aStoneThatWaitsToGoOffIsGivenAsAnEmptyOne) {
    TestBoard board({"RR"});
    board.stone(1, 0)->setEffect(StoneEffect::BOMB);
    board.stone(1, 0)->setLevel(1);
    const auto found = walk(board, 0, 9, RULE_ANY);
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0]->ownKind(), StoneType::EMPTY);
    EXPECT_EQ(found[0]->posX(), 1);
}

// With 1 the line ends at the swirl, which is still included. With 2 it passes one swirl and
// reaches all four stones.
TEST_F(LineWalk, swirlsStopALine) {
    TestBoard board({"RGBYG"});
    board.stone(2, 0)->setStoneType(StoneType::SWIRL);
    EXPECT_THAT(walk(board, 0, 9, RULE_LINE_SELECTOR(1)), ElementsAre(board.stone(1, 0), board.stone(2, 0)));
    EXPECT_EQ(walk(board, 0, 9, RULE_LINE_SELECTOR(2)).size(), 4u);
}

// The third argument is the kind being looked for: RULE_EQUAL_TYPE compares the next stone with
// it, and RULE_ANY_TYPE doesn't. Ink on the first stone or level 0 on the next prevents a match.
TEST(DirectionRules, decideWhatMatches) {
    GameStone stone(StoneType::RED, 0, 0);
    GameStone next(StoneType::RED, 1, 0);
    EXPECT_TRUE(RULE_EQUAL_TYPE(&stone, &next, StoneType::RED));
    EXPECT_FALSE(RULE_EQUAL_TYPE(&stone, &next, StoneType::BLUE));
    EXPECT_TRUE(RULE_ANY_TYPE(&stone, &next, StoneType::BLUE));
    stone.inkElementLevel = 2;
    EXPECT_FALSE(RULE_ANY_TYPE(&stone, &next, StoneType::RED));
    stone.inkElementLevel = 0;
    next.setLevel(0);
    EXPECT_FALSE(RULE_EQUAL_TYPE(&stone, &next, StoneType::RED));

    // Craft stones match by level as well as by kind: 2 goes with 2 but not with 1.
    for (GameStone* craft : {&stone, &next}) {
        craft->setStoneType(StoneType::CRAFT);
        craft->setLevel(2);
    }
    EXPECT_TRUE(RULE_EQUAL_TYPE(&stone, &next, StoneType::CRAFT));
    next.setLevel(1);
    EXPECT_FALSE(RULE_EQUAL_TYPE(&stone, &next, StoneType::CRAFT));

    // The first stone is still CRAFT here, and RULE_RANDOM_STONES accepts the pair all the same.
    next.setStoneType(StoneType::RANDOM);
    EXPECT_FALSE(RULE_EQUAL_TYPE(&stone, &next, StoneType::RANDOM));
    EXPECT_TRUE(RULE_RANDOM_STONES(&stone, &next, StoneType::RANDOM));
}

TEST(GameField, nothingIsNearBeyondTheActiveArea) {
    TestBoard board({"RG#", "BYO"});
    GameField& field = board.field();
    // The neighbour on the right is a hole: there is no stone to give, but there is a cell.
    EXPECT_EQ(field.getStoneNear(1, 0, Direction::RIGHT, SelectType::ALL_FIELD), nullptr);
    EXPECT_EQ(field.getCellNear(1, 0, Direction::RIGHT, SelectType::ALL_FIELD), board.cell(2, 0));
    std::vector<GameCell*> around;
    field.selectCellsAround(board.stone(1, 0), around);
    // The order is below, left, right. The side above is off the board and is left out, while the
    // hole counts as a cell.
    EXPECT_THAT(around, ElementsAre(board.cell(1, 1), board.cell(0, 0), board.cell(2, 0)));
    board.table().setActiveSize(1, 1);
    EXPECT_EQ(field.getStoneNear(1, 1, Direction::LEFT, SelectType::ACTIVE_FIELD), nullptr);
    // With ALL_FIELD the position isn't compared with the board's size, so a true answer doesn't
    // mean that a cell exists there.
    EXPECT_TRUE(field.checkStoneInActiveField(99, 99, SelectType::ALL_FIELD));
}

// Ice and the plate go, while the puddle and the chest stay. An untouched cell gets no snapshot,
// so a later restore has nothing to do there.
TEST(GameField, theHandClearsWhatIsInTheWay) {
    TestBoard board({"RGBYO"});
    board.cell(1, 0)->iceLevel = 2;
    board.cell(1, 0)->puddleLevel = 1;
    board.stone(2, 0)->setStoneType(StoneType::PLATE);
    board.stone(3, 0)->setStoneType(StoneType::CHEST);
    board.field().removeBarriers();
    EXPECT_FALSE(board.cell(0, 0)->isSnapshotStashExist());
    EXPECT_EQ(board.cell(1, 0)->iceLevel, 0);
    EXPECT_EQ(board.cell(1, 0)->puddleLevel, 1);
    EXPECT_TRUE(board.stone(2, 0)->ownKind()->regular);
    EXPECT_EQ(board.stone(3, 0)->ownKind(), StoneType::CHEST);
    // The former state is saved under this reason and must be popped with the same word to bring
    // the plate back.
    EXPECT_TRUE(board.cell(2, 0)->snapshotStashPop("cathand"));
    EXPECT_EQ(board.stone(2, 0)->ownKind(), StoneType::PLATE);
}

// A marked vertical stone and an unmarked horizontal one therefore share a key, and with it one
// count.
TEST(StoneCounter, aMarkCountsAsMuchAsTheNextEffect) {
    EXPECT_EQ(StoneCounter::getKey(StoneType::RED, StoneEffect::HORIZONTAL, 2, false),
              StoneCounter::getKey(StoneType::RED, StoneEffect::VERTICAL, 2, true));
    TestBoard board({"RR"});
    auto& counter = board.get<StoneCounter>();
    const GameStone blue(StoneType::BLUE, 0, 0);
    // No blue stone was ever counted, and the count stays at 0 instead of going negative.
    counter.decreaseStoneCounter(&blue);
    EXPECT_EQ(counter.stoneNumById(StoneType::BLUE, nullptr, 1, false), 0);
    EXPECT_EQ(counter.stoneNumById(StoneType::RED, nullptr, 1, false), 2);
}

}  // namespace game::match3
