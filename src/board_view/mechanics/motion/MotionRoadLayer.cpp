/*
 * Keeps a cell's road picture in step with its data: an update of the cell adds, replaces, removes
 * or turns it.
 */
#include "board_view/mechanics/motion/MotionRoadLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

void MotionRoadLayer::updateCellGraphics(const match3::GameCell& cell) {
    CellBoundLayer::updateCellGraphics(cell);
    constexpr int ROAD_TYPES = 11;
    const bool isDrawn = cell.isRoad() && cell.roadType <= ROAD_TYPES && !cell.isNull;
    const std::string name = isDrawn ? fmt::format("road{}", cell.roadType) : "";
    DisplayObject* image = viewOf(cell);
    // The name tells whether the picture is still right: a change from type 3 to type 5 finds
    // "road3" instead of "road5" and discards it, while a mere turn keeps the picture.
    if (image && image->name() != name) {
        removeView(cell)->dispose();
        image = nullptr;
    }
    if (!image && isDrawn) {
        addView(cell, StoneAssets::getInstance()->getImage(name));
        image = viewOf(cell);
        image->setName(name);
        CellsLayer::place(*image, cell.posX(), cell.posY());
    }
    // Kept pictures are turned too, since the platform's rotation can change without the type.
    if (image) {
        image->setRotation(static_cast<float>(cell.platformRotation));
    }
}

}  // namespace game::board_view
