#pragma once

#include <string_view>

#include "match3/board/LevelCounter.h"
#include "match3/mechanics/CycleMechanics.h"

namespace game::match3 {

class Explosion;

/// Updates the level's counters for explosions. The game's own subclass also counts the goals of live events.
class LevelCounterController : public Object, public IGameStartMechanics {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual void addCounterValue(Explosion* cause, std::string_view key, int value);
    virtual void decrementCounterValue(Explosion* cause, std::string_view key, int value);

    bool doExecuteGameStart() override { return true; }
    void executeGameStartMechanic() override { startLevel(); }
    virtual void startLevel() {}
    /// Called after explosions that earned points.
    virtual void showEventGoals() {}

private:
    LevelCounter* _levelCounter = nullptr;
};

}  // namespace game::match3
