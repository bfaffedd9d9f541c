/*
 * Splits the last move into slides between neighbouring path items, and derives its duration from
 * their summed length.
 */
#include "match3/mechanics/Swapblock.h"

#include <cmath>

namespace game::match3 {

std::vector<std::pair<Position, Position>> Swapblock::getSteps() const {
    std::vector<std::pair<Position, Position>> steps;
    for (size_t i = 1; i < path.size(); ++i) {
        if (!path[i - 1].teleport) {
            steps.push_back({{path[i - 1].posX, path[i - 1].posY}, {path[i].posX, path[i].posY}});
        }
    }
    return steps;
}

float Swapblock::getTotalTime() const {
    constexpr float PIXELS_A_CELL = 64;
    float cells = 0;
    for (const auto& [from, to] : getSteps()) {
        cells += Position::distance(from, to);
    }
    // Four cells at speedTime 100 take sqrt(4 * 64) * 100 / 1000 = 1.6 seconds, sixteen take 3.2.
    return std::sqrt(cells * PIXELS_A_CELL) * static_cast<float>(data->speedTime) / 1000;
}

}  // namespace game::match3
