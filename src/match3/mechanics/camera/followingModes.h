// The camera modes that follow a piece over the board.
#pragma once

#include "match3/mechanics/camera/CameraMode.h"

namespace game::match3 {

class AbstractStonePathfinder;
class ClimbController;
class GeneratorContainer;

/// Also starts where the piece is; at the first camera when no camera shows it.
class FollowingMode : public CameraMode {
public:
    CameraItem* getStartCamera() override;
};

/// Follows the motion stone that has the fewest steps left.
class ModeMotion : public FollowingMode {
public:
    CameraItem* findCamera() override;
};

/// Follows the climber that is nearest to an exit; without one, shows where climbers appear.
class ModeClimb : public FollowingMode {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CameraItem* findCamera() override;

private:
    ClimbController* _climbController = nullptr;
};

/// Follows the rune that is nearest to an exit; without one, shows where the next rune is due.
class ModeRune : public FollowingMode {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CameraItem* findCamera() override;

private:
    /// Whether or not that camera shows the cell.
    CameraItem* getNearestCamera(int posX, int posY) const;

    AbstractStonePathfinder* _fallController = nullptr;
    GeneratorContainer* _generator = nullptr;
};

}  // namespace game::match3
