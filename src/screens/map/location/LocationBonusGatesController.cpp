/*
 * Picks the gates' animation on construction, from whether the bonus location can be reached and
 * from the state MapMemory last noted for this location. Reachable gates whose note is something
 * other than open stand closed for two seconds, play their opening once and then rest open.
 * Without a note they go straight to rest. play() writes the note that a later construct() reads.
 */
#include "screens/map/location/LocationBonusGatesController.h"

#include "match3/levels/LocationManager.h"
#include "platform/tween/Delayed.h"
#include "player/user/M3User.h"
#include "screens/map/location/MapMemory.h"
#include "screens/map/location/commonClips.h"

namespace game::screens {

namespace {

constexpr std::string_view GATES_OPENING = "locationAnimBonusOpening";
constexpr std::string_view GATES_OPEN = "locationAnimBonusOpen";
constexpr double SECONDS_BEFORE_OPENING = 2;

}  // namespace

void LocationBonusGatesController::construct() {
    const std::map<int, std::string>& states = MapMemory::getInstance().previousAnimationStates;
    const auto previous = states.find(_locationID);
    if (isOpen() && previous != states.end() && previous->second != GATES_OPEN) {
        // Bypasses play(), so the old note stays and the opening is tried again later if the clip
        // is off the stage when the delay ends.
        _animation->gotoAndPlay(GATES_CLOSED);
        tween::Delayed::call(SECONDS_BEFORE_OPENING, this, &LocationBonusGatesController::startOpening);
    } else {
        play(isOpen() ? GATES_OPEN : GATES_CLOSED, OWN_TIMES);
    }
}

bool LocationBonusGatesController::isOpen() const {
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    const auto location = locations.getLocationById(_locationID);
    const player::M3User& user = player::M3User::instance();
    // A user's record of the bonus location is enough. Otherwise stars decide: with needStars at
    // 30, 30 stars open the gates and 29 don't.
    return user.findLocation(location->numBonusLocation) ||
           user.getCurrentStarsByLocation(*location) >=
               locations.getLocationById(location->numBonusLocation)->needStars;
}

void LocationBonusGatesController::play(std::string_view state, int playTimes, Delegate<void()> onComplete) {
    _animation->gotoAndPlay(state, playTimes, std::move(onComplete));
    MapMemory::getInstance().previousAnimationStates[_locationID] = state;
}

void LocationBonusGatesController::startOpening() {
    if (_animation->stage()) {
        play(GATES_OPENING, 1, {this, &LocationBonusGatesController::finishOpening});
    }
}

void LocationBonusGatesController::finishOpening() {
    if (_animation->stage()) {
        play(GATES_OPEN, OWN_TIMES);
    }
}

}  // namespace game::screens
