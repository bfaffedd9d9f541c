/*
 * Measures the distance between cells and formats positions and sizes as text.
 */
#include "match3/board/Position.h"

#include <fmt/format.h>

#include <cmath>

namespace game::match3 {

float Position::distance(Position a, Position b) {
    // Widening before the subtraction keeps far-apart coordinates from overflowing int; offsets of
    // 3 and 4 give 5.
    const double dx = static_cast<double>(a.x) - b.x;
    const double dy = static_cast<double>(a.y) - b.y;
    return static_cast<float>(std::sqrt(dx * dx + dy * dy));
}

std::string Position::toString() const {
    return fmt::format("[{},{}]", x, y);
}

std::string Size::toString() const {
    return fmt::format("[{}x{}]", width, height);
}

}  // namespace game::match3
