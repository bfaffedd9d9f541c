#pragma once

#include "display/tree/Event.h"
#include "platform/geom/Point.h"

namespace game::display {

/// Never bubbles; its data is a boxed Point of the size.
class ResizeEvent : public Event {
public:
    ResizeEvent(EventType type, int width, int height)
        : Event(type, false, Value(make<Box<Point>>(Point{static_cast<float>(width), static_cast<float>(height)}))),
          _width(width),
          _height(height) {}

    int width() const { return _width; }
    int height() const { return _height; }

private:
    int _width;
    int _height;
};

}  // namespace game::display
