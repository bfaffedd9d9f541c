/*
 * Plays explosions and rule events on a small board and compares the clips on each effects layer,
 * and the sounds heard, with expected texts. A test prepares its stones, calls begin(), then
 * triggers effects directly, through an action or through the level's event dispatcher, and lets
 * the player's time run. A clip's text is its name, its position and, if it is turned, its angle
 * in degrees; clips are listed from the bottom upwards. Blocker, cell and stone effects lie on
 * separate layers, so the tests read them separately.
 */
#include "board_view/effects/EffectEvent.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {
namespace {

using match3::ConcreteEffect;
using match3::Explosion;
using match3::PrepareEffect;
using match3::ShowStoneStartEffectAction;
using match3::StartEffect;
using match3::StoneType;
using testing::ElementsAre;
using testing::IsEmpty;
using Kind = match3::ExplosionEffect;

struct EffectsLayerTest : EffectsTest {
    // Empties the cell, blocker and stone layers between the cases of a table, so that a clip
    // still playing is not counted for the next case. The layer above the stones is left as it is.
    void wipe() {
        for (const auto& layer : {effects().cellEffects, effects().blockerEffects, effects().stoneEffects}) {
            layer->removeChildren(0, -1, true);
        }
    }

    // Plays the loss of one layer of a cover on a cell. The hide flag goes on the entry just
    // added, and must be set before the effects are shown, as that is when it is read.
    void peel(int x, int y, const PrepareEffect* cover, int level, bool hide = false) {
        Explosion& explosion = explosionAt(x, y);
        explosion.addPrepareEffect(cover, level);
        explosion.prepareEffects->back().hide = hide;
        effects().showPrepareEffects(explosion);
    }
    Texts peels() { return clipsIn(*effects().blockerEffects); }
};

TEST_F(EffectsLayerTest, whatEachKindOfExplosionShowsAndSounds) {
    // Both stones are changed before begin(). The empty one at (2, 3) is used by the CROSS case,
    // which makes its sound but shows no rays.
    board.stone(3, 3)->setStoneType(StoneType::SUPER);
    board.stone(2, 3)->setStoneType(StoneType::EMPTY);
    begin();
    const std::string red = "lineExplosion_red ";
    // Line clips come as one ray per direction: two for a row or column, four for a diagonal.
    // Kinds may be silent, invisible or both, so clips and sounds are listed apart.
    const struct {
        const Kind* kind;
        int x;
        int y;
        Texts clips;
        Texts sounds;
    } cases[] = {
        {Kind::NONE, 1, 0, {"jewelExplosion_green 96,32"}, {"single_gem_blow"}},
        {Kind::INVISIBLE, 1, 0, {}, {"single_gem_blow"}},
        {Kind::HORIZONTAL, 0, 0, {red + "32,32", red + "32,32 180"}, {"line_gem"}},
        {Kind::VERTICAL, 3, 3, {"lineExplosion_blue 224,224 90", "lineExplosion_blue 224,224 270"}, {"line_gem"}},
        {Kind::CROSS, 2, 3, {}, {"line_gem"}},
        {Kind::DIAGONAL,
         0,
         0,
         {red + "32,32 45", red + "32,32 135", red + "32,32 225", red + "32,32 315"},
         {"line_gem"}},
        // No rays are shown for the row and the column that lie beyond the board's corner.
        {Kind::BIG_CROSS,
         0,
         0,
         {red + "32,32", red + "32,32 180", red + "32,96", red + "32,96 180", red + "32,32 90", red + "32,32 270",
          red + "96,32 90", red + "96,32 270"},
         {"line_gem"}},
        {Kind::BOMB, 2, 0, {"bombExplosion_blue 160,32"}, {"bomb_gem"}},
        {Kind::BIG_BOMB, 3, 0, {"superBombExplosion_yellow 224,32"}, {"bomb_gem"}},
        {Kind::SUPER, 3, 3, {"SuperGemDestroy_red 224,224", "superGemExplosion 224,224"}, {"super_gem"}},
        {Kind::SUPER_SUPER, 3, 3, {"doubleSuperGemExplosion 224,224"}, {"2xSuper"}},
        {Kind::KEY, 0, 0, {"superstonesEffect 32,32"}, {}},
        {Kind::MARK, 0, 0, {}, {}},
        {Kind::CHEST, 0, 0, {}, {}},
    };
    for (const auto& test : cases) {
        effects().showStoneEffect(explosionAt(test.x, test.y, test.kind));
        EXPECT_EQ(clips(), test.clips) << test.kind->name;
        wipe();
        // Sounds are collected after a short wait, and heard() reports just those since it was
        // last called, so cases do not mix.
        player.seconds(0.2);
        EXPECT_EQ(heard(), test.sounds) << test.kind->name;
    }
}

// The jewel burst is shown second but listed first, so it is inserted beneath the bomb's clip.
// When the clips end, the layer's list for the cell must be empty too, or a moving cell would
// still be given finished clips.
TEST_F(EffectsLayerTest, aBurstLiesBeneathOtherClipsAndAllGoByThemselves) {
    begin();
    effects().showStoneEffect(explosionAt(0, 0, Kind::BOMB));
    effects().showStoneEffect(explosionAt(1, 0));
    EXPECT_THAT(clips(), ElementsAre("jewelExplosion_green 96,32", "bombExplosion_red 32,32"));
    EXPECT_EQ(effects().stoneEffects->getListView(*board.cell(1, 0)).size(), 1u);
    player.seconds(2);
    EXPECT_THAT(clips(), IsEmpty());
    EXPECT_THAT(effects().stoneEffects->getListView(*board.cell(1, 0)), IsEmpty());
}

TEST_F(EffectsLayerTest, aMatchThatEarnsABonusIsHeardTwiceUnlessItNamesItsSound) {
    begin();
    Explosion& explosion = explosionAt(0, 0);
    // A match that creates a bonus shows no burst. Its usual sound comes within 0.1 seconds and
    // the bonus sound during the next 0.2; a sound named by the explosion replaces both.
    explosion.isBonus = true;
    effects().showStoneEffect(explosion);
    EXPECT_THAT(clips(), IsEmpty());
    player.seconds(0.1);
    EXPECT_THAT(heard(), ElementsAre("single_gem_blow"));
    player.seconds(0.2);
    EXPECT_THAT(heard(), ElementsAre("bonus_created"));

    explosion.soundToPlay = "water";
    effects().showStoneEffect(explosion);
    player.seconds(0.3);
    EXPECT_THAT(heard(), ElementsAre("water"));
}

// For each start effect, a clip sets out from the parent's stone at 32,32 and the target's own
// explosion follows. Time is checked 0.05 seconds before and after the duration that the rules
// give, so animation and rules must agree.
TEST_F(EffectsLayerTest, whatFliesToAStoneArrivesWhenTheRulesLetItExplode) {
    board.stone(3, 0)->setStoneType(StoneType::LOCK);
    begin();
    Explosion& parent = explosionAt(0, 0);
    for (const StartEffect* start : {StartEffect::SUPER_CHILD, StartEffect::HORN_CHILD, StartEffect::KEY_CHILD}) {
        Explosion& child = explosionAt(3, 0);
        child.parentExplosion = &parent;
        child.parentStone = parent.stone();
        child.startEffect = start;
        tell(ShowStoneStartEffectAction{&child});
        EXPECT_THAT(clips(), ElementsAre(testing::HasSubstr(" 32,32"))) << start->name;
        player.seconds(board.get<match3::EffectsConfiguration>().getStoneStartEffectDurration(child) - 0.05);
        EXPECT_THAT(clips(), ElementsAre(testing::Not(testing::StartsWith("superGemExplosion")))) << start->name;
        player.seconds(0.1);
        EXPECT_THAT(clips(), ElementsAre("superGemExplosion 224,32")) << start->name;
        // Removes the arrival clip, which would otherwise be found along with the next start
        // effect's clip.
        wipe();
    }
}

// The clips lie midway between the merged stones: (32 + 96) / 2 = 64. Yellow is the colour at (3,
// 0), the first target in the list, although the stone at (2, 0) is blue.
TEST_F(EffectsLayerTest, aSuperStoneGoesInTheColourOfItsFirstTargetBetweenBothStones) {
    begin();
    Explosion& explosion = explosionAt(0, 0, Kind::SUPER_LINE);
    explosion.mergeStone = board.stone(1, 0);
    explosion.explosions = {&explosionAt(3, 0), &explosionAt(2, 0)};
    effects().showStoneEffect(explosion);
    EXPECT_THAT(clips(), ElementsAre("SuperGemDestroy_yellow 64,32", "superGemExplosion 64,32"));
}

TEST_F(EffectsLayerTest, theSwordStrikesAndLeavesAsItsCellExplodes) {
    begin();
    Explosion& explosion = explosionAt(1, 1);
    explosion.startEffect = StartEffect::EXCALIBUR;
    tell(ShowStoneStartEffectAction{&explosion});
    EXPECT_THAT(clipsIn(*effects().overStoneEffects), ElementsAre("BoosterExcalibur 803,803"));
    // The wait is the duration from the rules, at whose end the cell's own clip must already be
    // there. The sword itself lies on the layer above the stones and needs a little longer to go.
    player.seconds(board.get<match3::EffectsConfiguration>().getStoneStartEffectDurration(explosion));
    EXPECT_THAT(clips(), ElementsAre("boosterExcaliburAnimation 96,96"));
    EXPECT_THAT(heard(), ElementsAre("sword_apply", "harp_booster"));
    player.seconds(1);
    EXPECT_THAT(clipsIn(*effects().overStoneEffects), IsEmpty());
}

// Nothing shows on the stone layer at 1.05 seconds, and both targets have their clip by 1.15. Two
// rockets still make a single flying sound.
TEST_F(EffectsLayerTest, aRocketLandsOnEachTargetOfABossAsThatExplodes) {
    begin();
    Explosion& explosion = explosionAt(0, 0, Kind::BOSS_AI_BONUS);
    explosion.explosions = {&explosionAt(1, 1), &explosionAt(3, 2)};
    effects().showStoneEffect(explosion);
    player.seconds(1.05);
    EXPECT_THAT(clips(), IsEmpty());
    player.seconds(0.1);
    EXPECT_THAT(clips(), ElementsAre("rocketExplosion 96,96", "rocketExplosion 224,160"));
    EXPECT_THAT(heard(), ElementsAre("square_fly_to_target"));
}

TEST_F(EffectsLayerTest, whatHappensOnCells) {
    // The mark selects the special clip for an ink element of level 1; at level 2 the same marked
    // stone gets the level's own clip.
    board.stone(1, 0)->mark = true;
    begin();
    // Effects on the cell itself go to the layer under the stones, while the creation of ink
    // elements shows on the stones' layer. The last two rows must give neither clip nor sound.
    const struct {
        const ConcreteEffect* effect;
        int level;
        Texts under;
        Texts over;
        Texts sounds;
    } cases[] = {
        {ConcreteEffect::ICE_DESTROYED, 1, {"iceExplosion 96,32"}, {}, {"break_ice"}},
        {ConcreteEffect::PUDDLE, 2, {"puddleDestroy_1 96,32"}, {}, {"break_ice"}},
        {ConcreteEffect::INK, 1, {"inkDestroy 96,32"}, {}, {"ink_blocker_transform"}},
        {ConcreteEffect::INK_CREATE_FROM_SPOT, 1, {"inkCreate 96,32"}, {}, {"ink_drop"}},
        {ConcreteEffect::COLOR, 2, {"colorCellExplosion2 96,32"}, {}, {"cell_color_create"}},
        {ConcreteEffect::INK_ELEMENT_CREATE, 1, {}, {"inkElementMarkCreate 96,32"}, {"ink_blocker_transform"}},
        {ConcreteEffect::INK_ELEMENT_CREATE, 2, {}, {"inkElementCreateLvl2 96,32"}, {"ink_blocker_transform"}},
        {ConcreteEffect::PUDDLE_CREATE, 1, {}, {}, {}},
        {ConcreteEffect::POSTER, 1, {}, {}, {}},
    };
    for (const auto& test : cases) {
        tell(match3::PlayConcrateEffectAction{test.effect, 1, 0, test.level});
        EXPECT_EQ(clipsIn(*effects().cellEffects), test.under) << test.effect->name;
        EXPECT_EQ(clips(), test.over) << test.effect->name;
        wipe();
        player.seconds(0.2);
        EXPECT_EQ(heard(), test.sounds) << test.effect->name;
    }
}

TEST_F(EffectsLayerTest, anybodyInTheLevelCanAskForAnEffect) {
    begin();
    // No level is passed here, and the clip for level 1 appears. The coordinates are those of the
    // cell: (2, 1) gives 160,96.
    board.get<events::EventDispatcher>().dispatchEvent(EffectEvent(ConcreteEffect::COLOR, 2, 1));
    EXPECT_THAT(clipsIn(*effects().cellEffects), ElementsAre("colorCellExplosion1 160,96"));
}

// Of the two amber hits on (0, 0) only the later one, level 2, still has a clip, while sand is
// another cover and gets its own beneath it. Level 7 and the hidden hit show nothing.
TEST_F(EffectsLayerTest, aCoverShowsOneClipOnACellAndNoneForLayersThatItHasNoneFor) {
    begin();
    peel(0, 0, PrepareEffect::AMBER, 3);
    peel(0, 0, PrepareEffect::AMBER, 2);
    peel(1, 0, PrepareEffect::AMBER, 7);
    peel(2, 0, PrepareEffect::AMBER, 1, true);
    peel(0, 0, PrepareEffect::SAND, 1);
    EXPECT_THAT(peels(), ElementsAre("sandDestroyLvl1 32,32", "iceCubeDestroyLvl2 32,32"));
}

TEST_F(EffectsLayerTest, aNetThatIsHitAgainAtOnceLosesItsLayerQuietly) {
    match3::GameStone& stone = *board.stone(0, 0);
    stone.netLevel = 2;
    begin();
    // The rules have already removed both layers when the first of them is shown, so the stone
    // must end up without blockers.
    stone.netLevel = 0;
    peel(0, 0, PrepareEffect::NET, 2);
    player.seconds(0.3);
    // After 0.3 seconds the second hit adds neither clip nor sound. At 0.5 seconds the same hit
    // does show its clip, which takes the place of the earlier one.
    peel(0, 0, PrepareEffect::NET, 1);
    EXPECT_THAT(peels(), ElementsAre("netExplosionLvl2 32,32"));
    EXPECT_THAT(heard(), ElementsAre("rope"));
    EXPECT_TRUE(board.get<StoneLayer>().withoutBlockers(stone));

    player.seconds(0.2);
    peel(0, 0, PrepareEffect::NET, 1);
    EXPECT_THAT(peels(), ElementsAre("netExplosionLvl1 32,32"));
}

TEST_F(EffectsLayerTest, theLayersOfOneHitGoOneAfterTheOther) {
    begin();
    Explosion& explosion = explosionAt(0, 0);
    explosion.addPrepareEffect(PrepareEffect::NET, 1);
    explosion.addPrepareEffect(PrepareEffect::SAND, 1);
    effects().showPrepareEffects(explosion);
    // The second cover has to wait for the whole length of the first clip, so that length is read
    // from the clip instead of being written down here. The cast to a reference throws if the
    // child is of another type.
    const float first = dynamic_cast<EffectAnimation&>(*effects().blockerEffects->getChildAt(0)).totalTime();
    player.seconds(first - 0.05);
    EXPECT_THAT(peels(), ElementsAre("netExplosionLvl1 32,32"));
    player.seconds(0.1);
    EXPECT_THAT(peels(), ElementsAre("sandDestroyLvl1 32,32"));
}

TEST_F(EffectsLayerTest, theStonesOfAMatchSlideIntoTheirBonus) {
    begin();
    Explosion& match = explosionAt(0, 0);
    match.createdBonus = board.stone(0, 0);
    // Only the COMBINE_TWEEN stone slides: after 0.25 seconds it has reached the bonus at 32,32,
    // while the stone with the default kind is still at 96,32.
    match.explosions = {&explosionAt(2, 0, Kind::COMBINE_TWEEN), &explosionAt(1, 0)};
    tell(match3::CombineStoneAction{&match});
    player.seconds(0.25);
    EXPECT_EQ(board.get<StoneLayer>().getPoint(*board.stone(2, 0)), (Point{32, 32}));
    EXPECT_EQ(board.get<StoneLayer>().getPoint(*board.stone(1, 0)), (Point{96, 32}));
}

}  // namespace
}  // namespace game::board_view
