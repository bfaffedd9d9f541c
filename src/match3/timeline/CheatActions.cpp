/*
 * Moves a stone on to the next entry of a list, then records the change for the replay and
 * refreshes the picture. The recorder is handed the stone itself, so it must be called after the
 * setter.
 */
#include "match3/timeline/CheatActions.h"

#include <algorithm>
#include <span>

#include "match3/board/GameStone.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

/// The next item of the list; the first one after the last, or if the item isn't in the list.
template <class T>
const T* nextOf(std::span<const T* const> list, const T* item) {
    // In the list A, B, C, the item A gives B, while C and an unlisted item both give A. The list
    // must not be empty, because front() needs an element.
    const auto found = std::ranges::find(list, item);
    return found == list.end() || found + 1 == list.end() ? list.front() : *(found + 1);
}

}  // namespace

void ControlCheatAction::execute() {
    using E = StoneEffect;
    static const E* const effects[] = {E::NONE,     E::SUPER,      E::ICE_CREAM, E::SQUARE,  E::BOMB,
                                       E::VERTICAL, E::HORIZONTAL, E::ENERGY,    E::DIAGONAL};
    // DIAGONAL wraps round to NONE, and so does an effect outside the list, such as SQUARE_BOMB.
    _stone->setEffect(nextOf<E>(effects, _stone->effect()));
    factory->replayRecorder->controlCheat(*_stone);
    factory->timeline->show(UpdateStonesAction{{_stone}});
}

void ShiftCheatAction::execute() {
    _stone->setStoneType(nextOf<StoneType>(StoneType::regularsTypes(), _stone->ownKind()));
    factory->replayRecorder->shiftCheat(*_stone);
    factory->timeline->show(UpdateStonesAction{{_stone}});
}

}  // namespace game::match3
