#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "match3/board/LevelCounter.h"
#include "match3/mechanics/CycleMechanics.h"

namespace game::match3 {

class Explosion;
class GameField;
class GameTimeline;
class LevelHost;

/// Updates the level's counters for explosions, and shows the points that these earn for the goals of live events.
class LevelCounterController : public Object, public IGameStartMechanics {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual void addCounterValue(Explosion* cause, std::string_view key, int value);
    virtual void decrementCounterValue(Explosion* cause, std::string_view key, int value);

    bool doExecuteGameStart() override { return true; }
    void executeGameStartMechanic() override;
    /// Shows the points that were gathered since the last call.
    virtual void showEventGoals();

private:
    struct GatheredGoal {
        std::string name;
        int multiplier;
        int count = 0;
        std::vector<const Explosion*> explosions = {};
    };

    LevelCounter* _levelCounter = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    GameField* _field = nullptr;
    LevelHost* _host = nullptr;

    std::vector<GatheredGoal> _eventGoals;
};

}  // namespace game::match3
