/*
 * Turns operations on a board into keyed paths of actors, and those into one armature with one
 * animation. Operations add actors or append keys through change(), beginning at _now and pushing
 * _end outwards; nextStep() then sets _now to _end, so that operations of one step run side by
 * side. An actor whose `until` is set counts as gone for later operations, even while it still
 * shrinks or slides. toArmature() sorts the actors by layer and has addParts() write their parts
 * and tracks.
 */
#include "tools/makeLibraries/motion/Scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::tools {

namespace {

constexpr float CELL_SIZE = 128;
constexpr int SLIDE_FRAMES = 11;
constexpr int POP_FRAMES = 7;

void scaleBy(Pose& pose, double factor) {
    pose.scaleX *= factor;
    pose.scaleY *= factor;
}

// Drops the keys from `until` on and puts a hidden one there. Its easing is HOLD, so that the part
// doesn't drift towards the zero move beforehand.
Track trackUntil(const std::string& part, std::vector<Key> keys, std::optional<int> until) {
    if (until) {
        std::erase_if(keys, [&](const Key& key) { return key.frame >= *until; });
        keys.push_back({*until, {.move = {}, .isShown = false}, ease::HOLD});
    }
    return {part, std::move(keys)};
}

}  // namespace

// The middle of the board is the origin: of 3 columns, the middles are at -128, 0 and 128.
Point Scene::middleOf(Cell cell) const {
    return {static_cast<float>(2 * cell.x + 1 - _columns) * CELL_SIZE / 2,
            static_cast<float>(2 * cell.y + 1 - _rows) * CELL_SIZE / 2};
}

void Scene::wait(int frames) {
    _end = std::max(_end, _now + frames);
}

Scene::Actor& Scene::addActor(const Sign& sign, Cell cell) {
    Pose pose = sign.pose;
    pose.move = pose.move + middleOf(cell);
    return _actors.emplace_back(Actor{sign, cell, {{_now, pose}}});
}

// Starts after the delay or at the path's last key, whichever is later, so two calls in a row
// without a delay follow each other. `apply` turns the last pose into the one at the end.
void Scene::change(Actor& actor, int delay, int frames, const std::function<void(Pose&)>& apply) {
    Pose pose = actor.path.back().pose;
    const int start = std::max(_now + delay, actor.path.back().frame);
    // Repeats the last pose where the movement starts; without this key the movement would be
    // stretched over the pause before it.
    if (actor.path.back().frame < start) {
        actor.path.push_back({start, pose});
    }
    apply(pose);
    actor.path.push_back({start + frames, pose});
    _end = std::max(_end, start + frames + 1);
}

void Scene::slide(Actor& actor, Cell to, int delay) {
    change(actor, delay, SLIDE_FRAMES, [&](Pose& pose) { pose.move = actor.sign.pose.move + middleOf(to); });
    // Set at once, so that later operations of the same step find the actor at its destination.
    actor.cell = to;
}

void Scene::shrinkAway(Actor& actor, int delay) {
    change(actor, delay, POP_FRAMES, [](Pose& pose) { scaleBy(pose, 0.1); });
    actor.until = actor.path.back().frame + 1;
}

void Scene::addGround(Cell cell) {
    addActor({.look = {"cellA"}, .layer = Layer::Ground, .pose = {{-CELL_SIZE / 2, -CELL_SIZE / 2}}}, cell);
}

void Scene::put(const Sign& sign, Cell cell) {
    Actor& actor = addActor(sign, cell);
    if (_now > 0) {
        // 0.1 times 12.5 is 1.25, a little too large; times 0.8 it is back at the sign's own
        // scale, after 14 frames.
        scaleBy(actor.path.back().pose, 0.1);
        change(actor, 0, POP_FRAMES, [](Pose& pose) { scaleBy(pose, 12.5); });
        change(actor, 0, POP_FRAMES, [](Pose& pose) { scaleBy(pose, 0.8); });
    }
}

void Scene::remove(char letter, Cell cell) {
    // The count is taken first, so that the effects which play() appends aren't visited.
    for (size_t i = 0, count = _actors.size(); i < count; ++i) {
        Actor& actor = _actors[i];  // play() invalidates it
        const Sign sign = actor.sign;
        if (actor.until || actor.cell != cell || (letter ? sign.letter != letter : sign.layer != Layer::Stone)) {
            continue;
        }
        // An ending with an animation replaces the thing at once; a picture splashes while the
        // thing still shrinks.
        if (sign.ending && sign.ending->animation) {
            actor.until = _now;
        } else {
            shrinkAway(actor, 0);
        }
        if (sign.ending) {
            play(*sign.ending, cell, sign.pose);
        }
    }
}

void Scene::move(const std::vector<Cell>& cells, Cell by, const std::function<bool(const Sign&)>& isMoved) {
    for (Actor& actor : _actors) {
        if (actor.sign.layer != Layer::Ground && !actor.until && std::ranges::count(cells, actor.cell) > 0 &&
            isMoved(actor.sign)) {
            slide(actor, {actor.cell.x + by.x, actor.cell.y + by.y}, 0);
        }
    }
}

void Scene::swap(Cell from, Cell to) {
    constexpr int REACH_FRAMES = 14;
    Actor& hand =
        addActor({.look = {"hand-glove"}, .layer = Layer::Hand, .pose = {.move = {20, 30}, .alpha = 0}}, from);
    // The fresh pose has an alpha of 1, so the hand fades in as it arrives. It is there after 10
    // frames and rests until frame 14, when the stones set off with it.
    change(hand, 0, REACH_FRAMES - 4, [&](Pose& pose) { pose = {middleOf(from)}; });
    change(hand, REACH_FRAMES, SLIDE_FRAMES, [&](Pose& pose) { pose.move = middleOf(to); });
    change(hand, 0, POP_FRAMES, [](Pose& pose) { pose.alpha = 0; });
    hand.until = _end;
    for (Actor& actor : _actors) {
        if (!actor.until && actor.sign.layer == Layer::Stone && (actor.cell == from || actor.cell == to)) {
            slide(actor, actor.cell == from ? to : from, REACH_FRAMES);
        }
    }
}

void Scene::join(const Sign& sign, Cell target, const std::vector<Cell>& cells) {
    for (Actor& actor : _actors) {
        if (!actor.until && actor.sign.layer == Layer::Stone && std::ranges::count(cells, actor.cell) > 0) {
            slide(actor, target, 0);
            // 11 frames of sliding and one more, which is also what change() adds to _end: the
            // stones vanish as the next step brings the flash and the sign.
            actor.until = _now + SLIDE_FRAMES + 1;
        }
    }
    nextStep();
    play({"flash"}, target);
    put(sign, target);
}

void Scene::play(const Look& look, Cell cell, Pose pose) {
    Actor& actor = addActor({.look = look, .layer = Layer::Effect, .pose = pose}, cell);
    actor.isPlaying = true;
    if (look.animation) {
        actor.until = _now + look.animation->frames + 1;
        wait(look.animation->frames + 1);
        return;
    }
    // 0.3 times 3.6 makes 1.08 of the given scale after 7 frames; 7 more fade it out.
    scaleBy(actor.path.back().pose, 0.3);
    change(actor, 0, POP_FRAMES, [](Pose& grown) { scaleBy(grown, 3.6); });
    change(actor, 0, POP_FRAMES, [](Pose& faded) { faded.alpha = 0; });
    actor.until = actor.path.back().frame + 1;
}

void Scene::beam(Cell from, Cell to) {
    constexpr double STREAK_LENGTH = 64;
    const Point way = middleOf(to) - middleOf(from);
    const Pose start{.move = {}, .turn = std::atan2(way.y, way.x) * 180 / std::numbers::pi, .scaleX = 0.1, .scaleY = 2};
    Actor& actor = addActor({.look = {"streak-red"}, .layer = Layer::Effect, .pose = start}, from);
    change(actor, 0, POP_FRAMES, [&](Pose& pose) { pose.scaleX = (std::hypot(way.x, way.y) + 50) / STREAK_LENGTH; });
    change(actor, 0, 2 * POP_FRAMES, [](Pose& pose) { pose.scaleY = 0.1; });
    actor.until = actor.path.back().frame + 1;
}

/// The part `root` follows the actor's path, and carries copies of the parts that its animation shows.
void Scene::addParts(const Actor& actor, const std::string& root, Armature& armature) {
    const Look& look = actor.sign.look;
    std::vector<Track>& tracks = armature.animations.front().tracks;
    armature.parts.push_back({root, look.animation ? "nothing" : look.picture, {}, {}, {}});
    tracks.push_back(trackUntil(root, actor.path, actor.until));
    if (!look.animation) {
        return;
    }
    // Leaves out shades, extras without a track and, unless the actor is playing, parts that are
    // hidden in the first frame.
    const auto isCopied = [&](const Part* part) {
        const Track* const track = part ? look.animation->find(part->name) : nullptr;
        return part && part->picture != "shade" && (track ? actor.isPlaying || track->at(0).isShown : !part->isExtra);
    };
    for (const Part& part : look.armature->parts) {
        if (!isCopied(&part)) {
            continue;
        }
        Part& copy = armature.parts.emplace_back(part);
        copy.name = root + "-" + part.name;
        // A part whose parent isn't copied hangs on the root, as its parent's name would lead
        // nowhere.
        copy.parent = isCopied(look.armature->find(part.parent)) ? root + "-" + part.parent : root;
        const Track* const track = look.animation->find(part.name);
        std::vector<Key> keys = track ? track->keys : std::vector<Key>(1);
        keys.resize(actor.isPlaying ? keys.size() : 1);
        for (Key& key : keys) {
            // From the animation's time to the scene's: key 5 of an effect that starts at 20 comes
            // at 25.
            key.frame += actor.path.front().frame;
        }
        tracks.push_back(trackUntil(copy.name, std::move(keys), actor.until));
    }
}

Armature Scene::toArmature(const std::string& name) const {
    constexpr double WIDEST = 600;  // the room in the help dialog
    constexpr double TALLEST = 416;
    // For 5 columns and 4 rows, 600 / 640 is 0.94 and 416 / 512 is 0.81, so the height decides.
    // Small boards stay at 1.
    const double unit = std::min({1.0, WIDEST / CELL_SIZE / _columns, TALLEST / CELL_SIZE / _rows});
    Armature armature{"_" + name, {}, {{name, _end, false, {}}}, {}, unit};
    std::vector<Actor> actors = _actors;
    // Stable, so that actors of one layer keep the order in which they were added.
    std::ranges::stable_sort(actors, {}, [](const Actor& actor) { return actor.sign.layer; });
    for (size_t i = 0; i < actors.size(); ++i) {
        addParts(actors[i], std::to_string(i), armature);
    }
    return armature;
}

}  // namespace game::tools
