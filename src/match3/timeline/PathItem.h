// One point of the path along which a stone falls or is carried.
#pragma once

namespace game::match3 {

class Direction;

/// The fall logic writes the cells; the views fill in positions and times.
struct PathItem {
    int posX = 0;
    int posY = 0;
    int inX = 0;
    int inY = 0;
    float x = 0;
    float y = 0;
    float sX = 1;
    float sY = 1;
    /// The direction in which the stone falls at this point.
    const Direction* gravity = nullptr;
    float alpha = 1;
    bool visible = true;
    /// Inside a chain of cells that the stone falls through.
    bool fallThu = false;
    float timeStart = 0;
    float duration = 0;
    bool teleport = false;
    const Direction* teleportInDirection = nullptr;
    const Direction* teleportOutDirection = nullptr;
};

}  // namespace game::match3
