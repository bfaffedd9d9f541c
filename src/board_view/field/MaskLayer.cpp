#include "board_view/field/MaskLayer.h"

#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/geometry.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

namespace {

/// Pixels by which the ice on a platform reaches beyond its cell.
constexpr float DISTANCE = 4;
/// Pixels by which the pieces reach under the clip mask, so that nothing shines through between the two.
constexpr float PIXEL_ERROR = 1;

/// Whether the mask covers this place. Holes with teleports stay visible.
bool isHole(const GameCell* cell) {
    return !cell || (cell->isNull && !cell->isTeleportIn() && !cell->isTeleportOut());
}

}  // namespace

const ClassInfo& MaskLayer::info() {
    static const ClassInfo info = ClassInfo::of<MaskLayer, BaseLayer>("board_view.field.MaskLayer")
                                      .inject(&MaskLayer::_fieldTable)
                                      .postConstruct(&MaskLayer::initialize);
    return info;
}

void MaskLayer::initialize() {
    touchable = false;
    addChild(_batch);
}

void MaskLayer::updateTexture(const BackgroundLayer& backLayer) {
    const match3::Area& area = _fieldTable->activeArea();
    _batch->reset();
    for (int x = area.posX; x < area.boundsX; ++x) {
        for (int y = area.posY; y < area.boundsY; ++y) {
            if (isHole(_fieldTable->getCell(x, y))) {
                backLayer.copyTo(*_batch, pieceOver(x, y));
            }
        }
    }
}

/// The mask's piece over a hole, in the window's coordinates.
Rectangle MaskLayer::pieceOver(int posX, int posY) const {
    const match3::Area& area = _fieldTable->activeArea();
    const auto insetTowards = [&](int x, int y) {
        const GameCell* const neighbour = _fieldTable->getCell(x, y);
        const bool overhangs = neighbour && neighbour->platformOrUnion() && neighbour->hasIce();
        return (overhangs ? DISTANCE : 0) - (area.contains(x, y) ? 0 : PIXEL_ERROR);
    };
    const float left = insetTowards(posX - 1, posY);
    const float top = insetTowards(posX, posY - 1);
    const Rectangle hole = pixelsOf(posX - area.posX, posY - area.posY);
    return {hole.x + left, hole.y + top, hole.width - left - insetTowards(posX + 1, posY),
            hole.height - top - insetTowards(posX, posY + 1)};
}

}  // namespace game::board_view
