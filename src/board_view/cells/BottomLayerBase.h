#pragma once

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/cells/CellViewBase.h"
#include "board_view/field/ClipLayers.h"
#include "platform/base/Table.h"

namespace game::board_view {

/// A layer with one view for each cell that has a given kind of cover, such as ice. See bottomLayers.h for the kinds.
class BottomLayerBase : public BaseCellLayer, public IVisibleClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BottomLayerBase(std::string_view name, const CellViewKind& kind) : BaseCellLayer(name), _kind(kind) {}

    /// The number of hits that the cell's item in this layer still takes.
    int levelOf(const match3::GameCell& cell) const { return _kind.getlevel(cell); }
    /// Shows a hit on the cell. Returns whether its view was removed.
    virtual bool explodeCell(const match3::GameCell& cell);

    void updateCellGraphics(const match3::GameCell& cell) override;
    CellViewBase* getView(int posX, int posY) const override { return _cellViews.getItem(posX, posY).get(); }
    Ref<display::DisplayObject> getClone(display::DisplayObject& view) const override;

    void updateVisibility(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipVisibleItem() const override { return _count > 0; }

protected:
    void removeCellView(const match3::GameCell& cell);

private:
    void initialize();
    CellViewBase& createCellView(const match3::GameCell& cell);

    const CellViewKind& _kind;
    Table<Ref<CellViewBase>> _cellViews{1, 1};
    int _count = 0;
};

}  // namespace game::board_view
