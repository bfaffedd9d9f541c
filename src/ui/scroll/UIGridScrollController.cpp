/*
 * Lays tiles out in rows within a scrolled container, and tells each whether it is in the
 * viewport. Adding, removing and sorting change only the list and the stacking, so the owner calls
 * repositionItems() afterwards to compute the cells and the content size. Visibility is worked out
 * from the cells, both after a layout and after each completed move of the content. The order of
 * _tiles decides the places, and the order of the container's children decides which tile covers
 * another.
 */
#include "ui/scroll/UIGridScrollController.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "platform/base/quickSort.h"

namespace game::ui {

void UIGridScrollController::dispose() {
    deactivate();
    _tiles.clear();
    UIScrollController::dispose();
}

void UIGridScrollController::stack(IScrollableItem& tile) {
    // In reverse a new tile goes beneath those already there, so earlier tiles cover later ones.
    container().addChildAt(refTo(&tile.asDisplayObject()), _reverseChild ? 0 : -1);
}

void UIGridScrollController::addItem(const Tile& tile, bool toStart) {
    // A tile that is already listed keeps its place, whatever toStart says.
    if (std::ranges::find(_tiles, tile) == _tiles.end()) {
        _tiles.insert(toStart ? _tiles.begin() : _tiles.end(), tile);
        stack(*tile);
    }
}

void UIGridScrollController::removeItem(const Tile& tile, bool dispose) {
    const Tile leaving = tile;  // the argument may be an entry of the list
    if (std::erase(_tiles, leaving) != 0) {
        leaving->asDisplayObject().removeFromParent(dispose);
    }
}

void UIGridScrollController::sortItems(const std::function<int(const Tile&, const Tile&)>& compare) {
    // Nothing to sort, so the scroll position stays. A real sort goes back to the start through
    // clearContent().
    if (_tiles.size() < 2) {
        return;
    }
    // A copy, because clearContent() empties _tiles before the tiles are added again.
    std::vector<Tile> sorted = _tiles;
    quickSort(sorted, compare);
    clearContent(false);
    for (const Tile& tile : sorted) {
        addItem(tile);
    }
}

void UIGridScrollController::clearContent(bool dispose) {
    _tiles.clear();
    container().removeChildren(0, -1, dispose);
    setPosition({});
}

void UIGridScrollController::removeContent() {
    clearContent();
    deactivate();
}

void UIGridScrollController::setMaxPerRow(int count) {
    // At least 1, because repositionItems() takes remainders by it.
    _maxPerRow = std::max(count, 1);
    repositionItems();
}

// Takes effect with the next repositionItems().
void UIGridScrollController::setOffset(Point top, Point bottom) {
    _topOffset = top;
    _bottomOffset = bottom;
}

void UIGridScrollController::resize(float width, float height) {
    for (const Tile& tile : _tiles) {
        tile->setTileSize(width, height);
    }
    repositionItems();
}

void UIGridScrollController::setReverseChild(bool reverse, bool updateCurrent) {
    _reverseChild = reverse;
    for (size_t i = 0; updateCurrent && i < _tiles.size(); ++i) {
        // Goes through the tiles in list order, so the last one ends on top, or at the bottom in
        // reverse.
        stack(*_tiles[i]);
    }
}

/// A row is as high as its last tile. Once one tile is tweened, all later ones that move are too.
void UIGridScrollController::repositionItems(bool animate) {
    constexpr double SECONDS = 0.2;
    Point corner = _topOffset;
    Point size;
    for (int i = 0; i < std::ssize(_tiles); ++i) {
        IScrollableItem& tile = *_tiles[static_cast<size_t>(i)];
        // The first tile of a row has no gap before it, and the first row none above.
        const Point gap{i % _maxPerRow == 0 ? 0 : tile.getGridGap().x, i < _maxPerRow ? 0 : tile.getGridGap().y};
        const Point place = corner + tile.getGridPadding() + gap;
        // The cell gets its final place at once, even if the view is tweened there, so the content
        // size and visibility do not wait for the tween.
        tile.tileBounds.x = place.x;
        tile.tileBounds.y = place.y;

        DisplayObject& view = tile.asDisplayObject();
        if (view.x() != place.x || view.y() != place.y) {
            // A running tween would overwrite a place that is set directly, so its view gets a
            // tween to the new place.
            animate = animate || tween::Tweens::isTweening(&view);
            if (animate) {
                tween::to(&view, SECONDS, {{display::X, place.x}, {display::Y, place.y}});
            } else {
                view.setX(place.x);
                view.setY(place.y);
            }
        }
        size = {std::max(size.x, tile.tileBounds.right()), tile.tileBounds.bottom()};
        // With 2 per row, tiles of 100 by 50, gaps of 10 and no padding or offset, the tiles go to
        // (0, 0), (110, 0) and (0, 60).
        corner = (i + 1) % _maxPerRow == 0 ? Point{_topOffset.x, size.y} : Point{tile.tileBounds.right(), corner.y};
    }
    updateContentSize({0, 0, size.x + _bottomOffset.x, size.y + _bottomOffset.y});
    // The cells may have changed while the content stayed where it was, so visibility is worked
    // out here as well.
    updateTilesByVisible();
}

void UIGridScrollController::scrollToTile(int index, bool animate) {
    if (index >= 0 && index < std::ssize(_tiles)) {
        const DisplayObject& view = _tiles[static_cast<size_t>(index)]->asDisplayObject();
        setScrollTo({view.x(), view.y()}, animate);
    }
}

/// Hides first, so that the tiles that come in can take the pooled views of those that have left.
void UIGridScrollController::updateTilesByVisible() {
    const Rectangle seen = currentPosition();
    for (const Tile& tile : _tiles) {
        if (!seen.intersects(tile->tileBounds)) {
            tile->hide();
        }
    }
    for (const Tile& tile : _tiles) {
        if (seen.intersects(tile->tileBounds)) {
            tile->show();
        }
    }
}

void UIGridScrollController::setPositionInternalComplete() {
    updateTilesByVisible();
    UIScrollController::setPositionInternalComplete();
}

void UIGridScrollController::onResizeFinish(events::Event& /*event*/) {
    updateScrollSize();
    repositionItems();
    setPosition({});
    // Sent last, so that listeners find the new layout and the content back at its start.
    dispatchEventWith(RESIZE_FINISH);
}

}  // namespace game::ui
