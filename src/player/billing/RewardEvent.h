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
    /// The server says so with its next reply; the chest of a level that was won offline is the player's at once.
    bool canClaimReward() const;
    void rewardClaimed() { _isClaimed = true; }

    /// Set by the record that owns it.
    bool isChest = false;
    /// The map has offered it to the player.
    bool wasOffered = false;

private:
    int _level = 0;
    int _stage = 0;
    bool _canClaimReward = false;
    bool _isClaimed = false;
};

}  // namespace game::player
