/*
 * Shows what the rules have a wolf do by handling four kinds of view action. Once the pointers are
 * injected, initialise() registers one handler for each action with the board's views, and each
 * handler then looks up the wolf's WolfGfx in the stone layer. Turning and stunning end there.
 * Walking and eating also hand a general movement action back to the same board views, whether or
 * not a WolfGfx was found.
 */
#include "board_view/mechanics/wolf/WolfViews.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectKit.h"
#include "board_view/mechanics/wolf/WolfGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/Direction.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"

namespace game::board_view {

const ClassInfo& WolfViews::info() {
    static const ClassInfo info = ClassInfo::of<WolfViews, Object>("board_view.mechanics.WolfViews")
                                      .inject(&WolfViews::_views)
                                      .inject(&WolfViews::_stones)
                                      .postConstruct(&WolfViews::initialise);
    return info;
}

// Must run after injection, since it already uses _views; info() therefore names it as the
// postConstruct step.
void WolfViews::initialise() {
    _views->add(this, &WolfViews::rotate);
    _views->add(this, &WolfViews::stun);
    _views->add(this, &WolfViews::swap);
    _views->add(this, &WolfViews::eat);
}

void WolfViews::rotate(const match3::WolfRotateViewAction& action) {
    if (auto* const wolf = _stones->getView<WolfGfx>(action.stone)) {
        wolf->turn(action.direction);
    }
}

void WolfViews::stun(const match3::WolfStunViewAction& action) {
    if (auto* const wolf = _stones->getView<WolfGfx>(action.stone)) {
        wolf->setStunned(action.stunned);
    }
}

void WolfViews::swap(const match3::WolfSwapViewAction& action) {
    if (auto* const wolf = _stones->getView<WolfGfx>(action.wolf)) {
        wolf->walk(*action.wolf, cellOf(*action.other));
    }
    // Outside the check on purpose: the two stones change places even if the wolf has no WolfGfx
    // to animate.
    _views->show(match3::RegularSwapViewAction{action.wolf, action.other, match3::WOLF_SWAP_DURATION});
}

void WolfViews::eat(const match3::WolfEatViewAction& action) {
    if (auto* const wolf = _stones->getView<WolfGfx>(action.wolf)) {
        // The food's wrapper may be missing, so walkAndEat() has to accept null. It gets a clone,
        // which leaves the original wrapper where it is.
        const StoneWrapper* const food = _stones->getStoneWrapper(action.food);
        wolf->walkAndEat(*action.wolf, action.from, food ? food->clone() : nullptr);
    }
    // The start has to come from action.from, because the wolf stone itself supplies the end
    // point.
    _views->show(match3::MoveStoneSwapActionView{action.wolf, CellsLayer::getPoint(action.from.x, action.from.y),
                                                 pointOf(*action.wolf), match3::WOLF_SWAP_DURATION});
}

}  // namespace game::board_view
