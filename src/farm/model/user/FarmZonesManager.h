#pragma once

#include <vector>

#include "farm/model/config/FarmZoneDO.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

/// The zones that the player has opened. A zone opens as soon as its requirements hold, and stays open.
class FarmZonesManager {
public:
    explicit FarmZonesManager(events::EventDispatcher& farmUser) : _user(farmUser) {}

    /// Opens what can be opened, and raises ZONES_CHANGED if that is anything.
    void checkZones();
    void clear() { _exitstZones.clear(); }

    const std::vector<const FarmZoneDO*>& getOpenedZones() const { return _exitstZones; }
    /// Whether the point, in the field's pixels, lies in an opened zone.
    bool isRevealed(Point point) const;
    /// Whether some zone, open or not, requires this task.
    static bool isZoneQuest(std::string_view questName);

private:
    events::EventDispatcher& _user;
    std::vector<const FarmZoneDO*> _exitstZones;
};

}  // namespace game::farm
