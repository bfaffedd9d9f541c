#pragma once

#include <optional>
#include <vector>

#include "ui/scroll/UIScrollController.h"

namespace game::ui {

/// A scrollable area that also zooms: by a pinch around its middle, by the wheel, and by code around the middle of the
/// view. The zoom is the content's scale, which never falls below that at which the content covers the viewport.
class UIScrollZoomController : public UIScrollController {
public:
    /// An animated zoom has ended.
    inline static const display::EventType ZOOM_COMPLETE = "zoomComplete";

    UIScrollZoomController() { stageTouchStopImmediatePropagation = false; }

    float minZoom = 0.2F;
    float maxZoom = 1.5F;

    /// Gives the viewport and the content new sizes, and keeps the middle of the view.
    void resizeScroll(float stageWidth, float stageHeight, float contentWidth, float contentHeight);

    /// Not limited by minZoom and maxZoom.
    void setDefaultZoom(float zoom);
    void setZoom(float zoom, bool animate = false, float seconds = MOVE_SECONDS);
    void forceZoomAnimationFinish();
    float defaultZoom() const { return _defaultZoom; }
    /// The zoom that setDefaultZoom() or the wheel has last chosen.
    float manualUserZoom() const { return _manualUserZoom; }

    void advanceTime(float time) override;

protected:
    void containerTouchHandler(display::TouchEvent& event) override;
    void onMouseWheel(display::WheelEvent& event) override;

private:
    struct ZoomAnimation {
        float target;
        float speed;  // a second
    };
    /// The state when the second finger came down.
    struct Pinch {
        float distance;
        float startScale;
        Point pivotInContent;
        Point pivotInView;
    };

    void pinch(const display::Touch& first, const display::Touch& second);
    void endLostPinch();
    void updatePoints(float zoom);
    /// Converts between a position and the unscaled point of the content that is then in the middle of the view.
    Point centerAt(Point position) const;
    Point positionFor(Point center) const;
    Point getCenterPoint() const { return centerAt({currentPosition().x, currentPosition().y}); }

    float _defaultZoom = 1;
    float _manualUserZoom = 1;
    std::optional<ZoomAnimation> _zoomAnimation;
    std::optional<Pinch> _pinch;
    std::vector<Weak<const display::Touch>> _pinchFingers;  // until all are lifted, also after the pinch has ended
};

}  // namespace game::ui
