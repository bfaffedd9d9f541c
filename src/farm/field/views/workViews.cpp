/*
 * Switches a building between its ordinary and its active animation. Each tick compares the
 * building's present state with the one that playIdle() stored last, and calls playIdle() again
 * only on a difference, so an unchanged state doesn't restart the animation.
 */
#include "farm/field/views/workViews.h"

#include "farm/field/buildings/dialogBuildings.h"
#include "farm/field/objects/FactoryBase.h"

namespace game::farm {

DiderFactoryView::DiderFactoryView(FactoryBase& factory) : AnimationClipObjectView(factory), _factory(factory) {}

void DiderFactoryView::tick() {
    // A change during the creation animation waits: playIdle() clears the flag and reads the state
    // afresh.
    if (!_createIsPlaying && _isWorking != (_factory.activeContract() != nullptr)) {
        playIdle();
    }
}

void DiderFactoryView::playIdle() {
    _createIsPlaying = false;
    _isWorking = _factory.activeContract() != nullptr;
    const std::string active = getInitAnimName() + "_active";
    play(_isWorking && _clip && _clip->hasAnimation(active) ? active : getInitAnimName());
}

BoardView::BoardView(BoardBuilding& board) : AnimationClipObjectView(board), _board(board) {}

void BoardView::tick() {
    if (!_createIsPlaying && _haveSlots != _board.haveSlots()) {
        playIdle();
    }
}

void BoardView::playIdle() {
    _createIsPlaying = false;
    _haveSlots = _board.haveSlots();
    play(_haveSlots ? "active" : getInitAnimName());
}

}  // namespace game::farm
