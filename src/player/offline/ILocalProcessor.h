#pragma once

#include <vector>

#include "platform/base/Value.h"

namespace game::player {

struct RewardResult;

/// Owns one part of the offline player record: keeps it in step with replies, and writes it to the store. A processor
/// overrides the operations that concern its part.
class ILocalProcessor {
public:
    virtual ~ILocalProcessor() = default;

    /// Takes its part of a whole user record as its state.
    virtual void loadFromResponse(Value& /*data*/) {}
    /// Merges the "response" of a reply; isLocal: the reply was made on the device.
    virtual void updateFromResponse(Value& /*response*/, bool /*isLocal*/) {}
    /// Adds its separately stored part to the user record that was read from the store.
    virtual void updateSavedUser(Value& /*userData*/) {}
    /// Writes its part if that has changed, or in any case when asked to.
    virtual void processorFlush(bool /*immidiately*/) {}
    /// Reduces its part of a stored record to what still has to reach the server.
    virtual void addDataForSync(Value& /*response*/) {}
    virtual void applyRewardsDrop(const std::vector<RewardResult>& /*rewardDrop*/) {}
    /// Puts its current values into a local answer.
    virtual void addCommonDataToEmulatedResponse(Value& /*response*/) {}
    /// The store was emptied: forgets what would otherwise outlast the next loadFromResponse().
    virtual void reset() {}
};

}  // namespace game::player
