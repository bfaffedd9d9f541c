/*
 * Copies one location's record into plain fields and attaches its configuration, which
 * postingMessage() reads.
 */
#include "player/user/UserLocation.h"

#include "match3/levels/LocationManager.h"

namespace game::player {

void UserLocation::parse(const Value& data) {
    location = data["location"].asInt();
    opened = data["opened"].asBool();
    isCompleted = data["completed"].asBool();
    reqLevel = data["reqLv"].asInt();
    medal = data["medal"].asInt();
    locationShowed = data["catShowed"].asBool();
    added = data["added"].asString();
    mailboxRewarded = data["mailboxRewarded"].asBool();
    // Must follow the reading of the location number above, since that number is the key of the
    // lookup.
    locationData = match3::LocationManager::getInstance().getLocationById(location);
}

}  // namespace game::player
