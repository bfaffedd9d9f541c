#pragma once

#include "platform/geom/Point.h"
#include "tools/makeLibraries/pictures/Bitmap.h"

namespace game::tools {

/// One element of a drawing, cropped to its visible pixels.
struct Cutout {
    Bitmap bitmap;
    /// The bitmap's upper left corner, measured from the element's origin: where the `translate(X Y)` transforms of the
    /// element and of the groups around it have moved (0, 0).
    Point corner;

    /// The bitmap with as much transparent room around it as puts the element's origin into the middle.
    Bitmap centred() const;
};

}  // namespace game::tools
