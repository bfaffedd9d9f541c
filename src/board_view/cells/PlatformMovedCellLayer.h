#pragma once

#include "board_view/cells/BaseCellLayer.h"
#include "platform/base/Table.h"

namespace game::board_view {

/// Marks that belong to cells and travel with them on platforms. A move is applied in three steps: duplicateCells(),
/// swap() for each moved cell, updateTable(). Nothing is written before the last, so that no view is lost where one
/// leaves and another arrives.
class PlatformMovedCellLayer : public BaseCellLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    PlatformMovedCellLayer() : BaseCellLayer("PlatformMovedCellLayer") {}
    void dispose() override;

    display::DisplayObject* getView(int posX, int posY) const override { return _items.getItem(posX, posY).get(); }

    virtual void duplicateCells() {}
    /// Records that the view at the second cell's position moves to the first cell's.
    virtual void swap(const match3::GameCell& cell1, const match3::GameCell& cell2);
    virtual void updateTable();

protected:
    using Items = Table<Ref<display::DisplayObject>>;

    /// Called once, when the table has its size. (A subclass's own post-construct step runs before that.)
    virtual void populateItems() {}

    Items _items{1, 1};

private:
    void initialize();

    Items _itemsUpdated{1, 1};
    std::vector<const match3::GameCell*> _updatedCells;
};

}  // namespace game::board_view
