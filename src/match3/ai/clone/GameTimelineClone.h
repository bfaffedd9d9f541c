#pragma once

#include <utility>
#include <vector>

#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

class GameStone;

/// The clone's timeline: the screen never advances it, and it records the stone of every explosion that is queued.
class GameTimelineClone : public GameTimeline {
public:
    void addAction(const Ref<BaseAction>& action, float offset) override;
    void addJugger() override {}

    /// Ends a trial: forgets what is still queued, and returns the stones that were recorded.
    std::vector<GameStone*> resetTest();

private:
    std::vector<GameStone*> _explodedStones;
};

}  // namespace game::match3
