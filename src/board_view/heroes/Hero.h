#pragma once

#include <deque>
#include <string>

#include "board_view/heroes/HeroTable.h"
#include "platform/base/Delegate.h"

namespace game::board_view {

/// What a Hero plays its states on.
class IHeroView {
public:
    virtual ~IHeroView() = default;

    /// Replaces what plays, and with it the callback. An animation that repeats never calls back.
    virtual void playStateAnimation(const std::string& name, bool repeat, Delegate<void()> onComplete) = 0;
};

/// The state machine of a character beside the board. Entering a state plays the animation of its name; a state that
/// plays once then asks for its follow-up.
///
/// A request is honoured when its priority is at least that of the running state, and the character's table allows the
/// transition. A request of a lower priority waits in a queue if its state may be queued, and is dropped otherwise.
class Hero : public Object {
public:
    using State = HeroTable::State;

    /// The view must outlive the hero.
    Hero(const HeroTable& table, IHeroView& view) : _table(table), _view(view) {}
    /// Enters the table's default state.
    void construct() override { enterState(_table.defaultState); }

    /// Null asks for the next state in the queue.
    void transitionToState(const State& to);
    const State& getCurrentState() const { return _currentState; }

private:
    void enterState(const State& state);
    void onAnimationCompleted();

    const HeroTable& _table;
    IHeroView& _view;
    State _currentState;
    bool _finished = false;
    std::deque<State> _queue;
    int _curStage = 1;
};

}  // namespace game::board_view
