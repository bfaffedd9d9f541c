/*
 * Keeps one view for each board position and converts cell coordinates to pixels for the other
 * layers. populateField() builds the views and ties each to its cell; afterwards
 * updateCellGraphics() finds the view by its cell, moves it if the cell now has another position,
 * and copies the cell's look into it. Each update of a known cell also stamps the time from which
 * popIsChanged() tells a settled board from one still changing.
 */
#include "board_view/cells/CellsLayer.h"

#include "match3/board/CellColor.h"
#include "match3/board/FieldTable.h"
#include "match3/board/MotionData.h"
#include "match3/board/Poster.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameCell;

namespace {

/// The name of the cell's colour, unless sand or ice hides it.
std::string_view seenColorOf(const GameCell& cell) {
    const bool isHidden = cell.hasIce() || (cell.getStone() && cell.getStone()->isSand());
    return cell.cellColor && !isHidden ? cell.cellColor->nameColor : "";
}

}  // namespace

const ClassInfo& CellsLayer::info() {
    static const ClassInfo info = ClassInfo::of<CellsLayer, BaseCellLayer>("board_view.cells.CellsLayer")
                                      .postConstruct(&CellsLayer::populateField);
    return info;
}

Point CellsLayer::getPoint2(const GameCell& cell) {
    constexpr int PORTAL_ENTRY = 3;
    const Point middle = getPoint(cell.posX(), cell.posY());
    const match3::MotionData* const motion = cell.motionData;
    if (!motion || motion->motionType != PORTAL_ENTRY || !motion->portalPivot) {
        return middle;
    }
    return middle + match3::Direction::approximatePoint({CELL / 2, CELL / 2}, motion->portalPivot);
}

Point CellsLayer::getPosterCenterPoint(const match3::Poster& poster) {
    const GameCell& corner = *poster.cellTopLeft();
    // The width counts less one, the height in full: a poster 3 wide and 6 high with its corner at
    // (2, 3) gives (3, 6), hence the pixel point (3.5, 6.5) * CELL.
    return getDiscretePoint(static_cast<float>(corner.posX()) + static_cast<float>(poster.size().width - 1) / 2,
                            static_cast<float>(corner.posY()) + static_cast<float>(poster.size().height) / 2);
}

float CellsLayer::getFallRotation(const match3::Direction* direction) {
    return direction ? static_cast<float>(direction->rotation()) : 0;
}

void CellsLayer::place(display::DisplayObject& view, int posX, int posY) {
    const Point middle = getPoint(posX, posY);
    view.setX(middle.x);
    view.setY(middle.y);
}

Rectangle CellsLayer::getFieldRect() const {
    const Rectangle cells = _table->getAreaRect();
    return {cells.x * CELL, cells.y * CELL, cells.width * CELL, cells.height * CELL};
}

void CellsLayer::populateField() {
    const auto stuff = make<BaseLayer>("layer_field_cells_stuff");
    addChild(stuff);
    // The grid must have its size before the loops, which take their bounds from it and fill it
    // through moveView().
    _views = {_table->width(), _table->height()};
    for (int x = 0; x < tableWidth(); ++x) {
        for (int y = 0; y < tableHeight(); ++y) {
            const auto view = make<Cell>(x, y);
            moveView(*view, x, y);
            stuff->addChild(view);
            _cellViews[_table->getCell(x, y)] = view;
        }
    }
}

void CellsLayer::moveView(Cell& view, int posX, int posY) {
    view.setPosX(posX);
    view.setPosY(posY);
    place(view, posX, posY);
    _views.putItem(posX, posY, &view);
}

void CellsLayer::updateCellGraphics(const GameCell& cell) {
    const auto found = _cellViews.find(&cell);
    if (found == _cellViews.end()) {
        return;
    }
    Cell& view = *found->second;
    Cell* const displaced = getCell(cell.posX(), cell.posY());
    if (displaced && displaced != &view) {
        // The two views change places, so that each position keeps one view. The displaced view
        // goes first, because its target is read from the other view's position, which the second
        // call overwrites.
        moveView(*displaced, view.getPosX(), view.getPosY());
        moveView(view, cell.posX(), cell.posY());
    }
    updateCellGfx(view, cell);
}

void CellsLayer::updateCellGfx(Cell& view, const GameCell& cell) {
    view.borderType = cell.borderType;
    view.platform = cell.platformOrUnion();
    view.setVisible(!cell.isNull);
    if (!cell.isNull) {
        view.setMirrorVisible(cell.mirror);
        view.setCellColor(seenColorOf(cell));
    }
    // A hole is stamped as well, since hiding a cell is also a change to redraw.
    _changedTime = tween::Tweens::time();
}

CellsLayer::Change CellsLayer::popIsChanged() {
    if (!_changedTime) {
        return Change::None;
    }
    // After a change at 10.0, a call at 10.3 returns Recent and one at 10.5 Settled; the reset
    // then gives None until another cell is updated.
    if (tween::Tweens::time() - *_changedTime < SETTLE_SECONDS) {
        return Change::Recent;
    }
    _changedTime.reset();
    return Change::Settled;
}

Ref<display::DisplayObject> CellsLayer::getClone(display::DisplayObject& view) const {
    // The cast throws for a view that isn't a Cell. The clone carries only mirror and colour, and
    // the caller has to place it.
    const Cell& source = dynamic_cast<const Cell&>(view);
    if (!source.getMirror() && source.cellColor().empty()) {
        return nullptr;
    }
    const auto clone = make<Cell>(0, 0);
    clone->copyMirror(source.getMirror());
    clone->setCellColor(source.cellColor());
    return clone;
}

}  // namespace game::board_view
