#include "board_view/mechanics/motion/MotionRoadLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

void MotionRoadLayer::updateCellGraphics(const match3::GameCell& cell) {
    CellBoundLayer::updateCellGraphics(cell);
    const std::string name = cell.isRoad() && !cell.isNull ? fmt::format("road{}", cell.roadType) : "";
    DisplayObject* image = viewOf(cell);
    if (image && image->name() != name) {
        removeView(cell)->dispose();
        image = nullptr;
    }
    if (!image && !name.empty() && StoneAssets::getInstance()->getTexture(name)) {
        addView(cell, StoneAssets::getInstance()->getImage(name));
        image = viewOf(cell);
        image->setName(name);
        CellsLayer::place(*image, cell.posX(), cell.posY());
    }
    if (image) {
        image->setRotation(static_cast<float>(cell.platformRotation));
    }
}

}  // namespace game::board_view
