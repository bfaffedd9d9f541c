#pragma once

#include "board_view/cells/PlatformMovedCellLayer.h"
#include "board_view/field/ClipLayers.h"

namespace game::board_view {

/// Marks the visible exits of climbing stones, until a climber breaks through.
class ClimbOutLayer : public PlatformMovedCellLayer, public IAlphaClipLayer {
public:
    /// Plays the animation of the mark at this position, if there is one.
    void play(int posX, int posY) const;

    /// The cells with the room that the marks take beyond their edges.
    Rectangle withExits(const Rectangle& cells) const;

    void updateCellGraphics(const match3::GameCell& cell) override;
    bool getRevert() const override { return false; }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return numChildren() > 0; }
};

}  // namespace game::board_view
