/*
 * Follows a ghost's view through its portal clips, its hits and its removal. The tests put a ghost
 * on the board, begin the view, and then either tell the view an action directly or schedule a
 * real explosion. What comes out is read from the clip name, the sounds and the presence of the
 * stone's wrapper.
 */
#include <gmock/gmock.h>

#include "board_view/mechanics/ghost/GhostGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/mechanics/ghost/GhostViewActions.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

using match3::StoneType;
using testing::Contains;
using testing::ElementsAre;

class GhostViewsTest : public EffectsTest {
protected:
    GhostViewsTest() : EffectsTest({"RG"}) {}

    // The level is set before the view begins, so the first clip already matches it: level 2
    // starts with ghostIdle_2.
    void beginWithGhost(int level) {
        stone = board.get<match3::GhostController>().spawnGhostAt(0, 0);
        stone->setLevel(level);
        begin();
    }
    StoneWrapper* wrapper() { return board.get<StoneLayer>().getStoneWrapper(stone); }
    // Needs a live wrapper, since it is dereferenced unchecked. A view of another type makes the
    // reference cast throw, which fails the test.
    GhostGfx& ghost() { return dynamic_cast<GhostGfx&>(*wrapper()->view()); }
    std::string playing() { return ghost().armatureObj().animationName(); }
    void hit() {
        match3::Exploder& exploder = board.get<match3::Exploder>();
        match3::Explosion* explosion = exploder.createExplosion(stone);
        // The explosion is told to take indestructible stones too, so that it reaches the ghost.
        explosion->explodeIndestructable = true;
        board.timeline().addAction(exploder.createExplodeAction(explosion), 0);
    }

    match3::GameStone* stone = nullptr;
};

}  // namespace

TEST_F(GhostViewsTest, aHiddenGhostLeavesThroughItsPortalUnlessItComesBack) {
    beginWithGhost(1);
    tell(match3::GhostHideOldAction{{stone}});
    EXPECT_EQ(playing(), "ghostPortalIn");
    // A duration of 0 means that no effect was started: the portal clip must not be interrupted.
    // Once the ghost idles again, the same call gives more than 0.
    EXPECT_EQ(ghost().playEffect({}), 0);
    player.seconds(0.6);
    tell(match3::GhostSpawnViewAction{{stone}});
    EXPECT_EQ(playing(), "ghostPortalOut");
    EXPECT_THAT(heard(), ElementsAre("ghost_portal_in", "ghost_portal_out"));
    player.seconds(1);
    EXPECT_EQ(playing(), "ghostIdle");
    EXPECT_GT(ghost().playEffect({}), 0);

    // The same hide action now ends differently. With the type EMPTY the stone is really gone, so
    // its wrapper is dropped after 0.6 seconds; above, the wrapper outlived the same wait and
    // could be used by the spawn action.
    stone->setStoneType(StoneType::EMPTY);
    tell(match3::GhostHideOldAction{{stone}});
    player.seconds(0.6);
    EXPECT_FALSE(wrapper());
}

TEST_F(GhostViewsTest, aStrongGhostLosesItsChainAndMakesNoFaces) {
    beginWithGhost(2);
    EXPECT_EQ(playing(), "ghostIdle_2");
    EXPECT_EQ(ghost().playEffect({}), 0);
    hit();
    EXPECT_EQ(playing(), "ghostDestroy_2");
    EXPECT_THAT(heard(), Contains("ghost_die"));
    player.seconds(1);
    EXPECT_EQ(playing(), "ghostIdle");
}

TEST_F(GhostViewsTest, oneThatIsAGoalDoesNotStayForItsDeath) {
    // The requirement is added before the view begins and before the hit, so the ghost already
    // counts as a goal when it dies.
    board.get<match3::FieldBuilderDO>().requirements.push_back(
        match3::parseRequirements({Value::map({{"type", "stone"}, {"stone", "ghost"}, {"count", 9}})}).front());
    beginWithGhost(1);
    hit();
    // No time has passed since the hit: the ghost has to leave its layer at once, without playing
    // a death clip there.
    EXPECT_EQ(board.get<StoneLayer>().ghostLayer->numChildren(), 0);
}

}  // namespace game::board_view
