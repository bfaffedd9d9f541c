#pragma once

#include "match3/replay/ReplayRecorder.h"
#include "match3/statistics/ILevelAnalytics.h"

namespace game::player {

/// Connects the analytics to the events of the application and of each level: the code where something happens raises
/// an event, and a command that is mapped here reports it.
class M3AnalyticsExtension : public Object, public match3::ILevelAnalytics, public match3::IReplayKeeper {
public:
    // Events on the application's shared dispatcher; BillingApi has the others.
    static constexpr const char* SCENARIO_LOADED = "scenarioLoaded";  ///< the handshake is complete
    static constexpr const char* MAP_FPS = "mapFps";                  ///< with the level for which the map is left

    /// Maps the application's commands.
    void construct() override;
    void mapLevelCommands(context::Injector& level) override;
    void sendReplayForSessionEnd(const std::string& replay) override;
};

}  // namespace game::player
