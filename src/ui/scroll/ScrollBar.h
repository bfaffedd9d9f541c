#pragma once

#include <optional>

#include "display/tree/DisplayObject.h"

namespace game::ui {

/// The thumb of a vertical scroll bar on its track. Without a thumb it does nothing.
class ScrollBar {
public:
    ScrollBar() = default;
    /// Measures both as they are now.
    ScrollBar(const Ref<display::DisplayObject>& thumb, const Ref<display::DisplayObject>& track);

    /// Reads the place and height of the track again.
    void measureTrack();

    display::DisplayObject* thumb() const { return _thumb.get(); }

    /// Gives the thumb this share of the track's height, and at least the height that the template gave it.
    void showShare(float share) const;
    /// 0 is the top of the track, 1 its bottom.
    void showPosition(float fraction) const;

    /// A finger takes the thumb at a point of the stage.
    void grab(Point global) { _grabbed = _thumb->globalToLocal(global); }
    /// Moves the thumb under the finger and returns its position; nothing where the track leaves it no room.
    std::optional<float> drag(Point global) const;

private:
    float room() const { return _trackHeight - _thumb->height(); }

    Ref<display::DisplayObject> _thumb;
    Ref<display::DisplayObject> _track;
    float _trackTop = 0;
    float _trackHeight = 0;
    float _thumbOriginalHeight = 0;
    Point _grabbed;
};

}  // namespace game::ui
