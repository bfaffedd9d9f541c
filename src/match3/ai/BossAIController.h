#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Plays the moves of a boss.
class BossAIController : public Object {
public:
    virtual void update() {}
    /// Null on levels without one.
    virtual const Object* boss() const { return nullptr; }
};

}  // namespace game::match3
