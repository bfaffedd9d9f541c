/*
 * Arms the trigger stones at setup, fires one when it is hit with its level at 0, and arms the
 * remaining ones anew at the end of the cycle. The level is only read when a stone is hit, not
 * lowered here. The activated flag links the two later stages: it keeps a stone from firing twice
 * before the cycle ends and tells the cycle end which stones to arm.
 */
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/activation/TriggerEvent.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

const ClassInfo& PlatformTrigerStonesController::info() {
    static const ClassInfo info =
        ClassInfo::of<PlatformTrigerStonesController, Object>("match3.mechanics.PlatformTrigerStonesController")
            .inject(&PlatformTrigerStonesController::_field)
            .inject(&PlatformTrigerStonesController::_ed)
            .inject(&PlatformTrigerStonesController::_timeline);
    return info;
}

void PlatformTrigerStonesController::setupSource() {
    _stones = _field->fieldTable()->selectStones(selectors::PLATFORM_TRIGGER_STONES);
    for (GameStone* stone : _stones) {
        changeActiveType(*stone);
    }
}

/// Sets what the trigger asks for next. Each time it fires, it moves on in its list.
void PlatformTrigerStonesController::changeActiveType(GameStone& stone) {
    PlatformTriggerData& trigger = *stone.platformTrigger;
    // With three entries, the counts 0 to 3 pick entries 0, 1, 2 and 0 again. The list must not be
    // empty, as its size is the divisor.
    trigger.setActiveType(trigger.stoneTypes[static_cast<size_t>(trigger.cyclesCount) % trigger.stoneTypes.size()]);
    // At least 1, because level 0 means ready to fire.
    stone.setLevel(std::max(trigger.activeType->count, 1));
}

void PlatformTrigerStonesController::update(Explosion* explosion) {
    GameStone* stone = explosion->stone();
    if (!selectors::PLATFORM_TRIGGER_STONES(nullptr, stone) || stone->platformTrigger->activated ||
        stone->getLevel() != 0) {
        return;
    }
    PlatformTriggerData& trigger = *stone->platformTrigger;
    trigger.activated = true;
    ++trigger.cyclesCount;
    trigger.recharge = stone->ownKind() == StoneType::PLATFORM_LEVER;
    // A button is destroyed at once. A lever with cycles 2 stays after its first firing and goes
    // at the second; with cycles 0 it has no limit.
    trigger.destroyed = !trigger.recharge || (trigger.cycles >= 1 && trigger.cyclesCount >= trigger.cycles);
    if (trigger.destroyed) {
        std::erase(_stones, stone);
    }
    explosion->addPrepareEffect(PrepareEffect::TRIGER, 1);
    _ed->dispatchEvent(TriggerEvent(trigger));
}

CycleEndMechanicResult PlatformTrigerStonesController::executeCycleEndMechanic() {
    for (GameStone* stone : _stones) {
        if (std::exchange(stone->platformTrigger->activated, false)) {
            stone->platformTrigger->recharge = false;
            // The count was raised when the stone fired, so this picks the next entry.
            changeActiveType(*stone);
            _timeline->show(UpdateStonesAction{{stone}});
        }
    }
    return CycleEndMechanicResult::NONE;
}

}  // namespace game::match3
