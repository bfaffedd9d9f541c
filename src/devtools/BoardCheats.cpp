/*
 * Turns clicks on stones into cheat actions on the level's timeline while a modifier key is held.
 * Key events from the stage and calls through ICheatKeys both end in setKeys, which ties the click
 * listener to the running level.
 */
#include "devtools/BoardCheats.h"

#include "board_view/input/InteractiveStoneLayer.h"
#include "devtools/Command.h"
#include "display/tree/KeyboardEvent.h"
#include "display/tree/Stage.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/board/InputEvents.h"
#include "match3/timeline/CheatActions.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/context/Injector.h"
#include "screens/level/LevelState.h"

namespace game::devtools {

using display::KeyboardEvent;
using match3::InteractiveStoneMouseEvent;

void BoardCheats::construct() {
    // Both events are needed, since a key's release must end its mode.
    for (const auto& type : {KeyboardEvent::KEY_DOWN, KeyboardEvent::KEY_UP}) {
        display::Stage::globalStage->addEventListener(type, {this, &BoardCheats::onKey});
    }
}

void BoardCheats::onKey(KeyboardEvent& event) {
    setKeys({event.ctrlKey(), event.shiftKey()});
}

void BoardCheats::setKeys(Keys keys) {
    // The old listener goes first, so that repeated key events never leave two of them, nor one on
    // a level that has ended.
    _hearingClicks.release();
    const auto* const level = runningState<screens::LevelState>();
    if (!level || !level->getGameField()) {
        _keys = {};
        return;
    }
    _keys = keys;
    level->injector()->get<board_view::InteractiveStoneLayer>()->isConsoleMode = keys.ctrl || keys.shift;
    _hearingClicks = level->injector()->get<events::EventDispatcher>()->listen(InteractiveStoneMouseEvent::CLICK,
                                                                               {this, &BoardCheats::onStoneClick});
}

void BoardCheats::onStoneClick(InteractiveStoneMouseEvent& event) {
    const auto* const level = runningState<screens::LevelState>();
    match3::GameStone* const stone = event.cell->getStone();
    // Only regular stones and SUPER can be changed; empty cells are ignored.
    if (!level || !stone || !(stone->countsAs()->regular || stone->countsAs() == match3::StoneType::SUPER)) {
        return;
    }
    // Ctrl wins if both keys are held. With neither, the click does nothing here, although the
    // listener stays.
    if (_keys.ctrl) {
        level->timeline()->addAction(make<match3::ControlCheatAction>(stone), 0);
    } else if (_keys.shift) {
        level->timeline()->addAction(make<match3::ShiftCheatAction>(stone), 0);
    }
}

}  // namespace game::devtools
