#pragma once

#include "match3/mechanics/camera/CameraMode.h"

namespace game::match3 {

class BossAIController;
class BossFightController;
class LevelCounter;
struct CameraRequirement;
struct CameraRequirmentCounter;

/// Goes on to the next camera when that camera's requirements are met: all of them for "AND", any for "OR". They count
/// from the moment at which the camera before it became current.
class ModeTriger : public CameraMode {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CameraItem* getStartCamera() override;
    CameraItem* findCamera() override;
    CameraItem* getNextFeasibleCamera(const CameraItem* current) override;
    /// The camera that shows the most drop arrows; of equals, the later one.
    CameraItem* getCameraNearRespawns() override;

private:
    /// After the last camera comes the first with `enclosedCircle`, else none.
    CameraItem* cameraAfter(const CameraItem* camera, bool enclosedCircle) const;
    /// Starts the counters of the camera after this one, and returns this one.
    CameraItem* makeRequirementsCopy(CameraItem* camera, bool enclosedCircle) const;
    /// On boss levels a requirement may count only while it is its turn.
    void updateActive(const CameraRequirement& requirement, CameraRequirmentCounter& counter) const;
    bool isMet(const CameraRequirement& requirement, const CameraRequirmentCounter& counter) const;
    /// Whether a stone of the active area can still serve the requirement.
    bool isFeasible(const CameraRequirement& requirement, const CameraRequirmentCounter& counter,
                    bool doCheckForComplete) const;

    LevelCounter* _counter = nullptr;
    BossAIController* _bossAIController = nullptr;
    BossFightController* _bossFightController = nullptr;
};

}  // namespace game::match3
