#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Finds the moves of a boss who plays.
class BossAIHintManager : public Object {
public:
    /// The boss rates moves so many percent higher.
    virtual void updateEase(int /*aiMultiplier*/) {}
};

}  // namespace game::match3
