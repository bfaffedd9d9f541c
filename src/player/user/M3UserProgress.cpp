// The part of M3User that keeps and searches the records of levels and locations.
#include <fmt/format.h>

#include <algorithm>

#include "match3/board/QuestEvent.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/checkedEntries.h"
#include "player/user/M3User.h"

namespace game::player {

using match3::LocationData;
using match3::LocationManager;

// One reply can name the same level or location under several entries. They are applied one after
// another to the same record, so what a later entry sets replaces what an earlier one set. Entries
// that are missing do nothing, because the methods called here ignore anything but a map.
void M3User::updateProgress(const Value& response) {
    for (const char* key : {"rewardLocation", "rewardBonusLocation"}) {
        const Value& opened = mapEntry(response, key);
        addLocation(opened["location"]);
        updateLevel(opened["level"]);
    }
    updateLevel(mapEntry(response, "ended"));
    updateLevel(mapEntry(response, "openedLv"));
    addLocation(response["location"]);
    parseLocation(listEntry(response, "locations"));
    parseLevels(listEntry(response, "levels"));
    parseLevels(listEntry(response, "changedLv"));
}

// Levels.

Ref<UserLevel> M3User::findLevel(int level) const {
    const auto found = _levels.find(level);
    return found == _levels.end() ? nullptr : found->second;
}

Ref<UserLevel> M3User::updateLevel(const Value& ended) {
    return storeLevel(ended, false);
}

void M3User::parseLevels(const Value& list) {
    for (const Value& level : list.items()) {
        storeLevel(level, true);
    }
}

// The one place where level records are created or changed. A known level is parsed in place, so a
// Ref that a caller holds sees the new values. Silent only leaves out the log line, for whole
// lists; a new level raises its event either way.
Ref<UserLevel> M3User::storeLevel(const Value& data, bool silent) {
    if (!data.isMap()) {
        return nullptr;
    }
    const int number = data["level"].asInt();
    Ref<UserLevel> record = findLevel(number);
    if (!silent) {
        Cc::logch("User", fmt::format("{} level {}", record ? "update" : "add", number));
    }
    if (record) {
        record->parse(data);
        return record;
    }
    // The record is in the map before the event goes out, so a listener that calls findLevel()
    // finds it.
    record = _levels[number] = std::make_shared<UserLevel>(data);
    M3Repository::getInstance().dispatchEvent(match3::QuestEvent(match3::QuestEvent::OPEN_LEVEL));
    return record;
}

// The loop stops short of levelEnd(), which is the number of the last level itself and is returned
// whether that level is won or not. With levels 21 to 40, wins in 21 to 25 give 26; wins in 21 to
// 39 give 40, and so do wins in all.
int M3User::findLastLevelOnLocation(int location) const {
    const LocationManager::Location data = LocationManager::getInstance().getLocationById(location);
    for (int level = data->levelBegin(); level < data->levelEnd(); ++level) {
        if (!isCompleteConcreteLevel(level)) {
            return level;
        }
    }
    return data->levelEnd();
}

// The last level needs its own check, as findLastLevelOnLocation() gives the same number before
// and after it is won. With levels 21 to 40 and 26 the first unwon, the result is 26 - 21 = 5.
// Wins after a gap aren't counted, but a won last level counts as the whole location.
int M3User::getCompletedLevelsNum(int location) const {
    const LocationManager::Location data = LocationManager::getInstance().getLocationById(location);
    return isCompleteConcreteLevel(data->levelEnd()) ? data->levelsCount()
                                                     : findLastLevelOnLocation(location) - data->levelBegin();
}

// A level without a record counts as not won.
bool M3User::isCompleteConcreteLevel(int level) const {
    const Ref<UserLevel> record = findLevel(level);
    return record && record->completed();
}

bool M3User::isCompleteEndLevelOnLocation(int location) const {
    return isCompleteConcreteLevel(LocationManager::getInstance().getLocationById(location)->levelEnd());
}

int M3User::getLevelStar(int level) const {
    const Ref<UserLevel> record = findLevel(level);
    return record ? record->star : 0;
}

int M3User::starsCount() const {
    int stars = 0;
    for (const auto& [number, level] : _levels) {
        stars = clampedSum(stars, level->star);
    }
    return stars;
}

int M3User::getCurrentStarsByLocation(const LocationData& location) const {
    // Negative stars count as 0 here, whereas starsCount() adds the stored values as they are.
    return LocationManager::getCurrentStarsByLocation(location,
                                                      [this](int level) { return std::max(getLevelStar(level), 0); });
}

// Summed in 64 bits, so that many large scores don't overflow an int. Scores of 100, 0 and 201
// give 301 / 2 = 150: the 0 isn't counted and the fraction is dropped.
int M3User::avgScore() const {
    int64_t sum = 0;
    int count = 0;
    for (const auto& [number, level] : _levels) {
        if (level->scores >= 1) {
            sum += level->scores;
            ++count;
        }
    }
    return count == 0 ? 0 : static_cast<int>(sum / count);
}

// Locations.

Ref<UserLocation> M3User::findLocation(int location) const {
    const auto found = std::ranges::find(_locations, location, &UserLocation::location);
    return found == _locations.end() ? nullptr : *found;
}

// New records go to the end and known ones keep their place. The searches for bonus locations
// depend on that order. Unlike a new level, a new location raises no event.
Ref<UserLocation> M3User::addLocation(const Value& openedLocation) {
    if (!openedLocation.isMap()) {
        return nullptr;
    }
    if (const Ref<UserLocation> record = findLocation(openedLocation["location"].asInt())) {
        record->parse(openedLocation);
        return record;
    }
    return _locations.emplace_back(std::make_shared<UserLocation>(openedLocation));
}

void M3User::parseLocation(const Value& list) {
    for (const Value& location : list.items()) {
        addLocation(location);
    }
}

// Takes the highest number, not the last record, as the records are in order of arrival. If 1, 2
// and 3 are open and 3 doesn't exist, the result is 2, or 3 with allowNonExists.
int M3User::findLastOpenedLocation(bool isBonus, bool allowNonExists) const {
    int last = 0;
    for (const Ref<UserLocation>& record : _locations) {
        const LocationData& data = *record->locationData;
        if (data.isBonus == isBonus && !data.isEvent && (data.exist || allowNonExists)) {
            last = std::max(last, record->location);
        }
    }
    return last;
}

int M3User::findFistOpenedBonusLocation() const {
    for (const Ref<UserLocation>& record : _locations) {
        if (record->locationData->isBonus && !isCompleteEndLevelOnLocation(record->location)) {
            return record->locationData->parentLocation();
        }
    }
    return 0;
}

int M3User::findBonusLocationWhichHaveMaxWinLevels() const {
    int chosen = 0;
    int mostWins = 0;
    for (const Ref<UserLocation>& record : _locations) {
        const LocationData& data = *record->locationData;
        if (!data.isBonus) {
            continue;
        }
        int wins = 0;
        // Includes levelEnd(), so that a location with only its last level unwon still counts as
        // unfinished.
        for (int level = data.levelBegin(); level <= data.levelEnd(); ++level) {
            wins += isCompleteConcreteLevel(level) ? 1 : 0;
        }
        // Starting from 0, the strict comparison passes over locations without a win and leaves a
        // tie to the one that arrived first.
        if (wins < data.levelsCount() && wins > mostWins) {
            mostWins = wins;
            chosen = data.parentLocation();
        }
    }
    return chosen;
}

int M3User::findBonusLocationWhichNeedMinStarsForOpen() const {
    int chosen = 0;
    for (const Ref<UserLocation>& record : _locations) {
        const LocationData& data = *record->locationData;
        // Having exactly needStars isn't enough. There is no early return, so each match replaces
        // the one before.
        if (data.isBonus && getCurrentStarsByLocation(data) > data.needStars) {
            chosen = data.parentLocation();
        }
    }
    return chosen;
}

}  // namespace game::player
