/*
 * Builds small skeletons as JSON, reads them and checks the resulting data: milliseconds, radians,
 * easings, turns and the order of bones. armatureOf fills a template with one bone, slot and
 * animation, skeletonOf makes a whole skeleton of it, and animationOf picks the animation out
 * again. Wrong content and files cut short have to end in an exception.
 */
#include <numbers>

#include "animation/reading/SkeletalDataCompare.h"
#include "animation/reading/skeletonReader.h"
#include "tests/animation/AnimationTest.h"

namespace game::animation {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

constexpr float PI = std::numbers::pi_v<float>;

/// One animation "go" of the bone "arm", with these frames and whatever else it has.
std::string armatureOf(const std::string& frames, const std::string& more = R"("duration": 12)") {
    // Doubled braces are fmt's way to write a single one, so only the two lone pairs are filled
    // in, as raw JSON that brings its own commas.
    return fmt::format(R"({{"name": "cat", "bone": [{{"name": "arm"}}],
        "skin": [{{"name": "", "slot": [{{"name": "arm", "parent": "arm", "display": [{{"name": "red"}}]}}]}}],
        "animation": [{{"name": "go", "timeline": [{{"name": "arm", "frame": [{}]}}], {}}}]}})",
                       frames, more);
}

// The reference points into the skeleton, so the caller has to keep the skeleton while using it.
const AnimationData& animationOf(const Ref<const SkeletalData>& skeleton) {
    return skeleton->armatures.front().animations.begin()->second;
}

TEST(SkeletonReader, turnsFramesIntoMilliseconds) {
    const auto skeleton =
        readJsonSkeleton(skeletonOf(armatureOf(R"({"duration": 1}, {"duration": 1}, {"duration": 1}, {})"), 24));
    const AnimationData& animation = animationOf(skeleton);
    EXPECT_EQ(animation.duration, 500);
    std::vector<std::pair<int, int>> times;
    for (const KeyFrame& frame : animation.timelines[0].frames) {
        times.emplace_back(frame.position, frame.duration);
    }
    // At 24 frames a second, one frame is 41.67 ms, rounded to 42, and all 12 are 500 ms.
    // Positions add up the rounded durations, and the last key frame gets what is left: 500 - 126
    // = 374.
    EXPECT_THAT(times, ElementsAre(std::pair(0, 42), std::pair(42, 42), std::pair(84, 42), std::pair(126, 374)));
}

TEST(SkeletonReader, readsDegreesAndPercent) {
    const auto skeleton = readJsonSkeleton(skeletonOf(armatureOf(
        R"({"transform": {"x": 1, "skX": 90, "skY": -45.0, "scX": 2, "pX": 5, "pY": 6, "else": 7},
            "colorTransform": {"rM": 50, "aM": 25, "rO": 9}, "unknown": [{"x": [1, {}]}], "event": "step"})")));
    const KeyFrame& frame = animationOf(skeleton).timelines[0].frames[0];
    EXPECT_EQ(frame.transform, (BoneTransform{1, 0, PI / 2, -PI / 4, 2, 1}));
    EXPECT_EQ(frame.pivot, (Point{5, 6}));
    // Alpha comes first, then red: 25 percent is 0.25 and 50 is 0.5. Missing multipliers are 1,
    // and the unknown keys are passed over.
    EXPECT_EQ(frame.color, (ColorTransformLite{0.25F, 0.5F, 1, 1}));
    EXPECT_EQ(frame.event, "step");
}

TEST(SkeletonReader, settlesTheEasingsOfAllFrames) {
    struct Case {
        std::string animation;
        std::string frames;
        std::string easings;  // of the bone and the colour for each frame
    };
    // A frame without an easing gets 0, or none if autoTween is "0", and -1 on the animation
    // overrides the frame's own 1. A frame with displayIndex -1 and the one before it have none;
    // the one after it has 0 for the bone, but none for the colour. With 10 on the animation that
    // colour easing is 0 as well, and so is the last frame, despite its own 1.
    const Case cases[] = {
        {R"("loop": 1)", R"({}, {"tweenEasing": 1})", "0 0, 1 1"},
        {R"("autoTween": "0")", R"({}, {"tweenEasing": 1})", "- -, 1 1"},
        {R"("tweenEasing": -1)", R"({}, {"tweenEasing": 1})", "-1 -1, -1 -1"},
        {R"("tweenEasing": 10)", R"({}, {})", "0 0, 0 0"},
        {R"("loop": 1)", R"({}, {"displayIndex": -1}, {}, {"tweenEasing": 1})", "- -, - -, 0 -, 1 1"},
        {R"("tweenEasing": 10)", R"({}, {"displayIndex": -1}, {}, {"tweenEasing": 1})", "- -, - -, 0 0, 0 0"},
    };
    for (const Case& each : cases) {
        const auto skeleton = readJsonSkeleton(skeletonOf(armatureOf(each.frames, each.animation)));
        std::vector<std::string> easings;
        // NaN stands for no easing and isn't equal to itself, so easings are compared as text.
        const auto text = [](float easing) { return std::isnan(easing) ? "-" : fmt::format("{}", easing); };
        for (const KeyFrame& frame : animationOf(skeleton).timelines[0].frames) {
            easings.push_back(text(frame.tweenEasing) + " " + text(frame.colorEasing));
        }
        EXPECT_EQ(fmt::format("{}", fmt::join(easings, ", ")), each.easings) << each.animation;
    }
}

TEST(SkeletonReader, turnsAsOftenAsAsked) {
    // The bone goes from 0 to 270 degrees, or 1.5 half turns. With 0 it takes the short way, 270 -
    // 360 = -90 degrees, or -0.5. Positive numbers turn forwards and negative ones backwards, and
    // 2 or -2 adds a whole turn: 1.5 + 2 = 3.5 and -0.5 - 2 = -2.5.
    const std::pair<int, float> cases[] = {{0, -0.5F}, {1, 1.5F}, {2, 3.5F}, {-1, -0.5F}, {-2, -2.5F}};
    for (const auto& [rotate, halfTurns] : cases) {
        const std::string frames =
            fmt::format(R"({{"tweenRotate": {}}}, {{"transform": {{"skX": 270, "skY": 270}}}})", rotate);
        // The only bone has no parent, so this flag must make no difference.
        for (const bool isGlobal : {false, true}) {
            const auto skeleton = readJsonSkeleton(skeletonOf(armatureOf(frames), 10, isGlobal));
            EXPECT_NEAR(animationOf(skeleton).timelines[0].frames[1].transform.skewX, halfTurns * PI, 1e-5F) << rotate;
        }
    }
}

TEST(SkeletonReader, sortsBonesBelowTheirParents) {
    const auto order = [](const std::string& bones) {
        std::string names;
        const auto skeleton = readJsonSkeleton(skeletonOf(R"({"bone": [)" + bones + "]}"));
        for (const BoneData& bone : skeleton->armatures[0].bones) {
            names += bone.name;
        }
        return names;
    };
    // The roots a and d come first, in the file's order, then c below a, and b below c, though b
    // stands first in the file.
    EXPECT_EQ(order(R"({"name": "b", "parent": "c"}, {"name": "a"}, {"name": "c", "parent": "a"}, {"name": "d"})"),
              "adcb");
}

TEST(SkeletonReader, refusesABadFileWhole) {
    // The unchanged skeleton has to load, or the refusals below could have another cause.
    const std::string fine = armatureOf("{}");
    EXPECT_NO_THROW(readJsonSkeleton(skeletonOf(fine)));
    // The 5 and 6 in the messages are AMF's markers for a double and a text: 1.5 is no int, and
    // "1" isn't taken for a number.
    const std::pair<std::string, std::string> cases[] = {
        {skeletonOf(fine, 0), "0 frames a second"},
        {skeletonOf(armatureOf("")), "no key frame"},
        {skeletonOf(armatureOf(R"({"duration": -1})")), "A duration in frames is -1"},
        {skeletonOf(armatureOf(R"({"duration": 1.5})")), "Unknown int AMF 5"},
        {skeletonOf(armatureOf(R"({"transform": {"x": "1"}})")), "Unknown number AMF 6"},
        {skeletonOf(armatureOf(R"({"event": 5})")), "text is expected"},
        {skeletonOf(R"({"bone": [{"name": "a", "parent": "b"}, {"name": "b", "parent": "a"}]})"), "in a circle"},
        {skeletonOf(R"({"bone": [{"name": "a", "parent": "a"}, {"name": "a"}]})"), "the same name"},
        {skeletonOf(R"({"skin": [{"slot": [{"z": 256}]}]})"), "is 256, not from 0 to 255"},
        {skeletonOf(R"({"name": "a", "skin": [{"slot": [{"display": [{"type": "armature", "name": "a"}]}]}]})"),
         "or of itself"},
    };
    for (const auto& [json, message] : cases) {
        EXPECT_THAT([&] { readJsonSkeleton(json); }, ThrowsMessage<std::runtime_error>(HasSubstr(message))) << json;
    }
    // invalid_argument is no runtime_error, so this case can't stand in the table above.
    EXPECT_THROW(readJsonSkeleton(skeletonOf(R"({"skin": [{"slot": [{"blendMode": "odd"}]}]})")),
                 std::invalid_argument);
}

TEST(SkeletonReader, refusesAFileThatIsCutOff) {
    const Bytes whole = amfBytes(skeletonOf(armatureOf("{}")));
    // Runs from the empty file to one that lacks a single byte, so even the last byte has to be
    // missed.
    for (size_t size = 0; size < whole.size(); ++size) {
        BytesInput input(Bytes(whole.begin(), whole.begin() + static_cast<ptrdiff_t>(size)));
        EXPECT_THROW(readSkeleton(input), std::runtime_error) << size;
    }
}

TEST(SkeletalDataCompare, namesTheFirstDifference) {
    const auto cat = readJsonSkeleton(skeletonOf(armatureOf(R"({"tweenEasing": 1, "displayIndex": -1})")));
    const auto same = readJsonSkeleton(skeletonOf(armatureOf(R"({"tweenEasing": 1, "displayIndex": -1})")));
    const auto faster = readJsonSkeleton(skeletonOf(armatureOf("{}"), 12));
    const auto two = readJsonSkeleton(skeletonOf("{}, {}"));
    EXPECT_NO_THROW(SkeletalDataCompare::compare(*cat, *same));  // its easing is no number in both
    // Both last 12 frames, which is 1200 ms at the default 10 frames a second and 1000 ms at 12.
    // Their key frames differ as well, but the duration is reported first.
    EXPECT_THAT([&] { SkeletalDataCompare::compare(*cat, *faster); },
                ThrowsMessage<std::runtime_error>("1200 != 1000"));
    EXPECT_THAT([&] { SkeletalDataCompare::compare(*cat, *two); }, ThrowsMessage<std::runtime_error>("1 != 2"));
}

}  // namespace
}  // namespace game::animation
