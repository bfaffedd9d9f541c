#pragma once

#include "screens/map/flights/StarFlight.h"

namespace game::widgets {
class UIMetagameButton;
}

namespace game::screens {

/// The last star flight: to the menu's farm button, which leaves the gained stars out from this object's construction.
class StarsFromLevelToFarm : public StarFlight {
public:
    /// The button may be null.
    StarsFromLevelToFarm(const player::LevelResultDO& result, Ref<Location> location,
                         widgets::UIMetagameButton* button);
    void construct() override;

    bool isNeedShowStars() const;

private:
    std::optional<Point> getStarsEndPoint() const override;
    void onStarLanded() override;

    Weak<widgets::UIMetagameButton> _button;
};

}  // namespace game::screens
