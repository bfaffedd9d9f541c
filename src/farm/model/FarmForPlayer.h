/*
 * Lets the player code read and change the farm through the player::Farm interface, without
 * knowing the farm's own types.
 */
#pragma once

#include "player/farm/Farm.h"

namespace game::farm {

/// Answers what rewards, tasks and commands ask about the farm.
class FarmForPlayer : public player::Farm {
public:
    UserValues user() const override;
    Entity entity(std::string_view name) const override;
    bool isEffect(std::string_view name) const override;
    int inventoryCount(std::string_view name) const override;
    int effectCount(std::string_view name) const override;

    void makeChanged() override;
    // Applies the whole reply, or just its farm rewards while local farm changes await a sync.
    void updateFromResponse(Value response) override;
    void incrementSync() override;
    void decrementSync() override;
    bool isSyncRunning() const override;
};

}  // namespace game::farm
