#pragma once

#include "match3/goals/LevelRequirement.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// Receives the goals of a level before it begins. The game supplies a subclass.
class PerkUseHelper : public Object {
public:
    virtual void initialise() {}
    virtual void setRequirements(const LevelRequirements&) {}
};

}  // namespace game::match3
