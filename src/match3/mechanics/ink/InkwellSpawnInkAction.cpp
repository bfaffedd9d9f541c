/*
 * Plays the pouring of ink that the board already holds. added() tips the inkwells and locks the
 * field; execute() sends a drop to each cell and unlocks the field after the longest flight.
 */
#include "match3/mechanics/ink/InkwellSpawnInkAction.h"

#include <algorithm>

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/mechanics/ink/InkViewActions.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// Locking and unlocking must use the same key, or the field would stay locked.
constexpr const char* SPAWN_INK = "SPAWN_INK";

}  // namespace

void InkwellSpawnInkAction::added() {
    for (const GameStone* inkwell : _data.inkwells) {
        factory->timeline->show(PlayConcrateEffectAction{ConcreteEffect::INKWELL_SPREAD, inkwell->posX(),
                                                         inkwell->posY(), inkwell->level()});
    }
    factory->timeline->addAction(make<DeactivateFieldAction>(SPAWN_INK), 0);
}

void InkwellSpawnInkAction::execute() {
    float longest = 0;
    for (size_t index = 0; index < _data.cells.size(); ++index) {
        // With a count of 3, cells 0 to 2 belong to inkwell 0 and cells 3 to 5 to inkwell 1. If
        // there are fewer cells than ink, the last inkwells send fewer drops or none.
        const GameStone* inkwell = _data.inkwells[index / static_cast<size_t>(_data.count)];
        longest = std::max(longest, showEffectToCell(*inkwell, _data.cells[index]));
    }
    factory->timeline->addAction(make<ActivateFieldAction>(SPAWN_INK), longest);
}

/// Returns the seconds until the drop lands.
float InkwellSpawnInkAction::showEffectToCell(const GameStone& inkwell, GameCell* cell) {
    constexpr float SPREADING = 0.2f;
    GameTimeline& timeline = *factory->timeline;
    const InkwellSpawnInkViewAction flight{{inkwell.posX(), inkwell.posY()}, {cell->posX(), cell->posY()}};
    timeline.show(flight);
    timeline.show(PlayConcrateEffectAction{ConcreteEffect::INK_CREATE_FROM_SPOT, cell->posX(), cell->posY()},
                  flight.duration());
    // For a distance of 5 the flight takes 0.96 seconds: the spot effect starts then, and the cell
    // is redrawn at 1.16.
    timeline.show(UpdateCellsAction{{cell}}, flight.duration() + SPREADING);
    return flight.duration();
}

}  // namespace game::match3
