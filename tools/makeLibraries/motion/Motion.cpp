/*
 * Reads a folder's animation sources into a Motion and works out the pose of a part at a given
 * frame. Motion::readFolder runs one Reader over the *.motion files, settles which parts remain
 * and where their feet are, and then reads the *.scenes files against the finished armatures. The
 * Reader has a method for each level of nested lines, and these add to the last armature, clip and
 * animation of the Motion. Later, Track::at finds the keys around a frame and Pose::towards blends
 * them, with the easing of the later key.
 */
#include "tools/makeLibraries/motion/Motion.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numbers>
#include <stdexcept>

#include "tools/Lines.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/motion/Spray.h"
#include "tools/makeLibraries/motion/readScenes.h"
#include "tools/makeLibraries/pictures/Drawings.h"

namespace game::tools {

// Applies one change to a key and takes as many numbers as its first word needs. What the change
// doesn't name keeps the value that the caller put into the key.
void readChange(Words& words, Key& key) {
    Pose& pose = key.pose;
    const std::string_view what = words.next();
    if (what == "move") {
        pose.move.x = static_cast<float>(words.number());
        pose.move.y = static_cast<float>(words.number());
    } else if (what == "turn") {
        pose.turn = words.number();
    } else if (what == "scale") {
        pose.scaleX = words.number();
        // One number serves both directions: "scale 2" gives 2 and 2, while "scale -1 1" mirrors
        // the part from side to side.
        pose.scaleY = words.isNumberNext() ? words.number() : pose.scaleX;
    } else if (what == "fade") {
        pose.alpha = words.number();
    } else if (what == "show" || what == "hide") {
        pose.isShown = what == "show";
    } else if (what == "even") {
        key.easing = ease::EVEN;
    } else if (what == "in") {
        key.easing = ease::IN;
    } else if (what == "out") {
        key.easing = ease::OUT;
    } else if (what == "hold") {
        key.easing = ease::HOLD;
    } else if (what != "soft") {
        throw misplaced(what);
    }
}

namespace {

/// Whether the part would still move on the way to a frame that hides it. A skeleton can't express that, so the
/// movement has to end one frame sooner.
bool hidesAfterAWay(const Track& track, const Key& key) {
    // Without an earlier key there is no way to go, and with "hold" the part stands still until it
    // vanishes.
    if (track.keys.empty() || key.pose.isShown || key.easing == ease::HOLD) {
        return false;
    }
    const Key& before = track.keys.back();
    // Compared as if it were shown, or the hiding itself would count as movement.
    Pose reached = key.pose;
    reached.isShown = true;
    // There must be a free frame in between: after a key at 10, a hiding key at 11 leaves none,
    // while one at 12 leaves 11.
    return before.pose.isShown && reached != before.pose && key.frame > before.frame + 1;
}

// Reads the keys of one part, separated by commas, as in "0 move 5 0, 10 fade 0.5". Each begins
// with its frame, and the changes follow.
Track readTrack(const std::string& part, std::string_view text) {
    Track track{part, {}};
    while (!text.empty()) {
        const size_t comma = std::min(text.find(','), text.size());
        Words words(text.substr(0, comma));
        Key key;
        // The pose carries over from the key before, so a key names only what changes. The easing
        // doesn't carry over.
        key.pose = track.keys.empty() ? Pose() : track.keys.back().pose;
        key.frame = static_cast<int>(words.number());
        // Track::at looks for the first key after a frame, which needs the frames in strictly
        // rising order.
        if (!track.keys.empty() && key.frame <= track.keys.back().frame) {
            throw std::runtime_error(fmt::format("frame {} comes too late", key.frame));
        }
        while (!words.isAtEnd()) {
            readChange(words, key);
        }
        if (hidesAfterAWay(track, key)) {
            // After a shown key at 10, the key "20 move 5 0 hide" becomes two: at 19 the part
            // arrives at 5,0, still shown, and at 20 it is hidden there. The easing is copied
            // along, so it shapes the way to 19.
            Key last = key;
            --last.frame;
            last.pose.isShown = true;
            track.keys.push_back(last);
        }
        track.keys.push_back(key);
        // The last key has no comma behind it, so the step is limited to what is left.
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    if (track.keys.empty()) {
        throw std::runtime_error(fmt::format("\"{}\" has no keys", part));
    }
    return track;
}

// Fills a Motion from trees of lines. One Reader has to serve the whole folder, because it
// remembers the names that were claimed.
class Reader {
public:
    explicit Reader(Motion& motion) : _motion(motion) {}

    // Hands each line to the given method, which calls read again for the line's children. A
    // mistake gets the number of its line on the way out.
    void read(const std::vector<Line>& lines, void (Reader::*readOne)(const Line&)) {
        for (const Line& line : lines) {
            try {
                (this->*readOne)(line);
            } catch (const std::runtime_error& error) {
                // The innermost line is the one to name.
                if (std::string_view(error.what()).starts_with("line ")) {
                    throw;
                }
                throw std::runtime_error(fmt::format("line {}: {}", line.number, error.what()));
            }
        }
    }

    void readTop(const Line& line) {
        Words words(line.text);
        const std::string_view what = words.next();
        if (what == "picture") {
            const std::string name(words.next());
            // The second name is optional: "picture a" and "picture a centred" use the first word
            // twice, "picture a b centred" uses both. In the last form the word "centred" is only
            // seen by the check of the line's end.
            const bool isCalledSo = words.isAtEnd() || words.take("centred");
            _motion.pictures.push_back(
                {name, isCalledSo ? name : std::string(words.next()), line.text.ends_with(" centred")});
        } else if (what == "skeleton") {
            _motion.name = words.next();
        } else if (what == "pool") {
            _motion.pool = words.next();
        } else if (what == "background") {
            _motion.backgrounds.emplace_back(words.next());
        } else if (what == "armature") {
            // The armature joins the list before its unit and children are read, since armature()
            // gives the last one in the list.
            _motion.armatures.push_back({claim("armature", words.next()), {}, {}, {}});
            if (words.take("unit")) {
                armature().unit = words.number();
            }
            read(line.children, &Reader::readInArmature);
        } else {
            throw misplaced(what);
        }
    }

private:
    // Both refer into vectors that grow while reading, so they are called anew at each use instead
    // of keeping the reference.
    Armature& armature() { return _motion.armatures.back(); }
    Animation& animation() { return armature().animations.back(); }

    void readInArmature(const Line& line) {
        Words words(line.text);
        const std::string_view what = words.next();
        if (what == "part") {
            readPart(words);
        } else if (what == "animation") {
            // An animation outside a clip gets a clip of its own with the same name. The name is
            // read from a copy of words, so that readAnimation finds it still ahead.
            armature().clips.emplace_back().name = claim("clip", Words(words).next());
            readAnimation(words, line);
        } else if (what == "clip") {
            armature().clips.emplace_back().name = claim("clip", words.next());
            while (!words.isAtEnd()) {
                readClipWord(words.next());
            }
            read(line.children, &Reader::readInClip);
        } else {
            throw misplaced(what);
        }
    }

    void readInClip(const Line& line) {
        Words words(line.text);
        const std::string_view what = words.next();
        if (what == "animation") {
            readAnimation(words, line);
        } else if (what == "plays") {
            // Only the name is noted, so that a clip can play an animation that is defined in
            // another place.
            armature().clips.back().animations.emplace_back(words.next());
        } else {
            throw misplaced(what);
        }
    }

    void readPart(Words& words) {
        // Braces evaluate their contents from left to right, so the two calls take the line's
        // words in order.
        Part part{std::string(words.next()), std::string(words.next()), {}, {}, {}, false, false};
        while (!words.isAtEnd()) {
            const std::string_view what = words.next();
            if (what == "on") {
                part.parent = words.next();
            } else if (what == "foot") {
                part.foot.x = static_cast<float>(words.number());
                part.foot.y = static_cast<float>(words.number());
            } else if (what == "at") {
                part.mark = words.next();
            } else if (what == "blend") {
                part.blendMode = words.next();
            } else if (what == "extra") {
                part.isExtra = true;
            } else if (what == "maybe") {
                part.isOptional = true;
            } else {
                throw misplaced(what);
            }
        }
        armature().parts.push_back(part);
    }

    void readClipWord(std::string_view word) {
        Clip& clip = armature().clips.back();
        if (word == "effect") {
            clip.isEffect = true;
        } else if (word == "slots") {
            clip.hasSlots = true;
        } else if (word.starts_with('x')) {
            // The number follows the letter directly: "x3" sets the count to 3.
            clip.count = static_cast<int>(Words(word.substr(1)).number());
        } else {
            throw misplaced(word);
        }
    }

    // Needs a clip to be there already, as the animation's name is added to the last one.
    void readAnimation(Words& words, const Line& line) {
        armature().animations.emplace_back().name = words.next();
        armature().clips.back().animations.push_back(animation().name);
        animation().frames = static_cast<int>(words.number());
        while (!words.isAtEnd()) {
            if (words.take("loop")) {
                animation().isLoop = true;
            } else {
                // Such a word changes the clip, and so applies to the other animations in it too.
                readClipWord(words.next());
            }
        }
        read(line.children, &Reader::readInAnimation);
    }

    void readInAnimation(const Line& line) {
        Words words(line.text);
        const std::string name(words.next());
        if (name == "spray") {
            Spray(words).addTo(armature(), animation());
        } else if (armature().find(name)) {
            // The keys are what follows the name, which has to stand at the very start of the
            // line's text.
            animation().tracks.push_back(readTrack(name, std::string_view(line.text).substr(name.size())));
        } else {
            throw std::runtime_error(fmt::format("there is no part \"{}\"", name));
        }
    }

    /// Names are global to the folder, so a second use would silently hide the first.
    std::string claim(std::string_view kind, std::string_view name) {
        // The kind is part of the entry, so an armature and a clip may share a name.
        if (!_names.emplace(kind, name).second) {
            throw std::runtime_error(fmt::format("the {} \"{}\" is defined twice", kind, name));
        }
        return std::string(name);
    }

    // Only referred to, so the Motion has to outlive the Reader.
    Motion& _motion;
    std::set<std::pair<std::string, std::string>> _names;
};

// Removes the optional parts whose picture or mark isn't among the drawings, together with their
// tracks, so that no track is left without its part.
void dropUndrawnParts(Armature& armature, const Drawings& drawings) {
    // Goes through a copy, because the loop erases from the armature's own list.
    for (const Part& part : std::vector(armature.parts)) {
        if (!part.isOptional || (drawings.has(part.picture) && (part.mark.empty() || drawings.has(part.mark)))) {
            continue;
        }
        std::erase_if(armature.parts, [&](const Part& other) { return other.name == part.name; });
        for (Animation& animation : armature.animations) {
            std::erase_if(animation.tracks, [&](const Track& track) { return track.part == part.name; });
        }
    }
}

void readEach(const fs::path& folder, std::string_view extension, const std::function<void(const fs::path&)>& read) {
    for (const fs::path& file : listFiles(folder)) {
        if (file.extension() != extension) {
            continue;
        }
        try {
            read(file);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(fmt::format("{}, {}", file.filename().string(), error.what()));
        }
    }
}

}  // namespace

// Turns the share of time that has passed into the share of the way. Halfway in time, an easing
// above 0 and up to 1 gives 0.75, one below 0 gives 0.25, and 0 and those above 1 give 0.5. With
// HOLD the old pose stays until the next key is reached.
double ease::at(double share, double easing) {
    if (easing == HOLD) {
        return 0;
    }
    if (easing > 1) {
        return 0.5 * (1 - std::cos(std::numbers::pi * share));
    }
    return easing > 0 ? 1 - (1 - share) * (1 - share) : easing < 0 ? share * share : share;
}

// Visibility isn't blended: it stays that of the earlier pose until the next key.
Pose Pose::towards(const Pose& next, double share) const {
    const auto between = [&](double a, double b) { return a + (b - a) * share; };
    return {Point::interpolate(next.move, move, static_cast<float>(share)),
            between(turn, next.turn),
            between(scaleX, next.scaleX),
            between(scaleY, next.scaleY),
            between(alpha, next.alpha),
            isShown};
}

// The part is hidden before its first key and keeps the last pose after its final one.
Pose Track::at(double frame) const {
    const auto next = std::ranges::find_if(keys, [&](const Key& key) { return key.frame > frame; });
    if (next == keys.begin()) {
        Pose hidden;
        hidden.isShown = false;
        return hidden;
    }
    const Key& last = *std::prev(next);
    // Nothing moves towards or away from a hidden key, which is why readTrack adds a key before a
    // hiding one.
    if (next == keys.end() || !last.pose.isShown || !next->pose.isShown) {
        return last.pose;
    }
    // For keys at 10 and 20, frame 15 gives a share of 0.5, which the later key's easing then
    // bends.
    return last.pose.towards(next->pose, ease::at((frame - last.frame) / (next->frame - last.frame), next->easing));
}

// Null when the part has no track. The pointer leads into tracks and holds only until that list
// changes.
const Track* Animation::find(const std::string& part) const {
    const auto found = std::ranges::find(tracks, part, &Track::part);
    return found != tracks.end() ? &*found : nullptr;
}

const Part* Armature::find(const std::string& part) const {
    const auto found = std::ranges::find(parts, part, &Part::name);
    return found != parts.end() ? &*found : nullptr;
}

// Parts that share a picture add it once.
std::set<std::string> Armature::pictures() const {
    std::set<std::string> ids;
    for (const Part& part : parts) {
        ids.insert(part.picture);
    }
    return ids;
}

Motion Motion::readFolder(const fs::path& folder, const Drawings& drawings) {
    Motion motion;
    Reader reader(motion);
    readEach(folder, ".motion", [&](const fs::path& file) { reader.read(readLines(file), &Reader::readTop); });
    for (Armature& armature : motion.armatures) {
        // Has to come before the marks are looked up, so that placeOf isn't asked for the mark of
        // a part that is dropped.
        dropUndrawnParts(armature, drawings);
        for (Part& part : armature.parts) {
            // A mark takes precedence over a foot that the part's line gives in numbers.
            part.foot = part.mark.empty() ? part.foot : drawings.placeOf(part.mark);
        }
    }
    // Comes last because scenes are given the armatures with their final parts and feet. Those
    // from one scenes file are also passed on to the next.
    readEach(folder, ".scenes", [&](const fs::path& file) {
        std::ranges::move(readScenes(file, motion.armatures, drawings), std::back_inserter(motion.armatures));
    });
    return motion;
}

}  // namespace game::tools
