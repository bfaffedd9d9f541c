#pragma once

#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class Explosion;
class GameField;
class GameStone;
class GameTimeline;

/// Buttons and levers. The level of such a stone is the number of stones that must still explode beside it. At 0 it
/// fires a TriggerEvent, which sets off the platforms and conveyors with its id. A button is gone then; a lever asks
/// for the next kind of its list from the end of the cycle on, until it has fired as often as it may.
class PlatformTrigerStonesController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setupSource();
    /// Called for every stone that is hit.
    void update(Explosion* explosion);
    /// Those that are still in play.
    const std::vector<GameStone*>& stones() const { return _stones; }

    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return !_stones.empty(); }
    CycleEndMechanicResult executeCycleEndMechanic() override;

private:
    static void changeActiveType(GameStone& stone);

    GameField* _field = nullptr;
    events::EventDispatcher* _ed = nullptr;
    GameTimeline* _timeline = nullptr;

    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
