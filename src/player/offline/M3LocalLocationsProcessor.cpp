/*
 * Manages the location records inside the user record: they have no store of their own, so each
 * change is reported to LocalUserProcessor, whose flush saves them. loadFromResponse() ties the
 * list to the user's map and has to come first, or changes would go to a list that is not saved.
 * Records are found by number and changed in place. Opening a bonus location also reads the stars
 * from M3LocalLevelsProcessor, so the levels must be loaded by then.
 */
#include "player/offline/M3LocalLocationsProcessor.h"

#include <fmt/format.h>

#include <stdexcept>

#include "match3/levels/LocationManager.h"
#include "platform/util/Cc.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/UserLocalTimestamp.h"

namespace game::player {

namespace {

void warnOfMissingLocation(std::string_view action, int locationId) {
    Cc::warnch("LocalUserLocationsProcessor", fmt::format("Can't {}. Location {} doen't exits", action, locationId));
}

}  // namespace

// Doesn't report a change, since the list comes from the record itself. The log shows -1 for a
// value that is not a list.
void M3LocalLocationsProcessor::setLocations(const Value& locations) {
    Cc::log(fmt::format("LocalUserLocationsProcessor :: setLocations : count(locations) == {}",
                        locations.isList() ? std::ssize(locations.items()) : -1));
    _locations.assign(locations);
}

void M3LocalLocationsProcessor::loadFromResponse(Value user) {
    if (user["locations"].isList()) {
        setLocations(user["locations"]);
    } else {
        // A user without locations is given this processor's list, so that locations added later
        // are part of the record that is saved.
        user.set("locations", _locations.list());
    }
}

// The two reward entries hold their record one step deeper, under "location". Whatever is not a
// map, such as an absent key or a plain number, is skipped, and a reply without locations doesn't
// cause a save.
void M3LocalLocationsProcessor::updateFromResponse(const Value& updatedData) {
    ValueList records;
    records.push_back(updatedData["rewardLocation"]["location"]);
    records.push_back(updatedData["rewardBonusLocation"]["location"]);
    records.push_back(updatedData["location"]);
    std::ranges::copy(updatedData["locations"].items(), std::back_inserter(records));
    for (const Value& record : records) {
        if (record.isMap()) {
            _locations.put(record);
            userChanged();
        }
    }
}

// Safe to repeat: an existing record comes back with its progress. A new one is open at once, and
// it is a bonus location only if its number is above the offset, not equal to it.
Value M3LocalLocationsProcessor::createLocation(int locationNumber) {
    if (Value existing = findLocation(locationNumber); !existing.isNull()) {
        return existing;
    }
    Value record = Value::map({{"location", locationNumber},
                               {"opened", true},
                               {"completed", false},
                               {"bonus", locationNumber > match3::LocationData::BONUS_OFFSET},
                               {"lastRestoreTime", 0},
                               {"coins", 0},
                               {"medal", 0},
                               {"reqLv", nullptr},
                               {"catShowed", false},
                               {"showed", false},
                               {"mailboxRewarded", false},
                               {"updated", ""}});
    UserLocalTimestamp::updateLocationAdded(record);
    _locations.put(record);
    userChanged();
    return record;
}

// Completing a location again returns the record without marking a change. Throws when the
// location was never opened.
Value M3LocalLocationsProcessor::completeLocation(int locationId) {
    Value record = findLocation(locationId);
    if (record.isNull()) {
        throw std::runtime_error(fmt::format("Location complete not found id:{}", locationId));
    }
    if (!record["completed"].asBool()) {
        record.set("completed", true);
        record.set("isChanged", true);
        userChanged();
    }
    return record;
}

Value M3LocalLocationsProcessor::tryOpenBonusLocation(int locationId) {
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    const match3::LocationManager::Location location = locations.getLocationById(locationId);
    const int bonusId = location->numBonusLocation;
    // A number of 0 means that the location has no bonus one. Null is also returned when the bonus
    // location is already open, so a record in the result always means a newly opened one.
    if (bonusId == 0 || !findLocation(bonusId).isNull()) {
        return {};
    }
    // The stars come from the levels of the main location, the threshold from the bonus one. If
    // that asks for 30, then 29 stars give null and 30 open it.
    const int stars = M3LocalLevelsProcessor::instance().getStarsFromTo(location->levelBegin(), location->levelEnd());
    return stars >= locations.getLocationById(bonusId)->needStars ? createLocation(bonusId) : Value();
}

void M3LocalLocationsProcessor::updateCatShowed(int locationId, bool catShowed) {
    if (!setFlag(locationId, "catShowed", catShowed)) {
        warnOfMissingLocation("update catShowed", locationId);
    }
}

void M3LocalLocationsProcessor::updateBoolField(int locationId, std::string_view propertyName, bool value) {
    if (!setFlag(locationId, propertyName, value)) {
        warnOfMissingLocation(fmt::format("update `{}``", propertyName), locationId);
    }
}

// Returns false for a missing location and leaves the warning to the caller, who knows the action.
// The sync mark is set even when the flag already had this value.
bool M3LocalLocationsProcessor::setFlag(int locationId, std::string_view key, bool value) {
    Value record = findLocation(locationId);
    if (record.isNull()) {
        return false;
    }
    record.set(key, value);
    record.set(NumberedRecords::NEED_SYNC, true);
    userChanged();
    return true;
}

// Unlike the levels' setNeedSync(), this reports the change, so the next flush saves the removed
// mark.
void M3LocalLocationsProcessor::makeLocationSynced(int locationId) {
    Value record = findLocation(locationId);
    if (record.isNull()) {
        warnOfMissingLocation("make location synced", locationId);
        return;
    }
    record.remove(NumberedRecords::NEED_SYNC);
    userChanged();
}

// The locations are part of the user record, so its mark is the one that gets them saved.
void M3LocalLocationsProcessor::userChanged() {
    LocalUserProcessor::instance().userChanged();
}

}  // namespace game::player
