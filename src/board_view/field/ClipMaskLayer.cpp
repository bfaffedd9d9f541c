/*
 * Leaves a window open over the active area by covering the four sides around it with copies of
 * the background. The copies depend on the background's place and on the active area, so they are
 * stamped anew when either changes.
 */
#include "board_view/field/ClipMaskLayer.h"

#include "board_view/field/BackgroundLayer.h"
#include "board_view/field/geometry.h"
#include "match3/board/FieldTable.h"

namespace game::board_view {

const ClassInfo& ClipMaskLayer::info() {
    static const ClassInfo info = ClassInfo::of<ClipMaskLayer, BaseLayer>("board_view.field.ClipMaskLayer")
                                      .inject(&ClipMaskLayer::_fieldTable)
                                      .postConstruct(&ClipMaskLayer::initialize);
    return info;
}

void ClipMaskLayer::initialize() {
    touchable = false;
    addChild(_batch);
}

void ClipMaskLayer::updateTexture(const BackgroundLayer& backLayer) {
    const Rectangle& all = backLayer.place();
    const Rectangle open = windowOf(_fieldTable->activeArea());
    _batch->reset();
    // The strips above and below take the full width, those at the sides only the window's height,
    // so that none of them overlap.
    backLayer.copyTo(*_batch, {all.x, all.y, all.width, open.y - all.y});
    backLayer.copyTo(*_batch, {all.x, open.bottom(), all.width, all.bottom() - open.bottom()});
    backLayer.copyTo(*_batch, {all.x, open.y, open.x - all.x, open.height});
    backLayer.copyTo(*_batch, {open.right(), open.y, all.right() - open.right(), open.height});
    _clipRect = {open.x - all.x, open.y - all.y, open.width, open.height};
}

}  // namespace game::board_view
