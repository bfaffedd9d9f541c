// What content/art/board/*.motion tell: of which parts things are made, and how these move.
//
//     #color = red blue green             a block whose first line has #color is there once for each of them
//     picture cellA                       one that the game uses by itself
//     picture arrow/down arrow centred    by another name, and with its middle where the drawing has it
//     background meadow                   one that fills the screen
//
//     armature #color                     a thing made of parts; each is drawn over those before it
//         part body #color-body foot 0 50         its own name, the picture's, and around what point it turns and
//         part leaf #color-leaf on body           scales; it moves with the part that it is on
//         part ring ring extra                    shown only where an animation names it
//         part cap #color-cap maybe               left out where there is no such drawing
//
//         animation #color 60 loop x40            frames, 30 a second; x40: so many are made in advance
//             body 0, 30 scale 1.03 0.97, 60 scale 1
//             spray drop-#color x8 reach 60 fall 40 frames 2 18      see Spray.h
//
// Each animation is a clip that the game asks for by its name. Several can be one clip, the first being the one that it
// begins with; what other clips have is used again by "plays NAME".
//
//         clip horn x2 effect slots           slots: the game hangs things into it, so that it isn't drawn as one
//             animation hornLvl1 1
//             plays hornLvl2
//
// Each part of an animation goes through keys: a frame, and what changes until then. What a key doesn't name stays as
// it was; a part whose first key comes late is hidden until then.
//
//     move X Y    turn DEGREES    scale BOTH    scale X Y    fade ALPHA    show    hide
//     and how it gets there: soft (as when nothing is said), in, out, even, hold
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "platform/geom/Point.h"

namespace game::tools {

constexpr int FRAMES_A_SECOND = 30;

/// How strongly a movement starts slowly (below 0), ends slowly (up to 1) or does both (2), as skeletons have it.
namespace ease {
constexpr double EVEN = 0;
constexpr double IN = -1;
constexpr double OUT = 1;
constexpr double SOFT = 2;
constexpr double HOLD = 100;  ///< no movement: it jumps there in the end

/// How much of the way is done after a share of the time.
double at(double share, double easing);
}  // namespace ease

/// How a part is changed, seen from the way it was drawn.
struct Pose {
    Point move;
    double turn = 0;
    double scaleX = 1;
    double scaleY = 1;
    double alpha = 1;
    bool isShown = true;

    /// Between this one and the next.
    Pose towards(const Pose& next, double share) const;

    friend bool operator==(const Pose&, const Pose&) = default;
};

struct Key {
    int frame = 0;
    Pose pose;
    double easing = ease::SOFT;  ///< of the way here
};

struct Part {
    std::string name;
    std::string picture;
    std::string parent;  ///< empty where it moves by itself
    Point foot;
    std::string blendMode;
    bool isExtra = false;
    bool isOptional = false;
};

struct Track {
    std::string part;
    std::vector<Key> keys;

    /// What the part looks like then.
    Pose at(double frame) const;
};

struct Animation {
    std::string name;
    int frames = 1;
    bool isLoop = false;
    std::vector<Track> tracks;

    const Track* find(const std::string& part) const;
};

/// What the game asks for by one name: an armature that can play these animations, the first without being told.
struct Clip {
    std::string name;
    int count = 0;
    bool isEffect = false;
    bool hasSlots = false;  ///< the game hangs things into it, so it isn't drawn as one mesh
    std::vector<std::string> animations;
};

struct Armature {
    std::string name;
    std::vector<Part> parts;
    std::vector<Animation> animations;
    std::vector<Clip> clips;

    const Part* find(const std::string& part) const;
};

/// A picture that the game uses by itself, by this name.
struct NamedPicture {
    std::string name;
    std::string picture;
    bool isCentred = false;  ///< its middle is the drawing's, however much of it is empty
};

struct Motion {
    std::vector<Armature> armatures;
    std::vector<NamedPicture> pictures;
    std::vector<std::string> backgrounds;

    /// Adds what the file tells. Throws std::runtime_error that names the file and the line.
    void read(const std::filesystem::path& file);

    /// Leaves out optional parts without a drawing.
    void dropMissing(const std::function<bool(const std::string&)>& isDrawn);
};

}  // namespace game::tools
