#pragma once

#include <map>

#include "screens/map/flights/StarFlight.h"
#include "screens/map/location/UIBonusLocationMapPanel.h"

namespace game::screens {

class BonusLocButton;

/// The second star flight: to the menu's button of the bonus location, while stars still count towards opening that.
class StarsFromLevelToBonusLayer : public StarFlight {
public:
    /// The panels by location id.
    using BonusPanels = std::map<int, Ref<UIBonusLocationMapPanel>>;

    /// The button may be null.
    StarsFromLevelToBonusLayer(const player::LevelResultDO& result, Ref<Location> location, BonusLocButton* button);

    bool isNeedShowStars() const;
    /// Makes the location's panel and the button leave out the stars that will fly.
    void prepareBonusLocationUI(const BonusPanels& bonusPanels);

private:
    std::optional<Point> getStarsEndPoint() const override;
    void onStarLanded() override;

    Weak<BonusLocButton> _bonusButton;
    Weak<UIBonusLocationMapPanel> _panel;
};

}  // namespace game::screens
