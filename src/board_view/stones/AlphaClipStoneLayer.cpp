/*
 * Shows, hides or fades the stone of one cell, provided its wrapper is a child of this layer;
 * hiding leaves the alpha as it was.
 */
#include "board_view/stones/AlphaClipStoneLayer.h"

#include "board_view/stones/StoneLayer.h"

namespace game::board_view {

void AlphaClipStoneLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    StoneWrapper* const wrapper = _stones.getWrapperFast(posX, posY);
    if (!wrapper || wrapper->parent() != this) {
        return;
    }
    wrapper->setVisibleEx(visible);
    if (visible) {
        wrapper->setAlpha(alpha);
    }
}

}  // namespace game::board_view
