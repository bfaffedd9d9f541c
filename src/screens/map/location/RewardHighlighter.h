#pragma once

#include <map>

#include "screens/map/location/Location.h"

namespace game::screens {

/// Some levels carry a reward picture in two versions: one until the level is won, and one from then on. This class
/// shows the right ones, and can preview the other version while the mouse is over the level's marker.
class RewardHighlighter : public Object {
public:
    void setRewards(const Ref<Location>& location);
    void showRewardsOnHover(bool on);
    /// Forgets the location.
    void stop();

    /// Null for a level without pictures.
    const RewardMapItem* getRewardInfo(int level) const;

private:
    void locationMc_touchHandler(display::TouchEvent& event);
    void onSceneryRoadPointMouseOver(int level);
    void highlight(display::DisplayObject& picture, float alpha);
    void sceneryUndoRewardHighlight();

    Ref<Location> _location;
    std::map<int, RewardMapItem> _rewards;
    Hold _hearingTouches;
    Weak<LocationRoadPoint> _lastRoadPoint;
    Ref<display::DisplayObject> _lastRewardItem;
    bool _lastRewardItemVisible = false;
};

}  // namespace game::screens
