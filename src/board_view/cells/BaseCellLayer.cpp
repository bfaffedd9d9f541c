/*
 * Registers the field table that derived layers get by injection, and makes a position lookup fail
 * loudly in a layer that doesn't override getView.
 */
#include "board_view/cells/BaseCellLayer.h"

#include <stdexcept>

#include "match3/board/FieldTable.h"

namespace game::board_view {

const ClassInfo& BaseCellLayer::info() {
    static const ClassInfo info =
        ClassInfo::of<BaseCellLayer, BaseLayer>("board_view.cells.BaseCellLayer").inject(&BaseCellLayer::_table);
    return info;
}

display::DisplayObject* BaseCellLayer::getView(int /*posX*/, int /*posY*/) const {
    throw std::logic_error("BaseLayer getView must be overwritten");
}

}  // namespace game::board_view
