#pragma once

#include <string_view>

#include "player/offline/NumberedRecords.h"

namespace game::player {

/// The offline records of the locations that the player has opened. They are the "locations" list of the user record
/// and are saved with it. Records are returned as the stored maps themselves, and null stands for none.
class M3LocalLocationsProcessor {
public:
    void setLocations(const Value& locations);
    /// Takes the "locations" of the user record. A record without any is given the list that is held.
    void loadFromResponse(Value user);
    /// Takes the location records that a reply carries.
    void updateFromResponse(const Value& updatedData);
    /// Reduces the "locations" of an upload to those that are marked as not sent.
    static void addDataForSync(Value& response) { NumberedRecords::keepUnsynced(response, "locations"); }

    Value findLocation(int locationId) { return _locations.find(locationId); }
    /// The existing record, or a new one.
    Value createLocation(int locationNumber);
    Value openNextLocation(int locationId) { return createLocation(locationId + 1); }
    /// Throws std::runtime_error when the location has no record.
    Value completeLocation(int locationId);
    /// Opens the bonus location of this one, if it has one that is still closed and the player has the stars for it.
    Value tryOpenBonusLocation(int locationId);

    /// These warn, and change nothing, when the location has no record.
    void updateCatShowed(int locationId, bool catShowed);
    void updateBoolField(int locationId, std::string_view propertyName, bool value);
    void makeLocationSynced(int locationId);

    void makeAllLocationsSynced() { _locations.makeAllSynced(); }

private:
    /// Returns false when the location has no record.
    bool setFlag(int locationId, std::string_view key, bool value);
    static void userChanged();

    NumberedRecords _locations{"location"};
};

}  // namespace game::player
