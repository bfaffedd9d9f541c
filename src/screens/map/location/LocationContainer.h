#pragma once

#include "display/tree/Sprite.h"
#include "screens/map/location/Location.h"
#include "ui/scroll/UIScrollController.h"

namespace game::screens {

/// The map's window onto a location's art. It scales the art to cover the stage, scrolls it vertically, with springs at
/// both ends, and hides the road points that are out of view. UIEvent::FREEZE_SCROLL_CONTROLLERS stops the scrolling.
class LocationContainer : public display::Sprite {
public:
    void construct() override;
    void dispose() override;

    /// Shows the location's art as the bottom child of the scroll content. If there was art before, the whole content
    /// is cleared first.
    void setLocation(const Ref<Location>& location);
    /// Null without art.
    LocationUI* getLocation() const { return _location ? _location->locationMc().get() : nullptr; }
    /// Disposes all of the scroll content.
    void clear();

    /// What scrolls. Layers that are added to it lie over the art, in the art's coordinates.
    DisplayObjectContainer& scrollContainer() const { return _scrollController->container(); }
    ui::UIScrollController& scrollController() const { return *_scrollController; }

    /// Fits the art to the stage.
    void resize();
    /// Brings this height of the art to the middle of the screen. Horizontally the art stays centred.
    void setScrollTo(float y, bool animate, float duration = ui::UIScrollController::MOVE_SECONDS);
    float zoom() const { return _zoom; }
    /// Scales the scroll content, and keeps the relative scroll position.
    void setZoom(float zoom);
    /// The art's background, in the container's parent.
    Rectangle getLocationBounds();

private:
    void onScrollCallBack(display::Event& event);
    void onFreeze(events::Event& event);

    Ref<Location> _location;
    Ref<ui::UIScrollController> _scrollController;
    float _zoom = 1;
    Hold _hearingFreeze;
    Hold _hearingUnfreeze;
};

}  // namespace game::screens
