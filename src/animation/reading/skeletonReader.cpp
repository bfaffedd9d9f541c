/*
 * Reads a skeleton from AMF, with one function for each kind of object, nested as the data is:
 * armatures hold bones, skins and animations, skins hold slots with displays, and animations hold
 * timelines with key frames. Each function goes through an object's keys in whatever order they
 * come, and each key's value has to be consumed, if only by skip(). Angles become radians at once,
 * but times stay frame counts until the end. settleEasings() completes each animation, and
 * finish() the skeleton once all of it is read.
 */
#include "animation/reading/skeletonReader.h"

#include <fmt/format.h>

#include <algorithm>
#include <numbers>
#include <stdexcept>

#include "animation/reading/AmfReader.h"
#include "animation/reading/SkeletonDataUtil.h"
#include "display/drawing/BlendMode.h"

namespace game::animation {

namespace {

constexpr float ANGLE_TO_RADIAN = std::numbers::pi_v<float> / 180;
// Small enough for the later conversion: at 1 frame a second this makes 1,000,000,000
// milliseconds, which fits an int.
constexpr int MAX_FRAMES = 1'000'000;
constexpr int MAX_Z = 255;

// Both limits are allowed values. The text in what begins the error message.
int readWithin(AmfReader& in, std::string_view what, int smallest, int largest) {
    const int number = in.readIntNumber();
    if (number < smallest || number > largest) {
        throw std::runtime_error(fmt::format("{} is {}, not from {} to {}", what, number, smallest, largest));
    }
    return number;
}

int readFrameCount(AmfReader& in) {
    return readWithin(in, "A duration in frames", 0, MAX_FRAMES);
}

// Takes the value as text, whatever its type, and counts as true all that isn't in the list, so
// "no" and "False" are true.
bool readFlag(AmfReader& in) {
    static constexpr std::string_view FALSE_TEXTS[] = {"false", "0", "NaN", "null", "undefined", ""};
    return std::ranges::find(FALSE_TEXTS, in.readText()) == std::end(FALSE_TEXTS);
}

// Expects a number under every key, known or not, so there is no skip() here. Fields without a key
// keep the value they had. Without a pivot, pX and pY are read and dropped.
void readTransform(AmfReader& in, BoneTransform& transform, Point* pivot = nullptr) {
    in.readObject([&](const std::string& key) {
        const float number = in.readNumber();
        if (key == "x") {
            transform.x = number;
        } else if (key == "y") {
            transform.y = number;
        } else if (key == "skX") {
            // The file has degrees: 90 becomes about 1.571.
            transform.skewX = number * ANGLE_TO_RADIAN;
        } else if (key == "skY") {
            transform.skewY = number * ANGLE_TO_RADIAN;
        } else if (key == "scX") {
            transform.scaleX = number;
        } else if (key == "scY") {
            transform.scaleY = number;
        } else if (key == "pX" && pivot) {
            pivot->x = number;
        } else if (key == "pY" && pivot) {
            pivot->y = number;
        }
    });
}

ColorTransformLite readColor(AmfReader& in) {
    ColorTransformLite color;
    in.readObject([&](const std::string& key) {
        // The file has percentages: 50 becomes 0.5. A share under an unknown key is read and
        // ignored.
        const float share = in.readNumber() * 0.01F;
        if (key == "aM") {
            color.alphaMultiplier = share;
        } else if (key == "rM") {
            color.redMultiplier = share;
        } else if (key == "gM") {
            color.greenMultiplier = share;
        } else if (key == "bM") {
            color.blueMultiplier = share;
        }
    });
    return color;
}

BoneData readBone(AmfReader& in) {
    BoneData bone;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            bone.name = in.readText();
        } else if (key == "parent") {
            bone.parent = in.readText();
        } else if (key == "transform") {
            // SkeletonDataUtil::finish() clears this again if the bone turns out to have a parent.
            readTransform(in, bone.transform);
        } else if (key == "inheritRotation") {
            bone.inheritRotation = readFlag(in);
        } else if (key == "inheritScale") {
            bone.inheritScale = readFlag(in);
        } else {
            in.skip();
        }
    });
    return bone;
}

DisplayData readDisplay(AmfReader& in) {
    DisplayData display;
    BoneTransform transform;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            display.name = in.readText();
        } else if (key == "type") {
            // For an armature, the display's name is looked up among the skeleton's armatures when
            // FigureCount checks the nesting.
            display.isArmature = in.readString() == "armature";
        } else if (key == "transform") {
            readTransform(in, transform, &display.pivot);
        } else {
            in.skip();
        }
    });
    // Only the matrix is kept, so it is made once all keys have filled the transform. The pivot is
    // stored separately.
    display.transformMatrix = transform.matrix();
    return display;
}

SlotData readSlot(AmfReader& in) {
    SlotData slot;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            slot.name = in.readText();
        } else if (key == "parent") {
            slot.parent = in.readText();
        } else if (key == "z") {
            slot.zOrder = readWithin(in, "A slot's place in the order", 0, MAX_Z);
        } else if (key == "blendMode") {
            const std::string mode = in.readString();
            // An empty mode stays empty and isn't looked up by name.
            slot.blendMode = mode.empty() ? "" : display::BlendMode::named(mode);
        } else if (in.isArrayNext()) {
            in.readArray([&] { slot.displays.push_back(readDisplay(in)); });
        } else {
            in.skip();
        }
    });
    return slot;
}

SkinData readSkin(AmfReader& in) {
    SkinData skin;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            skin.name = in.readText();
        } else if (in.isArrayNext()) {
            // As in readSlot(), the array is known by its type and not by its key.
            in.readArray([&] { skin.slots.push_back(readSlot(in)); });
        } else {
            in.skip();
        }
    });
    return skin;
}

/// The duration is in frames, for a key frame that has none of its own.
KeyFrame readKeyFrame(AmfReader& in, int duration) {
    KeyFrame frame;
    // Timelines pass 0 and the animation's own frames pass 1; a duration in the file replaces
    // either.
    frame.duration = duration;
    // Lets settleEasings() tell a frame without an easing from one that asks for 0. A frame that
    // gives this very number counts as having none.
    frame.tweenEasing = SkeletonDataUtil::UNSET_EASING;
    in.readObject([&](const std::string& key) {
        if (key == "duration") {
            frame.duration = readFrameCount(in);
        } else if (key == "action") {
            frame.action = in.readString();
        } else if (key == "event") {
            frame.event = in.readString();
        } else if (key == "tweenEasing") {
            frame.tweenEasing = in.readNumber();
        } else if (key == "tweenRotate") {
            frame.tweenRotate = in.readIntNumber();
        } else if (key == "displayIndex") {
            frame.displayIndex = in.readIntNumber();
        } else if (key == "transform") {
            readTransform(in, frame.transform, &frame.pivot);
        } else if (key == "colorTransform") {
            frame.color = readColor(in);
        } else if (key == "scXOffset") {
            frame.scaleOffset.x = in.readNumber();
        } else if (key == "scYOffset") {
            frame.scaleOffset.y = in.readNumber();
        } else {
            in.skip();
        }
    });
    return frame;
}

BoneTimeline readTimeline(AmfReader& in) {
    BoneTimeline timeline;
    Point pivot;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            timeline.name = in.readText();
        } else if (key == "scale") {
            timeline.scale = in.readNumber();
        } else if (key == "offset") {
            timeline.offset = in.readNumber();
        } else if (key == "pX") {
            pivot.x = in.readNumber();
        } else if (key == "pY") {
            pivot.y = in.readNumber();
        } else if (in.isArrayNext()) {
            in.readArray([&] { timeline.frames.push_back(readKeyFrame(in, 0)); });
        } else {
            in.skip();
        }
    });
    // Later code can rely on a first and a last frame in every timeline.
    if (timeline.frames.empty()) {
        throw std::runtime_error(fmt::format("The bone {} has no key frame in an animation", timeline.name));
    }
    // The timeline's pivot shifts those of all its frames: 5 here and 2 in a frame make 7. This
    // waits for the end of the object, because pX and pY may come after the frames.
    for (KeyFrame& frame : timeline.frames) {
        frame.pivot = frame.pivot + pivot;
    }
    return timeline;
}

AnimationData readAnimation(AmfReader& in) {
    AnimationData animation;
    // In frames, for an animation that gives no duration.
    animation.duration = 1;
    SkeletonDataUtil::Easing easing;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            animation.name = in.readText();
        } else if (key == "duration") {
            animation.duration = readFrameCount(in);
        } else if (key == "fadeInTime") {
            animation.fadeTime = in.readNumber();
        } else if (key == "scale") {
            animation.scale = in.readNumber();
        } else if (key == "loop") {
            animation.playTimes = in.readIntNumber();
        } else if (key == "tweenEasing") {
            easing.ofAll = in.readNumber();
        } else if (key == "autoTween") {
            easing.isAutomatic = readFlag(in);
        } else if (key == "timeline") {
            in.readArray([&] { animation.timelines.push_back(readTimeline(in)); });
        } else if (key == "frame") {
            in.readArray([&] { animation.frames.push_back(readKeyFrame(in, 1)); });
        } else {
            in.skip();
        }
    });
    // The settings for easing may come after the timelines, so they are applied only when the
    // whole animation is read. The easings of animation.frames are left as they are.
    SkeletonDataUtil::settleEasings(animation, easing);
    return animation;
}

ArmatureData readArmature(AmfReader& in) {
    ArmatureData armature;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            armature.name = in.readText();
        } else if (key == "bone") {
            in.readArray([&] { armature.bones.push_back(readBone(in)); });
        } else if (key == "skin") {
            in.readArray([&] { armature.skins.push_back(readSkin(in)); });
        } else if (key == "animation") {
            in.readArray([&] {
                AnimationData animation = readAnimation(in);
                // A later animation with the same name replaces the earlier one. The name is still
                // intact as the key, because nothing is moved until the assignment itself.
                armature.animations[animation.name] = std::move(animation);
            });
        } else {
            in.skip();
        }
    });
    return armature;
}

}  // namespace

Ref<const SkeletalData> readSkeleton(ByteInput& input) {
    AmfReader in(input);
    const auto skeleton = std::make_shared<SkeletalData>();
    // Stays 0 if the file gives no rate, and finish() then refuses the skeleton.
    int frameRate = 0;
    // Transforms count as global unless the file says otherwise.
    bool isGlobal = true;
    in.readObject([&](const std::string& key) {
        if (key == "name") {
            skeleton->name = in.readText();
        } else if (key == "frameRate") {
            frameRate = in.readIntNumber();
        } else if (key == "isGlobal") {
            // Only a value equal to the number 0 turns this off.
            isGlobal = !(in.read() == Value(0));
        } else if (in.isArrayNext()) {
            in.readArray([&] { skeleton->armatures.push_back(readArmature(in)); });
        } else {
            in.skip();
        }
    });
    // Has to wait for the whole file, since the frame rate and isGlobal may come after the
    // armatures.
    SkeletonDataUtil::finish(*skeleton, frameRate, isGlobal);
    // The skeleton can be changed only up to here; callers get it as const.
    return skeleton;
}

}  // namespace game::animation
