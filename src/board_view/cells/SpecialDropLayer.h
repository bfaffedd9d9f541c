#pragma once

#include <span>
#include <unordered_map>

#include "board_view/cells/PlatformMovedCellLayer.h"
#include "board_view/cells/SpecialDropArrowView.h"
#include "board_view/field/ClipLayers.h"

namespace game::board_view {

class FieldItemsVisibilityController;

/// Shows which stones will fall out of the cells with a special drop arrow. Where there is a position behind such cells
/// (see match3/board/specialDrops.h), one large arrow stands there for all of them and belongs to each; the others have
/// a small one at their edge. An arrow stays where it is when platforms move the cells under it.
class SpecialDropLayer : public PlatformMovedCellLayer, public IAlphaClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;

    const Ref<display::BaseLayer> layerForBigViews = make<display::BaseLayer>("layer_field_special_drop_big");
    const Ref<display::BaseLayer> layerForSmallViews = make<display::BaseLayer>("layer_field_special_drop_small");

    /// Null if the cell has no arrow.
    SpecialDropArrowView* getSpecialDropArrow(const match3::GameCell* cell) const;
    /// Call before each step of a stone's fall: animates the arrow that the stone has just left.
    void nextFallStone(const match3::GameStone& stone);

    /// Enlarges a rectangle of cells to include the small arrows, as if each stood at the edge that it sticks out to: a
    /// camera may bring it there.
    Rectangle withSmallArrows(const Rectangle& cells) const;

    void updateCellGraphics(const match3::GameCell& cell) override;
    SpecialDropArrowView* getView(int posX, int posY) const override;
    Ref<display::DisplayObject> getClone(display::DisplayObject& view) const override;
    bool getRevert() const override { return false; }

    void duplicateCells() override;
    /// Each of the two cells takes the arrow that was at its position before the move.
    void swap(const match3::GameCell& cell1, const match3::GameCell& cell2) override;
    void updateTable() override;

    struct CellMove {
        const match3::GameCell* from;
        const match3::GameCell* to;
    };
    /// For conveyors: all cells pass on their arrow, or their lack of one, simultaneously.
    void swapCells(std::span<const CellMove> cellsToSwap);

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override;

private:
    using Arrows = std::unordered_map<const match3::GameCell*, Ref<SpecialDropArrowView>>;

    void initializeCells();
    void updateSingleArrow(const match3::GameCell& cell);
    void updatePolyArrow(const match3::GameCell& cell);
    bool hasMasterPolySpecialCell(const match3::GameCell& cell) const;
    void giveArrow(const match3::GameCell& cell, Ref<SpecialDropArrowView> arrow);
    void removeSpecialDropArrow(const match3::GameCell& cell);

    FieldItemsVisibilityController* _visibilityController = nullptr;

    Arrows _cellsSpecial;
    Arrows _duplicate;                                 // set aside while platforms move
    Table<const match3::GameCell*> _tableCells{1, 1};  // the positions of the arrows' cells at the last update
};

}  // namespace game::board_view
