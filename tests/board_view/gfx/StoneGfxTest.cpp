/*
 * Checks which figure a stone's view shows, for how long and with which sound, as the stone is
 * created, updated, covered, hit and destroyed. The tests set up a GameStone, get a view of it
 * through the fixture and then drive both: the view is told of an event, the stone is changed, the
 * player lets time pass, and the shown name is compared. The stone and its view are separate, so a
 * change in the stone reaches the view through update, while setLevel and explode act on the view
 * directly.
 */
#include "tests/board_view/gfx/GfxTest.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"

namespace game::board_view {
namespace {

using match3::GameStone;
using match3::StoneEffect;
using match3::StoneType;
using testing::ElementsAre;

using StoneGfxTest = GfxTest;

TEST_F(StoneGfxTest, everyStoneOfTheLevelsHasAPicture) {
    // Kinds already viewed, keyed by type, effect and level, so that a kind found in many levels
    // gets a single view.
    std::set<std::string> seen;
    for (const auto& file : match3::sampleLevels()) {
        const match3::TestLevel level(match3::readLevel(file));
        // One index runs over the table row by row: with a width of 9, index 11 is column 2 of row
        // 1.
        for (int i = 0; i < level.table().width() * level.table().height(); ++i) {
            const GameStone* const stone =
                level.table().getCell(i % level.table().width(), i / level.table().width())->getStone();
            if (!stone || stone->countsAs() == StoneType::EMPTY) {
                continue;
            }
            const std::string kind =
                fmt::format("{} {} {}", stone->countsAs()->name, stone->effect()->name, stone->getLevel());
            if (seen.insert(kind).second) {
                // The comparison works both ways: an EMPTY_COLUMN must show nothing, and every
                // other kind must show something.
                EXPECT_EQ(shows(viewOf(*stone)) == "nothing", stone->countsAs() == StoneType::EMPTY_COLUMN) << kind;
            }
        }
    }
    player.frames(2);
    picture("kinds");
}

TEST_F(StoneGfxTest, onlyBonusesMoveAndAnUnchangedStoneGoesOn) {
    // The juggler may already hold other things, so the test compares with this count and not with
    // zero.
    const int before = scenery->juggler.activeCount();
    GameStone stone(StoneType::RED, 0, 0);
    ArmatureGfx& gfx = viewOf(stone);
    EXPECT_EQ(shows(gfx), "red");
    EXPECT_EQ(scenery->juggler.activeCount(), before);

    stone.mark = true;
    update(gfx, stone);
    // The mark was added before the stone became a bonus, so the new figure has to be inserted at
    // index 0 and can't just be appended.
    stone.setEffect(StoneEffect::VERTICAL);
    update(gfx, stone);
    EXPECT_EQ(shows(gfx), "red_effect_vertical...");
    EXPECT_EQ(gfx.numChildren(), 2);
    EXPECT_EQ(gfx.getChildIndex(&gfx.armatureObj().display()), 0) << "beneath the mark";

    player.seconds(0.5);
    update(gfx, stone);
    // An update with nothing changed must keep the running animation; had it restarted, the time
    // would be near 0 and not 0.5.
    EXPECT_NEAR(gfx.armatureObj().armature().animation().lastAnimationState().currentTime(), 0.5, 0.02);
    EXPECT_GT(gfx.playEffect({}), 0);
    gfx.explode();
    EXPECT_EQ(gfx.numChildren(), 1);
    // Once the view has exploded, an effect finds nothing to play and reports a duration of 0.
    EXPECT_EQ(gfx.playEffect({}), 0);
}

TEST_F(StoneGfxTest, aBonusAppearsAndThenIdlesUnlessItIsHidden) {
    const std::tuple<const StoneEffect*, std::string, std::string> cases[] = {
        {StoneEffect::BOMB, "blue_effect_bomb_create...", "blue_effect_bomb..."},
        {StoneEffect::SQUARE, "blue_effect_square_create...", "blue_effect_square..."},
        {StoneEffect::SUPER, "super_create...", "superStoneIdle..."},
        {StoneEffect::ICE_CREAM, "ice_cream_create...", "iceCreamStone..."},
    };
    for (const auto& [effect, appears, idles] : cases) {
        ArmatureGfx& gfx = viewOf(GameStone(StoneType::BLUE, 0, 0, effect));
        gfx.playCreateAnimation();
        EXPECT_EQ(shows(gfx), appears);
        player.seconds(0.7);
        EXPECT_EQ(shows(gfx), idles);
        gfx.setGfxVisible(false);
        // A hidden bonus skips its appearance: the idle animation goes on, where a visible one
        // would switch back to the figure for creation.
        gfx.playCreateAnimation();
        EXPECT_EQ(shows(gfx), idles);
    }
}

TEST_F(StoneGfxTest, aBombSwellsAfterItsFirstBlast) {
    ArmatureGfx& bomb = viewOf(GameStone(StoneType::GREEN, 0, 0, StoneEffect::BOMB));
    bomb.playCreateAnimation();
    // The level is set before the blast, and the view then goes on to its big figure instead of
    // ending. The duration of 0 below means that nobody has to wait for a further explosion.
    bomb.setLevel(2);
    bomb.explode();
    player.seconds(1);
    EXPECT_EQ(shows(bomb), "green_effect_bomb_big...");
    EXPECT_EQ(bomb.explodeDuration(), 0);

    // A stone without an effect has no explosion of its own, so its picture is unchanged.
    ArmatureGfx& plain = viewOf(GameStone(StoneType::GREEN, 0, 0));
    plain.explode();
    EXPECT_EQ(shows(plain), "green");
}

TEST_F(StoneGfxTest, wingsAreFoldedUnderACoverAndSpreadWhenItIsGone) {
    GameStone stone(StoneType::RED, 0, 0, StoneEffect::SQUARE);
    stone.netLevel = 1;
    ArmatureGfx& gfx = viewOf(stone);
    // The net decides: a request for another animation leaves the wings folded, and a copy of the
    // view starts out folded too.
    gfx.playAnimation("_active");
    EXPECT_EQ(shows(gfx), "red_effect_square_blocker...");
    EXPECT_EQ(shows(dynamic_cast<ArmatureGfx&>(*gfx.clone())), "red_effect_square_blocker...");

    // The view hears of the removal first, while the stone still has its net. The update that
    // follows must not cut off the unfolding that has just begun.
    gfx.blockersRemoved();
    stone.netLevel = 0;
    update(gfx, stone);
    EXPECT_EQ(shows(gfx), "red_effect_square_blocker_out...");
    player.seconds(0.6);
    // With the wings already spread, a second notice changes nothing and the unfolding isn't
    // played again.
    gfx.blockersRemoved();
    EXPECT_EQ(shows(gfx), "red_effect_square...");
}

TEST_F(StoneGfxTest, aMirroredStoneHasOneTwinAtTheSameMoment) {
    ArmatureGfx& gfx = viewOf(GameStone(StoneType::RED, 0, 0, StoneEffect::HORIZONTAL));
    player.seconds(0.3);
    gfx.updateMirrored(true, false);
    // This reference keeps the twin alive after the view lets go of it, so that disposed() can
    // still be asked below.
    const auto twin = std::dynamic_pointer_cast<ArmatureGfx>(refTo(&*gfx.getChildAt(1)));
    // The twin starts at the 0.3 seconds that the original has reached, not at 0; otherwise the
    // two would move out of step.
    EXPECT_NEAR(twin->armatureObj().armature().animation().lastAnimationState().currentTime(), 0.3, 0.02);
    gfx.updateMirrored(true, false);
    EXPECT_FALSE(twin->disposed());
    // The first flag asks for a twin, the second for a new one in place of the old. The number of
    // children stays at 2 because the old twin leaves as the new one comes.
    gfx.updateMirrored(true, true);
    EXPECT_TRUE(twin->disposed());
    EXPECT_EQ(gfx.numChildren(), 2);

    EXPECT_FLOAT_EQ(gfx.explodeDuration(), 0.05F);
    gfx.playOnceAnimation();
    EXPECT_EQ(gfx.explodeDuration(), 0);
    gfx.updateMirrored(false, false);
    // Only the figure of the view itself is still out; that of the twin has gone back to the pool.
    EXPECT_EQ(assets->armatures()->outCount(), 1);
}

TEST_F(StoneGfxTest, aHitBreaksTheLevelThatIsShownAndThenShowsTheNext) {
    // Sixteen frames at 30 a second are 0.533 seconds; less 0.05 this gives about 0.483, and about
    // 0.435 for plates at nine tenths of it.
    constexpr float HIT = 16.0F / 30 - 0.05F;
    // One hit: the type and level of the stone, what its view shows before, during and after the
    // hit, and the duration that the view reports for it.
    struct Case {
        const StoneType* type;
        int level;
        std::string before, during, after;
        float seconds;
    };
    // Most rows go down one level. A plate at level 1 stays on its destruction figure, a fish at
    // level 9 is shown like one at level 1, and a net reports no duration but still changes its
    // picture.
    const Case cases[] = {
        {StoneType::CRAFT, 2, "craftLvl2", "craftDestroyLvl2...", "craftLvl1", HIT},
        {StoneType::PLATE, 3, "plateLvl3", "plateDestroyLvl3...", "plateLvl2", 0.9F * HIT},
        {StoneType::PLATE, 1, "plateLvl1", "plateDestroyLvl1...", "plateDestroyLvl1", 0.9F * HIT},
        {StoneType::GLASS, 2, "glassLvl2", "glassDestroyLvl2...", "glassLvl1", 0.55F},
        {StoneType::FISH, 3, "iceCubeLvl3", "iceCubeDestroyFishLvl3...", "iceCubeFishLvl2", HIT},
        {StoneType::FISH, 9, "iceCubeFishLvl1", "iceCubeFishLvl1", "iceCubeFishLvl1", 0},
        {StoneType::WATER, 2, "waterIdleLvl2...", "waterDestroyLvl2...", "waterIdle...", HIT},
        {StoneType::EMPTY_NET, 2, "netLvl2", "netLvl2", "netLvl1", 0},
    };
    for (const Case& each : cases) {
        GameStone stone(each.type, 0, 0);
        stone.setLevel(each.level);
        ArmatureGfx& gfx = viewOf(stone);
        EXPECT_EQ(shows(gfx), each.before);
        gfx.explode();
        // The new level arrives while the hit is running. It must not replace the breaking figure,
        // which belongs to the level before; it shows only when the hit is over.
        gfx.setLevel(each.level - 1);
        EXPECT_NEAR(gfx.explodeDuration(), each.seconds, 0.002) << each.before;
        // Looks 0.05 seconds before the reported end, for instance at 0.433 of 0.483. Where the
        // duration is 0 it waits 0.02 instead, as the time would otherwise be negative.
        player.seconds(std::max(each.seconds - 0.05, 0.02));
        EXPECT_EQ(shows(gfx), each.during);
        player.seconds(0.2);
        EXPECT_EQ(shows(gfx), each.after);
    }
}

TEST_F(StoneGfxTest, aViewThatIsDestroyedInAHitStaysEmpty) {
    GameStone stone(StoneType::CRAFT, 0, 0);
    stone.setLevel(3);
    ArmatureGfx& gfx = viewOf(stone);
    EXPECT_GT(gfx.playEffect({}), 0);
    gfx.explode();
    EXPECT_EQ(gfx.playEffect({}), 0);
    // The view is destroyed while the hit is still running. When the hit's time is up, within the
    // second that follows, it must not bring back a picture of the next level.
    gfx.destroy();
    player.seconds(1);
    EXPECT_EQ(shows(gfx), "nothing");
}

TEST_F(StoneGfxTest, aGnomeCriesByHisLevelAndLeavesOverAllAtTheLast) {
    GameStone stone(StoneType::GNOME, 0, 0);
    stone.setLevel(2);
    ArmatureGfx& gnome = viewOf(stone);
    EXPECT_FALSE(gnome.explodeOnTopLayer());
    gnome.explode();
    // The number in the sound is the level at the time of the hit, so it has to be heard before
    // the level is lowered.
    EXPECT_THAT(heard(), testing::Contains("gnome_02"));
    gnome.setLevel(1);
    // Only at level 1, where the next hit is the last, does he ask for the top layer; at level 2
    // he didn't.
    EXPECT_TRUE(gnome.explodeOnTopLayer());
}

TEST_F(StoneGfxTest, anInkwellSpitsOnceForAllTheInkOfAMove) {
    GameStone stone(StoneType::INKWELL, 0, 0);
    stone.setLevel(2);
    ArmatureGfx& inkwell = viewOf(stone);
    // The resting picture is read from the view rather than written out, as the test only needs
    // the inkwell to return to it.
    const std::string resting = shows(inkwell);
    inkwell.playOnceAnimation();
    player.seconds(0.2);
    inkwell.playOnceAnimation();
    EXPECT_EQ(shows(inkwell), "inkwellSpreadLvl2...");
    // The second request came 0.2 seconds into the first. A restart would have put the time back
    // to 0.
    EXPECT_GT(inkwell.armatureObj().armature().animation().lastAnimationState().currentTime(), 0);
    player.seconds(2);
    EXPECT_EQ(shows(inkwell), resting);
}

TEST_F(StoneGfxTest, hornsAndSwirlsPlayWhatTheyAreAskedAtTheirLevel) {
    GameStone stone(StoneType::HORN, 0, 0);
    stone.setLevel(2);
    ArmatureGfx& horn = viewOf(stone);
    EXPECT_GT(horn.playAnimation("Wave"), 0);
    EXPECT_EQ(shows(horn), "ruporLvl2Wave...");

    stone.setStoneType(StoneType::SWIRL);
    // The view made for the horn can't serve the swirl, although the same stone object now has
    // that type; a new view is needed.
    EXPECT_FALSE(StoneViewFactory::isCompatible(horn, StoneType::SWIRL));
    ArmatureGfx& swirl = viewOf(stone);
    // The animation does play, as the next line shows, but a duration of 0 tells the caller not to
    // wait for it. The horn's wave above reports a real duration.
    EXPECT_EQ(swirl.playAnimation("swirlActiveLvl"), 0);
    EXPECT_EQ(shows(swirl), "swirlActiveLvl2...");
    player.seconds(1.6);
    EXPECT_THAT(shows(swirl), testing::StartsWith("swirlLvl2"));
    swirl.explode();
    swirl.setLevel(1);
    // Explodes again at the lower level while the first explosion is fresh; just the sound of the
    // first, at level 2, may be heard.
    swirl.explode();
    player.seconds(0.3);
    EXPECT_THAT(heard(), ElementsAre("swirl_explode_2"));
}

TEST(StoneViewFactory, whatIsCoveredLiesBeneathItsCover) {
    const std::tuple<const StoneType*, const StoneEffect*, StoneSubLayer> cases[] = {
        {StoneType::RED, StoneEffect::BOMB, StoneSubLayer::Middle},
        {StoneType::RED, StoneEffect::CLIMB, StoneSubLayer::Lever},
        {StoneType::RUNE_EYE, nullptr, StoneSubLayer::Lever},
        {StoneType::CHEST, nullptr, StoneSubLayer::Top},
        {StoneType::WOLF, nullptr, StoneSubLayer::Motion},
    };
    for (const auto& [type, effect, layer] : cases) {
        GameStone stone(type, 0, 0, effect);
        EXPECT_EQ(StoneViewFactory::getDeafaultLayer(stone), layer) << type->name;
        // A net overrides the layer of every type in the table: whatever lay at Lever, Top or
        // Motion moves to Middle, so that the net can cover it.
        stone.netLevel = 1;
        EXPECT_EQ(StoneViewFactory::getDeafaultLayer(stone), StoneSubLayer::Middle) << type->name;
    }
}

}  // namespace
}  // namespace game::board_view
