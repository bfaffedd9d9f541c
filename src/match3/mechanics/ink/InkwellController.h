#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/SeenBeforeCameraMove.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Explosion;
class GameField;
class GameTimeline;
class InkController;
class MotionController;
class RandomGenerator;
struct FieldBuilderDO;

/// Every few moves each inkwell pours ink on some cells, first under the stones that matter most to the player. A
/// destroyed inkwell leaves ink on its own cell.
class InkwellController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Called for each stone that was hit.
    void updateInk(Explosion* explosion);
    /// Checks whether there are inkwells. Without `force` it only does so on a board that had some.
    void updateInkwellCount(bool force);

    void cameraIsChanging() override;
    void cameraWasChanged() override {}

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Stones = std::vector<GameStone*>;

    bool spawnInk();
    Stones advanceInkwells();
    Stones chooseTargets(size_t maxCount) const;
    bool availableCheck(GameCell* cell, const GameStone* stone) const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    InkController* _inkController = nullptr;
    MotionController* _motionController = nullptr;
    RandomGenerator* _random = nullptr;

    SeenBeforeCameraMove _seenTargets;
    SeenBeforeCameraMove _seenInkwells;
};

}  // namespace game::match3
