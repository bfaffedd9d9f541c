/*
 * Runs boards of one row and samples which stones move by themselves at chosen times. Each test
 * prepares its stones first, then shows the board and advances the player, because the animations
 * depend on passed time. The columns that play are found by a part of the animation's name, which
 * lets one helper serve several kinds of stones.
 */
#include <gmock/gmock.h>

#include "board_view/cells/Cell.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/gfx/ArmatureGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/CellColor.h"
#include "match3/states/FieldStates.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

using match3::StoneEffect;
using match3::StoneType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

/// A base class of the fixture, so that the screen outlives the board.
struct WithLevelScreen {
    struct : IGameFieldUI {
        bool isGameActive() const override { return isActive; }
        bool isActive = true;
    } screen;
};

// Bases are destroyed in reverse order, so WithLevelScreen has to stay in front of EffectsTest.
class IdleAnimationsTest : protected WithLevelScreen, public EffectsTest {
protected:
    IdleAnimationsTest() : EffectsTest({"RGBY"}) {}

    StoneWrapper& wrapperAt(int x) { return *board.get<StoneLayer>().getStoneWrapper(board.stone(x, 0)); }
    /// The columns whose stones play an animation with this in its name.
    std::vector<int> playing(std::string_view name) {
        std::vector<int> columns;
        for (int x = 0; x < 4; ++x) {
            // The cast is unchecked and relies on every stone of these boards having an armature
            // as its view.
            const ArmaturePoolObject& figure = static_cast<ArmatureGfx*>(wrapperAt(x).view())->armatureObj();
            if (figure.isPlaying() && figure.animationName().find(name) != std::string::npos) {
                columns.push_back(x);
            }
        }
        return columns;
    }
};

}  // namespace

TEST_F(IdleAnimationsTest, piecesOfAKindTakeTurnsWithAPauseAfterEachPass) {
    for (int x = 0; x < 4; ++x) {
        board.stone(x, 0)->setEffect(StoneEffect::SQUARE);
    }
    // A stone that is locked against falling gets no turn, which leaves columns 0 to 2.
    board.stone(3, 0)->lockFall = true;
    begin();
    // This is a copy of the generator's state. The last line draws one number from each, and they
    // are equal only if the idle animations have taken none from the generator of the rules.
    match3::MathRandomStone before = board.get<match3::RandomGenerator>().seedRandom;
    tell(match3::ToggleHintsLayerAction{false});
    player.seconds(0.2);
    std::vector<int> turns;
    for (int turn = 0; turn < 5; ++turn) {
        player.seconds(4.01);
        const std::vector<int> columns = playing("_active");
        // -1 stands for a sample in which no stone plays, or more than one.
        turns.push_back(columns.size() == 1 ? columns.front() : -1);
    }
    // The order within a pass is left open. Three samples cover the three stones, the fourth falls
    // into the pause and the fifth into the next pass.
    EXPECT_THAT(std::span(turns).first(3), UnorderedElementsAre(0, 1, 2));
    EXPECT_EQ(turns[3], -1);
    EXPECT_NE(turns[4], -1);
    EXPECT_EQ(board.get<match3::RandomGenerator>().nextDouble(), before.nextDouble());
}

TEST_F(IdleAnimationsTest, aGhostMakesFacesSilentlyWhileThePlayerIsAway) {
    board.stone(1, 0)->setStoneType(StoneType::GHOST);
    // The board is shown with the fixture's own screen, so that the test can switch isActive
    // later.
    show(board.get<context::Injector>(), screen);
    player.seconds(3.2);
    EXPECT_THAT(heard(), ElementsAre(testing::StartsWith("ghost_idle")));
    screen.isActive = false;
    player.seconds(6);
    EXPECT_THAT(playing("Active"), ElementsAre(1));
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(IdleAnimationsTest, hintSwitchesPostponeOnlySomeKinds) {
    board.stone(0, 0)->setEffect(StoneEffect::SUPER);
    board.stone(1, 0)->setStoneType(StoneType::GHOST);
    begin();
    player.seconds(2);
    // The switch comes after 2 seconds. The ghost still plays at 3.2 seconds from the start, while
    // the SUPER stone plays at 5.2, which is 3.2 seconds after the switch.
    tell(match3::RestartFieldAnimationsAction{});
    player.seconds(1.2);
    EXPECT_THAT(playing("Active"), ElementsAre(1));
    player.seconds(2);
    EXPECT_THAT(playing("Active"), ElementsAre(0));
}

TEST_F(IdleAnimationsTest, anIceCreamPlaysOverTheOtherStonesAndGoesBack) {
    board.stone(0, 0)->setEffect(StoneEffect::ICE_CREAM);
    begin();
    player.seconds(4.2);
    // The wrapper changes its parent for the time of the animation and has to be back in the
    // middle layer by 7.2 seconds.
    EXPECT_EQ(wrapperAt(0).parent(), board.get<StoneLayer>().topLayer.get());
    player.seconds(3);
    EXPECT_EQ(wrapperAt(0).parent(), board.get<StoneLayer>().middleLayer.get());
}

TEST_F(IdleAnimationsTest, aWolfHowlsOnlyWhenNobodyTouchesTheScreen) {
    board.stone(0, 0)->setStoneType(StoneType::WOLF);
    begin();
    const auto howlsWithin = [&](int seconds) {
        // Quarter-second frames, four to a second, stop at the first howl, so a short one isn't
        // missed between two samples.
        for (int step = 0; step < seconds * 4 && playing("howl").empty(); ++step) {
            player.game().runFrame(0.25);
        }
        return !playing("howl").empty();
    };
    EXPECT_FALSE(howlsWithin(18));
    // The touch parts two stretches of 18 seconds, and neither may contain a howl.
    player.click({500, 500});
    EXPECT_FALSE(howlsWithin(18));
    EXPECT_TRUE(howlsWithin(150)) << "it may be busy with its other animation, once or twice";
}

TEST_F(IdleAnimationsTest, aGlintRunsOverTheMirrorsOnce) {
    board.cell(0, 0)->mirror = board.cell(1, 0)->mirror = true;
    begin();
    const auto glinting = [&] {
        const auto at = [&](int x) {
            return board.get<CellsLayer>().getCell(x, 0)->getMirror()->armature()->animation().isPlaying();
        };
        // Adding the two flags gives the number of mirrors that glint at this moment.
        return at(0) + at(1);
    };
    player.seconds(0.3);
    EXPECT_EQ(glinting(), 1);
    player.seconds(0.5);
    EXPECT_EQ(glinting(), 2);
    player.seconds(2);
    EXPECT_EQ(glinting(), 0);
}

}  // namespace game::board_view
