#pragma once

#include <span>
#include <string>
#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/activation/Carrier.h"
#include "platform/base/quickSort.h"
#include "platform/context/Injector.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class AbstractStonePathfinder;
class GameField;
class GameTimeline;
class LevelCounter;
class TriggerEvent;

/// The base of the conveyor and platform mechanics. It passes triggers and explosions on to their carriers, and locks
/// the board from the moment when it is known that one will move at the end of the cycle.
class CarrierController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Called for every stone that is hit, after PlatformTrigerStonesController has seen it.
    void update(Explosion* explosion);
    /// Starts all periods again.
    void cameraWasChanged() override;

    std::span<Carrier* const> carriers() const { return _carriers; }

protected:
    explicit CarrierController(std::string lockFlag) : _lockFlag(std::move(lockFlag)) {}

    /// Sorts them by id, and turns the mechanic on if there are any.
    template <class Kind>
    void setCarriers(std::vector<Kind*>& carriers);
    void lockBoard();
    bool inActiveArea(const GameCell* cell) const;

    context::Injector* _injector = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    LevelCounter* _counter = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;

private:
    void initialise();
    void onTrigger(TriggerEvent& event);

    events::EventDispatcher* _ed = nullptr;
    std::string _lockFlag;
    std::vector<Carrier*> _carriers;
};

template <class Kind>
void CarrierController::setCarriers(std::vector<Kind*>& carriers) {
    quickSort(carriers, [](const Kind* a, const Kind* b) { return (a->id > b->id) - (a->id < b->id); });
    _carriers.assign(carriers.begin(), carriers.end());
    _canExecute = !carriers.empty();
}

}  // namespace game::match3
