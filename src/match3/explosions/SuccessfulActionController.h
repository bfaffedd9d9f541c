#pragma once

#include "match3/goals/LevelRequirement.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// Knows whether the last move achieved anything.
class SuccessfulActionController : public Object {
public:
    virtual void setRequirements(const LevelRequirements&) {}
    virtual void startMove() {}
    virtual void endMove() {}
    virtual bool success() const { return false; }
};

}  // namespace game::match3
