#pragma once

#include <optional>

#include "screens/map/location/Location.h"
#include "screens/map/location/LocationContainer.h"

namespace game::screens {

/// Chooses the part of a location that the map shows. Its points are in the coordinates of the container's scroll
/// content.
class MapCamera {
public:
    MapCamera(Ref<LocationContainer> container, Ref<Location> view, Ref<display::DisplayObjectContainer> hintLayer)
        : _container(std::move(container)), _view(std::move(view)), _hintLayer(std::move(hintLayer)) {}

    /// Where an avatar stands at the level, or else the middle of the level's marker. Nothing for a level that isn't on
    /// this map.
    std::optional<Point> getHolderPoint(int level, bool forAvatarHolder) const;
    /// The player's last level, or the location's nearest to it.
    int getCurrentLevel() const;
    /// The location in the middle of the screen; may be null.
    Ref<const match3::LocationData> focusedLocation() const;

    void scrollMap(Point point, bool animate, float duration = ui::UIScrollController::MOVE_SECONDS) const;
    /// Scrolls to the level; for one that isn't on this map, to the middle of the location.
    void scrollMapToLevel(int level) const;
    /// Scrolls to the middle of a part of the location, without animation.
    void scrollMapTo(display::DisplayObject& part) const;
    void zoomLocation(float zoom, bool animate) const;

    /// Puts arrows over the levels that lack stars, and scrolls to these levels.
    void scrollAndShowStars(bool animate);
    /// The position when the map opens or is resized: the star hint if there is one, else the level that was just won
    /// for the first time, else the current level.
    void setMapPosition();

private:
    Ref<LocationContainer> _container;
    Ref<Location> _view;
    Ref<display::DisplayObjectContainer> _hintLayer;
    bool _showsStarsHint = false;
};

}  // namespace game::screens
