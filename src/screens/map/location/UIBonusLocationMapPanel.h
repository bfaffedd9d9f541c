#pragma once

#include "display/tree/Sprite.h"
#include "match3/levels/LocationData.h"

namespace game::screens {

/// The sign at the way to a bonus location. Until that is open it shows the collected and the needed stars, and from
/// then on how many of its levels are won.
class UIBonusLocationMapPanel : public display::Sprite {
public:
    /// Takes the regular location that the bonus location belongs to.
    explicit UIBonusLocationMapPanel(Ref<const match3::LocationData> location) : _locationData(std::move(location)) {}
    void construct() override;
    void dispose() override;

    /// Shows the stars without those that are about to fly.
    void prepareForStarFromLevelAnimation(int newStars);
    /// Shows all stars and, if they have opened the bonus location, its levels a moment later.
    void finishStarFromLevelAnimation();

private:
    bool isBonusLocationOpen() const;
    void switchToLevelsPanel(bool animate);
    void switchToStarsPanel();
    void switchPanel(const Ref<DisplayObject>& newPanel, bool animate);
    void updatePanelAfterAnimation();

    Ref<const match3::LocationData> _locationData;
    Ref<DisplayObject> _panel;
};

}  // namespace game::screens
