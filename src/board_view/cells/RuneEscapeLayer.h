#pragma once

#include "board_view/cells/BaseCellLayer.h"
#include "board_view/field/ClipLayers.h"
#include "platform/base/Table.h"

namespace game::match3 {
class Direction;
}

namespace game::board_view {

/// Marks where runes leave the board.
class RuneEscapeLayer : public BaseCellLayer, public IAlphaClipLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    RuneEscapeLayer() : BaseCellLayer("layer_field_rune_escape_top") {}

    /// An existing mark keeps its rotation.
    void updateCellView(int posX, int posY, bool isRune, const match3::Direction* direction);

    /// The cells with the room that the marks take beyond their edges.
    Rectangle withExits(const Rectangle& cells) const;

    void updateCellGraphics(const match3::GameCell& cell) override;
    display::DisplayObject* getView(int posX, int posY) const override { return _items.getItem(posX, posY).get(); }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return numChildren() > 0; }

private:
    void initialise();

    Table<Ref<display::DisplayObject>> _items{1, 1};
};

}  // namespace game::board_view
