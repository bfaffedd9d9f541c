#include "animation/SkeletalAnimationClipDummy.h"
#include "animation/armature/ArmatureEvents.h"
#include "animation/getSkeletalInfoString.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

using testing::ElementsAre;

struct Counter : Object {
    void count() { ++calls; }
    int calls = 0;
};

struct SkeletalAnimationClipTest : AnimationTest {
    SkeletalAnimationClipTest() {
        // The extra text goes in right before the closing brace, so it has to begin with a comma.
        const auto animation = [](const char* name, const char* more) {
            return fmt::format(R"({{"name": "{}", "duration": 10, "timeline": [{{"name": "body",
                                    "frame": [{{"duration": 10, "transform": {{"x": 20}}}}]}}]{}}})",
                               name, more);
        };
        // The sign has a bone but no slot, and no timeline moves it, so it just follows the body
        // to 20.
        addSkeleton(fmt::format(R"({{"name": "hen", "bone": [{{"name": "body"}}, {{"name": "sign", "parent": "body"}}],
            "skin": [{{"slot": [{{"name": "body", "parent": "body", "display": [{{"name": "red"}}]}}]}}],
            "animation": [{}, {}, {}]}})",
                                animation("idle", R"(, "loop": 0)"), animation("idle_start", ""),
                                animation("slow", R"(, "scale": 1.5)")));
    }

    template <class Clip, class... Args>
    Ref<Clip> onStage(Args&&... args) {
        const auto clip = make<Clip>(std::forward<Args>(args)...);
        scenery->root()->addChild(clip);
        return clip;
    }

    Ref<SkeletalAnimationClip> hen() {
        const auto clip = onStage<SkeletalAnimationClip>();
        EXPECT_TRUE(clip->initialize(factory, "hen"));
        return clip;
    }

    Ref<Counter> counter = make<Counter>();
    // Has to come after counter, because members are initialized in this order and it takes the
    // counter's address.
    Delegate<void()> onComplete{counter.get(), &Counter::count};
};

TEST_F(SkeletalAnimationClipTest, callsBackOnceAfterTheFirstPass) {
    const auto clip = hen();
    clip->gotoAndPlay("", 3, onComplete);
    EXPECT_EQ(clip->animationName(), "idle");
    frame(0.9);
    // Three passes are asked for, but the callback comes after the first second: not yet at 0.9,
    // once at 1.1, and not again in the later passes.
    EXPECT_EQ(counter->calls, 0);
    frame(0.2);
    EXPECT_EQ(counter->calls, 1);
    frame(5);
    EXPECT_EQ(counter->calls, 1);

    clip->gotoAndPlay("slow", 1, onComplete);
    clip->gotoAndPlay("idle");
    frame(3);
    EXPECT_EQ(counter->calls, 1);  // the later call took its callback's place
    // Ten frames are one second, stretched by the scale of 1.5.
    EXPECT_FLOAT_EQ(clip->getAnimLength("slow"), 1.5F);
    EXPECT_EQ(clip->getAnimLength("none"), 0);
}

TEST_F(SkeletalAnimationClipTest, listsItsAnimationsForDebugging) {
    EXPECT_EQ(getSkeletalInfoString(*hen(), "- "), "- idle\n- idle_start\n- slow");
    // A clip without an armature gives an empty list instead of failing.
    EXPECT_EQ(getSkeletalInfoString(*make<SkeletalAnimationClip>()), "");
}

TEST_F(SkeletalAnimationClipTest, goesOnFromTheIntro) {
    const auto clip = hen();
    clip->gotoAndPlay("idle");
    // The intro is the animation with _start added to the current name. While it runs,
    // animationName() already gives the loop that follows.
    clip->playIntroAndLoop();
    EXPECT_EQ(clip->getCurrentState(), "idle_start");
    EXPECT_EQ(clip->animationName(), "idle");
    frame(1);
    EXPECT_EQ(clip->getCurrentState(), "idle");
}

struct Ender : Object {
    // The member is emptied before destroy() runs, so the clip is no longer held here while it
    // ends.
    void end(display::Event&) { std::exchange(clip, nullptr)->destroy(); }
    Ref<SkeletalAnimationClip> clip;
};

TEST_F(SkeletalAnimationClipTest, aListenerMayEndItAsItStarts) {
    const auto ender = make<Ender>();
    ender->clip = hen();
    // Keeps the clip in memory after the listener has let go of it, so that the juggler can still
    // be asked about it.
    const auto clip = ender->clip;
    clip->armature()->addEventListener(AnimationEvent::START, {ender.get(), &Ender::end});
    // The listener destroys the clip inside this call, which must not leave it in the juggler
    // afterwards.
    clip->gotoAndPlay("idle", 1, onComplete);
    EXPECT_FALSE(scenery->juggler.contains(clip.get()));
}

TEST_F(SkeletalAnimationClipTest, carriesWhatIsPutOnItsBones) {
    const auto clip = hen();
    clip->gotoAndPlay("idle");
    EXPECT_EQ(clip->getBoneSlot("none"), nullptr);

    const auto sign = clip->getBoneSlot("sign");
    // The bone has no slot of its own, yet it gets a container, and asking again returns the same
    // one.
    ASSERT_NE(sign, nullptr);
    EXPECT_EQ(clip->getBoneSlot("sign"), sign);
    addQuad(*sign);
    EXPECT_THAT(drawn(), ElementsAre("red 20 0", "red 20 0"));
    // The container has to survive a change of animation, although no timeline mentions its bone.
    clip->gotoAndPlay("slow");
    EXPECT_THAT(drawn(), ElementsAre("red 20 0", "red 20 0"));

    const auto body = clip->getBoneSlot("body");
    EXPECT_EQ(body->numChildren(), 1);  // the slot's former picture, which is hidden now
    // What is left is the square on the sign.
    EXPECT_THAT(drawn(), ElementsAre("red 20 0"));
}

TEST_F(SkeletalAnimationClipTest, aStandInBecomesTheFigure) {
    const auto clip = onStage<SkeletalAnimationClipDummy>("hen", ClipSettings{});
    clip->gotoAndPlay("idle");
    clip->gotoAndPlay("slow", 1, onComplete);
    EXPECT_EQ(clip->getCurrentState(), "slow");
    EXPECT_FALSE(clip->isReallyReady());
    // Time passes, but without a figure nothing ends, so the callback has to wait.
    frame(2);
    EXPECT_EQ(counter->calls, 0);
    clip->realInitialize(factory);
    EXPECT_TRUE(clip->isReallyReady());
    frame(2);
    EXPECT_EQ(counter->calls, 1);

    const auto ended = onStage<SkeletalAnimationClipDummy>("hen", ClipSettings{});
    ended->gotoAndPlay("idle");
    ended->dispose();
    // Data that arrives after the end must not bring the figure back to life.
    ended->realInitialize(factory);
    EXPECT_FALSE(ended->isReallyReady());
}

TEST_F(SkeletalAnimationClipTest, withoutAFigureNothingHappens) {
    const auto clip = onStage<SkeletalAnimationClip>();
    EXPECT_FALSE(clip->initialize(factory, "cow"));
    EXPECT_EQ(clip->numChildren(), 0);
    // Covers a clip that failed to initialize, its clone, and the clone of one that was never
    // initialized.
    for (const auto& each : {clip, clip->clone(), make<SkeletalAnimationClip>()->clone()}) {
        each->gotoAndPlay("idle", 1, onComplete);
        each->playIntroAndLoop();
        each->rewind(0.5F);
        each->stop(true);
        each->advanceTime(1);
        EXPECT_EQ(each->totalTime(), 0);
        EXPECT_EQ(each->getBoneSlot("body"), nullptr);
        EXPECT_EQ(each->getCurrentState(), "");
    }
    const auto gone = hen();
    gone->gotoAndPlay("idle");
    gone->destroy();
    // A destroyed clip must not be advanced any more.
    frame(1);
    EXPECT_EQ(gone->armature(), nullptr);
}

struct TarnFactoryTest : AnimationTest {};

TEST_F(TarnFactoryTest, takesASkeletonWithItsAtlasOrNeither) {
    const auto file = [] { return amfFile(skeletonOf(R"({"name": "ant"}, {"name": "bee"})")); };
    // The atlas has text where a number belongs, and the next call has no page. Both must leave
    // nothing of the skeleton behind, which is why the same skeleton can still be read afterwards.
    EXPECT_THROW(factory->readGfxObkect({file(), amfFile(R"({"SubTexture": [{"x": "1"}]})"), page()}),
                 std::runtime_error);
    EXPECT_THROW(factory->readGfxObkect({file(), amfFile("{}"), nullptr}), std::invalid_argument);
    EXPECT_EQ(factory->buildFastArmature("ant"), nullptr);
    factory->readGfxObkect({file(), amfFile("{}"), page()});
    EXPECT_EQ(factory->buildFastArmature("bee")->name(), "bee");
    EXPECT_EQ(factory->buildFastArmature("")->name(), "ant");
    EXPECT_EQ(factory->buildFastArmature("cow"), nullptr);
    EXPECT_EQ(factory->buildFastArmature("bee", {}, {.fromTextureAtlasName = "other"}), nullptr);
    EXPECT_EQ(factory->getFirstTextureAtlas(), factory->getTextureAtlas("zoo"));
    // The name is taken now, so a second complete set is refused.
    EXPECT_THROW(factory->readGfxObkect({file(), amfFile("{}"), page()}), std::invalid_argument);

    const auto bee = factory->buildFastArmature("bee");
    // The factory forgets its data, but a figure already built keeps what it needs.
    factory->dispose();
    EXPECT_EQ(factory->getSkeletonData("zoo"), nullptr);
    EXPECT_EQ(bee->name(), "bee");
}

TEST_F(AnimationTest, getBoneSlotTakesTheLastSlotOfTheBone) {
    addSkeleton(R"({"name": "cow", "bone": [{"name": "body"}], "skin": [{"slot": [
        {"name": "under", "parent": "body", "z": 0, "display": [{"name": "red"}]},
        {"name": "over", "parent": "body", "z": 1, "display": [{"name": "blue"}]}]}]})");
    const auto clip = make<SkeletalAnimationClip>();
    scenery->root()->addChild(clip);
    ASSERT_TRUE(clip->initialize(factory, "cow"));
    // Both slots hang on the body. The upper one, with the blue picture, gives way, and red stays
    // visible.
    clip->getBoneSlot("body");  // hides the slot's picture
    EXPECT_THAT(drawn(), ElementsAre("red 0 0"));
}

}  // namespace
}  // namespace game::animation
