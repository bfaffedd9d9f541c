// A cell's column and row, and an extent in cells.
#pragma once

#include <string>

namespace game::match3 {

/// Columns run to the right, rows run down, both from 0.
struct Position {
    int x = 0;
    int y = 0;

    /// The Euclidean distance, in cells.
    static float distance(Position a, Position b);

    /// "[3,4]"
    std::string toString() const;

    friend Position operator+(Position a, Position b) { return {a.x + b.x, a.y + b.y}; }
    friend Position operator-(Position a, Position b) { return {a.x - b.x, a.y - b.y}; }
    friend bool operator==(Position, Position) = default;
};

struct Size {
    int width = 0;
    int height = 0;

    /// "[9x8]"
    std::string toString() const;

    friend bool operator==(Size, Size) = default;
};

}  // namespace game::match3
