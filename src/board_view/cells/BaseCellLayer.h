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

    /// Shows what the cell is now.
    virtual void updateCellGraphics(const match3::GameCell& /*cell*/) {}

    // For platforms and conveyors, which carry a cell's items along

    /// Null where there is none. Throws std::logic_error in a layer that doesn't know its items by position.
    virtual display::DisplayObject* getView(int posX, int posY) const;
    /// The clips that play on a cell just now.
    virtual std::vector<EffectData> getListView(const match3::GameCell& /*cell*/) const { return {}; }
    /// One of this layer's views once more, for the far side of a portal; null where nothing is to be seen there.
    virtual Ref<display::DisplayObject> getClone(display::DisplayObject& /*view*/) const { return nullptr; }
    /// Whether carried items go back to where they were in the end, for the layer to draw its cells anew.
    virtual bool getRevert() const { return true; }
    /// Whether they turn with a platform.
    virtual bool getRotate() const { return false; }
    /// Whether they are hidden while they are out of the camera's view.
    virtual bool changeVisible() const { return true; }

protected:
    match3::FieldTable* _table = nullptr;
};

}  // namespace game::board_view
