/*
 * Gives a layer's content draw indices that start afresh, and ends the climb of sorting requests
 * by queueing its own redraw.
 */
#include "display/tree/BaseLayer.h"

#include "display/tree/Stage.h"

namespace game::display {

void BaseLayer::redraw() {
    Sprite::redraw();
    Sprite::setDrawIndex(Stage::FIRST_DRAW_INDEX);
}

void BaseLayer::invalidateZOrder() {
    if (listSortingEnabled()) {
        invalidate();
    }
}

void BaseLayer::invalidateLayers() {
    if (Stage* const top = stage()) {
        top->invalidateLayers();
    }
}

void BaseLayer::setDrawIndex(int index) {
    // Kept apart from drawIndex(): a new place among the siblings changes the order of the layers,
    // not the indices inside.
    if (index != _place) {
        _place = index;
        invalidateLayers();
    }
}

void BaseLayer::takeSortingLayers(int& next) {
    Sprite::setTarnLayer(next++);
    Sprite::takeSortingLayers(next);
}

}  // namespace game::display
