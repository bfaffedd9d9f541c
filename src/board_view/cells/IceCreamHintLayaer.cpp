/*
 * Marks the directions in which movable ice creams can be swapped. createHintAnimations() selects
 * the stones on the active field, tests each of them in each normal direction with canRoll(), and
 * adds a rotated point to one shared effect for each direction that passes.
 */
#include "board_view/cells/IceCreamHintLayaer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectMultipointAnimation.h"
#include "match3/board/GameField.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/matching/CombinationFinder.h"

namespace game::board_view {

using match3::Direction;
using match3::GameStone;
using match3::SelectType;

const ClassInfo& IceCreamHintLayaer::info() {
    static const ClassInfo info = ClassInfo::of<IceCreamHintLayaer, BaseLayer>("board_view.cells.IceCreamHintLayaer")
                                      .inject(&IceCreamHintLayaer::_field)
                                      .inject(&IceCreamHintLayaer::_combinationFinder);
    return info;
}

void IceCreamHintLayaer::createHintAnimations() {
    const std::vector<GameStone*> iceCreams =
        _field->fieldTable()->selectStones(match3::selectors::ICE_CREAM_MOVABLE, SelectType::ACTIVE_FIELD);
    // Without ice creams no effect is created, so no empty child is added to the layer.
    if (iceCreams.empty()) {
        return;
    }
    const auto tips = make<EffectMultipointAnimation>("iceCreamTip");
    addChild(tips);
    for (const GameStone* stone : iceCreams) {
        for (const Direction* direction : Direction::normal()) {
            if (canRoll(*stone, direction)) {
                // The point is at the ice cream's own cell and only the rotation tells the
                // direction, so a stone that can go two ways gets two points at the same place.
                tips->addRenderPoint(CellsLayer::getPoint(stone->posX(), stone->posY()),
                                     CellsLayer::getFallRotation(direction));
            }
        }
    }
}

bool IceCreamHintLayaer::canRoll(const GameStone& iceCream, const Direction* direction) const {
    const match3::GameCell* const neighbour =
        _field->getCellNear(iceCream.posX(), iceCream.posY(), direction, SelectType::ACTIVE_FIELD);
    // A wall can belong to either of the two cells: a swap to the right is blocked by the right
    // side of this cell or by the left side of its neighbour. The neighbour may be null, and then
    // only this cell's walls count.
    const bool isWalled = _field->getCell(iceCream.posX(), iceCream.posY())->swapBlocked(direction) ||
                          (neighbour && neighbour->swapBlocked(Direction::invert(direction)));
    return !isWalled && _combinationFinder->getIceCreamMergeStoneByDirection(&iceCream, direction);
}

}  // namespace game::board_view
