/*
 * Lays a tile under each belt cell that has directions, passes the belts' gates on to the portal
 * layer, and runs the tiles when a belt moves. initialise() builds these views once; later play()
 * finds the tiles again through viewOf() and starts them together for each step. The tiles stop by
 * themselves, so only the starts are scheduled here.
 */
#include "board_view/mechanics/conveyors/ConveyorLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/mechanics/conveyors/ConveyorTile.h"
#include "match3/board/GameCell.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::Conveyor;
using match3::Direction;
using match3::GameCell;

const ClassInfo& ConveyorLayer::info() {
    static const ClassInfo info = ClassInfo::of<ConveyorLayer, BaseCellLayer>("board_view.mechanics.ConveyorLayer")
                                      .inject(&ConveyorLayer::_conveyorController)
                                      .postConstruct(&ConveyorLayer::initialise)
                                      .preDestroy(&ConveyorLayer::preDestroy);
    return info;
}

void ConveyorLayer::preDestroy() {
    tween::Tweens::killTweensOf(this);
}

void ConveyorLayer::initialise() {
    for (const Conveyor* conveyor : _conveyorController->getConveyors()) {
        for (size_t index = 0; index < conveyor->unionCells.size(); ++index) {
            const GameCell& cell = *conveyor->unionCells[index];
            // A cell without directions gets no tile, yet its portal sides are still looked up
            // below.
            if (cell.conveyorDirections) {
                createCellGraphic(cell);
            }
            portals->createPortalGraphic(cell, conveyor->getPortalInDirection(index));
            portals->createPortalGraphic(cell, conveyor->getPortalOutDirection(index));
        }
    }
}

ConveyorLayer::TileNames ConveyorLayer::getEffectNames(const match3::ConveyorDirections& directions) {
    const auto [from, to] = directions;
    if (from && to && Direction::isVertical(from) != Direction::isVertical(to)) {
        const std::string_view corner = Direction::concutDirections(from, to)->name;
        // The sign of the cross product tells the turn. With from (-1, 0) and to (0, 1) it is -1 *
        // 1 - 0 * 0 = -1, so clockwise.
        const bool isClockwise = from->x * to->y - from->y * to->x < 0;
        return {fmt::format("conveyor_{}CLOCKWISE_{}", isClockwise ? "" : "ANTI", corner),
                fmt::format("conveyor_{}", corner), true};
    }
    // A cell with only from runs on to the side opposite to it. In all other straight cases to
    // decides.
    const Direction* const forward = from && !to ? Direction::invert(from) : to;
    return {fmt::format("conveyor_{}", forward->name),
            Direction::isVertical(forward) ? "conveyor_VERTICAL" : "conveyor_HORIZONTAL", false};
}

/// Adds the tile of a belt's cell. Corners lie above the straight tiles.
void ConveyorLayer::createCellGraphic(const GameCell& cell) {
    const TileNames names = getEffectNames(*cell.conveyorDirections);
    const auto tile = make<ConveyorTile>(names.idleEffect, names.effectName);
    CellsLayer::place(*tile, cell.posX(), cell.posY());
    addView(cell, tile, names.isCorner ? -1 : 0);
}

void ConveyorLayer::play(const Conveyor& conveyor) {
    constexpr float OVERLAP = 0.05F;  // each step starts just before the last one ends
    // animate() starts the first step at once. With clips of 0.5 seconds and 3 steps, the others
    // start at 0.45 and 0.9, before the tiles stop. The delayed calls hold a reference to the
    // belt, which must outlive them.
    const float pass = animate(conveyor) - OVERLAP;
    for (size_t step = 1; step < conveyor.steps; ++step) {
        tween::Delayed::call(pass * static_cast<float>(step), this, [this, &conveyor] { animate(conveyor); });
    }
}

float ConveyorLayer::animate(const Conveyor& conveyor) {
    float seconds = 0;
    for (const GameCell* cell : conveyor.unionCells) {
        if (auto* const tile = static_cast<ConveyorTile*>(viewOf(*cell))) {
            tile->play();
            // Has to be read after play(), because a standing tile reports 0.
            seconds = tile->totalTime();
        }
    }
    return seconds;
}

}  // namespace game::board_view
