/*
 * Checks that what a board shows agrees with the state of its stones once it has come to rest. One
 * helper names the first difference between a stone and its wrapper; another runs it over the
 * table and then searches the layers for children that belong to no stone. Some tests deal a small
 * board, step the player through time and look at the views directly or through these helpers. The
 * others play whole levels and compare after every move that has settled, so a view that was left
 * behind or not updated shows up soon after it went wrong.
 */
#include "board_view/effects/EffectAnimation.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/ViewActions.h"
#include "tests/board_view/stones/StonesTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleBatches.h"

namespace game::board_view {
namespace {

using match3::GameStone;
using match3::LevelPlayer;
using match3::StoneType;
using testing::IsEmpty;

/// How the view of a resting stone differs from the stone; empty if it doesn't.
std::string_view faultOf(const GameStone& stone, const StoneLayer& stones, bool isInView) {
    // The checks below read the wrapper's view without asking again, so a missing wrapper or view
    // has to end the function here.
    const StoneWrapper* const wrapper = stones.getStoneWrapper(&stone);
    if (!wrapper || !wrapper->view()) {
        return "has no view";
    }
    const Point cell = CellsLayer::getPoint(stone.posX(), stone.posY());
    for (const Blocker kind : BLOCKERS) {
        const StoneBlockerGfx* const blocker = wrapper->getBlocker(kind);
        const int level = getBlockerLevel(stone, kind);
        // Both the recorded level and the existence of a view must agree with the stone. A stone
        // with net level 0 fails if its net still hangs there, and one with level 2 fails if the
        // net has no view.
        if (wrapper->getBlockerLevel(kind) != level || (blocker != nullptr) != (level > 0)) {
            return "has other blockers";
        }
        // A blocker has its own position apart from the wrapper's, so it can stay behind when the
        // stone moves. Outside the active area it may be invisible, but it must still be on the
        // right cell.
        if (blocker && (Point{blocker->x(), blocker->y()} != cell || (isInView && !blocker->visible()))) {
            return "isn't under its blocker";
        }
    }
    // Ice cream may rest in the top layer as well as in its default one. This excuses it from the
    // layer check alone; the other checks still hold for it.
    const bool isHopping =
        stone.effect() == match3::StoneEffect::ICE_CREAM && wrapper->parent() == stones.topLayer.get();
    // The conditions are all evaluated when the array is built, before any is looked at, so none
    // of them can rely on an earlier one to guard it. The level isn't compared for MOTION stones.
    const std::pair<bool, std::string_view> checks[] = {
        {wrapper->stoneType() == stone.countsAs() && wrapper->stoneEffect() == stone.effect(), "is of another kind"},
        {wrapper->view()->level() == stone.getLevel() || stone.ownKind() == match3::StoneType::MOTION,
         "has another level"},
        {wrapper->position() == cell && !wrapper->currentAnimator(), "isn't on its cell"},
        {wrapper->scaleX() == 1 && wrapper->scaleY() == 1 && wrapper->rotation() == 0, "is out of shape"},
        {!isInView || (wrapper->visible() && wrapper->alpha() == 1 && !wrapper->clipRect()), "is hidden"},
        {isHopping || wrapper->parent() == &stones.getDefaultLayer(wrapper->defaultLayer()), "is in another layer"},
    };
    // The first failed check gives the message, so the order of the array sets the priority. A
    // stone that is both of the wrong kind and rotated is reported as being of another kind.
    const auto* const failed = std::ranges::find(checks, false, &std::pair<bool, std::string_view>::first);
    return failed != std::end(checks) ? failed->second : "";
}

/// All differences between a settled board and what its views show.
std::vector<std::string> faultsOf(const match3::FieldTable& table, const StoneLayer& stones) {
    std::vector<std::string> faults;
    // Collects the wrappers and blockers that have a right to be in a layer. Whatever the layers
    // hold beyond these is reported as left over.
    std::set<const display::DisplayObject*> expected;
    for (const GameStone* stone : table.selectStones(nullptr)) {
        // A stone that counts as empty adds nothing to the expected objects. If its wrapper is
        // still in one of the searched layers, it is therefore reported below as left there.
        if (stone->countsAs() == StoneType::EMPTY) {
            continue;
        }
        const bool isInView = table.activeArea().contains(stone->posX(), stone->posY());
        if (const std::string_view fault = faultOf(*stone, stones, isInView); !fault.empty()) {
            faults.push_back(fmt::format("{} {}", stone->debugInfoString(), fault));
        }
        // The wrapper is expected even if it has just been found faulty, so that one mistake isn't
        // reported a second time as a leftover.
        if (const StoneWrapper* const wrapper = stones.getStoneWrapper(stone)) {
            expected.insert(wrapper);
            for (const Blocker kind : BLOCKERS) {
                // For a kind the stone doesn't have, this inserts null, which matches no child.
                expected.insert(wrapper->getBlocker(kind));
            }
        }
    }
    // The shuffle layer isn't reached by the loop over the sub-layers, so it is added by hand. On
    // a settled board, stones and effect clips must both have left it.
    std::vector<const display::BaseLayer*> layers{stones.shuffleLayer.get()};
    // Goes through the values from 0 to Top, so a sub-layer with a value above Top would not be
    // searched.
    for (int layer = 0; layer <= static_cast<int>(StoneSubLayer::Top); ++layer) {
        layers.push_back(&stones.getDefaultLayer(static_cast<StoneSubLayer>(layer)));
    }
    for (const display::BaseLayer* layer : layers) {
        for (int i = 0; i < layer->numChildren(); ++i) {
            if (const display::DisplayObject* const child = layer->getChildAt(i); !expected.contains(child)) {
                // A layer may also hold blockers or effects. The cast gives null for these, and
                // the message falls back to the class name.
                const auto* const wrapper = dynamic_cast<const StoneWrapper*>(child);
                faults.push_back(fmt::format("{} is left in {}",
                                             wrapper ? wrapper->stone().debugInfoString() : child->className(),
                                             layer->name()));
            }
        }
    }
    return faults;
}

using StoneLayerTest = StonesTest;

// Both cells are dealt empty and one gets sand before the board is shown. The columns -1 and 2 lie
// just outside the board and must give null instead of a neighbour's wrapper.
TEST_F(StoneLayerTest, anEmptyCellHasAWrapperOnlyForItsBlockers) {
    deal({"--"}, [&] { stone(1, 0).sandLevel = 1; });
    EXPECT_EQ(wrapperAt(0, 0), nullptr);
    EXPECT_NE(wrapperAt(1, 0), nullptr);
    EXPECT_EQ(wrapperAt(-1, 0), nullptr);
    EXPECT_EQ(wrapperAt(2, 0), nullptr);
}

TEST_F(StoneLayerTest, atTheCamerasEdgeOnlyStonesOverTheMasksFade) {
    deal({"RGB"}, [&] {
        stone(0, 0).netLevel = 1;
        stone(1, 0).setStoneType(StoneType::RUNE_EYE);
        stone(2, 0).setEffect(match3::StoneEffect::CLIMB);
    });
    // The climbing stone lives in the lever layer and the others don't, so both layers have to be
    // told about each cell. The alphas come back in the order of the columns.
    const auto clip = [&](bool visible) {
        for (int x = 0; x < 3; ++x) {
            dynamic_cast<IAlphaClipLayer&>(*stones->leverLayer).updateAlphaClipping(x, 0, visible, 0.5F);
            stones->updateAlphaClipping(x, 0, visible, 0.5F);
        }
        return std::array{wrapperAt(0, 0)->alpha(), wrapperAt(1, 0)->alpha(), wrapperAt(2, 0)->alpha()};
    };
    EXPECT_THAT(clip(true), testing::ElementsAre(1, 0.5F, 0.5F));
    // Clipping with false gives the rune eye its full alpha back. The plain stone is made
    // invisible instead, together with its net, which is a separate object.
    EXPECT_EQ(clip(false)[1], 1);
    EXPECT_FALSE(wrapperAt(0, 0)->visible());
    EXPECT_FALSE(wrapperAt(0, 0)->getBlocker(Blocker::Net)->visible());
}

TEST_F(StoneLayerTest, shuffledStonesWhirlAroundTheMiddleAndComeHomeInTheirNewColours) {
    // Each column alternates two colours and the columns beside it hold the other two, so no swap
    // of neighbours can bring three of a kind into a line.
    deal({"RGBYRG", "BYRGBY", "RGBYRG", "BYRGBY", "RGBYRG", "BYRGBY"});
    const match3::Rows before = board->rows();
    board->timeline().tutorial = false;
    board->timeline().startCycle(match3::CycleMode::BOOSTER);
    // This stops in the middle of the whirl: the rows have changed already, while the wrappers are
    // still small and away from their cells.
    player.seconds(1.65);
    ASSERT_NE(board->rows(), before);
    EXPECT_THAT(heard(), testing::Contains("shuffle"));
    // The layer holds the 36 stones of the 6 by 6 board between two clips. Children are drawn in
    // order, so the clip at index 0 lies beneath the stones and the one at 37 covers them.
    ASSERT_EQ(stones->shuffleLayer->numChildren(), 36 + 2);
    // Gives an empty text if the child is no effect or isn't at the middle of the board, which is
    // 6 * 64 / 2 = 192 on both axes.
    const auto clipAt = [&](int index) {
        const auto* const clip = dynamic_cast<EffectAnimation*>(stones->shuffleLayer->getChildAt(index));
        return clip && clip->position() == Point{192, 192} ? clip->id() : "";
    };
    EXPECT_EQ(clipAt(0), "ShuffleBottomAnimation");
    EXPECT_EQ(clipAt(37), "ShuffleTopAnimation");
    for (const GameStone* each : board->table().selectStones(nullptr)) {
        EXPECT_NEAR(Point::distance(stones->getPoint(*each), {192, 192}), 50, 15);
        EXPECT_FLOAT_EQ(stones->getStoneWrapper(each)->scale(), 0.8F);
    }
    // The first stone growing beyond 0.8 marks the start of the way home. The clip on top must
    // still be there at that moment.
    ASSERT_TRUE(player.waitFor([&] { return stones->getStoneWrapper(&stone(0, 0))->scale() > 0.8F; }, 1));
    EXPECT_EQ(clipAt(37), "ShuffleTopAnimation") << "it hides them while they change";
    player.seconds(0.8);
    EXPECT_THAT(faultsOf(board->table(), *stones), IsEmpty());
}

TEST_F(StoneLayerTest, noCoverIsLeftOfThoseThatACameraDestroysBeforeItMovesOn) {
    // The board is built here without deal, because the level needs its cameras and requirements
    // before the field is made. The member stones isn't set by this, so the layer is fetched from
    // the board at the end.
    board.emplace(std::vector<std::string_view>{"RGBYRGBYR"}, [](context::Injector& injector) {
        match3::FieldBuilderDO& level = *injector.get<match3::FieldBuilderDO>();
        level.cameras.list = {{.posX = 1, .destroyBlockers = true}, {.posX = 7}};
        level.requirements = match3::parseRequirements({Value::map({{"type", "ice"}, {"count", 9}})});
    });
    // With an active width of 3, the camera at 1 takes in the cells 0 to 2, which get the blockers
    // and the plate below. The ice on cell 8 belongs to the camera at 7.
    board->field().setActiveSize(3, 1);
    board->get<match3::CameraController>().selectStartCamera();
    board->cell(8, 0)->iceLevel = 1;
    stone(0, 0).amberLevel = 4;
    stone(1, 0).netLevel = 2;
    stone(1, 0).sandLevel = 2;
    stone(2, 0).setStoneType(StoneType::PLATE);
    stone(2, 0).setLevel(3);
    // Shown after the blockers are set, so that they have views which can be left behind.
    show(*board);
    board->timeline().startCycle(match3::CycleMode::BOOSTER);
    ASSERT_TRUE(player.waitFor([&] { return !board->timeline().cycleStarted(); }, 10));
    // The plate had replaced the blue stone of cell 2, so that cell is now empty, while the stones
    // under amber, net and sand have survived.
    ASSERT_EQ(board->rows(), match3::Rows{"RG-YRGBYR"});
    EXPECT_THAT(faultsOf(board->table(), board->get<StoneLayer>()), IsEmpty());
}

TEST_F(StoneLayerTest, aLevelCanEndWhileItsStonesMove) {
    // Counted before there is a board. Any surplus after the board is gone is an animation that
    // outlived it.
    const int others = scenery->juggler.activeCount();
    // The times cut the same move off at different points. Each round needs a new board, since the
    // last one was destroyed.
    for (const double seconds : {0.1, 0.35, 0.55, 0.7}) {
        deal({"YBYB", "RGRR"});
        // The swap turns the lower row from RGRR into GRRR. The three red stones match, and the
        // stone above the one at column 2 has to fall. A strong reference here would keep its
        // wrapper alive and spoil the check for expiry.
        const Weak<StoneWrapper> falling = wrapperAt(2, 0);
        board->swap(0, 1, match3::Direction::RIGHT);
        player.seconds(seconds);
        board.reset();
        EXPECT_EQ(scenery->juggler.activeCount(), others) << seconds;
        player.seconds(0.5);
        EXPECT_TRUE(falling.expired()) << seconds;
    }
}

class StonesOfALevel : public BoardViewTest, public testing::WithParamInterface<match3::SampleBatch> {
protected:
    /// Time runs five times as fast as in the game, which makes the steps between two frames long.
    StonesOfALevel() { scenery->globalTimeScale = 5; }

    void playAndCompare(const match3::DataSources& data, int moves = ALL_MOVES);

    // An upper limit; a level that ends earlier stops the play sooner.
    static constexpr int ALL_MOVES = 60;
};

// A failed ASSERT leaves just this function, so the callers go on with their next level.
void StonesOfALevel::playAndCompare(const match3::DataSources& data, int moves) {
    match3::TestLevel level(data);
    show(level);
    const auto mover = make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, 1U);
    mover->start();
    const auto isOver = [&] { return level.field().isLevelEnd() != match3::LevelStatus::PLAYING; };
    // Asks for both conditions, because the field can be inactive when no cycle is running, and
    // comparing then could catch views on their way.
    const auto isSettled = [&] { return level.field().active && !level.get<match3::GameTimeline>().cycleStarted(); };
    while (mover->movesMade < moves) {
        ASSERT_TRUE(player.waitFor([&] { return isSettled() || isOver(); }, 30));
        // The wait also ends when the level is over. If the board hasn't settled by then, there is
        // no resting state to compare.
        if (!isSettled()) {
            break;
        }
        // The last bounces and the remains of blockers are shown for a moment after the rules are done.
        std::vector<std::string> faults;
        // Each try replaces the list, and the wait ends early once it is empty. Its result isn't
        // needed: if time runs out, the assertion prints the faults of the last try.
        player.waitFor([&] { return (faults = faultsOf(level.table(), level.get<StoneLayer>())).empty(); }, 0.3);
        ASSERT_THAT(faults, IsEmpty()) << "after move " << mover->movesMade;
        mover->move();
    }
    // Without this, a level that is over before its first move would pass with next to nothing
    // compared.
    EXPECT_GT(mover->movesMade, 0);
}

TEST_P(StonesOfALevel, areSeenAsTheyAreWheneverTheBoardHasSettled) {
    match3::forEachSample(GetParam(), [&](const std::filesystem::path& file) {
        // After ten moves, all mechanics that spread or move have had their turn. Only a camera may take longer.
        const match3::DataSources data = match3::readLevel(file);
        // A level with a camera gets up to 60 moves even if it isn't one of those played in full.
        playAndCompare(data, match3::isPlayedInFull(file) || !data.cameras.list.empty() ? ALL_MOVES : 10);
    });
}

INSTANTIATE_TEST_SUITE_P(Samples, StonesOfALevel, match3::sampleBatches());

/// No sample level has these directions. The stones fall through the hole in the middle.
TEST_F(StonesOfALevel, areSeenAsTheyAreAlsoWhereTheyFallSidewaysOrUp) {
    // A plain TEST_F has no parameter, so GetParam must not be called here even though the fixture
    // offers it.
    constexpr int SIZE = 7;
    for (const std::string_view direction : {"left", "right", "top"}) {
        SCOPED_TRACE(direction);
        std::vector<std::string> cells;
        for (int i = 0; i < SIZE * SIZE; ++i) {
            const int x = i % SIZE;
            const int y = i / SIZE;
            // Stones enter at the side they fall away from: column 0 for right, column 6 for left
            // and row 6 for top.
            const bool isSource = direction == "right" ? x == 0 : (direction == "left" ? x : y) == SIZE - 1;
            // The doubled braces come out of the format as single ones. Index 49 / 2 = 24 is
            // column 3, row 3, the middle of the board; it is no source in any of the directions.
            cells.push_back(fmt::format(R"({{"x": {}, "y": {}, "cfg": {{"direction": "{}"{}}}}})", x, y, direction,
                                        isSource               ? R"(, "dropArrow": "regular")"
                                        : i == SIZE * SIZE / 2 ? R"(, "unused": 1)"
                                                               : ""));
        }
        match3::DataSources data;
        // The four colours share the 100 percent evenly. A goal of 999 red stones on 49 cells
        // keeps a win from cutting the play short.
        data.parseData(fmt::format(
            R"({{"schema": {{"width": 7, "height": 7, "activeWidth": 7, "activeHeight": 7, "cells": [{}]}},
                "balance": {{"stones": [{{"type": "red", "percent": 25, "onStart": true}},
                                        {{"type": "blue", "percent": 25, "onStart": true}},
                                        {{"type": "green", "percent": 25, "onStart": true}},
                                        {{"type": "yellow", "percent": 25, "onStart": true}}]}},
                "requirements": [{{"type": "moves", "count": 8}}, {{"type": "stone", "stone": "red", "count": 999}}]}})",
            fmt::join(cells, ",")));
        playAndCompare(data);
    }
}

}  // namespace
}  // namespace game::board_view
