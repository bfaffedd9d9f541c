/*
 * Places looping portal clips at the sides of cells and lets them appear and fade together with
 * their cells.
 */
#include "board_view/mechanics/conveyors/ConveyorPortalLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

void ConveyorPortalLayer::createPortalGraphic(const match3::GameCell& cell, const match3::Direction* side) {
    if (side) {
        const auto gate = make<EffectAnimation>(StoneAssets::direction("portal", side), true);
        CellsLayer::place(*gate, cell.posX(), cell.posY());
        addView(cell, gate);
    }
}

void ConveyorPortalLayer::updateVisibility(int posX, int posY, bool visible, float alpha) {
    DisplayObject* const gate = getView(posX, posY);
    if (gate && (gate->visible() != visible || gate->alpha() != alpha)) {
        // Compares with the old alpha, so it has to come before setAlpha(). A fall from 0.6 to 0.4
        // hides the gate, while a rise from 0.2 to 0.4 shows it.
        gate->setVisible(visible && (alpha >= gate->alpha() || alpha > 0.5F));
        gate->setAlpha(alpha);
    }
}

}  // namespace game::board_view
