/*
 * Keeps each side at least one pixel: setSize(0, 640) stores 1 by 640.
 */
#include "platform/engine/Screen.h"

#include <algorithm>

namespace game::engine {

void Screen::setSize(int width, int height) {
    _width = std::max(width, 1);
    _height = std::max(height, 1);
}

}  // namespace game::engine
