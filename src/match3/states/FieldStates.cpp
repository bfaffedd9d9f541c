/*
 * Moves a board from one state to the next, and stops the last one when the object itself is
 * destroyed. The next state comes from the injector by its type, and _currentState holds the
 * running one between calls. Each switch stops, looks up and starts, in that order.
 */
#include "match3/states/FieldStates.h"

#include <stdexcept>

#include "match3/states/BonusState.h"
#include "match3/states/PlayState.h"

namespace game::match3 {

const ClassInfo& FieldStates::info() {
    static const ClassInfo info = ClassInfo::of<FieldStates, Object>("match3.states.FieldStates")
                                      .inject(&FieldStates::_injector)
                                      .preDestroy(&FieldStates::preDestroy);
    return info;
}

void FieldStates::setState(std::string_view stateId) {
    if (_currentState) {
        _currentState->stop();
    }
    if (stateId == "playState") {
        _currentState = _injector->get<PlayState>();
    } else if (stateId == "bonusState") {
        _currentState = _injector->get<BonusState>();
    } else {
        // The old state has already been stopped here, and it remains the current one.
        throw std::invalid_argument("a board has no state " + std::string(stateId));
    }
    _currentState->start();
}

void FieldStates::preDestroy() {
    if (_currentState) {
        _currentState->dispose();
    }
}

}  // namespace game::match3
