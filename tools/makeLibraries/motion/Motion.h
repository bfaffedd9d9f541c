// What the *.motion files of a skeleton's folder describe: the parts of each armature, and how they move. docs/art.md
// explains the language.
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "platform/geom/Point.h"

namespace game::tools {

class Drawings;
class Words;

constexpr int FRAMES_A_SECOND = 30;

/// How strongly a movement starts slowly (below 0), ends slowly (up to 1) or does both (2), as skeletons have it.
namespace ease {
constexpr double EVEN = 0;
constexpr double IN = -1;
constexpr double OUT = 1;
constexpr double SOFT = 2;
constexpr double HOLD = 100;  ///< no movement: it jumps there in the end

/// The share of the way that is done after a share of the time.
double at(double share, double easing);
}  // namespace ease

/// How a part is moved, turned, scaled and faded, compared with its drawing.
struct Pose {
    Point move;
    double turn = 0;
    double scaleX = 1;
    double scaleY = 1;
    double alpha = 1;
    bool isShown = true;

    /// The pose at a share of the way from this one to the next.
    Pose towards(const Pose& next, double share) const;

    friend bool operator==(const Pose&, const Pose&) = default;
};

struct Key {
    int frame = 0;
    Pose pose;
    double easing = ease::SOFT;  ///< of the way here
};

/// Reads one change of a key, such as "move 0 -10" or "hold".
void readChange(Words& words, Key& key);

struct Part {
    std::string name;
    std::string picture;
    std::string parent;  ///< empty where it moves by itself
    Point foot;
    std::string blendMode;
    bool isExtra = false;
    bool isOptional = false;
    std::string mark = {};  ///< the id of an element at which the part stands; empty where it stands as it is drawn

    /// The point of its picture around which it turns.
    Point pivot() const { return mark.empty() ? foot : Point{}; }
};

struct Track {
    std::string part;
    std::vector<Key> keys;

    /// The part's pose at this frame.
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
    /// Units of the game for one of its drawings. The board's drawings have 128 for a cell, which is 64 wide.
    double unit = 0.5;

    const Part* find(const std::string& part) const;
    /// The ids of the drawn elements that its parts show.
    std::set<std::string> pictures() const;
};

/// A picture that the game uses by itself, by this name.
struct NamedPicture {
    std::string name;
    std::string picture;
    bool isCentred = false;  ///< its middle is the drawing's, however much of it is empty
};

struct Motion {
    std::string name;  ///< of the skeleton; empty when it is named after its library
    std::string pool;  ///< what the files that configure the armature pool begin with; empty when there are none
    std::vector<Armature> armatures;
    std::vector<NamedPicture> pictures;
    std::vector<std::string> backgrounds;

    /// Reads all *.motion and *.scenes files in and below the folder, and leaves out the optional parts that have no
    /// drawing. Throws std::runtime_error with the file and the line of a mistake.
    static Motion readFolder(const std::filesystem::path& folder, const Drawings& drawings);
};

}  // namespace game::tools
