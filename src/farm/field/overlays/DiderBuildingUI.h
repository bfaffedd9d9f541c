#pragma once

#include <string_view>

#include "farm/field/overlays/BaseObjectUI.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::farm {

/// Shows at most one element over a building, by the building's state: the button that builds or upgrades it, the timer
/// of that work, or the button that finishes it.
class DiderBuildingUI : public BaseObjectUI {
public:
    // The display names of the elements.
    static constexpr std::string_view UPGRADE = "upgrade";
    static constexpr std::string_view TIMER = "timer";
    static constexpr std::string_view FINISH = "finish";

    enum class UpgradeButton {
        ByLevel,      ///< a hammer for a slot or a construction site, an arrow for a building
        AlwaysBuild,  ///< the hammer
        BuyLand       ///< the hammer, without the building's offset and without a delay
    };

    explicit DiderBuildingUI(BuildingBase& building, UpgradeButton button = UpgradeButton::ByLevel);
    void initUI() override;
    void dispose() override;

    void tick() override;
    /// Presses the button that is shown, but not the timer's.
    void onBuildingClicked() override;

    /// Null while nothing is shown.
    display::DisplayObject* getCurrentUI() const { return _uis.empty() ? nullptr : _uis.front().get(); }

protected:
    bool isShown(std::string_view name) const { return getCurrentUI() && getCurrentUI()->name() == name; }
    /// Shows the element in place of the current one. `onTriggered` may be empty.
    void show(std::string_view name, const Ref<display::DisplayObject>& element, bool withOffset,
              const Delegate<void(display::Event&)>& onTriggered);
    /// Shows the timer or the finish button. Returns false if the building isn't busy.
    bool showConstruction();

private:
    void showUpgradeButton();
    void onStartBuild(display::Event& event);
    void onBoostClick(display::Event& event);
    void onFinishBuild(display::Event& event);
    void onBuildingBoosted(events::Event& event);

    UpgradeButton _upgradeButton;
    /// The ticks that are left until a building that has just appeared may show its upgrade button.
    int _ticks = 0;
    Hold _hearingBoosts;
};

}  // namespace game::farm
