#pragma once

#include <string>

namespace game::match3 {

class GameCell;

/// One step of a travelling stone.
struct MotionSwap {
    // The types of steps.
    /// The stone takes the energy that hit it, without moving.
    static constexpr const char* EAT = "eat";
    static constexpr const char* MOVED = "moved";
    static constexpr const char* FINISH = "finish";
    static constexpr const char* PORTAL_IN = "portal_in";
    static constexpr const char* PORTAL_OUT = "portal_out";
    /// Takes a stone to a portal's exit outside of the active area, where it waits unseen.
    static constexpr const char* SWAP = "swap";
    /// The stone bumps into what blocks its way.
    static constexpr const char* BLOCKED = "blocked";

    GameCell* currentCell;
    /// Null at the end of the road.
    GameCell* nextCell;
    std::string motionType;
    /// Its place in a straight run: "_start", "_line" or "_end"; empty for a single step.
    std::string typeLine = {};

    GameCell* getCurrentCell() const { return currentCell; }
    GameCell* getNextCell() const { return nextCell; }
    const std::string& getMotionType() const { return motionType; }
};

}  // namespace game::match3
