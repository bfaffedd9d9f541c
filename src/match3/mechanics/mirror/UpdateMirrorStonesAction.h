/*
 * Declares a timeline action that updates the mirrors when it executes.
 */
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class UpdateMirrorStonesAction : public BaseAction {
public:
    void execute() override;
};

}  // namespace game::match3
