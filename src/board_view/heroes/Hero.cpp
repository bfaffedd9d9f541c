/*
 * Decides which state a character enters next, from the request, the queue, the priorities and the
 * table. Each entered state plays on the view, whose callback leads back to transitionToState with
 * the follow-up.
 */
#include "board_view/heroes/Hero.h"

namespace game::board_view {

using match3::HeroState;

void Hero::transitionToState(const State& to) {
    if (to && !_table.hasState(to)) {
        return;
    }
    if (to && !_finished && to->rules.priority < _currentState->rules.priority) {
        if (to->rules.canBeQueued) {
            _queue.push_back(to);
        }
        return;
    }
    // The oldest waiting state goes first unless the request has a higher priority; on a tie it
    // wins, and the request queues up or is dropped.
    if (!_queue.empty()) {
        const State waiting = _queue.front();
        _queue.pop_front();
        if (to && to->rules.priority > waiting->rules.priority) {
            _queue.push_back(waiting);
        } else if (_table.isValidTransition(_currentState, waiting)) {
            if (to && to->rules.canBeQueued) {
                _queue.push_back(to);
            }
            enterState(waiting);
            return;
        }
        // If the waiting state can't follow the present one, it is dropped. The request then runs in its place, because
        // otherwise the character would freeze.
    }
    if (to && _table.isValidTransition(_currentState, to)) {
        enterState(to);
    }
}

void Hero::enterState(const State& state) {
    _currentState = state;
    _finished = false;
    _curStage = state == HeroState::CHANGE_STAGE_12 ? 2 : state == HeroState::CHANGE_STAGE_23 ? 3 : _curStage;
    _view.playStateAnimation(_table.animationOf(state, _curStage), state->rules.repeat,
                             {this, &Hero::onAnimationCompleted});
}

void Hero::onAnimationCompleted() {
    // This has to come first, or a follow-up of lower priority would be held back by the state
    // that has just ended.
    _finished = true;
    transitionToState(_currentState->rules.stateOnDestroy);
}

}  // namespace game::board_view
