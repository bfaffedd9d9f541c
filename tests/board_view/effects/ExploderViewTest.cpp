/*
 * Checks how the board's view answers explosions. Hits go through the timeline as ExplodeAction or
 * straight to the views as view actions, and the tests then read the clips on the effect layers,
 * the stone views and the sounds. The stones are set up before begin(), which shows the board and
 * throws away the sounds made so far. The last test ends its level early and so brings a board of
 * its own.
 */
#include "board_view/stones/StoneLayer.h"
#include "match3/timeline/ExplodeAction.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {
namespace {

using match3::Explosion;
using match3::GameStone;
using testing::ElementsAre;
using testing::IsEmpty;

// Takes the place of whatever receives flights to the panel and records, in order, which
// explosions asked for one. It does not own them: they live in the arena of the board's field.
struct Flights : Object {
    void fly(const match3::ShowFlyToPanelAction& action) { asked.push_back(action.explosion); }

    std::vector<const Explosion*> asked;
};

struct ExploderViewTest : EffectsTest {
    // Tests look at the clips right after this call without running a frame, so the action has to
    // take effect at once.
    void hit(Explosion& explosion) { board.timeline().addAction(make<match3::ExplodeAction>(&explosion), 0); }
    StoneLayer& stones() { return board.get<StoneLayer>(); }
};

TEST_F(ExploderViewTest, aHitTakesTheNetAndOnlyTheNextOneTheStone) {
    const GameStone& stone = *board.stone(0, 0);
    // One level of net is used up by the first hit, whose clip goes to the blocker layer. The
    // second hit finds the stone bare and removes its view.
    board.stone(0, 0)->netLevel = 1;
    begin();
    hit(explosionAt(0, 0));
    EXPECT_THAT(clipsIn(*effects().blockerEffects), ElementsAre("netExplosionLvl1 32,32"));
    EXPECT_THAT(clips(), IsEmpty());
    ASSERT_TRUE(stones().getStoneWrapper(&stone));
    EXPECT_TRUE(stones().withoutBlockers(stone));

    hit(explosionAt(0, 0));
    EXPECT_THAT(clips(), ElementsAre("jewelExplosion_red 32,32"));
    EXPECT_FALSE(stones().getStoneWrapper(&stone));
}

TEST_F(ExploderViewTest, eachMatchOfACascadeSoundsHigherUpToTheFifth) {
    begin();
    // Six matches are one more than there are sounds. They walk along row 0 and then into row 1:
    // match 4 hits (0, 1), because 4 % 4 is 0 and 4 / 4 is 1.
    for (int match = 0; match < 6; ++match) {
        hit(explosionAt(match % 4, match / 4));
        player.seconds(0.2);
    }
    EXPECT_THAT(heard(), ElementsAre("combination_01", "combination_02", "combination_03", "combination_04",
                                     "combination_05", "combination_05"));
}

TEST_F(ExploderViewTest, someEffectsWaitUntilTheirStoneHasPlayed) {
    board.stone(0, 0)->setStoneType(match3::StoneType::PLATE);
    begin();
    const auto flights = make<Flights>();
    board.get<match3::BoardViews>().add(flights.get(), &Flights::fly);
    const match3::ExplosionEffect patient{.name = "patient", .waitForExplosion = true};
    Explosion& explosion = explosionAt(0, 0, &patient);
    explosion.flyEffects.push_back({explosion.stone(), nullptr});
    hit(explosion);
    player.frames(2);
    EXPECT_THAT(flights->asked, IsEmpty());
    player.seconds(1.5);
    EXPECT_THAT(flights->asked, ElementsAre(&explosion));
}

TEST_F(ExploderViewTest, onlyWhatAGoalWantsFliesToIt) {
    board.stone(1, 0)->setStoneType(match3::StoneType::PINK);
    begin();
    const auto flights = make<Flights>();
    board.get<match3::BoardViews>().add(flights.get(), &Flights::fly);
    Explosion& wanted = explosionAt(1, 0);
    // The red stone is hit as well but must not ask for a flight, so the list holds just the pink
    // one.
    hit(explosionAt(0, 0));
    hit(wanted);
    EXPECT_THAT(flights->asked, ElementsAre(&wanted));
}

TEST_F(ExploderViewTest, aStoneThatStandsForAnotherOneStaysWhileItsEffectIsShown) {
    begin();
    Explosion& explosion = explosionAt(0, 0, match3::ExplosionEffect::BOMB);
    explosion.showView = true;
    explosion.stone()->duplicate = true;
    explosion.stone()->setLevel(0);
    // Told to the views directly, without the timeline, so that nothing but the showing of this
    // explosion can remove the stone's view.
    tell(match3::ShowStoneExploisionViewAction{&explosion});
    EXPECT_TRUE(stones().getStoneWrapper(explosion.stone()));
    EXPECT_THAT(clips(), ElementsAre("bombExplosion_red 32,32"));
}

// Built on the plain fixture, because the board must be a local whose scope closes before the time
// runs on. The 3 seconds after that give any step still waiting the chance to sound.
TEST_F(BoardViewTest, noLaterStepOfAnEffectFollowsTheEndOfItsLevel) {
    {
        match3::RunningBoard board({"RG"});
        show(board);
        Explosion explosion(board.stone(0, 0));
        explosion.isBonus = true;
        board.get<EffectsLayer>().showStoneEffect(explosion);
        board.get<match3::BoardViews>().show(match3::InkwellSpawnInkViewAction{{3, 3}, {0, 0}});
    }
    player.seconds(3);
    EXPECT_THAT(heard(), testing::Not(testing::Contains("bonus_created")));
}

}  // namespace
}  // namespace game::board_view
