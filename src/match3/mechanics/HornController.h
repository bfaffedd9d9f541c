#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/SeenBeforeCameraMove.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Exploder;
class GameField;
class GameTimeline;
class StoneCounter;
struct FieldBuilderDO;

/// Horns blow away the bonuses that the player leaves standing for too many moves, the strongest first. Such a bonus
/// doesn't go off.
class HornController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Checks whether there are horns. Without `force` it only does so on a board that had some.
    void updateHornCount(bool force);

    void cameraIsChanging() override;
    void cameraWasChanged() override {}

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    bool createHornExplosions();
    bool blow(GameStone* horn, std::vector<GameStone*>& bonuses);
    void blowAway(GameStone* horn, GameStone* bonus);

    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    Exploder* _exploder = nullptr;
    GameTimeline* _timeline = nullptr;
    StoneCounter* _stoneCounter = nullptr;

    SeenBeforeCameraMove _seenHorns;
    SeenBeforeCameraMove _seenBonuses;
};

}  // namespace game::match3
