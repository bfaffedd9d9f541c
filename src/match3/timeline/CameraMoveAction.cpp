/*
 * Starts the camera's move, and queues both its end and the follow-up action for 1.5 seconds
 * later. The follow-up looks for matches in the field and explodes them, if there are any.
 */
#include "match3/timeline/CameraMoveAction.h"

#include "match3/board/GameField.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void CameraMoveAction::execute() {
    constexpr float MOVE_TIME = 1.5f;
    factory->timeline->show(CameraMoveStartAction{MOVE_TIME});
    factory->timeline->show(CameraMoveEndAction{}, MOVE_TIME);
    factory->timeline->addAction(make<ExplodeAfterCameraAction>(), MOVE_TIME);
}

void ExplodeAfterCameraAction::execute() {
    // The flowers come first, so that the search sees the field as they leave it.
    factory->flowerController->updateCrateFlowers();
    const std::vector<Combination*> matches = BoardShuffle::getAllCombinations(*factory->field, false);
    if (!matches.empty()) {
        factory->timeline->addAction(make<ExplodeCombinationsAction>(matches, true), 0);
    }
}

}  // namespace game::match3
