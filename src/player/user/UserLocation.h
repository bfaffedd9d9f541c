#pragma once

#include <string>

#include "match3/levels/LocationData.h"
#include "platform/base/Value.h"

namespace game::player {

/// The player's progress in one location of the map.
struct UserLocation {
    explicit UserLocation(const Value& data) { parse(data); }

    /// Reads the whole record and looks up the location's configuration.
    void parse(const Value& data);

    void setShowed() { locationShowed = true; }
    const std::string& postingMessage() const { return locationData->postingMessage; }

    int location = 0;
    bool opened = false;
    bool isCompleted = false;
    int reqLevel = 0;
    int medal = 0;
    /// Whether the location was presented to the player.
    bool locationShowed = false;
    /// The date on which the location was opened, as "2021-03-05".
    std::string added;
    /// Whether the reward of the location's mailbox was taken.
    bool mailboxRewarded = false;
    /// Never null: an empty one where the configuration has no such location.
    Ref<const match3::LocationData> locationData;
};

}  // namespace game::player
