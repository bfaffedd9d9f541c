/*
 * Decides whether the gained stars still count towards a bonus location, and holds them back on
 * the panel and the button until the star lands. prepareBonusLocationUI() has to run before the
 * flight, since it remembers the panel that onStarLanded() later finishes. Both widgets are held
 * weakly, so either may disappear during the flight.
 */
#include "screens/map/flights/StarsFromLevelToBonusLayer.h"

#include "match3/levels/LocationManager.h"
#include "player/user/M3User.h"
#include "screens/map/menu/BonusLocButton.h"

namespace game::screens {

using match3::LocationManager;

StarsFromLevelToBonusLayer::StarsFromLevelToBonusLayer(const player::LevelResultDO& result, Ref<Location> location,
                                                       BonusLocButton* button)
    : StarFlight(result, std::move(location)), _bonusButton(refTo(button)) {}

bool StarsFromLevelToBonusLayer::isNeedShowStars() const {
    const int gained = _result.gainedStars();
    if (gained <= 0 || !_location->location()->hasLevel(_result.endedLevel()->level)) {
        return false;
    }
    const player::M3User& user = player::M3User::instance();
    const auto location = LocationManager::getInstance().getLocationFromLevel(_result.endedLevel()->level);
    // A bonus location the user already has needs no more stars, unless this very result has
    // opened it.
    if (location->numBonusLocation == 0 ||
        (user.findLocation(location->numBonusLocation) && !_result.bonusLocationOpened)) {
        return false;
    }
    const int needed = LocationManager::getInstance().getLocationById(location->numBonusLocation)->needStars;
    // The gained stars are taken off to get the total before this level. With 20 needed and 3
    // gained, a total of 22 gives 19 and the star flies; a total of 23 gives 20 and it doesn't.
    return user.getCurrentStarsByLocation(*location) - gained < needed;
}

// Needs a result with an ended level. Without a panel for its location, the button is left as it
// is too.
void StarsFromLevelToBonusLayer::prepareBonusLocationUI(const BonusPanels& bonusPanels) {
    const int locationId = LocationManager::getInstance().getLocationFromLevel(_result.endedLevel()->level)->location;
    const auto panel = bonusPanels.find(locationId);
    if (panel == bonusPanels.end()) {
        return;
    }
    _panel = panel->second;
    panel->second->prepareForStarFromLevelAnimation(_result.gainedStars());
    if (const auto button = _bonusButton.lock()) {
        button->setNewStars(_result.gainedStars(), locationId);
    }
}

std::optional<Point> StarsFromLevelToBonusLayer::getStarsEndPoint() const {
    const auto button = _bonusButton.lock();
    return button ? std::optional(button->getStarPoint()) : std::nullopt;
}

void StarsFromLevelToBonusLayer::onStarLanded() {
    // Taking the panel out of the member makes sure that it is finished once for each preparation.
    if (const auto panel = std::exchange(_panel, {}).lock()) {
        panel->finishStarFromLevelAnimation();
    }
    if (const auto button = _bonusButton.lock()) {
        button->setNewStars(0, _location->location()->location);
    }
}

}  // namespace game::screens
