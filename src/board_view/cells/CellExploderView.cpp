/*
 * Shows the explosion of one cell for each ExplodeCellsViewAction. The explosion's stone gives the
 * position, the table gives the cell there, and layerOf picks the layer whose cover the effect
 * hits. The effect is shown first, then the layer takes the hit, and the wrapper updates the cell
 * at the end.
 */
#include "board_view/cells/CellExploderView.h"

#include "board_view/cells/bottomLayers.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/mechanics/motion/MotionLayer.h"
#include "match3/board/FieldTable.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"

namespace game::board_view {

using match3::ConcreteEffect;

const ClassInfo& CellExploderView::info() {
    static const ClassInfo info = ClassInfo::of<CellExploderView, Object>("board_view.cells.CellExploderView")
                                      .inject(&CellExploderView::_views)
                                      .inject(&CellExploderView::_table)
                                      .inject(&CellExploderView::_wrapper)
                                      .inject(&CellExploderView::_effects)
                                      .inject(&CellExploderView::_ice)
                                      .inject(&CellExploderView::_ink)
                                      .inject(&CellExploderView::_puddles)
                                      .inject(&CellExploderView::_motion)
                                      .postConstruct(&CellExploderView::initialise);
    return info;
}

void CellExploderView::initialise() {
    _views->add(this, &CellExploderView::explodeCell);
}

// Effects are compared by address, not by content. Both ice effects lead to the same layer, and an
// effect that concerns none of the three covers gives null, which the caller has to check.
BottomLayerBase* CellExploderView::layerOf(const ConcreteEffect* effect) const {
    if (effect == ConcreteEffect::ICE || effect == ConcreteEffect::ICE_DESTROYED) {
        return _ice;
    }
    if (effect == ConcreteEffect::INK) {
        return _ink;
    }
    return effect == ConcreteEffect::PUDDLE ? _puddles : nullptr;
}

void CellExploderView::explodeCell(const match3::ExplodeCellsViewAction& action) {
    const match3::Explosion& explosion = *action.explosion;
    const match3::GameStone& stone = *explosion.stone();
    const match3::GameCell* const cell = _table->getCell(stone.posX(), stone.posY());
    // Without a cell at the stone's position nothing is shown, not even the effect.
    if (!cell) {
        return;
    }
    BottomLayerBase* const layer = layerOf(explosion.cellExplosion);
    // The cell's level is already lowered when the action arrives, so one is added back: ice that
    // is now at 1 gives 2, and ice that is gone gives 1. An effect without a layer counts as level
    // 1.
    const int levelBeforeHit = layer ? layer->levelOf(*cell) + 1 : 1;
    _effects->showConcreteEffect(explosion.cellExplosion, stone.posX(), stone.posY(), levelBeforeHit);
    if (explosion.cellExplosion == ConcreteEffect::PORTAL_IN) {
        _motion->explode(*cell);
    }
    if (layer) {
        // The layer compares the cell's level with the one that its view still shows, so the hit
        // has to come before anything updates that view.
        layer->explodeCell(*cell);
    }
    _wrapper->updateCell(*cell);
}

}  // namespace game::board_view
