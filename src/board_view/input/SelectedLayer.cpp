/*
 * Keeps one animated marker and places it on a cell. InteractiveStoneLayer moves it directly when
 * a stone is selected; between startFollow and stopFollow it moves by itself, on the events that
 * layer sends for cells entered and left. The marker has to exist before it is moved or hidden, so
 * initialise creates one at once.
 */
#include "board_view/input/SelectedLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/input/InteractiveStoneLayer.h"
#include "match3/board/GameCell.h"
#include "match3/board/InputEvents.h"

namespace game::board_view {

using match3::InteractiveStoneMouseEvent;

const ClassInfo& SelectedLayer::info() {
    static const ClassInfo info = ClassInfo::of<SelectedLayer, BaseLayer>("board_view.input.SelectedLayer")
                                      .inject(&SelectedLayer::_stoneLayer)
                                      .postConstruct(&SelectedLayer::initialise);
    return info;
}

void SelectedLayer::initialise() {
    touchable = false;
    createSelecter(Selecter::Stone);
}

void SelectedLayer::createSelecter(Selecter type) {
    if (_selecter) {
        // The old marker must leave the tree before its pointer is replaced, or it would stay on
        // the board with nothing to hide it.
        _selecter->removeFromParent(true);
    }
    _selecter = make<EffectAnimation>(type == Selecter::Stone ? "stoneSelection" : "boosterAim", true);
    // It has no cell yet; updatePosition places it and then shows it.
    _selecter->setVisible(false);
    addChild(_selecter);
}

void SelectedLayer::updatePosition(const match3::GameCell& cell) {
    _selecter->setPosition(CellsLayer::getPoint2(cell));
    _selecter->setVisible(true);
}

void SelectedLayer::hideSelection() {
    _selecter->setVisible(false);
}

void SelectedLayer::startFollow() {
    _stoneLayer->addEventListener(InteractiveStoneMouseEvent::OVER, {this, &SelectedLayer::onMoveOverStone});
    _stoneLayer->addEventListener(InteractiveStoneMouseEvent::OUT, {this, &SelectedLayer::onMoveOutStone});
}

void SelectedLayer::stopFollow() {
    // The same pairs of event and method as in startFollow, so that each listener is found again.
    _stoneLayer->removeEventListener(InteractiveStoneMouseEvent::OVER, {this, &SelectedLayer::onMoveOverStone});
    _stoneLayer->removeEventListener(InteractiveStoneMouseEvent::OUT, {this, &SelectedLayer::onMoveOutStone});
}

void SelectedLayer::onMoveOverStone(InteractiveStoneMouseEvent& event) {
    const match3::GameCell& cell = *event.cell;
    if (cell.isNull) {
        hideSelection();
    } else {
        updatePosition(cell);
    }
}

void SelectedLayer::onMoveOutStone(events::Event& /*event*/) {
    hideSelection();
}

}  // namespace game::board_view
