#pragma once

#include "display/tree/DisplayObjectContainer.h"

namespace game::flow {

/// What the load view that slides from one location to the next needs of the map's state, once that is initialized.
class ISlidingMap {
public:
    /// The container that holds the location, whose y the view changes.
    virtual display::DisplayObjectContainer& locationContainer() const = 0;
    /// The bounds of the location's picture, in the parent of that container.
    virtual Rectangle stateBounds() const = 0;
    /// Turns the container's scroll controller off. The new map turns its own on again when it starts.
    virtual void deactivateScroll() = 0;

protected:
    ~ISlidingMap() = default;
};

}  // namespace game::flow
