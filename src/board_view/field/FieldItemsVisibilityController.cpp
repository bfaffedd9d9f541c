/*
 * Turns the board's pixel offset into a window of whole cells and tells the registered layers,
 * cell by cell, what is visible and how faded it is. Each new offset leads to a pass over the
 * cells: a full one when the window changed or the board stands still, one for alphas only while a
 * pan stays within the same cells. The window is kept between passes, so that cells that have just
 * left it are visited once more and hidden.
 */
#include "board_view/field/FieldItemsVisibilityController.h"

#include <algorithm>
#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/PostersLayer.h"
#include "match3/board/FieldTable.h"
#include "platform/base/Numbers.h"

namespace game::board_view {

using match3::Area;

namespace {

Area around(const Area& one, const Area& two) {
    return {std::min(one.posX, two.posX), std::min(one.posY, two.posY), std::max(one.boundsX, two.boundsX),
            std::max(one.boundsY, two.boundsY)};
}

/// The alpha of a column or a row while the board pans. The first and the last one fade with the cube of their visible
/// part.
float edgeFade(int position, int first, int end, float offset) {
    // With the board moved left by 2.25 cells, the first column shows 0.75 and the last one 0.25,
    // which gives alphas of about 0.42 and 0.016. On a cell's edge the remainder is 0 and both get
    // 1. A positive offset makes the remainder negative, so the first value exceeds 1 and the last
    // one falls below 0.
    const float ofFirst = 1 - std::fmod(-offset, CELL) / CELL;
    const float ofLast = ofFirst == 1 ? 1 : 1 - ofFirst;
    const float seen = position == first ? ofFirst : position == end - 1 ? ofLast : 1;
    return seen * seen * seen;
}

}  // namespace

const ClassInfo& FieldItemsVisibilityController::info() {
    static const ClassInfo info =
        ClassInfo::of<FieldItemsVisibilityController, Object>("board_view.field.FieldItemsVisibilityController")
            .inject(&FieldItemsVisibilityController::_table)
            .inject(&FieldItemsVisibilityController::_posters);
    return info;
}

void FieldItemsVisibilityController::addLayer(Object& layer) {
    if (auto* const alphaLayer = dynamic_cast<IAlphaClipLayer*>(&layer)) {
        addAlphaClipLayer(*alphaLayer);
    }
    if (auto* const visibleLayer = dynamic_cast<IVisibleClipLayer*>(&layer)) {
        addVisibilityClipLayer(*visibleLayer);
    }
}

void FieldItemsVisibilityController::setFieldAnimation(Point offset) {
    _offset = offset;
    checkNewCameraCoordinates(!_visibility);
}

void FieldItemsVisibilityController::toogleVisibility(bool value) {
    // Only a real change starts a pass, and it is a full one, so that layers skipped in the alpha
    // passes catch up when the pan ends.
    if (std::exchange(_visibility, value) != value) {
        checkNewCameraCoordinates(false);
    }
}

void FieldItemsVisibilityController::globalValidate() {
    validateCurrentArea(_table->area(), false);
}

void FieldItemsVisibilityController::checkNewCameraCoordinates(bool isPanning) {
    const float left = -_offset.x / CELL;
    const float top = -_offset.y / CELL;
    // The bounds are exclusive. With 9 columns shown and the left edge at 2.25 cells, the window
    // is 2 to 12, which is ten columns, the outer two in part; at exactly 2 cells it is 2 to 11,
    // nine whole ones.
    const Area window{toInt(std::floor(left)), toInt(std::floor(top)),
                      toInt(std::ceil(left)) + _table->activeArea().width(),
                      toInt(std::ceil(top)) + _table->activeArea().height()};
    const std::optional<Area> last = std::exchange(_window, window);
    // The first pass has no last window and so visits the entire board, which gives each cell a
    // defined state. Later ones visit the rectangle around both windows.
    validateCurrentArea(last ? around(*last, window) : _table->area(), isPanning && last == window);
}

void FieldItemsVisibilityController::validateCurrentArea(const Area& area, bool onlyAlpha) {
    updateCurrentLayers(onlyAlpha);
    const Area cells = Area::intercect(area, _table->area());
    if (!onlyAlpha) {
        // Skipped when only alphas change, since then no cell has entered or left the window.
        _posters->hideAllPosters(cells.posX, cells.posY, cells.boundsX, cells.boundsY);
    }
    for (int x = cells.posX; x < cells.boundsX; ++x) {
        const float ofColumn = edgeFade(x, area.posX, area.boundsX, _offset.x);
        for (int y = cells.posY; y < cells.boundsY; ++y) {
            const bool visible = visiblePosition(x, y);
            const float alpha = std::min(ofColumn, edgeFade(y, area.posY, area.boundsY, _offset.y));
            for (IAlphaClipLayer* layer : _currentClipAlphaLayers) {
                layer->updateAlphaClipping(x, y, visible, alpha);
            }
            for (IVisibleClipLayer* layer : _currentClipVisibleLayers) {
                layer->updateVisibility(x, y, visible, alpha);
            }
        }
    }
}

void FieldItemsVisibilityController::updateCurrentLayers(bool onlyAlpha) {
    // The lists are filtered once per pass, before the loops, so that layers without items cost
    // nothing per cell. The full lists stay as they are, because a layer may get items later.
    _currentClipAlphaLayers = _clipAlphaLayers;
    std::erase_if(_currentClipAlphaLayers, [](const IAlphaClipLayer* layer) { return !layer->hasAnyClipAlphaItem(); });
    _currentClipVisibleLayers = _clipVisibleLayers;
    std::erase_if(_currentClipVisibleLayers, [onlyAlpha](const IVisibleClipLayer* layer) {
        return !layer->hasAnyClipVisibleItem() || (onlyAlpha && !layer->everyFrameUpdate());
    });
}

}  // namespace game::board_view
