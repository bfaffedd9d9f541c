/*
 * Notes the stone of each explosion as its action is queued, not when it runs, and hands the list
 * over when the trial is reset.
 */
#include "match3/ai/clone/GameTimelineClone.h"

#include "match3/explosions/Explosion.h"
#include "match3/timeline/ExplodeAction.h"

namespace game::match3 {

void GameTimelineClone::addAction(const Ref<BaseAction>& action, float offset) {
    if (const auto* explode = dynamic_cast<const ExplodeAction*>(action.get())) {
        _explodedStones.push_back(explode->explosion()->stone());
    }
    GameTimeline::addAction(action, offset);
}

std::vector<GameStone*> GameTimelineClone::resetTest() {
    abandonCycle();
    // Leaves an empty list behind, so the next trial starts without these stones.
    return std::exchange(_explodedStones, {});
}

}  // namespace game::match3
