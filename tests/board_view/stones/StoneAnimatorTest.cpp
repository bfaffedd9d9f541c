/*
 * Checks the animators that push a stone away or draw it to a point, and how they return to their
 * pools. Each is borrowed, given its values by init(), set on the wrapper and then advanced by
 * hand, so that place and scale can be read at exact times.
 */
#include "board_view/stones/CombineAnimator.h"
#include "board_view/stones/ExplodeForceAnimator.h"
#include "tests/board_view/stones/StonesTest.h"

namespace game::board_view {
namespace {

struct StoneAnimatorTest : StonesTest {
    StoneAnimatorTest() {
        deal({"RG"});
        wrapper = wrapperAt(0, 0);
    }

    Point scale() const { return {wrapper->scaleX(), wrapper->scaleY()}; }

    Ref<StoneWrapper> wrapper;
};

TEST_F(StoneAnimatorTest, aPushWaitsThenSquashesTheStoneAndLetsItComeBack) {
    const Ref<ExplodeForceAnimator> push = ExplodeForceAnimator::borrowObject();
    push->init(*wrapper, 0.9F, 1.1F, 0, {32, 32}, 10, 0.5F, 0.25F);
    wrapper->setCurrentAnimator(push);
    wrapper->setPosition({30, 30});
    // Still within the wait of 0.25 seconds, so the stone stays where it was put.
    push->advanceTime(0.2F);
    EXPECT_THAT(wrapper->position(), isAt(30, 30));
    push->advanceTime(0.3F);
    // Halfway through the push: the 10 that were asked for and 6.4 more, a tenth of a 64 wide
    // cell, which matches the scale of 0.9.
    EXPECT_THAT(wrapper->position(), isAt(32 + 10 + 6.4F, 32));
    EXPECT_THAT(scale(), isAt(0.9F, 1.1F));
    push->advanceTime(0.3F);
    EXPECT_THAT(wrapper->position(), isAt(32, 32));
    EXPECT_THAT(scale(), isAt(1, 1));
    EXPECT_EQ(wrapper->currentAnimator(), nullptr);
}

TEST_F(StoneAnimatorTest, aStoneThatIsDrawnToAPointStaysStretched) {
    const Ref<CombineAnimator> pull = CombineAnimator::borrowObject();
    pull->init(*wrapper, {32, 132}, 1.2F, 0.8F, 1);
    wrapper->setCurrentAnimator(pull);
    pull->advanceTime(0.5F);
    // The pull speeds up: half the time covers a quarter of the 100, so 32 + 25 = 57.
    EXPECT_THAT(wrapper->position(), isAt(32, 57));
    pull->advanceTime(0.5F);
    EXPECT_THAT(scale(), isAt(0.8F, 1.2F));
}

TEST_F(StoneAnimatorTest, goesBackToItsOwnPoolOnceWhenItsStoneIsGone) {
    const int others = scenery->juggler.activeCount();
    const Ref<ExplodeForceAnimator> push = ExplodeForceAnimator::borrowObject();
    push->init(*wrapper, 1, 1, 0, {32, 32}, 10, 1, 0);
    wrapper->setCurrentAnimator(push);
    push->play();
    // Playing twice must add the animator to the juggler once.
    push->play();
    EXPECT_EQ(scenery->juggler.activeCount(), others + 1);

    stones->removeWrapper(stone(0, 0), true);
    EXPECT_FALSE(scenery->juggler.contains(push.get()));
    // Removing the stone has already given the animator back. A second return would let two
    // borrowers get the same object, which the last line rules out.
    push->finish();
    EXPECT_NE(BounceAnimator::borrowObject(), push);
    EXPECT_EQ(ExplodeForceAnimator::borrowObject(), push);
    EXPECT_NE(ExplodeForceAnimator::borrowObject(), push);
}

}  // namespace
}  // namespace game::board_view
