#pragma once

#include "platform/base/Delegate.h"
#include "platform/base/Log.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// What a level needs from the game around it.
class LevelHost : public Object {
public:
    using Answer = Delegate<void(const Value& data)>;

    /// Tells the server how the level ended. The player waits until it has answered, which is in a later frame; data
    /// without a "response" stands for an answer that never came.
    virtual void endLevel(const Value& /*result*/, const Answer& /*answer*/) { notBuiltYet("level.end"); }
    /// A start booster was put on the board in this attempt; the reminder of start boosters asks for that.
    virtual void startBoosterPlaced(std::string_view /*name*/) {
        notBuiltYet("the attempt in which a start booster was last used");
    }
    /// Applies the server's result for the level to the player.
    virtual void updateLevel(const Value& /*ended*/, std::string_view /*result*/) {}
};

}  // namespace game::match3
