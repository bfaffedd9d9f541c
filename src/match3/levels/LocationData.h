#pragma once

#include <string>

#include "match3/levels/Transition.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// The configuration of a location: a chapter of the map, with consecutive levels that lie in one archive.
struct LocationData {
    /// A bonus location has the number of the location that it belongs to, plus this.
    static constexpr int BONUS_OFFSET = 1000;

    LocationData() = default;
    /// From an item of "locations" in the game configuration.
    explicit LocationData(const Value& settings);

    /// A copy for the endless cycle: the same levels and art, as another location and under other level numbers.
    LocationData repeatedAs(int newLocation, int newLevelShift) const;

    int levelBegin() const { return firstInArchive + levelShift; }
    int levelEnd() const { return lastInArchive + levelShift; }
    int levelsCount() const { return lastInArchive - firstInArchive + 1; }
    bool hasLevel(int level) const { return levelBegin() <= level && level <= levelEnd(); }
    /// The location that a bonus location belongs to; 0 for other locations.
    int parentLocation() const { return isBonus ? location - BONUS_OFFSET : 0; }

    /// Counts from 1.
    int location = 0;
    /// Whether its levels and art are in this version of the game.
    bool exist = false;
    bool isBonus = false;
    bool isEvent = false;
    bool isCycled = false;
    /// The bonus location that belongs to this one; 0 for none.
    int numBonusLocation = 0;
    /// The stars that open it.
    int needStars = 0;

    /// The number in the names of its archives. A cycled copy has that of its source.
    std::string assetId;
    /// The same number with at least two digits.
    std::string name;
    /// The numbers that its levels have in the archive, and what is added to them to give their own.
    int firstInArchive = 0;
    int lastInArchive = 0;
    int levelShift = 0;

    /// JSON texts: the rewards for completing it (for player::parseRewards) and its mailbox (for player::MailBoxInfo).
    std::string rewards;
    std::string mailBox;
    /// The rewards that lie on its map, as the configuration has them. A cycled copy has none.
    Value mapRewards;
    /// Null for none.
    const Transition* transition = nullptr;
    /// Of its levels; empty for the usual music.
    std::string music;
    /// The text of the post that tells friends of its completion.
    std::string postingMessage;
    bool catShowed = false;
};

}  // namespace game::match3
