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

/// A dialog that counts some of the player's things itself. While it is the top dialog, they fly to its counters and
/// from them, because a panel above the dialogs would cover these.
class ICountingDialog {
public:
    virtual ~ICountingDialog() = default;

    /// Null for what it doesn't count.
    virtual display::DisplayObject* counterOf(std::string_view itemName) = 0;
};

}  // namespace game::widgets
