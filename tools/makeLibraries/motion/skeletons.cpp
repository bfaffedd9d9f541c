/*
 * Translates armatures, animations and clips into the nested values that are written for the game.
 * An armature becomes bones that carry the hierarchy, slots that hold the pictures and timelines
 * that hold the motion, all tied together by the names of the parts. Lengths in drawing units are
 * multiplied by the armature's unit on the way. The bones have no position of their own, so every
 * frame that shows something contains the part's full place relative to its parent, and not just
 * its movement.
 */
#include "tools/makeLibraries/motion/skeletons.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace game::tools {

namespace {

/// A part's foot, seen from that of the part it is on.
Point placeOf(const Armature& armature, const Part& part) {
    const Part* parent = armature.find(part.parent);
    return parent ? part.foot - parent->foot : part.foot;
}

// The number of parents above a part: 0 without one, 1 for a part on such a part. A parent that is
// named but missing is an error.
int depthOf(const Armature& armature, const Part& part) {
    if (part.parent.empty()) {
        return 0;
    }
    const Part* parent = armature.find(part.parent);
    if (!parent) {
        throw std::runtime_error(fmt::format("{} is on \"{}\", which isn't there", part.name, part.parent));
    }
    return depthOf(armature, *parent) + 1;
}

/// Parents first, as readers want them. Bones rest where they are put; all else is told by the animations.
Value describeBones(const Armature& armature) {
    // Pointers are sorted and not the parts, because the armature's own order is the drawing order
    // that describeSlots relies on.
    std::vector<const Part*> parts;
    for (const Part& part : armature.parts) {
        parts.push_back(&part);
    }
    // Stable, so parts of equal depth keep their order: an arm on a body, the body and a hat on
    // the body become body, arm, hat.
    std::ranges::stable_sort(parts, {}, [&](const Part* part) { return depthOf(armature, *part); });
    Value bones = Value::list();
    for (const Part* part : parts) {
        Value bone = Value::map({{"name", part->name}});
        if (!part->parent.empty()) {
            bone.set("parent", part->parent);
        }
        bones.append(bone);
    }
    return bones;
}

Value describeSlots(const Armature& armature, const Drawings& drawings) {
    Value slots = Value::list();
    for (const Part& part : armature.parts) {
        const Cutout& picture = drawings.get(part.picture);
        // From here on, the pivot is counted from the picture's corner. A pivot at (12, 20) with
        // the corner at (2, 4) is (10, 16), and at a density of 2 this makes pixel (20, 32).
        const Point pivot = part.pivot() - picture.corner;
        const double density = picture.bitmap.density;
        // The bitmap has "density" pixels to a drawing unit, so dividing by it undoes the
        // rendering's enlargement: a unit of 3 and a density of 2 give a scale of 1.5.
        const Value transform = Value::map({{"scX", armature.unit / density},
                                            {"scY", armature.unit / density},
                                            {"pX", pivot.x * density},
                                            {"pY", pivot.y * density}});
        // The size before the append is the slot's own index, so z counts up from 0 and later
        // parts lie on top.
        Value slot = Value::map({{"name", part.name}, {"parent", part.name}, {"z", static_cast<int>(slots.size())}});
        if (!part.blendMode.empty()) {
            slot.set("blendMode", part.blendMode);
        }
        slot.set("display",
                 Value::list({Value::map({{"name", part.picture}, {"type", "image"}, {"transform", transform}})}));
        slots.append(slot);
    }
    if (slots.size() > 256) {
        throw std::runtime_error(fmt::format("{} has more than 256 parts", armature.name));
    }
    return slots;
}

Value describeFrame(const Pose& pose, Point place, double unit, int frames, double easing) {
    // A hidden frame has the display index -1 and ends here, as it needs neither a place nor an
    // easing.
    Value frame = Value::map({{"duration", frames}, {"displayIndex", pose.isShown ? 0 : -1}});
    if (!pose.isShown) {
        return frame;
    }
    // NaN sets holding apart from every real easing, since no number equals it.
    frame.set("tweenEasing", easing == ease::HOLD ? std::numeric_limits<double>::quiet_NaN() : easing);
    // Both skews get the same angle, which makes a plain turn without slanting.
    frame.set("transform", Value::map({{"x", (place.x + pose.move.x) * unit},
                                       {"y", (place.y + pose.move.y) * unit},
                                       {"skX", pose.turn},
                                       {"skY", pose.turn},
                                       {"scX", pose.scaleX},
                                       {"scY", pose.scaleY}}));
    if (pose.alpha != 1) {
        // Alpha is written in percent, 0.5 as 50, and left out when the part is fully opaque.
        frame.set("colorTransform", Value::map({{"aM", pose.alpha * 100}}));
    }
    return frame;
}

/// Bones turn the short way unless a frame says otherwise: 1 is clockwise to the first arrival there, 2 once more
/// around, and negative numbers the same the other way.
int rotationOf(double degrees) {
    // A turn by 90 degrees gives 0, by 200 gives 1, and by -400 gives -2, as 400 / 360 is cut to
    // 1. Exactly 180 has no short way, so its sign decides.
    const int turn = static_cast<int>(std::abs(degrees) / 360) + 1;
    return std::abs(degrees) < 180 ? 0 : degrees < 0 ? -turn : turn;
}

// Turns keys, which have a moment, into frames, which have a duration. The durations add up to the
// animation's length: keys at 5 and 12 in an animation of 30 frames give 5 hidden, then 7, then
// 18. The track needs at least one key.
Value describeTrack(const Track& track, Point place, double unit, int frames) {
    Value list = Value::list();
    if (track.keys.front().frame > 0) {
        Pose hidden;
        hidden.isShown = false;
        list.append(describeFrame(hidden, place, unit, track.keys.front().frame, ease::HOLD));
    }
    for (size_t i = 0; i + 1 < track.keys.size(); ++i) {
        const Key& key = track.keys[i];
        const Key& next = track.keys[i + 1];
        // A key holds the easing of the way towards it, while a frame holds that of the way
        // onwards, so the easing comes from the next key.
        Value frame = describeFrame(key.pose, place, unit, next.frame - key.frame, next.easing);
        if (const int rotation = rotationOf(next.pose.turn - key.pose.turn)) {
            frame.set("tweenRotate", rotation);
        }
        list.append(frame);
    }
    const Key& last = track.keys.back();
    // Nothing follows the last key, so its pose is held to the end. A key right at the end gets a
    // duration of 0.
    list.append(describeFrame(last.pose, place, unit, frames - last.frame, ease::HOLD));
    return list;
}

Value describeAnimation(const Armature& armature, const Animation& animation) {
    Value timelines = Value::list();
    for (const Part& part : armature.parts) {
        const Track* track = animation.find(part.name);
        // An extra part without a track gets no timeline here, whereas any other part gets one
        // that keeps it still.
        if (!track && part.isExtra) {
            continue;
        }
        // Otherwise the last frame of describeTrack would have a negative duration. A key exactly
        // at the end is allowed.
        if (track && track->keys.back().frame > animation.frames) {
            throw std::runtime_error(fmt::format("{} of {} goes on after the end", part.name, animation.name));
        }
        const Track still{part.name, {Key()}};
        timelines.append(Value::map({{"name", part.name},
                                     {"frame", describeTrack(track ? *track : still, placeOf(armature, part),
                                                             armature.unit, animation.frames)}}));
    }
    return Value::map({{"name", animation.name},
                       {"duration", animation.frames},
                       {"fadeInTime", 0},
                       {"scale", 1},
                       {"loop", animation.isLoop ? 0 : 1},
                       {"autoTween", "1"},
                       {"timeline", timelines}});
}

}  // namespace

Value describeSkeletons(std::string_view name, const Motion& motion, const Drawings& drawings) {
    Value armatures = Value::list();
    for (const Armature& armature : motion.armatures) {
        Value animations = Value::list();
        for (const Animation& animation : armature.animations) {
            animations.append(describeAnimation(armature, animation));
        }
        Value skin = Value::map({{"name", "default"}, {"slot", describeSlots(armature, drawings)}});
        armatures.append(Value::map({{"name", armature.name},
                                     {"bone", describeBones(armature)},
                                     {"skin", Value::list({skin})},
                                     {"animation", animations}}));
    }
    return Value::map({{"name", name}, {"frameRate", FRAMES_A_SECOND}, {"isGlobal", 0}, {"armature", armatures}});
}

// Called once for effects and once for all else, so a clip lands in exactly one of the two
// results.
Value describeClips(const Motion& motion, bool effects) {
    Value clips = Value::map();
    for (const Armature& armature : motion.armatures) {
        // A mesh has a single blend mode and can't hold other display objects, so these clips need the type "fast".
        const bool isBlended =
            std::ranges::any_of(armature.parts, [](const Part& part) { return !part.blendMode.empty(); });
        // One blended part makes all clips of the armature "fast", even those whose animations
        // don't show it.
        for (const Clip& clip : armature.clips) {
            if (clip.isEffect != effects) {
                continue;
            }
            Value animations = Value::list();
            for (const std::string& animation : clip.animations) {
                animations.append(animation);
            }
            clips.set(clip.name, Value::map({{"type", isBlended || clip.hasSlots ? "fast" : "mesh"},
                                             {"armature", armature.name},
                                             {"animations", animations},
                                             {"count", clip.count},
                                             {"useCache", !clip.hasSlots},
                                             {"isEffect", clip.isEffect}}));
        }
    }
    return clips;
}

}  // namespace game::tools
