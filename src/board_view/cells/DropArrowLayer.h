#pragma once

#include "board_view/cells/PlatformMovedCellLayer.h"
#include "board_view/field/ClipLayers.h"

namespace game::board_view {

/// A small arrow on each cell where ordinary stones enter the board. Special arrows have the SpecialDropLayer.
class DropArrowLayer : public PlatformMovedCellLayer, public IVisibleClipLayer {
public:
    void updateCellGraphics(const match3::GameCell& cell) override;

    void updateVisibility(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipVisibleItem() const override { return true; }
};

}  // namespace game::board_view
