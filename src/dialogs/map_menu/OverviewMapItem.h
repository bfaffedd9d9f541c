// The rows of a list of bonus locations alone. Each appears under the name and the picture of its parent, the location
// whose stars open it.
#pragma once

#include "dialogs/map_menu/OverviewMapTabItem.h"

namespace game::dialogs {

/// A bonus location whose parent the player has reached: its levels or, until it is open, the stars it needs.
class OverviewMapItem : public OverviewMapTabItem {
private:
    void updateLocation() override;
};

/// A bonus location whose parent the player has yet to reach. Nothing can be done about it here.
class OverviewMapItemLock : public OverviewMapItemBase {
public:
    void construct() override;

private:
    void updateLocation() override;
};

/// Stands for a bonus location in the list, and borrows a view while it is in sight.
class OverviewMapItemContainer : public ui::InteractiveScrollableItem {
public:
    /// Each pool lends the views of one of the two classes.
    OverviewMapItemContainer(const Ref<const match3::LocationData>& location,
                             const Ref<ui::ScrollElementsPool>& itemsPool,
                             const Ref<ui::ScrollElementsPool>& lockItemsPool);
    void dispose() override;

private:
    static bool isLocked(const match3::LocationData& location);
    Ref<DisplayObject> createView() override;
    void initView() override { static_cast<OverviewMapItemBase&>(*_realItem).showRow({.location = _locationData}); }
    void reinitView() override { initView(); }

    Ref<const match3::LocationData> _locationData;
    bool _isLocked;  // as it was when the pool was chosen
};

}  // namespace game::dialogs
