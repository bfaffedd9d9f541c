/*
 * Draws the rows for a list made up of bonus locations, under the title and picture of the parent
 * location. A container picks the pool and the kind of view by whether the player has a record of
 * the parent. An unlocked row then shows progress through its levels if the bonus location is
 * open, or else the stars gathered in the parent out of those needed.
 */
#include "dialogs/map_menu/OverviewMapItem.h"

#include "match3/levels/LocationManager.h"
#include "player/locations/LocationFactory.h"
#include "player/user/M3User.h"
#include "services/text/T.h"

namespace game::dialogs {

using player::M3User;

void OverviewMapItem::updateLocation() {
    const auto parent = match3::LocationManager::getInstance().getLocationById(_locationData->parentLocation());
    const int stars = starsInParentLocation();
    // Either a record or the stars will do: with 30 needed, 30 are enough. onPlayBonusLocation()
    // reads this flag to choose between the map and the stars dialog.
    _enableBonusLocation =
        M3User::instance().findLocation(_locationData->location) || stars >= _locationData->needStars;
    showTitle(player::LocationFactory::getLocationTitle(*parent));
    showPicture(*parent);
    setVisibleIfPresent(getElement("PointMarkerBg"), false);
    if (_enableBonusLocation) {
        showLevels();
        _buttonPlay->setLabel(itemText("btnPlay"));
    } else {
        showStars(stars, _locationData->needStars);
        _buttonPlay->setLabel(services::T::domainText("noStarsDialog", "btnOpen"));
    }
}

void OverviewMapItemLock::construct() {
    OverviewMapItemBase::construct();
    build("overviewMapItemLock");
    _buttonPlay->setVisible(false);
}

void OverviewMapItemLock::updateLocation() {
    _tfTtitle->setText(itemText("txtDescription"));
}

bool OverviewMapItemContainer::isLocked(const match3::LocationData& location) {
    return !M3User::instance().findLocation(location.parentLocation());
}

// The base class needs the pool before _isLocked exists, so the state is worked out once for each.
OverviewMapItemContainer::OverviewMapItemContainer(const Ref<const match3::LocationData>& location,
                                                   const Ref<ui::ScrollElementsPool>& itemsPool,
                                                   const Ref<ui::ScrollElementsPool>& lockItemsPool)
    : InteractiveScrollableItem(isLocked(*location) ? lockItemsPool : itemsPool),
      _locationData(location),
      _isLocked(isLocked(*location)) {}

Ref<display::DisplayObject> OverviewMapItemContainer::createView() {
    if (_isLocked) {
        return make<OverviewMapItemLock>();
    }
    return make<OverviewMapItem>();
}

void OverviewMapItemContainer::dispose() {
    hide();
    InteractiveScrollableItem::dispose();
}

}  // namespace game::dialogs
