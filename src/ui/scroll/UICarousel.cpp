/*
 * Moves a row of slides past a middle slot by drag, tap and glide. assignSlots() gives the views
 * around _currentCenter their cells, and _diffPoint is the offset that all of them share. Touches
 * record points and the drag flag; advanceTime() turns these into an offset, changes the middle
 * slide when a drag goes far enough, and places the views. A change of the slides reaches the
 * screen through updateTiles(), which rebuilds the list of views before it assigns slots.
 */
#include "ui/scroll/UICarousel.h"

#include <algorithm>
#include <cmath>

#include "display/tree/Scenery.h"
#include "ui/input/longestTapSlip.h"

namespace game::ui {

namespace {

constexpr float GLIDE_PER_FRAME = 25;

// Never passes zero: 60 becomes 35, then 10, then 0.
float glidedToZero(float offset) {
    return offset - std::clamp(offset, -GLIDE_PER_FRAME, GLIDE_PER_FRAME);
}

}  // namespace

const ClassInfo& UICarousel::info() {
    static const ClassInfo info =
        ClassInfo::of<UICarousel, UIElement>("ui.UICarousel").bind(&UICarousel::_content, "ScrollContainer.Content");
    return info;
}

void UICarousel::onUIInitialized() {
    _hearingTheStage =
        display::Stage::globalStage->listen(display::TouchEvent::TOUCH, {this, &UICarousel::stageTouchHandler});
    activate();
}

void UICarousel::activate() {
    display::Scenery::current->juggler.add(this);
}

void UICarousel::dispose() {
    deactivate();
    _hearingTheStage.release();
    for (const Tile& view : _tilesView) {
        view->asDisplayObject().dispose();  // also those that were never in a slot
    }
    UIElement::dispose();
}

void UICarousel::gridSize(int columns, int rows, int slidesToShow, float centerScaleAdd) {
    // At least 1, because assignSlots() takes a remainder by it.
    _columns = std::max(columns, 1);
    _rows = rows;
    _slidesToShow = slidesToShow;
    _centerScaleAdd = centerScaleAdd;
}

void UICarousel::addItem(const Tile& tile, bool toStart) {
    if (std::ranges::find(_tiles, tile) == _tiles.end()) {
        tile->show();
        // The last slide added sets the slot width for the whole row, so slides should be equally
        // wide.
        _centerPadding = tile->tileBounds.width;
        _tiles.insert(toStart ? _tiles.begin() : _tiles.end(), tile);
    }
}

void UICarousel::removeItem(const Tile& tile, bool dispose) {
    const Tile leaving = tile;  // the argument may be an entry of the list
    if (std::erase(_tiles, leaving) != 0) {
        leaving->asDisplayObject().removeFromParent(dispose);
        updateTiles();
    }
}

void UICarousel::updateTiles() {
    updateTilesView();
    // A removal can leave the middle index past the end. An empty row gets 0.
    _currentCenter = std::clamp(_currentCenter, 0, std::max(viewCount() - 1, 0));
    assignSlots();
}

void UICarousel::updateTilesView() {
    // The old clones belong to the carousel alone, so they are disposed here before new ones are
    // made.
    for (const Tile& clone : std::exchange(_clonesView, {})) {
        clone->hide();
        clone->asDisplayObject().removeFromParent(true);
    }
    _tilesView = _tiles;
    // With 3 slides and 3 shown, the clones make 6 views, enough for the 5 slots of a wrapping row
    // to have one each.
    if (std::ssize(_tiles) != _slidesToShow) {
        return;
    }
    for (const Tile& tile : _tiles) {
        if (const Tile clone = tile->clone()) {
            clone->show();
            _clonesView.push_back(clone);
            _tilesView.push_back(clone);
        }
    }
}

/// From the outermost slots inwards, so that a view which two slots name ends in the nearer one.
void UICarousel::assignSlots() {
    const int count = viewCount();
    // With fewer views than are shown the row has ends, and the slots beyond them stay empty.
    const bool wraps = count >= _slidesToShow && count > 0;
    for (const Tile& view : _tilesView) {
        view->asDisplayObject().setVisible(false);
    }
    // A wrapping row fills one more slot on each side, from which a slide can move into sight.
    for (int distance = _slidesToShow / 2 + (wraps ? 1 : 0); distance >= 0; --distance) {
        for (const int slot : {-distance, distance}) {
            // The remainder of a negative number is negative, hence the second step: with 6 views
            // and 0 in the middle, slot -2 gives -2, then 4.
            const int index = wraps ? ((_currentCenter + slot) % count + count) % count : _currentCenter + slot;
            if (index < 0 || index >= count) {
                continue;
            }
            IScrollableItem& tile = *_tilesView[static_cast<size_t>(index)];
            // The remainder keeps the sign of the slot, so with many columns slot -1 lies one
            // width to the left of the middle.
            tile.tileBounds.x = tile.tileBounds.width * static_cast<float>(slot % _columns);
            tile.tileBounds.y = 0;
            DisplayObject& view = tile.asDisplayObject();
            view.setVisible(true);
            // Views stay in the content once added, and are only made invisible while they have no
            // slot.
            if (!view.parent()) {
                _content->addChild(refTo(&view));
            }
        }
    }
}

void UICarousel::scrollTo(const Tile& tile) {
    if (const auto view = std::ranges::find(_tilesView, tile); view != _tilesView.end()) {
        updateCenter(static_cast<int>(view - _tilesView.begin()));
    }
}

/// The new middle view stays where it is on the screen, and the row moves on from there.
void UICarousel::updateCenter(int index) {
    _currentCenter = index;
    assignSlots();
    const DisplayObject& view = _tilesView[static_cast<size_t>(index)]->asDisplayObject();
    // Slot 0 is at the origin, so the view's present place is the whole offset. A slide tapped at
    // x 300 starts with an offset of 300, which the glide then takes down by 25 a frame.
    _checkPoint = _movePoint - Point{view.x(), view.y()};
    _diffPoint = alongTheGrid({view.x(), view.y()});
}

void UICarousel::advanceTime(float /*time*/) {
    const Point offset = alongTheGrid(_movePoint - _checkPoint);
    if (!_dragg) {
        _diffPoint = {glidedToZero(offset.x), glidedToZero(offset.y)};
        // Makes the shortened offset the one that the next frame starts from.
        _checkPoint = _movePoint - _diffPoint;
    } else if (std::abs(offset.x) > _centerPadding / 2 + 10 && viewCount() > 0) {
        // A drag to the right brings the slide before. Adding the count less 1 steps back without
        // going negative: from 0 of 6 to 5.
        updateCenter((_currentCenter + (offset.x > 0 ? viewCount() - 1 : 1)) % viewCount());
    } else {
        _diffPoint = offset;
    }
    applyPositionView();
}

void UICarousel::applyPositionView() const {
    for (const Tile& tile : _tilesView) {
        DisplayObject& view = tile->asDisplayObject();
        view.setX(tile->tileBounds.x + _diffPoint.x);
        view.setY(tile->tileBounds.y + _diffPoint.y);
        const float distance = std::abs(view.x());
        // With a slot width of 200 and 0.2 to add, a slide 50 from the middle gets 1 + 0.75 * 0.2
        // = 1.15. A width of 0 fails the comparison, so nothing is divided by it.
        view.setScale(distance < _centerPadding ? 1 + (1 - distance / _centerPadding) * _centerScaleAdd : 1);
    }
}

void UICarousel::stageTouchHandler(display::TouchEvent& event) {
    using display::TouchPhase;
    const display::Touch* const touch = event.getTouch(this);
    // The listener is on the stage, so events without a touch on the carousel arrive too, and end
    // a drag.
    if (!touch) {
        _dragg = false;
    } else if (touch->phase() == TouchPhase::BEGAN) {
        _dragg = viewCount() > 0;
        _movePoint = _startPoint = touch->getLocation(_content);
        // Keeps the present offset, so that a row caught in mid glide does not jump to the finger.
        _checkPoint = _movePoint - _diffPoint;
    } else if (touch->phase() == TouchPhase::MOVED && _dragg) {
        _movePoint = touch->getLocation(_content);
    } else if (touch->phase() == TouchPhase::ENDED && std::exchange(_dragg, false)) {
        // The points are in the content's coordinates; the global scale turns their distance into
        // the pixels of the limit.
        if ((_movePoint - _startPoint).length() * _content->globalScaleX() < longestTapSlip()) {
            // A tap that hits no slide gives null, which scrollTo() does not find and ignores.
            scrollTo(getTargetTile());
        }
    }
}

UICarousel::Tile UICarousel::getTargetTile() const {
    // Tests the point where the finger came down, not where it lifted.
    const auto hit = std::ranges::find_if(_tilesView, [this](const Tile& tile) {
        DisplayObject& view = tile->asDisplayObject();
        return view.hitTest(view.parentToLocal(_startPoint), true) != nullptr;
    });
    return hit == _tilesView.end() ? nullptr : *hit;
}

}  // namespace game::ui
