#pragma once

#include <string>

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "match3/board/Position.h"
#include "match3/mechanics/column/ColumnViewActions.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {
class BoardViews;
}  // namespace game::match3

namespace game::board_view {

class EffectsLayer;

/// One tile on each cell of a column, which shows its part of the column and the level that it has left. A tile belongs
/// to its cell, and follows when a platform has moved that.
class ColumnLayer : public BaseCellLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ColumnLayer() : BaseCellLayer("layer_field_column") {}

    /// The beginning of the names of the cell's clips: "top_vertical", "middle_horizontal_progress".
    static std::string getPartId(const match3::GameCell& cell);
    /// Puts a clip of a column's part on its cell.
    static void place(EffectAnimation& clip, const match3::GameCell& cell);

    /// Replaces the cell's tile. The new one is hidden for `delay` seconds.
    void createView(match3::GameCell& cell, float delay = 0);
    void removeView(const match3::GameCell& cell);

    void updateCellGraphics(const match3::GameCell& cell) override;
    display::DisplayObject* getView(int posX, int posY) const override;
    bool getRevert() const override { return false; }
    bool changeVisible() const override { return false; }

private:
    struct ColumnTile {
        Ref<EffectAnimation> clip;
        /// The cell's position when the tile was last placed.
        match3::Position position;
    };

    void createdView();
    void explode(const match3::ExplodeColumnViewAction& action);

    match3::BoardViews* _views = nullptr;
    EffectsLayer* _effects = nullptr;
    OrderedMap<const match3::GameCell*, ColumnTile> _tiles;
};

}  // namespace game::board_view
