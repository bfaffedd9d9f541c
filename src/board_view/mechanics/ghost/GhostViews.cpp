/*
 * Keeps the views of ghosts in step with the rules as ghosts leave stones and turn up on others.
 * BoardViews calls the three handlers that initialise registers. Hiding starts an animation and
 * puts off the removal until it has ended, so removeWrapper decides by what the stone is at that
 * later time. Spawning brings the stone's view up to date first and then lets the ghost appear.
 */
#include "board_view/mechanics/ghost/GhostViews.h"

#include <fmt/format.h>

#include "board_view/mechanics/ghost/GhostGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"

namespace game::board_view {

using match3::GameStone;
using match3::StoneType;

const ClassInfo& GhostViews::info() {
    static const ClassInfo info = ClassInfo::of<GhostViews, Object>("board_view.mechanics.ghost.GhostViews")
                                      .inject(&GhostViews::_views)
                                      .inject(&GhostViews::_controller)
                                      .inject(&GhostViews::_stones)
                                      .postConstruct(&GhostViews::initialise);
    return info;
}

void GhostViews::initialise() {
    _views->add(this, &GhostViews::hide);
    _views->add(this, &GhostViews::spawn);
    _views->add(this, &GhostViews::prepareHit);
}

/// The stone's view if it is that of a ghost, else null.
GhostGfx* GhostViews::ghostOf(const GameStone* stone) const {
    const StoneWrapper* const wrapper = _stones->getStoneWrapper(stone);
    // Null covers both a stone without a wrapper and a view of another kind, so callers need just
    // one check.
    return wrapper ? dynamic_cast<GhostGfx*>(wrapper->view()) : nullptr;
}

void GhostViews::hide(const match3::GhostHideOldAction& action) {
    for (const GameStone* stone : action.oldGhosts) {
        GhostGfx* const ghost = ghostOf(stone);
        // If there is no ghost view to animate, the delay is 0, but the stone still goes through
        // removeWrapper.
        tween::Delayed::call(ghost ? ghost->animateDisappearing() : 0, this, &GhostViews::removeWrapper, stone);
    }
}

/// Removes the view of a stone that was a ghost. If it has become one again, its view stays.
void GhostViews::removeWrapper(const GameStone* stone) {
    if (stone->countsAs() == StoneType::EMPTY && stone->notBlocked()) {
        _stones->removeWrapper(*stone, true);
    } else if (stone->countsAs() != StoneType::GHOST) {
        // Something else now occupies the stone, or it is blocked, so its view is refreshed
        // instead of removed.
        _stones->updateStone(stone);
    }
}

void GhostViews::spawn(const match3::GhostSpawnViewAction& action) {
    for (const GameStone* stone : action.newGhosts) {
        if (stone->isDestroyed()) {
            continue;  // a bonus has destroyed the stone before the ghost appeared
        }
        _stones->updateStone(stone);
        // This must come before ghostOf, which finds nothing while the stone has no wrapper.
        _stones->findOrCreate(*stone);
        if (GhostGfx* const ghost = ghostOf(stone)) {
            ghost->animateAppearing();
        } else {
            Cc::error(fmt::format("Error ghost spawn stoneType:{}, X: {}, Y{}", stone->countsAs()->name, stone->posX(),
                                  stone->posY()));
        }
    }
}

void GhostViews::prepareHit(const match3::ShowStoneExploisionViewAction& action) {
    if (GhostGfx* const ghost = ghostOf(action.explosion->stone())) {
        // GhostGfx::explode reads this flag to work out its duration, so it has to be set before
        // the explosion starts.
        ghost->hasExplodeAnimation = _controller->isDeathAnimationEnabled();
    }
}

}  // namespace game::board_view
