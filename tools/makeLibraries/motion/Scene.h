// A small board on which a move is acted out with the pictures and animations of the other armatures.
#pragma once

#include <functional>
#include <optional>

#include "tools/makeLibraries/motion/Motion.h"

namespace game::tools {

/// A picture, or an animation of an armature.
struct Look {
    std::string picture = {};
    const Armature* armature = nullptr;
    const Animation* animation = nullptr;
};

/// The layers, in the order of drawing.
enum class Layer { Ground, Under, Stone, Over, Effect, Hand };

/// What a letter on a scene's board stands for.
struct Sign {
    char letter = 0;
    Look look = {};
    Layer layer = Layer::Stone;
    /// Relative to the middle of its cell.
    Pose pose = {};
    /// An animation that plays in its place when it is removed, or a picture that splashes.
    std::optional<Look> ending = {};
};

struct Cell {
    int x = 0;
    int y = 0;

    friend bool operator==(const Cell&, const Cell&) = default;
};

/// Records what happens on the board, step by step, and makes one armature with one animation of it. Every operation
/// begins at the current step's first frame; the step lasts until its longest operation is over.
class Scene {
public:
    Scene(int columns, int rows) : _columns(columns), _rows(rows) {}

    bool contains(Cell cell) const { return cell.x >= 0 && cell.x < _columns && cell.y >= 0 && cell.y < _rows; }
    void nextStep() { _now = _end; }
    void wait(int frames);

    void addGround(Cell cell);
    /// Before the first step the thing is simply there; later it pops up.
    void put(const Sign& sign, Cell cell);
    /// Removes what has this letter, or with 0 the stones.
    void remove(char letter, Cell cell);
    /// Moves the things on these cells whose sign passes the test; never the ground.
    void move(const std::vector<Cell>& cells, Cell by, const std::function<bool(const Sign&)>& isMoved);
    /// The hand drags the first stone onto the second.
    void swap(Cell from, Cell to);
    /// The stones of the cells slide into the target and become the sign.
    void join(const Sign& sign, Cell target, const std::vector<Cell>& cells);
    /// Plays an animation once, or flashes a picture.
    void play(const Look& look, Cell cell, Pose pose = {});
    void beam(Cell from, Cell to);

    /// The armature "_NAME" with the animation NAME.
    Armature toArmature(const std::string& name) const;

private:
    struct Actor {
        Sign sign;
        Cell cell;
        std::vector<Key> path;
        /// An actor that isn't playing shows the first frame of its animation.
        bool isPlaying = false;
        /// The frame at which it is gone.
        std::optional<int> until = {};
    };

    Point middleOf(Cell cell) const;
    Actor& addActor(const Sign& sign, Cell cell);
    void change(Actor& actor, int delay, int frames, const std::function<void(Pose&)>& apply);
    void slide(Actor& actor, Cell to, int delay);
    void shrinkAway(Actor& actor, int delay);
    static void addParts(const Actor& actor, const std::string& root, Armature& armature);

    int _columns;
    int _rows;
    int _now = 0;
    int _end = 0;
    std::vector<Actor> _actors;
};

}  // namespace game::tools
