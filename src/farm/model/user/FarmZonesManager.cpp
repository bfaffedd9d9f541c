/*
 * Opens farm zones once their requirements hold, and tells which points of the field they reveal.
 * FarmUser calls checkZones at the end of each load and each applied reply. Opened zones collect
 * in one list, which isRevealed searches.
 */
#include "farm/model/user/FarmZonesManager.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "player/tasks/GlobalChecker.h"

namespace game::farm {

using player::GlobalChecker;

void FarmZonesManager::checkZones() {
    Value newlyOpened = Value::list();
    for (const FarmZoneDO* const zone : FarmGameConfig::instance().zones.all()) {
        const bool isOpen = std::ranges::count(_exitstZones, zone->name, &FarmZoneDO::name) > 0;
        // An open zone isn't checked again, so it stays open even if its requirements no longer
        // hold.
        if (!isOpen && GlobalChecker::instance().check(zone->requirements)) {
            _exitstZones.push_back(zone);
            newlyOpened.append(zone->name);
        }
    }
    // One event carries the names of all zones opened in this pass, and it goes out when the list
    // of open zones is complete.
    if (newlyOpened.size() > 0) {
        _user.dispatchEvent(FarmGameEvent(FarmGameEvent::ZONES_CHANGED, newlyOpened));
    }
}

bool FarmZonesManager::isRevealed(Point point) const {
    return std::ranges::any_of(_exitstZones, [point](const FarmZoneDO* zone) {
        return std::ranges::any_of(zone->points,
                                   [point](const FarmZonePoint& circle) { return circle.contains(point); });
    });
}

bool FarmZonesManager::isZoneQuest(std::string_view questName) {
    return std::ranges::any_of(FarmGameConfig::instance().zones.all(), [questName](const FarmZoneDO* zone) {
        return GlobalChecker::existRequirement(zone->requirements, questName, {});
    });
}

}  // namespace game::farm
