#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Knows how a level stands.
class LevelCompleteController : public Object {
public:
    /// 0 while it goes on, 1 won, -1 lost, -2 without a move, -3 won by the boss, 3 waiting for a chest.
    virtual int getStatus() const { return 0; }
    virtual void resetCheckers() {}
};

}  // namespace game::match3
