#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::match3 {

/// A chapter of the map: levels that follow each other and lie in one archive.
struct LocationData {
    LocationData() = default;
    /// From the game's configuration.
    explicit LocationData(const Value& settings);

    /// The same levels again, as another chapter and under other numbers.
    LocationData repeatedAs(int newLocation, int newLevelShift) const;

    int levelBegin() const { return firstInArchive + levelShift; }
    int levelEnd() const { return lastInArchive + levelShift; }
    bool hasLevel(int level) const { return levelBegin() <= level && level <= levelEnd(); }

    /// From 1. A bonus chapter has the number of the one it belongs to, and 1000.
    int location = 0;
    /// It is there in this version of the game.
    bool exist = false;
    bool isBonus = false;
    bool isEvent = false;
    /// The bonus chapter that belongs to this one; 0 for none.
    int numBonusLocation = 0;
    /// In the names of its archives. A chapter that repeats another has the other's.
    std::string assetId;
    /// The numbers that its levels have there, and how far their own are from those.
    int firstInArchive = 0;
    int lastInArchive = 0;
    int levelShift = 0;
};

}  // namespace game::match3
