#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

class RewardData;

/// What rewards and tasks need to know about the farm, which lies above this module. The farm puts its own subclass
/// into the application's context; this base answers for a player without a farm.
class Farm : public Object {
public:
    struct UserValues {
        int level = 0;
        int xp = 0;
        /// The experience of the next level's record, or of the highest; nothing when the farm has no levels.
        std::optional<int> nextLevelXp;
        int farmMoney = 0;
        int farmStars = 0;  ///< with the locked ones
        int inventorySize = 0;
        int totalPlacesTaken = 0;
    };

    /// A building, resource, lootbox or other record of the farm's configuration.
    struct Entity {
        std::string type;  ///< empty where the farm has no record of the name
        bool isUnique = false;
        const RewardData* reward = nullptr;
    };

    static Farm& getInstance();

    /// Whether a task's goal with this event counts production.
    static bool isFactoryEvent(std::string_view event);

    virtual UserValues user() const { return {}; }
    virtual Entity entity(std::string_view /*name*/) const { return {}; }
    virtual bool isEffect(std::string_view /*name*/) const { return false; }
    virtual int inventoryCount(std::string_view /*name*/) const { return 0; }
    virtual int effectCount(std::string_view /*name*/) const { return 0; }

    /// Has the next flush save the farm, in whose record the tasks are kept.
    virtual void makeChanged() {}
    /// Merges what a payment or a video has changed on the farm into the offline store. While the device has changes
    /// that the server lacks, only what was granted is taken, and the response gets the device's values.
    virtual void updateFromResponse(Value /*response*/) {}

    /// Count the commands that were answered on the device and wait for the server's reply.
    virtual void incrementSync() {}
    virtual void decrementSync() {}
    /// Whether an upload of the farm waits for its confirmation.
    virtual bool isSyncRunning() const { return false; }
};

}  // namespace game::player
