// What the reward layer needs of the farm's screen, which lies in a higher module.
#pragma once

#include <string_view>

#include "display/tree/DisplayObject.h"

namespace game::widgets {

/// The panel that shows how full the farm's storage is.
class IStorageRewardPanel {
public:
    virtual ~IStorageRewardPanel() = default;

    /// Appears without a fade. `placesTaken` is the room that the rewards in the air will take.
    virtual void showInstatly(int placesTaken) = 0;
    virtual void uiUpdateProgressBar(bool animated) = 0;
};

/// The farm's top menu. It registers itself with RewardEffectsLayer::setFarmPanels().
class IFarmRewardPanels {
public:
    virtual ~IFarmRewardPanels() = default;

    /// The IRewardPanel that counts this item, which for resources is the storage panel; null where there is none.
    virtual display::DisplayObject* getPanel(std::string_view itemName) = 0;
    virtual void hideAll() = 0;
};

/// A dialog with a bar of the farm's level. While it is the top dialog, experience flies to that bar.
class IExperienceDialog {
public:
    virtual ~IExperienceDialog() = default;

    /// Null while it is hidden.
    virtual display::DisplayObject* levelProgressBar() = 0;
};

}  // namespace game::widgets
