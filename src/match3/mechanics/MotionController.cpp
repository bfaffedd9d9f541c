/*
 * Works out a motion stone's remaining road from its level and position alone, without stored
 * progress; getNextCell takes the front of what getNextCells returns.
 */
#include "match3/mechanics/MotionController.h"

#include <algorithm>

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::match3 {

std::span<GameCell* const> MotionController::getNextCells(const GameStone* stone) {
    const MotionStoneInfo* motion = stone->getInfo().motion();
    if (!motion) {
        return {};  // an effect has made something else of it
    }
    const std::span<GameCell* const> road = motion->roadCells;
    if (!road.empty() && stone->getLevel() == std::ssize(road)) {
        return road;  // it hasn't set out yet
    }
    // On a road of four cells, a stone on the second gets the last two; one on the last gets an
    // empty span, and so does one that stands beside the road.
    const auto here = std::ranges::find_if(
        road, [&](const GameCell* cell) { return cell->posX() == stone->posX() && cell->posY() == stone->posY(); });
    return here != road.end() ? road.subspan(static_cast<size_t>(here - road.begin()) + 1)
                              : std::span<GameCell* const>();
}

GameCell* MotionController::getNextCell(const GameStone* stone) {
    const auto cells = getNextCells(stone);
    return !cells.empty() ? cells.front() : nullptr;
}

}  // namespace game::match3
