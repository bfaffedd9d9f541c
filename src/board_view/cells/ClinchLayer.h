#pragma once

#include "board_view/cells/PlatformMovedCellLayer.h"
#include "board_view/field/ClipLayers.h"

namespace game::board_view {

/// Draws the walls of cells whose clinch closes some of their sides.
class ClinchLayer : public PlatformMovedCellLayer, public IAlphaClipLayer {
public:
    void updateCellGraphics(const match3::GameCell& cell) override;
    bool getRevert() const override { return false; }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return numChildren() > 0; }
};

}  // namespace game::board_view
