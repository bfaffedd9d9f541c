/*
 * Builds small skeletons from JSON text and checks how the figures made from them move, draw,
 * fade, nest and send events. The functions slot, timeline, animation and cat put the text
 * together, addSkeleton hands it to the factory, and the tests then play an animation and step it
 * on with advanceTime. Results are read from the global transforms of bones, from drawn(), which
 * lists pictures from back to front with their positions, or from an Audience that writes down
 * events. Ten frames last one second throughout, so a key of duration 5 takes half a second.
 */
#include "animation/armature/ArmatureEvents.h"
#include "display/drawing/Image.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

using display::DisplayObject;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using Type = FastArmature::DisplayType;

// The slot hangs on the bone of its own name. The displays are a comma-separated list, and a key's
// displayIndex counts into it from 0, with -1 showing nothing.
std::string slot(const std::string& name, int z, const std::string& displays) {
    return fmt::format(R"({{"name": "{0}", "parent": "{0}", "z": {1}, "display": [{2}]}})", name, z, displays);
}

constexpr const char* RED = R"({"name": "red"})";
constexpr const char* GREEN = R"({"name": "green"})";
constexpr const char* BLUE = R"({"name": "blue"})";

/// An armature of a body, an arm attached to it, and a hat. Each shows one picture; the arm has a second one.
std::string cat(const std::string& animations) {
    // The arm is listed before its parent, and the slots are listed out of their z order, so
    // neither the building of bones nor the drawing order may depend on the order in the text. The
    // arm has no offset of its own and therefore stands at the body's x of 100, while the hat
    // stays at 0.
    return fmt::format(R"({{"name": "cat",
        "bone": [{{"name": "arm", "parent": "body"}}, {{"name": "body", "transform": {{"x": 100}}}}, {{"name": "hat"}}],
        "skin": [{{"slot": [{}, {}, {}]}}], "animation": [{}]}})",
                       slot("hat", 2, BLUE), slot("body", 0, RED), slot("arm", 1, fmt::format("{}, {}", GREEN, BLUE)),
                       animations);
}

std::string animation(const std::string& name, const std::string& timelines, const std::string& more = "") {
    return fmt::format(R"({{"name": "{}", "duration": 10, "timeline": [{}]{}}})", name, timelines, more);
}

std::string timeline(const std::string& bone, const std::string& frames) {
    return fmt::format(R"({{"name": "{}", "frame": [{}]}})", bone, frames);
}

const std::string STILL = R"({"duration": 10})";
// Has to stay below STILL, because constants of one file are initialized from top to bottom and
// this one is built from it.
const std::string ALL_STILL = timeline("body", STILL) + ", " + timeline("arm", STILL) + ", " + timeline("hat", STILL);

struct FastArmatureTest : AnimationTest {
    /// The x positions of a bone after each of several steps of a quarter of a second.
    static std::vector<float> placesAt(FastArmature& figure, const char* bone, int steps) {
        std::vector<float> places;
        for (int i = 0; i < steps; ++i) {
            figure.advanceTime(0.25F);
            places.push_back(figure.getBone(bone)->global().x);
        }
        return places;
    }
};

TEST_F(FastArmatureTest, movesBonesFromKeyToKey) {
    // The first key has no transform, which counts as 0, so the bone goes from 0 to 100 within the
    // first half second.
    const std::string frames = timeline("body", R"({"duration": 5}, {"duration": 5, "transform": {"x": 100}})");
    const std::string walker = R"({{"name": "{}", "bone": [{{"name": "body", "transform": {{"x": 10}}}}],
                                    "animation": [{}]}})";
    addSkeleton(fmt::format(fmt::runtime(walker), "local", animation("go", frames)));
    const auto local = factory->buildFastArmature("local");
    local->animation().gotoAndPlay("go");
    // Local keys are added to the bone's rest of 10. After a quarter of a second that gives 10 +
    // 50 = 60, then 110, and in a single pass the last key holds.
    EXPECT_THAT(placesAt(*local, "body", 4), ElementsAre(60, 110, 110, 110));

    // The new factory starts without the first skeleton, while the figure built before keeps
    // working on its own.
    factory = make<TarnFactory>();
    addSkeleton(fmt::format(fmt::runtime(walker), "global", animation("go", frames)), 10, true);
    const auto global = factory->buildFastArmature("global");
    global->animation().gotoAndPlay("go");
    // Keys of a global animation are places in the armature, so the rest of 10 isn't added to
    // them.
    EXPECT_THAT(placesAt(*global, "body", 4), ElementsAre(50, 100, 100, 100));
    global->animation().gotoAndPlay("go", {.playTimes = 0});
    // With endless playing, the last key leads back to the first one: 100 at half a second, 50 at
    // three quarters and 0 when the next pass begins.
    EXPECT_THAT(placesAt(*global, "body", 5), ElementsAre(50, 100, 50, 0, 50));
}

/// Also where one long step leads from the last key of a pass to the last one of the final pass.
TEST_F(FastArmatureTest, endsOnTheLastKey) {
    addSkeleton(fmt::format(R"({{"name": "walker", "bone": [{{"name": "body"}}], "animation": [{}]}})",
                            animation("go", timeline("body", R"({"duration": 5},
                                                                {"duration": 5, "transform": {"x": 100}})"))));
    const auto walker = factory->buildFastArmature("walker");
    walker->animation().gotoAndPlay("go", {.playTimes = 2});
    walker->advanceTime(0.75F);
    // A second pass is still to come, so the bone is on its way back to the first key, half way
    // from 100 to 0.
    EXPECT_EQ(walker->getBone("body")->global().x, 50);
    // This step goes from 0.75 to 2.75 seconds, past the end of both passes at 2. The bone must
    // stop at 100 and not at some place on the way back.
    walker->advanceTime(2);
    EXPECT_EQ(walker->getBone("body")->global().x, 100);
}

/// At its keys, each bone of a global animation stands where the file says, however its parents are turned.
TEST_F(FastArmatureTest, globalPosesComeOutAsTheyWereDrawn) {
    // Both skews get the same angle, which makes a plain turn. The scale of 2 would double from
    // bone to bone if a child still took on its parent's scale.
    const auto key = [](float x, float turn) {
        return fmt::format(
            R"({{"duration": 5, "transform": {{"x": {}, "y": 7, "skX": {}, "skY": {}, "scX": 2, "scY": 2}}}})", x, turn,
            turn);
    };
    addSkeleton(fmt::format(R"({{"name": "chain",
        "bone": [{{"name": "a", "transform": {{"x": 10, "y": 3}}}}, {{"name": "b", "parent": "a"}}, {{"name": "c", "parent": "b"}}],
        "animation": [{}]}})",
                            animation("go", timeline("a", key(1, 10) + "," + key(2, 90)) + "," +
                                                timeline("b", key(3, 40) + "," + key(4, 170)) + "," +
                                                timeline("c", key(5, 70) + "," + key(6, -100)))),
                10, true);
    const auto figure = factory->buildFastArmature("chain");
    figure->animation().gotoAndPlay("go");
    const auto expectPose = [&](const char* bone, float x, float degrees) {
        const BoneTransform& pose = figure->getBone(bone)->global();
        EXPECT_NEAR(pose.x, x, 1e-3F) << bone;
        EXPECT_NEAR(pose.y, 7, 1e-3F) << bone;
        // The cosine of the difference is 1 for equal angles, also when they are full turns apart,
        // such as -100 and 260 degrees. The tolerance lets through about 0.8 degrees.
        EXPECT_NEAR(std::cos(pose.skewX - degrees * 0.0174532925F), 1, 1e-4F) << bone;
        EXPECT_NEAR(pose.scaleX, 2, 1e-3F) << bone;
    };
    // The rest of the first bone, 10 and 3, must not show in any of these places.
    expectPose("a", 1, 10);
    expectPose("b", 3, 40);
    expectPose("c", 5, 70);
    figure->advanceTime(0.5F);
    expectPose("a", 2, 90);
    expectPose("b", 4, 170);
    expectPose("c", 6, -100);
}

TEST_F(FastArmatureTest, drawsItsPartsInTheirOrder) {
    // In wave the arm shows its second picture 20 lower, and from half a second on none at all.
    addSkeleton(cat(animation("stand", ALL_STILL) + ", " +
                    animation("wave", timeline("body", STILL) + ", " +
                                          timeline("arm", R"({"duration": 5, "displayIndex": 1, "transform": {"y": 20}},
                                                             {"duration": 5, "displayIndex": -1})"))));
    // Sprites and meshes reach the screen in different ways but must give the same list.
    for (const Type type : {Type::Sprite, Type::Mesh}) {
        const auto figure = show("cat", {.displayType = type});
        EXPECT_EQ(figure->display()->name(), type == Type::Mesh ? "MeshArmature" : "Armature");
        EXPECT_THAT(drawn(), ElementsAre("red 100 0", "green 100 0", "blue 0 0"));
        figure->animation().gotoAndPlay("wave");  // this animation hides the hat
        EXPECT_THAT(drawn(), ElementsAre("red 100 0", "blue 100 20"));
        figure->advanceTime(0.5F);
        EXPECT_THAT(drawn(), ElementsAre("red 100 0"));
        figure->animation().gotoAndPlay("stand");
        EXPECT_THAT(drawn(), ElementsAre("red 100 0", "green 100 0", "blue 0 0"));
        // Hiding the bone takes its picture out of the drawing while the animation and the slot's
        // display index stay as they are.
        figure->getBone("arm")->setVisible(false);
        EXPECT_THAT(drawn(), ElementsAre("red 100 0", "blue 0 0"));
        figure->getBone("arm")->setVisible(true);

        // A moment that is shown again undoes what was done to a slot since.
        figure->animation().gotoAndStop("wave", 0);
        // Puts the green picture back by hand. The next gotoAndStop asks for the moment that is
        // already shown, so skipping it as unchanged would leave green in place of blue.
        figure->getSlot("arm")->changeDisplayIndex(0);
        figure->animation().gotoAndStop("wave", 0);
        EXPECT_THAT(drawn(), ElementsAre("red 100 0", "blue 100 20"));
        // Takes the figure off the scene, or the next round would draw it as well.
        figure->display()->removeFromParent();
    }
}

TEST_F(FastArmatureTest, ofOneNumberOnlyTheFirstSlotKeepsItsPlace) {
    addSkeleton(fmt::format(R"({{"name": "pile", "bone": [{{"name": "a"}}, {{"name": "b"}}, {{"name": "c"}}],
                                 "skin": [{{"slot": [{}, {}, {}]}}]}})",
                            slot("a", 0, RED), slot("b", 7, GREEN), slot("c", 7, BLUE)));
    for (const Type type : {Type::Sprite, Type::Mesh}) {
        const auto figure = show("pile", {.displayType = type});
        // The slots b and c share the number 7. The first of them stays above a, and the second
        // goes to the very back, although 7 is more than 0.
        EXPECT_THAT(drawn(), ElementsAre("blue 0 0", "red 0 0", "green 0 0"));
        figure->display()->removeFromParent();
    }
}

TEST_F(FastArmatureTest, coloursGoFromKeyToKey) {
    addSkeleton(cat(animation("fade", timeline("body", R"({"duration": 5, "colorTransform": {"aM": 100, "rM": 300}},
                                                          {"duration": 5, "colorTransform": {"aM": 0, "gM": 50, "rM": -100}})"))));
    for (const Type type : {Type::Sprite, Type::Mesh}) {
        // Naming the animation builds the body alone, since fade has no other timeline. The first
        // thing drawn is therefore the body's picture.
        const auto figure = show("cat", {.displayType = type, .animations = {"fade"}});
        // Draws a frame without letting time pass and takes the colour of the first vertex that
        // reached the engine.
        const auto color = [this] {
            frame(0);
            return engine::drawn()[0].vertices[0].color;
        };
        figure->animation().gotoAndPlay("fade");
        EXPECT_EQ(color(), engine::VertexColor::fromBytes(255, 255, 255, 255));  // can't get redder than that
        figure->advanceTime(0.25F);
        // Half way, red is (300 - 100) / 2 = 100 percent, green (100 + 50) / 2 = 75 and alpha 50.
        // As bytes, 191.25 and 127.5 are cut to 191 and 127.
        EXPECT_EQ(color(), engine::VertexColor::fromBytes(255, 191, 255, 127));
        // At nine tenths of the way red is 300 - 0.9 * 400 = -60 percent, which must stop at 0 and
        // not wrap round to a bright value.
        figure->animation().gotoAndStop("fade", 0.45F);
        EXPECT_EQ(color().r, 0);
        figure->display()->removeFromParent();
    }
}

TEST_F(FastArmatureTest, fadesInFromItsRest) {
    addSkeleton(cat(animation(
        "go", timeline("body", R"({"duration": 10, "transform": {"x": 50, "skX": 90, "skY": 90, "scX": 3}})"))));
    const auto figure = factory->buildFastArmature("cat");
    figure->animation().gotoAndPlay("go", {.fadeInTime = 1});
    // A fade begins at the rest pose of 100, not at the animation's first key, which is 100 + 50 =
    // 150.
    EXPECT_EQ(figure->getBone("body")->global().x, 100);
    figure->advanceTime(0.5F);
    // Half of the fade covers half of the way from 100 to 150, and the scale is likewise half way
    // from 1 to 3.
    EXPECT_EQ(figure->getBone("body")->global().x, 125);
    EXPECT_FLOAT_EQ(figure->getBone("body")->global().scaleX, 2);
    // The animation's own time waits until the fade is over.
    EXPECT_EQ(figure->animation().lastAnimationState().currentTime(), 0);
    figure->advanceTime(0.5F);
    EXPECT_EQ(figure->getBone("body")->global().x, 150);
}

TEST_F(FastArmatureTest, findsTheBoneOfWhatIsShown) {
    addSkeleton(cat(animation("stand", ALL_STILL)));
    const auto figure = factory->buildFastArmature("cat");
    const Ref<DisplayObject> arm = figure->getSlot("arm")->display();
    EXPECT_EQ(figure->getBoneByDisplay(arm.get()), figure->getBone("arm"));
    // The arm now shows its second picture, so the first one belongs to no bone any more, even
    // though the slot can show it again later.
    figure->getSlot("arm")->changeDisplayIndex(1);
    EXPECT_EQ(figure->getBoneByDisplay(arm.get()), nullptr);
    figure->getSlot("arm")->changeDisplayIndex(-1);
    // The arm's slot shows nothing now, and asking for a null display must not find that bone.
    EXPECT_EQ(figure->getBoneByDisplay(nullptr), nullptr);
}

TEST_F(FastArmatureTest, buildsOnlyWhatItsAnimationsNeed) {
    addSkeleton(cat(animation("stand", timeline("arm", STILL)) + ", " +
                    animation("wave", timeline("arm", R"({"displayIndex": 1})")) + ", " + animation("all", ALL_STILL)));
    // The animation stand has a timeline for the arm only, so the hat isn't built, and the body
    // comes as a bone without a slot.
    const auto small = show("cat", {.animations = {"stand"}});
    EXPECT_EQ(small->getBone("hat"), nullptr);
    EXPECT_NE(small->getBone("body"), nullptr);  // kept, because the arm is attached to it
    EXPECT_EQ(small->slotList().size(), 1U);
    // The figure can play an animation it wasn't built for, but moves just the parts it has: red
    // and blue stay away.
    small->animation().gotoAndPlay("all");
    EXPECT_THAT(drawn(), ElementsAre("green 100 0"));
    small->display()->removeFromParent();

    // With allowChange, missing parts are built when an animation needs them, and parts without a
    // timeline are hidden again, as wave shows afterwards.
    const auto growing = show("cat", {.animations = {"stand"}, .allowChange = true});
    EXPECT_THAT(drawn(), ElementsAre("green 100 0"));
    growing->animation().gotoAndPlay("all");
    EXPECT_THAT(drawn(), ElementsAre("red 100 0", "green 100 0", "blue 0 0"));
    growing->animation().gotoAndPlay("wave");
    EXPECT_THAT(drawn(), ElementsAre("blue 100 0"));

    // A wrong name is reported while building, before a figure exists, and one good name beside it
    // doesn't help.
    EXPECT_THAT([&] { factory->buildFastArmature("cat", {.animations = {"stand", "fly"}}); },
                ThrowsMessage<std::invalid_argument>("No animation fly"));
}

TEST_F(FastArmatureTest, figuresInSlotsPlayAlong) {
    // The box has one slot, which holds the pearl, a whole armature set 5 to the right. Both have
    // an animation named open, and the second key of the box's open tells the pearl to play close.
    const std::string box =
        fmt::format(R"({{"name": "box", "bone": [{{"name": "b"}}], "skin": [{{"slot": [{}]}}], "animation": [{}]}})",
                    slot("b", 0, R"({"name": "pearl", "type": "armature", "transform": {"x": 5}})"),
                    animation("open", timeline("b", R"({"duration": 5}, {"duration": 5, "action": "close"})")) + ", " +
                        animation("shut", timeline("b", STILL)));
    const std::string pearl =
        fmt::format(R"({{"name": "pearl", "bone": [{{"name": "b"}}], "skin": [{{"slot": [{}]}}], "animation": [{}]}})",
                    slot("b", 0, RED),
                    animation("open", timeline("b", R"({"duration": 10, "transform": {"x": 10}})")) + ", " +
                        animation("close", timeline("b", R"({"duration": 10, "transform": {"x": 20}})")));
    addSkeleton(box + ", " + pearl);
    const auto figure = show("box");
    figure->animation().gotoAndPlay("open");
    // The pearl starts the animation of the same name along with the box: its own 10 and the
    // slot's 5 make 15.
    EXPECT_THAT(drawn(), ElementsAre("red 15 0"));
    figure->advanceTime(0.5F);
    // The action at half a second has switched the pearl to close, whose key is at 20, so the
    // picture is at 20 + 5 = 25.
    EXPECT_THAT(drawn(), ElementsAre("red 25 0"));
    FastArmature& child = *figure->getBone("b")->childArmature();
    EXPECT_EQ(child.animation().lastAnimationName(), "close");

    // What listens to the pearl may change what the box plays.
    child.addEventListener(AnimationEvent::START, display::Listener::closure(figure.get(), [&](display::Event&) {
                               // The pearl also starts open when the box does. Without this
                               // condition the box would be switched to shut at once, before the
                               // key with the action is reached.
                               if (child.animation().lastAnimationName() == "close") {
                                   figure->animation().gotoAndPlay("shut");
                               }
                           }));
    figure->animation().gotoAndPlay("open");
    // The box reaches its second key, the pearl starts close, and the listener replaces the box's
    // animation while the box is still inside advanceTime. The update has to cope with that and
    // leave shut playing.
    figure->advanceTime(0.5F);
    EXPECT_EQ(figure->animation().lastAnimationName(), "shut");
    EXPECT_THAT([&] { factory->buildFastArmature("box", {.displayType = Type::Mesh}); },
                ThrowsMessage<std::invalid_argument>(HasSubstr("Mesh armature doesn't support child armatures")));
}

TEST_F(FastArmatureTest, anotherDisplayTakesOverThePlace) {
    addSkeleton(cat(animation("stand", ALL_STILL)));
    const auto figure = show("cat");
    FastSlot& body = *figure->getBone("body")->slot();
    // Kept so that it can be put back at the end.
    const Ref<DisplayObject> former = body.display();
    const auto other = make<display::Image>(factory->getTextureAtlas("zoo")->getTexture("blue"));
    body.setDisplay(other);
    // The new picture takes over both the position of the bone and the place at the very back.
    EXPECT_THAT(drawn(), ElementsAre("blue 100 0", "green 100 0", "blue 0 0"));
    EXPECT_EQ(former->parent(), nullptr);
    // A null display empties the slot, and the slot can still take another one afterwards.
    body.setDisplay(nullptr);
    EXPECT_THAT(drawn(), ElementsAre("green 100 0", "blue 0 0"));
    body.setDisplay(former);
    EXPECT_THAT(drawn(), ElementsAre("red 100 0", "green 100 0", "blue 0 0"));
}

// Writes down events as text in the order they arrive. Frame events add their label and, if they
// come from a bone, its name, as in "boneFrameEvent left body".
struct Audience : Object {
    void hear(display::Event& event) {
        heard.push_back(event.type().text());
        if (const auto* const frame = dynamic_cast<const FrameEvent*>(&event)) {
            heard.back() += " " + frame->frameLabel + (frame->bone ? " " + frame->bone->name() : "");
        }
        // Runs after the event is written down, so the list is complete even if the callback ends
        // the sender.
        if (onHear) {
            onHear();
        }
    }

    std::vector<std::string> heard;
    std::function<void()> onHear;
};

struct AnimationEventTest : FastArmatureTest {
    AnimationEventTest() {
        addSkeleton(cat(animation(
            "go", timeline("body", R"({"duration": 5, "event": "left"}, {"duration": 5, "event": "right"})"))));
        figure = factory->buildFastArmature("cat");
        // Frame events of the whole animation aren't listened to here; the test that needs them
        // adds its own listener.
        for (const auto& type : {AnimationEvent::START, AnimationEvent::COMPLETE, AnimationEvent::LOOP_COMPLETE}) {
            figure->addEventListener(type, {audience.get(), &Audience::hear});
        }
        figure->addEventListener(FrameEvent::BONE_FRAME_EVENT, {audience.get(), &Audience::hear});
    }

    std::vector<std::string> heardAfter(float seconds) {
        figure->advanceTime(seconds);
        // Taking the list also empties it, so the next call returns new events only. Events sent
        // by gotoAndPlay before the call are included.
        return std::exchange(audience->heard, {});
    }

    // Declared before the figure, so it is destroyed after the figure whose listeners point to it.
    Ref<Audience> audience = make<Audience>();
    Ref<FastArmature> figure;
};

TEST_F(AnimationEventTest, tellsWhatHappensInItsOrder) {
    const BaseAnimationState& state = *figure->animation().gotoAndPlay("go", {.playTimes = 2});
    // The first key is announced before the start of the animation itself.
    EXPECT_THAT(heardAfter(0), ElementsAre("boneFrameEvent left body", "start"));
    EXPECT_THAT(heardAfter(0.5F), ElementsAre("boneFrameEvent right body"));
    // The time is now 1.2 seconds. The second pass has begun, its first key has been passed, and
    // 0.2 seconds of it are over.
    EXPECT_THAT(heardAfter(0.7F), ElementsAre("boneFrameEvent left body", "loopComplete"));
    EXPECT_FLOAT_EQ(state.currentTime(), 0.2F);
    EXPECT_EQ(state.currentPlayTimes(), 2);
    // Reaches exactly 2 seconds, the end of the last pass, which sends complete in place of
    // loopComplete.
    EXPECT_THAT(heardAfter(0.8F), ElementsAre("boneFrameEvent right body", "complete"));
    EXPECT_FALSE(figure->animation().isPlaying());
    EXPECT_THAT(heardAfter(5), ElementsAre());

    // Switches off the events but not the playing: the same animation now runs through in silence.
    figure->enableEventDispatch = false;
    figure->animation().gotoAndPlay("go");
    EXPECT_THAT(heardAfter(1), ElementsAre());
}

/// An armature without bones whose animations advance by their own key frames.
struct PlainArmature : BaseArmature {
    struct State : BaseAnimationState {
        using BaseAnimationState::BaseAnimationState;
        void showFirstFrame() override {}
        // The base moves the time on first; updateMainTimeline then sends the key frames that this
        // time has reached.
        void advanceTime(float passedTime) override {
            BaseAnimationState::advanceTime(passedTime);
            updateMainTimeline();
        }
        void animationChanged(const Ref<const BaseAnimationCache>&) override {}
        void updateByProgress() override {}
    };

    explicit PlainArmature(Ref<const ArmatureData> data)
        : BaseArmature(make<display::Sprite>(), std::move(data), std::make_unique<State>(*this)) {}
};

TEST_F(AnimationEventTest, tellsOfTheAnimationsOwnKeyFrames) {
    const Ref<const SkeletalData> skeleton = readJsonSkeleton(skeletonOf(R"({"name": "plain", "animation": [
        {"name": "go", "duration": 10, "frame": [{"event": "begin"}, {"duration": 4}, {"duration": 5, "event": "turn"}]},
        {"name": "stand", "duration": 10},
        {"name": "fall", "duration": 10, "frame": [{"duration": 5}, {"duration": 5, "action": "stand"}]}]})"));
    // This pointer leads to the armature but shares ownership of the whole skeleton, so the data
    // lives as long as the figure uses it.
    const auto plain = make<PlainArmature>(Ref<const ArmatureData>(skeleton, &skeleton->armatures.front()));
    plain->addEventListener(FrameEvent::MOVEMENT_FRAME_EVENT, {audience.get(), &Audience::hear});
    const auto heardFrom = [&](float seconds) {
        plain->advanceTime(seconds);
        return std::exchange(audience->heard, {});
    };

    plain->animation().gotoAndPlay("go", {.playTimes = 2});
    EXPECT_THAT(heardFrom(0.05F), ElementsAre("animationFrameEvent begin"));
    // The second key is passed here, but it has no event name and stays silent.
    EXPECT_THAT(heardFrom(0.3F), ElementsAre());
    EXPECT_THAT(heardFrom(0.2F), ElementsAre("animationFrameEvent turn"));
    EXPECT_THAT(heardFrom(0.5F), ElementsAre("animationFrameEvent begin"));
    // Five seconds go far past the end of the second pass, yet the turn that is left is told once
    // and nothing is repeated.
    EXPECT_THAT(heardFrom(5), ElementsAre("animationFrameEvent turn"));

    plain->animation().gotoAndPlay("fall");
    // The key at half a second has an action, which makes the figure play stand.
    plain->advanceTime(0.6F);
    EXPECT_EQ(plain->animation().lastAnimationName(), "stand");
}

TEST_F(AnimationEventTest, aListenerMayEndTheFigure) {
    figure->animation().gotoAndPlay("go");
    // Drops the left and start events that gotoAndPlay has just sent.
    audience->heard.clear();
    const Weak<FastArmature> watched = figure;
    audience->onHear = [&] {
        // The callback runs again for complete, when the figure has already been given away.
        if (figure) {
            std::exchange(figure, nullptr)->dispose();
        }
    };
    // The temporary from lock() keeps the figure alive until advanceTime returns, although the
    // listener disposes it and drops the last other reference on the way. Once the statement ends,
    // the figure is gone.
    watched.lock()->advanceTime(1);
    EXPECT_THAT(audience->heard, ElementsAre("boneFrameEvent right body", "complete"));
    EXPECT_TRUE(watched.expired());
}

TEST_F(AnimationEventTest, playsAtTheSpeedAndAsOftenAsAsked) {
    BaseAnimation& play = figure->animation();
    EXPECT_EQ(play.gotoAndPlay("fly"), nullptr);
    EXPECT_EQ(play.gotoAndPlay("go", {.duration = 2})->realTotalTime(), 2);
    EXPECT_EQ(play.gotoAndPlay("go", {.duration = 4})->realTotalTime(), 2);  // unchanged, because it plays already
    figure->resetAnimation();
    // After a reset the same name starts afresh, and a duration of 0 means the animation's own
    // length of ten frames, one second.
    EXPECT_EQ(play.gotoAndPlay("go", {.duration = 0})->realTotalTime(), 1);

    play.setTimeScale(2);
    figure->advanceTime(0.25F);
    // At double speed a quarter of a second counts as half a second. The later step of 0.125 adds
    // 0.25 in the same way.
    EXPECT_EQ(play.lastAnimationState().currentTime(), 0.5F);
    play.stop();
    figure->advanceTime(0.25F);
    EXPECT_EQ(play.lastAnimationState().currentTime(), 0.5F);
    play.play();
    figure->advanceTime(0.125F);
    EXPECT_EQ(play.lastAnimationState().currentTime(), 0.75F);
    // The first play() went on after stop(); called while the animation is running, it starts
    // again from 0.
    play.play();
    EXPECT_EQ(play.lastAnimationState().currentTime(), 0);
    play.lastAnimationState().setCurrentTime(1.2345F);
    // The time is kept in whole milliseconds, and a value that is no number becomes 0.
    EXPECT_FLOAT_EQ(play.lastAnimationState().currentTime(), 1.234F);
    play.lastAnimationState().setCurrentTime(std::nanf(""));
    EXPECT_EQ(play.lastAnimationState().currentTime(), 0);
}

}  // namespace
}  // namespace game::animation
