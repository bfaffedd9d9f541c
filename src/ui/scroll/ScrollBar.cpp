/*
 * Turns a scroll fraction into the place of a thumb on its track, and a dragged thumb back into a
 * fraction. grab() has to come before drag(), which keeps the grabbed point of the thumb under the
 * finger.
 */
#include "ui/scroll/ScrollBar.h"

#include <algorithm>

#include "display/tree/DisplayObjectContainer.h"

namespace game::ui {

ScrollBar::ScrollBar(const Ref<display::DisplayObject>& thumb, const Ref<display::DisplayObject>& track)
    : _thumb(thumb), _track(track), _thumbOriginalHeight(thumb->height()) {
    measureTrack();
}

void ScrollBar::measureTrack() {
    if (_track) {
        _trackTop = _track->y();
        _trackHeight = _track->height();
    }
}

void ScrollBar::showShare(float share) const {
    if (_thumb) {
        // With a track of 200 and an original height of 30, a share of 0.5 gives 100 and one of
        // 0.05 gives 30.
        _thumb->setHeight(std::max(_thumbOriginalHeight, _trackHeight * std::min(share, 1.0F)));
    }
}

void ScrollBar::showPosition(float fraction) const {
    if (_thumb) {
        _thumb->setY(_trackTop + std::clamp(fraction, 0.0F, 1.0F) * room());
    }
}

std::optional<float> ScrollBar::drag(Point global) const {
    // Without room the division below would have no meaning.
    if (room() <= 0 || !_thumb->parent()) {
        return std::nullopt;
    }
    // The grabbed point is in the thumb's own coordinates, so it is scaled to those of the parent.
    const float top = _thumb->parent()->globalToLocal(global).y - _grabbed.y * _thumb->scaleY();
    const float fraction = std::clamp((top - _trackTop) / room(), 0.0F, 1.0F);
    showPosition(fraction);
    return fraction;
}

}  // namespace game::ui
