/*
 * Records an animation from one armature and plays the recording on others, once with meshes and
 * once with slots. A recording is a row of finished frames, and a frame holds the state at the end
 * of its step, so even the first one shows some movement. Armatures have to be bound to the
 * recordings before they play them.
 */
#include "animation/recorded/AnimationCache.h"
#include "animation/recorded/AnimationCacheManager.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

using testing::ElementsAre;
using Type = FastArmature::DisplayType;

/// A second in which a red square goes from 0 to 300, and a green one hides.
struct RecordingTest : AnimationTest {
    RecordingTest() {
        addSkeleton(R"({"name": "car", "bone": [{"name": "a"}, {"name": "b"}],
            "skin": [{"slot": [{"name": "a", "parent": "a", "z": 0, "display": [{"name": "red"}]},
                               {"name": "b", "parent": "b", "z": 1, "display": [{"name": "green"}]}]}],
            "animation": [{"name": "go", "duration": 10, "timeline": [
                {"name": "a", "frame": [{"duration": 10, "transform": {"x": 0}}, {"transform": {"x": 300}}]},
                {"name": "b", "frame": [{"duration": 5}, {"duration": 5, "displayIndex": -1}]}]}]})");
    }
};

TEST_F(RecordingTest, manyShowOneRecordingOfMeshes) {
    const auto generator = factory->buildFastArmature("car", {.displayType = Type::MeshGenerator});
    const auto recordings = generator->enableAnimationCache(30);
    const auto recorded = std::dynamic_pointer_cast<const MeshAnimationCache>(recordings->getAnimationCache("go"));
    // One second at 30 frames, so the red square moves 10 in each.
    EXPECT_EQ(recorded->frames.size(), 30U);
    // The recordings must outlive the armature they were made from.
    generator->dispose();

    const auto car = factory->buildCachedMeshArmature("car");
    scenery->root()->addChild(car->display());
    recordings->bindCacheUserArmature(*car);
    // Two seconds for a recording of one second, so a step of 1 is half of it.
    car->animation().gotoAndPlay("go", {.duration = 2});
    EXPECT_THAT(drawn(), ElementsAre("red 10 0", "green 0 0"));
    car->advanceTime(1);
    EXPECT_THAT(drawn(), ElementsAre("red 150 0"));  // frame 14 shows the end of the 15th step
    car->advanceTime(1);
    EXPECT_THAT(drawn(), ElementsAre("red 300 0"));
    EXPECT_TRUE(car->animation().isComplete());
    car->animation().gotoAndStop("go", 0.25F);
    // Frame 7 is the end of the eighth step: 8 * 10 = 80.
    EXPECT_THAT(drawn(), ElementsAre("red 80 0", "green 0 0"));

    // An armature without recordings must get through playing without an error.
    const auto unbound = factory->buildCachedMeshArmature("car");
    unbound->animation().gotoAndPlay("go");
    unbound->advanceTime(0.5F);

    // What was recorded can still be played on bones.
    EXPECT_NE(factory->buildFastArmature("car", {.animations = {"go"}}), nullptr);
}

TEST_F(RecordingTest, slotsPlayRecordingsToo) {
    const auto first = show("car");
    // A rate of 0 takes the skeleton's own, which gives ten frames of 30 each.
    const auto recordings = first->enableAnimationCache(0);
    EXPECT_EQ(std::dynamic_pointer_cast<const AnimationCache>(recordings->getAnimationCache("go"))->frameCount(), 10U);
    first->animation().gotoAndStop("go", 0);
    EXPECT_THAT(drawn(), ElementsAre("red 30 0", "green 0 0"));
    const auto rider = make<display::Sprite>();
    first->getSlot("a")->setDisplay(rider);
    // A display put in by hand takes the recorded place at once.
    EXPECT_EQ(rider->x(), 30);
    first->display()->removeFromParent();

    const auto second = show("car");
    recordings->bindCacheUserArmature(*second);
    second->animation().gotoAndPlay("go", {.playTimes = 0});
    EXPECT_THAT(drawn(), ElementsAre("red 30 0", "green 0 0"));
    second->advanceTime(0.7F);
    EXPECT_THAT(drawn(), ElementsAre("red 210 0"));
    second->animation().setAnimationCacheManager(nullptr);
    // Without the reset, gotoAndPlay would leave the running animation as it is. Played on bones
    // again, it begins at exactly 0 and not at 30.
    second->resetAnimation();
    second->animation().gotoAndPlay("go");
    EXPECT_THAT(drawn(), ElementsAre("red 0 0", "green 0 0"));
}

}  // namespace
}  // namespace game::animation
