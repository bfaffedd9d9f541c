// The rectangle of cells that a selection walks.
#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::match3 {

/// From (posX, posY) up to but not including (boundsX, boundsY), without an inner rectangle where one is set. Nothing
/// keeps it inside a board: selections clip it.
struct Area {
    int posX = 0;
    int posY = 0;
    int boundsX = 0;
    int boundsY = 0;

    // The inner rectangle; all 0 for none.
    int inX = 0;
    int inY = 0;
    int inBoundsX = 0;
    int inBoundsY = 0;

    /// The rows around `posY`, up to radius - 1 away.
    static Area horizontal(int posY, int radius, int posX, int endX);
    /// The columns around `posX`, up to radius - 1 away.
    static Area vertical(int posX, int radius, int posY, int endY);
    /// A square around a cell without the smaller square of inRadius; 1 leaves out the cell itself, 0 nothing.
    static Area radial(int posX, int posY, int radius, int inRadius);
    /// From the whole numbers "x", "y", "boundsX" and "boundsY".
    static Area fromObj(const Value& data);
    /// The intersection of the two outer rectangles; all 0 if they don't overlap or merely touch.
    static Area intercect(const Area& a, const Area& b);

    // An empty area may run from the largest number to the smallest, so these must not overflow.
    int width() const { return static_cast<int>(static_cast<unsigned>(boundsX) - static_cast<unsigned>(posX)); }
    int height() const { return static_cast<int>(static_cast<unsigned>(boundsY) - static_cast<unsigned>(posY)); }

    /// Tests the outer rectangle only.
    bool contains(int x, int y) const { return x >= posX && x < boundsX && y >= posY && y < boundsY; }
    /// Whether the inner rectangle excludes the cell.
    bool leavesOut(int x, int y) const { return x >= inX && x < inBoundsX && y >= inY && y < inBoundsY; }

    void setTo(int newX, int newY, int newBoundsX, int newBoundsY);
    void setInTo(int newX, int newY, int newBoundsX, int newBoundsY);

    /// "Area: [0:0] to [9:9]"
    std::string toString() const;

    friend bool operator==(const Area&, const Area&) = default;
};

}  // namespace game::match3
