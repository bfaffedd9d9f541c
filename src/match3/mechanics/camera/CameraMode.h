#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class CameraController;
class GameField;
class LevelCompleteController;
struct CameraItem;

/// The strategy that chooses the next camera stop on a large board. Each board has its own.
class CameraMode : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual CameraItem* getStartCamera() = 0;
    /// The stop where the camera should be now; null to stay. The search may move the camera temporarily.
    virtual CameraItem* findCamera() = 0;
    /// The next stop where there is something to do, when there is nothing at this one; null to stay.
    virtual CameraItem* getNextFeasibleCamera(const CameraItem* /*current*/) { return nullptr; }
    /// Where to stay when there is nothing to do anywhere; null for any.
    virtual CameraItem* getCameraNearRespawns() { return nullptr; }

protected:
    GameField* _gameField = nullptr;
    CameraController* _cameraController = nullptr;
    LevelCompleteController* _lCController = nullptr;
};

/// Moves on when no goal is visible any more.
class ModeDefault : public CameraMode {
public:
    CameraItem* getStartCamera() override;
    CameraItem* findCamera() override;
};

}  // namespace game::match3
