// The views of the board's cells, and their positions in pixels.
#pragma once

#include <optional>
#include <unordered_map>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/cells/Cell.h"
#include "match3/board/M3GameConstants.h"
#include "platform/base/Table.h"

namespace game::match3 {
class Direction;
class Poster;
}  // namespace game::match3

namespace game::board_view {

using match3::CELL;

/// One view for each position, a hidden one for a hole. A view follows its cell when that is moved.
class CellsLayer : public BaseCellLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The side of a cell in pixels of the board. All layers count from the top left corner of cell (0, 0).
    static constexpr float CELL = board_view::CELL;

    /// The middle of a cell, which may lie beyond the board.
    static Point getPoint(int posX, int posY) {
        return getDiscretePoint(static_cast<float>(posX), static_cast<float>(posY));
    }
    /// The same for fractional cell coordinates.
    static Point getDiscretePoint(float posX, float posY) { return {posX * CELL + CELL / 2, posY * CELL + CELL / 2}; }
    /// The middle of a cell; of the entry of a road's portal, the middle of the side to which it opens.
    static Point getPoint2(const match3::GameCell& cell);
    /// Half a cell below the poster's middle.
    static Point getPosterCenterPoint(const match3::Poster& poster);
    /// The rotation that turns a downward picture to this direction; 0 for null.
    static float getFallRotation(const match3::Direction* direction);
    /// Puts a view into the middle of a cell.
    static void place(display::DisplayObject& view, int posX, int posY);

    CellsLayer() : BaseCellLayer("layer_field_cells_base") {}

    /// The bounding rectangle, in board pixels, of the non-hole cells that the camera shows.
    Rectangle getFieldRect() const;
    int tableWidth() const { return _views.width(); }
    int tableHeight() const { return _views.height(); }
    bool inRange(int posX, int posY) const { return _views.isInRange(posX, posY); }
    /// Null outside the grid.
    Cell* getCell(int posX, int posY) const { return _views.getItem(posX, posY); }

    enum class Change { None, Recent, Settled };
    static constexpr double SETTLE_SECONDS = 0.5;
    /// For callers that redraw once after a burst of cell changes: returns Settled, once, when the last change was
    /// SETTLE_SECONDS ago.
    Change popIsChanged();

    void updateCellGraphics(const match3::GameCell& cell) override;
    display::DisplayObject* getView(int posX, int posY) const override { return getCell(posX, posY); }
    Ref<display::DisplayObject> getClone(display::DisplayObject& view) const override;

private:
    void populateField();
    void moveView(Cell& view, int posX, int posY);
    void updateCellGfx(Cell& view, const match3::GameCell& cell);

    Table<Cell*> _views{1, 1};
    std::unordered_map<const match3::GameCell*, Ref<Cell>> _cellViews;
    std::optional<double> _changedTime;  // on the clock of the tweens
};

}  // namespace game::board_view
