#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossFightController;
class EffectsConfiguration;
class GameCell;
class GameField;
class GameTimeline;
class LevelCounter;

/// Ink that lies undisturbed for four moves climbs from its cell onto the stone, as an ink element, which gets a second
/// layer after three more. Keeps the counter KEY at the number of inked cells plus stones under ink.
class InkController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    static constexpr const char* KEY = "ink_element";

    /// At the start of a level: ink under a cover begins to count from 0.
    virtual void updateInkCounter();
    /// Updates the number of ink elements. The first count of a level, `onInitialise`, does no damage to a boss.
    void updateInkElementsCount(bool onInitialise);
    /// Adds newly inked cells to the counter.
    void addInkCount(int count);

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    std::vector<GameCell*> growingCells() const;
    std::vector<GameCell*> fillInkElements();

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    EffectsConfiguration* _effects = nullptr;
    LevelCounter* _counter = nullptr;
    BossFightController* _bossFightController = nullptr;
};

}  // namespace game::match3
