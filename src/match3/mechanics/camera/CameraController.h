// Moves the camera over a board that is too large to be seen whole.
#pragma once

#include <span>
#include <vector>

#include "match3/board/CameraItem.h"
#include "match3/generation/Area.h"
#include "match3/mechanics/CycleMechanics.h"
#include "match3/mechanics/camera/CameraMode.h"
#include "platform/context/Injector.h"

namespace game::match3 {

class CategoryLevels;
class CycleEndController;
class GameTimeline;
class HintsManager;
class LevelCounter;
struct FieldBuilderDO;

/// Only what the view shows is played. The level lists its stops; its CameraMode chooses the next one. The view moves
/// at the end of a cycle, and what is ready to match at the new place explodes then.
///
/// Most boards are seen whole: they have no cameras, and nothing happens here.
class CameraController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call once the board has its size.
    virtual void selectStartCamera();

    /// Called in each frame on boards with several cameras. As soon as the camera must move on, the player has to wait.
    void execute();
    /// Forces one check even though nothing exploded.
    void permitExecute() { _permitExecute = true; }
    bool isNeedSwitchToNextCamera();
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

    bool hasAnyCamera() const { return camerasCount() > 0; }
    std::span<CameraItem> cameras() const;
    int camerasCount() const;
    /// Null for an invalid index.
    CameraItem* getCamera(int index) const;
    /// Null on boards without cameras.
    CameraItem* getCurrentCamera() const { return _currentCamera; }
    /// 0 on boards without cameras.
    int getCurrentCameraIndex() const;
    /// Null at the first camera.
    CameraItem* getPreviousCamera() const { return getCamera(getCurrentCameraIndex() - 1); }
    /// The cameras after the current one.
    std::span<CameraItem> getNextCameras() const;
    int getMovesCountSinceCurrentCameraWasSet() const;

    /// The area visible from a camera in that cell. It may reach beyond the board.
    Area createCameraArea(int posX, int posY) const;
    bool checkInsideCamera(int posX, int posY, const CameraItem& camera) const {
        return createCameraArea(camera.posX, camera.posY).contains(posX, posY);
    }
    /// The camera that shows the cell best; null if none shows it.
    CameraItem* findNearestCamera(int posX, int posY) const;
    bool inCurrentCamera(int posX, int posY) const;

    /// Whether the level begins with a flight over its cameras.
    bool needLevelPreview() const;
    /// The cameras of that flight. A camera that the level repeats is shown once.
    const std::vector<CameraItem*>& getPreviewCamerasList();

    /// The camera is about to move on.
    bool cameraBeChenged = false;

private:
    void setCurrentCamera(CameraItem* camera);
    void skipFinishedCameras(CameraItem* from);
    bool destroyAllBlockers();
    int getPreviewCameraNextIndex(int index) const;

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    CycleEndController* _cycleEndController = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    CategoryLevels* _statistics = nullptr;
    HintsManager* _hintsManager = nullptr;
    context::Injector* _injector = nullptr;
    LevelCounter* _counter = nullptr;

    Ref<CameraMode> _mode;
    CameraItem* _currentCamera = nullptr;
    /// The next camera, waiting until the blockers at the old position are gone.
    CameraItem* _nextCamera = nullptr;
    int _hitsOnBlockers = 0;
    /// The number of the cycle in which skipping cameras has led back round: the view stays until that cycle is over.
    int _restingInCycle = -1;
    /// The default camera for a level that has none.
    CameraItem _cornerCamera;
    std::vector<CameraItem*> _previewCamerasList;
    int _moveCountAtCameraChanged = 0;
    bool _executeCycleEnd = false;
    bool _permitExecute = false;
};

}  // namespace game::match3
