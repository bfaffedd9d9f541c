#pragma once

#include "player/billing/BillingAction.h"

namespace game::player {

/// One step of a chest event: an item that the player may claim on reaching a level.
class RewardEvent : public BillingAction {
public:
    explicit RewardEvent(const Value& data) { RewardEvent::parse(data); }

    void parse(const Value& data) override {
        BillingAction::parse(data);
        if (data.isMap()) {
            _level = data["level"].asInt();
            _stage = data["stage"].asInt();
            _canClaimReward = data["canClaimReward"].asBool();
        }
    }

    int level() const { return _level; }
    int stage() const { return _stage; }
    bool canClaimReward() const { return _canClaimReward; }
    void rewardClaimed() { _canClaimReward = false; }

    /// Set by the record that owns it.
    bool isChest = false;

private:
    int _level = 0;
    int _stage = 0;
    bool _canClaimReward = false;
};

}  // namespace game::player
