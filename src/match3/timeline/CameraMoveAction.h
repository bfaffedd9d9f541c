#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Shows the camera's move over a large board. For the rules, the camera is already at its new position.
class CameraMoveAction : public BaseAction {
public:
    void execute() override;
};

/// The flowers of the new place unfold, and its ready matches explode.
class ExplodeAfterCameraAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
