/*
 * Answers three chest actions of the timeline: a glow is passed on to the chest's view, a throw
 * becomes a clip that flies from the chest to its target cell, and a landing swaps the old stone's
 * view for the new one. The handlers keep nothing between calls; each looks up what it needs in
 * the stone layer, and the flying picture is a clip of the effect kit, apart from the stone's own
 * view.
 */
#include "board_view/mechanics/chest/ChestViews.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectKit.h"
#include "board_view/effects/effectTweens.h"
#include "board_view/mechanics/chest/ChestGfx.h"
#include "board_view/mechanics/chest/RewardLook.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/BoardViews.h"

namespace game::board_view {

const ClassInfo& ChestViews::info() {
    static const ClassInfo info = ClassInfo::of<ChestViews, Object>("board_view.mechanics.ChestViews")
                                      .inject(&ChestViews::_views)
                                      .inject(&ChestViews::_stones)
                                      .inject(&ChestViews::_kit)
                                      .postConstruct(&ChestViews::initialise);
    return info;
}

void ChestViews::initialise() {
    _views->add(this, &ChestViews::glow);
    _views->add(this, &ChestViews::fly);
    _views->add(this, &ChestViews::land);
}

void ChestViews::glow(const match3::ChestGlowViewAction& action) {
    if (auto* const chest = _stones->getView<ChestGfx>(action.stone)) {
        chest->glowStart();
    }
}

void ChestViews::fly(const match3::ChestSpawnViewAction& action) {
    const match3::ChestExplostionData& data = action.data;
    const RewardLook look = RewardLook::of(*data.spawedStone);
    const EffectKit::Clip clip = _kit->showExplosionClip(look.gfxName);
    clip->play(look.animationName);
    // The throw is shown even if the chest has no view; the offset within the chest is then zero.
    auto* const chest = _stones->getView<ChestGfx>(data.chest);
    const Point offset =
        chest ? chest->placeOfReward(static_cast<size_t>(data.index), static_cast<size_t>(data.total)) : Point();
    tweenChest(*clip, pointOf(*data.chest), CellsLayer::getPoint(data.targetCell->posX(), data.targetCell->posY()),
               offset, data.index);
    _kit->playSound("key_fly");
}

void ChestViews::land(const match3::ChestSpawnEndViewAction& action) {
    // The old view goes before the new stone's is found or made.
    _stones->removeWrapper(*action.oldStone, true);
    _stones->findOrCreate(*action.spawedStone);
    _kit->showExplosion(cellOf(*action.spawedStone), "superGemExplosion");
}

}  // namespace game::board_view
