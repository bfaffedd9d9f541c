// Leads the view over a board that is not seen whole.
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
struct FieldBuilderDO;

/// Only what the view shows is played. The level lists its stops; where to go next is its CameraMode's to say. The view
/// moves at the end of a cycle, and what is ready to match at the new place explodes then.
///
/// Most boards are seen whole: they have no cameras, and nothing happens here.
class CameraController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// When the board has its size.
    virtual void selectStartCamera();

    /// In each frame, on boards with several cameras: when the view must go on, the player waits from that moment.
    void execute();
    /// Looks once although nothing exploded.
    void permitExecute() { _permitExecute = true; }
    bool isNeedSwitchToNextCamera();
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

    bool hasAnyCamera() const { return camerasCount() > 0; }
    std::span<CameraItem> cameras() const;
    int camerasCount() const;
    /// Null for an index that isn't there.
    CameraItem* getCamera(int index) const;
    /// Null on boards without cameras.
    CameraItem* getCurrentCamera() const { return _currentCamera; }
    /// 0 on boards without cameras.
    int getCurrentCameraIndex() const;
    /// Null for the first.
    CameraItem* getPreviousCamera() const { return getCamera(getCurrentCameraIndex() - 1); }
    /// Those that follow.
    std::span<CameraItem> getNextCameras() const;
    int getMovesCountSinceCurrentCameraWasSet() const;

    /// What is seen from a camera in that cell. It may reach beyond the board.
    Area createCameraArea(int posX, int posY) const;
    bool checkInsideCamera(int posX, int posY, const CameraItem& camera) const {
        return createCameraArea(camera.posX, camera.posY).contains(posX, posY);
    }
    /// The one from which the cell is seen best; null where it isn't seen from any.
    CameraItem* findNearestCamera(int posX, int posY) const;
    bool inCurrentCamera(int posX, int posY) const;

    /// Whether the level begins with a flight over its cameras.
    bool needLevelPreview() const;
    /// Those of that flight. What a level repeats is shown once.
    const std::vector<CameraItem*>& getPreviewCamerasList();

    /// It is about to move on.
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

    Ref<CameraMode> _mode;
    CameraItem* _currentCamera = nullptr;
    /// Chosen, but the blockers of the old place must go first.
    CameraItem* _nextCamera = nullptr;
    int _hitsOnBlockers = 0;
    /// The number of the cycle in which skipping cameras has led back round: the view stays until that cycle is over.
    int _restingInCycle = -1;
    /// Stands in where the level has no cameras.
    CameraItem _cornerCamera;
    std::vector<CameraItem*> _previewCamerasList;
    int _moveCountAtCameraChanged = 0;
    bool _executeCycleEnd = false;
    bool _permitExecute = false;
};

}  // namespace game::match3
