#pragma once

#include <vector>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/field/ClipLayers.h"
#include "match3/board/Position.h"

namespace game::board_view {

/// Views that belong to cell objects, at most one to each. They go along when a platform moves their cell, and are
/// hidden while it is out of the camera's view.
class CellBoundLayer : public BaseCellLayer, public IVisibleClipLayer {
public:
    using BaseCellLayer::BaseCellLayer;

    /// Adds a view for the cell, on top of the others or at an index. It replaces the cell's former view.
    void addView(const match3::GameCell& cell, const Ref<display::DisplayObject>& view, int index = -1);
    /// Takes the cell's view out without disposing it, and returns it; null for none.
    Ref<display::DisplayObject> removeView(const match3::GameCell& cell);
    /// Null if the cell has no view.
    display::DisplayObject* viewOf(const match3::GameCell& cell) const;

    void updateCellGraphics(const match3::GameCell& cell) override;
    display::DisplayObject* getView(int posX, int posY) const override;
    bool getRevert() const override { return false; }

    void updateVisibility(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipVisibleItem() const override { return !_items.empty(); }

private:
    struct Item {
        const match3::GameCell* cell;
        /// The cell's position at the last update.
        match3::Position position;
        Ref<display::DisplayObject> view;
    };

    std::vector<Item> _items;
};

}  // namespace game::board_view
