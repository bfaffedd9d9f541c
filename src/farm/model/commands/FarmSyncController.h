#pragma once

#include "platform/events/EventDispatcher.h"
#include "player/offline/ILocalProcessor.h"

namespace game::farm {

/// Uploads the farm's waiting changes on whatever screen the player is: after the start, when the connection is back,
/// and after an upload during which there were more. So no command reaches a farm on the server that is out of date.
/// It leaves a conflict to the farm's screen.
class FarmSyncController : public events::EventDispatcher, public player::ILocalProcessor {
public:
    /// The server has a different farm, and has not taken an upload. The event's data is the reply.
    static constexpr const char* CONFLICT = "farmSyncConflict";

    static FarmSyncController& instance();

    void construct() override;

    /// Does nothing while the game is offline.
    void syncIfNeeded();
    /// To be called when the server has confirmed an upload.
    void onSynced();

    /// A command that an upload holds back may pay coins or grant boosters. These go up at once with "user.sync", or
    /// the reply to the next command would put the server's old amounts back.
    void applyRewardsDrop(const std::vector<player::RewardResult>& rewardDrop) override;

private:
    void syncUser();
    void onFarmSynced(const Value& reply);
    void onConnected(events::Event& event);
};

}  // namespace game::farm
