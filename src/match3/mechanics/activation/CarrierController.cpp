/*
 * Collects the reasons for carriers to move. Fired triggers arrive as events, and explosions
 * through update(); both only mark the checkers. update() then turns on the cycle end step and
 * locks the board as soon as one checker is activated.
 */
#include "match3/mechanics/activation/CarrierController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/Explosion.h"
#include "match3/mechanics/activation/TriggerEvent.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& CarrierController::info() {
    static const ClassInfo info = ClassInfo::of<CarrierController, Object>("match3.mechanics.CarrierController")
                                      .inject(&CarrierController::_injector)
                                      .inject(&CarrierController::_field)
                                      .inject(&CarrierController::_gameTimeline)
                                      .inject(&CarrierController::_counter)
                                      .inject(&CarrierController::_fallController)
                                      .inject(&CarrierController::_ed)
                                      .postConstruct(&CarrierController::initialise);
    return info;
}

void CarrierController::initialise() {
    _ed->addEventListener(TriggerEvent::FIRED, {this, &CarrierController::onTrigger});
}

void CarrierController::onTrigger(TriggerEvent& event) {
    const int id = event.trigger.id;
    // Several carriers may share an id, and one trigger activates them all. Each firing adds one
    // to the count that steps() returns.
    for (Carrier* carrier : _carriers) {
        if (carrier->checker.type() == TypeActivation::TRIGGER && carrier->id == id) {
            carrier->checker.activate();
        }
    }
}

void CarrierController::update(Explosion* explosion) {
    if (!_canExecute) {
        return;
    }
    // A stone hit as a consequence of the player's explosion counts as well, but just one level
    // up: the parent is tested, its own parent is not.
    if (ActivationChecker::availableExplosion(explosion) ||
        ActivationChecker::availableExplosion(explosion->parentExplosion)) {
        const GameCell* cell = _field->getCell(explosion->stone()->posX(), explosion->stone()->posY());
        for (Carrier* carrier : _carriers) {
            // Any cell of the group will do, not just the first.
            if (carrier->checker.type() == TypeActivation::ACTIVITY && std::ranges::count(carrier->unionCells, cell)) {
                carrier->checker.activate();
            }
        }
    }
    // Looks at all carriers, so one that a trigger has activated is noticed here too, whatever
    // this explosion hit. The flag keeps the board from being locked again at each further hit.
    if (!_executeCycleEnd &&
        std::ranges::any_of(_carriers, [](const Carrier* carrier) { return carrier->checker.isActivated(); })) {
        _executeCycleEnd = true;
        lockBoard();
    }
}

void CarrierController::cameraWasChanged() {
    for (Carrier* carrier : _carriers) {
        carrier->checker.moved();
    }
}

void CarrierController::lockBoard() {
    // The flag comes from the derived class through the constructor, and names the lock.
    _gameTimeline->addAction(make<DeactivateFieldAction>(_lockFlag), 0);
}

bool CarrierController::inActiveArea(const GameCell* cell) const {
    return _field->activeArea().contains(cell->posX(), cell->posY());
}

}  // namespace game::match3
