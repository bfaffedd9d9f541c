#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// One game's share of the game configuration.
class IGameConfigModule {
public:
    virtual ~IGameConfigModule() = default;

    /// Is given the whole configuration, again each time that one arrives.
    virtual void parse(const Value& data) = 0;
};

}  // namespace game::player
