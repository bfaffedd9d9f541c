/*
 * Sets one permission to swap on the stones of the board, except at a list of positions, and may
 * then show the player a move as a hint. The hint reads the same list in order: first the stone to
 * move, then the others of its combination.
 */
#include "match3/timeline/SetAvailableMoveStonesAction.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void SetAvailableMoveStonesAction::execute() {
    const GameField& field = *factory->field;
    for (int x = 0; x < field.width(); ++x) {
        for (int y = 0; y < field.height(); ++y) {
            GameStone* stone = field.getStone(x, y);
            // A skipped stone keeps the permission it had; it doesn't get the opposite one.
            if (stone && std::ranges::find(_data.skipPositions, Position{x, y}) == _data.skipPositions.end()) {
                stone->allowedSwap = _data.allow;
            }
        }
    }
    if (_data.showCombination && !_data.allow && _data.skipPositions.size() >= 2) {
        showMove();
    }
}

/// Shows the move of the stone at the first position towards the second one.
void SetAvailableMoveStonesAction::showMove() const {
    std::vector<GameStone*> stones;
    for (const Position place : _data.skipPositions) {
        if (GameStone* stone = factory->field->getStone(place.x, place.y)) {
            stones.push_back(stone);
        }
    }
    // Positions without a stone were left out, so stones[1] may not exist.
    if (stones.size() < 2) {
        return;
    }
    GameStone* moved = stones.front();
    // This has to come before the erase, which shifts the list by one.
    const Direction* direction =
        Direction::getDirection(stones[1]->posX() - moved->posX(), stones[1]->posY() - moved->posY());
    stones.erase(stones.begin());
    factory->timeline->show(
        HintShowCombinationAction{factory->field->arena().create<Combination>(moved, direction, stones)});
}

}  // namespace game::match3
