#pragma once

#include "player/user/LevelResultDO.h"
#include "screens/map/location/Location.h"

namespace game::screens {

/// The first of the three star flights after a win: the new stars pop onto the level's marker, one after the other.
/// The layer adds itself to the map's menu, and is disposed with it.
class StarsToLevelLayer : public display::Sprite {
public:
    StarsToLevelLayer(const player::LevelResultDO& result, const Ref<DisplayObjectContainer>& ui,
                      Ref<Location> location);
    void construct() override;
    /// The callback of a running flight is never called.
    void dispose() override;

    bool isNeedShowStars() const;
    void playStarsAnimation(Delegate<void()> onComplete);

private:
    void onResize(events::Event& event);
    void place();
    void showStarAnimation();
    void completeAnimation();

    const player::LevelResultDO& _result;
    Weak<DisplayObjectContainer> _ui;
    Ref<Location> _location;
    Ref<DisplayObject> _currentContainer;  // the level's holder, during the flight
    Delegate<void()> _onComplete;
    Hold _hearingResize;
};

}  // namespace game::screens
