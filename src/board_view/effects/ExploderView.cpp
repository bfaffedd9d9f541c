/*
 * Carries out the explosions that the rules announce to the views. Two handlers are registered:
 * explode() goes through a whole explosion, and explodeAtOnce() merely bursts a stone. In
 * explode() the covers are dealt with first, and only a hit that got through them bursts the
 * stone; the length of that burst then decides whether the stone's effect follows in the same call
 * or after a delay. Flights to the panel are started together with the effect, so they share its
 * delay.
 */
#include "board_view/effects/ExploderView.h"

#include "board_view/effects/EffectsLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

namespace {

/// Whether the effect begins after the stone's own animation. Most begin while that still plays.
bool waitsForStone(const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    const StoneType* const kind = stone.ownKind();
    // A kind that asks for waiting gets it only at level 0, unless it is a flower or a platform
    // lever. Such a stone at level 2 has its effect at once, and at level 0 after its burst. An
    // effect that asks by itself is waited for at any level.
    const bool isDone = stone.getLevel() == 0 || kind == StoneType::FLOWER || kind == StoneType::PLATFORM_LEVER;
    return explosion.effect->waitForExplosion || (kind->waitForExplosion && isDone);
}

}  // namespace

const ClassInfo& ExploderView::info() {
    static const ClassInfo info = ClassInfo::of<ExploderView, Object>("board_view.effects.ExploderView")
                                      .inject(&ExploderView::_views)
                                      .inject(&ExploderView::_stones)
                                      .inject(&ExploderView::_effects)
                                      .inject(&ExploderView::_kit)
                                      .postConstruct(&ExploderView::initialise);
    return info;
}

void ExploderView::initialise() {
    _views->add(this, &ExploderView::explode);
    _views->add(this, &ExploderView::explodeAtOnce);
}

bool ExploderView::checkNoBlockers(const Explosion& explosion) {
    // A net doesn't block a stone that counts as EMPTY_NET, so that explosion can still burst the
    // stone.
    const bool isNet = explosion.netExploded && explosion.stone()->countsAs() != StoneType::EMPTY_NET;
    return !isNet && !explosion.amberExploded && !explosion.sandExploded && !explosion.inkElementExploded;
}

void ExploderView::explode(const match3::ShowStoneExploisionViewAction& action) {
    const Explosion& explosion = *action.explosion;
    const GameStone& stone = *explosion.stone();
    _effects->showPrepareEffects(explosion);

    const bool isBlocked = !checkNoBlockers(explosion) || stone.isIndestructible();
    // With destroyBlockers the covers are updated even if nothing blocked the hit; the stone may
    // then burst in the same call, after its covers.
    if (isBlocked || stone.destroyBlockers) {
        updateStoneView(explosion);
    }
    // Zero stands for "no wait": a blocked hit, a duplicate or a hidden view skips the burst, but
    // its effect is still shown below.
    const float delay = explosion.showView && !isBlocked && !stone.duplicate ? explodeStoneView(explosion) : 0;
    if (const GameStone* const spawned = explosion.spawnStone; spawned && !spawned->spawnCellColor) {
        _stones->findOrCreate(*spawned);
    }
    // The delay isn't put on the timeline: the rules wait for everything that is queued there, but must not wait for a
    // view.
    if (delay > 0) {
        // The explosion is captured by reference, so it has to outlive the delay.
        _kit->after(delay, [this, &explosion] { showStoneEffect(explosion); });
    } else {
        showStoneEffect(explosion);
    }
}

void ExploderView::updateStoneView(const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    if (_stones->withoutBlockers(stone)) {
        _stones->updateStone(&stone);
        _stones->blockersRemoved(stone);
    }
}

float ExploderView::explodeStoneView(const Explosion& explosion) {
    if (explosion.stone()->ownKind() == StoneType::EMPTY) {
        return 0;
    }
    // The burst's length is passed on only if the effect waits: 0.5 seconds become a delay of 0.5
    // or of 0.
    const float seconds = _stones->explodeStone(*explosion.stone(), true, explosion.flyEffects);
    return waitsForStone(explosion) ? seconds : 0;
}

void ExploderView::showStoneEffect(const Explosion& explosion) {
    _effects->showStoneEffect(explosion);
    if (!explosion.flyEffects.empty()) {
        _views->show(match3::ShowFlyToPanelAction{&explosion});
    }
}

void ExploderView::explodeAtOnce(const match3::ExplodeStoneViewAction& action) {
    // The empty list means that nothing flies off; no effect is shown either.
    _stones->explodeStone(*action.stone, false, {});
}

}  // namespace game::board_view
