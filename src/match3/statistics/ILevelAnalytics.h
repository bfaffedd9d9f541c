#pragma once

#include "platform/context/Injector.h"

namespace game::match3 {

/// The analytics of the game around a level. The board only raises events and counts in CategoryLevels; where the
/// application has mapped one of these, its commands turn the events into reports.
class ILevelAnalytics {
public:
    virtual ~ILevelAnalytics() = default;

    /// Called while the level's context is built, before its board exists.
    virtual void mapLevelCommands(context::Injector& level) = 0;
};

}  // namespace game::match3
