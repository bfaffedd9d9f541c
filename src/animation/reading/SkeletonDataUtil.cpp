/*
 * Turns skeleton data as it was read into the form that playback needs. settleEasings() works on
 * one animation and only needs its frames, while finish() runs once on the whole skeleton. It
 * refuses figures that contain too many others, sorts the bones, turns frame counts into
 * milliseconds and then adjusts the transforms of the timelines. That order matters: Poses looks
 * up parents at the times of key frames, so these times must already be in milliseconds and the
 * bones free of circles.
 */
#include "animation/reading/SkeletonDataUtil.h"

#include <fmt/format.h>

#include <algorithm>
#include <numbers>
#include <stdexcept>
#include <unordered_map>

#include "platform/base/Numbers.h"

namespace game::animation {

namespace {

// At this rate a frame still lasts one whole millisecond; far higher rates would round it to
// nothing.
constexpr int MAX_FRAME_RATE = 1000;
constexpr int MAX_BONE_DEPTH = 64;
constexpr int MAX_FIGURES = 256;  // armatures that one armature may contain
constexpr int NONE = -1;

using Places = std::unordered_map<std::string_view, int>;

// The keys are views of the items' names, so the items must stay unchanged while the map is used.
// Of several items with the same name the last one wins, which leaves the map smaller than the
// list.
template <class T>
Places placesOf(const std::vector<T>& items) {
    Places places;
    for (size_t i = 0; i < items.size(); ++i) {
        places[items[i].name] = static_cast<int>(i);
    }
    return places;
}

int placeOf(const Places& places, std::string_view name) {
    const auto found = places.find(name);
    return found == places.end() ? NONE : found->second;
}

/// The index of each bone's parent.
std::vector<int> parentsOf(const std::vector<BoneData>& bones) {
    const Places places = placesOf(bones);
    if (places.size() < bones.size()) {
        throw std::runtime_error("Two bones of one figure have the same name");
    }
    std::vector<int> parents;
    for (const BoneData& bone : bones) {
        // A parent name that no bone has gives NONE, so the bone is treated as a root.
        parents.push_back(placeOf(places, bone.parent));
    }
    return parents;
}

// Puts each parent before its children by sorting on the number of ancestors. For a hand on an arm
// on a body, listed in that order, the depths are 2, 1 and 0, and the result is body, arm, hand.
// Indices from parentsOf() are out of date afterwards.
void sortBoneDataList(std::vector<BoneData>& bones) {
    const std::vector<int> parents = parentsOf(bones);
    std::vector<std::pair<int, BoneData>> sorted;
    for (size_t i = 0; i < bones.size(); ++i) {
        int depth = 0;
        for (int parent = parents[i]; parent != NONE; parent = parents[static_cast<size_t>(parent)]) {
            // In a circle of parents the walk would never meet NONE, so this limit also ends it. A
            // bone with 64 ancestors still passes.
            if (++depth > MAX_BONE_DEPTH) {
                throw std::runtime_error(fmt::format("The bone {} hangs too deep, or in a circle", bones[i].name));
            }
        }
        sorted.emplace_back(depth, bones[i]);
    }
    // Stable, so that bones of the same depth keep their order from the file.
    std::ranges::stable_sort(sorted, {}, [](const auto& entry) { return entry.first; });
    for (size_t i = 0; i < bones.size(); ++i) {
        bones[i] = std::move(sorted[i].second);
    }
}

/// Calculates where the bones of an armature are at any time of one of its animations.
class Poses {
public:
    // The bones must already be sorted by sortBoneDataList(). The object keeps references to the
    // bones and pointers to the timelines, so neither list may be changed in size or order while
    // it lives.
    Poses(const ArmatureData& armature, AnimationData& animation)
        : _bones(armature.bones), _parents(parentsOf(_bones)), _timelines(_bones.size()) {
        const Places places = placesOf(animation.timelines);
        for (size_t i = 0; i < _bones.size(); ++i) {
            const int place = placeOf(places, _bones[i].name);
            // A bone without a timeline stays in its own transform, which poseAt() then uses
            // alone.
            _timelines[i] = place == NONE ? nullptr : &animation.timelines[static_cast<size_t>(place)];
        }
    }

    /// Converts the timelines from global positions to ones relative to the parent. Parents come first, because the
    /// children's conversion reads their relative timelines.
    void makeRelative() {
        for (size_t bone = 0; bone < _bones.size(); ++bone) {
            if (!_timelines[bone]) {
                continue;
            }
            for (KeyFrame& frame : _timelines[bone]->frames) {
                if (_parents[bone] != NONE) {
                    // The parent is looked up at the time of the child's key frame, where it
                    // needn't have a key frame itself.
                    frame.transform.divParent(_bones[bone].inherited(poseAt(_parents[bone], frame.position)));
                }
                // poseAt() adds the bone's own transform back, so the frames keep just the
                // difference from it.
                frame.transform.minus(_bones[bone].transform);
            }
            // Done before the loop reaches the children, because their conversion reads these
            // frames through poseAt().
            unwind(_timelines[bone]->frames);
        }
    }

    /// Adds whole turns to the rotations, so that the bone turns in the direction and as often as its frames ask.
    static void unwind(std::vector<KeyFrame>& frames) {
        constexpr float TURN = 2 * std::numbers::pi_v<float>;
        constexpr float ROUNDING = 1e-4F;  // whole turns come out as a little more or less
        // Each frame builds on the one before, whose turns are already added, so the angles keep
        // growing over several turning frames. The number of turns is taken from the earlier frame
        // of each pair.
        for (size_t i = 1; i < frames.size(); ++i) {
            const BoneTransform& from = frames[i - 1].transform;
            BoneTransform& to = frames[i].transform;
            const float way = normalizeRotation(to.skewX - from.skewX);
            const int rotate = frames[i - 1].tweenRotate;
            float turns = 0;
            // The remaining way counts as one of the turns if it already leads in the wanted
            // direction. For a way of 90 degrees, a rotate of 1 adds nothing, 2 adds one turn and
            // gives 450, and -1 takes one off and gives -270. The tolerance keeps a way of
            // -0.00001 from counting as backwards, which would add a full turn to a bone that
            // stands still.
            if (rotate > 0) {
                turns = static_cast<float>(rotate - (way < -ROUNDING ? 0 : 1));
            } else if (rotate < 0) {
                turns = static_cast<float>(rotate + (way > ROUNDING ? 0 : 1));
            }
            // Both skews get the same number of turns, counted from skewX alone, so that the extra
            // turns rotate the bone without shearing it.
            to.skewY = from.skewY + normalizeRotation(to.skewY - from.skewY) + TURN * turns;
            to.skewX = from.skewX + way + TURN * turns;
        }
    }

private:
    // The global pose of a bone at a time in milliseconds: its own transform plus its timeline,
    // then placed into the parent's pose, which is found in the same way up to the root. The
    // recursion ends because sortBoneDataList() has refused circles.
    BoneTransform poseAt(int place, int time) const {
        const auto bone = static_cast<size_t>(place);
        BoneTransform pose = _bones[bone].transform;
        if (_timelines[bone]) {
            pose.add(_timelines[bone]->transformAt(time));
        }
        if (_parents[bone] != NONE) {
            const BoneTransform parent = _bones[bone].inherited(poseAt(_parents[bone], time));
            pose.leaveParent(parent, parent.matrix());
        }
        return pose;
    }

    // The members are initialized in this order, and the two below are made from the bones, so
    // this one must stay first.
    const std::vector<BoneData>& _bones;
    std::vector<int> _parents;
    std::vector<BoneTimeline*> _timelines;
};

void applyFrameRate(AnimationData& animation, int frameRate) {
    // Rounds to the nearest millisecond: at 30 frames a second one frame becomes 33 and three
    // become 100.
    const auto milliseconds = [frameRate](int frames) { return toInt(std::floor(frames * 1000.0 / frameRate + 0.5)); };
    animation.frameRate = frameRate;
    // Must come before setTimes(), which compares the last frame's end with the converted
    // duration.
    animation.duration = milliseconds(animation.duration);
    const auto setTimes = [&](std::vector<KeyFrame>& frames) {
        // The sum may not fit an int: three key frames of 1,000,000 frames at 1 frame a second
        // last 3,000,000,000 milliseconds.
        int64_t position = 0;
        for (KeyFrame& frame : frames) {
            frame.duration = milliseconds(frame.duration);
            frame.position = toInt(static_cast<double>(position));
            position += frame.duration;
        }
        if (!frames.empty()) {
            // Rounding may have made the frames shorter than the animation, so the last one is extended.
            KeyFrame& last = frames.back();
            // Three key frames of one frame each, at 30 frames a second, start at 0, 33 and 66;
            // the last then lasts 34 instead of 33 to reach 100.
            last.duration = std::max(last.duration, animation.duration - last.position);
        }
    };
    setTimes(animation.frames);
    for (BoneTimeline& timeline : animation.timelines) {
        setTimes(timeline.frames);
    }
}

/// Counts the armatures that each armature contains in its slots, at any depth, and refuses too many.
class FigureCount {
public:
    explicit FigureCount(const SkeletalData& skeleton)
        : _armatures(skeleton.armatures), _places(placesOf(_armatures)), _counts(_armatures.size()) {}

    void check() {
        for (size_t i = 0; i < _armatures.size(); ++i) {
            count(i, 0);
        }
    }

private:
    // Each armature is counted once and its sum is reused. An armature with two displays that each
    // show a figure of 3 has 1 + 3 + 3 = 7.
    int count(size_t armature, int depth) {
        if (_counts[armature] > 0) {
            return _counts[armature];
        }
        // The armature itself counts as one, so a finished count is never 0, the mark for "not
        // counted yet".
        int sum = 1;
        for (const SkinData& skin : _armatures[armature].skins) {
            for (const SlotData& slot : skin.slots) {
                for (const DisplayData& display : slot.displays) {
                    sum += display.isArmature ? countChild(display.name, depth + 1) : 0;
                }
            }
        }
        if (sum > MAX_FIGURES) {
            refuse(armature);
        }
        return _counts[armature] = sum;
    }

    int countChild(const std::string& name, int depth) {
        // Place 0 exists, because the armature that holds the display is in the list itself.
        const int child = name.empty() ? 0 : placeOf(_places, name);  // as getArmatureDataByName() answers
        if (child == NONE) {
            return 0;
        }
        // A figure that contains itself has no finished count to reuse, so the recursion would go
        // on without end; the depth stops it.
        if (depth > MAX_FIGURES) {
            refuse(static_cast<size_t>(child));
        }
        return count(static_cast<size_t>(child), depth);
    }

    [[noreturn]] void refuse(size_t armature) const {
        throw std::runtime_error(
            fmt::format("The figure {} is made of too many others, or of itself", _armatures[armature].name));
    }

    const std::vector<ArmatureData>& _armatures;
    Places _places;
    std::vector<int> _counts;  // 0 if not counted yet
};

}  // namespace

void SkeletonDataUtil::settleEasings(AnimationData& animation, const Easing& easing) {
    const auto hides = [](const KeyFrame& frame) { return frame.displayIndex < 0; };
    const bool anyHides = std::ranges::any_of(
        animation.timelines, [&](const BoneTimeline& timeline) { return std::ranges::any_of(timeline.frames, hides); });
    // If the animation is automatic and ofAll is a number, ofAll replaces the frame's own easing,
    // with UNSET_EASING read as 0. Otherwise the frame's own easing holds. A frame without one
    // gets 0 if the animation is automatic and evenIfUnset is true, else NO_TWEENING.
    const auto settled = [&](float own, bool evenIfUnset) {
        if (easing.isAutomatic && !std::isnan(easing.ofAll)) {
            return easing.ofAll == UNSET_EASING ? 0 : easing.ofAll;
        }
        return own != UNSET_EASING ? own : easing.isAutomatic && evenIfUnset ? 0 : NO_TWEENING;
    };
    for (BoneTimeline& timeline : animation.timelines) {
        for (size_t i = 0; i < timeline.frames.size(); ++i) {
            KeyFrame& frame = timeline.frames[i];
            // The last frame is followed by the first, as in a loop, and a single frame by itself.
            const bool tweens = !hides(frame) && !hides(timeline.frames[(i + 1) % timeline.frames.size()]);
            // Kept apart, because tweenEasing is overwritten before the colour easing is worked
            // out from the same value.
            const float own = frame.tweenEasing;
            frame.tweenEasing = tweens ? settled(own, true) : NO_TWEENING;
            // If any frame of the animation hides something, colours are only tweened where a frame asks for it.
            frame.colorEasing = tweens ? settled(own, !anyHides) : NO_TWEENING;
        }
    }
}

// Must run only once per skeleton: a second run would take the milliseconds for frame counts and
// convert them again.
void SkeletonDataUtil::finish(SkeletalData& skeleton, int frameRate, bool isGlobal) {
    // The rate is a divisor later, so 0 must not get through.
    if (frameRate < 1 || frameRate > MAX_FRAME_RATE) {
        throw std::runtime_error(fmt::format("{} frames a second in the skeleton {}", frameRate, skeleton.name));
    }
    FigureCount(skeleton).check();
    for (ArmatureData& armature : skeleton.armatures) {
        sortBoneDataList(armature.bones);
        // The bind pose of a bone with a parent isn't used: only its key frames move it.
        const std::vector<int> parents = parentsOf(armature.bones);
        for (size_t i = 0; i < parents.size(); ++i) {
            if (parents[i] != NONE) {
                armature.bones[i].transform = {};
            }
        }
        for (auto& [name, animation] : armature.animations) {
            applyFrameRate(animation, frameRate);
            if (isGlobal) {
                // Unwinds the frames as well, so the loop below is only for skeletons whose
                // transforms are already relative.
                Poses(armature, animation).makeRelative();
                continue;
            }
            for (BoneTimeline& timeline : animation.timelines) {
                Poses::unwind(timeline.frames);
            }
        }
    }
}

}  // namespace game::animation
