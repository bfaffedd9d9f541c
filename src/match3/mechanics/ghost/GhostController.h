#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BossFightController;
class CameraController;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class MotionController;
class RandomGenerator;
class StoneType;
struct CameraItem;
struct FieldBuilderDO;

/// Keeps a set number of ghosts on the visible spawn cells, up to a cap for the whole level, and moves them to other
/// spawn cells after each period of moves. Hits on ghosts are the Exploder's business.
class GhostController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Heard on the level's dispatcher: a chest is about to drop a ghost.
    static constexpr const char* CHEST_SPAWNING_GHOST = "chestSpawningGhost";

    /// Adds or removes ghosts until the start board has as many as the level asks for.
    void startLevelPlaceGhosts();
    /// Turns the stone at the position into a ghost of level 1, and returns it.
    GameStone* spawnGhostAt(int posX, int posY);
    /// False while ghosts are a goal: a destroyed one flies to the panel then.
    bool isDeathAnimationEnabled() const;

    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    void cameraIsChanging() override { _cameraIsChanging = true; }
    void cameraWasChanged() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Cells = std::vector<GameCell*>;
    using Stones = std::vector<GameStone*>;

    void initialise();
    void destroy();
    void onChestSpawningGhost(events::Event& event);

    void getSettingsFromCurrentCamera();
    void removeSurplus(const Stones& ghosts);
    GameStone* replaceStone(int posX, int posY, const StoneType* kind);

    Stones ghostsOnField() const;
    Stones ghostsOutOfSight(const CameraItem& camera) const;
    int getFutureCamerasGhostsCount() const;
    int movesMade() const;
    bool isNewGhostAllowed(int onFieldCount) const;
    bool isRelocationDue() const;

    Cells allowedCells(bool excludeCellsWithGhosts) const;
    Cells sortGhostCellsWithPriorities(Cells cells) const;
    /// Returns how many ghosts went.
    int relocateGhostsHideOld();
    bool relocateGhostsShowNew(const Cells& cells, int maximumGhostsToAdd, float spawnDelay);
    void relocateGhostsAfterCameraMoved();

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    CameraController* _cameraController = nullptr;
    MotionController* _motionController = nullptr;
    BossFightController* _bossFight = nullptr;
    RandomGenerator* _random = nullptr;
    LevelCounter* _counter = nullptr;

    // The level's settings, or those of the current camera.
    int _settingOnFieldCount = 0;
    int _settingPeriod = 0;

    bool _hasSpawnCells = false;
    /// Ghosts that wait where the camera has yet to go; they count against the level's cap.
    int _ghostsOnNextCamerasCount = 0;
    int _periodStartUserMoves = 0;
    bool _needUpdateAfterCameraMove = false;
    bool _cameraIsChanging = false;
    /// Ghosts don't hide while the player is already making the next move.
    bool _canRelocateGhosts = false;
};

}  // namespace game::match3
