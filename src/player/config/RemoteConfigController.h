#pragma once

#include "platform/base/Object.h"
#include "player/config/IRemoteConfigService.h"

namespace game::player {

/// Decides from the remote flags whether the player belongs to a targeted group. A flag's value names the A/B group
/// that is meant: 0 for every player, -1 for no word from the service. Each decision is made once per player and is
/// kept as an analytics flag of the user.
class RemoteConfigController : public Object {
public:
    /// Allows rewarded videos, also for payers.
    static constexpr const char* VIDEO_ADS = "video_ads";
    static constexpr const char* WILL_SPEND = "will_spend";
    /// Switches on the churn bonus.
    static constexpr const char* EASY_LEVELS = "easy_levels";

    static RemoteConfigController& getInstance();

    /// The service outlives the controller.
    explicit RemoteConfigController(IRemoteConfigService& service);

    /// Fetches the flags and then decides. To be called when the user has been loaded.
    void initialize();

    int getIntParam(std::string_view name) const;
    /// Whether the flag's present value means this player.
    bool targetsPlayer(std::string_view name) const;
    /// Overrides a flag for this run, from the developers' console, and decides again.
    void emulateRemoteFlag(const std::string& flag, int value);

    /// Makes and records the decision for one flag, unless it was made before. True only for a new decision in favour.
    bool checkRemoteParamChanged(std::string_view paramName, std::string_view analyticsFlag);

private:
    void onFetched();

    IRemoteConfigService& _service;
    IRemoteConfigService::Flags _emulatedFlags;
};

}  // namespace game::player
