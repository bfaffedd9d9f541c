/*
 * Keeps the covers by stone, each with a copy of the stone's position that getView() searches and
 * synkTable() refreshes. The keys are dereferenced there, so a stone has to be removed before it
 * is freed.
 */
#include "board_view/stones/StoneBlockerLayer.h"

#include "board_view/gfx/StoneBlockerGfx.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

void StoneBlockerLayer::addBlocker(const match3::GameStone& stone, const Ref<StoneBlockerGfx>& view) {
    // Overwriting the item alone would leave the old view among the children, where nothing could
    // find it to remove it.
    removeBlocker(stone);
    _blockers[&stone] = {view, stone.posX(), stone.posY()};
    addChild(view);
}

void StoneBlockerLayer::removeBlocker(const match3::GameStone& stone) {
    if (const auto removed = _blockers.extract(&stone)) {
        removed.mapped().view->removeFromParent(true);
    }
}

void StoneBlockerLayer::synkTable() {
    for (auto& [stone, item] : _blockers) {
        item.posX = stone->posX();
        item.posY = stone->posY();
    }
}

display::DisplayObject* StoneBlockerLayer::getView(int posX, int posY) const {
    for (const auto& [stone, item] : _blockers) {
        if (item.posX == posX && item.posY == posY) {
            return item.view.get();
        }
    }
    return nullptr;
}

Ref<display::DisplayObject> StoneBlockerLayer::getClone(display::DisplayObject& view) const {
    return dynamic_cast<StoneBlockerGfx&>(view).clone();
}

}  // namespace game::board_view
