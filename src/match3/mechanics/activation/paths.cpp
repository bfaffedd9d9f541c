/*
 * Works out positions, directions and durations along the paths of moving items. cellsOnPath()
 * turns positions into cells, faultOfPath() judges the result, and reportLeftOut() logs what is
 * wrong.
 */
#include "match3/mechanics/activation/paths.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <unordered_set>

#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "platform/util/Cc.h"

namespace game::match3 {

// A loop needs a length above zero, because of the modulo.
std::optional<size_t> getPathIndex(size_t steps, size_t length, int typeMove) {
    if (typeMove == TypeMove::LOOP) {
        return steps % length;
    }
    if (typeMove == TypeMove::PING_PONG && length > 1) {
        const size_t roundTrip = 2 * (length - 1);
        // Folds the way back onto the way out. With 4 cells a round trip has 6 steps, so step 5
        // gives min(5, 1) = index 1.
        return std::min(steps % roundTrip, roundTrip - steps % roundTrip);
    }
    return typeMove == TypeMove::ONE_WAY && steps < length ? std::optional(steps) : std::nullopt;
}

bool isReturning(size_t steps, size_t length, int typeMove) {
    // With 4 cells, steps 0 to 2 go forward, 3 to 5 return, and 6 goes forward again.
    return typeMove == TypeMove::PING_PONG && length > 1 && steps / (length - 1) % 2 == 1;
}

std::vector<GameCell*> cellsOnPath(const GameField& field, GameCell* first, std::span<const Position> positions) {
    std::vector<GameCell*> cells{first};
    for (const Position& position : positions) {
        // Null cells are kept for faultOfPath() to find.
        cells.push_back(field.getCell(position.x, position.y));
    }
    return cells;
}

bool hasRepeats(std::span<GameCell* const> cells) {
    return std::unordered_set(cells.begin(), cells.end()).size() < cells.size();
}

std::string_view faultOfPath(std::span<GameCell* const> path, int typeMove, int speed, int speedTime) {
    constexpr int LONGEST_SPEED_TIME = 1000;  // with it, a move by one cell takes eight seconds
    if (std::ranges::count(path, nullptr) > 0) {
        return "its path leaves the board";
    }
    if (typeMove == TypeMove::PING_PONG && path.size() < 2) {
        return "it goes back and forth over one cell";
    }
    if (speed < 0 || speed > FieldTable::LARGEST_SIDE || speedTime < 0 || speedTime > LONGEST_SPEED_TIME) {
        return "its speed is out of range";
    }
    return {};
}

void reportLeftOut(std::string_view item, const GameCell& cell, std::string_view fault) {
    Cc::error(fmt::format("The {} at {}:{} is left out: {}", item, cell.posX(), cell.posY(), fault));
}

float getSlideDuration(std::span<const Position> way, int speedTime) {
    float cells = 0;
    for (size_t step = 1; step < way.size(); ++step) {
        cells += Position::distance(way[step - 1], way[step]);
    }
    // The square root makes four times the distance take twice as long. Fewer than two positions
    // give zero.
    return std::sqrt(cells * CELL) * static_cast<float>(speedTime) / 1000;
}

}  // namespace game::match3
