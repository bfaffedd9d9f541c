/*
 * Keeps a mark on each cell whose climbing exit is to be seen. updateCellGraphics() adds or
 * removes it, and the other methods find it by position, so an entry in _items and its clip must
 * come and go together.
 */
#include "board_view/mechanics/climb/ClimbOutLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/field/geometry.h"
#include "match3/board/ClimbData.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

void ClimbOutLayer::play(int posX, int posY) const {
    if (auto* const mark = static_cast<EffectAnimation*>(getView(posX, posY))) {
        mark->play();
    }
}

Rectangle ClimbOutLayer::withExits(const Rectangle& cells) const {
    constexpr float PAST_THE_CELL = 17;
    return withMarks(cells, *this, -PAST_THE_CELL);
}

void ClimbOutLayer::updateCellGraphics(const match3::GameCell& cell) {
    const bool isShown = cell.climb && cell.climb->active && cell.climb->visible && !cell.climb->hide;
    // Nothing changes if the mark is wanted and there, or unwanted and absent. Past this test an
    // unwanted mark is known to exist, so putItem() has an old item to give back.
    if (isShown == (getView(cell.posX(), cell.posY()) != nullptr)) {
        return;
    }
    if (!isShown) {
        _items.putItem(cell.posX(), cell.posY(), nullptr)->removeFromParent(true);
        return;
    }
    const auto mark = make<EffectAnimation>("climb_out_idle", true);
    // The clip rests until play() is called for its position.
    mark->stop();
    mark->setRotation(CellsLayer::getFallRotation(cell.getDirection()));
    CellsLayer::place(*mark, cell.posX(), cell.posY());
    _items.putItem(cell.posX(), cell.posY(), addChild(mark));
}

void ClimbOutLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    if (DisplayObject* const mark = getView(posX, posY)) {
        mark->setVisible(visible);
        mark->setAlpha(alpha);
    }
}

}  // namespace game::board_view
