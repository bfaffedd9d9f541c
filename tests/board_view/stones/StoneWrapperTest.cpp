/*
 * Tests how a single wrapper keeps up with its stone when the stone changes kind, layer, level or
 * blockers. The tests mostly change the stone first and then tell the wrapper or the layer, so
 * they can see what is shown at once, what is shown step by step and what remains until an
 * animation is over. References to wrappers and views are held so that these can still be examined
 * after the layer has let go of them.
 */
#include "tests/board_view/stones/StonesTest.h"

namespace game::board_view {
namespace {

using match3::GameStone;
using match3::StoneEffect;
using match3::StoneType;

struct StoneWrapperTest : StonesTest {
    // Asks the first child of the view, not the view itself, so the view needs at least one child.
    static bool isStoneSeen(const StoneWrapper& wrapper) { return wrapper.view()->getChildAt(0)->visible(); }
};

TEST_F(StoneWrapperTest, followsItsStoneToAnotherKindAndLayer) {
    deal({"R"});
    const Ref<StoneWrapper> wrapper = wrapperAt(0, 0);
    // Held so that its disposal can be checked after the wrapper has dropped it. A new colour
    // keeps this view, while the change to a plate replaces it.
    const Ref<BaseStoneGfx> first = refTo(wrapper->view());
    stone(0, 0).setStoneType(StoneType::BLUE);
    stone(0, 0).setEffect(StoneEffect::CLIMB);
    wrapper->update();
    EXPECT_EQ(wrapper->view(), first.get());
    EXPECT_EQ(wrapper->parent(), stones->leverLayer.get());

    stone(0, 0).setEffect(StoneEffect::NONE);
    stone(0, 0).setStoneType(StoneType::RANDOM);
    wrapper->update();
    EXPECT_EQ(wrapper->stoneType(), StoneType::BLUE) << "what has no colour yet isn't shown";

    stone(0, 0).setStoneType(StoneType::PLATE);
    wrapper->update();
    EXPECT_TRUE(first->disposed());
    EXPECT_EQ(wrapper->numChildren(), 1);
}

TEST_F(StoneWrapperTest, blockersGoOneLevelAtATimeUnlessTheStoneDestroysThem) {
    deal({"RG"}, [&] { stone(0, 0).amberLevel = stone(1, 0).amberLevel = 3; });
    // The stones lose all three levels at once, but the wrapper still shows 3. Each explosion
    // takes one off, giving 2, 1 and 0, and until the last the layer must not count the stone as
    // free of blockers.
    stone(0, 0).amberLevel = stone(1, 0).amberLevel = 0;
    for (const int left : {2, 1, 0}) {
        EXPECT_FALSE(stones->withoutBlockers(stone(0, 0)));
        wrapperAt(0, 0)->blockerExplode(Blocker::Amber);
        EXPECT_EQ(wrapperAt(0, 0)->getBlockerLevel(Blocker::Amber), left);
    }
    EXPECT_EQ(stones->amberLayer->numChildren(), 1);
    // An ordinary update leaves the outdated amber for explosions to remove. It goes at once only
    // when the stone has destroyBlockers set.
    stones->updateStone(&stone(1, 0));
    EXPECT_EQ(stones->amberLayer->numChildren(), 1);
    stone(1, 0).destroyBlockers = true;
    stones->updateStone(&stone(1, 0));
    EXPECT_EQ(stones->amberLayer->numChildren(), 0);
}

TEST_F(StoneWrapperTest, thickBlockersHideTheStone) {
    // The cases lie on both sides of the limits: amber hides the stone from level 3 and ink from
    // level 2.
    const struct {
        int GameStone::* blocker;
        int level;
        bool isSeen;
    } cases[] = {{&GameStone::sandLevel, 1, false},      {&GameStone::netLevel, 2, true},
                 {&GameStone::amberLevel, 2, true},      {&GameStone::amberLevel, 3, false},
                 {&GameStone::inkElementLevel, 1, true}, {&GameStone::inkElementLevel, 2, false}};
    for (const auto& each : cases) {
        deal({"R"}, [&] { stone(0, 0).*each.blocker = each.level; });
        // The distance between the pointers is the index of the case, so the loop must use a
        // reference and not a copy.
        EXPECT_EQ(isStoneSeen(*wrapperAt(0, 0)), each.isSeen) << &each - cases;
    }
}

TEST_F(StoneWrapperTest, takesItsOwnBlockerAlongWhenItHasMovedToTheCellOfAnother) {
    deal({"RG"}, [&] { stone(0, 0).netLevel = stone(1, 0).netLevel = 1; });
    const Ref<StoneBlockerGfx> own = refTo(wrapperAt(0, 0)->getBlocker(Blocker::Net));
    const Ref<StoneBlockerGfx> other = refTo(wrapperAt(1, 0)->getBlocker(Blocker::Net));
    // The stones change cells but the net layer doesn't know yet, so at (1, 0) it still has the
    // other stone's net. Removal has to go by the wrapper and not by the cell; synkTable then
    // files the remaining net under (0, 0).
    board->field().swap(&stone(0, 0), &stone(1, 0));
    stones->removeWrapper(stone(1, 0), true);
    EXPECT_TRUE(own->disposed());
    EXPECT_EQ(stones->netLayer->getView(1, 0), other.get());
    stones->netLayer->synkTable();
    EXPECT_EQ(stones->netLayer->getView(0, 0), other.get());
}

TEST_F(StoneWrapperTest, showsEachHitOfAStoneThatIsGoneAlreadyAndLeavesAfterTheLast) {
    deal({"R"}, [&] {
        stone(0, 0).setStoneType(StoneType::PLATE);
        stone(0, 0).setLevel(2);
    });
    const Ref<StoneWrapper> wrapper = wrapperAt(0, 0);
    // The stone falls from 2 to 0, so two hits are still to be shown. The first brings the view to
    // level 1 and the second takes the wrapper off its cell.
    stone(0, 0).setLevel(0);
    player.seconds(stones->explodeStone(stone(0, 0), true, {}) + 1);
    EXPECT_EQ(wrapper->view()->level(), 1);
    EXPECT_EQ(wrapperAt(0, 0), wrapper);

    const float seconds = stones->explodeStone(stone(0, 0), true, {});
    ASSERT_GT(seconds, 0.1);
    EXPECT_EQ(wrapperAt(0, 0), nullptr);
    // The wrapper has left the cell but remains on the screen for the reported time: it is there
    // 0.05 seconds before the end and gone 0.05 seconds after it.
    player.seconds(seconds - 0.05);
    EXPECT_FALSE(wrapper->disposed());
    player.seconds(0.1);
    EXPECT_EQ(stones->middleLayer->numChildren(), 0);
    // With no wrapper left to animate, the plate's own delay is returned.
    EXPECT_EQ(stones->explodeStone(stone(0, 0), true, {}), StoneType::PLATE->unlockFallDelay);
}

TEST_F(StoneWrapperTest, aChestLiesBeneathItsNetAndShowsAtOnceWhatAHitHasLeftOfIt) {
    deal({"R"}, [&] {
        stone(0, 0).setStoneType(StoneType::CHEST);
        stone(0, 0).setLevel(3);
        stone(0, 0).netLevel = 1;
    });
    const Ref<StoneWrapper> chest = wrapperAt(0, 0);
    EXPECT_EQ(chest->parent(), stones->middleLayer.get());
    stone(0, 0).netLevel = 0;
    chest->update();
    EXPECT_EQ(chest->parent(), stones->topLayer.get());

    // From 3 to 1 in one explosion: unlike the plate, the chest doesn't stop at level 2.
    stone(0, 0).setLevel(1);
    chest->explode(true, {});
    EXPECT_EQ(chest->view()->level(), 1);
}

TEST_F(StoneWrapperTest, aSilentExplosionTakesNoTime) {
    deal({"R"}, [&] { stone(0, 0).setStoneType(StoneType::PLATE); });
    stone(0, 0).setLevel(0);
    stone(0, 0).silentExplode = true;
    EXPECT_EQ(stones->explodeStone(stone(0, 0), true, {}), 0);
    EXPECT_EQ(stones->middleLayer->numChildren(), 0);
}

}  // namespace
}  // namespace game::board_view
