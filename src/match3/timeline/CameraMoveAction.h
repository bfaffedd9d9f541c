#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Shows how the view moves on over a large board. On the board it stands at its new place already.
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
