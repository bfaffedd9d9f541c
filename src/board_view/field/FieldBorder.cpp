/*
 * Draws the lines that hang under the board's lower edges, in two batches: one behind the cells
 * and one in front of the masks. populate() collects the lines of the entire board in board
 * pixels, and render() picks those inside the current window, so a pan needs only render(). The
 * line along the window's lower edge isn't stored but found anew each time.
 */
#include "board_view/field/FieldBorder.h"

#include <cmath>

#include "board_view/field/geometry.h"
#include "board_view/field/stamps.h"
#include "match3/board/FieldTable.h"
#include "platform/base/Numbers.h"

namespace game::board_view {

using match3::GameCell;

namespace {

/// The border's picture has two pixels for each one of the board.
constexpr float LINE_SCALE = 0.5F;

}  // namespace

const ClassInfo& FieldBorder::info() {
    static const ClassInfo info = ClassInfo::of<FieldBorder, Object>("board_view.field.FieldBorder")
                                      .inject(&FieldBorder::_table)
                                      .postConstruct(&FieldBorder::init);
    return info;
}

void FieldBorder::init() {
    layerBack->touchable = false;
    layerBack->addChild(_borderBatchBack);
    layerFront->touchable = false;
    layerFront->addChild(_borderBatch);
    _line = getPixelImage("border/line");
}

float FieldBorder::thickness() const {
    return _line->nativeHeight() * LINE_SCALE;
}

/// Whether the cell belongs to the board's outline. Those of platforms don't, because they move.
bool FieldBorder::isPresent(int posX, int posY) const {
    // A null cell counts as absent; populate() also asks for the row below the last one.
    const GameCell* const cell = _table->getCell(posX, posY);
    return cell && !cell->isNull && !cell->platformOrUnion();
}

void FieldBorder::populate() {
    _drawConfig.clear();
    for (int y = 0; y < _table->height(); ++y) {
        for (int x = 0; x < _table->width(); ++x) {
            if (isPresent(x, y) && !isPresent(x, y + 1)) {
                const GameCell* const below = _table->getCell(x, y + 1);
                const Rectangle cell = pixelsOf(x, y);
                // With a platform below, the line goes to the batch that lies under the platforms,
                // so it can't be drawn over one.
                _drawConfig.push_back({{cell.left(), cell.bottom()}, below && below->platformOrUnion()});
            }
        }
    }
    render();
}

void FieldBorder::render() {
    Rectangle window = windowOf(_table->activeArea());
    // The window stays on the screen while the layers move, so in their coordinates it lies at the
    // negated offset: with the layer at x = -120 it starts at 120.
    window.x = -layerFront->x();
    window.y = -layerFront->y();
    _borderBatch->reset();
    _borderBatchBack->reset();
    drawInnerBorder(window);
    drawOutlineBorder(window);
}

void FieldBorder::drawInnerBorder(const Rectangle& window) {
    for (const auto& [topLeft, drawAtBack] : _drawConfig) {
        // Both limits are strict: a line exactly on the lower edge is left to drawOutlineBorder(),
        // and one on the upper edge belongs to a cell above the window.
        if (topLeft.y > window.top() && topLeft.y < window.bottom()) {
            drawLine(drawAtBack || _drawAllInnerAtBack ? *_borderBatchBack : *_borderBatch, topLeft, window);
        }
    }
}

void FieldBorder::drawOutlineBorder(const Rectangle& window) {
    // The lowest row that shows at least in part: a lower edge at 9 cells gives row 8, one at 9.5
    // cells gives row 9.
    const int lastRow = toInt(std::ceil(window.bottom() / CELL)) - 1;
    for (int x = 0; x < _table->width(); ++x) {
        if (isPresent(x, lastRow)) {
            drawLine(*_borderBatch, {pixelsOf(x, lastRow).left(), window.bottom()}, window);
        }
    }
}

/// Draws the part of a line that is inside the window. The window's edges can shorten a line, but not make it thinner.
void FieldBorder::drawLine(display::QuadBatch& batch, Point topLeft, const Rectangle& window) {
    stamp(batch, *_line, {topLeft.x, topLeft.y, CELL, thickness()}, {window.x, topLeft.y, window.width, thickness()});
}

}  // namespace game::board_view
