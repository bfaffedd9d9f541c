/*
 * Turns the stones that wait for a delayed explosion into explosions on the timeline.
 * explodeDelayed selects them on the active field, creates one explosion for each, and then queues
 * them all. At the end of a cycle, a queued explosion is reported as BREAK, so the other mechanics
 * wait until it has run.
 */
#include "match3/mechanics/DelayedExploderController.h"

#include "match3/board/GameField.h"
#include "match3/explosions/Explosion.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

/// Seconds between a hit and the delayed explosion, so that the hit can be seen. If that time is over, SHORT_DELAY
/// counts from now.
constexpr double DELAY_EXPLODE = 0.35;
constexpr float SHORT_DELAY = 0.05f;

// A stone with any other effect still explodes, but with the effect NONE.
const ExplosionEffect* blastOf(const GameStone* stone) {
    return stone->effect() == StoneEffect::BOMB       ? ExplosionEffect::BOMB
           : stone->effect() == StoneEffect::BIG_BOMB ? ExplosionEffect::BIG_BOMB
                                                      : ExplosionEffect::NONE;
}

}  // namespace

const ClassInfo& DelayedExploderController::info() {
    static const ClassInfo info =
        ClassInfo::of<DelayedExploderController, Object>("match3.mechanics.DelayedExploderController")
            .inject(&DelayedExploderController::_field)
            .inject(&DelayedExploderController::_timeline)
            .inject(&DelayedExploderController::_fieldBuilderDo)
            .inject(&DelayedExploderController::_limit);
    return info;
}

bool DelayedExploderController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus) {
    // When the player is already making the next move, the stones go on waiting for a later check.
    return mode == CycleEndMode::CASCADE_END && _fieldBuilderDo->mechanicsMode == "dynamic";
}

bool DelayedExploderController::explodeDelayed() {
    // At the limit this reports that nothing is waiting, although the stones haven't been looked
    // at. The cycle can end instead of being prolonged by further explosions.
    if (!_limit->allowsCascades()) {
        return false;
    }
    _selectedStones.clear();
    _field->fieldTable()->selectStones(selectors::DELAYED_EXPLOSION, SelectType::ACTIVE_FIELD, nullptr,
                                       _selectedStones);
    std::vector<Explosion*> explosions;
    for (GameStone* stone : _selectedStones) {
        explosions.push_back(explodeDelayedStone(stone));
    }
    // A second loop is needed because each explosion gets the complete list, itself included.
    for (Explosion* explosion : explosions) {
        explosion->delayedTogether = explosions;
        // A hit 0.2 seconds ago gives a delay of 0.35, one 0.5 seconds ago gives 0.05.
        const float age = _timeline->getTime() - explosion->stone()->explodeTime;
        _timeline->addAction(make<ExplodeAction>(explosion), DELAY_EXPLODE > static_cast<double>(age)
                                                                 ? static_cast<float>(DELAY_EXPLODE)
                                                                 : SHORT_DELAY);
    }
    return !explosions.empty();
}

Explosion* DelayedExploderController::explodeDelayedStone(GameStone* stone) {
    stone->resetDelayed();
    auto* explosion = _field->arena().create<Explosion>(stone, blastOf(stone));
    // The new explosion takes the parent stored in the stone, which links it to the explosion tree
    // of the hit.
    explosion->parentExplosion = stone->parentExplosion;
    explosion->delayedExplosion = true;
    return explosion;
}

}  // namespace game::match3
