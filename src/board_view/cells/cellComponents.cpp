/*
 * Chooses the picture that each ground layer shows for a cell. The constructors at the end hand
 * these functions to CellsLayer, and a function returns an empty name when its layer has nothing
 * to show there.
 */
#include "board_view/cells/cellComponents.h"

#include <fmt/format.h>

#include "match3/board/CellColor.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

using match3::GameCell;

namespace {

std::string colorOf(const GameCell& cell) {
    // Ice or a sand stone hides the colour of the cell beneath it.
    const bool isSeen = cell.cellColor && cell.iceLevel <= 0 && !(cell.getStone() && cell.getStone()->isSand());
    return isSeen ? std::string(cell.cellColor == match3::CellColor::LIGHT ? "colorCell1" : "colorCell2") : "";
}

std::string iceOf(const GameCell& cell) {
    if (!cell.hasIce()) {
        return "";
    }
    // Only the last level of ice over an active poster has the poster's picture. Elsewhere the
    // level is capped at 3, so level 5 shows ice_3.
    return cell.iceLevel == 1 && cell.activePoster ? "ice_poster" : fmt::format("ice_{}", std::min(cell.iceLevel, 3));
}

std::string puddleOf(const GameCell& cell) {
    // Capped at 2, so level 4 still shows puddle_2.
    return cell.hasPuddle() ? fmt::format("puddle_{}", std::min(cell.puddleLevel, 2)) : "";
}

std::string platformOf(const GameCell& cell) {
    return cell.platformOrUnion() && !cell.conveyorDirections && !cell.mirror ? "platformBack" : "";
}

std::string inkOf(const GameCell& cell) {
    return cell.hasInk() ? "Ink_back" : "";
}

}  // namespace

PlatformsLayer::PlatformsLayer() : CellsLayer("layer_field_platforms", Pictures::Clips, platformOf) {}
CellColorsLayer::CellColorsLayer() : CellsLayer("layer_field_cells_stuff", Pictures::Clips, colorOf) {}
IceLayer::IceLayer() : CellsLayer("layer_field_ice", Pictures::Still, iceOf) {}
PuddleLayer::PuddleLayer() : CellsLayer("layer_field_puddle", Pictures::Clips, puddleOf) {}
InkLayer::InkLayer() : CellsLayer("layer_field_ink", Pictures::Still, inkOf) {}

}  // namespace game::board_view
