/*
 * Changes the board when the action is queued and leaves the redraw for later. added() starts the
 * splash and sets the puddle level, offset() gives the length of that same effect, and execute()
 * redraws the cell.
 */
#include "match3/mechanics/glass/CreatePuddleActionAction.h"

#include "match3/board/GameField.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void CreatePuddleActionAction::added() {
    factory->timeline->show(PlayConcrateEffectAction{ConcreteEffect::PUDDLE_CREATE, _position.x, _position.y});
    factory->field->getCell(_position.x, _position.y)->puddleLevel = 1;
}

float CreatePuddleActionAction::offset() const {
    return factory->effectsConfiguration->getConcreteEffectDuration(ConcreteEffect::PUDDLE_CREATE);
}

void CreatePuddleActionAction::execute() {
    GameCell* cell = factory->field->getCell(_position.x, _position.y);
    // The puddle was set back in added(), so it may be gone again by now; then nothing is redrawn
    // here.
    if (cell->hasPuddle()) {
        factory->timeline->show(UpdateCellsAction{{cell}});
    }
}

}  // namespace game::match3
