#include <gmock/gmock.h>

#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterController.h"
#include "match3/commands/LevelHost.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/SharedHold.h"
#include "tests/match3/RunningBoard.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Owns one of each booster, and keeps the server's replies back until the test gives them.
struct SlowServer : LevelHost {
    // One stock serves for all boosters, so setting it to 0 takes them all away at once.
    int boosterStock(std::string_view) const override { return stock; }
    int configuredMoves(std::string_view name) const override { return name == "bonusAskedMoves" ? 3 : 5; }
    void offerBooster(std::string_view name) override { journal.push_back(fmt::format("offer {}", name)); }
    void chargeBooster(std::string_view name, int count, bool delayed, const Answer& answer) override {
        journal.push_back(fmt::format("{} x{}{}", name, count, delayed ? " delayed" : ""));
        waiting.push_back(answer);
    }
    void chargeEffect(std::string_view effect, const Answer& answer) override {
        journal.push_back(fmt::format("perk {}", effect));
        waiting.push_back(answer);
    }
    Hold freezePanels() override { return frozen.take(); }
    // Green is the only stone with a live event, and its 3 is the multiplier that the last test
    // relies on.
    std::vector<EventGoal> eventGoals() const override { return {{"green", 3}}; }

    void reply(const Value& data) {
        // The list is emptied before the answers run. An answer that leads to a new request then
        // adds to a fresh list, which neither disturbs this loop nor gets a reply at once.
        for (const Answer& answer : std::exchange(waiting, {})) {
            answer(data);
        }
    }
    void agree() { reply(Value::map({{"response", Value::map({{"changed", true}})}})); }
    void refuse() { reply(Value::map({{"error", Value::map({{"message", "no"}})}})); }

    int stock = 1;
    std::vector<std::string> journal;
    std::vector<Answer> waiting;
    SharedHold frozen;
};

/// Nothing falls in from above, and nothing matches by itself.
struct BoardWithBoosters : RunningBoard {
    // The host is mapped through the base constructor, because the running board needs it before
    // this body starts.
    BoardWithBoosters()
        : RunningBoard({"RGBY", "GBYO", "BYOR", "YORG"},
                       [](context::Injector& injector) { injector.map<LevelHost>().toSingleton<SlowServer>(); }) {
        get<FieldStates>().setState("playState");
        boosters.setTestBooster({});
        get<AbstractStonePathfinder>().setLock(true);
        for (const char* type :
             {M3GameEvent::APPLY_BOOSTER, M3GameEvent::APPLY_EFFECT, M3GameEvent::CANCEL_EFFECT,
              M3GameEvent::BOOSTER_REFUSED, M3GameEvent::BONUS_MOVES_NULL, BoosterController::APPLY_START_BOOSTERS}) {
            ed.addEventListener(type, events::Listener::closure(
                                          &server, [this](events::Event& event) { heard.push_back(event.type()); }));
        }
    }

    void pick(const char* name, BoughtMoves item = {}) {
        ed.dispatchEvent(BoosterEvent(BoosterEvent::BOOSTER, name, item));
    }
    // The last argument is the name under which the perk is charged, so the journal shows gift and
    // not the name of the booster.
    void pickPerk(const char* name, BoughtMoves item = {}) {
        ed.dispatchEvent(BoosterEvent(BoosterEvent::EFFECT, name, item, "gift"));
    }
    void tap(int x, int y) {
        ed.dispatchEvent(InteractiveStoneMouseEvent(InteractiveStoneMouseEvent::RAW_CLICK, {}, cell(x, y)));
    }
    // Three things can hold the board: a booster in use, a lock on the input and frozen panels.
    // All must be gone before play goes on.
    bool isFree() {
        return !boosters.isHandler() && !get<InteractionController>().isLocked() && !server.frozen.isHeld();
    }
    int collected() {
        int sum = 0;
        for (const char* kind : {"red", "green", "blue", "yellow", "orange"}) {
            sum += counter().getValue(kind);
        }
        return sum;
    }

    // These references are bound after the base has built the board and before the constructor's
    // body uses them.
    events::EventDispatcher& ed = get<events::EventDispatcher>();
    BoosterController& boosters = get<BoosterController>();
    // The cast is valid because the constructor maps LevelHost to SlowServer.
    SlowServer& server = static_cast<SlowServer&>(get<LevelHost>());
    std::vector<std::string> heard;
};

class BoosterControllerTest : public testing::Test {
protected:
    // Declared before the board, so that it already collects log lines while the board is built
    // and still stands while the board is torn down.
    test::LogLines log;
    BoardWithBoosters board;
};

TEST(BoosterHandlersTest, eachHitsItsStonesOnlyAfterTheServerHasAgreedAndCostsNoMove) {
    const struct {
        const char* booster;
        std::vector<Position> taps;
        // On the board of 4 by 4, the 7 of the paw equals a row and a column through the tapped
        // cell, 4 + 4 - 1, and the 16 of the super blast is the whole board.
        int collected;
    } cases[] = {
        {"wand", {{1, 0}}, 1},         {"paw", {{1, 0}}, 7},
        {"lollipop", {{3, 0}}, 4},     {"move", {{0, 0}, {0, 0}, {3, 3}}, 3},  // this makes three greens in the top row
        {"effectSuper_super", {}, 16},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.booster);
        BoardWithBoosters board;
        // Only the swap, the one case with several taps, needs the extra green; for the others
        // this cell is blue anyway.
        board.stone(2, 0)->setStoneType(test.taps.size() > 1 ? StoneType::GREEN : StoneType::BLUE);
        board.pick(test.booster);
        for (const Position cell : test.taps) {
            board.tap(cell.x, cell.y);
        }
        // Time passes without a reply, and still nothing may be collected. The input stays locked
        // meanwhile, so the player cannot change the board under the waiting booster.
        board.play(100);
        EXPECT_EQ(board.collected(), 0);
        EXPECT_TRUE(board.get<InteractionController>().isLocked());
        EXPECT_THAT(board.server.journal, ElementsAre(fmt::format("{} x1", test.booster)));

        board.server.agree();
        board.settle();
        EXPECT_EQ(board.collected(), test.collected);
        // A booster is counted under its own name and not as a move.
        EXPECT_EQ(board.counter().getValue("move_count"), 0);
        EXPECT_EQ(board.counter().getValue(test.booster), 1);
        EXPECT_TRUE(board.isFree());
    }
}

TEST_F(BoosterControllerTest, theBlastOfTheWholeBoardHitsEachCellOnceAndCountsNoStoneOfItsOwn) {
    const std::vector<GameCell*> cells = board.table().selectCells([](const GameCell*) { return true; });
    for (GameCell* cell : cells) {
        // Three layers allow a repeated hit to show: a cell struck once keeps 2, one struck twice
        // would fall to 1.
        cell->iceLevel = 3;
    }
    board.stone(0, 0)->setStoneType(StoneType::PLATE);
    board.stone(3, 3)->setStoneType(StoneType::PLATE);
    // This plate needs two hits, the other just one. A count of 1 therefore shows that the blast
    // did not strike this one a second time.
    board.stone(3, 3)->setLevel(2);
    board.pickPerk("effectSuper_super");
    board.server.agree();
    board.settle();
    EXPECT_EQ(board.counter().getValue("plate"), 1);
    EXPECT_THAT(cells, testing::Each(testing::Field(&GameCell::iceLevel, testing::Ge(2))));
}

TEST_F(BoosterControllerTest, theSwapPicksUpOnlyWhatNothingHolds) {
    board.stone(0, 0)->netLevel = 1;
    board.stone(1, 0)->amberLevel = 1;
    board.stone(2, 0)->sandLevel = 1;
    board.stone(3, 0)->inkElementLevel = 1;
    board.stone(0, 1)->allowedMove = false;
    board.pick("move");
    // The last cell, (2, 2), is free and is the first to be picked up. Had one of the five before
    // it been accepted, this tap would have completed a swap and reached the journal.
    for (const Position held : {Position{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 1}, {2, 2}}) {
        board.tap(held.x, held.y);
    }
    EXPECT_THAT(board.server.journal, IsEmpty());
    // The second free stone completes the pair, and the charge goes out.
    board.tap(3, 3);
    board.play(10);
    EXPECT_THAT(board.server.journal, ElementsAre("move x1"));
}

TEST_F(BoosterControllerTest, theSwapIsNotSpentOnTwoStonesThatAreAlike) {
    board.stone(0, 0)->setStoneType(StoneType::GREEN);
    board.stone(2, 2)->setStoneType(StoneType::GREEN);
    board.pick("move");
    board.tap(0, 0);
    board.tap(2, 2);
    EXPECT_THAT(board.server.journal, IsEmpty());
    // The effect makes the two greens different. The first stone is still picked up, so one more
    // tap on the second is enough.
    board.stone(2, 2)->setEffect(StoneEffect::BOMB);
    board.tap(2, 2);
    board.play(10);
    EXPECT_THAT(board.server.journal, ElementsAre("move x1"));
}

TEST_F(BoosterControllerTest, theWandHitsDeepSandTwice) {
    // Two layers of sand would outlast a single hit; one charge of the wand has to clear both.
    board.stone(1, 3)->sandLevel = 2;
    board.pick("wand");
    board.tap(1, 3);
    board.server.agree();
    board.settle();
    EXPECT_EQ(board.stone(1, 3)->sandLevel, 0);
}

TEST_F(BoosterControllerTest, theWandIsNotSpentOnAnEmptyCellUnlessIceLiesThere) {
    board.stone(0, 0)->setStoneType(StoneType::EMPTY);
    board.stone(1, 0)->setStoneType(StoneType::EMPTY);
    board.cell(1, 0)->iceLevel = 1;
    board.pick("wand");
    board.tap(0, 0);
    EXPECT_THAT(board.server.journal, IsEmpty());
    // The refused tap left the wand waiting, so it needs no second pick. The ice alone makes this
    // empty cell a target.
    board.tap(1, 0);
    EXPECT_THAT(board.server.journal, ElementsAre("wand x1"));
    board.server.agree();
    board.settle();
    EXPECT_EQ(board.cell(1, 0)->iceLevel, 0);
}

TEST_F(BoosterControllerTest, aTapThatIsNoTargetLeavesTheBoosterWaiting) {
    board.stone(0, 0)->amberLevel = 1;
    board.pick("lollipop");
    board.tap(0, 0);
    // This place lies outside the board of 4 by 4. The record below ends without an entry for it,
    // while the tap on the covered stone is kept.
    board.tap(9, 9);
    EXPECT_TRUE(board.boosters.isHandler());
    EXPECT_THAT(board.server.journal, IsEmpty());
    EXPECT_THAT(board.get<ReplayRecorder>().record(), testing::EndsWith(";3,4,0,0;4,0,0,0,0"));
}

TEST_F(BoosterControllerTest, aSecondRequestReleasesTheBoosterUnlessItIsWithTheServer) {
    board.pick("wand");
    // The second pick only puts the wand away; the paw does not take its place, and the board is
    // free.
    board.pick("paw");
    EXPECT_TRUE(board.isFree());

    board.pickPerk("effectWand");
    // This tap sends the request. From here on cancelUseBooster() has no effect, because the
    // server may already have charged, and the use is completed when it agrees.
    board.tap(0, 0);
    board.boosters.cancelUseBooster();
    EXPECT_THAT(board.heard, IsEmpty());
    board.server.agree();
    EXPECT_THAT(board.heard, ElementsAre(M3GameEvent::APPLY_EFFECT));
}

TEST_F(BoosterControllerTest, whatCannotBeUsedNeverCapturesTheBoard) {
    // Each request here fails for another reason: an unknown name, an empty stock and a locked
    // board. An empty stock makes the wand an offer to buy, whereas the moves are answered with an
    // event.
    board.pick("bonus_moves_wand");
    EXPECT_THAT(log.takeErrors(), HasSubstr("unknown booster"));
    board.server.stock = 0;
    board.pick("wand");
    board.pick("bonusMoves", {5});
    board.server.stock = 1;
    board.get<InteractionController>().lock();
    board.pick("paw");
    // On the locked board the perk is cancelled with an event, while the paw before it is dropped
    // silently.
    board.pickPerk("effectPaw");
    board.get<InteractionController>().unlock();

    EXPECT_THAT(board.server.journal, ElementsAre("offer wand"));
    EXPECT_THAT(board.heard, ElementsAre(M3GameEvent::BONUS_MOVES_NULL, M3GameEvent::CANCEL_EFFECT));
    // Entries of the record are set apart by semicolons, so none at all means that no request was
    // recorded.
    EXPECT_THAT(board.get<ReplayRecorder>().record(), testing::Not(HasSubstr(";")));
    EXPECT_TRUE(board.isFree());
}

TEST_F(BoosterControllerTest, aRefusedOrCancelledUseLeavesTheBoardAsItWas) {
    const Rows before = board.rows();
    board.pick("wand");
    board.tap(0, 0);
    board.server.refuse();
    EXPECT_TRUE(board.isFree());
    board.pickPerk("effectSuper_super");
    board.server.refuse();
    // The booster answers a refusal with one event, the perk with two: its cancelling comes before
    // the refusal.
    EXPECT_THAT(board.heard,
                ElementsAre(M3GameEvent::BOOSTER_REFUSED, M3GameEvent::CANCEL_EFFECT, M3GameEvent::BOOSTER_REFUSED));
    EXPECT_THAT(log.takeErrors(), HasSubstr("[apply] network error cancelled: no"));

    board.pick("wand");
    board.tap(0, 0);
    // The request is already with the server, and its answer is still waiting when the next
    // booster is picked.
    board.boosters.useCancel();
    board.pick("paw");
    board.server.agree();  // the late answer belongs to the wand
    board.boosters.useCancel();
    // Enough time passes for a stray effect of the late answer to show; the rows must still equal
    // those from the start.
    board.play(200);
    EXPECT_EQ(board.rows(), before);
    EXPECT_TRUE(board.isFree());
}

TEST(BoosterHandlersTest, movesComeFromTheItemOrElseFromTheConfiguration) {
    const struct {
        const char* booster;
        BoughtMoves item;
        const char* charged;
        int moves;
        const char* recorded;
    } cases[] = {
        {"bonusMoves", {7}, "bonusMoves x7", 7, ";3,5,7,0,0"},
        {"bonusMoves", {}, "bonusMoves x5", 5, ";3,5,5,0,0"},
        {"bonusAskedMoves", {{}, true}, "bonusAskedMoves x1", 3, ";3,7,0,0"},
        {"effectMoves", {2}, "perk gift", 2, ";8,2,0,0"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.charged);
        BoardWithBoosters board;
        // The second row then reads green, blue, green, with a green above the blue.
        board.stone(2, 1)->setStoneType(StoneType::GREEN);  // so that there is a move
        // The game is over and the input locked, as when a player buys moves after the last one.
        // Unlike the other boosters, these must work in that state and reopen the game.
        board.field().gameEnded = true;
        board.get<InteractionController>().lock();
        std::string_view(test.booster) == "effectMoves" ? board.pickPerk(test.booster, test.item)
                                                        : board.pick(test.booster, test.item);
        board.server.agree();
        board.settle();
        EXPECT_THAT(board.server.journal, ElementsAre(test.charged));
        // The level starts with 10 moves, so an item of 7 makes 17.
        EXPECT_EQ(board.counter().getValue("has_moves"), 10 + test.moves);
        EXPECT_THAT(board.get<ReplayRecorder>().record(), testing::EndsWith(test.recorded));
        EXPECT_FALSE(board.field().gameEnded);
        EXPECT_TRUE(board.isFree());
    }
}

TEST_F(BoosterControllerTest, aSquareBombExplodesOrWithoutTargetsFreesTheBoard) {
    board.pickPerk("effectSquare_bomb");
    board.server.agree();
    board.settle();
    // Only a lower bound is checked, since the number of stones depends on where the bomb lands.
    EXPECT_GT(board.collected(), 2);
    EXPECT_TRUE(board.isFree());

    // The super blast clears the board and nothing falls in, so the next bomb finds no target. It
    // must then free the board at once, without starting a cycle and without settle().
    board.pickPerk("effectSuper_super");
    board.server.agree();
    board.settle();
    board.pickPerk("effectSquare_bomb");
    board.server.agree();
    EXPECT_FALSE(board.timeline().cycleStarted());
    EXPECT_TRUE(board.isFree());
}

TEST_F(BoosterControllerTest, onlyBoughtStartBoostersAreWrittenOffAndThePanelsThawAfterwards) {
    // The middle booster was earned by a video and must not be charged. Of the charged ones, all
    // but the last are marked as delayed.
    board.get<FieldBuilderDO>().selectedStartBoosters = {"makeSuper", "makeLine_video", "makeBomb"};
    board.boosters.useStartBoosters();
    EXPECT_THAT(board.server.journal, ElementsAre("makeSuper x1 delayed", "makeBomb x1"));
    EXPECT_TRUE(board.server.frozen.isHeld());
    // The boosters are announced only after the replies, and the panels stay frozen until then.
    EXPECT_THAT(board.heard, IsEmpty());

    board.server.agree();
    EXPECT_THAT(board.heard, ElementsAre(BoosterController::APPLY_START_BOOSTERS));
    EXPECT_EQ(board.counter().getValue("makeBomb"), 1);
    EXPECT_TRUE(board.isFree());
}

TEST_F(BoosterControllerTest, whatAMatchCollectsForALiveEventIsShownMultiplied) {
    struct Points : Object {
        // Anything other than green adds 1000, so a wrong key cannot go unnoticed in the sum.
        void show(const ShowEventGoalScoreAction& action) { sum += action.key == "green" ? action.count : 1000; }
        int sum = 0;
    };
    const auto points = make<Points>();
    board.get<BoardViews>().add(points.get(), &Points::show);
    board.stone(2, 0)->setStoneType(StoneType::GREEN);
    // Moving the green from (0, 1) up completes three greens in the top row; each counts 3, which
    // makes the 9 below.
    board.swap(0, 1, Direction::TOP);
    board.settle();
    EXPECT_EQ(points->sum, 9);
}

}  // namespace

}  // namespace game::match3
