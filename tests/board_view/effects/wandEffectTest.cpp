/*
 * Plays the wand's rabbit over the panels and follows it by the name of its last animation. An
 * explosion marked as a wand goes through the timeline, which puts the figure on the layer; the
 * tests then advance the time and look at the figure, its slot "1", the sounds and the stone.
 */
#include <gmock/gmock.h>

#include "board_view/effects/EffectKit.h"
#include "match3/board/StartEffect.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

class WandEffectTest : public EffectsTest {
protected:
    void useWand(int x, int y) {
        match3::Explosion& explosion = explosionAt(x, y);
        explosion.startEffect = match3::StartEffect::WAND;
        board.timeline().addAction(board.get<match3::Exploder>().createExplodeAction(&explosion), 0);
    }
    display::DisplayObjectContainer& layer() { return board.get<EffectKit>().overPanels(); }
    // Needs a figure on the layer: once the rabbit has left there is no child 0, so the last check
    // counts the children instead.
    EffectAnimation& rabbit() { return dynamic_cast<EffectAnimation&>(*layer().getChildAt(0)); }
    std::string playing() { return rabbit().armature()->animation().lastAnimationName(); }
};

}  // namespace

TEST_F(WandEffectTest, theRabbitComesEatsAPlainStoneAndLeaves) {
    begin();
    match3::GameStone* const stone = board.stone(3, 2);
    useWand(3, 2);
    EXPECT_EQ(playing(), "EatStart");
    player.seconds(1.15);
    picture("wand-eats");
    EXPECT_EQ(playing(), "Eat");
    EXPECT_EQ(rabbit().position(), Point(224, 160));
    EXPECT_EQ(rabbit().slot("1")->numChildren(), 1);
    EXPECT_THAT(heard(), testing::ElementsAre("3_Magic_stick_03"));
    player.seconds(0.6);
    EXPECT_EQ(playing(), "EatBack");
    EXPECT_TRUE(stone->isDestroyed() && stone->silentExplode);
    ASSERT_TRUE(player.waitFor([&] { return playing() == "EatEnd"; }, 1));
    EXPECT_EQ(rabbit().slot("1")->numChildren(), 0);
    player.seconds(1.2);
    EXPECT_EQ(layer().numChildren(), 0);
}

TEST_F(WandEffectTest, aSecondWandEndsTheFirstWithAllItsSteps) {
    // A stone with an effect gets "DestroyStart" where a plain one gets "EatStart", and no sound
    // has been heard by then.
    board.stone(1, 3)->setEffect(match3::StoneEffect::BOMB);
    begin();
    // Column 0 now begins at 0.6 of the stage's width, so both targets lie right of the middle and
    // the rabbit must be mirrored.
    view.lock()->setX(onStage(0.6F, 0).x);
    useWand(0, 0);
    player.seconds(0.3);
    useWand(1, 3);
    EXPECT_EQ(layer().numChildren(), 1);
    EXPECT_EQ(rabbit().scaleX(), -1) << "he faces the middle of the screen";
    player.seconds(0.5);
    EXPECT_EQ(playing(), "DestroyStart");
    EXPECT_THAT(heard(), testing::IsEmpty());
}

}  // namespace game::board_view
