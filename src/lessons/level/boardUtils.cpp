#include "lessons/level/boardUtils.h"

#include <limits>

#include "board_view/hints/GravityHintLayaer.h"
#include "lessons/level/levelActions.h"
#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"

namespace game::lessons {

using match3::GameStone;
using match3::InteractiveStoneMouseEvent;
using match3::SwipeEvent;

void ActionFieldUtill::execute() {
    std::vector<player::TutorialCellData> shown;
    flow::TutorialHand hand;
    for (const player::TutorialCellData& cell : actionsData().tutorialPoints) {
        if (cell.shoved) {
            shown.push_back(cell);
        }
        if (!cell.hand.empty()) {
            hand = {cell.hand, {static_cast<float>(cell.x), static_cast<float>(cell.y)}};
        }
    }
    if (std::vector<match3::Position> unlocked = cellsToTouch(actionsData()); !unlocked.empty()) {
        lesson().setAvailableMoveStones(false, std::move(unlocked), /*showCombination=*/false);
    }
    if (!shown.empty()) {
        view().drawBlockerFromPoints(shown, hand);
    }
    callback();
}

void ActionClickUtill::execute() {
    _subscriptions.on(ed(), SwipeEvent::SWIPE_START, [this] { complete(); });
    _subscriptions.on(ed(), InteractiveStoneMouseEvent::RAW_CLICK, [this](InteractiveStoneMouseEvent& event) {
        const match3::GameCell* const cell = event.cell;
        if (cell && cell->getStone() && cell->getStone()->isMovable()) {
            complete();
        }
    });
}

void ActionClickUtill::complete() {
    _subscriptions.clear();
    lesson().closeMessageCallback();
}

void ShowSwipeUtill::execute() {
    const player::TutorialActionHelpData& swipe = *actionsData().helpData;
    const match3::GameField& field = *lesson().levelState().field();
    _stone = field.getStone(swipe.stone.x, swipe.stone.y);
    if (!_stone) {
        return;
    }
    for (const player::TutorialHelpStone& place : swipe.stones) {
        if (GameStone* const stone = field.getStone(place.x, place.y)) {
            _list.push_back(stone);
        }
    }
    get<board_view::GravityHintLayaer>()->stopTimer();
    showSwipe();

    // The listener has the highest priority, so that the demonstration stops before the board hears of the touch:
    // stopping it clears the path that is shown.
    const auto onSwipeStart = [this](SwipeEvent& event) {
        if (event.swipeStone == _stone) {
            view().hideSwipe();
        }
    };
    _subscriptions.on(ed(), SwipeEvent::SWIPE_START, onSwipeStart, std::numeric_limits<int>::max());
    // This event follows a swipe of the player's that has matched nothing.
    _subscriptions.on(ed(), match3::M3GameEvent::START_HINTS, [this] { showSwipe(); });
    // After a move the stones are no longer where the path was.
    _subscriptions.on(ed(), match3::M3GameEvent::MOVE_BEGIN, [this] { dispose(); });
}

void ShowSwipeUtill::showSwipe() const {
    std::vector<GameStone*> stones = _list;
    stones.insert(stones.begin(), _stone);
    view().showSwipe(get<board_view::SwipeAutoAnimation>(), *_stone, _list, std::move(stones));
}

}  // namespace game::lessons
