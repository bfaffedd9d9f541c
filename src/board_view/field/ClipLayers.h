// Layers that hide what they have outside the part of a large board that is played. Positions are cells; the alpha
// fades the rows and columns at the edges while the board pans, and may lie outside 0 to 1.
#pragma once

#include "display/tree/DisplayObject.h"

namespace game::board_view {

/// What most alpha clip layers do with a view: one that is hidden keeps its alpha.
inline void fadeAtEdge(display::DisplayObject& view, bool visible, float alpha) {
    view.setVisible(visible);
    if (visible) {
        view.setAlpha(alpha);
    }
}

class IAlphaClipLayer {
public:
    virtual ~IAlphaClipLayer() = default;

    virtual void updateAlphaClipping(int posX, int posY, bool visible, float alpha) = 0;
    /// A layer that returns false is skipped.
    virtual bool hasAnyClipAlphaItem() const = 0;
};

class IVisibleClipLayer {
public:
    virtual ~IVisibleClipLayer() = default;

    virtual void updateVisibility(int posX, int posY, bool visible, float alpha) = 0;
    virtual bool hasAnyClipVisibleItem() const = 0;
    /// Whether the layer is also updated when only the alphas changed.
    virtual bool everyFrameUpdate() const { return false; }
};

}  // namespace game::board_view
