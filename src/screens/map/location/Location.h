// One location of the map as it is seen. The Location puts the player's progress on its art (LocationUI), and a
// LocationContainer scrolls that art.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "match3/levels/LevelsManager.h"
#include "player/locations/LocationFactory.h"
#include "screens/map/location/EventRoadPoint.h"
#include "screens/map/location/LocationBonusWrapper.h"
#include "screens/map/location/LocationFireworks.h"
#include "screens/map/location/LocationUI.h"

namespace game::screens {

/// The two pictures of a reward that lies at a level, as ids for Location::showReward(); empty where the art has none.
struct RewardMapItem {
    std::string newItem;  ///< shown once the level is won
    std::string oldItem;  ///< shown until then
};

/// Names the art's level holders after the real levels, puts a road point into each, and owns the chests and the
/// fireworks. It raises no events: the map state listens to touches on the art and acts on the target's name.
class Location : public Object {
public:
    using Group = player::LocationFactory::Group;

    // Display names. The first four are followed by a level's number, and that of a reward's old picture by "_old".
    static constexpr std::string_view LEVEL_PREFIX = "lvl";
    static constexpr std::string_view EVENT_PREFIX = "event_lvl";
    static constexpr std::string_view CHECKPOINT_PREFIX = "mainCharacterCheckpoint";
    static constexpr std::string_view REWARD_PREFIX = "reward_";
    static constexpr std::string_view CHEST = "chestConteiner";
    static constexpr std::string_view BONUS_CHEST = "bonusChest";

    /// The view of a group whose art is loaded. Throws std::runtime_error when it isn't, or is no valid template.
    static Ref<Location> createLocation(const Group& group, match3::LevelsManager& levelsManager);

    Location(Ref<assets::AssetsLibrary> locationGraphics, Group locations, match3::LevelsManager& levelsManager);
    void construct() override;
    /// Ends the fireworks and drops the callbacks. The art is disposed by the container that shows it.
    void dispose() override;

    const Ref<LocationUI>& locationMc() const { return _locationMc; }
    const Group& locations() const { return _locations; }
    const Ref<const match3::LocationData>& location() const { return _locations.front(); }

    // Places.

    /// The middle of the level holders, in the art.
    Point center() const { return _center; }
    /// The art's reference point on the stage; nothing when the art has none, or isn't shown.
    std::optional<Point> pivot() const;
    /// The location whose first or last road point is nearest to this point of the art; may be null.
    Ref<const match3::LocationData> getCenteredLocation(float x, float y) const;

    // Each of these gives null where the art has no such thing.

    display::Sprite* findHolder(int level) const;
    LocationRoadPoint* findLabel(int level) const;
    EventRoadPoint* findLabelEvent(int level) const;
    LocationRoadPoint* findLabelOrEvent(int level) const;
    display::Sprite* findMainCharacterCheckpointHolder(int level) const;

    /// Replaces the level's event chest, if it has one, by a locked level marker.
    void removeRewardEventLabel(int level);
    /// Hides the road points outside this part of the art. Returns how many points it had to look at.
    int showRoadPointsIn(const Rectangle& view);
    /// Fills the layer with arrows over the location's levels that lack stars.
    void showStarsHint(const match3::LocationData& location, display::DisplayObjectContainer& hintLayer) const;

    // Chests and fireworks.

    /// Without a chest it calls back at once.
    void playChestOpenAnimation(Delegate<void()> callback);
    /// Fireworks; on a bonus location its chest opens first.
    void playFinishLocationAnimation(Delegate<void()> callback, bool bonusLocation);

    // Reward pictures.

    /// The reward pictures, by level.
    std::map<int, RewardMapItem> getRewards() const;
    /// Null where the art has no such picture.
    display::DisplayObject* getRewardClip(std::string_view id) const;
    void showReward(std::string_view id, bool visible, bool animate);

private:
    void updateLvlLabels();
    void initDefaultLabelsState();
    LevelType getLevelType(int level) const;
    void initLevelHolder(display::Sprite& holder);
    void initLevelEventHolder(display::Sprite& holder, int stage, const std::string& eventType);
    void initHolderParams(const Ref<LocationRoadPoint>& point, std::string_view name, display::Sprite& holder);
    void initLevelLabelsByUserLevels(const match3::LocationData& location);
    void showProgress(const player::UserLevel& record, const match3::LocationData& location);
    void createChest();
    void createBonusChest();
    void onChestOpened();
    void onBonusChestOpened();

    Ref<assets::AssetsLibrary> _locationGraphics;
    Group _locations;
    match3::LevelsManager& _levelsManager;
    Ref<LocationUI> _locationMc;
    Point _center;

    std::vector<Ref<LocationRoadPoint>> _levelPoints;  // sorted by their tops
    float _tallestPoint = 0;
    std::optional<Rectangle> _lastView;  // of showRoadPointsIn(); nothing after the points have changed

    Ref<LocationBonusWrapper> _chestWrapper;
    Ref<LocationBonusWrapper> _bonusWrapper;
    Ref<LocationFireworks> _fireworksLayer;
    Delegate<void()> _endingPlayChestOpenAnimation;
    Delegate<void()> _fireworksCallback;
};

/// The whole number right after the prefix of a display name, as 12 in "lvl12"; 0 when there is none.
int numberAfter(std::string_view prefix, std::string_view name);

}  // namespace game::screens
