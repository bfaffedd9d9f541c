/*
 * Checks the movements that effects are made of, on single clips added to the scenery's root and
 * without a board. Each test starts a tween, moves the clock on and compares the clip's position,
 * scale and activity. Where a test checks the returned value, it is a time in seconds.
 */
#include <cmath>

#include "board_view/effects/effectTweens.h"
#include "platform/tween/Tweens.h"
#include "tests/board_view/BoardViewTest.h"

namespace game::board_view {
namespace {

struct EffectTweensTest : BoardViewTest {
    Ref<EffectAnimation> newClip(std::string_view id = "inkSpot") {
        const auto clip = make<EffectAnimation>(id, true);
        scenery->root()->addChild(clip);
        return clip;
    }
};

TEST_F(EffectTweensTest, aFireballGrowsOnItsWayAndIsGoneAtItsEnd) {
    const auto clip = newClip();
    // The way is 500 pixels long and takes 1.5 seconds unless a duration is given, as in the last
    // line. After 0.75 seconds x is half of 300, and the next 0.76 seconds pass the end by 0.01.
    EXPECT_FLOAT_EQ(tweenFireball(*clip, {0, 0}, {300, 400}), 1.5F);
    EXPECT_FLOAT_EQ(clip->rotation(), std::atan2(400.0F, 300.0F));
    tween::Tweens::advance(0.75);
    EXPECT_NEAR(clip->x(), 150, 0.01);
    EXPECT_NEAR(clip->scaleX(), 0.7, 0.001);
    EXPECT_NEAR(clip->scaleY(), 0.6, 0.001);
    tween::Tweens::advance(0.76);
    EXPECT_FALSE(clip->active() || clip->parent());
    EXPECT_FLOAT_EQ(tweenFireball(*newClip(), {0, 0}, {300, 400}, 0.5F), 0.5F);
}

TEST_F(EffectTweensTest, aFlashIsStretchedOverItsWay) {
    const auto clip = newClip("stoneSuperFlash_red");
    // A way of 560 pixels doubles the clip's length and leaves its width alone. The returned time
    // is 0.2 seconds shorter than the clip itself.
    EXPECT_NEAR(tweenFlash(*clip, {10, 0}, {10, 560}), clip->totalTime() - 0.2, 0.001);
    EXPECT_EQ(clip->position(), (Point{10, 0}));
    EXPECT_FLOAT_EQ(clip->scaleX(), 2);
    EXPECT_FLOAT_EQ(clip->scaleY(), 1);
}

TEST_F(EffectTweensTest, whatIsInAChestWaitsForTheLidAndJumpsInABow) {
    const auto clip = newClip();
    // The clip is hidden at 0.59 and visible at 0.89 seconds. It is then about 70 pixels to the
    // side, although both ends have x 0. It is near its end at 1.49 and inactive at 1.51.
    EXPECT_FLOAT_EQ(tweenChest(*clip, {0, 0}, {0, 200}, {}, 1), 1.5F);
    tween::Tweens::advance(0.59);
    EXPECT_FALSE(clip->visible());
    tween::Tweens::advance(0.3);
    EXPECT_TRUE(clip->visible());
    EXPECT_LT(Point::distance(clip->position(), {70, -75}), 25);
    tween::Tweens::advance(0.6);
    EXPECT_LT(Point::distance(clip->position(), {0, 200}), 10);
    tween::Tweens::advance(0.02);
    EXPECT_FALSE(clip->active());
}

TEST_F(EffectTweensTest, aLollipopComesWaitsAndGoesBack) {
    const auto clip = newClip();
    // The returned 2.5 seconds is not the end of the movement but about when the way back begins:
    // y is still 0 at 2.45, halfway back at 2.65, and the clip is gone at 2.85.
    EXPECT_FLOAT_EQ(tweenLollipop(*clip, {0, 100}, {0, 0}, true), 2.5F);
    EXPECT_EQ(clip->scaleX(), -1);
    player.seconds(2.45);
    EXPECT_EQ(clip->y(), 0);
    player.seconds(0.2);
    EXPECT_NEAR(clip->y(), 50, 12);
    player.seconds(0.2);
    EXPECT_FALSE(clip->active());
}

TEST_F(EffectTweensTest, aClipThatIsCleanedEarlyMovesNoMore) {
    const auto flying = newClip();
    const auto waiting = newClip();
    tweenClimb(*flying, {0, 0}, {1000, 0});
    tweenChest(*waiting, {0, 0}, {0, 200}, {}, 0);
    tween::Tweens::advance(0.3);
    for (const auto& clip : {flying, waiting}) {
        clip->clean();
        // A second clean() must do no harm, whether the clip was on its way or came from a chest.
        clip->clean();
        EXPECT_THAT(tween::Animation::of(clip.get()), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace game::board_view
