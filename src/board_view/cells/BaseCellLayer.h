#pragma once

#include <vector>

#include "board_view/effects/EffectData.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
class GameCell;
}  // namespace game::match3

namespace game::board_view {

/// A layer whose items belong to cells.
class BaseCellLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit BaseCellLayer(std::string_view name) : BaseLayer(name) { touchable = false; }

    /// Updates the layer's items to the cell's current state.
    virtual void updateCellGraphics(const match3::GameCell& /*cell*/) {}

    // For platforms and conveyors, which carry a cell's items along

    /// The item at a position; null if there is none. Throws std::logic_error in a layer that doesn't index its items
    /// by position.
    virtual display::DisplayObject* getView(int posX, int posY) const;
    /// The clips currently playing on a cell.
    virtual std::vector<EffectData> getListView(const match3::GameCell& /*cell*/) const { return {}; }
    /// A copy of one of this layer's views, for the far side of a portal; null if nothing is shown there.
    virtual Ref<display::DisplayObject> getClone(display::DisplayObject& /*view*/) const { return nullptr; }
    /// Whether carried items return to their start when the move ends, so that the layer can redraw its cells.
    virtual bool getRevert() const { return true; }
    /// Whether the items rotate with a platform.
    virtual bool getRotate() const { return false; }
    /// Whether the items are hidden while they are outside the camera's view.
    virtual bool changeVisible() const { return true; }

protected:
    match3::FieldTable* _table = nullptr;
};

}  // namespace game::board_view
