#pragma once

#include "screens/map/MapAvatars.h"
#include "screens/map/MapCamera.h"
#include "screens/map/flights/StarsFromLevelToBonusLayer.h"
#include "screens/map/flights/StarsFromLevelToFarm.h"
#include "screens/map/flights/StarsToLevelLayer.h"

namespace game::screens {

class MapMenu;

/// Shows what the last level has changed, one step after the other: its new stars pop onto its marker, a star flies to
/// the bonus location's button and one to the farm's, the next level unlocks, the player's photo walks there, a chest
/// opens, and fireworks celebrate a finished location. A step with nothing to show ends at once, so after a loss, or
/// without a level, the whole sequence ends within play().
class MapEntrySequence : public Object {
public:
    /// The camera and the avatars must outlive dispose().
    MapEntrySequence(Ref<Location> view, Ref<MapMenu> menu, MapCamera& camera, MapAvatars& avatars);

    /// Puts the bonus location's panel on the map, and has all counters leave out the stars that will fly.
    void construct() override;
    /// Ends the sequence wherever it is. Nobody is called back.
    void dispose() override;

    void play(Delegate<void()> onComplete);

private:
    /// Continues with this step, unless the sequence has been disposed by then.
    Delegate<void()> then(void (MapEntrySequence::*step)());

    StarsFromLevelToBonusLayer::BonusPanels initBonusLocationPanels() const;
    void showLevelUpdateLocation(const player::UserLevel& level);
    void onStarsAnimationCompleted();
    std::string getNewRewardItemName(int level) const;

    // The steps, in their order.
    void showStarsToBonusLocation();
    void showStarsFromLevelToFarm();
    void showAvatar();
    void showLevelOpen(const player::UserLevel& level);
    void walkAvatar();
    void avatarMovementComplete();
    void checkNeedOpenChest();
    void checkNeedPlayFireworks();
    void fireworkPlay();
    void finish();

    const player::LevelResultDO& _levelResult;
    Ref<Location> _view;
    Ref<MapMenu> _menu;
    MapCamera& _camera;
    MapAvatars& _avatars;
    Ref<StarsToLevelLayer> _starsToLevelLayer;
    Ref<StarsFromLevelToBonusLayer> _starsFromLevelLayer;
    Ref<StarsFromLevelToFarm> _starsFromLevelToFarm;
    Ref<player::UserLevel> _wonLevel;  // null unless a level was won
    Delegate<void()> _onComplete;
    bool _isDisposed = false;
};

}  // namespace game::screens
