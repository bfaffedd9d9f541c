/*
 * Pads a cutout with transparent pixels on the sides where its origin is nearer to the edge.
 */
#include "tools/makeLibraries/pictures/Cutout.h"

#include <algorithm>
#include <cmath>

namespace game::tools {

Bitmap Cutout::centred() const {
    const float x = corner.x * bitmap.density;
    const float y = corner.y * bitmap.density;
    // At density 2, a corner.x of -10 and a width of 50 give x = -20: the origin is 20 pixels from
    // the left edge and 30 from the right, so the result is 60 wide and the bitmap starts at 10.
    const int halfWidth = static_cast<int>(std::ceil(std::max(-x, x + static_cast<float>(bitmap.width))));
    const int halfHeight = static_cast<int>(std::ceil(std::max(-y, y + static_cast<float>(bitmap.height))));
    Bitmap padded(2 * halfWidth, 2 * halfHeight);
    padded.paste(bitmap, halfWidth + static_cast<int>(std::lround(x)), halfHeight + static_cast<int>(std::lround(y)));
    padded.density = bitmap.density;
    return padded;
}

}  // namespace game::tools
