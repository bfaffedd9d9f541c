#include "board_view/field/CellsBackLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

using match3::GameCell;

namespace {

constexpr float CELL = CellsLayer::CELL;
/// By which the ground looks out from under the row below it.
constexpr float OVERHANG = 3;
constexpr float EDGE_HEIGHT = 12;

bool isThere(const match3::FieldTable& table, int x, int y) {
    const GameCell* const cell = table.getCell(x, y);
    return cell && !cell->isNull && table.activeArea().contains(x, y);
}

/// Some cells bring their own ground.
bool hasOwnGround(const GameCell& cell) {
    return cell.platformOrUnion() || cell.mirror || cell.conveyorDirections;
}

/// A copy of the picture that fills a rectangle of the board.
void add(display::QuadBatch& batch, display::Image& image, const Rectangle& place) {
    image.setX(place.x);
    image.setY(place.y);
    image.setScaleX(place.width / image.nativeWidth());
    image.setScaleY(place.height / image.nativeHeight());
    batch.addImage(image);
}

}  // namespace

const ClassInfo& CellsBackLayer::info() {
    static const ClassInfo info = ClassInfo::of<CellsBackLayer, BaseLayer>("board_view.field.CellsBackLayer")
                                      .inject(&CellsBackLayer::_table)
                                      .postConstruct(&CellsBackLayer::initialise);
    return info;
}

void CellsBackLayer::initialise() {
    touchable = false;
    border->touchable = false;
    addChild(_ground);
    border->addChild(_edges);
    drawBack();
}

void CellsBackLayer::drawBack() {
    const StoneAssets& assets = *StoneAssets::getInstance();
    const auto ground = make<display::Image>(assets.getTexture("cellA"));
    const auto edge = make<display::Image>(assets.getTexture("border/line"));
    _ground->reset();
    _edges->reset();
    for (int x = 0; x < _table->width(); ++x) {
        for (int y = 0; y < _table->height(); ++y) {
            if (!isThere(*_table, x, y)) {
                continue;
            }
            const Point corner = CellsLayer::getPoint(x, y) - Point{CELL / 2, CELL / 2};
            if (!hasOwnGround(*_table->getCell(x, y))) {
                add(*_ground, *ground, {corner.x, corner.y, CELL, CELL + OVERHANG});
            }
            if (!isThere(*_table, x, y + 1)) {
                add(*_edges, *edge, {corner.x, corner.y + CELL, CELL, EDGE_HEIGHT});
            }
        }
    }
}

}  // namespace game::board_view
